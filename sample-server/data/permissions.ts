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
    memberTypes: ['0'],
    selectedList: ['seller', 'app', '8005'],
    allSelectedList: ['200002', '8001', '8006', '8007'],
  }),
  scheme('985002', '内容运营', ['400107'], { allSelectedList: ['8010', '8011'] }),
  scheme('985003', '需求专员', [], { memberTypes: ['6', '7'], allSelectedList: ['8006'] }),
]

/** The functions to which targets lead, by the types of these. */
export const functionOf: Record<string, string> = {
  23: '8001',
  28: '8006',
  27: '8007',
  25: '8005',
  26: '8004',
  24: '8002',
  45: '8003',
  32: '8010',
  33: '8011',
  43: '8012',
  29: '8008',
  30: '8009',
  44: '3001',
  39: '3003',
  40: '3004',
  48: '3006',
  31: '3007',
  34: '3005',
  35: '3005',
  36: '3005',
  37: '3005',
  38: '3005',
}
