import { Collection, type Owners } from './collection'
import { templates, type Fee, type Template } from './data/freight'
import type { Good, Sku } from './data/goods'
import type { Order } from './data/orders'
import { money } from './ledger'

/** What the buyer may do without: to have it carried upstairs, or installed. */
export const isOptional = ({ costType }: { costType: number }): boolean => costType > 3

/** What sending costs: each shop has templates of its own. */
export class Freight extends Collection<Template> {
  constructor(owners: Owners) {
    super('物流模板', templates, owners)
  }

  /** That of the goods, or else the default one of their shop. */
  ofGood = ({ ownerNo, record }: Good): Template | undefined => {
    const own = this.rows.filter((template) => template.ownerNo === ownerNo)
    return (
      own.find(({ number }) => number === record?.freightTemplateNo) ??
      own.find(({ defaultFlag }) => defaultFlag === '1')
    )
  }

  /** How goods come to their buyer: "0" sent, "1" not at all, "2" picked up, where there is a place for that. */
  deliveries = (good: Good): string[] => {
    if (good.record?.deliveryType === '1') return ['1']
    const template = this.ofGood(good)
    const hasPlace = String(template?.selfPickEnableStatus) === '1' && template?.selfPickAddressNoList.length
    return hasPlace ? ['0', '2'] : ['0']
  }

  /** The address of an order that isn't paid yet, with what it costs to be sent there. */
  sentTo = (order: Omit<Order, 'number'>, receiveAddress: Order['receiveAddress']) => {
    const { sold, skuNo, quantity, deliveryType, services, payAmount, freightAmount } = order
    const sku = sold.skus.find(({ number }) => number === skuNo)!
    const costs = deliveryType === '0' ? this.costs(sold, sku, quantity, receiveAddress?.cityId) : []
    const freight = costs
      .filter((cost) => !isOptional(cost) || services?.includes(String(cost.costType)))
      .reduce((sum, { amount }) => sum + Number(amount), 0)
    return {
      receiveAddress: deliveryType === '1' ? undefined : receiveAddress,
      freightAmount: money(freight),
      payAmount: money(Number(payAmount) - Number(freightAmount) + freight),
    }
  }

  /** What so many of a SKU cost on their way to a city, by the type of cost. */
  costs = (good: Good, sku: Sku, quantity: number, cityNo = ''): { costType: number; amount: string }[] => {
    const { weightStr = 0, volumeStr = 0 } = sku.record ?? {}
    const measures = [1, weightStr, volumeStr, sku.discountPrice ?? sku.price].map(
      (one) => Number(one) * quantity,
    )
    const price = (fee: Fee): number => {
      const { initialCount, initialAmount, continuationCount, continuationAmount } = fee
      const more = Math.max(measures[Number(fee.pricingMethod)]! - Number(initialCount), 0)
      const steps = Number(continuationCount) ? more / Number(continuationCount) : 0
      return Number(initialAmount) + Math.ceil(Number(steps.toFixed(6))) * Number(continuationAmount)
    }
    return (this.ofGood(good)?.costTypeConfigInfos ?? []).flatMap(({ type, enableStatus = 1, costInfos }) => {
      const area = costInfos.find(({ areaScope }) => areaScope.includes(cityNo)) ?? costInfos[0]
      const amount = (area?.costConfigInfos ?? []).reduce((sum, fee) => sum + price(fee), 0)
      return amount && String(enableStatus) === '1' ? { costType: Number(type), amount: money(amount) } : []
    })
  }
}
