import { expect, it } from 'vitest'
import { actionsOf } from './actions'
import type { Order, Scene, Side } from './order'

const order = (status: string, afterSales?: string, more: Order = {}): Order => ({
  status,
  ...(afterSales && { afterSalesOrder: { status: afterSales } }),
  ...more,
})

it.each<[Side, Scene, Order, string]>([
  ['buyer', 0, order('0'), '取消订单 去支付'],
  ['buyer', 1, order('0'), '取消订单 去支付'],
  ['buyer', 0, order('1'), '取消订单'],
  ['buyer', 0, order('2'), '申请退款 确认收货'],
  ['buyer', 1, order('2'), '确认完成'],
  ['buyer', 0, order('3'), '申请退款'],
  ['buyer', 0, order('5'), ''],
  ['buyer', 0, order('2', '0'), '售后详情 取消售后'],
  ['buyer', 0, order('2', '1'), '售后详情 取消售后 录入退货物流信息'],
  ['buyer', 1, order('2', '1'), '售后详情 取消售后'],
  ['buyer', 0, order('3', '4'), '售后详情'],
  ['buyer', 0, order('3', '4', { refundable: true }), '售后详情 申请退款'],
  ['buyer', 1, order('3', '4', { refundable: true }), '售后详情'],
  ['buyer', 0, order('2', '4', { refundable: true }), '确认收货 售后详情 申请退款'],
  ['buyer', 0, order('2', '4'), '售后详情'],
  ['seller', 0, order('1', '4', { refundable: true }), '取消订单 去发货'],
  ['buyer', 1, order('3', '5'), '售后详情 申请退款'],
  ['buyer', 0, order('2', '6'), '申请退款 确认收货 售后详情'],
  ['buyer', 0, order('2', '99'), '售后详情'],
  ['seller', 0, order('0'), ''],
  ['seller', 0, order('1'), '取消订单 去发货'],
  ['seller', 0, order('1', undefined, { separableQuantity: 2 }), '取消订单 拆单 去发货'],
  ['seller', 0, order('1', '7', { separableQuantity: 2 }), '取消订单 去发货'],
  [
    'seller',
    0,
    order('1', undefined, { separableQuantity: 2, sourceGoodsTradeOrderNo: '1' }),
    '取消订单 去发货',
  ],
  ['seller', 1, order('1'), '拒单 接单'],
  ['seller', 0, order('2'), '修改快递'],
  ['seller', 1, order('3'), '自动报警设置'],
  ['seller', 0, order('1', '0'), '驳回 通过'],
  ['seller', 1, order('1', '0'), ''],
  ['seller', 1, order('2', '1'), '帮用户录入退货物流信息'],
  ['seller', 0, order('2', '2'), '驳回 退货确认'],
])('%s, scene %i: %j', (side, scene, order, labels) => {
  expect(
    actionsOf(order, side, scene)
      .map(({ label }) => label)
      .join(' '),
  ).toBe(labels)
})
