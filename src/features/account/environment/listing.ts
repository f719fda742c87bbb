import { isEmpty, readJson } from '@/common/tools/utils'

const SECRET =
  /token|password|cookie|needSession|loginParams|secret|security|authorization|encode(Code|OpenId)|(verification|validate)Code|(app|api|sdk|map|access)_?key|^key$/i

/**
 * What the app holds, as text for support staff: credentials are masked wherever they stand, also in records that
 * are kept as JSON text.
 */
export const listing = (held: unknown): string =>
  JSON.stringify(
    held,
    (name, value: unknown) => {
      if (SECRET.test(name)) return isEmpty(value) ? value : '******'
      const isRecord = typeof value === 'string' && /^\s*[[{]/.test(value)
      return isRecord ? (readJson<object>(value) ?? value) : value
    },
    2,
  )
