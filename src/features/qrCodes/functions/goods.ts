import { sameCode } from '@/common/codes'
import type { PickedGoods } from '@/features/goods/list/pickGoods'
import type { Deed } from '../code'

export const noGoods = {
  sellerProductNo: '',
  sellerProductSkuNo: '',
  sellerProductImgUrl: '',
  sellerProductTitle: '',
  sellerProductAmount: '',
  sellerProductSkuCommentList: [],
}

/** Opens these goods, or none. Others may be sold in other shops. */
export function setGoods(deed: Deed, goods: Partial<PickedGoods> = {}): void {
  const { number, imageUrl, title, price, attributeList, skuNo } = goods
  if (!sameCode(number, deed.sellerProductNo)) Object.assign(deed, { shopClientNo: '', shopClientName: '' })
  Object.assign(deed, {
    sellerProductNo: number ?? '',
    sellerProductSkuNo: skuNo ?? '',
    sellerProductImgUrl: imageUrl ?? '',
    sellerProductTitle: title ?? '',
    sellerProductAmount: price ?? '',
    sellerProductSkuCommentList: attributeList ?? [],
  })
}
