import type { SampleFeature } from '..'
import { Collection } from '../collection'
import { system } from '../data/entities'
import { subjects, type Operation, type Subject } from '../operations'
import { daysAgo } from '../time'

const levels = [
  { code: 1, name: '一般', comment: '查看与注册' },
  { code: 2, name: '重要', comment: '资料与账单' },
  { code: 3, name: '关键', comment: '资金变动' },
]
const searched = [
  'operatedObjectNoStr',
  'batchNoStr',
  'numberStr',
  'operatorInviteCode',
  'agentUserInviteCode',
] as const

/** Who did what. What there is was made by somebody, too. */
export default {
  serve(api, { people, ledger, settlementBills, operations, entities }) {
    const [admin = ''] = system.managers!
    const made = (
      subject: Subject,
      subjectNo: string,
      userNo: string,
      createTime: string,
      about: Partial<Operation> = {},
    ): Operation => ({
      number: `87${subjects[subject].code}${subjectNo}`,
      type: 0,
      subject,
      subjectNo,
      userNo,
      createTime,
      ...about,
    })
    const all = (): Operation[] => [
      ...operations.rows,
      ...ledger.orders.rows.map(({ number, type, userNo = '', loginNo, createTime = '', amount }) =>
        made(type === '3' ? 'transfer' : 'order', number, userNo, createTime, {
          loginNo,
          propertyAfterChange: `金额：${amount.toFixed(2)}`,
        }),
      ),
      ...settlementBills.rows.map(({ number }) => made('bill', number, admin, daysAgo(20, '02:00'))),
      ...people.rows.map(({ number, nickname, registerTime }) =>
        made('user', number, number, registerTime, { objectRemark: nickname, remark: '注册' }),
      ),
    ]

    /** What was done to money is shown to whoever looks after its owner. */
    function isShown(served: string[], { subjectNo }: Operation) {
      const { from, to } = ledger.orders.find(subjectNo) ?? {}
      const owner = ledger.accounts.find(from || to || '')?.ownerNo ?? subjectNo
      return [system.number, owner].some((one) => served.includes(one))
    }

    function entryOf({
      number,
      subject,
      subjectNo,
      userNo,
      createTime,
      agentUserNo,
      loginNo,
      ...about
    }: Operation) {
      // What the first data tell was done by somebody's first login.
      const login =
        people.logins.find(loginNo ?? '') ??
        people.logins.rows.filter(({ entityNo }) => entityNo === userNo).at(-1)
      const [user, agent] = (login?.agentNo ? [login.agentNo, userNo] : [userNo, agentUserNo ?? '']).map(
        people.find,
      )
      const { code: operatedObjectType, level } = subjects[subject]
      return {
        ...about,
        number,
        numberStr: number,
        batchNoStr: `88${subjectNo}`,
        level,
        levelName: levels[level - 1]!.name,
        operatedObjectType,
        operatedObjectNoStr: subjectNo,
        createTimeStr: createTime,
        operateUserNoStr: user?.number ?? '',
        operatorInviteCode: user?.inviteCode ?? '',
        operatorNickname: user?.nickname ?? '',
        agentUserInviteCode: agent?.inviteCode ?? '',
        agentUserNickname: agent?.nickname,
        userTokenNo: login?.number,
        ip: '115.198.2.26',
      }
    }

    api.get('/payment/initOperationRecordFilterPageData', [], () => {
      const operateTypeList = ['创建', '变更', '查看'].map((comment, code) => ({ code, comment }))
      return {
        mdata: {
          operateTypeList,
          operatedObjectTypeList: Object.values(subjects),
          levelList: levels,
        },
      }
    })
    api.get('/payment/getOperationRecord', ['pageNo', 'pageSize'], (call) => {
      const { text } = call
      const [served, theirs] = [entities.served(call), entities.theirs(call)]
      const latestFirst = all()
        .filter((operation) => isShown(served, operation))
        .map(entryOf)
        .sort((one, other) => other.createTimeStr.localeCompare(one.createTimeStr))
      return new Collection('日志', latestFirst).list({
        same: { operatedObjectType: 'operatedObjectType', type: 'operateType' },
        where: (row) =>
          (!text('levelList') || text('levelList').split(',').includes(String(row.level))) &&
          (!text('searchNumber') ||
            row[searched[Number(text('searchNumberType'))]!] === text('searchNumber')),
        time: 'createTimeStr',
        /* Where somebody is logged in is for them and for the platform. */
        show: (row) => ({
          ...row,
          userTokenNo: theirs.includes(row.operateUserNoStr) ? row.userTokenNo : '',
        }),
      })(call)
    })
  },
} satisfies SampleFeature
