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
    '/product/searchSellerShopProduct': { ldata: [goods, { ...goods, sellerProductNo: '2' }] },
  })
  standOn('packageCustomer1/search/index?searchValue=茶')
  const page = mount(SearchPage)
  for (const name of ['综合', '价格', '价格', '按规格显示']) await tap(page, name)
  await page.get('input').setValue('')
  await tap(page, '搜索')
  await flushPromises()

  const asked = calls.map(({ data }) =>
    [data.keyword, data.sortType, data.direction, data.showStyle].join('/'),
  )
  expect(asked).toEqual(['茶/0/1/0', '茶/2/0/0', '茶/2/1/0', '茶/2/1/1', '/2/1/1'])

  for (const card of page.findAll('article')) await card.trigger('click')
  expect(push.mock.calls.map(([, query]) => query)).toEqual([
    { productNo: '1', skuNo: 's' },
    { productNo: '2', skuNo: 's' },
  ])
})
