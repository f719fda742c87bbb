import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import type { Price } from '@/common/tools/money'
import { discountOf, priceOf, type Sku, type SkuCatalogue, type SkuGoods } from '@/components/znb-sku/sku'

/** A fact about goods: "产地", "西湖". */
export interface Fact {
  name?: string
  value?: string
}

/** A SKU with what its own page shows. */
export interface ShownSku extends Sku {
  carouselFigureUrlList?: string[]
  sellerProductDetailPicUrlList?: string[]
  sellerProductParamInfoList?: Fact[]
  detailTitle?: string
}

export interface Counselor {
  avatarUrl?: string
  name?: string
  rankTitle?: string
  mobilePhone?: string
  businessCardNo?: string
}

/** Goods of a shop of the platform, as their page tells them. */
export interface Goods extends SkuGoods {
  /** They are no longer there. */
  delFlag?: Flag
  sellerProductNo?: string
  sellerProductTitle?: string
  sellerProductAmount?: Code
  carouselFigureUrlList?: string[]
  sellerProductDetailPicUrlList?: string[]
  sellerProductParamInfoList?: Fact[]
  sellerProductSkuChooseDtoList?: ShownSku[]
  requireIntegral?: Flag
  integralAmount?: Code
  /** What whoever shares them earns. */
  incomeAmount?: string
  deliveryTypeList?: Code[]
  salesConsultantList?: Counselor[]
  sellerShopNo?: string
  sellerShopName?: string
  sellerShopLogoUrl?: string
  selfSell?: Flag
  /** A demand that belongs to them. */
  relatedNo?: string
  relatedType?: Code
  pawnOrderCreateTime?: string
  pawnAmount?: Code
  expectedPrice?: Code
  pawnDisposalFee?: Code
  pawnTimeLimit?: string
}

export const deliveryTypes = { 0: '商家配送', 1: '无需物流', 2: '客户自提' }

/** 0 can be bought, 1 asked about, 2 viewed; none when all SKUs are closed. */
export type SaleMode = '0' | '1' | '2' | undefined

export function saleModeOf(skus: Sku[], chosen?: Sku): SaleMode {
  const modes = (chosen ? [chosen] : skus).map(({ openType }) => String(openType || '0'))
  return (['0', '1', '2'] as const).find((mode) => modes.includes(mode))
}

const NAME_WEIGHT = 10

/** What fits before the values: five Chinese characters, or ten others. */
export function shortName(name = ''): string {
  let weight = 0
  const end = [...name].findIndex(
    (character) => (weight += character.charCodeAt(0) > 255 ? 2 : 1) > NAME_WEIGHT,
  )
  return end < 0 ? name : [...name].slice(0, end).join('')
}

/** The catalogues, the chosen value of each first. */
const chosenFirst = (catalogues: SkuCatalogue[], sku?: Sku): SkuCatalogue[] =>
  catalogues.map((catalogue, index) => {
    const chosen = sku?.attributeList?.[index]
    const values = catalogue.attributeList ?? []
    const others = values.filter((value) => value !== chosen)
    return chosen && others.length < values.length
      ? { ...catalogue, attributeList: [chosen, ...others] }
      : catalogue
  })

/** What the page of goods shows: of the chosen SKU, or else of the goods. `<GoodsView>` draws it. */
export function lookOf(goods: Goods, skuNo?: string) {
  const skus = goods.sellerProductSkuChooseDtoList ?? []
  const sku = skuNo
    ? skus.find((one) => sameCode(one.skuNo, skuNo) && one.attributeList !== undefined)
    : undefined
  const points = sku ?? goods
  /** A SKU with a text of its own may have nothing else. */
  const filled = <Row>(ofSku?: Row[], ofGoods?: Row[]): Row[] => (ofSku?.length ? ofSku : ofGoods) ?? []
  return {
    sku,
    skus,
    pictures: filled(sku?.carouselFigureUrlList, goods.carouselFigureUrlList),
    title: sku?.detailTitle || goods.sellerProductTitle || '',
    facts: filled(sku?.sellerProductParamInfoList, goods.sellerProductParamInfoList),
    details: filled(sku?.sellerProductDetailPicUrlList, goods.sellerProductDetailPicUrlList),
    price: {
      ...priceOf(skus, sku),
      integral: isOn(points.requireIntegral) ? (points.integralAmount ?? 0) : undefined,
    } as Price,
    discount: discountOf(skus, sku),
    catalogues: chosenFirst(goods.sellerProductSkuDisplayDtoList ?? [], sku),
    mode: saleModeOf(skus, sku),
  }
}
export type Look = ReturnType<typeof lookOf>
