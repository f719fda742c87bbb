import { request } from '@/platform/http'

const PATIENCE = 15_000
const KEPT = 30

/** Posters are drawn again after every change of what they show. */
const known = new Map<string, Promise<HTMLImageElement>>()

async function fetchPicture(source: string): Promise<HTMLImageElement> {
  // The browser may have kept the answer to a mere look at it, which doesn't give leave to draw with it.
  const cache = new URL(source, location.href).origin === location.origin ? 'default' : 'reload'
  const { status, body } = await request({ url: source, cache, timeout: PATIENCE }, (answer) => answer.blob())
  if (status !== 200) throw new Error(`picture:fail ${status}`)
  const address = URL.createObjectURL(body)
  try {
    const picture = new Image()
    picture.src = address
    await picture.decode()
    return picture
  } finally {
    URL.revokeObjectURL(address)
  }
}

export function loadPicture(source: string): Promise<HTMLImageElement> {
  const before = known.get(source)
  if (before) return before
  const picture = fetchPicture(source)
  known.set(source, picture)
  if (known.size > KEPT) known.delete(known.keys().next().value!)
  picture.catch(() => known.delete(source))
  return picture
}
