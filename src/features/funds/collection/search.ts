import type { SearchKind } from '@/components/znb-filter/fields'

/** What accounts and schemes are searched by. */
export const searchKinds: SearchKind[] = [
  { value: '0', label: '收款方案编号' },
  { value: '1', label: '归属主体编号' },
  { value: '2', label: '归属主体邀请码' },
]

/** Without a text, there is no kind of search. */
export const searched = <Filter extends { searchType: string; searchContent: string }>(
  filter: Filter,
): Filter => ({
  ...filter,
  searchType: filter.searchContent && filter.searchType,
})
