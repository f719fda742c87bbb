import { outdating, refused } from './refusal'
import { baseHeaders, sessionHeaders } from '../installation'
import { $storage } from '../storage'
import { $toast } from '../tools/toast'
import { isAbsoluteURL } from '../tools/utils'
import { request as send, TransportError, type HttpRequest } from '@/platform/http'
import { noteChange, stopPullDownRefresh, topPage, type Page } from '@/platform/pages'
import { reported } from '@/platform/reported'

/** The JSON body of every answer. Only the number 1 as `result` is a success. */
export interface ResponseEnvelope {
  result: unknown
  message?: string
  frameworkResultType?: number | string
  redirectPageType?: number | string
}

/** What a caller expects inside the envelope; the server may leave any of it out. */
export type Answer<Content extends object> = ResponseEnvelope & Partial<Content>

export interface RequestError {
  code: -1
  msg: string
  /** It may have happened all the same: the user has been told where to look. */
  lost?: boolean
}

export type Data = Record<string, unknown>

export interface CallOptions {
  /** Nobody waits for the answer: a failure isn't shown. */
  background?: boolean
  /**
   * It changes something, as what is posted does unless this says no: when it is refused, or no answer comes, the page is
   * brought up to date.
   */
  changes?: boolean
  /** It helps to find out the tenant, and doesn't wait until they are known. */
  early?: boolean
}

export interface RequestOptions extends CallOptions {
  /** A path of the API, or an absolute address. */
  url: string
  data?: object
  method?: string
  header?: Record<string, string>
}

/** What the client needs to know of the app around it. Start-up hands it over; see store/apiHost. */
export interface ApiHost {
  origin: () => string
  /** Parameters that travel with every call, under the caller's own. */
  context: () => Data
  /** A tenant resolution that is under way or just over. */
  tenant: () => Promise<unknown> | undefined
  /** Sees every answer before its result is judged. */
  onAnswer: (path: string, sent: { appNo: string; token: string }, answer: ResponseEnvelope) => void
  /** Sends the user where the answer demands, and says what becomes of the call. */
  onDemand: (answer: ResponseEnvelope, token: string) => Verdict
  /** Sees to it that the user hears how it ended, where a call must not be repeated unseen. */
  follow: <Content>(path: string, answer: Promise<Content>) => Promise<Content>
}

/** `judge`: by its result, as ever; `reject`: after showing its message; `end`: without a word. */
export type Verdict = 'judge' | 'reject' | 'end'

const TIMEOUT = 10_000
export const OFFLINE = '网络异常，请下拉刷新或者重试'

let host: ApiHost
let ownHeaders: Record<string, string>

/** Resolves when the tenant is known, for calls that are made without this client. */
export const tenantKnown = (): Promise<unknown> | undefined => host.tenant()

export function startApi(apiHost: ApiHost): void {
  host = apiHost
  ownHeaders = baseHeaders()
}

export function fullRequetURL(base = '', path = ''): string {
  if (isAbsoluteURL(path)) return path
  return path && !path.startsWith('/') ? `${base}/${path}` : base + path
}

/** The address of a path on the API server, for pictures and uploads. */
export const apiUrl = (path: string): string => fullRequetURL(host.origin(), path)

/** Fields of a query or a form; records and lists as JSON text. */
function formFields(data: Data): URLSearchParams {
  const fields = new URLSearchParams()
  for (const [key, value] of Object.entries(data)) {
    if (value === undefined) continue
    fields.append(
      key,
      value === null ? '' : typeof value === 'object' ? JSON.stringify(value) : String(value),
    )
  }
  return fields
}

function httpRequest(options: RequestOptions, headers: Record<string, string>): HttpRequest {
  const url = fullRequetURL(host.origin(), options.url)
  const data: Data = { ...host.context(), ...options.data }
  if ((options.method ?? 'GET').toUpperCase() === 'GET') {
    const query = formFields(data).toString()
    const full = query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url
    // Some of these calls change something: each has to reach the server.
    return { url: full, headers, timeout: TIMEOUT, cache: 'no-store' }
  }
  const json = headers['content-type']?.includes('json')
  return {
    url,
    method: 'POST',
    headers,
    body: json ? JSON.stringify(Array.isArray(options.data) ? options.data : data) : formFields(data),
    timeout: TIMEOUT,
  }
}

const failed = (msg: string): RequestError => reported({ code: -1, msg })

/** The server writes null where it has nothing; here such a field is missing. Places in a list stay. */
function withoutNull(value: unknown): unknown {
  if (value === null) return undefined
  if (typeof value !== 'object') return value
  if (Array.isArray(value)) return value.map(withoutNull)
  const filled: Data = {}
  for (const [key, content] of Object.entries(value)) if (content !== null) filled[key] = withoutNull(content)
  return filled
}

/** Has no answer come? Then nobody knows whether the server has done what it was asked; see store/lasting. */
export const isUnanswered = (error: unknown): boolean => (error as Partial<RequestError> | null)?.code === -1

/** Has the user been told to look whether it has happened? Then nothing may offer it again. */
export const isLost = (error: unknown): boolean => !!(error as Partial<RequestError> | null)?.lost

/** The record that an answer of the server is, or nothing. */
export function parseAnswer<Content extends object>(body: string): Answer<Content> | undefined {
  try {
    const parsed: unknown = JSON.parse(body)
    const answer = body.includes('null') ? withoutNull(parsed) : parsed
    return typeof answer === 'object' ? (answer as Answer<Content>) : undefined
  } catch {
    return undefined
  }
}

function tellOffline({ background }: CallOptions): void {
  if (background) return
  stopPullDownRefresh()
  $toast(OFFLINE, 3000)
}

async function call<Content extends object>(options: RequestOptions): Promise<Answer<Content>> {
  const { background, changes = options.method === 'POST' && !background } = options
  const sender = topPage()
  const token = $storage.get('token') ?? '' // whoever is logged in once the tenant is known, this is who asks
  const tenant = !options.early && host.tenant()
  if (tenant) await tenant
  const session = sessionHeaders(token)
  if (isAbsoluteURL(options.url) && !options.url.startsWith(`${host.origin()}/`)) session.Token = ''
  const headers = { ...ownHeaders, ...session, ...options.header }
  const unanswered = (reason: string): RequestError => {
    tellOffline(options)
    if (changes) noteChange() // it may have happened
    return outdating(failed(reason), changes ? sender : undefined)
  }
  const sent = { ...httpRequest(options, headers), background }
  const { status, body } = await send(sent).catch((error: TransportError) => {
    throw unanswered(error.message)
  })

  const answer = parseAnswer(body)
  if (status !== 200 || !answer) {
    const reason = (answer as { errMsg?: string } | undefined)?.errMsg
    throw unanswered(reason ?? (body || '请求信息数据为空'))
  }

  host.onAnswer(options.url, { appNo: session['App-No']!, token }, answer)
  const tell = background ? () => {} : $toast
  return judge(answer as Answer<Content>, session.Token!, { tell, sender: changes ? sender : undefined })
}

/**
 * Goes where the answer sends the user. What isn't a success rejects, after they have been told; the page that has sent
 * it is brought up to date.
 */
export function judge<Content extends object>(
  answer: Answer<Content>,
  token: string,
  { tell, sender }: { tell: (message: string) => unknown; sender?: Page },
): Answer<Content> {
  const verdict = host.onDemand(answer, token)
  if (verdict !== 'end' && answer.result !== 1) tell(answer.message ?? '')
  if (verdict !== 'judge') throw reported(answer)
  if (answer.result !== 1) throw refused(answer, sender)
  if (sender) noteChange()
  return answer
}

/**
 * Calls the API. Resolves with the whole answer when its `result` is 1. Everything else rejects after the user
 * has been told, so a caller catches only what it has to undo.
 */
export const request = <Content extends object = object>(options: RequestOptions): Promise<Answer<Content>> =>
  host.follow(options.url, call<Content>(options))

/** For calls that are made without this client: the user hears how they ended, where they must not be repeated unseen. */
export const follow = <Content>(path: string, answer: Promise<Content>): Promise<Content> =>
  host.follow(path, answer)

export const get = <Content extends object = object>(
  url: string,
  data?: object,
  options?: CallOptions,
): Promise<Answer<Content>> => request<Content>({ url, data, ...options })

/** The record of an answer, an empty one when there is none. */
export const getRecord = async <Row extends object>(
  url: string,
  data?: object,
  options?: CallOptions,
): Promise<Partial<Row>> => (await get<{ mdata: Partial<Row> }>(url, data, options)).mdata ?? {}

/** Nothing, a record without fields, or a list that has such a record. */
const isHollow = (found?: object): boolean =>
  !found || (Array.isArray(found) ? found.some(isHollow) : !Object.keys(found).length)

/** What is to be edited. When there is nothing, the user is told, and nothing can be saved over it. */
export function existing<Found extends object>(found: Found | undefined, missing = '内容不存在'): Found {
  if (!isHollow(found)) return found!
  $toast(missing)
  throw refused(new Error(missing))
}

/** The record that is to be edited; a part of it that has to be there, too: `existing(shop.basicInfo)`. */
export const getExisting = async <Row extends object>(url: string, data?: object): Promise<Partial<Row>> =>
  existing((await get<{ mdata?: Partial<Row> }>(url, data)).mdata)

/** The rows of a list that is saved whole. There may be none yet. */
export const getExistingRows = async <Row extends object>(url: string, data?: object): Promise<Row[]> =>
  existing((await get<{ ldata?: Row[] }>(url, data)).ldata)

/** The rows of an answer. */
export const getRows = async <Row>(url: string, data?: object, options?: CallOptions): Promise<Row[]> =>
  (await get<{ ldata: Row[] }>(url, data, options)).ldata ?? []

export const post = <Content extends object = object>(
  url: string,
  data?: object,
  options?: CallOptions,
): Promise<Answer<Content>> => request<Content>({ url, data, method: 'POST', ...options })

export const postJson = <Content extends object = object>(
  url: string,
  data?: object,
  options?: CallOptions,
): Promise<Answer<Content>> =>
  request<Content>({
    url,
    data,
    method: 'POST',
    header: { 'content-type': 'application/json' },
    ...options,
  })

/** For what is only read, though the server wants it posted. */
export const askJson = <Content extends object = object>(
  url: string,
  data?: object,
): Promise<Answer<Content>> => postJson<Content>(url, data, { changes: false })
