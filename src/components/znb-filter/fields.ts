import type { CodeRow, CodeTable } from '@/common/codes'
import type { DateFormat } from '@/components/znb-date/format'

/** A kind of search gives the text its placeholder; "请输入" and its label, unless said otherwise. */
export type SearchKind = CodeRow & { placeholder?: string }

/** `load` brings them when the filter is first opened. */
type Options = { options: CodeTable } | { options?: CodeTable; load: () => Promise<unknown> }

/**
 * One criterion of a filter. `name` is the value that it sets, by the name that the server knows it by; a slot of
 * that name draws it in the page's own way.
 */
export type FilterField<Values extends object> = {
  name: keyof Values & string
  label?: string
  /** Runs after each choice here, for values that depend on it. */
  changed?: (values: Values) => void
} & (
  | {
      /** A text whose kind is chosen on a wheel. A new kind empties the text. */
      type: 'search'
      /** The value that holds the kind. Without it, each kind is itself the name of the value that the text is for. */
      kindName?: keyof Values & string
      kinds: CodeTable | readonly SearchKind[]
    }
  | (Options & {
      type: 'choice'
      /** The value is a list. */
      multiple?: boolean
      /** A second tap takes the choice back. */
      clears?: boolean
    })
  /** One of many. */
  | (Options & { type: 'select' })
  | { type: 'text'; placeholder?: string; inputmode?: 'text' | 'numeric' | 'decimal' | 'tel' }
  | { type: 'number'; min?: number; max?: number; unit?: string }
  | { type: 'date'; format?: DateFormat }
  /** From `name` to `endName`. */
  | { type: 'range'; endName: keyof Values & string; format?: DateFormat; max?: string }
  | { type: 'slot' }
)
