import type { Context } from 'hono'
import { Hono } from 'hono'
import { askFor } from './missing'
import { whole } from './whole'

/** What came with a call: the query, form fields or JSON body, whichever it was sent as. */
export type Sent = Record<string, unknown>

export interface Call {
  /** What is called, as the server names it. */
  path: string
  sent: Sent
  /** Forms carry lists and records as JSON text. */
  isForm: boolean
  /** A field as text; the empty text when it wasn't sent. */
  text: (name: string) => string
  /** A list or record that was sent as such, or as JSON text in a form. */
  json: <T>(name: string) => T | undefined
  token: string
  appNo: string
  /** What the caller says of its terminal; the empty text when it says nothing. */
  header: (name: string) => string
}

/** Refuses a call: the app shows the message. */
export class Refusal extends Error {
  constructor(
    message: string,
    /** What the app shall do about it, by codes of the server. */
    readonly demand: Pick<Answer, 'frameworkResultType' | 'redirectPageType'> = {},
  ) {
    super(message)
  }
}

/** Sends the user to the login page. */
export const loginNeeded = () => new Refusal('请先登录', { frameworkResultType: 1, redirectPageType: 0 })

export interface Answer {
  mdata?: unknown
  ldata?: unknown[]
  message?: string
  frameworkResultType?: number
  redirectPageType?: number
}

/** Answers at once: what it has changed when it fails is put back. */
export type Handler = (call: Call) => Answer | void

/** An empty list says something, too: that there are none. */
const isMissing = (value: unknown) => value === undefined || value === null || value === ''

async function readCall(context: Context, path: string): Promise<Call> {
  const { req } = context
  const type = req.header('content-type') ?? ''
  const sent: Sent = { ...req.query() }
  if (req.method === 'POST') {
    Object.assign(sent, type.includes('json') ? await req.json() : await req.parseBody())
  }
  return {
    path,
    sent,
    isForm: !type.includes('json'),
    text: (name) => (sent[name] === undefined || sent[name] === null ? '' : String(sent[name])),
    json: (name) =>
      (typeof sent[name] === 'string' ? JSON.parse(sent[name] || 'null') : sent[name]) ?? undefined,
    token: req.header('token') ?? '',
    appNo: req.header('app-no') ?? '',
    header: (name) => req.header(name) ?? '',
  }
}

/** Where the app and this server are reached by whoever calls. */
export const hostOf = ({ header }: Pick<Call, 'header'>): string => `http://${header('host') || 'localhost'}`

/** Collects the paths of the sample API. Every feature file gets one and adds its own. */
export class SampleApi {
  readonly app = new Hono()

  /** `admit` refuses who may not call a path, or not for whom their call names. */
  constructor(private readonly admit: (call: Call) => void = () => {}) {}

  /** Comes last: names a path that no feature knows. The header is for the browser run. */
  refuseTheRest(): void {
    this.app.all('*', (context) => {
      context.header('x-unknown-path', '1')
      return context.json({ result: 0, message: `未知的接口：${context.req.path}` })
    })
  }

  /* `required` names the fields that have to be there, with "|" between fields of which one is enough. */

  get(path: string, required: string[], handler: Handler): void {
    this.app.get(path, (context) => this.answer(context, path, required, handler))
  }

  /** `what` is saved so: "应用". */
  post(path: string, required: string[], handler: Handler, what?: string): void {
    this.app.post(path, (context) => this.answer(context, path, required, handler, what))
  }

  private async answer(context: Context, path: string, required: string[], handler: Handler, what?: string) {
    let missing: string[] = []
    try {
      const call = await readCall(context, path)
      missing = required.filter((names) => names.split('|').every((name) => isMissing(call.sent[name])))
      this.admit(call)
      if (missing.length) throw new Refusal(askFor(missing, what))
      return context.json({ result: 1, ...whole(() => handler(call)) })
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      context.header('x-refusal', encodeURIComponent([error.message, ...missing].join(' '))) // for the browser run
      return context.json({ result: 0, message: error.message, ...error.demand })
    }
  }
}

/** One page of rows, as the paged lists of the API answer it. */
export function page<Row>(call: Call, rows: Row[], fallbackSize = 10): Row[] {
  const size = Number(call.text('pageSize')) || fallbackSize
  const asked = ['pageNo', 'page', 'pageNumber'].map(call.text).find(Boolean)
  const start = (Math.max(Number(asked) || 1, 1) - 1) * size
  return rows.slice(start, start + size)
}

let lastNumber = 600000
/** A new record number, in the form the server uses. */
export const nextNumber = (): string => String(++lastNumber)

/** Whom consoles act for, and as whom: most of their calls need all four. */
export const operator = ['operateEntityType', 'operateEntityNo', 'operatedEntityType', 'operatedEntityNo']
/** To whom a saved record will belong. */
export const owner = ['ownerEntityType', 'ownerEntityNo']
