import { reactive, ref } from 'vue'
import { mayUseOrigin, type EnvVersion } from '@/common/installation'
import { manifest } from '@/common/manifest'
import { $storage } from '@/common/storage'
import { $toast } from '@/common/tools/toast'
import { $store } from '@/store'
import { useEnvStore } from '@/store/modules/env'
import { useUserInfoStore, type UpdateInfo } from '@/store/modules/userInfo'
import { useInfoStore } from '@/store/modules/info'
import { listing } from './listing'
import { findNewVersion } from './newVersion'
import { endSession } from '@/store/session'

const UNITS = ['B', 'KB', 'MB', 'GB']

/** 1536 as "1.50KB". */
export function sizeText(bytes: number): string {
  const power = UNITS.findIndex((_, at) => bytes < 1024 ** (at + 1))
  const unit = power < 0 ? UNITS.length - 1 : power
  return (unit ? (bytes / 1024 ** unit).toFixed(2) : String(bytes)) + UNITS[unit]
}

const keepOrRemove = (key: string, value: string) => (value ? $storage.set(key, value) : $storage.remove(key))

/** Where the app talks to and for whom: as it is now, as the next start will find it, and ways to change it. */
export function useEnvironment() {
  const env = useEnvStore()
  const info = useInfoStore()
  const user = useUserInfoStore()

  const stored = reactive({ envVersion: '', appNo: '', origin: '', updateInfo: '' })
  const listings = reactive({ storage: '', state: '', manifest: listing(manifest) })
  const cacheSize = ref('')

  function refresh(): void {
    for (const key of ['envVersion', 'appNo', 'origin', 'updateInfo'] as const) {
      stored[key] = String($storage.get<unknown>(key) ?? '')
    }
    listings.storage = listing(Object.fromEntries($storage.keys().map((key) => [key, $storage.get(key)])))
    listings.state = listing($store.state)
  }

  function setVersion(version: string): void {
    keepOrRemove('envVersion', version)
    env.setEnvVersion(version as EnvVersion)
    refresh()
  }

  function setTenant(number: string): void {
    info.setAppNo(number)
    refresh()
  }

  /** Another server has other sessions, and must not see this one's token. */
  function setOrigin(text: string): void {
    const origin = text.trim().replace(/\/+$/, '')
    if (origin && !mayUseOrigin(origin)) return $toast('不支持该API地址')
    const before = env.origin
    keepOrRemove('origin', origin)
    env.setOrigin(origin)
    if (env.origin !== before) endSession()
    refresh()
  }

  function setStored(key: string, value?: string): void {
    if (key === 'origin') return setOrigin(value ?? '')
    if (key === 'token' && value && !import.meta.env.DEV) return $toast('不支持设置token')
    if (key && value === undefined) $storage.remove(key)
    else if (key) $storage.set(key, value)
    refresh()
  }

  function clearStorage(): void {
    $storage.clear()
    refresh()
  }

  async function measureCache(): Promise<void> {
    const estimate = await navigator.storage?.estimate?.().catch(() => undefined)
    cacheSize.value = sizeText(estimate?.usage ?? 0)
  }

  async function clearCache(): Promise<void> {
    const names = (await globalThis.caches?.keys()) ?? []
    await Promise.all(names.map((name) => caches.delete(name)))
    $toast('清除成功')
    await measureCache()
  }

  /** Whether there is an update to offer. What is stored by hand can change how it is applied, but not invent one. */
  async function prepareUpdate(): Promise<boolean> {
    if (!(await findNewVersion({ forceUpdateType: 1 }))) return false
    if (!$storage.get('updateInfo')) return true
    const override = $storage.getRecord<UpdateInfo>('updateInfo')
    if (override) user.setUpdateInfo({ ...user.updateInfo, ...override })
    else $toast({ title: 'LocalStorage中updateInfo的json格式错误', icon: 'error', duration: 3000 })
    return !!override
  }

  refresh()
  return reactive({
    stored,
    listings,
    cacheSize,
    refresh,
    setVersion,
    setTenant,
    setOrigin,
    setStored,
    clearStorage,
    measureCache,
    clearCache,
    prepareUpdate,
  })
}
