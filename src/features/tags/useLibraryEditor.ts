/*
 * Supplies the draft, loading, checks, saving and removal for the form of one tag or one tag
 * category. The path decides which of the two it is, and with it the query field read, the place
 * searched and the fields sent. A number in the query means that an existing record is edited;
 * without one the form starts empty and makes a new record. When the owner of the draft changes,
 * the chosen category is dropped, since it belonged to the former owner's library.
 */
import { existing, post, postJson } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { readJson } from '@/common/tools/utils'
import { useOperator } from '@/store/acting'
import { useEditor } from '@/composables/useEditor'
import { useOwned } from '@/composables/useOwned'
import { usePage } from '@/platform/usePage'
import { getLibrary, named, type Named, type TagCategory } from './library'

/** A tag or a category, and the category that it stands in. */
interface Placed {
  record: Pick<TagCategory, 'number' | 'name' | 'sort'>
  category?: Named
}

/** The editor of a tag (`/label`), or of a category of tags. Both stand in a category, or in none. */
export function useLibraryEditor(path: '/label' | '/label/category') {
  const caller = useOperator()
  const { asRole } = caller
  const { query } = usePage<{ entity: string; item: string; params: string }>()
  const isTag = path === '/label'
  // An empty number stands for a new record: it switches off `load` and `remove` below and sets
  // `makes`.
  const number = readJson<Named>(isTag ? query.item : query.params)?.number ?? ''

  // Flattens the tree into records paired with their category. For a category 1 with tag 10 and
  // subcategory 2, a tag editor gets tag 10 in 1, followed by the tags of 2; a category editor
  // gets 1 without a parent, then 2 in 1.
  const placedIn = (categories: TagCategory[] = [], above?: TagCategory): Placed[] =>
    categories.flatMap((category) => [
      ...(isTag
        ? (category.labelList ?? []).map((record) => ({ record, category }))
        : [{ record: category, category: above }]),
      ...placedIn(category.children, category),
    ])

  /** No request gives it alone: it is found among what its owner has. */
  async function load() {
    // Tags are asked for only when a tag is edited; for a category the tree alone is enough.
    const { entity: owner, treeList } = await getLibrary(readJson(query.entity) ?? {}, isTag, caller)
    const { category, record } = existing(
      placedIn(treeList).find(({ record }) => sameCode(record.number, number)),
    )
    return { owner, category: category && named(category), name: record!.name, sort: record!.sort ?? '' }
  }

  const editor = useEditor({
    empty: () => ({
      owner: undefined as NamedEntity | undefined,
      category: undefined as Named | undefined,
      name: '',
      sort: '' as string | number,
    }),
    load: number ? load : undefined,
    check: ({ owner, name }) => [
      [!owner?.entityNo, '请选择归属主体'],
      [!name.trim(), '请输入类目名字', 'name'],
    ],
    // The same choice is sent as `categoryNo` for a tag and as `parentNo` for a category, and as
    // an empty text when none is chosen. Only categories have a `sort`.
    save: ({ owner, category, name, sort }) =>
      postJson(`${path}/save`, {
        ...asRole(),
        entityType: owner?.entityType,
        entityNo: owner?.entityNo,
        name,
        number,
        ...(isTag ? { categoryNo: category?.number ?? '' } : { parentNo: category?.number ?? '', sort }),
      }),
    remove: number ? () => post(`${path}/delete`, { ...asRole(), number }) : undefined,
    makes: !number,
    saved: '',
    removed: '删除成功',
    delay: 200,
  })
  useOwned(
    editor.draft,
    ({ owner }) => owner,
    (draft) => (draft.category = undefined),
  )
  return { ...editor, number }
}
