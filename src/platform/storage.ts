/**
 * Key-value storage that outlives a restart. A value keeps its type (text, number, boolean, record, list);
 * a key that is not there, or whose value cannot be read, gives the empty text.
 */
const PREFIX = 'mweb.'

function open(): Storage | Map<string, string> {
  try {
    localStorage.getItem(PREFIX)
    return localStorage
  } catch {
    return new Map() // a browser that refuses storage still runs the app, until it is closed
  }
}

const store = open()
const read = (name: string) => (store instanceof Map ? store.get(name) : store.getItem(name)) ?? null

export const deviceStorage = {
  get(key: string): unknown {
    const text = read(PREFIX + key)
    if (text === null) return ''
    try {
      return JSON.parse(text)
    } catch {
      return ''
    }
  },

  set(key: string, value: unknown): void {
    const text = JSON.stringify(value ?? null)
    if (store instanceof Map) store.set(PREFIX + key, text)
    else store.setItem(PREFIX + key, text)
  },

  remove(key: string): void {
    if (store instanceof Map) store.delete(PREFIX + key)
    else store.removeItem(PREFIX + key)
  },

  keys(): string[] {
    const names = store instanceof Map ? [...store.keys()] : Object.keys(store)
    return names.filter((name) => name.startsWith(PREFIX)).map((name) => name.slice(PREFIX.length))
  },

  clear(): void {
    for (const key of this.keys()) this.remove(key)
  },

  /** Another tab has changed it. A page that the browser brings back from its memory has heard nothing meanwhile. */
  onChange(key: string, heard: () => void): void {
    const value = () => read(PREFIX + key)
    let left: string | null
    addEventListener('storage', (event) => event.key === PREFIX + key && heard())
    addEventListener('pagehide', () => (left = value()))
    addEventListener('pageshow', ({ persisted }) => persisted && left !== value() && heard())
  },
}
