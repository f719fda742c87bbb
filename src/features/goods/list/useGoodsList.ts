import { ref } from 'vue'
import { useOperator } from '@/store/acting'
import { usePagedList } from '@/composables/usePagedList'
import { useTicks } from '@/composables/useTicks'
import type { FilterField } from '@/components/znb-filter/fields'
import { useQuota } from '@/features/rights/quota'
import { usePage } from '@/platform/usePage'
import type { GoodsRow } from '../goods'

export interface GoodsQuery {
  categoryNo: string
  name: string
  entityNo: string
  operateEntityNo: string
  operateEntityType: string
  operatedEntityNo: string
  operatedEntityType: string
  operatedEntityName: string
}

const noFilter = {
  sellerProductNo: '',
  timeType: '0',
  startTimeStr: '',
  endTimeStr: '',
  categoryNo: '',
  name: '',
}
export type GoodsFilter = typeof noFilter

export const goodsFields: FilterField<GoodsFilter>[] = [
  { type: 'text', name: 'sellerProductNo', label: '搜索', placeholder: '请输入商品编号' },
  {
    type: 'choice',
    name: 'timeType',
    label: '时间',
    options: { 0: '创建时间', 1: '更新时间' },
    changed: (values) => Object.assign(values, { startTimeStr: '', endTimeStr: '' }),
  },
  { type: 'range', name: 'startTimeStr', endName: 'endTimeStr', format: 'YYYY-MM-DD HH:mm:ss' },
  { type: 'slot', name: 'categoryNo', label: '商品类目' },
]

/** The goods of a seller, or those in their recycle bin. */
export function useGoodsList(inBin = false) {
  const { query, onShow } = usePage<GoodsQuery>()
  const { categoryNo = '', name = '' } = query
  const filter = ref<GoodsFilter>({ ...noFilter, categoryNo, name })
  const unfiltered = filter.value

  const { operator, sellerNo } = useOperator()
  const sellerEntityNo = sellerNo()
  const loadQuota = useQuota()
  onShow(() => loadQuota(query.entityNo ?? query.operateEntityNo ?? sellerEntityNo))

  const list = usePagedList<GoodsRow>('/sellerEntity/getSellerProductList', () => {
    const { name: _, ...conditions } = filter.value
    return {
      ...conditions,
      categoryNo: conditions.categoryNo || (inBin && filter.value !== unfiltered ? '-1' : ''),
      productType: inBin ? '1' : '0',
      sellerEntityNo,
      ...operator(),
    }
  })
  return { query, filter, list, ticks: useTicks(() => list.rows) }
}
