import { getRecord, postJson } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import type { OperateEntity } from '@/store/entities'
import { isSettled } from '../actions'
import { orderStatus, type Order } from '../order'

/** An order before it was split, and the parts that it became. */
export interface Split {
  sourceGoodsTradeOrder?: Order
  childGoodsTradeOrderList?: Order[]
  /** How much the parts that aren't sent yet hold together. */
  separableQuantity?: number
}

export const getSplit = async (query: object, acting: OperateEntity): Promise<Split> =>
  (await getRecord<{ data: Split }>('/goodsTradeOrder/splitDetail', { ...query, ...acting })).data ?? {}

/** Without quantities the order is whole again. */
export const split = (
  { sellerEntityNo, splitType }: { sellerEntityNo?: string; splitType?: string },
  acting: OperateEntity,
  number: string | undefined,
  quantityList: number[],
): Promise<unknown> =>
  postJson('/goodsTradeOrder/split', { sellerEntityNo, splitType, number, quantityList, ...acting })

/** One part of an order on the page that splits it. */
export interface Part {
  order: Order
  quantity: number
}

/** Only what waits to be sent can still be changed, and whose money nobody asks back. */
export const isOpen = (order: Order): boolean => sameCode(order.status, orderStatus.paid) && isSettled(order)

/** Of an order that is still whole, or of what it was split into. */
export const isSeparable = (split: Split): boolean =>
  Number(split.separableQuantity) >= 2 &&
  (!!split.childGoodsTradeOrderList?.length || isOpen(split.sourceGoodsTradeOrder ?? {}))

export const openQuantities = (parts: Part[]): number[] =>
  parts.filter(({ order }) => isOpen(order)).map(({ quantity }) => quantity)
export const openTotal = (parts: Part[]): number => openQuantities(parts).reduce((sum, one) => sum + one, 0)
