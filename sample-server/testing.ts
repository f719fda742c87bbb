import type { SampleApi } from './api'

export interface Fields {
  [name: string]: Fields & Fields[] & string
}
interface Reply {
  result: number
  message?: string
  ldata: Fields[]
  mdata: Fields
}

/** Who buys, who manages the shop, and who runs the platform. */
export const buyer = 'sample-13800000000'
export const manager = 'sample-13900000000'
export const platform = 'sample-13600000000'

/** Calls a server as somebody: a post, if something is sent. */
export function client(app: SampleApi['app'], user = buyer) {
  return async (path: string, sent?: object, token = user) => {
    const headers = { token, ...(sent && { 'content-type': 'application/json' }) }
    const answer = await app.request(path, {
      headers,
      ...(sent && { method: 'POST', body: JSON.stringify(sent) }),
    })
    return (await answer.json()) as Reply
  }
}
