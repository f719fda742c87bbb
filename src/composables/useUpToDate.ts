import { isRefusal } from '@/common/api/refusal'
import { keepFresh } from './onReturn'

/**
 * A record that was chosen on another page may be edited or deleted there, too. `take` gets it as it is now when the user
 * comes back or the server has refused it, or an empty one when it is gone:
 * `useUpToDate(() => payee.value, getPayee, (now) => (payee.value = now))`
 */
export function useUpToDate<Row extends { number?: string }>(
  held: () => Row | undefined,
  load: (number: string) => Promise<Row>,
  take: (now: Row) => unknown,
): void {
  async function update() {
    const before = held()
    if (!before?.number) return
    const now = await load(before.number).catch((error) => {
      if (isRefusal(error)) return {} as Row
      throw error
    })
    const isSame = (Object.keys(before) as (keyof Row)[]).every(
      (field) => !(field in now) || JSON.stringify(now[field]) === JSON.stringify(before[field]),
    )
    if (held() === before && !(now.number && isSame)) take(now)
  }
  keepFresh(update)
}
