import { sameCode, type Code } from '@/common/codes'
import { PINDUODUO } from '@/common/tables'
import { fieldsIn } from '@/common/tools/utils'

/** Goods of an outside platform, as the server makes them of their link. */
export interface Goods {
  itemId: string
  allianceType: Code
  itemIdForShow?: string
  pictUrl?: string
  allianceTypeLogoUrl?: string
  shortTitle?: string
  title?: string
  shopTitle?: string
  url?: string
}

const SHOWN = [
  'itemId',
  'allianceType',
  'itemIdForShow',
  'pictUrl',
  'allianceTypeLogoUrl',
  'shortTitle',
  'title',
  'shopTitle',
  'url',
  'description',
]
/** For a draft: prices and sales change by themselves, which is no change of the block. */
export const shownGoods = <Shown extends Goods>(goods: Shown): Shown => fieldsIn(goods, SHOWN) as Shown

/** The same as a block keeps them. */
export interface GoodsEntry {
  allianceType: Code
  productId: string
  itemIdForShow?: string
}

/** Pinduoduo's have a second number. */
export const asEntry = ({ allianceType, productId, itemIdForShow }: GoodsEntry): GoodsEntry => ({
  allianceType,
  productId,
  ...(sameCode(allianceType, PINDUODUO) && { itemIdForShow }),
})
export const entryOf = ({ itemId, ...goods }: Goods): GoodsEntry => asEntry({ ...goods, productId: itemId })

export const isSameGoods = (one: GoodsEntry, other: GoodsEntry): boolean =>
  sameCode(one.productId, other.productId) && sameCode(one.allianceType, other.allianceType)
