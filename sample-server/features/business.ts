/*
 * Gives the manager of a business party its balances, menu, team and transfers, and lists
 * settlement bills of several types for other consoles. The party is found from the logged-in user
 * by looking for the business that names them as a manager. Bill routes share one lookup that
 * turns an owner number into a name and invite code, whether the owner is a person or a business.
 * Handlers filter the shared records, then page and reshape the result, without writing to them.
 */
import type { SampleFeature } from '..'
import { page, type Call } from '../api'
import { billStates } from '../bills'
import { isWithin } from '../collection'
import type { SettlementBill } from '../data/business'
import { money } from '../ledger'
import { userRecord } from '../personas'
import { picture } from '../pictures'

const party = 'packageManager1/business-party'

/**
 * Rows hold title, icon and path in that order, because entryOf takes them apart by position.
 */
const menus = {
  businessManageList: [
    ['业务账单', 'receipt-text', `${party}/order/business-bill`],
    ['用户账单', 'wallet', `${party}/order/user-bill`],
    ['转出记录', 'arrow-right-left', `${party}/transferred-record/index`],
  ],
  userManageList: [
    ['用户管理', 'users', `${party}/user-management/user-management`],
    ['团队分佣比例', 'percent', `${party}/percentage-of-commission/percentage-of-commission`],
    ['晋升设置', 'crown', `${party}/promote-set/index`],
    ['标签类目', 'folder-tree', 'packageManager1/tags/tags-category/index'],
    ['标签', 'tag', 'packageManager1/tags/tags-manage/index'],
    ['主体标签', 'tags', 'packageManager1/tags/entity-tags/index'],
  ],
}
/**
 * Mapping must pass the row alone, as in map((row) => entryOf(row)); given entryOf directly, map
 * would hand over the index as the query.
 */
const entryOf = ([title, icon, path]: string[], query = {}) => ({
  title,
  img: picture(`icon/${icon}.svg`),
  path,
  query,
})
/**
 * Kept out of the menus above because its query carries an amount that is worked out for each
 * call.
 */
const carryOver = ['代收转出', 'banknote', 'packageManager1/fund/operation/apply-out-of-substitutes']

const conditions: Record<string, [string, number][]> = {
  0: [
    ['直接邀请的有效队长', 10],
    ['团队有效队长', 30],
  ],
  1: [
    ['直接邀请的高级队长', 5],
    ['团队有效队长', 200],
  ],
}

/** The console of a business party, and the bills of all. */
export default {
  serve(api, records) {
    const { people, entities, businesses, ledger, settlementBills } = records
    // Gives undefined when the user manages no business, so callers have to handle that; for a
    // user who manages several, the first in row order wins.
    const own = (call: Call) => {
      const { number } = people.loggedIn(call)
      return businesses.rows.find(({ managers }) => managers.includes(number))
    }

    api.get('/businessEntity/getBusinessBalance', [], (call) => {
      const business = own(call)
      if (!business) return {}
      // Ledger accounts are looked up by business number and kind, so the four balances below
      // differ only in the kind passed.
      const amount = (kind: string) => money(ledger.of(business.number, kind).amount)
      return {
        mdata: {
          businessEntityNo: business.number,
          businessEntityName: business.name,
          code: business.inviteCode,
          baseAccount: amount('0'),
          marginAccount: amount('5'),
          collectionAmount: amount('3'),
          paymentAmount: amount('4'),
        },
      }
    })
    api.get('/businessEntity/businessEntityIconDisplay', [], (call) => {
      const canAmount = money(ledger.of(own(call)?.number ?? '', '3').amount)
      return {
        mdata: {
          businessManageList: [
            ...menus.businessManageList.map((row) => entryOf(row)),
            entryOf(carryOver, { canAmount }),
          ],
          userManageList: menus.userManageList.map((row) => entryOf(row)),
        },
      }
    })

    /* ---- the team ---- */

    api.get('/businessEntity/getUserList', ['pageNo', 'pageSize', 'type'], (call) => {
      const { text } = call
      // Type '1' takes the business through businesses.own; other types use the business that the
      // user manages.
      const businessNo = text('type') === '1' ? businesses.own(call).number : own(call)?.number
      // An empty roleType or inviteCode lets everyone through, since the list contains '' and any
      // string includes ''. Invite codes match on a part of the code, roles only in full.
      const members = people.rows.filter(
        ({ businessEntityNo, distributionRole, inviteCode }) =>
          businessEntityNo === businessNo &&
          ['', distributionRole].includes(text('roleType')) &&
          inviteCode.includes(text('inviteCode')),
      )
      // The two undefined fields must follow the spread, so that they override whatever userRecord
      // supplies under these names.
      return {
        ldata: page(call, members).map((person) => ({
          ...userRecord(records, person),
          registerOperationRecordNo: undefined,
          beValidCaptainTime: undefined,
        })),
      }
    })
    api.get('/distribution/commissionRatio', [], () => ({
      ldata: ['自己购买', '团队成员购买'].map((title, group) => ({
        title,
        detailList: ['直接邀请', '间接邀请'].map((title, row) => {
          // The second group is 10 points lower and the second row 5 points lower. The first row
          // of the first group reads 20%, 30%, 40%; the second row of the second group reads 5%,
          // 15%, 25%.
          const [capt, tutor, goldenTutor] = [20, 30, 40].map((ratio) => `${ratio - group * 10 - row * 5}%`)
          return { title, color: row ? '' : '#ff1260', capt, tutor, goldenTutor }
        }),
      })),
    }))
    // A code other than '0' or '1' finds no conditions, and the optional call then leaves ldata
    // undefined instead of failing.
    api.get('/businessEntity/upTutorCondition', ['code'], ({ text }) => ({
      ldata: conditions[text('code')]?.map(([title, number]) => ({ title, number })),
    }))
    api.get('/payment/getCollectionToBaseRecordInfo', ['pageNumber', 'pageSize'], (call) => {
      const collecting = ledger.of(own(call)?.number ?? '', '3').number
      // Counts transfers out of the collecting account with status '2'; filter makes a new array,
      // so the sort below leaves the stored order of the rows alone.
      const moved = ledger.orders.rows.filter(({ from, status }) => from === collecting && status === '2')
      // Newest first, by comparing the times as strings, which relies on a format that sorts in
      // time order.
      moved.sort((one, other) => other.finishTime.localeCompare(one.finishTime))
      return {
        ldata: page(call, moved).map(({ number, finishTime, amount }) => ({
          number,
          date: finishTime,
          amount: money(amount),
        })),
      }
    })

    /* ---- bills ---- */

    const ownerOf = ({ ownerNo = '' }: SettlementBill) => {
      // People are tried first, then businesses. A business without an invite code gets an empty
      // one, so that callers can use includes on the result without a check.
      const user = people.find(ownerNo)
      if (user) return { name: user.nickname, inviteCode: user.inviteCode }
      const { name, inviteCode = '' } = businesses.get(ownerNo)
      return { name, inviteCode }
    }
    api.get(
      '/systemBackground/getBillManageList',
      ['pageNo', 'pageSize', 'billType', 'entityType'],
      (call) => {
        const { text } = call
        // '0' sorts by rising amount and '1' by falling amount; other values give undefined, and
        // the bills stay in row order.
        const order = ({ 0: 1, 1: -1 } as Record<string, number>)[text('sortType')]
        const served = entities.served(call)
        // Bills must belong to an entity that the caller serves. For the status, both '' and '0'
        // mean no filter, while the invite code matches on a part.
        const bills = settlementBills.rows.filter(
          (bill) =>
            served.includes(bill.ownerNo!) &&
            bill.type === text('billType') &&
            ['', '0', bill.status].includes(text('status')) &&
            ownerOf(bill).inviteCode.includes(text('inviteCode')) &&
            isWithin(bill.month, text('startDateStr'), text('endDateStr')),
        )
        if (order) bills.sort((one, other) => (one.amount - other.amount) * order)
        // The total is taken from the filtered bills before paging, so it does not shrink to the
        // size of the page.
        return {
          ldata: page(call, bills).map((bill) => ({
            billNo: bill.number,
            status: bill.status,
            statusStr: billStates[bill.status],
            userName: ownerOf(bill).name,
            inviteCode: ownerOf(bill).inviteCode,
            amountStr: money(bill.amount),
            dateStr: bill.month,
            settleTimeStr: bill.settleTime,
          })),
          mdata: { totalCount: bills.length },
        }
      },
    )

    // One handler answers both the list and the count route, so the two cannot drift apart in what
    // they filter. An empty month matches too, as startsWith('') is true.
    const feeBills = settlementBills.list({
      where: ({ type, month, status }, { text }) =>
        type === '2' &&
        month.startsWith(text('monthDate')) &&
        ['', '0', status].includes(text('queryAuditStatus')),
      // Status '4' reports the whole amount as settled, others report 0; settleStatus is true only
      // at status '3'.
      show: (bill) => ({
        billNoStr: bill.number,
        bizName: ownerOf(bill).name,
        moneyStr: money(bill.amount),
        shouldSettleFeeStr: money(bill.amount),
        alreadySettleFeeStr: money(bill.status === '4' ? bill.amount : 0),
        settleStatus: bill.status === '3',
      }),
    })
    api.get('/systemBackground/sysGetSystemCostBillList', ['pageNo', 'pageSize'], feeBills)
    api.get('/systemBackground/sysGetSystemCostBillCount', [], feeBills)

    const taxStates = ['未确认', '已确认待结算', '已结算']
    // Turns a bill status into an index of taxStates: '3' gives 1, '4' gives 2, and '1' or '2' is
    // held at 0 by the lower bound.
    const taxState = ({ status }: SettlementBill) => Math.max(Number(status) - 2, 0)
    api.get(
      '/systemBackground/getPreTaxBill',
      ['pageNo', 'pageSize', 'monthDate', 'status'],
      settlementBills.list({
        // The month has to match exactly here. The status sent is a taxState index, and '3', one
        // past the last label, asks for bills in any state.
        where: (bill, { text }) =>
          bill.type === '5' &&
          bill.month === text('monthDate') &&
          ['3', String(taxState(bill))].includes(text('status')),
        show: (bill) => ({
          billNoStr: bill.number,
          statusStr: taxStates[taxState(bill)],
          businessName: ownerOf(bill).name,
          preAmount: money(bill.amount),
          payedAmount: money(bill.status === '4' ? bill.amount : 0),
        }),
      }),
    )
  },
} satisfies SampleFeature
