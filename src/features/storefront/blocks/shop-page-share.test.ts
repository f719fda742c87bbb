/*
 * Draws the share block over channels with child categories and follows which lists it asks for
 * and when it counts a share. The server's answers are built from `channels` at each request, so a
 * test changes what the block finds by assigning to it. The overlay is replaced by `sheet`, whose
 * result tells whether the share went out.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { topPage } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { standOn, startTestApp, type SentCall } from '@/testing'
import type { Channel } from '../materials/material'
import { drawBlock } from '../testing'
import ShopPageShare from './shop-page-share.vue'

/**
 * `vi.mock` is moved above the imports, so what its factory uses has to be hoisted as well.
 */
const sheet = vi.hoisted(() => ({ open: vi.fn() }))
vi.mock('@/platform/overlay', () => ({ overlay: async () => sheet }))

const channel = (number: string, children: string[], hiddenFlag = 0): Channel => ({
  number,
  name: `频道${number}`,
  hiddenFlag,
  childNodeList: children.map((child) => ({ number: child, name: `频道${child}` })),
})

let channels: Channel[]
let calls: SentCall[]
const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
const lists = () => sent('/shareContent/getShareContentDetailList')

beforeEach(() => {
  // A reset also drops results that are still queued, which clearing the calls would leave behind.
  sheet.open.mockReset()
  usePhone({ copy: async () => {} })
  // Channel '0' is hidden, so the first category chosen is '11' rather than '01'; channel '2' has
  // no categories at all.
  channels = [channel('0', ['01'], 1), channel('1', ['11', '12']), channel('2', [])]
  calls = startTestApp({
    '/publish/getCategoryList': () => ({ ldata: channels }),
    '/shareContent/getShareContentDetailList': ({ data }) => ({
      ldata: [1, 0].map((statusStr) => ({
        numberStr: `${String(data.categoryNo)}/${statusStr}`,
        statusStr,
        type: 1,
        shareQuantityStr: '5',
        customText: `素材${String(data.categoryNo)}`,
        customMaterialList: [{ imgUrl: 'http://f/a.jpg' }],
      })),
    }),
    '/shareContent/addShareQuantity': { mdata: { newQuantity: 6 } },
  })
  standOn('pages/any')
})

it('lists the published materials of the chosen channel', async () => {
  const block = await drawBlock(ShopPageShare)
  expect(block.findAll('article')).toHaveLength(1)
  await tap(block, '频道12')
  await flushPromises()
  expect(block.text()).toContain('素材12')
  // This tab is channel '2': with no category to ask for, the list empties without a third
  // request.
  await block.findAll('[role=tab]')[1]!.trigger('click')
  await flushPromises()
  expect(block.findAll('article')).toHaveLength(0)
  expect(lists().map(({ categoryNo }) => categoryNo)).toEqual(['11', '12'])
})

it('keeps the list when the page is shown again, unless its channel is gone', async () => {
  const block = await drawBlock(ShopPageShare)
  const comeBack = () => {
    topPage()!.events.emit('hide')
    topPage()!.events.emit('show')
    return flushPromises()
  }
  // The new channel stands first, yet the chosen '11' still exists, so neither the choice nor the
  // list may change.
  channels = [channel('3', ['31']), ...channels]
  await comeBack()
  expect(lists()).toHaveLength(1)
  // Now '11' is gone, and the choice falls to the first category left, '31'.
  channels = [channel('3', ['31'])]
  await comeBack()
  expect(lists().map(({ categoryNo }) => categoryNo)).toEqual(['11', '31'])
  expect(block.text()).toContain('素材31')
})

it('counts a share only when it has gone out', async () => {
  const block = await drawBlock(ShopPageShare)
  // The first sheet closes without sharing, the second after a share.
  sheet.open.mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  await tap(block, '一键分享')
  await flushPromises()
  expect(sheet.open).toHaveBeenCalledWith({ type: 2, imageUrl: 'http://f/a.jpg' }, expect.anything())
  expect(sent('/shareContent/addShareQuantity')).toEqual([])
  await tap(block, '一键分享')
  await flushPromises()
  expect(sent('/shareContent/addShareQuantity')).toEqual([expect.objectContaining({ number: '11/1' })])
  // Taken from `newQuantity` in the server's reply, in place of the 5 that the list came with.
  expect(block.get('[aria-label^=分享]').text()).toBe('6')
})
