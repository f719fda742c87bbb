import type { RouteRows } from '../routeTable'

export const rows: RouteRows = [
  ['mine-info/opinion', '', ''],
  ['mine-info/set-we-chat-number', '', 'g'],
  ['mine-info/set-ali-pay-number', '', 'g'],
  ['mine-info/help', '', 'g'],
  ['mine-info/apply-for-tutor', '', 'c'],
  ['mine-info/income-account', '', 'rc'],
  ['mine-info/income-statement', '', 'rc'],
  ['order/order-retrieve', '', 'c'],
  ['order/order-retrieve-confirm', '', ''],
  ['order/order-retrieve-fail', '', ''],
  ['order/order-view', '', 'rc'],
  ['order/platform-overview', '', ''],
  ['order/order-detail', '', ''],
]

export const files = import.meta.glob('./**/*.vue')
