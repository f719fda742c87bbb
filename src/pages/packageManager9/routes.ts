import type { RouteRows } from '../routeRows'

export const rows = [
  ['team/index', '', 'rc1'],
  ['team/detail', '', 'rc1'],
  ['team/relation', '团队关系(废弃)', 'r1'],
  ['content-management/index', '运营资源(废弃)', '2'],
  ['content-management/node-management/add-node', '节点详情(废弃)', 'c2'],
  ['content-management/node-management/index', '节点管理(废弃)', 'rc2'],
  ['content-management/page-block-management/index', '页块管理(废弃)', 'rc2'],
  ['content-management/page-block-management/featured', '精选样式(废弃)', 'c2'],
  ['content-management/page-block-management/product-list', '商品列表页(废弃)', 'c2'],
  ['content-management/page-block-management/home-nav', '首页导航(废弃)', 'c2'],
  ['content-management/page-block-management/h5-container', 'h5容器(废弃)', 'c2'],
  ['content-management/page-block-management/carousel', '轮播图', '2'],
  ['content-management/page-block-management/waimaiShare', '外卖分享图片', '2'],
  ['content-management/page-block-template-management/index', '页面模块管理(废弃)', '2'],
  ['content-management/area-management/index', '区域管理(废弃)', 'c2'],
  ['content-management/area-management/add-area', '区域详情(废弃)', 'c2'],
  ['business-view/index', '业务方查看(废弃)', 'rc2'],
  ['business-view/business-detail', '业务方详情(废弃)', '2'],
  ['handle-move/index', '代收结转到基本账户(废弃)', 'c2'],
  ['order/retention-tax', '税费金额(废弃)', 'rc2'],
  ['order/system-bill', '系统费账单(废弃)', 'rc2'],
  ['preset-level/preset-level', '预设级别(废弃)', '1'],
  ['preset-level/system-preset-amount', '设置预设级别(废弃)', '2'],
] as const satisfies RouteRows

export const files = import.meta.glob('./**/*.vue')
