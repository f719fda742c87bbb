import { ref } from 'vue'
import { isEmpty } from '@/common/tools/utils'

/**
 * Passwords, keys and papers, by the names of their fields. They stand beside a draft, which browsers remember. What the
 * server has is `stored`, in full or in part, and counts until something else is `typed`.
 */
export interface Secrets {
  stored: Record<string, string>
  typed: Record<string, string>
}
export const noSecrets = (): Secrets => ({ stored: {}, typed: {} })

/** Takes them out of a record that has come. */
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

/** When they come anew, what the user has entered stays. */
export const keepTyped = (known: Secrets, { typed }: Secrets): Secrets => ({
  ...known,
  typed: { ...known.typed, ...typed },
})

/** What the user has entered of them. */
export const typedSecrets = ({ typed }: Secrets): Record<string, string> =>
  Object.fromEntries(Object.entries(typed).filter(([, value]) => value))

/** For `changesBeside` of an editor. */
export const lengthOf = (...all: Secrets[]): number =>
  all.flatMap((secrets) => Object.values(typedSecrets(secrets))).join('').length

/**
 * For an editor whose record has secrets of these names: `take` parts them from the record that has come, `size` is for
 * `changesBeside`, and `sent` is what goes out with the draft.
 */
export function useSecrets(...names: string[]) {
  const secrets = ref(noSecrets())

  function take<Values extends object>(answer: Values): Values {
    const [record, known] = takeSecrets(answer, names)
    secrets.value = keepTyped(known, secrets.value)
    return record
  }

  return {
    secrets,
    take,
    size: () => lengthOf(secrets.value),
    sent: () => ({ ...secrets.value.stored, ...typedSecrets(secrets.value) }),
  }
}
