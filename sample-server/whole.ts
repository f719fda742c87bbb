/** All that has been looked at since `whole` began, as it was. */
let before: Map<object, object> | undefined

/** Notes how something is, before it can change. */
export function note<Value>(value: Value): Value {
  if (before && typeof value === 'object' && value && !before.has(value)) {
    before.set(value, Array.isArray(value) ? [...(value as unknown[])] : { ...value })
    Object.values(value).forEach(note)
  }
  return value
}

/** Runs what happens whole or not at all: if it fails, all records are as they were. */
export function whole<Result>(run: () => Result): Result {
  const known = (before = new Map<object, object>())
  try {
    return run()
  } catch (error) {
    for (const [value, was] of known) {
      for (const name of Object.keys(value)) if (!(name in was)) Reflect.deleteProperty(value, name)
      Object.assign(value, was, Array.isArray(was) && { length: was.length })
    }
    throw error
  } finally {
    before = undefined
  }
}
