import { usePick } from '@/composables/pick'
import type { GoodsRow } from '../goods'

/** Goods that somebody has chosen, with one of their SKUs if they chose one. */
export interface PickedGoods extends GoodsRow {
  skuNo?: string
  attributeList?: string[]
}

/**
 * Goods of the seller, with one of their SKUs: `const pickGoods = usePickGoods('goods', (goods) => …)`, and then
 * `pickGoods(draft.goods)` with what is chosen so far.
 */
export function usePickGoods<About = undefined>(
  name: string,
  take: (goods: PickedGoods, about: About) => unknown,
) {
  const pick = usePick(name, take)
  return (current?: Partial<PickedGoods>, about?: About) => {
    const showSpec = current?.number && {
      executionType: 2,
      sellerProductNo: current.number,
      spec: current.attributeList,
      skuNo: current.skuNo,
      price: current.price,
    }
    return pick('/packageManager1/goods/index', { goodsType: 2, ...(showSpec && { showSpec }) }, about)
  }
}
