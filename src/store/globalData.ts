import type { PagesConfig } from './pagesConfig'

/** Of one run of the app; never stored. */
export const globalData = {
  /** A tenant resolution that is pending, or settled less than 3 s ago. */
  getAppNoSignalPromise: undefined as Promise<unknown> | undefined,
  /** Taps on tabs and returns to the app, counted for the two ways to the environment page. */
  appOnShowCountForEnterEnvironment: {
    startTimeTabbar: 0,
    countTabbar: 0,
    startTimeOnShow: 0,
    countOnShow: 0,
  },
  pagesConfig: {} as PagesConfig,
}
