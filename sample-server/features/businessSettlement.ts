/*
 * Manages business parties, settles their monthly bills and carries the settled amounts over, and
 * shows orders from outside platforms with the commission they bring. A type '0' bill moves from
 * status '3' to settlement, is then listed among the collection orders at status '4', and can be
 * carried over once. Summary and action routes pick their bills through the same check, so a sum
 * shown beforehand follows the same rules as the action. Order routes first decide whether the
 * viewer may see an order, then build its record from the buyer, the inviter, the business and the
 * goods.
 */
import type { SampleFeature } from '..'
import { page, Refusal, type Call } from '../api'
import { billStates, incomeOf } from '../bills'
import type { AllianceOrder, SettlementBill } from '../data/business'
import { money } from '../ledger'
import { teamOf, userRecord } from '../personas'
import { now } from '../time'
import { allianceGoods } from './alliance'

const orderStates: Record<string, string> = { 0: '待结算', 1: '已结算', 2: '已失效' }

/** Business parties as the system's managers see them, what they earn, and how it is settled. */
export default {
  serve(api, records) {
    const { people, entities, businesses, trade, settlementBills, allianceOrders, operations } = records

    /* ---- business parties ---- */

    api.post('/businessEntity/addBusinessEntity', ['name'], (call) => {
      const { number } = people.loggedIn(call)
      // The invite code is derived from the number of rows before the addition: with 3 parties
      // present, the next gets B826703. The creator is recorded as ownerNo but does not become a
      // manager, since that list starts empty.
      businesses.add({
        name: call.text('name'),
        inviteCode: `B${826700 + businesses.rows.length}`,
        ownerNo: number,
        managers: [],
        joinTime: now(),
        collectionType: 0,
        withdrawPaymentType: 0,
      })
    })
    // Takes ownerNo out of the answer and expands the manager numbers into people, so that the
    // client gets names and invite codes under ownerList.
    api.get(
      '/systemBackground/getBusinessEntityInfo',
      ['businessEntityNo'],
      businesses.detail(
        ({ managers, ownerNo: _, ...business }) => ({
          businessEntityDto: {
            ...business,
            ownerList: managers.map((number) => {
              const { nickname, inviteCode } = people.get(number)
              return { number, nickname, inviteCode }
            }),
          },
        }),
        'businessEntityNo',
      ),
    )
    // The party's key is sent as number here, whereas the other changes name businessEntityNo as
    // the field to look in.
    api.post(
      '/systemBackground/updateBusinessEntityName',
      ['number', 'name'],
      businesses.change((_, { text }) => ({ name: text('name') })),
    )
    api.get('/systemBackground/queryOwnerInfo', ['inviteCode', 'businessEntityNo'], (call) => {
      // The invite code must match in full, unlike the partial search over bills further down.
      const found = people.rows.find(({ inviteCode }) => inviteCode === call.text('inviteCode'))
      if (!found) throw new Refusal('用户不存在')
      return { mdata: { userInfo: userRecord(records, found) } }
    })
    api.post(
      '/systemBackground/setBusinessEntityOwner',
      ['userNo', 'businessEntityNo'],
      businesses.change(({ managers }, { text }) => {
        // Keeps the manager list free of duplicates, which the deletion below would otherwise
        // remove together.
        if (managers.includes(text('userNo'))) throw new Refusal('该用户已是所有者')
        return { managers: [...managers, people.get(text('userNo')).number] }
      }, 'businessEntityNo'),
    )
    // Builds a new list without the user; a number that is not on it leaves the same managers, and
    // no refusal is thrown.
    api.post(
      '/systemBackground/deleteBusinessEntityOwner',
      ['userNo', 'businessEntityNo'],
      businesses.change(
        ({ managers }, { text }) => ({ managers: managers.filter((number) => number !== text('userNo')) }),
        'businessEntityNo',
      ),
    )
    // The value arrives as text and is stored as a number, the type it is given when a party is
    // added.
    api.post(
      '/systemBackground/updatePaymentType',
      ['businessEntityNo', 'withdrawPaymentType'],
      businesses.change(
        (_, { text }) => ({ withdrawPaymentType: Number(text('withdrawPaymentType')) }),
        'businessEntityNo',
      ),
    )

    /* ---- settling ---- */

    const sum = (rows: { amount: number }[]) => ({
      mdata: { amountStr: money(rows.reduce((all, { amount }) => all + amount, 0)) },
    })
    // Status '3' is the one state from which a monthly bill can be settled.
    const isOpen = ({ status }: SettlementBill) => status === '3'
    // Matches a part of the bill number, the party's name or its invite code. An empty key matches
    // through the bill number, and a missing invite code is skipped by the optional call.
    const isSought = ({ number, ownerNo }: SettlementBill, { text }: Call) => {
      const { name, inviteCode } = businesses.get(ownerNo!)
      return [number, name, inviteCode].some((one) => one?.includes(text('searchKey')))
    }

    // Used for both the list and the count, so they filter alike; '' and '0' both stand for any
    // audit status.
    const monthlyBills = settlementBills.list({
      where: (bill, call) =>
        bill.type === '0' &&
        bill.month.startsWith(call.text('monthDate')) &&
        isSought(bill, call) &&
        ['', '0', bill.status].includes(call.text('queryAuditStatus')),
      show: (bill) => ({
        billNoStr: bill.number,
        statusStr: billStates[bill.status],
        operatorName: businesses.get(bill.ownerNo!).name,
        moneyStr: money(bill.amount),
        settleTimeStr: bill.settleTime,
        settleStatus: isOpen(bill),
      }),
    })
    api.get('/systemBackground/getSystemSettleToCollAccBill', ['pageNo', 'pageSize'], monthlyBills)
    api.get('/systemBackground/getSystemSettleToCollAccBillCount', [], monthlyBills)

    // Refuses the whole request unless every bill passes the given test, and does so before
    // callers change anything. The isOpen parameter hides the outer function of that name, so each
    // caller decides what open means.
    const chosen = (call: Call, name: string, isOpen: (bill: SettlementBill) => boolean) => {
      // The Set drops repeated numbers; without it, a bill sent twice would be counted twice in a
      // sum and settled twice.
      const bills = [...new Set(call.json<string[]>(name))].map(settlementBills.get)
      // The length has to be checked as well, because every() is true for an empty list.
      if (!bills.length || !bills.every(isOpen)) throw new Refusal('账单状态已变化，请刷新后查看')
      return bills
    }
    const openBills = (call: Call) => chosen(call, 'billNoList', isOpen)
    api.post('/distribution/getSettlementSummaryInfo', ['billNoList'], (call) => sum(openBills(call)))
    // Chooses the bills anew instead of relying on the summary, since a bill may have been settled
    // between the two calls.
    api.post('/distribution/settlement', ['billNoList'], (call) => {
      for (const bill of openBills(call)) {
        // Written before the bill is settled, so that the first label still comes from the status
        // the bill had when it was chosen.
        operations.writeStep(call, 'bill', bill.number, [billStates[bill.status]!, billStates[4]!])
        trade.settle(bill)
      }
    })

    /* What has been settled so is with the accounts that collect for others, until it is carried over. */
    const collectionOrders = settlementBills.list({
      // The month is compared with the time of settlement, not with the month that the bill
      // covers: a January bill settled in February is found under February.
      where: (bill, call) =>
        bill.type === '0' &&
        bill.status === '4' &&
        bill.settleTime.startsWith(call.text('monthDate')) &&
        isSought(bill, call),
      show: (bill) => ({
        number: bill.number,
        status: trade.isCarriedOver(bill) ? '已结转' : '待结转',
        name: businesses.get(bill.ownerNo!).name,
        amount: money(bill.amount),
        date: bill.settleTime,
        settleStatus: trade.isCarriedOver(bill),
      }),
    })
    api.get('/payment/getPaymentOrderRecord', ['pageNo', 'pageSize'], collectionOrders)
    api.get('/payment/getPaymentOrderRecordCount', [], collectionOrders)
    // Open means settled but not yet carried over, so a second request for the same bill is
    // refused.
    const openOrders = (call: Call) =>
      chosen(call, 'paymentOrderNoList', (bill) => bill.status === '4' && !trade.isCarriedOver(bill))
    // Goes through openOrders like the carry-over itself, so bills that could not be carried over
    // make the summary fail too.
    api.post('/payment/getCarryOverSummaryInfo', ['paymentOrderNoList'], (call) => sum(openOrders(call)))
    api.post('/payment/carryOver', ['paymentOrderNoList'], (call) => {
      for (const bill of openOrders(call)) trade.carryOver(bill)
    })

    /* ---- a party's own bills ---- */

    const partyOf = (call: Call) =>
      businesses.rows.find(
        ({ number, managers }) =>
          entities.theirs(call).includes(number) &&
          (call.text('businessEntityNo')
            ? number === call.text('businessEntityNo')
            : managers.includes(people.loggedIn(call).number)),
      )

    api.get('/businessEntity/getOperatorBill', ['billType', 'pageNo', 'pageSize', 'allianceType'], (call) => {
      const { text } = call
      // With a businessEntityNo sent, partyOf takes that party; otherwise it takes the first one
      // that the user manages. In both cases the party must be among entities.theirs, or the
      // result is undefined.
      const party = partyOf(call)
      // Bills appear only under the tab that equals the party's collectionType; asking for another
      // billType gives an empty list. Without a party the comparison is with 'undefined', which
      // matches no ordinary type.
      const isCollectedSo = String(party?.collectionType) === text('billType')
      const bills = settlementBills.rows
        .filter(({ type, ownerNo }) => isCollectedSo && type === '0' && ownerNo === party?.number)
        .sort((one, other) => other.month.localeCompare(one.month))
      return { ldata: page(call, bills).map((bill) => incomeOf(bill, text('allianceType'))) }
    })
    api.get('/businessEntity/getBizSystemCostBillList', ['pageNo', 'pageSize'], (call) => {
      const party = partyOf(call)
      // The handler is built inside the call and run at once, because its filter depends on the
      // party found for this caller.
      return settlementBills.list({
        where: ({ type, ownerNo }) => type === '2' && ownerNo === party?.number,
        show: ({ number, status, month, amount }) => ({
          billNoStr: number,
          statusStr: billStates[status],
          monthStr: month,
          sysCostStr: money(amount),
          subsidyStr: '0.00',
          predictSysCostStr: money(amount),
        }),
      })(call)
    })

    /* ---- orders on outside platforms ---- */

    const goodsOf = (order: AllianceOrder) => allianceGoods.find(({ itemId }) => itemId === order.itemId)!
    // The viewer's number serves only to mark an order as the viewer's own purchase. Inviter and
    // business may be absent, hence the optional reads; the buyer and the goods are taken to
    // exist.
    const orderRecord = (order: AllianceOrder, viewerNo: string) => {
      const buyer = people.get(order.userNo)
      const inviter = people.byAccount(buyer.invitedBy)
      const business = businesses.find(buyer.businessEntityNo)
      const { allianceType, itemId, title, pictUrl } = goodsOf(order)
      const isVoid = order.status === '2'
      // Gives the estimated and the actual income for a share. With an amount of 100 and a share
      // of 0.03, the estimate is money(3); the actual income is the same at status '1' and 0.00
      // otherwise. A void order, status '2', shows 0.00 for both.
      const fee = (share: number) => {
        const amount = money(order.amount * share)
        return [
          `预估收入：￥${isVoid ? '0.00' : amount}`,
          `实际收入：￥${order.status === '1' ? amount : '0.00'}`,
        ]
      }
      const [[userPredictFee, userActualIncome], [bizPredictFee, bizActualIncome]] = [fee(0.03), fee(0.05)]
      return {
        noStr: order.number,
        tradeId: `3${order.number}0187${order.userNo}`,
        selfPurchase: order.userNo === viewerNo,
        status: order.status,
        statusStr: orderStates[order.status],
        allianceType,
        itemId,
        title,
        picUrl: pictUrl,
        payFeeStr: money(order.amount),
        tradeTime: order.tradeTime,
        payTime: order.tradeTime,
        productOrderStatus: isVoid ? '订单已退款' : order.status === '1' ? '订单已完成' : '订单已付款',
        belongsUserNo: buyer.number,
        belongsUser: buyer.nickname,
        inviteCode: buyer.inviteCode,
        inviteUserNo: inviter?.number,
        inviteUser: inviter?.nickname,
        beInviteCode: inviter?.inviteCode,
        bizInviteCode: business?.inviteCode,
        businessEntityName: business?.name,
        statusAndPredictFee: userPredictFee,
        actualIncome: userActualIncome,
        userPredictFee,
        userActualIncome,
        bizPredictFee,
        bizActualIncome,
        refundStatusStr: isVoid ? '维权成功' : '',
        showPurchaseCollectingFlag: true,
        showShareToMakeMoneyFlag: true,
      }
    }

    /** Those of their team, or of whom they look after. */
    const isShownTo = (call: Call, { userNo }: AllianceOrder) =>
      [
        ...entities.served(call),
        ...teamOf(people.rows, people.loggedIn(call)).map(({ number }) => number),
      ].includes(userNo)
    // Visit type '0' is the viewer's own view of purchases and team; other values go by isShownTo,
    // which also takes in the entities that the user serves.
    api.get('/productOrder/getProductOrderQueryList', ['pageNo', 'pageSize', 'visitType'], (call) => {
      const viewer = people.loggedIn(call)
      const { text } = call
      const team = teamOf(people.rows, viewer).map(({ number }) => number)
      const isShown = (order: AllianceOrder) => {
        const { userNo } = order
        const isOwn = userNo === viewer.number
        if (text('visitType') !== '0') return isShownTo(call, order)
        if (text('type') === '1') return isOwn
        // Type '1' has returned by now. Type '2' leaves out the clause for the viewer's own
        // orders, while other types show them along with the team's.
        return team.includes(userNo) || (isOwn && text('type') !== '2')
      }
      const isSought = (order: AllianceOrder) => {
        const buyer = people.get(order.userNo)
        // The order of this array is a contract with the client: searchNoType is an index into it,
        // so '0' searches the trade number and '3' the inviter's code. Inserting an entry would
        // shift the meaning of those behind it.
        const codes = [
          orderRecord(order, '').tradeId,
          buyer.inviteCode,
          businesses.find(buyer.businessEntityNo)?.inviteCode,
          buyer.invitedBy,
        ]
        // An empty search lets the order through; otherwise the chosen code must be equal, not
        // merely contain the text.
        return !text('searchNo') || codes[Number(text('searchNoType'))] === text('searchNo')
      }
      return allianceOrders.list({
        // '3' as status and '10000' as alliance type are values that mean no filter. An empty
        // status means the same, but an empty alliance type matches nothing.
        where: (order) =>
          isShown(order) &&
          isSought(order) &&
          ['', '3', order.status].includes(text('status')) &&
          ['10000', String(goodsOf(order).allianceType)].includes(text('allianceType')),
        time: 'tradeTime',
        show: (order) => orderRecord(order, viewer.number),
      })(call)
    })
    api.get('/businessEntity/getProductOrderDetail', ['productOrderNo'], (call) => {
      const { number } = people.loggedIn(call)
      const order = allianceOrders.get(call.text('productOrderNo'))
      // The number comes from the client, so the same visibility rule as in the list is applied
      // before anything is shown.
      if (!isShownTo(call, order)) throw new Refusal('你没有权限查看该订单')
      // The 8% equals the 3% for the user and 5% for the business in orderRecord. It is divided
      // anew below: for an amount of 100 the total is 8, with 3.2 for the buyer, 2.8 for the
      // business, 1.2 for the platform and 0.8 as upperCommission.
      const total = order.amount * 0.08
      // These three are taken out so that they are not repeated at the top level; they reappear as
      // entityInfo in the breakdown.
      const { belongsUser, inviteCode, businessEntityName, ...shown } = orderRecord(order, number)
      return {
        mdata: {
          ...shown,
          totalCommission: money(total),
          upperCommission: money(total * 0.1),
          pldCommission: money(total * 0.15),
          commissionDistDetail: [
            {
              title: '下单用户',
              twoLineShowFlag: true,
              entityInfo: `${belongsUser}(${inviteCode})`,
              feeStr: `￥${money(total * 0.4)}`,
              openFlag: true,
              expandParamList: [
                { key: '预估佣金', value: `￥${money(total * 0.4)}` },
                { key: '实际佣金', value: `￥${money(order.status === '1' ? total * 0.4 : 0)}` },
              ],
            },
            {
              title: '业务方',
              twoLineShowFlag: true,
              entityInfo: businessEntityName,
              feeStr: `￥${money(total * 0.35)}`,
            },
            { title: '平台', feeStr: `￥${money(total * 0.15)}` },
          ],
        },
      }
    })
  },
  examples: {
    'packageManager9/business-view/business-detail': { businessNumber: '500001' },
    'packageCustomer9/order/order-detail': { visitType: '0', productOrderNo: '930001' },
  },
} satisfies SampleFeature
