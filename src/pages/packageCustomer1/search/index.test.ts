import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { tap } from '@/components/testing'
import { standOn, startTestApp } from '@/testing'
import SearchPage from './index.vue'

it('searches the goods of the shop and opens them', async () => {
  const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
  const goods = { number: '1', skuNo: 's' }
  const calls = startTestApp({
    '/sellerShop/getDefaultSellerShopInfo': { mdata: { number: '6' } },
    '/sellerShop/getSellerShopInfo': { mdata: { number: '6', sellerEntityNo: '3' } },
    '/product/searchSellerShopProduct': { ldata: [goods, { ...goods, sellerProductNo: '2' }] },
  })
  standOn('packageCustomer1/search/index?searchValue=茶')
  const page = mount(SearchPage)
  for (const name of ['综合', '价格', '价格', '按规格显示']) await tap(page, name)
  await page.get('input').setValue('')
  await tap(page, '搜索')
  await flushPromises()

  const asked = calls
    .filter(({ path }) => path.startsWith('/product'))
    .map(({ data }) =>
      [
        data.sellerShopNo,
        data.sellerEntityNo,
        data.keyword,
        data.sortType,
        data.direction,
        data.showStyle,
      ].join('/'),
    )
  const inShop = ['茶/0/1/0', '茶/2/0/0', '茶/2/1/0', '茶/2/1/1', '/2/1/1'].map((query) => `6/3/${query}`)
  expect(asked).toEqual(inShop)

  for (const card of page.findAll('article')) await card.trigger('click')
  expect(push.mock.calls.map(([, query]) => query)).toEqual([
    { productNo: '1', skuNo: 's' },
    { productNo: '2', skuNo: 's' },
  ])
})
