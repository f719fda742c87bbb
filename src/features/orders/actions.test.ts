import { expect, it } from 'vitest'
import { actionsOf } from './actions'
import type { Order, Side } from './order'

const order = (status: string, afterSales?: string, more: Order = {}): Order => ({
  status,
  ...(afterSales && { afterSalesOrder: { status: afterSales } }),
  ...more,
})

const [GOODS, BOOKING, OF_CLUB] = [0, 1, 2]
it.each<[Side, number, Order, string]>([
  ['buyer', GOODS, order('0'), '取消订单 去支付'],
  ['buyer', BOOKING, order('0'), '取消订单 去支付'],
  ['buyer', GOODS, order('1'), '取消订单'],
  ['buyer', GOODS, order('2'), '申请退款 确认收货'],
  ['buyer', BOOKING, order('2'), '确认完成'],
  ['buyer', GOODS, order('3'), '申请退款'],
  ['buyer', GOODS, order('5'), ''],
  ['buyer', GOODS, order('2', '0'), '售后详情 取消售后'],
  ['buyer', GOODS, order('2', '1'), '售后详情 取消售后 录入退货物流信息'],
  ['buyer', BOOKING, order('2', '1'), '售后详情 取消售后'],
  ['buyer', GOODS, order('3', '4'), '售后详情'],
  ['buyer', GOODS, order('3', '4', { refundable: true }), '售后详情 申请退款'],
  ['buyer', BOOKING, order('3', '4', { refundable: true }), '售后详情'],
  ['buyer', GOODS, order('2', '4', { refundable: true }), '确认收货 售后详情 申请退款'],
  ['buyer', GOODS, order('2', '4'), '售后详情'],
  ['seller', GOODS, order('1', '4', { refundable: true }), '取消订单 去发货'],
  ['buyer', BOOKING, order('3', '5'), '售后详情 申请退款'],
  ['buyer', GOODS, order('2', '6'), '申请退款 确认收货 售后详情'],
  ['buyer', GOODS, order('2', '99'), '售后详情'],
  ['seller', GOODS, order('0'), ''],
  ['seller', GOODS, order('1'), '取消订单 去发货'],
  ['seller', GOODS, order('1', undefined, { separableQuantity: 2 }), '取消订单 拆单 去发货'],
  ['seller', GOODS, order('1', '7', { separableQuantity: 2 }), '取消订单 去发货'],
  [
    'seller',
    GOODS,
    order('1', undefined, { separableQuantity: 2, sourceGoodsTradeOrderNo: '1' }),
    '取消订单 去发货',
  ],
  ['seller', OF_CLUB, order('1'), '拒单 接单'],
  ['seller', GOODS, order('2'), '修改快递'],
  ['seller', OF_CLUB, order('3'), '自动报警设置'],
  ['seller', GOODS, order('1', '0'), '驳回 通过'],
  ['seller', OF_CLUB, order('1', '0'), ''],
  ['seller', BOOKING, order('1', '0'), '驳回 通过'],
  ['seller', BOOKING, order('1'), ''],
  ['seller', OF_CLUB, order('2', '1'), '帮用户录入退货物流信息'],
  ['seller', GOODS, order('2', '2'), '驳回 退货确认'],
])('%s, kind %i: %j', (side, kind, order, labels) => {
  expect(
    actionsOf({ ...order, sceneType: Math.min(kind, 1) }, side, kind === OF_CLUB)
      .map(({ label }) => label)
      .join(' '),
  ).toBe(labels)
})
