/*
 * Opens the share sheet on a page and checks the ways it offers and what each one hands on. A
 * share is put together from the address of the page, the page's own `share` answer and the record
 * given to `open`, to which the tenant number and the invite code are added. Because the invite
 * code is loaded during opening, several checks are retried until the share has arrived.
 */
import { tap } from '../testing'
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { topPage } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { useToolStore } from '@/store/modules/tool'
import { useInfoStore } from '@/store/modules/info'
import { standOn, startTestApp } from '@/testing'
import ShopShare from './shop-share.vue'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const weChatShare = vi.fn(async () => {})
const copied = vi.fn(async () => {})
usePhone({ weChatShare, copy: copied, isInstalled: async () => true })

function sheetOn(address: string) {
  startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': { mdata: { inviteCode: 'C' } }, // comes while the sheet opens
  })
  useToolStore().setDomainFunc('https://m.example/mweb/')
  useInfoStore().setAppNo('7')
  standOn(address)
  return mount(ShopShare)
}

type Sheet = ReturnType<typeof sheetOn>
const offered = async (sheet: Sheet) => {
  await sheet.vm.$nextTick()
  return sheet.findAll('li').map((item) => item.text())
}

// `lastCall` is read in many tests and must not come from an earlier one; the stubs themselves
// stay.
beforeEach(() => void vi.clearAllMocks())

it('makes a link that opens the same page for others, with any text in it', async () => {
  const sheet = sheetOn('/goods/detail?appNo=1&word=%E8%8C%B6%26%E6%B0%B4')
  await sheet.vm.open({ query: { cardNo: 5 } })
  await sheet.vm.$nextTick()
  await tap(sheet, '复制链接')
  // appNo=1 gives way to the sharer's 7 in its old place. The word is encoded again, so its &
  // stays inside the value, and the invite code and the opener's cardNo follow at the end.
  const link =
    'https://m.example/mweb/goods/detail?appNo=7&word=%E8%8C%B6%26%E6%B0%B4&sourceInviteCode=C&cardNo=5'
  expect(copied).toHaveBeenCalledWith(link)
  expect(useToolStore().shareUrl).toBe(link)
})

it('lets the page say how it wants to be shared, unless the opener knows better', async () => {
  const sheet = sheetOn('/tab?scene=1')
  // The path of the page replaces the address, so scene=1 does not reach the link; its query joins
  // the no=2 already in the path.
  topPage()!.share = () => ({ title: '来看', imageUrl: 'p.png', path: '/live?no=2', query: { of: 'me' } })
  const href = 'https://m.example/mweb/live?no=2&of=me&appNo=7&sourceInviteCode=C'
  const share = async (way: string) => {
    await sheet.vm.$nextTick()
    await tap(sheet, way)
    return weChatShare.mock.lastCall
  }
  // Only the texts for moments are set here, so a share to a chat keeps the page's title 来看. In
  // the second opening the opener's 快看 wins, while link and picture still come from the page.
  await sheet.vm.open({ weChatFriendCircleDataType: 1, weChatFriendCircleTitle: '好看' }, 'shareTarget')
  const page = { type: 'page', href, title: '来看', imageUrl: 'p.png' }
  await vi.waitFor(async () => expect(await share(chat)).toEqual([{ scene: 'chat', ...page }]))
  await sheet.vm.open({ title: '快看' })
  await vi.waitFor(async () =>
    expect(await share(chat)).toEqual([
      { scene: 'chat', ...page, title: '快看', summary: expect.any(String) },
    ]),
  )
})

/**
 * These must stand above the tables that follow, which are read while the module loads. The test
 * above can use `chat` because its body runs later.
 */
const chat = '微信好友'
const moments = '朋友圈'
it.each([
  [{ imgList: ['a.png'] }, [chat, moments, '复制链接', '分享图片']],
  [{ imgList: [] }, [chat, moments, '复制链接']],
  [{ imgList: ['a.png'], disabledList: ['1', '2'] }, ['复制链接', '分享图片']],
])('offers for %j %j', async (record, ways) => {
  const sheet = sheetOn('/a')
  await sheet.vm.open(record)
  expect(await offered(sheet)).toEqual(ways)
})

it('shares a finished picture, and nothing that was set for the share before', async () => {
  const sheet = sheetOn('/a')
  await sheet.vm.open({ title: '茶', imgList: ['a.png'] })
  // The second opening brings no imgList, so the picture way goes, and so does copying a link; the
  // title 茶 of the first must not return.
  await sheet.vm.open({ imageUrl: 'blob:1' }, 'shareImg')
  expect(await offered(sheet)).toEqual([chat, moments])
  await tap(sheet, moments)
  await vi.waitFor(() =>
    expect(weChatShare.mock.lastCall).toEqual([{ scene: 'moments', type: 'picture', imageUrl: 'blob:1' }]),
  )
})

it.each([
  ['chat', chat, { title: '好茶' }],
  ['moments', moments, {}],
])('takes for %s what the share block sets itself', async (scene, way, own) => {
  // Each scene has its own switch: '1' lets the chat title 好茶 through, '0' keeps 不用 out of
  // moments, which then carry no title.
  const sheet = sheetOn('/a')
  const texts = { weChatFriendTitle: '好茶', weChatFriendCircleTitle: '不用' }
  await sheet.vm.open({ ...texts, weChatFriendDataType: '1', weChatFriendCircleDataType: '0' }, 'shareTarget')
  expect(await offered(sheet)).toEqual([chat, moments, '复制链接'])
  await tap(sheet, way)
  const href = 'https://m.example/mweb/a?appNo=7&sourceInviteCode=C'
  await vi.waitFor(() => expect(weChatShare.mock.lastCall).toEqual([{ scene, type: 'page', href, ...own }]))
})

it('hands the poster page everything it needs', async () => {
  const sheet = sheetOn('/goods/detail?id=9')
  await sheet.vm.open({ imgList: ['a.png'], copywriting2: '龙井' })
  await sheet.vm.$nextTick()
  await tap(sheet, '分享图片')
  // The opener gave neither imgTitle nor copywriting5, so the sheet fills them in. The route goes
  // without its leading slash, and its parameters include the tenant and the invite code.
  expect(push).toHaveBeenCalledWith(
    'packageCustomer1/share/share-image',
    expect.objectContaining({
      imgTitle: 'Velantra',
      imgList: ['a.png'],
      copywriting2: '龙井',
      copywriting5: '长按识别二维码查看详情>>',
      currentRouter: 'goods/detail',
      currentParams: { id: '9', appNo: '7', sourceInviteCode: 'C' },
    }),
  )
})
