/*
 * Runs the browser's phone against a faked page: clicks on links are recorded in `followed`
 * instead of leaving the page, and `withNavigator` supplies just the means that a test is about.
 * Outcomes are read from those links, from calls on the fakes, and from the `reason` of a rejected
 * promise. Spies and globals are undone after each test, while `device.platform` is shared and put
 * back by the test that changes it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { browserPhone as phone } from './browser'
import { device } from '../app'

/** Links that the app has followed, as "target href". */
let followed: string[]

beforeEach(() => {
  followed = []
  // A `function`, not an arrow, since `this` has to be the link that was clicked.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    // A link without a target counts as `here`, and trimming drops the space that an empty `rel`
    // leaves, so a plain call gives `here tel:…`.
    followed.push(`${this.target || 'here'} ${this.href} ${this.rel}`.trim())
  })
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

/**
 * Replaces the whole navigator: what `means` leaves out is absent, so `{}` has no clipboard, no
 * permissions and no `userActivation`.
 */
const withNavigator = (means: object) => vi.stubGlobal('navigator', means)

it('hands a page to the browser, which learns nothing of the app, and a link of another app to that app', async () => {
  const page = { opener: window }
  const open = vi.spyOn(window, 'open').mockReturnValue(page as unknown as Window)
  await phone.openUrl('https://example.com/a')
  expect(open).toHaveBeenCalledExactlyOnceWith('https://example.com/a')
  expect(page.opener).toBeNull()
  // Not http or https, so it goes through `follow` and never reaches `window.open`.
  await phone.openUrl('taobao://item?id=1')
  expect(followed).toEqual(['here taobao://item?id=1'])
})

it.each([
  ['打开', () => phone.openUrl('https://example.com/a')],
  ['复制', () => phone.copy('a')],
  ['分享', () => phone.weChatShare({ scene: 'chat', type: 'text', title: 'a' })],
])(
  'asks for another tap when the browser refuses to do it so long after the first: %s',
  async (name, act) => {
    // Flipped between the two attempts: the first `act` in `afterTap` is refused, the second,
    // after the sheet's button, succeeds.
    let allowed = false
    const service = async () => {
      if (!allowed) throw new DOMException('', 'NotAllowedError')
    }
    withNavigator({ clipboard: { writeText: service }, share: service })
    // `window.open` refuses by returning null, which `openUrl` turns into the same NotAllowedError
    // that the other two throw.
    vi.spyOn(window, 'open').mockImplementation(() => (allowed ? window : null))
    // With the older way of copying failing too, `write` rethrows the NotAllowedError, and
    // `afterTap` gets to ask.
    document.execCommand = () => false
    const acting = act()
    const button = await vi.waitUntil(() => document.querySelector<HTMLElement>('.phone-layer .main'))
    expect(button.textContent).toContain(name)
    allowed = true
    button.click()
    await acting
    // A closed layer stays in the document for another 250 ms; without this wait the next case
    // could press the old button.
    await vi.waitUntil(() => !document.querySelector('dialog'))
  },
)

it('hands all files over at once where only that leads to the album, and else downloads each', async () => {
  const files = ['a.png', 'b.png'].map((name) => new File([name], name))
  await phone.saveFiles(files)
  expect(followed).toHaveLength(2)
  const share = vi.fn(async () => {})
  withNavigator({ share, canShare: () => true })
  device.platform = 'ios'
  await phone.saveFiles(files)
  expect(share).toHaveBeenCalledExactlyOnceWith({ files })
  // Still the two from before: sharing took the place of downloading.
  expect(followed).toHaveLength(2)
  device.platform = 'web'
})

// URL parsing drops the outer space and the line break and lowers the case, so the second address
// is `javascript:` as well. That is why the parsed protocol is tested, not the text.
it.each(['javascript:alert(1)', ' JAVA\nscript:alert(1)', 'data:text/html,<script>', 'blob:https://a/1', ''])(
  'does not open %j',
  async (address) => {
    await expect(phone.openUrl(address)).rejects.toMatchObject({ reason: 'failed' })
    expect(followed).toEqual([])
  },
)

// Spaces and hyphens go, 转 becomes the comma of a pause, and `#` is escaped because it would
// otherwise begin the fragment of the link.
it.each([
  ['0571-8888 1234', 'here tel:057188881234'],
  ['400-100-2000转8', 'here tel:4001002000,8'],
  ['*100#', 'here tel:*100%23'],
])('dials %s', async (phoneNumber, link) => {
  await phone.call(phoneNumber)
  expect(followed).toEqual([link])
})

it('gives a position in the system of Chinese maps', async () => {
  const coords = { latitude: 30.2741, longitude: 120.1551 }
  withNavigator({ geolocation: { getCurrentPosition: (found: (at: object) => void) => found({ coords }) } })
  const position = await phone.position()
  // Three digits allow a difference below 0.0005, while the expected shift is about 0.0023 in
  // latitude and 0.0047 in longitude: an unconverted position would fail.
  expect(position.latitude).toBeCloseTo(30.2718, 3)
  expect(position.longitude).toBeCloseTo(120.1598, 3)
})

it('tells a refused permission from a position that cannot be found', async () => {
  // In the Geolocation standard 1 is a denied permission and 3 a timeout.
  let code = 1
  const getCurrentPosition = (_: unknown, fail: (error: object) => void) => fail({ code })
  withNavigator({ geolocation: { getCurrentPosition } })
  await expect(phone.position()).rejects.toMatchObject({ reason: 'refused' })
  expect(await phone.requestPermission('location')).toBe(false)
  code = 3
  await expect(phone.position()).rejects.toMatchObject({ reason: 'failed' })
  // A timeout says nothing against the permission, so only `refused` makes the answer false.
  expect(await phone.requestPermission('location')).toBe(true)
})

it('hands over no more files than asked for, and says when none was chosen', async () => {
  const chooser = () => document.querySelector<HTMLInputElement>('input[type=file]')!
  const files = ['a', 'b', 'c'].map((name) => new File([], name))

  const chosen = phone.choosePictures({ count: 2 })
  // An own property hides the input's real `files`, which a script can't set to a plain array.
  Object.defineProperty(chooser(), 'files', { value: files })
  chooser().dispatchEvent(new Event('change'))
  expect(await chosen).toEqual(files.slice(0, 2))

  const left = phone.chooseFiles()
  chooser().dispatchEvent(new Event('cancel'))
  await expect(left).rejects.toMatchObject({ reason: 'cancelled' })
  expect(chooser()).toBeNull()
})

it('copies without the clipboard of secure pages, and admits a failure', async () => {
  // No clipboard at all: `writeText` fails with a TypeError, and `copyByCommand` decides. When
  // that returns false, the TypeError goes on to `afterTap`, which reports it as `failed` without
  // asking for a tap.
  withNavigator({})
  document.execCommand = () => true
  await phone.copy('a')
  document.execCommand = () => false
  await expect(phone.copy('a')).rejects.toMatchObject({ reason: 'failed' })
})

// In neither case is `isTapped` false, so the text is requested without looking up the permission.
// After the refusal, undefined means that a tap may still help, and the empty text that it won't.
it.each([
  ['may only want a tap, where it doesn’t tell taps', undefined, undefined],
  ['won’t do it, where there was one', { isActive: true }, ''],
])('a browser that refuses to show the clipboard %s', async (_, userActivation, text) => {
  const readText = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  withNavigator({ clipboard: { readText }, userActivation })
  expect(await phone.readClipboard()).toBe(text)
})

it('tells a share that was left from one that failed', async () => {
  const content = { scene: 'chat', type: 'page', title: 'a', href: 'https://example.com' } as const
  withNavigator({ share: () => Promise.reject(new DOMException('', 'AbortError')) })
  await expect(phone.weChatShare(content)).rejects.toMatchObject({ reason: 'cancelled' })
  withNavigator({ share: () => Promise.reject(new DOMException('', 'DataError')) })
  await expect(phone.weChatShare(content)).rejects.toMatchObject({ reason: 'failed' })
})
