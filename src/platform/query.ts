/** What a page is opened with. Every value is a text; records and lists travel as JSON text. */
export type Query = Record<string, string>

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text // a link written by hand, with a bare "%"
  }
}

/** Nothing for a text that is no address. */
export function readUrl(text: string, base?: string): URL | undefined {
  try {
    return new URL(text, base)
  } catch {
    return undefined
  }
}

export function parseQuery(text: string): Query {
  const query: Query = {}
  for (const pair of text.replace(/^\?/, '').split('&')) {
    const [, key, value] = /^([^=]*)=?(.*)$/s.exec(pair)!
    if (key) query[decode(key)] = decode(value!)
  }
  return query
}

export function formatQuery(query: Query): string {
  return Object.entries(query)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`)
    .join('&')
}

/** "/route?query#mark" in its parts; the route without slashes around it. */
export function parseUrl(url: string): { route: string; query: Query; mark: string } {
  const [, path, query, mark = ''] = /^([^?#]*)(\?[^#]*)?(?:#(.*))?$/s.exec(url)!
  return { route: path!.replace(/^\/+|\/+$/g, ''), query: query ? parseQuery(query) : {}, mark }
}

export function formatUrl(route: string, query: Query = {}, mark = ''): string {
  const text = formatQuery(query)
  return `/${route}${text && '?'}${text}${mark && '#'}${mark}`
}
