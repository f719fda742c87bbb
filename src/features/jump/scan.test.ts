/*
 * Checks what becomes of a scanned text once the server has analysed it: a mini program, the
 * system's browser, a page of the app, or the result page. Each test sets `analysis`, the server's
 * next answer, then runs the real code of scan.ts against a phone and a router that only record.
 * What they recorded, and the requests in `calls`, are what is compared.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { PhoneError, usePhone } from '@/platform/phone'
import { useToolStore } from '@/store/modules/tool'
import { useInfoStore } from '@/store/modules/info'
import { useLoggedIn } from '@/store/loggedIn'
import { startTestApp, type SentCall } from '@/testing'
import { openNamedCode, openScanned, scan } from './scan'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const openUrl = vi.fn(async () => {})
const openMiniProgram = vi.fn(async () => {})
// The permission dialog agrees at once, and its component is not even imported, since this overlay
// ignores its argument.
vi.mock('@/platform/overlay', () => ({ overlay: async () => ({ open: async () => true }) }))
let analysis: object
let calls: SentCall[]

beforeEach(() => {
  vi.clearAllMocks()
  // Wrapped in a function, so that `analysis` is read at each request and a test can change it
  // between two.
  calls = startTestApp({ '/qrCode/analyzeQRCodeScanContent': () => ({ mdata: analysis }) })
  usePhone({ openUrl, openMiniProgram })
  // The user's own invite code is "i"; the marked link below has to carry the 7 of the server's
  // answer instead.
  useInfoStore().setSellerUserInfo({ entityNo: 's', inviteCode: 'i' })
  useLoggedIn().loggedIn = true
  useToolStore().setDomainFunc('https://shared.cn/mweb/')
})

const program = { weChatMiniProgramOriginalId: 'gh', weChatMiniProgramPath: 'p' }
/**
 * Has both a mini program and a web link, so that terminalType alone decides between them.
 */
const byTerminal = { appOriginId: 'gh', miniProgramLink: 'p', webLink: 'https://w.cn' }
const inApp = (url: string) => ['/packageCustomer1/webview/index', { url }]

// Codes come as numbers and as strings, and both have to work. The last case shows why marks are
// added to the query as text: its %20 stays as it was, and #top stays at the end.
it.each<[object, { page?: unknown[]; browser?: string; program?: object }]>([
  [{ handleType: 7, handleParam: program }, { program: { id: 'gh', path: 'p' } }],
  [{ handleType: '17', redirectLinkNew: 'https://b.cn' }, { browser: 'https://b.cn' }],
  [{ handleType: 17, redirectLinkNew: 'alipays://platformapi' }, { browser: 'alipays://platformapi' }],
  [{ handleType: 15, handleParam: { ...byTerminal, terminalType: 1 } }, { program: { id: 'gh', path: 'p' } }],
  [{ handleType: 15, handleParam: { ...byTerminal, terminalType: '2' } }, { page: inApp('https://w.cn') }],
  [{}, { page: inApp('https://a.cn/x') }],
  [{ redirectUrl: 'https://r.cn' }, { page: inApp('https://r.cn') }],
  [{ redirectUrl: `${location.origin}/mweb/goods/detail?no=2` }, { page: ['goods/detail?no=2'] }],
  [{ qrCodeFlag: 1, redirectUrl: 'https://shared.cn/mweb/tab' }, { page: ['tab?entry=pld'] }],
  [{ qrCodeFlag: 1, inviteCode: '7' }, { page: inApp('https://a.cn/x?entry=pld&inviteCode=7') }],
  [
    { qrCodeFlag: 1, redirectUrl: 'https://r.cn/?sign=a%20b/#top' },
    { page: inApp('https://r.cn/?sign=a%20b/&entry=pld#top') },
  ],
])('opens a link as the server says: %o', async (says, { page, browser, program }) => {
  analysis = { urlFlag: 1, ...says }
  await openScanned('https://a.cn/x', { direct: true })
  // All three exits are compared in every case, so one that opens the right thing and another
  // besides fails too.
  expect(push.mock.calls).toEqual(page ? [page] : [])
  expect(openUrl.mock.calls).toEqual(browser ? [[browser]] : [])
  expect(openMiniProgram.mock.calls).toMatchObject(program ? [[program]] : [])
})

it('says why nothing could be scanned', async () => {
  usePhone({ scanCode: () => Promise.reject(new PhoneError('refused', '请开启相机权限')) })
  await scan({})
  expect($toast).toHaveBeenCalledExactlyOnceWith('请开启相机权限')
  // A failed scan ends before the server is asked.
  expect(calls).toEqual([])
})

it('opens no link that runs something', async () => {
  // It isn't an Alipay link, so openAlipay hands it on to openBrowser, which takes web addresses
  // only.
  analysis = { urlFlag: 1, handleType: 17, redirectLinkNew: 'javascript:alert(1)' }
  await openScanned('x', { direct: true })
  expect(openUrl).not.toHaveBeenCalled()
  expect($toast).toHaveBeenCalledExactlyOnceWith('链接地址不正确')
})

it('shows what a text, or a code that the user has scanned, says', async () => {
  const result = { content: { result: 'hello' }, visit: 2 }
  analysis = { urlFlag: 0 }
  await openScanned('hello', { direct: true })
  // This time it is a link, but without `direct` the result page still comes first.
  analysis = { urlFlag: 1 }
  await openScanned('hello')
  const shown = ['/packageManager1/scan-detail/scan-detail', result]
  expect(push.mock.calls).toMatchObject([shown, shown])
})

it('asks for the short link of a numbered code, and for the text of another', async () => {
  analysis = {}
  // Number('12345') is truthy and makes a short link; 'any text' gives NaN and is sent as it
  // stands.
  await openNamedCode({ qrcodeNo: '12345' })
  await openNamedCode({ qrcodeNo: 'any text' })
  expect(calls.map(({ data }) => [data.content, data.supportCreate, data.sellerEntityNo])).toEqual([
    [expect.stringMatching(/^https?:\/\/.+\/q\/12345$/), '0', 's'],
    ['any text', '0', 's'],
  ])
})
