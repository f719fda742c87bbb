/*
 * Tests the environment page both mounted and through `useEnvironment` alone. The mounted tests
 * cover the hidden taps, the masking of credentials and the clearing of the storage. The others
 * check that a change of server ends the session, that a released app ignores typed addresses, and
 * how a stored override is laid over the server's update answer. Each test starts its own app, so
 * storage and stores are set up after `startTestApp`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { getActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { chosenOrigin } from '@/common/installation'
import { $storage } from '@/common/storage'
import { $toast } from '@/common/tools/toast'
import Environment from '@/pages/packageCustomer1/mine-info/environment.vue'
import { useEnvStore } from '@/store/modules/env'
import { useLoginStore } from '@/store/modules/login'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { useLoggedIn } from '@/store/loggedIn'
import { standOn, startTestApp, stored } from '@/testing'
import { sizeText, useEnvironment } from './useEnvironment'

const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]

beforeEach(() => void vi.mocked($toast).mockClear())
// Without this, the released mode that one test switches on would carry over to those after it.
afterEach(() => void vi.unstubAllEnvs())

async function openPage() {
  const page = standOn('/packageCustomer1/mine-info/environment')
  // The page gets the store instance that is already active, so it sees what a test has set there
  // beforehand.
  const wrapper = mount(Environment, { global: { plugins: [getActivePinia()!] } })
  page.events.emit('show')
  await flushPromises()
  const row = (label: string) => wrapper.findAll('.znb-row').find((row) => row.text().startsWith(label))!
  const taps = async (label: string, times: number) => {
    // Each click is awaited, so the page has dealt with one tap before the next.
    for (let time = 0; time < times; time++) await row(label).trigger('click')
  }
  return { wrapper, taps }
}

it('counts both hidden gestures together, and hides its tools until the switch is on', async () => {
  startTestApp({ '/version/checkVersionStatus': {} })
  $storage.set('backRoute', 'x')
  const { wrapper, taps } = await openPage()
  expect(wrapper.findAll('.znb-row')).toHaveLength(11)

  await taps('终端类型', 10)
  expect(lastToast()).toBe('调试开关已开启')
  expect(wrapper.text()).toContain('设置localstorage')

  // Nine taps on one row and the tenth on another complete a gesture together. The row of the last
  // tap decides which: here the storage is cleared after a question, and the debug switch stays
  // on.
  await taps('终端类型', 9)
  await taps('操作系统', 1)
  await flushPromises()
  expect($toast.ask).toHaveBeenCalledOnce()
  expect(useEnvStore().isDebug).toBe(true)
  expect($storage.keys()).toEqual([])
})

it('never shows a credential, wherever it is held', async () => {
  startTestApp({ '/version/checkVersionStatus': {} })
  // Three places that can hold a credential: a plain stored value, a field within a stored record,
  // and a store that lives in memory.
  $storage.set('token', 'SECRET-1')
  $storage.setRecord('userInfoForSeller', { nickname: 'Lin', password: 'SECRET-2' })
  useLoginStore().setLoginParams({ verificationCode: 'SECRET-3' })
  useEnvStore().setDebug(true)
  const { wrapper } = await openPage()
  // What a textarea holds is its value and not part of the wrapper's text, so it is read from the
  // elements.
  const texts = wrapper.findAll('textarea').map(({ element }) => element.value)
  expect(texts.join()).not.toContain('SECRET')
  expect(texts.join()).toContain('"nickname": "Lin"')
  // The login parameters are masked as a whole, whereas the user record loses only its password
  // and keeps the nickname.
  expect(texts.join()).toContain('"loginParams": "******"')
})

it('never takes a session to another server', () => {
  startTestApp()
  $storage.set('token', 'mine')
  useLoggedIn().loggedIn = true
  const here = useEnvironment()
  // Setting the address that is in force already is no change of server, so the token stays.
  here.setOrigin(useEnvStore().origin)
  expect(stored('token')).toBe('mine')

  // The storage editor has to take the same path as `setOrigin`: the closing slash is cut off and
  // the session ends.
  here.setStored('origin', 'https://other.example/')
  expect(useEnvStore().origin).toBe('https://other.example')
  expect(stored('token')).toBe('')
  expect(useLoggedIn().loggedIn).toBe(false)

  here.setOrigin('')
  expect(stored('origin')).toBe('')
  expect(useEnvStore().origin).toMatch(/\/api$/)
})

it('takes no typed address or session in a released app, not even through the storage editor', () => {
  vi.stubEnv('DEV', false)
  startTestApp()
  const before = useEnvStore().origin
  const here = useEnvironment()
  here.setOrigin('https://other.example')
  here.setStored('origin', 'https://other.example')
  here.setStored('token', 'a stranger')
  expect([useEnvStore().origin, stored('origin'), stored('token')]).toEqual([before, '', ''])
  // However it has come there.
  $storage.set('origin', 'https://other.example')
  // Written straight into the storage, past the setters, so the address has to be turned down when
  // it is read as well.
  expect(chosenOrigin()).toBe(before)
})

it.each([
  { server: { updateType: 0, isValid: 1 }, override: '{"updateType":2}', update: true, type: 2 },
  { server: { updateType: 3, isValid: 1 }, override: '{"updateType":2}', update: false, toast: '暂无新版本' },
  { server: { updateType: 0, isValid: 1 }, override: '{oops', update: false, type: 0 },
  { server: { updateType: 0, isValid: 1 }, override: '', update: true, type: 0 },
])(
  'lays $override over what the server offers: $server',
  async ({ server, override, update, type, toast }) => {
    // The override replaces the server's 0 with 2 in the first case, but can't bring about an
    // update where the server answers 3. Text that isn't JSON stops the update and leaves the
    // server's 0 in the store.
    startTestApp({ '/version/versionUpdateStatus': { mdata: server } })
    if (override) $storage.set('updateInfo', override)
    expect(await useEnvironment().prepareUpdate()).toBe(update)
    if (type !== undefined) expect(useUserInfoStore().updateInfo.updateType).toBe(type)
    if (toast) expect(lastToast()).toBe(toast)
  },
)

it('clears the storage by its own button, too', async () => {
  startTestApp({ '/version/checkVersionStatus': {} })
  useEnvStore().setDebug(true)
  $storage.set('token', 'mine')
  const { wrapper } = await openPage()
  await tap(wrapper, '清localstorage')
  expect($storage.keys()).toEqual([])
})

// Units change at 1024, so 1023 stays in bytes and 1536 / 1024 gives 1.50KB. GB is the largest
// unit: 5 * 1024 ** 4 bytes are written as 5120.00GB.
it.each([
  [0, '0B'],
  [1023, '1023B'],
  [1536, '1.50KB'],
  [1048576, '1.00MB'],
  [5 * 1024 ** 4, '5120.00GB'],
])('writes %i bytes as %s', (bytes, text) => expect(sizeText(bytes)).toBe(text))
