import { shallowReactive } from 'vue'
import { sendable, takeAnswer } from './ahead'

/** How many requests keep the user waiting. */
export const traffic = shallowReactive({ open: 0 })

export interface HttpRequest {
  url: string
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: BodyInit
  /** In ms; where there is progress, from one step of it to the next. */
  timeout: number
  /** `no-store`: neither answered from the browser's cache nor kept there. */
  cache?: RequestCache
  /** Hears how much of the body has been sent, from 0 to 1. */
  onProgress?: (share: number) => void
  signal?: AbortSignal
  /** Nobody waits for it. */
  background?: boolean
}

/** No answer came: offline, refused, or too late. Its message is the reason in words. */
export class TransportError extends Error {
  override name = 'TransportError'
}

/** For bodies whose way is followed: `fetch` tells nothing of it. */
const send = ({ url, method = 'GET', headers = {}, body, onProgress, signal }: HttpRequest) =>
  new Promise<Response>((resolve, reject) => {
    const sending = new XMLHttpRequest()
    sending.open(method, url)
    for (const [name, value] of Object.entries(headers)) sending.setRequestHeader(name, value)
    sending.responseType = 'blob'
    sending.upload.onprogress = ({ loaded, total }) => onProgress!(total ? loaded / total : 0)
    sending.onload = () => {
      const content = sending.response as Blob
      resolve(new Response(content.size ? content : null, { status: sending.status }))
    }
    sending.onerror = sending.onabort = () => reject(new Error('Failed to send'))
    signal!.addEventListener('abort', () => sending.abort())
    sending.send(body as XMLHttpRequestBodyInit)
  })

/** Resolves with whatever the server answers, an error status included. */
export async function request(options: HttpRequest): Promise<{ status: number; body: string }>
export async function request<Body>(
  options: HttpRequest,
  read: (answer: Response) => Promise<Body>,
): Promise<{ status: number; body: Body }>
export async function request(
  options: HttpRequest,
  read: (answer: Response) => Promise<unknown> = (answer) => answer.text(),
) {
  const { url, method = 'GET', body, timeout, cache, onProgress, background } = options
  const headers = sendable(options.headers)
  const abort = new AbortController()
  const { signal } = abort
  const stop = () => abort.abort()
  let timer = setTimeout(stop, timeout)
  if (options.signal?.aborted) stop()
  options.signal?.addEventListener('abort', stop)
  const followed = (share: number) => {
    clearTimeout(timer)
    timer = setTimeout(stop, timeout)
    onProgress!(share)
  }
  if (!background) traffic.open++
  try {
    const answer = await (onProgress
      ? send({ ...options, headers, onProgress: followed, signal })
      : (takeAnswer(options, signal) ?? fetch(url, { method, headers, body, signal, cache })))
    return { status: answer.status, body: await read(answer) }
  } catch (error) {
    const reason = options.signal?.aborted ? 'abort' : signal.aborted ? 'timeout' : (error as Error).message
    throw new TransportError(`request:fail ${reason}`)
  } finally {
    clearTimeout(timer)
    options.signal?.removeEventListener('abort', stop)
    if (!background) traffic.open--
  }
}
