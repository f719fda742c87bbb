import { beforeEach, expect, it, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { back, open } from '@/platform/pages'
import { standOn, startTestApp } from '@/testing'
import { $nRouter, Mode } from './router'

vi.mock('@/platform/pages', async (original) => ({
  ...(await original<object>()),
  open: vi.fn().mockResolvedValue(undefined),
  back: vi.fn().mockResolvedValue(undefined),
}))

const HOME = 'shopPages/home/first'
const CATEGORY = '/packageCustomer1/home/appoint-category'
/** What every page gets that a target opens. */
const target = { pageNo: undefined, entityType: 0, entityNo: 'u', param: undefined }

const opened = () => vi.mocked(open).mock.calls.map(([mode, url]) => [mode, url])

beforeEach(() => {
  vi.clearAllMocks()
  startTestApp()
})

it.each<[string, Parameters<typeof $nRouter.push>, string, string]>([
  ['a page', ['a/b?x=1', { b: 2 }], 'navigate', '/a/b?x=1&b=2'],
  ['a page in place of the last', ['/a/b', {}, Mode.redirect], 'redirect', '/a/b'],
  ['a tab page', [HOME], 'switchTab', `/${HOME}`],
  ['a tab page anew', [HOME, null, Mode.relaunch], 'relaunch', `/${HOME}`],
  ['a page of the tab bar', [CATEGORY], 'switchTab', CATEGORY],
  ['the same page for one category', [CATEGORY, { categoryNo: 31 }], 'navigate', `${CATEGORY}?categoryNo=31`],
  ['it by a target that asks for nothing', [CATEGORY, target], 'switchTab', CATEGORY],
  ['a tab page by a target', [HOME, { ...target, pageNo: 9 }], 'switchTab', `/${HOME}`],
  ['a tab page with an invitation', [HOME, { code: 1 }], 'switchTab', `/${HOME}?code=1`],
])('opens %s', async (_, call, mode, url) => {
  $storage.set('tabs', JSON.stringify([CATEGORY]))
  await $nRouter.push(...call)
  expect(opened()).toEqual([[mode, url]])
})

it('goes home through the stack when home is in it, and anew when it is not', async () => {
  standOn(HOME)
  standOn('a')
  standOn('b')
  await $nRouter.backHome()
  expect(back).toHaveBeenCalledExactlyOnceWith(2)

  startTestApp()
  standOn('a')
  await $nRouter.backHome()
  expect(opened()).toEqual([['relaunch', `/${HOME}`]])
})
