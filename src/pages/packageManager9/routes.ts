import type { RouteRows } from '../routeRows'

export const rows = [
  ['team/index', '', 'rc'],
  ['team/detail', '', 'rc'],
  ['team/relation', '团队关系(废弃)', 'r'],
  ['content-management/index', '运营资源(废弃)', ''],
  ['content-management/node-management/add-node', '节点详情(废弃)', 'c'],
  ['content-management/node-management/index', '节点管理(废弃)', 'rc'],
  ['content-management/page-block-management/index', '页块管理(废弃)', 'rc'],
  ['content-management/page-block-management/featured', '精选样式(废弃)', 'c'],
  ['content-management/page-block-management/product-list', '商品列表页(废弃)', 'c'],
  ['content-management/page-block-management/home-nav', '首页导航(废弃)', 'c'],
  ['content-management/page-block-management/h5-container', 'h5容器(废弃)', 'c'],
  ['content-management/page-block-management/carousel', '轮播图', ''],
  ['content-management/page-block-management/waimaiShare', '外卖分享图片', ''],
  ['content-management/page-block-template-management/index', '页面模块管理(废弃)', ''],
  ['content-management/area-management/index', '区域管理(废弃)', 'c'],
  ['content-management/area-management/add-area', '区域详情(废弃)', 'c'],
  ['business-view/index', '业务方查看(废弃)', 'rc'],
  ['business-view/business-detail', '业务方详情(废弃)', ''],
  ['handle-move/index', '代收结转到基本账户(废弃)', 'c'],
  ['order/retention-tax', '税费金额(废弃)', 'rc'],
  ['order/system-bill', '系统费账单(废弃)', 'rc'],
  ['preset-level/preset-level', '预设级别(废弃)', ''],
  ['preset-level/system-preset-amount', '设置预设级别(废弃)', ''],
] as const satisfies RouteRows

export const files = import.meta.glob('./**/*.vue')
