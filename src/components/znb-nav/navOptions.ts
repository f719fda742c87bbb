/** What a navigation bar shows. A caller that gives a record gives the whole of it. */
export interface NavOptions {
  title?: string
  isShowLeftIcon?: boolean
  isShowRightIcon?: boolean
  /** 2 draws a white back icon, for dark backgrounds. */
  leftIconType?: number
  /** The page itself answers the back icon. */
  isNoBack?: boolean
}

export const defaultNavOptions = (): NavOptions => ({
  title: '',
  isShowLeftIcon: true,
  isShowRightIcon: false,
  leftIconType: 1,
  isNoBack: false,
})
