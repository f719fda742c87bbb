import { isEmpty } from '@/common/tools/utils'

/**
 * Passwords, keys and papers, by the names of their fields: a part of a draft that browsers don't remember, by
 * `secret: ['secrets']` of its editor. What the server has is `stored`, in full or in part, and counts until something else is
 * `typed`.
 */
export interface Secrets {
  stored: Record<string, string>
  typed: Record<string, string>
}
export const noSecrets = (): Secrets => ({ stored: {}, typed: {} })

/** Takes the secrets out of a record that has come. */
export function takeSecrets<Values extends object>(
  record: Values,
  names: string[],
): [record: Values, secrets: Secrets] {
  const isSecret = ([name]: [string, unknown]) => names.includes(name)
  const entries = Object.entries(record)
  const stored = entries.filter(isSecret).filter(([, value]) => !isEmpty(value))
  return [
    Object.fromEntries(entries.filter((entry) => !isSecret(entry))) as Values,
    { stored: Object.fromEntries(stored.map(([name, value]) => [name, String(value)])), typed: {} },
  ]
}

/** What the user has entered of the secrets. */
export const typedSecrets = ({ typed }: Secrets): Record<string, string> =>
  Object.fromEntries(Object.entries(typed).filter(([, value]) => value))

/** The secrets that go out with the draft: the server has its own back. */
export const sentSecrets = (secrets: Secrets): Record<string, string> => ({
  ...secrets.stored,
  ...typedSecrets(secrets),
})
