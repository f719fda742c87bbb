import type { Code } from '@/common/codes'
import { usePick } from '@/composables/pick'
import type { AppPageBlock } from './block'

export interface PageRow {
  number?: string
  type?: Code
  templateType?: Code
  remark?: string
  title?: string
}

/** A configured page: `const pickPage = usePickPage('button', (page, index) => …)` */
export function usePickPage<About = undefined>(name: string, take: (page: PageRow, about: About) => unknown) {
  const pick = usePick<PageRow, About>(`page ${name}`, take)
  return (about?: About): Promise<void> =>
    pick('/packageManager1/app-decoration/page-manage/index', {}, about)
}

/** Places on a page; each takes other blocks. */
export const areas = {
  header: '0',
  body: '1',
  toolBar: '2',
  popups: '3',
  pcHeader: '4',
  pcBody: '5',
  pcToolBar: '6',
  pcMenu: '7',
} as const

/**
 * A block, for a place on a page (`pageConfigAreaType`) or to be opened by a target (`targetConfigAreaType`):
 * `const pickBlock = usePickBlock('slots', (block, slot) => …)`
 */
export function usePickBlock<About = undefined>(
  name: string,
  take: (block: AppPageBlock, about: About) => unknown,
) {
  const pick = usePick<AppPageBlock, About>(`block ${name}`, take)
  return (
    query: { pageConfigAreaType?: string; targetConfigAreaType?: string; defaultShopNo?: string },
    about?: About,
  ): Promise<void> => pick('/packageManager1/app-decoration/page-block-manage/index', { ...query }, about)
}
