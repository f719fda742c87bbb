const loads: (() => Promise<unknown>)[] = []

/**
 * Code that the first screen is drawn without: it comes when it is first needed, or soon after start.
 *
 * `const targets = later(() => import('./targets'))`, and where it is needed `const { skipList } = await targets()`
 */
export function later<Code>(load: () => Promise<Code>): () => Promise<Code> {
  loads.push(load)
  return load
}

/** Fetches the code of `later` ahead: a tap shouldn't wait for it, and the message that the network is gone can't. */
export const fetchLater = (): void => loads.forEach((load) => void load().catch(() => {}))
