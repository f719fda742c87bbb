/*
 * Drives the settings page and two pages reached by members, for the password and for closing the
 * account. The settings tests share openSetting, which prepares login state, tenant config and
 * replies before it mounts the page and emits its show event. The other two tests mount their page
 * directly. Outcomes are read from the visible rows, the toasts, the storage, the requests and the
 * stubbed router.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import SetPassword from '@/pages/packageCustomer1/mine-info/set-password.vue'
import Setting from '@/pages/packageCustomer1/mine-info/setting.vue'
import Unregister from '@/pages/packageCustomer1/mine-info/unregister.vue'
import { phone } from '@/platform/phone'
import { useAppPermissionsStore } from '@/store/modules/appPermissions'
import { useInfoStore } from '@/store/modules/info'
import { useLoggedIn } from '@/store/loggedIn'
import { standOn, startTestApp, stored } from '@/testing'

/**
 * Recorded instead of carried out, so a test can read the last target without loading that page.
 */
const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]

const user = { number: '4', customerNo: '3', nickname: '林小满', phone: '13800000000', password: 'p4ssw0rd' }

// Clears the recorded calls only; push keeps its stubbed answer for the next test.
beforeEach(() => {
  vi.clearAllMocks()
})

interface Situation {
  loggedIn?: boolean
  config?: object
  replies?: Parameters<typeof startTestApp>[0]
}
/**
 * Replies given by a test are spread last and so replace the usual ones for the same path. The
 * config travels as JSON text inside the page config, as the page has to parse it.
 */
async function openSetting({ loggedIn = true, config = {}, replies = {} }: Situation = {}) {
  const calls = startTestApp({
    '/page/config': { mdata: { type: 26, otherConfig: JSON.stringify(config) } },
    '/user/getSellerShopUserInfo': { mdata: user },
    '/customerInfo/updateBasicInfo': {},
    ...replies,
  })
  $storage.set('token', 'mine')
  $storage.set('appNo', '100001')
  useLoggedIn().loggedIn = loggedIn
  const page = standOn('/packageCustomer1/mine-info/setting')
  const wrapper = mount(Setting, { global: { mocks: { $nRouter } } })
  page.events.emit('show')
  await flushPromises()
  const labels = () => wrapper.findAll('.znb-row__label').map((label) => label.text())
  // Matches the start of the text, because a row's text runs on from its label into its value.
  const row = (label: string) => wrapper.findAll('.znb-row').find((row) => row.text().startsWith(label))!
  const updates = () => calls.filter(({ path }) => path.endsWith('updateBasicInfo')).map(({ data }) => data)
  return { wrapper, labels, row, updates }
}

it('shows nobody more than about the app', async () => {
  const { labels, wrapper } = await openSetting({ loggedIn: false })
  expect(labels()).toEqual(['关于我们'])
  expect(wrapper.text()).not.toContain('退出')
})

// The user's record carries a password, so the row is compared as a whole: label and "已设置", and
// nothing of the password itself.
it('offers payee accounts unless the tenant hides them, and tells only whether there is a password', async () => {
  const { labels, row } = await openSetting()
  expect(labels()).toContain('收款账户')
  expect(labels()).not.toContain('注销账户')
  expect(row('设置密码').text()).toBe('设置密码已设置')
  // Only the explicit 0 hides the row; the empty config above shows it.
  expect((await openSetting({ config: { showCollectionAccount: 0 } })).labels()).not.toContain('收款账户')
})

it('saves a picture only when it has been uploaded', async () => {
  vi.spyOn(phone, 'choosePictures').mockResolvedValue([new File(['x'], 'me.png')])
  // The same taps run twice, first with a refused upload and then with an accepted one, so the
  // reply alone makes the difference.
  for (const uploaded of [false, true]) {
    const answer = uploaded
      ? { mdata: { url: '/me.png', materialNo: '77' } }
      : { result: 0, message: '文件有误' }
    const { wrapper, row, updates } = await openSetting({ replies: { '/upload/userUploadFile': answer } })
    // Granted beforehand, so that the tap on the picture button can go on to the stubbed
    // choosePictures.
    useAppPermissionsStore().setPermissionsList({
      permissionType: 'camera',
      usage: 'upload',
      keyword: 'getFlag',
      value: true,
    })
    await row('头像').trigger('click')
    await tap(wrapper, '添加图片')
    await flushPromises()
    await tap(wrapper, '确定')
    await flushPromises()
    // A refused upload must lead to no update at all; otherwise the profile would point to a
    // picture that doesn't exist. The accepted one sends its number 77 with update type 0.
    expect(updates().map(({ updateType, avatarNo }) => [updateType, avatarNo])).toEqual(
      uploaded ? [[0, '77']] : [],
    )
  }
})

// No reply is set up for logging out, so everything checked here has to happen without the
// server's help.
it('logs out even when the server does not answer, and leaves nothing of the user', async () => {
  const { wrapper } = await openSetting()
  $storage.set('sellerShopNo', '200001')
  $storage.set('inviteCode', '8266')
  await tap(wrapper, '退出当前账户')
  await flushPromises()
  // The first two belong to the user and go; the numbers of app and shop stay, as the app still
  // needs them to show its home page.
  expect(['token', 'inviteCode', 'appNo', 'sellerShopNo'].map(stored)).toEqual(['', '', '100001', '200001'])
  expect([stored('userInfoForSeller'), stored('sellerUser')]).toEqual(['', ''])
  expect(useLoggedIn().loggedIn).toBe(false)
  expect(push.mock.lastCall?.[0]).toBe($nRouter.homePath)
})

it('sets a password once, proven by a code sent to the bound phone', async () => {
  // A placeholder until the password request is made, which puts its own resolve here. The request
  // then stays open until the test calls answer.
  let answer = (_: object) => {}
  const calls = startTestApp({
    '/user/getImageValidateCode': { mdata: { image: 'data:,', key: 'k' } },
    '/user/sendSmsValidateCode': {},
    '/user/editPassword': () => new Promise<object>((resolve) => (answer = resolve)),
  })
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  standOn('/packageCustomer1/mine-info/set-password')
  const wrapper = mount(SetPassword)
  await flushPromises()
  await tap(wrapper, '获取验证码')
  // Nobody's details are in the store yet, so there is no bound phone to send a code to.
  expect(lastToast()).toBe('请先绑定手机号')

  useInfoStore().setUserInfoForSeller(user)
  await tap(wrapper, '获取验证码')
  await flushPromises()
  // One entry only: the tap before the phone was known has sent nothing. Content type 1 says that
  // the code is for a password.
  expect(sent('/user/sendSmsValidateCode')).toMatchObject([{ phoneNumber: user.phone, contentType: '1' }])

  const save = () => wrapper.get('form').trigger('submit')
  await save()
  expect(lastToast()).toBe('请输入验证码')
  await wrapper.get('[placeholder=请输入验证码]').setValue('123456')
  await save()
  expect(lastToast()).toBe('请输入您所需设置的密码')
  await wrapper.get('[type=password]').setValue('abc123')
  await save()
  // Submitted again while the first request is still open. The toast asks for patience, and the
  // list below still holds a single request.
  await save()
  expect(lastToast()).toBe('请稍后重试')
  expect(sent('/user/editPassword')).toMatchObject([{ password: 'abc123', validateCode: '123456' }])
  // Lets the open request succeed; the success toast and the way home may come only after this.
  answer({})
  await flushPromises()
  expect(lastToast()).toBe('密码已修改')
  expect($nRouter.getCurrentPage()?.route).toBe('home')
})

// Confirming must not show the request as accepted, because no such request has been sent. The way
// on is a chat with the service.
it('claims no cancellation that nobody has asked for, but leads to the service', async () => {
  const calls = startTestApp({
    '/getLoginStatus': {},
    '/chat/createChatRoom': { mdata: { chatRoomNo: '9' } },
  })
  standOn('/packageCustomer1/mine-info/unregister')
  const wrapper = mount(Unregister)
  await tap(wrapper, '注销账号')
  await tap(wrapper, '确定')
  expect(wrapper.text()).not.toContain('已受理')
  await tap(wrapper, '联系客服')
  await flushPromises()
  // The last request opens the chat room, and the router is then sent to the chat page.
  expect(calls.at(-1)!.path).toBe('/chat/createChatRoom')
  expect(push.mock.lastCall?.[0]).toBe('/packageCustomer1/chat/content')
})
