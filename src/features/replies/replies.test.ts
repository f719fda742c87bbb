import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import OlderPage from '@/pages/packageManager1/publicAccount/auto-reply/auto-response.vue'
import RepliesPage from '@/pages/packageManager1/publicAccount/auto-reply/index.vue'
import { bringUpToDate, topPage } from '@/platform/pages'
import { standOn, startTestApp } from '@/testing'
import type { OlderReplies, Replies } from './reply'

const SCAN = 'replyMsgListAfterScanQRCode'
const LIST = encodeURIComponent(JSON.stringify({ [SCAN]: { defaultShowType: 'list' } }))

/** `confirm` taps the button of the page, and resolves with what its opener gets. */
async function openPart<Part>(page: Component, part: Part, query = '') {
  const counted = { mdata: { remainingCount: 580 } }
  startTestApp({ '/weChatAccount/getPublicReplySmartTextRemainCount': counted })
  vi.mocked($toast).mockClear()
  const opener = standOn('/edit')
  Object.assign(standOn(`/part?${query}`).kept, { part, pickFor: { name: 'part' } })
  const wrapper = mount(page)
  await flushPromises()
  async function confirm() {
    await wrapper.find('form').trigger('submit')
    await flushPromises()
    await new Promise((resolve) => setTimeout(resolve, 10))
    return (opener.kept['choice part'] as { choice: Part } | undefined)?.choice
  }
  return { page: wrapper, confirm }
}
const openReply = (page: VueWrapper, index = 0) => page.findAll('article')[index]!.trigger('click')

const kept = { number: '7', status: '1', keywords: [], delayTime: 0, ofTheServer: 'stays' }
const content = {
  textContent: '',
  smartTextMsgList: [],
  graphicTextMessageList: [],
  mediaUrl: '',
  mediaId: '',
}
const card = {
  title: '新品',
  description: '第一窑',
  type: '2',
  webLink: 'https://a.example/',
  accessHandleModeNo: '1',
}
it.each([
  ['a text', { ...content, type: '0', textContent: '你好\n欢迎' }],
  ['a delayed one', { ...content, type: 0, textContent: '你好', delayTime: '0' }],
  [
    'a smart text',
    {
      ...content,
      type: '1',
      smartTextMsgList: [
        { type: '10', content: '看看' },
        { type: 2, content: '这里', webLink: 'https://a.example/', accessHandleModeNo: '1' },
      ],
    },
  ],
  ['a card', { ...content, type: '2', graphicTextMessageList: [card] }],
  ['a picture', { ...content, type: '3', mediaUrl: '/a.png', mediaId: 'm1' }],
])('opens and saves %s as it was', async (_, reply) => {
  const replies = { [SCAN]: [{ ...kept, ...reply }] } as Replies
  const query = `needShowReplyTypeValueList=${SCAN}&replyTypeOption=${LIST}`
  const { page, confirm } = await openPart(RepliesPage, replies, query)
  await openReply(page)
  expect(await confirm()).toBeUndefined() // back in the list
  expect(await confirm()).toEqual(replies)
})

it('puts a new reply to keywords first, once it can be sent', async () => {
  const known = { ...kept, ...content, type: '0', textContent: '旧', keywords: ['旧'] }
  const { page, confirm } = await openPart<Replies>(
    RepliesPage,
    { replyMsgListAfterKeywords: [known] },
    'needShowReplyTypeValueList=replyMsgListAfterKeywords',
  )
  const refusal = async () => {
    await confirm()
    return vi.mocked($toast).mock.lastCall?.[0]
  }
  await tap(page, '新增关键词')
  expect(await refusal()).toBe('请输入关键词')
  await tap(page, '新增关键词')
  expect(await refusal()).toBe('请输入正确的关键词')
  await page.find('[aria-label=关键词]').setValue('新品')
  await tap(page, '延迟回复')
  expect(await refusal()).toBe('请输入回复时间')
  await page.find('[aria-label=延迟时间]').setValue('172801')
  expect(await refusal()).toBe('最多不超过48小时')
  await page.find('[aria-label=延迟时间]').setValue('172800')
  expect(await refusal()).toBe('请输入内容')
  await tap(page, '视频')
  expect(await refusal()).toBe('选择的类型暂不支持')
  await tap(page, '文字')
  await page.find('textarea').setValue('到了')
  await confirm()
  expect(await confirm()).toEqual({
    replyMsgListAfterKeywords: [
      expect.objectContaining({ keywords: ['新品'], delayTime: '172800', textContent: '到了' }),
      known,
    ],
  })
})

it('has an open reply to lose, but not one that is only looked at', async () => {
  const part = { [SCAN]: [{ ...kept, ...content, type: '0', textContent: '旧' }] }
  const { page } = await openPart<Replies>(RepliesPage, part)
  expect(topPage()!.hasUnsaved!()).toBe(false)
  await page.get('textarea').setValue('新')
  expect(topPage()!.hasUnsaved!()).toBe(true)
})

it('leads from a message to pages of the web only', async () => {
  const part = { [SCAN]: [{ ...kept, ...content, type: '1' }] }
  const { page, confirm } = await openPart<Replies>(RepliesPage, part)
  await tap(page, '新增内容')
  await flushPromises()
  await tap(page, '链接文字')
  await tap(page, '确定')
  await flushPromises()
  await page.find('[aria-label=显示文字]').setValue('看看')
  await page.find('[aria-label=链接]').setValue('javascript:alert(1)')
  await tap(page, '确定')
  expect($toast).toHaveBeenLastCalledWith('链接不是正确的网址')
  const link = page.find('[aria-label=链接]')
  await link.setValue(' https://a.example/\n')
  await link.trigger('change')
  await tap(page, '确定')
  await flushPromises()
  expect(page.text()).toContain('剩余580个字')
  expect((await confirm())![SCAN]![0]!.smartTextMsgList).toEqual([
    expect.objectContaining({ type: '2', content: '看看', webLink: 'https://a.example/' }),
  ])
})

it('changes one of the older replies, and the link of the code with it', async () => {
  const older = { status: 1, eventType: 0, replyMessageType: '0', textContent: '欢迎' }
  const segments = [
    { type: '2', content: '点击打开', webLink: 'https://old.example/', accessHandleModeNo: '5' },
  ]
  const scan = { ...older, eventType: 1, replyMessageType: '1', smartTextMsgList: segments }
  const { confirm } = await openPart<OlderReplies>(
    OlderPage,
    { replyAfterScanQRCode: scan, replyAfterSubscribe: older },
    `type=openLinkWithWechat&url=${encodeURIComponent('https://new.example/')}`,
  )
  expect(await confirm()).toEqual({
    replyAfterSubscribe: older,
    replyAfterScanQRCode: {
      status: 1,
      eventType: 1,
      replyMessageType: '1',
      graphicTextMessageList: [],
      smartTextMsgList: [{ ...segments[0], webLink: 'https://new.example/' }],
    },
  })
})

it('leads new followers where their own reply says', async () => {
  const smartTextMsgList = [{ type: '2', content: '看看', webLink: 'https://own.example/' }]
  const reply = {
    status: 1,
    eventType: 0,
    replyMessageType: '1',
    smartTextMsgList,
    graphicTextMessageList: [],
  }
  const query = 'type=openLinkWithWechat&url=https%3A%2F%2Fa.example'
  const { page, confirm } = await openPart<OlderReplies>(OlderPage, { replyAfterSubscribe: reply }, query)
  await page.findAll('.van-tab')[1]!.trigger('click')
  await flushPromises()
  expect(await confirm()).toEqual({ replyAfterSubscribe: reply })
})

it('leads followers of an account where its reply says, whatever the address does', async () => {
  const smartTextMsgList = [{ type: '2', content: '看看', webLink: 'https://own.example/' }]
  const stored = { status: 1, eventType: 1, replyMessageType: '1', smartTextMsgList }
  const calls = startTestApp({
    '/weChatAccount/getPublicAccountReplyMessageDetail': { mdata: { replyAfterScanQRCode: stored } },
    '/weChatAccount/updatePublicAccountReplyMessage': {},
  })
  standOn('/older?publicAccountNo=7&type=openLinkWithWechat&url=https%3A%2F%2Fa.example')
  const page = mount(OlderPage)
  await flushPromises()
  await page.get('form').trigger('submit')
  await flushPromises()
  const saved = calls.find(({ path }) => path.includes('update'))?.data
  expect(saved?.autoReplyDtoList).toMatchObject([{ smartTextMsgList }])
})

it('asks for search words only where an app is to be searched for', async () => {
  const app = { type: '11', content: '打开', appName: '小集', buttonText: '打开' }
  const part = { [SCAN]: [{ ...kept, ...content, type: '1', smartTextMsgList: [app] }] }
  const { page, confirm } = await openPart<Replies>(RepliesPage, part)
  await page.get('.segment button').trigger('click')
  await flushPromises()
  await page.get('[aria-label=APP名称]').setValue('茶室')
  await tap(page, '确定')
  expect((await confirm())![SCAN]![0]!.smartTextMsgList).toEqual([{ ...app, appName: '茶室' }])
})

const PATH = '/weChatAccount'
const REFUSED = { result: 0, message: '稍后再试' }

it('keeps the replies of an account on screen until the server has taken them', async () => {
  const answers = { save: REFUSED as object }
  const stored = { [SCAN]: [{ ...kept, ...content, type: '0', textContent: '旧' }] }
  const calls = startTestApp({
    [`${PATH}/getPublicAccountReplyMessageDetail`]: { mdata: stored },
    [`${PATH}/updatePublicAccountReplyMessage`]: () => answers.save,
  })
  standOn('/account')
  const own = standOn('/replies?publicAccountNo=7')
  const page = mount(RepliesPage)
  await flushPromises()
  await page.get('textarea').setValue('新')
  const submit = async () => {
    await page.get('form').trigger('submit')
    await flushPromises()
  }
  await submit()
  expect([topPage(), page.get('textarea').element.value]).toEqual([own, '新'])
  answers.save = {}
  await submit()
  await vi.waitFor(() => expect(topPage()).not.toBe(own))
  expect(calls.filter(({ path }) => path.includes('update')).map(({ data }) => data.replyMsgConfig)).toEqual(
    [1, 2].map(() => ({
      [SCAN]: [{ ...stored[SCAN]![0], textContent: '新' }],
      replyMsgListAfterSubscribe: null,
      replyMsgListAfterKeywords: null,
    })),
  )
})

it('saves a reply beside what somebody else has made of the others', async () => {
  const text = (textContent: string) => [{ ...kept, ...content, type: '0', textContent }]
  const opened = { [SCAN]: text('旧') }
  const now = { ...opened, replyMsgListAfterKeywords: text('别人的') }
  const answers = [opened]
  const calls = startTestApp({
    [`${PATH}/getPublicAccountReplyMessageDetail`]: () => ({ mdata: answers.pop() ?? now }),
    [`${PATH}/updatePublicAccountReplyMessage`]: {},
  })
  // A link can't hide them.
  standOn(`/replies?publicAccountNo=7&needShowReplyTypeValueList=${SCAN}`)
  const page = mount(RepliesPage)
  await flushPromises()
  await page.get('textarea').setValue('新')
  await page.get('form').trigger('submit')
  await flushPromises()
  const saved = calls.find(({ path }) => path.includes('update'))?.data
  expect(saved?.replyMsgConfig).toMatchObject({ ...now, [SCAN]: text('新') })
})

it('changes the reply that was opened, though its picture is signed anew meanwhile', async () => {
  const calls = startTestApp({
    [`${PATH}/getPublicAccountReplyMessageDetail`]: () => {
      const graphicTextMessageList = [{ ...card, imgUrl: `https://a.example/1.jpg?sign=${calls.length}` }]
      return { mdata: { [SCAN]: [{ ...kept, ...content, type: '2', graphicTextMessageList }] } }
    },
    [`${PATH}/updatePublicAccountReplyMessage`]: {},
  })
  standOn('/replies?publicAccountNo=7')
  const page = mount(RepliesPage)
  await flushPromises()
  await tap(page, '延迟回复')
  await page.find('[aria-label=延迟时间]').setValue('5')
  await bringUpToDate(topPage()!)
  await page.get('form').trigger('submit')
  await flushPromises()
  const saved = calls.find(({ path }) => path.includes('update'))!.data.replyMsgConfig as Replies
  expect(saved[SCAN]!.map(({ delayTime }) => delayTime)).toEqual(['5'])
})

it('shows what somebody else has made of the same reply', async () => {
  let textContent = '旧'
  startTestApp({
    [`${PATH}/getPublicAccountReplyMessageDetail`]: () => ({
      mdata: { [SCAN]: [{ ...kept, ...content, type: '0', textContent }] },
    }),
  })
  standOn('/replies?publicAccountNo=7')
  const page = mount(RepliesPage)
  await flushPromises()
  await page.get('textarea').setValue('新')
  textContent = '别人的'
  await page.get('form').trigger('submit')
  await flushPromises()
  for (const text of ['别人的', '新']) {
    await tap(page, '查看另一份')
    expect(page.get('textarea').element.value).toBe(text)
  }
})

it.each([
  ['an account without replies gets one', { mdata: {} }, 1],
  ['nothing is saved over replies that have not come', {}, 0],
])('%s', async (_, answer, saves) => {
  const calls = startTestApp({
    [`${PATH}/getPublicAccountReplyMessageDetail`]: answer,
    [`${PATH}/updatePublicAccountReplyMessage`]: {},
  })
  standOn('/replies?publicAccountNo=7')
  const page = mount(RepliesPage)
  await flushPromises()
  if (saves) await page.get('textarea').setValue('你好')
  await page.find('form').trigger('submit')
  await flushPromises()
  expect(calls.filter(({ path }) => path.includes('update'))).toHaveLength(saves)
})

it('marks the tab whose reply is on screen, also when the user stays with what is written', async () => {
  const older = { status: 1, eventType: 0, replyMessageType: '0', textContent: '欢迎' }
  const replies = { replyAfterScanQRCode: { ...older, eventType: 1 }, replyAfterSubscribe: older }
  const { page, confirm } = await openPart<OlderReplies>(OlderPage, replies)
  document.dispatchEvent(new Event('pointerdown'))
  await page.get('textarea').setValue('你好')
  const turn = async (leaves: boolean) => {
    vi.mocked($toast.ask).mockResolvedValueOnce(leaves)
    await page.findAll('.van-tab')[1]!.trigger('click')
    await flushPromises()
    return [page.get('.van-tab--active').text(), page.get('textarea').element.value]
  }
  expect(await turn(false)).toEqual(['扫码后回复', '你好'])
  expect(await turn(true)).toEqual(['关注后回复', '欢迎'])
  await page.get('textarea').setValue('再见')
  expect(await confirm()).toMatchObject({ ...replies, replyAfterSubscribe: { textContent: '再见' } })
})
