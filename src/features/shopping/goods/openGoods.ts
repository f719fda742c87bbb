import type { Code, Flag } from '@/common/codes'
import { $nRouter, Mode } from '@/common/tools/router'
import type { Goods } from './goods'

/** The size at which lists show pictures, so that it is there at once. */
export const SEEN_SIZE = 500

/** What a list shows of goods. */
export interface SeenGoods {
  title?: string
  picture?: string
  price?: Code
  /** After the coupon, if there is one. */
  discountPrice?: Code
  couponAmount?: Code
  requireIntegral?: Flag
  integralAmount?: Code
}

/** Opens the page of goods. It begins with what the user has seen of them, and asks for the rest. */
export function openGoods(productNo: string | undefined, seen: SeenGoods, skuNo?: string): Promise<void> {
  const { title, picture, requireIntegral, integralAmount, price, discountPrice, couponAmount } = seen
  const goods: Goods = {
    sellerProductTitle: title,
    carouselFigureUrlList: picture ? [picture] : [],
    sellerProductSkuChooseDtoList: [{ skuNo: '', price, discountPrice, couponAmount }],
    requireIntegral,
    integralAmount: integralAmount ?? undefined,
  }
  const query = { productNo, skuNo }
  return $nRouter.push('packageCustomer1/goods/pldProductDetail', query, Mode.navigate, { goods })
}
