import type { SampleFeature } from '..'
import { Collection } from '../collection'
import { system } from '../data/entities'
import { daysAgo } from '../time'

const levels = [
  { code: 1, name: '一般', comment: '查看与注册' },
  { code: 2, name: '重要', comment: '资料与账单' },
  { code: 3, name: '关键', comment: '资金变动' },
]
const objectTypes = { 0: '用户', 1: '账单', 2: '域名', 3: '资金订单', 4: '转账' }
const searched = [
  'operatedObjectNoStr',
  'batchNoStr',
  'numberStr',
  'operatorInviteCode',
  'agentUserInviteCode',
] as const

/** Who did what: it follows from the records, and a few things that nobody else tells. */
export default {
  serve(api, { people, ledger, settlementBills }) {
    const entry = (
      userNo: string,
      type: number,
      [level, objectType, objectNo]: [level: number, objectType: number, objectNo: string],
      createTimeStr: string,
      more: object = {},
    ) => {
      const user = people.find(userNo)
      const number = `87${objectType}${type}${objectNo}`
      return {
        number,
        numberStr: number,
        batchNoStr: `88${objectNo}`,
        level,
        levelName: levels[level - 1]!.name,
        operatedObjectType: objectType,
        operatedObjectNoStr: objectNo,
        createTimeStr,
        operateUserNoStr: user?.number ?? '',
        operatorInviteCode: user?.inviteCode ?? '',
        operatorNickname: user?.nickname ?? '',
        agentUserInviteCode: '',
        type,
        userTokenNo: '710002',
        ip: '115.198.2.26',
        ...more,
      }
    }
    const [admin = ''] = system.managers!

    const entries = () => [
      entry(admin, 1, [2, 2, '840002'], daysAgo(1, '19:12'), {
        objectRemark: '二维码落地域名',
        remark: '微信提示有风险，先停用',
        propertyBeforeChange: '启停状态：已启用；微信：未封',
        propertyAfterChange: '启停状态：已停用；微信：已封',
      }),
      entry(admin, 2, [1, 0, '400001'], daysAgo(1, '16:40'), {
        objectRemark: '林小满',
        agentUserNickname: '林小满',
        agentUserInviteCode: '826601',
        remark: '协助找回订单',
      }),
      ...ledger.orders.rows.map(({ number, type, userNo = '', createTime = '', amount }) =>
        entry(userNo, 0, [3, type === '3' ? 4 : 3, number], createTime, {
          propertyAfterChange: `金额：${amount.toFixed(2)}`,
        }),
      ),
      ...settlementBills.rows.map(({ number }) => entry(admin, 0, [2, 1, number], daysAgo(20, '02:00'))),
      ...people.rows.map(({ number, nickname, registerTime }) =>
        entry(number, 0, [1, 0, number], registerTime, { objectRemark: nickname, remark: '注册' }),
      ),
    ]

    api.get('/payment/initOperationRecordFilterPageData', [], () => {
      const options = (table: Record<number, string>) =>
        Object.entries(table).map(([code, comment]) => ({ code: Number(code), comment }))
      return {
        mdata: {
          operateTypeList: options({ 0: '创建', 1: '变更', 2: '查看' }),
          operatedObjectTypeList: options(objectTypes),
          levelList: levels,
        },
      }
    })
    api.get('/payment/getOperationRecord', ['pageNo', 'pageSize'], (call) => {
      const { text } = call
      const latestFirst = entries().sort((one, other) => other.createTimeStr.localeCompare(one.createTimeStr))
      return new Collection('日志', latestFirst).list({
        same: { operatedObjectType: 'operatedObjectType', type: 'operateType' },
        where: (row) =>
          (!text('levelList') || text('levelList').split(',').includes(String(row.level))) &&
          (!text('searchNumber') ||
            row[searched[Number(text('searchNumberType'))]!] === text('searchNumber')),
        time: 'createTimeStr',
      })(call)
    })
  },
} satisfies SampleFeature
