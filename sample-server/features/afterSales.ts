/*
 * Takes a refund request from asking to payment. Applying opens it at '0'; an audit rejects it
 * ('6'), pays it back ('4'), or first waits for returned goods ('1', then '2' once they are
 * posted), and the customer may cancel it ('7'). Payment goes through refund, which keeps the
 * request, the order, stock and points in step, so its order of steps matters. Handlers put what
 * happened at the front of the request's history, newest first.
 */
import type { SampleFeature } from '..'
import { receiverOf } from '../addresses'
import { Refusal, type Call } from '../api'
import type { AfterSales } from '../afterSales'
import { sentFields } from '../collection'
import { entry, typeTexts, type HistoryEntry, type RefundConfig } from '../data/afterSales'
import { expressCompanyName } from '../data/expressCompanies'
import type { Order } from '../data/orders'
import { cents, money, pointsFor, worthOf } from '../ledger'
import { now } from '../time'
import { orderOf, reasonText } from './orders'

/**
 * Lies beneath the stored refundConfig in getRefundConfig, so a request without one, or with a few
 * fields of it, still answers all three.
 */
const DEFAULT_CONFIG = { handleWay: '0', refundWay: '1', refundOfPlatformAdvancePayment: '0' }

/**
 * Puts the common folder before each page name: 'order-processing/evaluate' under
 * 'packageCustomer2/order-manage' becomes
 * 'packageCustomer2/order-manage/order-processing/evaluate'.
 */
const about = (place: string, pages: Record<string, Record<string, string>>) =>
  Object.fromEntries(Object.entries(pages).map(([page, query]) => [`${place}/${page}`, query]))

/** Requests for the money of orders, from both sides. */
export default {
  serve(api, sample) {
    const { afterSales, orders, addresses, people, goods, ledger, trade, chats } = sample

    /** Writes down what the caller did. */
    const log = (request: AfterSales, call: Call, content: string, description?: string): void => {
      const by = people.loggedIn(call)
      // Whoever isn't the request's customer is written down as the shop.
      const type = by.customerNo === request.customerNo ? '用户' : '商家'
      request.operationRecordList.unshift(entry(content, now(), { ...by, type }, description))
    }

    // For a booking the same status means that it isn't accepted yet.
    const isUnsent = ({ status }: Order) => status === '1'
    /** As much of an order's points as of the money for its goods, in cents. */
    const pointsOf = ({ integralAmount, payAmount, freightAmount }: Order, paidBack: number): number => {
      // Freight doesn't count. With 110.00 paid, 10.00 of it freight, and 50 points used, paying
      // back 25.00 gives floor(50 * 2500 / 10000) = 12 points. Once paidBack reaches the goods'
      // money the share is 1, which also avoids dividing by zero when the goods cost points alone.
      const all = cents(payAmount) - cents(freightAmount)
      return Math.floor(integralAmount * (paidBack < all ? paidBack / all : 1))
    }
    const mayAsk = (order: Order): boolean => {
      // A claimed order can be asked for again once its request stands at '5'.
      const isOver = !afterSales.isClaimed(order) || afterSales.ofOrder(order.number)?.status === '5'
      return ['1', '2', '3'].includes(order.status) && !order.isSplit && isOver
    }

    /** How many of the points that came with the purchase the customer no longer has. */
    const missingPoints = ({ customerNo, refundAmount }: AfterSales): number =>
      Math.max(pointsFor(refundAmount) - ledger.of(customerNo, '1').amount, 0)

    /**
     * Money and points go back, those that came with the purchase go, and what never left the shop is sold again. Returns
     * what its history says of it.
     */
    function refund(request: AfterSales, refundConfig: RefundConfig = {}): HistoryEntry {
      const order = orders.get(request.goodsTradeOrderNo)
      const about = { orderType: '退款', prefix: '售后编号', orderNo: request.number }
      // Has to be read before the ledger is booked below, as it compares the balance with the
      // points that came with the refunded money: 30 earned and 12 left make 18 missing.
      const missing = missingPoints(request)
      // With method '2' the customer pays for missing points out of the refund; otherwise the shop
      // bears them. The next line keeps the amount from falling below zero.
      const withheld = refundConfig.vipAmountRefundMethod === '2' ? worthOf(missing) : 0
      const amount = Math.max(Number(request.refundAmount) - withheld, 0)
      // Must be the sum without this request, because the next line adds its amount to it.
      const before = afterSales.refunded(order.number)
      // Points are reckoned on the running total, less what earlier refunds gave, so that rounding
      // doesn't lose any. With 50 points on 100.00, refunds of 33.33, 33.33 and 33.34 give 16, 17
      // and 17. The check on before matters for goods paid with points alone: pointsOf gives all
      // points even for 0, which would cancel out the first refund's share.
      const paid = pointsOf(order, before + cents(request.refundAmount)) - (before && pointsOf(order, before))
      // Adding missing back limits what is taken to what the customer has. With 16 to return, 30
      // earned and 12 left, the change is 16 - 30 + 18 = 4: the 12 go, the 16 come.
      const change = paid - pointsFor(request.refundAmount) + missing
      const refunded = { refundConfig, refundAmount: money(amount), withheldAmount: money(withheld) }
      // Writes the amount after withholding over the one asked for, so the sums above must be done
      // first.
      afterSales.set(request, { ...refunded, status: '4' })
      trade.refund(order, request, amount)
      if (change) ledger.book(ledger.of(order.customerNo, '1'), change, about)
      if (isUnsent(order)) {
        // A negative quantity puts the goods back into stock. Bookings took none.
        if (!order.talentNo) goods.take(order.skuNo, -order.quantity)
        orders.set(order, { status: '4' })
      } else if (order.status === '2' && !afterSales.refundable(order)) {
        // Nobody confirms any more that it has come.
        orders.set(order, order.talentNo ? { status: '4' } : { status: '3', receiveTime: now() })
        trade.receive(order)
      }
      // Without a refundWay the text is that of the original way, in line with '1' in
      // DEFAULT_CONFIG.
      const way = refundConfig.refundWay === '0' ? '已转账到收款账户' : '已原路退回'
      return entry('退款成功', now(), undefined, way)
    }

    /* ---- asking ---- */

    api.get('/afterSalesOrder/afterSalesData', ['number'], (call) => {
      const order = orders.own(call)
      return {
        mdata: {
          data: {
            refundableAmount: (afterSales.refundable(order) / 100).toFixed(2),
            amountEditable: !isUnsent(order),
            goodsTradeOrder: orderOf(sample, order),
          },
        },
      }
    })

    const FIELDS = ['number', 'goodsReceiveStatus', 'reasonCode', 'refundAmount']
    api.post('/afterSalesOrder/apply', FIELDS, (call) => {
      const { text } = call
      const order = orders.ofCaller(call)
      // A sellerEntityNo marks the shop as the one asking. It may do so for unsent orders, where
      // this means cancelling the order.
      const bySeller = !!text('sellerEntityNo')
      // The page may send the status it showed. If the order has moved on since, the request is
      // refused; without a status this comparison is skipped.
      const wasSent = text('status') && text('status') !== order.status
      if (!mayAsk(order) || wasSent || (bySeller && !isUnsent(order)))
        throw new Refusal('订单状态已变化，请返回查看最新状态')
      // Both are in cents. With 12000 refundable, an unsent order accepts exactly 12000, a sent
      // one anything from 0 to 12000. The negated condition below also refuses NaN, for which
      // every comparison is false.
      const [amount, most] = [cents(text('refundAmount')), afterSales.refundable(order)]
      // What isn't sent yet is paid back whole.
      if (!(amount >= (isUnsent(order) ? most : 0) && amount <= most)) throw new Refusal('退款金额有误')
      // There is nothing to send back of a booking. Until it is accepted, it just ends; then the club decides.
      const type = order.talentNo ? '0' : text('type') || '0'
      // The history starts empty because log and the refund entry are put into it afterwards.
      const request = afterSales.add({
        ownerNo: order.ownerNo,
        customerNo: order.customerNo,
        goodsTradeOrderNo: order.number,
        goodsNo: order.sellerProductNo,
        type,
        typeText: typeTexts[type]!,
        status: '0',
        reasonText: reasonText(text('reasonCode')),
        reasonRemark: text('reasonRemark'),
        refundAmount: money(amount / 100),
        goodsReceiveStatus: text('goodsReceiveStatus'),
        expressNo: '',
        expressCompanyName: '',
        deliveryTime: '',
        operationRecordList: [],
      })
      // Comes before refund, so that 退款成功 ends up above it in the history.
      log(request, call, bySeller ? '取消订单并退款' : '提交售后申请', text('reasonRemark') || undefined)
      // A customer's request waits for the audit here. The shop's cancellation, and a customer's
      // of a booking not yet accepted, go on to be paid back at once. This has to be asked before
      // refund, which moves an unsent order to '4'.
      if (!bySeller && !(order.talentNo && isUnsent(order))) return
      request.operationRecordList.unshift(refund(request))
      if (!order.talentNo) return
      // The message is worded as coming from whichever side cancelled, so the two numbers change
      // places.
      if (bySeller) chats.tell(order.talentNo, order.customerNo, '这次来不了，抱歉。钱已经退给你了。')
      else chats.tell(order.customerNo, order.talentNo, '这次约不了，抱歉。我已经取消预约。')
    })

    // Asks with 'customerNo' where the audit asks with 'ownerNo', the two sides of a request. No
    // money, points or stock move here.
    api.post('/afterSalesOrder/cancel', ['number'], (call) => {
      const request = afterSales.own(call, 'number', 'customerNo')
      afterSales.set(request, { status: '7' })
      log(request, call, '取消售后申请')
    })

    api.post('/afterSalesOrder/delivery', ['number', 'expressNo', 'expressCompanyCode'], (call) => {
      const request = afterSales.own(call)
      const { text } = call
      const companyName = expressCompanyName(text('expressCompanyCode'), text('expressCompanyName'))
      // At '2' the next audit no longer asks for a return address but pays back.
      afterSales.set(request, {
        status: '2',
        expressNo: text('expressNo'),
        expressCompanyName: companyName,
        deliveryTime: now(),
      })
      log(request, call, '已寄回商品', `${companyName} ${text('expressNo')}`)
    })

    /* ---- answering ---- */

    api.get('/afterSalesOrder/checkVIPAccountForRefund', ['orderNo'], (call) => ({
      mdata: { checkResult: missingPoints(afterSales.own(call, 'orderNo')) > 0, balanceTypeText: '积分' },
    }))

    api.post('/afterSalesOrder/audit', ['number', 'operation'], (call) => {
      const { text } = call
      const request = afterSales.own(call, 'number', 'ownerNo')
      // Whoever says where goods go back to has seen a request that was just asked for.
      const seen = text('status') || (text('addressNo') && '0')
      // A page that still shows '0' for a request since cancelled ('7') is refused here, before
      // anything is paid.
      if (seen && seen !== request.status) throw new Refusal('售后申请状态已变化，请刷新后查看')
      if (text('operation') === '0') {
        if (!text('rejectReasonCode')) throw new Refusal('请选择驳回理由')
        // filter drops an empty remark, so that no '：' is left hanging after the reason.
        const why = [reasonText(text('rejectReasonCode')), text('rejectReasonRemark')].filter(Boolean)
        afterSales.set(request, { status: '6' })
        return log(request, call, '驳回售后申请', why.join('：'))
      }
      // Returns take two approvals: the first stores where the goods go and stops at '1', a later
      // one falls through to refund. Requests of type '0' are paid back at the first.
      if (request.type === '1' && request.status === '0') {
        const returnAddress = receiverOf(addresses.own(call, 'addressNo'))
        afterSales.set(request, { status: '1', returnAddress })
        return log(request, call, '同意退货退款，等待买家寄回商品')
      }
      // refund hands its entry back instead of writing it, so that the approval can be logged
      // first and the payment stand above it.
      const paidBack = refund(request, sentFields(call))
      log(request, call, '同意退款')
      request.operationRecordList.unshift(paidBack)
    })

    api.get('/afterSalesOrder/getRefundConfig', ['orderNo'], (call) => ({
      mdata: { ...DEFAULT_CONFIG, ...afterSales.own(call, 'orderNo').refundConfig },
    }))
    // The audit doesn't read what is stored here: it pays by the fields sent with its own call,
    // and refund then stores those as refundConfig.
    api.post(
      '/afterSalesOrder/editRefundConfig',
      ['orderNo', 'handleWay', 'refundWay'],
      afterSales.change((_, call) => ({ refundConfig: sentFields(call) }), 'orderNo'),
    )

    /* ---- lists and details ---- */

    api.get('/afterSalesOrder/list', ['page'], afterSales.list({ same: ['goodsTradeOrderNo'] }))
    api.get('/afterSalesOrder/detail', ['number'], (call) => {
      const request = afterSales.own(call)
      const goodsTradeOrder = orderOf(sample, orders.get(request.goodsTradeOrderNo))
      return { mdata: { data: { afterSalesOrder: request, goodsTradeOrder } } }
    })
  },
  examples: {
    ...about('packageCustomer2/order-manage', {
      'after-sales-manage/after-sales-detail': { number: '90260004' },
      'order-detail/after-sales/select-after-sales': { number: '80260023', sceneType: '0' },
      'order-detail/after-sales/returns-and-refunds': { number: '80260023', type: '1', status: '3' },
      'order-detail/after-sales/cancel-order': { number: '80260025', status: '1' },
      'order-detail/after-sales/review-rejected': { number: '90260008' },
      'order-detail/after-sales/enter-return-info': { number: '80260011' },
      'order-processing/evaluate': { number: '80260023' },
    }),
    ...about('packageManager1/order-manage', {
      'after-sales-manage/after-sales': { sellerEntityNo: '800001' },
      'after-sales-manage/after-sales-detail': { sellerEntityNo: '800001', number: '90260004' },
      'order-detail/after-sales/cancel-order': { sellerEntityNo: '800001', number: '80260025' },
      'order-detail/after-sales/review-rejected': {
        sellerEntityNo: '800001',
        number: '90260001',
        status: '0',
      },
      'order-detail/after-sales/returns-and-refunds': {
        sellerEntityNo: '800001',
        number: '90260001',
        orderNumber: '80260016',
      },
      'order-detail/after-sales/enter-return-info': { sellerEntityNo: '800001', number: '80260011' },
      'order-detail/after-sales/enter-refund-info': {
        sellerEntityNo: '800001',
        number: '90260002',
        status: '0',
      },
      'change-return-goods/index': { orderNo: '90260007' },
    }),
  },
} satisfies SampleFeature
