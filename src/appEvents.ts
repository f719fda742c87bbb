import type { App } from 'vue'
import { manifest } from '@/common/manifest'
import { isReported } from '@/common/reported'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { appShows, restoreSelections } from '@/composables/miniShare'
import { launchArgument, startApp, type LaunchOptions } from '@/platform/app'
import { appEvents } from '@/platform/events'
import { hideTabBar } from '@/platform/tabBar'
import { useEnvStore } from '@/store/modules/env'
import { restorePageConfigs } from '@/store/pagesConfig'
import { useInfoStore } from '@/store/selfShop/info'
import { holdTenant } from '@/store/tenant'

/** Opens the page that a link of another app names after "params=". */
function checkArguments(argument = launchArgument()): void {
  const route = argument.split('params=')[1]
  if (route) void $nRouter.push(route)
}

async function launch({ query }: LaunchOptions): Promise<void> {
  hideTabBar() // until a configured page has filled it
  $storage.set('appLaunchTime', String(Date.now()))
  restorePageConfigs()
  const choice = { queryAppNo: query.appNo, forceCloudCheck: true }
  await holdTenant(useInfoStore().setAppNoFromCloudWhenEmpty(choice))
  checkArguments()
  restoreSelections()
}

/** What the user has been told of already is no error of the app. */
function report(error: unknown): void {
  if (error === undefined || isReported(error)) return
  console.error(error)
  const errorMsg = error instanceof Error ? `${error.message}\n${error.stack}` : String(error)
  void useEnvStore().saveErrLog({ errorMsg })
}

export function startAppEvents(app: App): void {
  app.config.errorHandler = report
  startApp(manifest.base, {
    onLaunch: (options) => void launch(options),
    onShow: ({ query }) => {
      appShows(query.appNo)
      appEvents.emit('app-show')
    },
    onHide: () => {},
    onError: report,
    onNewIntent: checkArguments,
  })
}

export function pageNotFound(route: string): void {
  console.warn('page not found', route)
  $toast('该页面暂未开放')
}
