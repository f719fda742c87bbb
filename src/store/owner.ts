import { $storage } from '@/common/storage'
import { deviceStorage } from '@/platform/storage'
import { changesSent, restingTabs, stack, type Page } from '@/platform/pages'
import { isWayIn } from './registration'

/*
 * What the app has learnt, and what its pages show, belongs to a tenant and to whoever was logged in. After a change of
 * either it is asked for anew, and the pages begin anew when they are shown again.
 */

declare module '@/platform/pages' {
  interface Kept {
    owner?: string
  }
}

const SESSION = 'session'

export const tenant = (): string => String($storage.get('appNo') || '')
export const session = (): string => $storage.get(SESSION) || ''
export const owner = (): string => `${tenant()}/${session()}`

/** For what else changes with what is sent, such as balances and rights: it is asked again after each change. */
export const ownerNow = (): string => `${owner()}/${changesSent()}`

/** Tells all windows that another session has begun, or that none is left. */
export const changeOwner = (): void => void $storage.set(SESSION, String(Date.now() + Math.random()))
/** Calls `heard` when another window has begun a session, or ended it. */
export const onOwnerChange = (heard: () => void): void => deviceStorage.onChange(SESSION, heard)

export const own = (page: Page): void => void (page.kept.owner = owner())

/** Somebody's pages belong to whoever it is now: the tenant has become known while they were open. */
export const handOver = (before: string): void =>
  [...stack, ...restingTabs].filter(({ kept }) => kept.owner === before).forEach(own)

export const isOutdated = ({ kept, route }: Page): boolean =>
  !!kept.owner && kept.owner !== owner() && !isWayIn(route)
