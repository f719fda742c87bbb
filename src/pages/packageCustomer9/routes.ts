import type { RouteRows } from '../routeRows'

export const rows = [
  ['mine-info/opinion', '意见反馈', 'v'],
  ['mine-info/set-we-chat-number', '填写微信', 'g'],
  ['mine-info/set-ali-pay-number', '填写支付宝', 'g'],
  ['mine-info/help', '帮助(废弃)', 'vg'],
  ['mine-info/apply-for-tutor', '晋升申请(废弃)', 'c'],
  ['mine-info/income-account', '收入账户(废弃)', 'rco'],
  ['mine-info/income-statement', '分销收入账单(废弃)', 'rco'],
  ['order/order-retrieve', '订单找回(废弃)', 'c'],
  ['order/order-retrieve-confirm', '订单找回(废弃)', ''],
  ['order/order-retrieve-fail', '失败(废弃)', ''],
  ['order/order-view', '订单查看(废弃)', 'rc'],
  ['order/platform-overview', '订单查看(废弃)', ''],
  ['order/order-detail', '订单详情(废弃)', ''],
] as const satisfies RouteRows

export const files = import.meta.glob('./**/*.vue')
