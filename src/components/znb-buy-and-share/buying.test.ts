/*
 * Runs buyGoods and shareGoods against canned server replies and a fake phone, then checks which
 * requests went out, which address was opened and which prompt was raised. Each test calls start
 * to install the replies and reads sent and opened afterwards. buying.ts keeps the moment of the
 * last handover in a module variable that outlives a test, so the fake clock has to move on
 * between purchases.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { usePhone } from '@/platform/phone'
import { useInfoStore } from '@/store/modules/info'
import { startTestApp } from '@/testing'
import { buyGoods, shareGoods } from './buying'

/** What has been opened over the page: a prompt by its name, or the share sheet with its content. */
const sheet = vi.hoisted(() => ({ open: vi.fn() }))
// Vitest lifts this call above the imports, which is why sheet comes from vi.hoisted. Every
// overlay resolves to this one object, so a test can set the answer of open and read its calls.
vi.mock('@/platform/overlay', () => ({ overlay: async () => sheet }))

const opened = vi.fn()
const jd = { allianceType: 2, itemId: '7', title: '加湿器' }
const pdd = { allianceType: '3', itemId: '8' }

const replies = {
  '/product/getPromoteUrl': {
    mdata: { forwardUrl: 'https://link/', linkUrl: 'https://take-out/', url: 'https://plain/' },
  },
  '/record/recordUserOperation': {},
  '/product/share': { mdata: { url: 'https://share/' } },
  '/getLoginStatus': { mdata: { loginStatus: 1 } },
  '/product/judgePddAuth': { mdata: { bindPddPidStatus: 1 } },
  '/user/getSellerShopUserInfo': { mdata: { inviteCode: 'A7' } },
}

/**
 * A changed reply replaces the default for its path as a whole; nothing is merged, so it must
 * bring all that the code reads from it. sent filters at the moment it is called and so sees
 * requests made after start.
 */
function start(changed: Partial<Record<keyof typeof replies, object>> = {}) {
  const calls = startTestApp({ ...replies, ...changed })
  return { sent: (path: string) => calls.filter((call) => call.path === path) }
}

/**
 * Equal to the constant in buying.ts, which refuses a tap while the difference is below it: after
 * exactly 1000 ms a purchase goes through again.
 */
const DOUBLE_TAP = 1000
// Only Date stands still, since that is what buyGoods compares. Promises and timers run as usual,
// so awaits still settle.
vi.useFakeTimers({ toFake: ['Date'] })
const later = () => vi.advanceTimersByTime(DOUBLE_TAP)

beforeEach(() => {
  later()
  opened.mockClear()
  // Unlike mockClear, mockReset also drops an answer that a test has queued but not used.
  sheet.open.mockReset()
  usePhone({
    isInstalled: () => Promise.resolve(true),
    openUrl: async (url) => opened(url),
    copy: () => Promise.resolve(),
  })
})

it('makes one purchase of quick taps, for the customer whose code brings the money', async () => {
  const { sent } = start()
  // The second call comes while the first is still running. The one below comes after it has ended
  // and is held back by the clock, which hasn't moved since the handover.
  expect(await Promise.all([buyGoods(jd), buyGoods(jd)])).toEqual([true, undefined])
  expect(await buyGoods(jd)).toBeUndefined()
  expect(sent('/product/getPromoteUrl')).toMatchObject([{ data: { inviteCode: 'A7' } }])
  expect(opened).toHaveBeenCalledOnce()
  expect($toast).toHaveBeenCalledWith('正在跳转中...')
  expect(sent('/record/recordUserOperation')[0]!.data).toMatchObject({
    externalItemId: '7',
    superRecordType: '1',
  })
})

it('pays whoever has invited a visitor', async () => {
  // Being logged out doesn't stop this purchase, because only Pinduoduo's goods go through the
  // check of login and binding.
  const { sent } = start({ '/getLoginStatus': { mdata: { loginStatus: 0 } } })
  useInfoStore().setSourceInviteCode('B8')
  await buyGoods(jd)
  const paths = ['/product/getPromoteUrl', '/record/recordUserOperation']
  expect(paths.map((path) => sent(path)[0]!.data.inviteCode)).toEqual(['B8', 'B8'])
})

it('opens nothing when there is no link, least of all the one of the goods before', async () => {
  let fails = false
  start({ '/product/getPromoteUrl': () => (fails ? { result: 0 } : replies['/product/getPromoteUrl']) })
  await buyGoods(jd)
  // Without this step the next purchase would resolve with undefined as a double tap, and never
  // reach the failing request.
  later()
  fails = true
  await expect(buyGoods({ ...jd, itemId: '9' })).rejects.toBeDefined()
  expect(opened).toHaveBeenCalledOnce()
  fails = false
  // No step of the clock is needed here: a failed purchase sets no handover time, and it must not
  // leave the busy state behind either.
  expect(await buyGoods(jd)).toBe(true)
})

// Taobao's goods are never promoted, hence 0 requests; their "//x/y" gets "https:" in linksOf
// before it is opened in the app. Code '5' takes linkUrl from the reply, and code '3' takes
// forwardUrl.
it.each([
  ['Taobao goods', { allianceType: 0, itemId: '1', couponShareUrl: '//x/y' }, 'taobao://x/y', 0],
  ['take-out', { allianceType: '5', itemId: '' }, 'https://take-out/', 1],
  ['others', pdd, 'pinduoduo://com.xunmeng.pinduoduo/https://link/', 1],
])('takes the link for %s that pays the tenant', async (_, goods, link, asked) => {
  const { sent } = start()
  await buyGoods(goods)
  expect(opened).toHaveBeenCalledExactlyOnceWith(link)
  expect(sent('/product/getPromoteUrl')).toHaveLength(asked)
})

it.each([
  ['is logged out', { '/getLoginStatus': { mdata: { loginStatus: 0 } } }, 'login'],
  ['is not bound', { '/product/judgePddAuth': { mdata: { bindPddPidStatus: '0' } } }, 'binding'],
])('leaves Pinduoduo to those who are paid: a customer who %s is told', async (_, changed, prompt) => {
  start(changed)
  // False, not undefined: the tap was dealt with, but nobody was handed over. No handover time is
  // set.
  expect(await buyGoods(pdd)).toBe(false)
  await shareGoods(pdd)
  expect(sheet.open.mock.calls).toEqual([[prompt], [prompt]])
  expect(opened).not.toHaveBeenCalled()
})

// The goods are Pinduoduo's because isReadyFor answers true for other platforms without asking
// either address.
it.each(['/getLoginStatus', '/product/judgePddAuth'])('stops a purchase when %s fails', async (path) => {
  start({ [path]: { result: 0 } })
  await expect(buyGoods(pdd)).rejects.toBeDefined()
  expect(opened).not.toHaveBeenCalled()
})

// Choosing to share runs shareGoods inside the purchase, which still answers false. A prompt that
// is closed gives undefined and does neither.
it.each([
  { choice: 'buy', links: 1, shared: 0 },
  { choice: 'share', links: 0, shared: 1 },
  { choice: undefined, links: 0, shared: 0 },
])('does after the warning what the customer chose: $choice', async ({ choice, links, shared }) => {
  const { sent } = start()
  // Only the first open gets this answer. The share sheet that may follow gets undefined, which
  // nobody waits for.
  sheet.open.mockResolvedValueOnce(choice)
  expect(await buyGoods({ ...pdd, priceComparisonFlag: 1 })).toBe(choice === 'buy')
  expect(sheet.open).toHaveBeenNthCalledWith(1, 'comparison')
  expect([opened.mock.calls.length, sent('/product/share').length]).toEqual([links, shared])
})

it('shares goods without a title under the name of the brand', async () => {
  start()
  await shareGoods({ ...jd, title: '' })
  expect(sheet.open.mock.lastCall![0]).toMatchObject({
    href: 'https://share/',
    title: '【Pellorand】买前收优惠，买后收红包',
  })
})
