import { getExisting, getRecord, postJson } from '@/common/api/base'
import type { Code, CodeRow } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { SkuGoods } from '@/components/znb-sku/sku'
import type { OperateEntity } from '@/store/entities'

/* The goods of sellers as the console knows them. What customers see of them is in features/shopping. */

/** Goods in a list. */
export interface GoodsRow {
  number: string
  title?: string
  /** Empty when none is set. */
  price?: Code
  imageUrl?: string
  stockAmount?: Code
  purchasedAmount?: Code
  createTimeStr?: string
  updateTimeStr?: string
  entityInfo?: NamedEntity
  shopInfo?: NamedEntity
}

/** The number is that of the material library; a picture that was given by its address has none. */
export interface GoodsPicture {
  url: string
  number?: string
}

/** A dimension in which SKUs differ, with its values in the order in which they are shown. */
export interface Specification {
  id?: string
  key: string
  valueList?: { value: string }[] | null
}

export interface SkuRecord {
  skuNoStr?: string
  specificationParam?: { id?: string; key: string; value?: string | null }[] | null
  priceStr?: string
  stockAmountStr?: string
  itemNo?: string
  /** In kg. */
  weightStr?: string
  volumeStr?: string
  openTypeStr?: Code
  previewPicInfo?: GoodsPicture | ''
  /** The values, joined: "红+L". */
  skuStr?: string
  [field: string]: unknown
}

/** What customers see: the first one of the goods, the others of the SKUs that they name. */
export interface DetailRecord {
  title?: string
  carouselFigureInfoList?: GoodsPicture[]
  detailPicInfoList?: GoodsPicture[]
  paramInfo?: { key?: string; value?: string }[] | null
  detailSkuDtoList?: SkuRecord[]
  [field: string]: unknown
}

export interface GoodsRecord {
  sellerProductSkuDtoList?: SkuRecord[]
  specificationEnumList?: Specification[]
  sellerProductDetailList?: DetailRecord[]
  categoryInfoDto?: { categoryName?: string; categoryNo?: string }
  /** The seller. */
  entityInfoDto?: NamedEntity
  ownerEntityInfo?: NamedEntity
  shopInfo?: NamedEntity
  deliveryType?: Code
  freightTemplateNo?: string
  /** The demand that the goods were made for. */
  relatedNo?: string
  relatedType?: Code
  createTime?: string
  updateTime?: string
}

/** How a SKU is sold. */
export const openTypes = { 0: '可买', 1: '可问', 2: '可看', 3: '关闭' }

export const deliveryTypes: CodeRow[] = [
  { value: '1', label: '无需物流' },
  { value: '0', label: '物流发货' },
]

export const getGoods = (productNo: string): Promise<GoodsRecord> =>
  getExisting<GoodsRecord>('/sellerEntity/getSellerProduct', { productNo })

export const saveGoods = (goods: object, acting: OperateEntity): Promise<unknown> =>
  postJson('/sellerEntity/insertOrUpdateSellerProduct', { ...goods, ...acting })

/** The SKUs of goods, to choose one: `popup.open(await getSkus(row), { attributeList })`, with a ZnbSku. */
export const getSkus = async ({ number, imageUrl }: GoodsRow): Promise<SkuGoods> => ({
  ...(await getRecord<SkuGoods>('/sellerEntity/getSellerProductSukList', { sellerProductNo: number })),
  previewPicUrl: imageUrl,
})
