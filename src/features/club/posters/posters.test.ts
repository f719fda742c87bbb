/*
 * Mounts the three poster pages against a stubbed server and checks what they draw, which link the
 * code carries and what is handed on for sharing. `open` prepares store, address and replies
 * before mounting; afterwards the tests read the elements from the last call of the mocked
 * `drawPoster`, since no real picture is made.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi, type Mock } from 'vitest'
import type { Component } from 'vue'
import { drawPoster } from '@/common/poster'
import { $toast } from '@/common/tools/toast'
import { tap, withOverlays } from '@/components/testing'
import { skip } from '@/features/jump/skip'
import InvitationPage from '@/pages/packageCustomer1/customer/Invitation/share-poster.vue'
import PostPage from '@/pages/packageCustomer1/customer/popularityApply/share-live.vue'
import MemberPage from '@/pages/packageCustomer3/meet/person/share-invite.vue'
import { useInfoStore } from '@/store/modules/info'
import { standOn, startTestApp } from '@/testing'

vi.mock('@/common/poster', () => ({ drawPoster: vi.fn(async () => new Blob(['poster'])) }))
vi.mock('@/features/jump/skip', () => ({ skip: vi.fn() }))

const album = {
  templateType: '68',
  configTargetList: [{ name: '保存', rewriteName: '存到相册', targetType: 211 }],
}

async function open(page: Component, path: string, mdata: object, popupConfigs: object[] = [album]) {
  const calls = startTestApp({
    [path]: { mdata },
    '/page/config': { mdata: { popupConfigs } },
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
  })
  const info = useInfoStore()
  // The app number and the invite code have to be in the store before mounting, as they end up in
  // the links: `appNo=7` and `sourceInviteCode=ABC`.
  info.setAppNo('7')
  vi.spyOn(info, 'customerKnown').mockResolvedValue()
  info.setUserInfoForSeller({ inviteCode: 'ABC' })
  // Calls from earlier tests would otherwise count in `toHaveBeenCalledOnce`.
  vi.mocked(drawPoster).mockClear()
  // One address serves all three pages; its N1 comes back as `number` or as `contentNo`, and the
  // member's page needs none.
  standOn('/packageCustomer1/customer/Invitation/share-poster?number=N1')
  const shown = mount(withOverlays(page))
  await flushPromises()
  await flushPromises()
  return { shown, calls }
}

/**
 * Throws when no poster was drawn, because there is then no last call.
 */
const drawn = () => (drawPoster as Mock<typeof drawPoster>).mock.lastCall![0].elements
const codeOf = () => drawn().find((element) => element.type === 'qrCode')!.content

it.each([
  [
    InvitationPage,
    '/inviteAppointment/shareInviteInfo',
    { number: 'N1' },
    'packageCustomer1/customer/Invitation/detail?number=N1&sourceInviteCode=ABC',
    { number: 'N1', title: '快来和TA一起 美食 酒吧' },
  ],
  [
    PostPage,
    '/vostrelPopularity/share',
    { contentNo: 'N1' },
    'shopPages/home/fourth?livenumber=C5&sourceInviteCode=ABC',
    { title: '秀人气，赢iPhone' },
  ],
  [
    MemberPage,
    '/customerInfo/shareInfo',
    {},
    'shopPages/home/first?sourceInviteCode=ABC',
    { title: '来坐坐', path: 'shopPages/home/first?appNo=7&sourceInviteCode=ABC' },
  ],
])('sends the drawn poster, with the link that its code has: %#', async (page, path, asked, link, item) => {
  // One record for all three pages: `titlePhrase` becomes the member's title, `imgUrl` lets the
  // post have a poster at all, and `customerNo` becomes `livenumber=C5`.
  const mdata = { title: '林小满', titlePhrase: '来坐坐', imgUrl: '/a.png', customerNo: 'C5' }
  const { shown, calls } = await open(page, path, mdata)
  expect(calls.find((call) => call.path === path)!.data).toMatchObject(asked)
  expect(codeOf()).toBe(`${location.origin}/mweb/${link}`)

  await tap(shown, '存到相册')
  expect(skip).toHaveBeenLastCalledWith(album.configTargetList[0], {
    shareInfo: expect.objectContaining({
      ...item,
      savePhoto: expect.stringContaining('blob:'),
      writing: codeOf(),
      shareUrl: codeOf(),
    }),
  })
  // Saving uses the poster already drawn rather than drawing it again.
  expect(drawPoster).toHaveBeenCalledOnce()
})

it('leaves nothing but the poster on screen where the user takes the picture', async () => {
  const { shown } = await open(MemberPage, '/customerInfo/shareInfo', {
    cacheImg: 'screenshot',
    nickName: 'A',
  })
  expect($toast).toHaveBeenLastCalledWith('请截屏并保存邀请图。>>>>>>点击任意位置返回...', 1500)
  expect(shown.text()).not.toContain('分享')
  // A tap on the stage brings the buttons back.
  await shown.find('.stage').trigger('click')
  expect(shown.text()).toContain('分享邀请图')
})

it('offers the usual ways where the tenant has set none, but only when asked', async () => {
  const { shown } = await open(MemberPage, '/customerInfo/shareInfo', { nickName: 'A' }, [])
  expect(shown.text()).not.toContain('分享到')
  await tap(shown, '分享邀请图')
  await vi.waitFor(() => expect(shown.text()).toContain('保存图片'))
})
