import { $toast } from '@/common/tools/toast'
import { stack } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { useForm, type DraftOptions, type FormOptions } from './useForm'

export interface EditorOptions<Draft extends object> extends DraftOptions<Draft> {
  save: FormOptions<Draft, unknown>['send']
  /** Deletes the record that is edited, after a question. */
  remove?: () => Promise<unknown>
  askRemoval?: string
  /** Shown when it is saved; nothing for an empty text. */
  saved?: string | ((deed?: string) => string)
  /** The same when the record is deleted. */
  removed?: string
  /** In ms, from there until the page is left. */
  delay?: number
  /** Where to go then; back, unless said otherwise. */
  leave?: () => unknown
}

const REMOVE = 'remove'

/**
 * A page that edits one record: a form (`useForm`) that saves it, says so and leaves. `<ZnbEditor :editor="editor">` draws
 * it. The record is fetched with `getExisting`, so that nothing is saved over one that didn't come.
 */
export function useEditor<Draft extends object>(options: EditorOptions<Draft>) {
  const { page, leave } = usePage()
  const { check, ask, saved, removed, askRemoval = '是否确认删除？' } = options

  const textOf = (deed?: string) => {
    const said = typeof saved === 'function' ? saved(deed) : saved
    return deed === REMOVE ? (removed ?? (said || '删除成功')) : (said ?? '保存成功')
  }

  const form = useForm<Draft, unknown>({
    ...options,
    check: (draft, deed) => (deed === REMOVE ? [] : (check?.(draft, deed) ?? [])),
    ask: (draft, deed) => (deed === REMOVE ? askRemoval : typeof ask === 'function' ? ask(draft, deed) : ask),
    send: (draft, deed) => (deed === REMOVE ? options.remove!() : options.save(draft, deed)),
    async sent(_, deed) {
      $toast(textOf(deed))
      if (!stack.includes(page)) return // the user has left meanwhile
      await new Promise((resolve) => setTimeout(resolve, options.delay ?? 500))
      await leave(options.leave)
    },
  })

  return { ...form, remove: options.remove && (() => form.submit(REMOVE)) }
}
