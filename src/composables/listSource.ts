import { toValue, type MaybeRefOrGetter } from 'vue'
import { get } from '@/common/api/base'

/** A path, or what brings the answer to the conditions and the number and size of a page. */
export type ListSource<Answer> = string | ((query: Record<string, unknown>) => Promise<Answer>)
export type Conditions = MaybeRefOrGetter<object | undefined>

/** Where rows usually stand in an answer. */
export interface Rows<Row> {
  ldata?: Row[]
}

export interface ListOptions<Row, Answer> {
  size?: number
  /** How the server calls the page number. */
  pageName?: string
  rows?: (answer: Answer) => Row[] | undefined
  /** The list belongs to the page and loads at once. Say false where something else decides. */
  auto?: boolean
  /** `refresh`: coming back to the page brings everything shown up to date. Only for lists that load by themselves. */
  onReturn?: 'refresh' | 'keep'
}

/** Asks for pages under the conditions of the last search, whatever has been typed since. */
export function listSource<Answer>(
  source: ListSource<Answer>,
  conditions: Conditions,
  { size, pageName }: { size: MaybeRefOrGetter<number>; pageName: string },
) {
  const now = () => ({ ...toValue(conditions), pageSize: toValue(size) })
  let asked: object = { pageSize: toValue(size) }
  const load = typeof source === 'string' ? (query: object) => get(source, query) as Promise<Answer> : source
  return {
    page: (number: number) => load({ ...asked, [pageName]: number }),
    /** Takes the conditions as they are now. Are they others? */
    search(): boolean {
      const before = JSON.stringify(asked)
      asked = now()
      return JSON.stringify(asked) !== before
    },
  }
}
