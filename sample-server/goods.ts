import { Refusal } from './api'
import { Collection, type Owners } from './collection'
import { goods, thrownAway, type Good, type Sku } from './data/goods'

export type { Good, Sku }

/** The page of goods in the app. */
export const pageOfGood = (productNo: unknown): string =>
  `/mweb/packageCustomer1/goods/pldProductDetail?productNo=${encodeURIComponent(String(productNo))}`

/** What is sold, and how much of it there is. */
export class Goods extends Collection<Good> {
  /** What has left the storefront, and can be put back. */
  readonly bin: Collection<Good>

  constructor(owners: Owners) {
    super('商品', goods, owners)
    this.bin = new Collection('商品', thrownAway, owners)
  }

  throwAway = (good: Good): void => {
    this.drop(good.number)
    this.bin.rows.unshift(good)
  }

  putBack = (good: Good): void => {
    this.bin.drop(good.number)
    this.rows.unshift(good)
  }

  /** What stands for whatever else can be ordered. */
  readonly sample = this.rows[0]!

  findSku = (skuNo: string): { good: Good; sku: Sku } | undefined => {
    for (const good of this.rows) {
      const sku = good.skus.find(({ number }) => number === skuNo)
      if (sku) return { good, sku }
    }
  }

  sku = (skuNo: string): { good: Good; sku: Sku } => {
    const found = this.findSku(skuNo)
    if (!found) throw new Refusal('商品不存在')
    return found
  }

  /** Takes so many from the stock; what is given back is negative, unless the good is gone. */
  take = (skuNo: string, quantity: number): void => {
    if (quantity < 0 && !this.findSku(skuNo)) return
    const { good, sku } = this.sku(skuNo)
    if (quantity > sku.stock) throw new Refusal('库存不足')
    sku.stock -= quantity
    good.stock -= quantity
    good.sales += quantity
  }
}
