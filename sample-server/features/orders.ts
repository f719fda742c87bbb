import type { Sample, SampleFeature } from '..'
import { Refusal, type Call } from '../api'
import { money, worthOf } from '../ledger'
import type { Order } from '../orders'
import { now } from '../time'

const statusTexts: Record<string, string> = {
  0: '待付款',
  1: '待发货',
  2: '已发货',
  3: '已收货',
  4: '不发货',
  5: '已取消',
}
const bookingTexts: Record<string, string> = {
  ...statusTexts,
  1: '待接单',
  2: '已接单',
  3: '已完成',
  4: '不服务',
}

/* ---- reasons ---- */

const reasons: Record<string, string[]> = {
  1000: ['买家要求取消', '订单异常', '商家无法履约'],
  2000: ['不想要了', '商品选错了', '收货信息填写错误', '想换个支付方式', '其他'],
  2001: ['不想要了', '地址或电话写错了', '卖家一直不发货', '其他'],
  2002: ['商品有破损', '与描述不符', '少发了', '不喜欢', '其他'],
  3000: ['买家长时间未付款', '买家要求取消', '商品缺货', '其他'],
  3001: ['商品已使用', '超过售后期限', '与买家协商一致', '其他'],
  3002: ['未收到退货', '退回的商品不完整', '退回的商品有损坏', '其他'],
  3003: ['商品缺货', '无法配送到该地址', '与买家协商一致', '其他'],
  4000: ['临时有事', '时间不合适', '地点太远', '其他'],
}
const reasonsOf = (group: string) =>
  (reasons[group] ?? []).map((label, index) => ({ value: `${group}${index}`, label }))

/** What a chosen reason says. */
export function reasonText(code: string): string {
  const reason = reasonsOf(code.slice(0, 4)).find(({ value }) => value === code)
  if (!reason) throw new Refusal('请选择理由')
  return reason.label
}

/* ---- how orders are told ---- */

const sumOf = (orders: Order[], field: 'payAmount' | 'totalGoodsAmount' | 'couponAmount' | 'freightAmount') =>
  orders.reduce((sum, order) => sum + Number(order[field]), 0).toFixed(2)

/** What one shop, or all of them, get for what is paid together. */
function paymentOf(orders: Order[]) {
  const [{ paymentTypeList, paymentTime }] = orders as [Order]
  const points = orders.reduce((sum, { integralAmount }) => sum + integralAmount, 0)
  return {
    paymentTypeList,
    paymentTime,
    payAmount: sumOf(orders, 'payAmount'),
    useIntegral: points > 0,
    integralAmount: points,
    integralDeductAmount: money(worthOf(points)),
    useConsumeCard: false,
  }
}

/** An order as lists and details have it. */
export function orderOf(sample: Sample, order: Order) {
  const { people, sellers, shops, entities, afterSales, trade } = sample
  const shop = shops.get(order.ownerNo!)
  const seller = sellers.get(entities.above(shop.number, '3')?.number ?? '')
  const keeper = people.ofCustomer(order.talentNo || shop.customerNo || '') ?? people.get(seller.managers[0]!)
  const buyer = people.ofCustomer(order.customerNo)
  const { sold: _, ...told } = order
  return {
    ...told,
    goodsTradeOrderNo: order.number,
    sceneType: order.talentNo ? 1 : 0,
    shopTradeOrderNo: `S${order.userTradeOrderNo}`,
    goodsNo: order.sellerProductNo,
    productNo: order.sellerProductNo,
    statusText: (order.talentNo ? bookingTexts : statusTexts)[order.status],
    separableQuantity: order.quantity,
    shopName: shop.name,
    shopIcon: shop.logo,
    sourceTerminalType: '手机网页',
    sellerEntityNo: seller.number,
    sellerInviteCode: seller.inviteCode,
    sellerEntityName: seller.name,
    shopkeeperInviteCode: keeper.inviteCode,
    shopkeeperName: keeper.nickname,
    shopkeeperPhone: keeper.phone,
    shopkeeperIncome: money(trade.earned(order)),
    buyerInviteCode: buyer?.inviteCode,
    buyerNickname: buyer?.nickname,
    integralAmount: order.integralAmount / order.quantity,
    paymentInfo: paymentOf([order]),
    afterSalesOrder: afterSales.ofOrder(order.number),
    refundable: afterSales.refundable(order) > 0,
    ...order.pickup,
  }
}

/** Buyers and sellers follow the same orders. */
export default {
  serve(api, sample) {
    const { orders, goods, afterSales, trade } = sample

    api.get('/metadata/reasons', ['reasonGroupCodes'], ({ text }) => {
      const group = text('reasonGroupCodes')
      return { mdata: { data: { [group]: reasonsOf(group) } } }
    })

    const list = orders.list({
      same: ['customerNo'],
      where: (order, { text }) => {
        const request = afterSales.ofOrder(order.number)
        const { status } = text('orderType') === '1' ? (request ?? {}) : order
        // Talents look after their bookings: shops only decide on what is to be paid back.
        const isTalents = !!order.talentNo && !request && text('operateEntityType') !== '7'
        return (
          !order.isSplit &&
          !(text('sellerEntityNo') && isTalents) &&
          !!status &&
          (!text('status') || status === text('status')) &&
          // Buyers know the number of their purchase by their statements.
          [order.number, order.userTradeOrderNo].some((number) => number.includes(text('number').trim()))
        )
      },
      show: (order) => orderOf(sample, order),
    })
    api.get('/goodsTradeOrder/list', ['page', 'orderType'], list)

    const named = (call: Call) => orders.under(call.text('number')).map((order) => orders.allow(call, order))

    /** What isn't paid yet is told with all that is to be paid with it. */
    function purchaseOf(order: Order) {
      const number = order.userTradeOrderNo
      const lines = orders.purchase(number)
      const { goodsTradeOrderNo: _, ...first } = orderOf(sample, order)
      const ofShop = (shopNo?: string) => {
        const part = lines.filter(({ ownerNo }) => ownerNo === shopNo)
        const { shopName, shopIcon, status, remark } = orderOf(sample, part[0]!)
        return {
          shopName,
          shopIcon,
          status,
          remark,
          paymentInfo: paymentOf(part),
          shopkeeperIncome: money(part.reduce((sum, line) => sum + trade.earned(line), 0)),
          totalGoodsAmount: sumOf(part, 'totalGoodsAmount'),
          totalFreightAmount: sumOf(part, 'freightAmount'),
          couponAmount: sumOf(part, 'couponAmount'),
          goodsTradeOrderList: part.map((line) => orderOf(sample, line)),
        }
      }
      return {
        ...first,
        number,
        paymentInfo: paymentOf(lines),
        couponAmount: sumOf(lines, 'couponAmount'),
        requireReceiveAddress: lines.some(({ deliveryType }) => deliveryType === '0'),
        receiveAddress: lines.find((line) => line.receiveAddress)?.receiveAddress,
        shopTradeOrderList: [...new Set(lines.map(({ ownerNo }) => ownerNo))].map(ofShop),
      }
    }

    api.get('/goodsTradeOrder/detail', ['number'], (call) => {
      const [order] = named(call) as [Order]
      if (order.status === '0') return { mdata: { data: { userTradeOrder: purchaseOf(order) } } }
      const { expressNo, expressCompanyName } = order
      return {
        mdata: {
          data: {
            goodsTradeOrder: orderOf(sample, order),
            receiveAddress: order.receiveAddress,
            expressOrder: expressNo ? { expressNo, expressCompanyName } : undefined,
          },
        },
      }
    })

    api.post('/goodsTradeOrder/cancel', ['number', 'cancelReasonCode'], (call) => {
      const found = named(call)
      const cancelReason = reasonText(call.text('cancelReasonCode'))
      const cancelOperator = call.text('sellerEntityNo') ? '商家' : '买家'
      for (const order of found) {
        orders.set(order, { status: '5', cancelTime: now(), cancelReason, cancelOperator })
        if (!order.talentNo) goods.take(order.skuNo, -order.quantity)
      }
    })

    api.post('/goodsTradeOrder/receipt', ['number'], (call) => {
      const order = orders.ofCaller(call)
      if (afterSales.isClaimed(order)) throw new Refusal('订单正在售后中，不能确认收货')
      orders.set(order, { status: '3', receiveTime: now() })
      trade.receive(order)
    })

    /* ---- calls for help, should a booking not have ended well ---- */

    const alarms = new Map<string, object>()
    api.get('/goodsTradeOrder/getAutomaticContact', ['relatedNo'], (call) => ({
      mdata: alarms.get(orders.own(call, 'relatedNo').number),
    }))
    api.post('/goodsTradeOrder/saveAutomaticContact', ['relatedNo', 'deleteFlag'], (call) => {
      const { text } = call
      const [deleteFlag, failureTime] = [text('deleteFlag'), text('failureTime')]
      if (deleteFlag === '0' && !failureTime) throw new Refusal('请选择自动报警时间')
      alarms.set(orders.own(call, 'relatedNo').number, { deleteFlag, failureTime })
    })
  },
  examples: {
    'packageManager1/order-manage/index': { entityNo: '800001' },
  },
} satisfies SampleFeature
