/*
 * Plays a chat server with a single room and checks that the chat page shows and sends each
 * message exactly once, even when answers are late, refused or lost. `said` is the server's store:
 * the answers for history, for news and for sending all work on it, and `send` decides how a
 * sending ends. Timers are fake, so a test moves the page's polling forward itself. The last two
 * tests bring their own answers, for inviting members and for writing the notice.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import Notice from '@/pages/packageCustomer1/chat/notice.vue'
import { endSession } from '@/store/session'
import { standOn, startTestApp, type SentCall } from '@/testing'
import ChatRoom from './ChatRoom.vue'
import MemberPicker from './MemberPicker.vue'
import type { Message } from './talk'

/** A server with one room; what is said there gets the next number. */
let said: Message[]
let calls: SentCall[]
/**
 * Called after the message has been stored. A test that replaces it chooses what the sender hears;
 * to refuse a message, it must also take it out of `said` again.
 */
let send: () => Response | object | Promise<object>
/**
 * The number follows from the length: the first message is '100', the second '101'. After a `pop`
 * the same number is given out again.
 */
const say = (content: string, own = false, timeStamp = Date.now()) =>
  said.push({ idStr: String(100 + said.length), content, ownerFlag: own, timeStamp })
/**
 * Gives -1 for an unknown or absent number, so that `at(...) + 1` starts the news from the very
 * first message.
 */
const at = (number: unknown) => said.findIndex(({ idStr }) => idStr === number)

beforeEach(() => {
  vi.useFakeTimers()
  said = []
  send = () => ({})
  // Both lists come newest first, as `reverse` shows. History ends just before `endId`, or at the
  // latest message without one; news begins just after `beginId`. Each gives at most `size`
  // messages.
  calls = startTestApp({
    '/chat/getHistoryChatMessageList': ({ data }) => ({
      ldata: (data.endId ? said.slice(0, at(data.endId)) : said).slice(-data.size!).reverse(),
    }),
    '/chat/getNewestChatMessageList': ({ data }) => ({
      ldata: said.slice(at(data.beginId) + 1, at(data.beginId) + 1 + Number(data.size)).reverse(),
    }),
    '/chat/sendChatMessage': ({ data }) => {
      const [message] = data.chatMessageBaseDtoList as Message[]
      say(message!.content!, true)
      return send()
    },
    '/chat/getChatSessionDetails': { mdata: { detail: { name: '茶会' } } },
    '/chat/getLoginUserChatRoom': {},
  })
})
afterEach(() => void vi.useRealTimers())

const texts = (page: VueWrapper) => page.findAll('li p').map((text) => text.text())
const sent = () => calls.filter(({ path }) => path === '/chat/sendChatMessage').length

/**
 * Mounts a fresh page on each call. Entering the same room twice therefore shows what was kept
 * outside the component.
 */
async function enter(chatRoomNo: string) {
  standOn(`/packageCustomer1/chat/content?chatRoomNo=${chatRoomNo}&entityType=7&entityNo=1`)
  const page = mount(ChatRoom)
  await flushPromises()
  return page
}
async function write(page: VueWrapper, text: string) {
  await page.get('textarea').setValue(text)
  await page.get('form').trigger('submit')
  await flushPromises()
}

it('shows each message once and in order, however the answers come', async () => {
  // Twelve messages with a page of ten: the first two are missing until older ones are asked for,
  // hence `slice(2)`.
  for (let number = 1; number <= 12; number++) say(`第${number}句`, false, number)
  const page = await enter('1')
  expect(texts(page)).toEqual(said.slice(2).map(({ content }) => content))
  await tap(page, '查看更多消息')
  // Said right after the older messages were loaded, so both ends of the list grow in one test.
  say('新的一句')
  say('又一句')
  await vi.advanceTimersByTimeAsync(2100)
  expect(texts(page)).toEqual(said.map(({ content }) => content))
  // The own message is on the page at once and comes again with the news; it may be shown only
  // once.
  await write(page, '收到')
  await vi.advanceTimersByTimeAsync(5000)
  expect(texts(page).slice(-2)).toEqual(['又一句', '收到'])
})

it('keeps what could not be sent, and sends nothing twice when only the answer was lost', async () => {
  const page = await enter('2')
  // A refusal: the message is taken back out of the store, so the retry really has to send it, as
  // the second call.
  send = () => {
    said.pop()
    return { result: 0, message: '太快了' }
  }
  await write(page, '在吗')
  expect(page.text()).toContain('未发出')
  send = () => ({})
  await tap(page, '未发出，点击重发')
  await flushPromises()
  expect([texts(page), sent()]).toEqual([['在吗'], 2])

  // The opposite case: the server has stored the message, but the answer is an error. Tapping
  // again must find it there and not send it, so the count stays at 3: two calls for the first
  // message, one for this.
  send = () => new Response('', { status: 502 })
  await write(page, '好的')
  expect(texts(page)).toEqual(['在吗', '好的'])
  await tap(page, '未发出，点击重发')
  await flushPromises()
  expect([texts(page), sent()]).toEqual([['在吗', '好的'], 3])
  expect(page.text()).not.toContain('未发出')
})

it('sends several messages as soon as the one before is accepted, and each tap once', async () => {
  const page = await enter('3')
  // Holds the answers back, to be released one by one. As the next message waits for the one
  // before, there is just one to `pop` each time.
  const answers: (() => void)[] = []
  send = () => new Promise((resolve) => answers.push(() => resolve({})))
  for (const text of ['一', '二', '三']) await write(page, text)
  // The field is already empty, so this adds nothing: the counts below still end at 3.
  await page.get('form').trigger('submit') // the second half of a double tap
  for (const count of [1, 2, 3]) {
    expect(sent()).toBe(count)
    answers.pop()!()
    await flushPromises()
  }
  await vi.advanceTimersByTimeAsync(2000)
  expect(texts(page)).toEqual(['一', '二', '三'])
  expect($toast).not.toHaveBeenCalled()
})

it('keeps what was not sent until it is, but not for the next user', async () => {
  const refuse = () => {
    said.pop()
    return { result: 0, message: '太快了' }
  }
  // An older message with the same text, already on the server. The unsent one must not be taken
  // for it, so two are expected.
  say('在吗', true)
  send = refuse
  await write(await enter('4'), '在吗')
  expect(texts(await enter('4'))).toEqual(['在吗', '在吗'])
  expect(JSON.stringify(localStorage)).toContain('在吗')
  // Ending the session has to clear the unsent messages from the page's memory and from
  // `localStorage`, or the next user would see them.
  endSession()
  expect(texts(await enter('4'))).toEqual(['在吗'])
  expect(JSON.stringify(localStorage)).not.toContain('在吗')
})

it('invites whom a search has found beside those chosen before, and nobody who is there already', async () => {
  const people = [
    { entityNo: '1', nickName: '林小满', inRoomFlag: 1 },
    { entityNo: '2', nickName: '沈清禾' },
    { entityNo: '3', nickName: '周牧之' },
  ]
  // Replaces the server of `beforeEach`, and `calls` with it, so that the checks read the right
  // record.
  calls = startTestApp({
    '/chat/getUserEntityAndBusinessEntity': ({ data }) => ({
      ldata: people.filter(({ nickName }) => nickName.includes(String(data.condition))),
    }),
    '/chat/getChatSessionDetails': {},
    '/chat/addChatMember': { mdata: { chatRoomNo: '9' } },
  })
  standOn('/packageManager1/chat/add-member?chatRoomNo=9&entityType=2&entityNo=-1')
  const page = mount(MemberPicker, { props: { isConsole: true } })
  await flushPromises()
  const choose = (name: string) =>
    page
      .findAll('[role=checkbox]')
      .find((row) => row.text() === name)!
      .trigger('click')
  // Is in the room already, so the tap must have no effect: the request below lists only 2 and 3.
  await choose('林小满')
  await choose('沈清禾')
  // The search takes 沈清禾 off the list, but the choice made before has to last.
  await page.get('input').setValue('周')
  await page.get('[role=search]').trigger('submit')
  await flushPromises()
  await choose('周牧之')
  await tap(page, '创建聊天')
  await flushPromises()
  // The room's own entity is sent as who operates, with the type as the number 2 although the
  // address has it as text.
  expect(calls.at(-1)!.data).toMatchObject({
    chatRoomNo: '9',
    operateEntityType: 2,
    entityInfoList: [
      { entityType: 0, entityNo: '2' },
      { entityType: 0, entityNo: '3' },
    ],
  })
})

it('writes the notice of a room, and leaves its name, whatever the link to the page says', async () => {
  calls = startTestApp({
    '/chat/getChatSessionDetails': { mdata: { detail: { name: '茶友', notice: '' } } },
    '/chat/modifyChatSessionDetails': {},
  })
  // The address carries a `name` that differs from the room's. Passing the whole query on would
  // rename the room to 'x'.
  standOn('/packageCustomer1/chat/notice?chatRoomNo=9&entityType=7&entityNo=1&name=x')
  const page = mount(Notice)
  await flushPromises()
  await page.get('textarea').setValue('周六见')
  await page.get('form').trigger('submit')
  await flushPromises()
  const { data } = calls.find(({ path }) => path === '/chat/modifyChatSessionDetails')!
  expect(data).toMatchObject({ chatRoomNo: '9', entityType: '7', entityNo: '1', notice: '周六见' })
  expect(data).not.toHaveProperty('name')
})
