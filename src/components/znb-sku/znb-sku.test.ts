import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { $toast } from '@/common/tools/toast'
import { tap } from '../testing'
import type { SkuGoods } from './sku'
import ZnbSku from './znb-sku.vue'

beforeEach(() => void vi.mocked($toast).mockClear())

const goods: SkuGoods = {
  sellerProductSkuDisplayDtoList: [{ skuCatalogue: '颜色', attributeList: ['红', '蓝', '绿'] }],
  sellerProductSkuChooseDtoList: [
    { skuNo: '1', attributeList: ['红'], price: 59, stockAmount: 3 },
    { skuNo: '2', attributeList: ['蓝'], price: 59, stockAmount: 0 },
    { skuNo: '3', attributeList: ['绿'], price: 59, stockAmount: 9, openType: '1' },
  ],
}
const plain: SkuGoods = { sellerProductSkuChooseDtoList: [{ skuNo: '9', attributeList: [], stockAmount: 1 }] }

async function confirm(buying: boolean, record: SkuGoods, attributeList: string[], amount?: number) {
  const popup = mount(ZnbSku, { props: { buying } })
  popup.vm.open(record, { attributeList, amount })
  await nextTick()
  await nextTick()
  await tap(popup, '确认')
  return popup.emitted('confirm')?.[0]?.[0]
}

it.each([
  ['', '请选择颜色'],
  ['蓝', '库存不足'],
  ['绿', '暂不开放购买'],
])('does not take "%s" for buying: %s', async (value, message) => {
  expect(await confirm(true, goods, [value])).toBeUndefined()
  expect($toast).toHaveBeenCalledExactlyOnceWith(message)
})

it('hands over the chosen SKU, with no more than there is in stock', async () => {
  expect(await confirm(true, goods, ['红'], 5)).toMatchObject({
    skuNo: '1',
    attributeList: ['红'],
    amount: 3,
  })
  expect(await confirm(true, plain, [])).toMatchObject({ skuNo: '9', amount: 1 })
  expect(await confirm(false, goods, [])).toMatchObject({ skuNo: '', attributeList: [''] })
  expect(await confirm(false, goods, ['绿'])).toMatchObject({ skuNo: '3' })
})

it('lets a choice be taken back that no SKU has any more', async () => {
  const popup = mount(ZnbSku)
  const sizes = { skuCatalogue: '尺码', attributeList: ['S'] }
  const record = {
    ...goods,
    sellerProductSkuDisplayDtoList: [...goods.sellerProductSkuDisplayDtoList!, sizes],
  }
  popup.vm.open(record, { attributeList: ['红', 'S'] })
  await nextTick()
  await nextTick()
  const tiles = () => popup.findAll('.value').map((tile) => tile.attributes('disabled') === undefined)
  expect(tiles()).toEqual([true, false, false, true])
  await tap(popup, 'S')
  expect(tiles()).toEqual([true, true, true, false])
})
