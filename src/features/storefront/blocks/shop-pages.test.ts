/*
 * Draws the shop page and the shop card against canned answers and checks what reaches the screen,
 * the server and the share sheet. The sheet is a hoisted stub because vi.mock runs before ordinary
 * constants exist.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { standOn, startTestApp } from '@/testing'
import { drawBlock } from '../testing'
import ShopCard from './shop-card.vue'
import ShopShopPage from './shop-shop-page.vue'

const sheet = vi.hoisted(() => ({ open: vi.fn() }))
vi.mock('@/platform/overlay', () => ({ overlay: async () => sheet }))

it('puts three guarantees of a shop under its name, and all into the sheet', async () => {
  const rights = (...names: string[]) => names.map((name) => ({ name }))
  const supportedRights = {
    deliveryRights: rights('包邮', '次日达'),
    afterSalesRights: null,
    sevenDaysRights: rights('七天退', '急退'),
  }
  startTestApp({ '/sellerShop/getSellerShopInfo': { mdata: { name: '小集', supportedRights } } })
  standOn('pages/any')
  const block = await drawBlock(ShopShopPage, { sellerShopNo: '1' })
  // The seven-day rights come first and then the delivery ones, cut at three, so 次日达 is left out
  // here; the opened list holds all four with delivery first. The null group adds nothing.
  expect(block.findAll('.shop__rights button').map((right) => right.text())).toEqual([
    '七天退 >',
    '急退 >',
    '包邮 >',
  ])
  await tap(block, '包邮 >')
  await flushPromises()
  expect(block.findAll('dt').map((right) => right.text())).toEqual(['包邮', '次日达', '七天退', '急退'])
})

it('shares a card by itself only when its owner has opened it from the list', async () => {
  const calls = startTestApp({ '/businessCard/info': ({ data }) => ({ mdata: { ...data, name: '小满' } }) })
  standOn('pages/any')
  await drawBlock(ShopCard, { sellerShopNo: '1' })
  expect(sheet.open).not.toHaveBeenCalled()
  await drawBlock(ShopCard, { sellerShopNo: '1' }, { cardNo: '2', isList: '1' })
  // Without a cardNo the request carries the shop's number, with one it carries the card's.
  expect(calls.map(({ data }) => data.number)).toEqual(['1', '2'])
  expect(sheet.open).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ title: '小满电子名片，请惠存', query: { cardNo: '2' }, disabledList: ['4'] }),
  )
})
