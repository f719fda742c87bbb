import { beforeEach, expect, it } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { standOn, startTestApp } from '@/testing'
import { sharedPage } from './landing'

const HERE = 'packageCustomer1/share/middle-page'
const paths: Record<string, string> = {
  123: 'goods/detail?id=9&appNo=7',
  1: 'a',
  2: `${HERE}?convertParams=2`,
}

beforeEach(() => {
  startTestApp({ '/param/info': ({ data }) => ({ mdata: { param: paths[String(data.number)] } }) })
  standOn(`/${HERE}`)
})

it.each([
  [{ scene: 'id%3D123' }, 'goods/detail?id=9&appNo=7'],
  [{ scene: 'a=1=2' }, 'a'],
  [{ scene: 'a=1', convertParams: '123' }, 'goods/detail?id=9&appNo=7'],
  [{}, $nRouter.homePath],
  [{ scene: '123' }, $nRouter.homePath],
  [{ scene: '%' }, $nRouter.homePath],
])('knows what %j stands for', async (query, path) => {
  expect(await sharedPage(query)).toBe(path)
})

it.each([
  ['nobody knows', '404'],
  ['leads here again', '2'],
])('reports a number that %s', async (_, convertParams) => {
  await expect(sharedPage({ convertParams })).rejects.toThrow()
})
