import type { UploadWatch } from '@/common/api/files'
import type { CodeTable, Flag } from '@/common/codes'
import { isEmpty } from '@/common/tools/utils'
import type { DateFormat } from '@/components/znb-date/format'
import type { Checks } from '@/composables/checks'
import { noSecrets, type Secrets } from './secrets'

/** One row of a form. `name` is the field of the record that it fills; a slot of that name draws it otherwise. */
export type FormField<Values extends object> =
  | { type: 'heading'; label: string }
  | ({
      name: keyof Values & string
      label: string
      required?: boolean
      /**
       * What the user is told while it is required and missing; "请输入" or "请选择" and its label, unless said otherwise.
       * False: the server checks it.
       */
      missing?: string | false
      /** Under the row. */
      tips?: string
      /** Behind a question mark. */
      help?: string
      /** Runs after each choice here, for values that depend on it. */
      changed?: (values: Values) => void
    } & (
      | {
          type: 'text'
          placeholder?: string
          /** "numeric" takes digits only, as `ZnbDigits` does: mobile numbers, codes. */
          inputmode?: 'numeric' | 'tel'
          maxlength?: number
          /** It can be read from a code. */
          scan?: boolean
          /** For long ones: it stands under the label. */
          stacked?: boolean
        }
      /** A text that no browser remembers: it stands in `Secrets`, beside the record. */
      | {
          type: 'secret'
          placeholder?: string
          inputmode?: 'numeric'
          maxlength?: number
          /** While it is typed, and as far as the server shows what it has: a phone number, not a password. */
          shown?: boolean
        }
      /** Blanks around it go, unless they are part of the text. */
      | { type: 'textarea'; placeholder?: string; maxlength?: number; scan?: boolean; keepsBlanks?: boolean }
      | {
          type: 'number'
          /** Those of `ZnbNumber`. */
          decimals?: number
          max?: number
          placeholder?: string
          /** Stands behind it: "天". */
          unit?: string
        }
      | { type: 'choice'; options: CodeTable; disabled?: boolean }
      /** One of many, on a wheel. */
      | {
          type: 'select'
          options: CodeTable
          placeholder?: string
          /** Whether it can be chosen yet; it tells the user what comes first. */
          ready?: (values: Values) => unknown
        }
      | {
          type: 'date'
          format?: DateFormat
          /** The first that can be chosen, written like the value. */
          min?: string
          placeholder?: string
        }
      | { type: 'flag'; on?: Flag; off?: Flag }
      /** What the server says of the record; nothing, if it says nothing. */
      | { type: 'status'; options?: CodeTable; copyable?: boolean }
      /** The address of one picture; if it is `linkable`, it can also be typed. */
      | {
          type: 'picture'
          upload?: (file: File, watch: UploadWatch) => Promise<{ url: string }>
          linkable?: boolean
          placeholder?: string
        }
      /** A list of `Picture`s, at most so many. */
      | { type: 'pictures'; max: number; tip?: string; disabled?: boolean }
      | { type: 'slot' }
    ))

/** Those that aren't for everybody can be left out: `isRole(party.system) && { name: 'remark', … }` */
export type FormFields<Values extends object> = readonly (FormField<Values> | false | undefined)[]

export type ValueField<Values extends object> = Exclude<FormField<Values>, { type: 'heading' }>

const verbs: Partial<Record<FormField<object>['type'], string>> = {
  text: '请输入',
  secret: '请输入',
  textarea: '请输入',
  number: '请输入',
  picture: '请上传',
  pictures: '请上传',
}

export const isValueField = <Values extends object>(
  field: FormField<Values> | false | undefined,
): field is ValueField<Values> => !!field && field.type !== 'heading'

/** What is required and not there, for the `check` of an editor. */
export const missingFields = <Values extends object>(
  fields: FormFields<Values>,
  values: Values,
  { stored, typed }: Secrets = noSecrets(),
): Checks =>
  fields
    .filter(isValueField)
    .filter(({ required, missing }) => required && missing !== false)
    .map(({ name, label, type, missing }) => [
      isEmpty(type === 'secret' ? typed[name] || stored[name] : values[name]),
      missing || `${verbs[type] ?? '请选择'}${label}`,
      name,
    ])
