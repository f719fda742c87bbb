import { $nRouter, Mode } from '@/common/tools/router'
import { restart } from '@/common/tools/utils'
import type { Page } from '@/platform/pages'

/** First show or last reload, by page address. */
const known = new Map<string, number>()

const addressOf = ({ route, query }: Page): string => `/${route}${query.data ? `?data=${query.data}` : ''}`

const isBlank = (page: Page): boolean =>
  !page.element?.querySelector('.ios-white-screen')?.getBoundingClientRect().height

/**
 * Some phones show a page again as an empty sheet. A page that comes back without its marked element, and is still
 * without it a second later, is loaded anew; not more than once in three seconds.
 */
function reloadCurrentPage(page: Page, isTab = true): void {
  const address = addressOf(page)
  const now = Date.now()
  const since = known.get(address)
  if (since === undefined) return void known.set(address, now)
  if (!isBlank(page)) return
  setTimeout(() => {
    if (!page.shown || !isBlank(page) || now - since <= 3000) return
    known.set(address, now)
    if (isTab) restart(0)
    else void $nRouter.push(address, null, Mode.redirect)
  }, 1000)
}

export const $iosWhiteScreen = { reloadCurrentPage }
