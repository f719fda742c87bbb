/* Questions that go out while the app itself is still on its way. Whoever asks the same then gets their answer. */

interface Question {
  url: string
  method?: string
  headers?: Record<string, string>
}

/** Browsers refuse to send a header that isn't plain text, and the whole request with it. */
export const sendable = (headers: Record<string, string> = {}): Record<string, string> =>
  Object.fromEntries(
    Object.entries(headers).map(([name, value]) => [
      name,
      String(value).replace(/[^ -~]+/g, encodeURIComponent),
    ]),
  )

const asked = new Map<string, { answer: Promise<Response>; abort: AbortController }>()

const nameOf = ({ url, method = 'GET', headers = {} }: Question): string =>
  JSON.stringify([method, url, Object.entries(headers).sort()])

export function askAhead(question: Question): Promise<Response> {
  const abort = new AbortController()
  const headers = sendable(question.headers)
  const answer = fetch(question.url, { ...question, headers, signal: abort.signal, cache: 'no-store' })
  answer.catch(() => {}) // whoever takes it hears of it
  asked.set(nameOf(question), { answer, abort })
  return answer
}

/** Each answer is there once. */
export function takeAnswer(question: Question, signal: AbortSignal): Promise<Response> | undefined {
  if (!asked.size) return undefined
  const name = nameOf(question)
  const found = asked.get(name)
  asked.delete(name)
  signal.addEventListener('abort', () => found?.abort.abort())
  return found?.answer
}
