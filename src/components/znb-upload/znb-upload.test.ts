/*
 * Drives the upload grid through picking, answering, retrying and removing, and checks the order
 * of the pictures that it hands to its parent. Requests stay open until a test answers them by
 * file name, so uploads can end in whatever order a case needs. `pickAll` comes first in each
 * test, because an answer can only be given to a request that has been made.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { PICTURE_LIMIT } from '@/common/api/files'
import { usePhone } from '@/platform/phone'
import { useAppPermissionsStore } from '@/store/modules/appPermissions'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import { tap } from '../testing'
import type { Picture } from './upload'
import ZnbUpload from './znb-upload.vue'

/** Uploads that are answered when told to, by file name. */
const answers = new Map<string, (mdata?: object) => void>()
let calls: SentCall[]

beforeEach(() => {
  answers.clear()
  // A request resolves only when its entry in `answers` is called: with `mdata` it succeeds,
  // without it `result: 0` makes the upload fail.
  calls = startTestApp({
    '/upload/userUploadFile': ({ data }) =>
      new Promise((resolve) =>
        answers.set((data.file as File).name, (mdata) => resolve(mdata ? { mdata } : { result: 0 })),
      ),
  })
  useAppPermissionsStore().setPermissionsList({
    permissionType: 'camera',
    usage: 'upload',
    keyword: 'getFlag',
    value: true,
  })
})

const file = (name: string, size = 1) => new File([new Uint8Array(size)], name)

async function pickAll(pictures: Picture[], files: File[]) {
  const choosePictures = vi.fn(async () => files)
  usePhone({ choosePictures })
  // The grid doesn't keep the list itself: each update has to come back as a prop, or the next
  // picture would be added to the old list.
  const grid = mount(ZnbUpload as typeof ZnbUpload<Picture>, {
    props: {
      modelValue: pictures,
      'onUpdate:modelValue': (modelValue: Picture[]) => void grid.setProps({ modelValue }),
    },
  })
  await tap(grid, '添加图片')
  await flushPromises()
  const answer = async (name: string, mdata?: object) => {
    answers.get(name)!(mdata)
    await flushPromises()
  }
  const urls = () => grid.props('modelValue')!.map(({ url }) => url)
  return { grid, choosePictures, answer, urls }
}

it('puts each picture where it was picked, whichever upload ends first', async () => {
  standOn('page')
  actAs({ entity: { operateEntityNo: 'E' } })
  const { grid, choosePictures, answer, urls } = await pickAll([{ url: '/0' }], [file('a'), file('b')])
  // One picture is there already and two more may be picked; with three, the button for adding is
  // gone.
  expect(choosePictures).toHaveBeenCalledWith({ count: 2, source: 'any' })
  expect(calls[0]!.data).toMatchObject({ bizType: '0', fileType: '0', operateEntityNo: 'E' })

  await answer('b', { url: '/b', materialNo: 'B' })
  // The upload of b has ended, but `send` awaits the files in the order of picking, so b isn't
  // taken before a is settled.
  expect(urls()).toEqual(['/0'])
  await answer('a', { url: '/a', materialNo: 'A' })
  expect(urls()).toEqual(['/0', '/a', '/b'])
  expect(grid.find('[aria-label=添加图片]').exists()).toBe(false)

  await grid.findAll('[aria-label=删除]')[1]!.trigger('click')
  await flushPromises()
  expect(urls()).toEqual(['/0', '/b'])
})

it('puts a picture that needed another try where it was picked', async () => {
  const { grid, answer, urls } = await pickAll([{ url: '/0' }], [file('a'), file('b')])
  await answer('a')
  await answer('b', { url: '/b', materialNo: 'B' })
  expect(urls()).toEqual(['/0', '/b'])
  // The second request for a replaces the first in `answers`, so the same name now answers the
  // retry. As b was picked after a, `laterThan` names it and a goes in before it.
  await grid.get('.failed').trigger('click')
  await answer('a', { url: '/a', materialNo: 'A' })
  expect(urls()).toEqual(['/0', '/a', '/b'])
})

it('leaves out what fails or is too large, and says so', async () => {
  const { answer, urls } = await pickAll([], [file('large', PICTURE_LIMIT + 1), file('a'), file('b')])
  expect($toast).toHaveBeenCalledWith('图片大小不能超过10M', 3000)
  await answer('a')
  expect($toast).toHaveBeenCalledWith('上传失败')
  await answer('b', { url: '/b' })
  expect(urls()).toEqual(['/b'])
  // The file that is one byte over the limit is refused before a request is made, which leaves
  // those of a and b.
  expect(calls).toHaveLength(2)
})
