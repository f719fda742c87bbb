/**
 * Failures that the user has already been told of. Callers let them pass: nobody needs a catch only to keep
 * the console quiet.
 */
const told = new WeakSet<object>()

export function reported<T extends object>(failure: T): T {
  told.add(failure)
  return failure
}

export const isReported = (failure: unknown): boolean =>
  typeof failure === 'object' && failure !== null && told.has(failure)
