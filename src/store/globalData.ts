/** A configured page as the server sends it. The renderer's own type tells its fields. */
export interface PageConfig {
  type?: string | number
  pageNo?: string | number
  title?: string
  otherConfig?: string
  otherConfigInfo?: Record<string, unknown>
  _updateTime?: number
  [field: string]: unknown
}

export interface TenantPages {
  byType: Record<string, PageConfig>
  byNumber: Record<string, PageConfig>
}

/** Configurations by tenant app number. */
export type PagesConfig = Record<string, TenantPages>

/** Of one run of the app; never stored. */
export const globalData = {
  /** A tenant resolution that is pending, or settled less than 3 s ago. */
  getAppNoSignalPromise: undefined as Promise<unknown> | undefined,
  /** The same, where whoever speaks for the tenant has to wait: nobody knows them yet, or a link asks for another one. */
  tenantAwaited: undefined as Promise<unknown> | undefined,
  /** Taps on tabs and returns to the app, counted for the two ways to the environment page. */
  appOnShowCountForEnterEnvironment: {
    startTimeTabbar: 0,
    countTabbar: 0,
    startTimeOnShow: 0,
    countOnShow: 0,
  },
  pagesConfig: {} as PagesConfig,
}
