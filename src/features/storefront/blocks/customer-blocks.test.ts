/*
 * Draws the asset, code and event blocks and checks what they send, where they lead and for whom
 * the page acts afterwards. `beforeEach` starts an app that is logged out and puts a page under
 * the block; `calls` collects the requests, from which `sent` picks the data by path. Roles are
 * read through `operator` and `role` after a press, as a press may change them.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import { operatorOf } from '@/store/acting'
import { useInfoStore } from '@/store/modules/info'
import { useLoggedIn } from '@/store/loggedIn'
import { standOn, startTestApp, type SentCall } from '@/testing'
import { drawBlock } from '../testing'
import ShopCommonCode from './shop-common-code.vue'
import ShopCustomAsset from './shop-custom-asset.vue'
import ShopEvent from './shop-event.vue'

/** For whom the page on screen acts. */
const { operator } = operatorOf()

/**
 * Spied on without a replacement, so the real `push` still runs.
 */
const push = vi.spyOn($nRouter, 'push')
const user = { number: 'u', customerNo: 'c', accountBalanceNo: 'a', accountBalanceAmount: '8.00' }

let calls: SentCall[]
const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)

beforeEach(() => {
  // Forgets earlier calls only; the spy on `push` stays in place.
  vi.clearAllMocks()
  calls = startTestApp({
    '/qrCode/editQRCode': {},
    '/getLoginStatus': { mdata: { loginStatus: 0 } },
    '/dataMonitor/getEventList': { ldata: ['e1', 'e2'].map((number) => ({ number, confirmStatus: 0 })) },
    '/dataMonitor/dealEvent': {},
  })
  standOn('pages/any')
})

it('opens each account as its owner', async () => {
  const shop = (sellerShopNo?: string) => ({
    title: '店铺佣金',
    sellerShopNo,
    sellerEntityNo: `e${sellerShopNo}`,
    accountBalance: '3.00',
  })
  // The basic account brings no balance of its own: it shows '--' until the user's
  // `accountBalanceAmount` is known, then '¥8.00'. Points are shown bare, as '12'.
  const own = [{ title: '客户主体基本账户' }, { title: '客户主体积分卡', accountBalance: 12 }]
  const block = await drawBlock(ShopCustomAsset, {
    assetsAccountList: [...own, shop(), shop('1'), shop('2')],
  })
  // Five accounts go in and four cards come out: the shop without a number is left out, so
  // `cards[3]` belongs to shop '2'.
  const cards = block.findAll('li button')
  const amounts = () => cards.map((card) => card.text())
  expect(amounts()).toEqual(['--', '12', '¥3.00', '¥3.00'])

  await cards[0]!.trigger('click')
  await flushPromises()
  expect($toast).toHaveBeenCalledExactlyOnceWith('请先登录')
  expect(push).not.toHaveBeenCalled()

  useLoggedIn().loggedIn = true
  useInfoStore().setUserInfoForSeller(user)
  await flushPromises()
  expect(amounts()).toEqual(['¥8.00', '12', '¥3.00', '¥3.00'])
  const acting: object[] = []
  for (const card of [cards[0]!, cards[3]!]) {
    await card.trigger('click')
    await flushPromises()
    // Read right after each press, because the next card puts another role in its place.
    acting.push(operator())
  }
  expect(push.mock.calls.map(([, query]) => query)).toEqual([
    { accountBalanceNo: 'a', type: 'base', balanceTypeCode: '0', baseType: '0' },
    { type: 'yongjin', balanceTypeCode: 7 },
  ])
  // The basic account is opened by user 'u' for customer 'c', the commission by the shop's entity
  // 'e2' for shop '2'.
  expect(acting).toEqual([
    { operateEntityType: '0', operateEntityNo: 'u', operatedEntityType: '7', operatedEntityNo: 'c' },
    { operateEntityType: '3', operateEntityNo: 'e2', operatedEntityType: '6', operatedEntityNo: '2' },
  ])
})

it('shows what others have done to the balance meanwhile', async () => {
  vi.useFakeTimers()
  let accountBalanceAmount = '8.00'
  calls = startTestApp({
    '/user/getSellerShopUserInfo': () => ({ mdata: { ...user, accountBalanceAmount } }),
  })
  useLoggedIn().loggedIn = true
  const page = standOn('pages/any')
  const block = await drawBlock(ShopCustomAsset, { assetsAccountList: [{ title: '客户主体基本账户' }] })
  expect(block.text()).toBe('¥8.00')

  accountBalanceAmount = '20.00'
  const comeBack = async (after: number) => {
    vi.advanceTimersByTime(after)
    page.events.emit('show')
    await flushPromises()
    return block.text()
  }
  expect(await comeBack(1000)).toBe('¥8.00')
  // After one second the old amount still stands; ten seconds after drawing, 1000 + 9000 ms,
  // showing the page brings the new one.
  expect(await comeBack(9000)).toBe('¥20.00')
  vi.useRealTimers()
})

it('saves a code for the chosen seller, once, and only then takes the role of one', async () => {
  vi.useFakeTimers()
  useInfoStore().setSellerUserInfo({ entityNo: 's', entityType: '3' })
  const before = operatorOf().role()
  const block = await drawBlock(ShopCommonCode)
  const save = block.findAll('button').at(-1)!
  // With nothing typed this press only warns; the single request expected below proves that it
  // sent nothing.
  await save.trigger('click')
  expect($toast).toHaveBeenLastCalledWith('请输入内容')
  await block.get('textarea').setValue('你好')
  await save.trigger('click')
  // Pressed again before the first request has been answered, which must not save a second code.
  await save.trigger('click')
  await flushPromises()
  expect(sent('/qrCode/editQRCode')).toEqual([
    expect.objectContaining({
      entityNo: 's',
      entityType: '3',
      contentDto: expect.objectContaining({ type: '0', text: '你好' }) as object,
    }),
  ])
  // The code is saved by now, but the role may change only with the move to the next page, which
  // comes within the 600 ms below.
  expect(operatorOf().role()).toBe(before)
  await vi.advanceTimersByTimeAsync(600)
  expect(push).toHaveBeenCalledWith(
    '/packageManager1/qrcode/qrcode2',
    expect.objectContaining({ entityNo: 's' }),
  )
  // `String` lets the check hold whether the role is kept as a number or as text.
  expect(String(operatorOf().role())).toBe('3')
  vi.useRealTimers()
})

it('begins each confirmation with a fresh choice', async () => {
  const block = await drawBlock(ShopEvent)
  // Opens the confirmation of the event at this index in the list.
  const ask = async (index: number) => {
    await block.findAll('article footer button')[index]!.trigger('click')
    await flushPromises()
  }
  await ask(0)
  await block.findAll('[role=radio]')[1]!.trigger('click')
  await block.get('textarea').setValue('处理了')
  await tap(block, '确认')
  await flushPromises()
  await ask(1)
  // Confirmed untouched, so '0' and an empty comment must be sent for 'e2', not the '1' and '处理了'
  // entered for 'e1'.
  await tap(block, '确认')
  await flushPromises()
  expect(sent('/dataMonitor/dealEvent')).toEqual([
    expect.objectContaining({ eventNo: 'e1', dealType: '1', comment: '处理了' }),
    expect.objectContaining({ eventNo: 'e2', dealType: '0', comment: '' }),
  ])
  // Once when drawn and once more after each of the two confirmations.
  expect(sent('/dataMonitor/getEventList')).toHaveLength(3)
})
