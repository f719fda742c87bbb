import { expect, it } from 'vitest'
import { $storage } from '@/common/storage'
import { startTestApp, stored } from '@/testing'
import { useInfoStore } from './info'

const A = 'A'
const B = 'B'
const C = 'C'

it.each([
  ['the server insists', { finalAppNo: B, forceCloudSet: '1' }, A, C, B],
  ['a link may switch', { finalAppNo: B, enableSwitchAppByQueryParam: 1 }, A, C, C],
  ['a link may not switch', { finalAppNo: B, enableSwitchAppByQueryParam: '0' }, A, C, A],
  ['only the link knows one', {}, '', C, C],
  ['a first start', { finalAppNo: B }, '', '', B],
  ['nobody knows', {}, '', '', null],
])('chooses the tenant when %s', async (_, mdata, inStorage, asked, chosen) => {
  startTestApp({ '/terminal/config': { mdata } })
  if (inStorage) $storage.set('appNo', inStorage)
  const info = useInfoStore()
  const { appNo } = await info.setAppNoFromCloudWhenEmpty({ queryAppNo: asked, forceCloudCheck: true })
  expect(appNo).toBe(chosen)
  expect(stored('appNo')).toBe(chosen ?? '')
})

it('asks nobody for a tenant that it knows', async () => {
  const calls = startTestApp()
  $storage.set('appNo', A)
  await useInfoStore().setAppNoFromCloudWhenEmpty({ queryAppNo: A })
  expect(calls).toEqual([])
})

it('says so when there is no network', async () => {
  startTestApp()
  const { appNo, networkError } = await useInfoStore().setAppNoFromCloudWhenEmpty()
  expect(appNo).toBeNull()
  expect(networkError).toMatchObject({ code: -1 })
})
