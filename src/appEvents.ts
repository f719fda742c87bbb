import type { App } from 'vue'
import { OFFLINE } from '@/common/api/base'
import { manifest } from '@/common/manifest'
import { isReported } from '@/platform/reported'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { guardTaps } from '@/common/tools/taps'
import { $toast } from '@/common/tools/toast'
import { askToDrop } from '@/actions/askToDrop'
import { restartApp, startApp, type LaunchOptions } from '@/platform/app'
import { appEvents } from '@/platform/events'
import { allSent, type Page } from '@/platform/pages'
import { hideTabBar } from '@/platform/tabBar'
import { isForSeller, openAs } from '@/store/acting'
import { useEnvStore } from '@/store/modules/env'
import { onOwnerChange } from '@/store/owner'
import { restorePageConfigs } from '@/store/pagesConfig'
import { isWayIn } from '@/store/registration'
import { resolveTenant } from '@/store/tenant'
import { appShows, restoreSelections } from './everyPage'

/** Opens the page that a link of another app names after "params=". */
function checkArguments(argument: string): void {
  const route = argument.split('params=')[1]
  if (route) void openAs(undefined, () => $nRouter.push(route))
}

async function launch({ query, argument }: LaunchOptions): Promise<void> {
  hideTabBar() // until a configured page has filled it
  $storage.set('appLaunchTime', String(Date.now()))
  restorePageConfigs()
  await resolveTenant({ queryAppNo: query.appNo, forceCloudCheck: true })
  checkArguments(argument)
  restoreSelections()
}

/**
 * Somebody has logged in or out in another window, or entered another back office there: everything here is about the former.
 * Nobody is asked to log in once more, or goes on with the seller that the address names.
 */
function beginAnew(): void {
  const page = $nRouter.getCurrentPage()
  if (page && $storage.get('token') && (isWayIn(page.route) || isForSeller(page))) restartApp()
  else location.reload()
}

/** What the user has been told of already is no error of the app. */
function report(error: unknown): void {
  if (error === undefined || isReported(error)) return
  console.error(error)
  const errorMsg = error instanceof Error ? `${error.message}\n${error.stack}` : String(error)
  void useEnvStore().saveErrLog({ errorMsg })
}

/** A sheet or a dialog whose code doesn't come would leave a tap without an answer. */
function tellMissingCode(): void {
  let toldAt = 0
  addEventListener('vite:preloadError', () => {
    if (Date.now() - toldAt < 3000) return // it may be the code of the message itself
    toldAt = Date.now()
    $toast(OFFLINE, 3000)
  })
}

export function startAppEvents(app: App): void {
  app.config.errorHandler = report
  tellMissingCode()
  guardTaps()
  onOwnerChange(beginAnew)
  startApp(manifest.base, {
    onLaunch: (options) => void launch(options),
    onShow: ({ query }) => {
      appShows(query.appNo)
      try {
        appEvents.emit('app-show')
      } catch (error) {
        report(error)
        $toast('设备信息获取失败,请确认相关权限开启', 5000)
      }
    },
    onError: report,
    onNewIntent: checkArguments,
  })
}

export const askToLeave = (page: Page): Promise<boolean> =>
  page.sending
    ? $toast.ask('正在提交，离开后仍会继续。确定离开吗？', undefined, {
        confirmText: '离开',
        cancelText: '继续等待',
        until: allSent(page),
      })
    : (page.askToLeave ?? askToDrop)()

export function pageNotFound(route: string): void {
  console.warn('page not found', route)
  $toast('该页面暂未开放')
}
