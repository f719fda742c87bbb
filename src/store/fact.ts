import type { CallOptions } from '@/common/api/base'
import { globalData } from './globalData'

interface Question<Answer> {
  /** Whom the answer is about: for another tenant or user it is asked again. */
  of: () => string
  /** Waits until it can be asked; with `false` there is nothing to ask. */
  ready?: () => Promise<unknown>
  ask: (options: CallOptions) => Promise<Answer>
  hold: (answer: Answer) => void
}

/**
 * Something that only the server knows. It is asked once for all who need it, and again if no answer came or the answer
 * is about somebody who is gone meanwhile. What is asked in the `background` fails in silence, unless somebody waits for it.
 */
export function fact<Answer>({ of, ready, ask, hold }: Question<Answer>) {
  let latest: (CallOptions & { about: string; turn: number; at: number; answer: Promise<void> }) | undefined
  let turns = 0
  const now = () => ({ about: of(), turn: ++turns, at: Date.now(), answer: Promise.resolve() })

  /** Asks the server, whatever it has said before. */
  function renew({ background }: CallOptions = {}): Promise<void> {
    const question = { ...now(), background }
    const isVoid = () => latest !== question || question.about !== of()
    latest = question
    question.answer = ask({ background }).then(
      (answer) => (isVoid() ? known() : hold(answer)),
      (reason) => {
        if (latest === question) latest = undefined
        throw reason
      },
    )
    return question.answer
  }

  /** Waits for the answer; a `fresh` one was asked for after this call, and any no longer ago than `maxAge` ms. */
  async function known({ fresh = false, background = false, maxAge = Infinity } = {}): Promise<void> {
    const since = ++turns
    await globalData.tenantAwaited
    if ((await ready?.()) === false) return
    const holds =
      latest?.about === of() && (!fresh || latest.turn > since) && Date.now() - latest.at <= maxAge
    if (!holds) return renew({ background })
    return latest!.background && !background ? latest!.answer.catch(() => known()) : latest!.answer
  }

  /** Somebody has it from elsewhere. */
  const told = (): void => void (latest = now())

  /** What was answered holds no more. */
  const forget = (): void => void (latest = undefined)

  return { known, renew, told, forget }
}
