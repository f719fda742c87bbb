import type { RouteRows } from '../routeTable'

export const rows: RouteRows = [
  ['mine-info/opinion', '意见反馈', ''],
  ['mine-info/set-we-chat-number', '填写微信', 'g'],
  ['mine-info/set-ali-pay-number', '填写支付宝', 'g'],
  ['mine-info/help', '帮助(废弃)', 'g'],
  ['mine-info/apply-for-tutor', '晋升申请(废弃)', 'c'],
  ['mine-info/income-account', '收入账户(废弃)', 'rc'],
  ['mine-info/income-statement', '分销收入账单(废弃)', 'rc'],
  ['order/order-retrieve', '', 'c'],
  ['order/order-retrieve-confirm', '', ''],
  ['order/order-retrieve-fail', '', ''],
  ['order/order-view', '', 'rc'],
  ['order/platform-overview', '', ''],
  ['order/order-detail', '', ''],
]

export const files = import.meta.glob('./**/*.vue')
