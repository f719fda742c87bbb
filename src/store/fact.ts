import { globalData } from './globalData'

interface Question<Answer> {
  /** Whom the answer is about: for another tenant or user it is asked again. */
  of: () => string
  /** Waits until it can be asked; with `false` there is nothing to ask. */
  ready?: () => Promise<unknown>
  ask: () => Promise<Answer>
  hold: (answer: Answer) => void
}

/**
 * Something that only the server knows. It is asked once for all who need it, and again if no answer came or the answer
 * is about somebody who is gone meanwhile.
 */
export function fact<Answer>({ of, ready, ask, hold }: Question<Answer>) {
  let latest: { about: string; turn: number; answer: Promise<void> } | undefined
  let turns = 0

  /** Asks the server, whatever it has said before. */
  function renew(): Promise<void> {
    const question = { about: of(), turn: ++turns, answer: Promise.resolve() }
    const isVoid = () => latest !== question || question.about !== of()
    latest = question
    question.answer = ask().then(
      (answer) => (isVoid() ? known() : hold(answer)),
      (reason) => {
        if (latest === question) latest = undefined
        throw reason
      },
    )
    return question.answer
  }

  /** Waits for the answer; a `fresh` one was asked for after this call. */
  async function known({ fresh = false } = {}): Promise<void> {
    const since = ++turns
    await globalData.tenantAwaited
    if ((await ready?.()) === false) return
    const holds = latest?.about === of() && (!fresh || latest.turn > since)
    return holds ? latest!.answer : renew()
  }

  /** Somebody has it from elsewhere. */
  const told = (): void => void (latest = { about: of(), turn: ++turns, answer: Promise.resolve() })

  return { known, renew, told }
}
