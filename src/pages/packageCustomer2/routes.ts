import type { RouteRows } from '../routeRows'

export const rows = [
  ['order-manage/index', '', 'co'],
  ['order-manage/split-order-detail', '拆单详情', 'o'],
  ['order-manage/order-processing/evaluate', '发表评价', 'o'],
  ['order-manage/order-detail/after-sales/review-rejected', '审核驳回', 'o'],
  ['order-manage/order-detail/after-sales/cancel-order', '取消订单', 'o'],
  ['order-manage/order-detail/index', '订单详情', 'o'],
  ['order-manage/order-detail/product-snapshot', '商品快照', 'o'],
  ['order-manage/logistics-manage/logistics', '物流管理', 'co'],
  ['order-manage/after-sales-manage/after-sales', '', 'co'],
  ['order-manage/after-sales-manage/after-sales-detail', '售后详情', 'o'],
  ['order-manage/order-detail/after-sales/select-after-sales', '选择售后类型', 'o'],
  ['order-manage/order-detail/after-sales/returns-and-refunds', '退货退款', 'o'],
  ['order-manage/order-detail/after-sales/enter-return-info', '录入退货物流信息', 'o'],
  ['shopping/index', '', 'vrc'],
  ['shopping/result', '', 'vrc'],
  ['shopping/goods-detail', '', 'vc'],
  ['shopping/shop', '', 'vrc'],
  ['shopping/meituan-ele', '', 'vc'],
  ['shopping/taobao-jd-pdd', '', 'vrc'],
  ['shopping/share', '分享赚钱', 'v'],
  ['shopping/share-product', '制作分享商品', 'v'],
  ['shopping/meituan-ele-share', '制作分享图片', 'v'],
  ['shopping/page-block', '', 'vc'],
  ['shopping/pdd-compare-price-description', '比价订单', 'v'],
  ['sale/earnings-record/list', '', 'rc'],
  ['sale/organizational-structure/index', '', 'rc'],
] as const satisfies RouteRows

export const files = import.meta.glob('./**/*.vue')
