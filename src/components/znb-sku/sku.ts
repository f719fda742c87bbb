import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import type { Price } from '@/common/tools/money'
import { isEmpty } from '@/common/tools/utils'

export interface Sku {
  skuNo: string
  /** One value a catalogue, in their order. */
  attributeList?: string[]
  price?: Code
  /** After the coupon. */
  discountPrice?: Code
  couponAmount?: Code
  stockAmount?: Code
  /** 0 or empty can be bought, 1 asked about, 2 viewed, 3 is closed. */
  openType?: Code
  previewPicUrl?: string
  requireIntegral?: Flag
  integralAmount?: Code
  [field: string]: unknown
}

export interface SkuCatalogue {
  skuCatalogue: string
  attributeList?: string[]
}

/** What the server tells of goods, as far as a choice of SKU needs it. */
export interface SkuGoods {
  sellerProductSkuDisplayDtoList?: SkuCatalogue[]
  sellerProductSkuChooseDtoList?: Sku[]
  previewPicUrl?: string
  [field: string]: unknown
}

/** Values by catalogue, in their order or by their names. */
export type Attributes = string[] | Record<string, string> | null

/* A choice is one value a catalogue, in their order; the empty text where there is none yet. */

export function firstChoice(catalogues: SkuCatalogue[], given: Attributes = null): string[] {
  return catalogues.map(
    ({ skuCatalogue }, index) => (Array.isArray(given) ? given[index] : given?.[skuCatalogue]) || '',
  )
}

const withValue = (choice: string[], index: number, value: string): string[] =>
  choice.map((chosen, at) => (at === index ? value : chosen))

/** A second tap on a value takes it back. */
export const tapped = (choice: string[], index: number, value: string): string[] =>
  withValue(choice, index, choice[index] === value ? '' : value)

/** Whether some SKU has the value together with everything else that is chosen. */
export const isOffered = (skus: Sku[], choice: string[], index: number, value: string): boolean =>
  skus.some(({ attributeList }) =>
    withValue(choice, index, value).every((chosen) => !chosen || attributeList?.includes(chosen)),
  )

/** The SKU that has just these values. Goods without catalogues have one without any. */
export const findSku = (skus: Sku[], choice: string[]): Sku | undefined =>
  skus.find(({ attributeList }) => {
    const values = attributeList ?? []
    return values.length === choice.length && values.every((value, index) => value === choice[index])
  })

/** The first catalogue that still wants a value. Unless one is needed, choosing nothing at all is a choice, too. */
export function missingIn(catalogues: SkuCatalogue[], choice: string[], needed: boolean): string | undefined {
  if (!needed && choice.every((value) => !value)) return undefined
  return catalogues[choice.indexOf('')]?.skuCatalogue
}

export const canBeBought = ({ openType }: Sku): boolean => sameCode(openType || 0, 0)

/* ---- prices ---- */

type Priced = Pick<Sku, 'price' | 'requireIntegral' | 'integralAmount'>

export const costOf = ({ price, requireIntegral, integralAmount }: Priced): Price => ({
  price: Number(price) ? price : undefined,
  integral: isOn(requireIntegral) ? integralAmount : undefined,
})

function cheapest(amounts: Sku['price'][]): Price {
  const sorted = amounts.map(Number).sort((one, other) => one - other)
  return { price: sorted[0], from: sorted[0]! < sorted.at(-1)! }
}

const isPriced = (skus: Sku[]): boolean => skus.every(({ price }) => Number(price))

/** What the chosen SKU costs, or the goods from the cheapest on; nothing while some SKU has no price. */
export function priceOf(skus: Sku[], sku?: Sku): Price {
  if (sku) return costOf(sku)
  return isPriced(skus) ? cheapest(skus.map(({ price }) => price)) : {}
}

/** What the chosen SKU, or the goods, cost after the coupon, where there are coupons. */
export function discountOf(skus: Sku[], sku?: Sku): Price {
  if (sku) return Number(sku.couponAmount) ? { price: sku.discountPrice } : {}
  const hasCoupon = skus.some(({ couponAmount }) => !isEmpty(couponAmount))
  return hasCoupon && isPriced(skus)
    ? cheapest(skus.map(({ discountPrice, price }) => (isEmpty(discountPrice) ? price : discountPrice)))
    : {}
}
