import type { SampleFeature } from '..'
import { pickupPlaceOf, receiverOf } from '../addresses'
import { page, Refusal, type Call } from '../api'
import { expressCompanies } from '../data/expressCompanies'
import { money } from '../ledger'
import type { Order } from '../orders'
import { now } from '../time'
import { orderOf } from './orders'

const PAID = '1'
const SENT = '2'
const WAREHOUSE = '420003'
const NOTHING_SENT = '1'
const PICKED_UP = '2'

/** What is split with an order, in its smallest units: the last part gets what is left. */
const SHARED = {
  payAmount: 100,
  totalGoodsAmount: 100,
  couponAmount: 100,
  freightAmount: 100,
  integralAmount: 1,
  byBalance: 1,
  commission: 1,
}

const destinationOf = ({ customerNo, receiveAddress, pickup }: Order) =>
  JSON.stringify([customerNo, receiveAddress, pickup])

/** Sellers send what has been paid, whole or in parts; both sides see the parcels. */
export default {
  serve(api, sample) {
    const { orders, entities, afterSales, trade, chats, addresses } = sample
    const shown = (order: Order) => orderOf(sample, order)
    const sender = () => {
      const warehouse = addresses.find(WAREHOUSE)
      return warehouse && receiverOf(warehouse)
    }

    const mayBeSent = (order: Order) =>
      [PAID, SENT].includes(order.status) && !order.isSplit && !afterSales.isClaimed(order)

    api.get('/metadata/expressCompany', [], () => ({ ldata: expressCompanies }))

    api.get('/goodsTradeOrder/deliveryData', ['number'], (call) => {
      const order = orders.own(call)
      const theirs = entities.theirs(call)
      const isLike = (other: Order) =>
        other !== order &&
        theirs.includes(other.talentNo ?? other.ownerNo ?? '') &&
        destinationOf(other) === destinationOf(order)
      return {
        mdata: {
          incomeInfo: `本单预计到手 ${money(trade.earned(order))} 元`,
          data: {
            current: { ...shown(order), selfPickAddress: order.pickup },
            shopInfo: entities.nameOf(order.ownerNo),
            deliveryTypeCode: order.deliveryType,
            address: order.receiveAddress,
            shippedList: orders.rows
              .filter((other) => isLike(other) && !!order.expressNo && other.expressNo === order.expressNo)
              .map(shown),
            pendingDeliveryList:
              order.status === PAID
                ? orders.rows
                    .filter((other) => isLike(other) && other.status === PAID && mayBeSent(other))
                    .map(shown)
                : [],
            expressOrder: order.expressNo
              ? {
                  expressNo: order.expressNo,
                  expressCompanyName: order.expressCompanyName,
                  expressCompanyCode:
                    expressCompanies.find(({ label }) => label === order.expressCompanyName)?.value ?? '-1',
                  sendAddress: sender(),
                }
              : undefined,
          },
        },
      }
    })

    api.post('/goodsTradeOrder/delivery', ['numberList', 'deliveryType'], (call) => {
      const { text } = call
      const sent = (call.json<string[]>('numberList') ?? [])
        .map(orders.get)
        .map((order) => orders.allow(call, order, order.talentNo ? 'talentNo' : 'ownerNo'))
      // The buyer may have cancelled since.
      if (!sent.length || !sent.every(mayBeSent)) throw new Refusal('订单状态已变化，请刷新后查看')
      const company = expressCompanies.find(({ value }) => value === text('expressCompanyCode'))?.label
      const pickup = text('selfPickAddressNo') && pickupPlaceOf(addresses.own(call, 'selfPickAddressNo'))
      for (const order of sent) {
        if (order.talentNo && order.status === PAID)
          chats.tell(order.talentNo, order.customerNo, '我接单了，到时候见。')
        /* What is picked up needn't be sent, and is still picked up. */
        const isPickup = text('deliveryType') === NOTHING_SENT && order.pickup
        const way = isPickup ? PICKED_UP : text('deliveryType')
        orders.set(order, {
          status: SENT,
          deliveryType: way,
          pickup: way === PICKED_UP ? pickup || order.pickup : undefined,
          expressNo: text('expressNo'),
          expressCompanyName: text('expressCompanyName') || company || '',
          deliveryTime: order.deliveryTime ?? now(),
        })
      }
    })

    api.get('/expressOrder/list', ['page'], (call) => {
      const own = orders
        .shownTo(call)
        .filter(({ expressNo }) => expressNo && expressNo.includes(call.text('expressNo')))
      const parcels = [...new Set(own.map(({ expressNo }) => expressNo))]
      return {
        ldata: page(call, parcels).map((expressNo) => {
          const inside = own.filter((order) => order.expressNo === expressNo)
          const first = shown(inside[0]!)
          return {
            number: `E${inside[0]!.number}`,
            sellerInviteCode: first.sellerInviteCode,
            sellerEntityName: first.sellerEntityName,
            expressNo,
            expressCompanyName: first.expressCompanyName,
            deliveryTime: first.deliveryTime ?? first.paymentTime,
            sendAddress: sender(),
            relatedOrders: [inside.map(shown)],
          }
        }),
      }
    })

    /* ---- parts ---- */

    const partsOf = ({ number }: Order) =>
      orders.rows.filter(({ sourceGoodsTradeOrderNo }) => sourceGoodsTradeOrderNo === number).reverse()
    const isOpen = (part: Order) => part.status === PAID && mayBeSent(part)
    const sourceOf = (call: Call): Order => {
      const order = orders.own(call)
      return order.sourceGoodsTradeOrderNo ? orders.get(order.sourceGoodsTradeOrderNo) : order
    }
    const total = (list: Order[]): number => list.reduce((sum, { quantity }) => sum + quantity, 0)
    const openTotal = (source: Order): number => {
      const parts = partsOf(source)
      return parts.length ? total(parts.filter(isOpen)) : source.quantity
    }

    api.get('/goodsTradeOrder/splitDetail', ['number'], (call) => {
      const source = sourceOf(call)
      return {
        mdata: {
          data: {
            sourceGoodsTradeOrder: shown(source),
            childGoodsTradeOrderList: partsOf(source).map(shown),
            separableQuantity: openTotal(source),
          },
        },
      }
    })

    /** Gives each new part its share of what the closed ones have left. */
    function sharing(source: Order, closed: Order[]) {
      const given = [...closed]
      return (quantity: number) => {
        const isLast = total(given) + quantity === source.quantity
        const part = Object.fromEntries(
          Object.entries(SHARED).map(([name, units]) => {
            const field = name as keyof typeof SHARED
            const whole = Math.round(Number(source[field]) * units)
            const left = whole - given.reduce((sum, one) => sum + Math.round(Number(one[field]) * units), 0)
            const share = isLast ? left : Math.floor((whole * quantity) / source.quantity)
            return [field, units === 1 ? share : (share / units).toFixed(2)]
          }),
        ) as Pick<Order, keyof typeof SHARED>
        given.push({ ...source, ...part, quantity })
        return part
      }
    }

    api.post('/goodsTradeOrder/split', ['number'], (call) => {
      const source = orders.allow(call, sourceOf(call), 'ownerNo')
      const quantities = call.json<number[]>('quantityList') ?? []
      const wanted = quantities.reduce((sum, one) => sum + one, 0)
      if (source.status !== PAID || afterSales.isClaimed(source))
        throw new Refusal('订单状态已变化，请刷新后查看')
      const open = openTotal(source)
      const isWhole = quantities.every((one) => Number.isInteger(one) && one > 0)
      if (!isWhole || (quantities.length ? wanted !== open : open !== source.quantity))
        throw new Refusal('拆分数量有误')
      const parts = partsOf(source).filter(isOpen)
      orders.drop(...parts.slice(quantities.length).map(({ number }) => number))
      const sharesOf = sharing(
        source,
        partsOf(source).filter((part) => !isOpen(part)),
      )
      quantities.forEach((quantity, index) => {
        const part = { quantity, ...sharesOf(quantity) }
        if (parts[index]) Object.assign(parts[index], part)
        else orders.add({ ...source, ...part, isSplit: false, sourceGoodsTradeOrderNo: source.number })
      })
      source.isSplit = quantities.length > 0
    })
  },
  examples: {
    'packageManager1/order-manage/order-processing/deliver-goods': {
      number: '80260025',
      sellerEntityNo: '100001',
    },
    'packageManager1/order-manage/split-order/split-order': { number: '80260025', sellerEntityNo: '100001' },
    'packageManager1/order-manage/split-order/split-order-detail': {
      number: '80260025',
      sellerEntityNo: '100001',
    },
    'packageCustomer2/order-manage/split-order-detail': { number: '80260025' },
  },
} satisfies SampleFeature
