/** Whether a text has a pattern that somebody has typed; one that isn't sound fits nothing. */
export function matches(value: string, pattern: string): boolean {
  try {
    return new RegExp(pattern).test(value)
  } catch {
    return false
  }
}
