import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter, Mode } from '@/common/tools/router'
import { standOn, startTestApp } from '@/testing'
import { openShared } from './landing'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const backHome = vi.spyOn($nRouter, 'backHome').mockResolvedValue()
const HERE = 'packageCustomer1/share/middle-page'
const paths: Record<string, string> = {
  123: 'goods/detail?id=9&appNo=7',
  1: 'a',
  2: `${HERE}?convertParams=2`,
}

beforeEach(() => {
  vi.clearAllMocks()
  startTestApp({ '/param/info': ({ data }) => ({ mdata: { param: paths[String(data.number)] } }) })
  standOn(`/${HERE}`)
})

it.each([
  [{ scene: 'id%3D123' }, 'goods/detail?id=9&appNo=7'],
  [{ scene: 'a=1=2' }, 'a'],
  [{ scene: 'a=1', convertParams: '123' }, 'goods/detail?id=9&appNo=7'],
])('opens what %j stands for', async (query, path) => {
  await openShared(query)
  expect(push).toHaveBeenCalledExactlyOnceWith(path, null, Mode.relaunch)
})

it.each([{}, { scene: '123' }, { scene: '%' }])('leads home without a number: %j', async (query) => {
  await openShared(query)
  expect([push.mock.calls, backHome.mock.calls]).toEqual([[], [[]]])
})

it.each([
  ['nobody knows', '404'],
  ['leads here again', '2'],
])('reports a number that %s', async (_, convertParams) => {
  await expect(openShared({ convertParams })).rejects.toThrow()
  expect(push).not.toHaveBeenCalled()
})
