import type { RouteRows } from '../routeTable'

export const rows = [
  ['team/index', '', 'rc'],
  ['team/detail', '', 'rc'],
  ['team/relation', '团队关系(废弃)', 'r'],
  ['content-management/index', '', ''],
  ['content-management/node-management/add-node', '', 'c'],
  ['content-management/node-management/index', '', 'rc'],
  ['content-management/page-block-management/index', '', 'rc'],
  ['content-management/page-block-management/featured', '', 'c'],
  ['content-management/page-block-management/product-list', '', 'c'],
  ['content-management/page-block-management/home-nav', '', 'c'],
  ['content-management/page-block-management/h5-container', '', 'c'],
  ['content-management/page-block-management/carousel', '', ''],
  ['content-management/page-block-management/waimaiShare', '', ''],
  ['content-management/page-block-template-management/index', '', ''],
  ['content-management/area-management/index', '', 'c'],
  ['content-management/area-management/add-area', '', 'c'],
  ['business-view/index', '业务方查看(废弃)', 'rc'],
  ['business-view/business-detail', '业务方详情(废弃)', ''],
  ['handle-move/index', '代收结转到基本账户(废弃)', 'c'],
  ['order/retention-tax', '税费金额(废弃)', 'rc'],
  ['order/system-bill', '系统费账单(废弃)', 'rc'],
  ['preset-level/preset-level', '预设级别(废弃)', ''],
  ['preset-level/system-preset-amount', '设置预设级别(废弃)', ''],
] as const satisfies RouteRows

export const files = import.meta.glob('./**/*.vue')
