import { readJson } from './tools/utils'
import { deviceStorage } from '@/platform/storage'

const installation = ['envVersion', 'origin', 'appNo', 'sourceInviteCode', 'updatedFrom']
const caches = ['updateInfo', 'tempFilePaths']
/** Keys that outlive a clearing of storage, by the occasion of the clearing. */
export const keepLists = {
  sessionEnd: [...installation, ...caches, 'backRoute'],
  login: [...installation, ...caches, 'token', 'sellerShopNo', 'backRoute'],
  logout: [...installation, ...caches, 'sellerShopNo'],
  updateInstalled: [...installation, 'token', 'sellerUser', 'sellerShopNo'],
}

function attempt<T, F>(action: () => T, failed: F): T | F {
  try {
    return action()
  } catch (error) {
    console.error('storage failed', (error as Error).name)
    return failed
  }
}

const done = (action: () => void): boolean =>
  attempt(() => {
    action()
    return true
  }, false)

/** Storage that never throws: `get` answers null, all others false when the device refuses. */
export const $storage = {
  set: (key: string, value: unknown): boolean => done(() => deviceStorage.set(key, value)),
  /** The empty text for a key that isn't there. */
  get: <T = string>(key: string): T | null => attempt(() => deviceStorage.get(key) as T, null),
  remove: (key: string): boolean => done(() => deviceStorage.remove(key)),
  clear: (): boolean => done(() => deviceStorage.clear()),
  has: (key: string): boolean => attempt(() => deviceStorage.keys().includes(key), false),
  keys: (): string[] => attempt(() => deviceStorage.keys(), []),

  /** Clears everything but the given keys. */
  clearAndRestore: (keep: readonly string[] = []): boolean =>
    done(() => {
      for (const key of deviceStorage.keys()) if (!keep.includes(key)) deviceStorage.remove(key)
    }),

  /** A record kept as JSON text; one that cannot be read counts as absent. */
  getRecord<T extends object>(key: string): T | undefined {
    const text = this.get<unknown>(key)
    const record = typeof text === 'string' ? readJson<T>(text) : undefined
    return typeof record === 'object' ? record : undefined
  },

  setRecord(key: string, record: object): boolean {
    return this.set(key, JSON.stringify(record))
  },
}
