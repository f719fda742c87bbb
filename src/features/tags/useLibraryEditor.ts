import { post, postJson } from '@/common/api/base'
import { useOperator } from '@/store/acting'
import { useEditor } from '@/composables/useEditor'
import { useOwned } from '@/composables/useOwned'
import { usePage } from '@/platform/usePage'
import type { Edited } from './library'

/** The editor of a tag (`/label`), or of a category of tags. Both stand in a category, or in none. */
export function useLibraryEditor(path: '/label' | '/label/category') {
  const { asRole } = useOperator()
  const { owner, category, record } = (usePage().page.kept.edited ?? {}) as Partial<Edited>
  const { number = '', name = '', sort = '' } = record ?? {}
  const isTag = path === '/label'

  const editor = useEditor({
    empty: () => ({ owner, category, name, sort }),
    check: ({ owner, name }) => [
      [!owner?.entityNo, '请选择归属主体'],
      [!name.trim(), '请输入类目名字', 'name'],
    ],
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
