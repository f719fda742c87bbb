import { shallowReactive } from 'vue'

/** How many requests wait for their answer. */
export const traffic = shallowReactive({ open: 0 })

export interface HttpRequest {
  url: string
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: BodyInit
  /** In ms. */
  timeout: number
}

/** No answer came: offline, refused, or too late. Its message is the reason in words. */
export class TransportError extends Error {
  override name = 'TransportError'
}

/** Resolves with whatever the server answers, an error status included. */
export async function request(options: HttpRequest): Promise<{ status: number; body: string }>
export async function request<Body>(
  options: HttpRequest,
  read: (answer: Response) => Promise<Body>,
): Promise<{ status: number; body: Body }>
export async function request(
  { url, method = 'GET', headers, body, timeout }: HttpRequest,
  read: (answer: Response) => Promise<unknown> = (answer) => answer.text(),
) {
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), timeout)
  traffic.open++
  try {
    const answer = await fetch(url, { method, headers, body, signal: abort.signal })
    return { status: answer.status, body: await read(answer) }
  } catch (error) {
    throw new TransportError(
      abort.signal.aborted ? 'request:fail timeout' : `request:fail ${(error as Error).message}`,
    )
  } finally {
    clearTimeout(timer)
    traffic.open--
  }
}
