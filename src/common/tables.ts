import type { CodeRow } from './codes'

/** Outside shopping platforms; 10000 is a filter's "all of them". */
export const allianceTypeInfo = {
  0: '淘宝',
  1: '天猫',
  2: '京东',
  3: '拼多多',
  4: '苏宁',
  5: '美团',
  6: '饿了么',
  10000: '全部',
}
/** The platform with rules of its own for links and buyers. */
export const PINDUODUO = 3

/** Captain levels of a distribution member. */
export const levelInfo = { 0: '队长', 1: '高级队长', 2: '金牌队长' }

/**
 * Who takes part, as the types of entities name them: `sameCode(entityType, party.shop)`. The first four are also the
 * roles in which a user acts.
 */
export const party = {
  user: '0',
  business: '1',
  system: '2',
  seller: '3',
  settings: '4',
  visitor: '5',
  shop: '6',
  customer: '7',
  app: '8',
  provider: '10',
  estate: '11',
  household: '12',
} as const

export type Role = (typeof party)['user' | 'business' | 'system' | 'seller']

export const entityTypeInfo = {
  [party.user]: '用户',
  [party.business]: '业务',
  [party.system]: '系统',
  [party.seller]: '商家',
  [party.settings]: '配置',
  [party.visitor]: '访客',
  [party.shop]: '店铺',
  [party.customer]: '客户',
  [party.app]: '应用',
  [party.estate]: '楼盘',
}

/** Some types of entities, to choose from. */
export const entityTypes = (...types: (keyof typeof entityTypeInfo)[]): CodeRow[] =>
  types.map((value) => ({ value, label: entityTypeInfo[value] }))

/** The types of entities, where a record says whose it is. */
export const partyTypeInfo = {
  [party.user]: '用户主体',
  [party.business]: '业务主体',
  [party.system]: '系统方',
  [party.seller]: '商家方',
  [party.settings]: '配置',
  [party.visitor]: '访客',
  [party.shop]: '店铺',
  [party.customer]: '客户主体',
  [party.app]: '应用',
}

export const useInfo = { 0: '未使用', 1: '已使用' }

/** Page type of a configured page or tab button to its route. 10 to 12 are known to the server only. */
export const pathInfo: Record<number, string> = {
  0: 'packageCustomer1/home/user-defined',
  1: 'shopPages/home/first',
  2: 'shopPages/home/second',
  3: 'shopPages/home/third',
  4: 'shopPages/home/fourth',
  5: 'shopPages/home/fifth',
  7: 'packageCustomer1/home/appoint-category',
  10: 'packageCustomer1/home/tab-page-message',
  11: 'packageCustomer1/home/tab-page-cart',
  12: 'packageCustomer1/home/tab-page-share',
}

/** Payee channels of withdrawals, refunds and fund orders. */
export const bankList: CodeRow[] = [
  { value: '2', label: '支付宝' },
  { value: '3', label: '微信' },
  { value: '100', label: '中国银行' },
  { value: '101', label: '中国农业银行' },
  { value: '102', label: '中国工商银行' },
  { value: '103', label: '中国建设银行' },
  { value: '104', label: '招商银行' },
  { value: '105', label: '交通银行' },
  { value: '106', label: '兴业银行' },
  { value: '107', label: '民生银行' },
  { value: '108', label: '光大银行' },
  { value: '109', label: '平安银行' },
  { value: '110', label: '中信银行' },
  { value: '111', label: '广发银行' },
  { value: '112', label: '中国邮政' },
  { value: '113', label: '浦发银行' },
  { value: '114', label: '华夏银行' },
  { value: '115', label: '恒生银行' },
  { value: '116', label: '杭州银行' },
]

/* For others. */

/** Management functions: 3000 and above of a seller's console, 8000 and above of one app's. */
export const appManageTypeInfo = {
  3000: '商家管理',
  3001: '应用管理',
  3002: '创建应用',
  3003: '微信公众号',
  3004: '微信小程序',
  3005: '二维码管理',
  3006: '权限管理',
  3007: '素材管理',
  8000: '应用详情',
  8001: '商品管理',
  8002: '商品类目',
  8003: '商城类目',
  8004: '物流模板',
  8005: '店铺管理',
  8006: '订单管理',
  8007: '客户管理',
  8008: '会员卡管理',
  8009: '销售管理',
  8010: '应用装修',
  8011: '分享发布',
  8012: '数据监控',
  8013: '地址管理',
}

export const invalidStatusInfo = { 0: '有效', 1: '无效' }
