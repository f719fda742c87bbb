import type { Row } from '../collection'

/** A function of the consoles, or a shop for which it is granted. */
export interface PermissionNode {
  key: string
  type?: string
  name: string
  children?: PermissionNode[]
}

const functions = (group: string, names: string): PermissionNode[] =>
  names.split(' ').map((name, index) => {
    const type = String(Number(group) + index)
    return { key: type, type, name }
  })

/** What a seller may do, and let others do. */
export const permissionTree: PermissionNode[] = [
  {
    key: 'seller',
    name: '全部权限',
    children: [
      {
        key: 'console',
        name: '商家后台',
        children: functions(
          '3000',
          '商家管理 应用管理 创建应用 微信公众号 微信小程序 二维码管理 权限管理 素材管理',
        ),
      },
      {
        key: 'app',
        name: '应用后台',
        children: functions(
          '8000',
          '应用详情 商品管理 商品类目 商城类目 物流模板 店铺管理 订单管理 客户管理 会员卡管理 销售管理 应用装修 分享发布 数据监控 地址管理',
        ),
      },
    ],
  },
]

export interface Scheme extends Row {
  name: string
  memberNos: string[]
  /** All of these kinds, too: "0" who keep shops, "5" have providers, "6" hand out demands, "7" audit them. */
  memberTypes?: string[]
  selectedList: string[]
  allSelectedList: string[]
}

const scheme = (number: string, name: string, memberNos: string[], more: Partial<Scheme>): Scheme => ({
  number,
  name,
  memberNos,
  ownerNo: '800001',
  selectedList: ['seller', 'app'],
  allSelectedList: [],
  ...more,
})
export const schemes = [
  scheme('985001', '店长', ['400103', '400105'], {
    selectedList: ['seller', 'app', '8005'],
    allSelectedList: ['200002', '8001', '8006', '8007'],
  }),
  scheme('985002', '内容运营', ['400107'], { allSelectedList: ['8010', '8011'] }),
  scheme('985003', '需求专员', [], { memberTypes: ['6', '7'], allSelectedList: ['8006'] }),
  scheme('985004', '店主', [], { memberTypes: ['0'], allSelectedList: ['8011'] }),
]

/** What is for no other function. */
export const SELLER_ITSELF = '3000'

const table = (of: Record<string, string>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(of).flatMap(([code, targets]) => targets.split(' ').map((target) => [target, code])),
  )

/** The functions to which targets lead, by the types of these. */
export const functionOf = table({
  [SELLER_ITSELF]: '41 47 64 65 73 76 78 83 90 92 96 97 100 103 117 209 222 223',
  3001: '44',
  3003: '39',
  3004: '40',
  3005: '34 35 36 37 38',
  3006: '48',
  3007: '31',
  8001: '23',
  8002: '24',
  8003: '45',
  8004: '26',
  8005: '25',
  8006: '28',
  8007: '27',
  8008: '29',
  8009: '30',
  8010: '32',
  8011: '33',
  8012: '43',
})

/** The functions to which the tiles of an app's console lead, by the codes of these. */
export const functionInApp = table({
  [SELLER_ITSELF]: '63 66 74 77 79 91 95 98 101 104 233',
  8001: '49',
  8002: '50',
  8003: '51',
  8004: '52',
  8005: '53',
  8006: '54',
  8007: '55',
  8008: '56',
  8009: '57',
  8010: '58',
  8011: '59',
  8012: '60',
  8013: '62',
})
