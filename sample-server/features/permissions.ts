import type { SampleFeature } from '..'
import { operator, type Call } from '../api'
import type { Row } from '../collection'

interface Node {
  key: string
  type?: string
  name: string
  children?: Node[]
}

const functions = (group: string, names: string): Node[] =>
  names.split(' ').map((name, index) => {
    const type = String(Number(group) + index)
    return { key: type, type, name }
  })

/** What a seller may do, and let others do. */
const tree: Node[] = [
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

interface Scheme extends Row {
  name: string
  memberNos: string[]
  memberTypes?: string[]
  selectedList: string[]
  allSelectedList: string[]
}

const scheme = (number: string, name: string, memberNos: string[], more: Partial<Scheme>): Scheme => ({
  ...{ number, name, memberNos, ownerNo: '800001', selectedList: ['seller', 'app'], allSelectedList: [] },
  ...more,
})
const schemes = [
  scheme('985001', '店长', ['400103', '400105'], {
    memberTypes: ['0'],
    selectedList: ['seller', 'app', '8005'],
    allSelectedList: ['200002', '8001', '8006', '8007'],
  }),
  scheme('985002', '内容运营', ['400107'], { allSelectedList: ['8010', '8011'] }),
  scheme('985003', '需求专员', [], { memberTypes: ['6', '7'], allSelectedList: ['8006'] }),
]

/** Who may do what in the consoles of a seller. */
export default {
  serve(api, { entities, owned, shops }) {
    const all = owned('权限方案', schemes)
    const shopNode = (number: string): Node => ({ key: number, name: shops.get(number).name })
    const told = ({ memberNos, ownerNo: _, ...scheme }: Scheme) => ({
      ...scheme,
      members: memberNos.map(entities.infoOf),
    })

    /** By its number, its owner's, or an invite code: the owner's, a member's, or that of who the owner belongs to. */
    const isSought = ({ number, ownerNo = '', memberNos }: Scheme, { text }: Call) => {
      const owner = entities.find(ownerNo)
      const found = {
        0: [number],
        1: [ownerNo],
        2: [owner?.inviteCode],
        5: memberNos.map((member) => entities.find(member)?.inviteCode),
        6: [entities.find(owner?.ownerNo ?? '')?.inviteCode],
      }[text('searchType')]
      return !text('searchContent') || !!found?.includes(text('searchContent'))
    }

    all.serve(api, {
      detail: '/permission/scheme/detail',
      save: '/permission/scheme/edit',
      delete: '/permission/scheme/delete',
      needs: operator,
      show: told,
    })
    api.get('/permission/scheme/list', ['pageNo', ...operator], all.list({ where: isSought, show: told }))

    /** With the shops that the scheme names. */
    api.get('/permission/scheme/tree', operator, ({ text }) => {
      const chosen = all.find(text('number'))?.allSelectedList ?? []
      const named = shops.rows.filter(({ number }) => chosen.includes(number))
      const withShops = (node: Node): Node => ({
        ...node,
        children:
          node.type === '8005' ? named.map(({ number }) => shopNode(number)) : node.children?.map(withShops),
      })
      return { ldata: tree.map(withShops) }
    })
    api.get('/permission/scheme/getTreeChild', ['entityNoList', 'selectEntityType'], ({ json }) => ({
      ldata: json<string[]>('entityNoList')!.map(shopNode),
    }))
  },
  examples: {
    'packageManager1/Rights_Mgt/detail': { executionType: '2', number: '985001' },
  },
} satisfies SampleFeature
