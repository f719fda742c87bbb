import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import MaterialDetail from '@/pages/packageManager1/material-manage/material-detail.vue'
import Library from '@/pages/packageManager1/material-manage/index.vue'
import { pageUrl, stack, topPage, type Kept } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { useAppPermissionsStore } from '@/store/modules/appPermissions'
import { actAs, choose, standOn, startTestApp, type SentCall } from '@/testing'
import MediaField from './MediaField.vue'
import { usePickMedia, type MediaWish } from './pickMedia'

const folders = [
  { number: 'shared', name: '平台', editFlag: false },
  {
    number: 'own',
    name: '我的',
    editFlag: true,
    subFolders: [
      {
        number: 'tea',
        name: '茶叶',
        editFlag: true,
        subFolders: [{ number: 'green', name: '绿茶', editFlag: true }],
      },
      { number: 'cups', name: '杯子', editFlag: true },
    ],
  },
]
const picture = (number: string) => ({
  number,
  name: `图${number}`,
  url: `/${number}.png`,
  subType: 2,
  editFlag: true,
})
const folder = (number: string, name: string) => ({ number, name, url: '', subType: 0, editFlag: true })
const files: Record<string, object[]> = {
  own: [folder('tea', '茶叶'), folder('cups', '杯子'), picture('1'), picture('2'), picture('3')],
  tea: [folder('green', '绿茶'), picture('4')],
  green: [picture('5')],
}

let calls: SentCall[]
const sentTo = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
beforeEach(() => {
  vi.mocked($toast).mockClear()
  calls = startTestApp({
    '/materialManage/allFolder': { ldata: folders },
    '/materialManage/fileList': ({ data }) => ({
      ldata: files[data.folderNo as string],
      mdata: { totalCount: 5 },
    }),
    '/materialManage/move': {},
    '/materialManage/delete': {},
    '/materialManage/edit': {},
  })
})

/* ---- picking ---- */

const taken = vi.fn()
function openEditor() {
  let pick: ReturnType<typeof usePickMedia>
  mount({
    setup() {
      pick = usePickMedia('pictures', taken)
      return () => null
    },
  })
  return pick!
}
async function pick(wish: MediaWish) {
  taken.mockReset()
  standOn('/editor')
  await openEditor()(wish)
  return drawn()
}
async function drawn() {
  const page = mount(Library)
  await flushPromises()
  return page
}
const numbersTaken = () => (taken.mock.calls[0]?.[0] as { number: string }[]).map(({ number }) => number)

it('hands one picture to the editor with a tap, and with two taps no more', async () => {
  const library = await pick({ kind: 'picture' })
  expect(sentTo('/materialManage/fileList')[0]).toMatchObject({ folderNo: 'own', subTypes: '[0,1,2]' })
  const tile = library.findAll('.tile').find((tile) => tile.text() === '图2')!
  await Promise.all([tile.trigger('click'), tile.trigger('click')])
  await flushPromises()
  expect([numbersTaken(), taken.mock.calls.length, topPage()?.route]).toEqual([['2'], 1, 'editor'])
})

it('hands over what is ticked in several folders, up to the limit, also after a reload', async () => {
  const library = await pick({ count: 3 })
  for (const name of ['图3', '图1', '茶叶', '图4']) {
    await tap(library, name)
    await flushPromises()
  }
  expect(taken).not.toHaveBeenCalled()
  library.unmount()

  const pages = stack.map((page) => ({ url: pageUrl(page), kept: JSON.stringify(page.kept) }))
  stack.length = 0
  for (const { url, kept } of pages) standOn(url).kept = JSON.parse(kept) as Kept
  const reloaded = await drawn()
  await tap(reloaded, '绿茶')
  await flushPromises()
  await tap(reloaded, '图5')
  expect($toast).toHaveBeenCalledWith('最多选择3个')
  await tap(reloaded, '确认（3/3）')
  await flushPromises()
  openEditor()
  expect(numbersTaken()).toEqual(['1', '3', '4'])
})

type File = ReturnType<typeof picture>
it('exchanges the picture of a form that is tapped, in its place', async () => {
  standOn('/editor')
  const pictures = ref(['1', '2', '3'].map(picture))
  const form = mount(() =>
    h(MediaField<File>, {
      name: 'pictures',
      maxCount: 3,
      modelValue: pictures.value,
      'onUpdate:modelValue': (files: File[]) => (pictures.value = files),
    }),
  )
  await form.get('[aria-label=更换图片2]').trigger('click')
  await flushPromises()
  await choose([picture('4')])
  expect(pictures.value.map(({ number }) => number)).toEqual(['1', '4', '3'])
})

/* ---- the library ---- */

it('finds by name what lies in the open folder, however much that is', async () => {
  const cups = Array.from({ length: 150 }, (_, index) => picture(`C${index}`))
  calls = startTestApp({
    '/materialManage/allFolder': { ldata: folders },
    '/materialManage/fileList': ({ data: { folderNo, pageNo } }) => ({
      ldata: folderNo === 'cups' ? cups.slice(100 * (Number(pageNo) - 1), 100 * Number(pageNo)) : files.own,
      mdata: { totalCount: cups.length },
    }),
  })
  standOn('/library')
  const library = await drawn()
  await tap(library, '杯子')
  await flushPromises()
  const opened = calls.length
  await library.get('[role=search] input').setValue(' c14')
  await library.get('[role=search]').trigger('submit')
  await flushPromises()
  expect(library.findAll('.tile').map((tile) => tile.text())).toEqual(
    ['14', '140', '141', '142', '143', '144', '145', '146', '147', '148', '149'].map((end) => `图C${end}`),
  )
  expect(calls.slice(opened).map(({ data }) => data)).toMatchObject([
    { folderNo: 'cups', pageNo: '1' },
    { folderNo: 'cups', pageNo: '2' },
  ])
  await tap(library, '清除')
  expect(library.findAll('.tile')).toHaveLength(100)
})

it('moves a folder anywhere but into itself or below', async () => {
  standOn('/library')
  const library = await drawn()
  await library.get('[aria-label="更多：茶叶"]').trigger('click')
  await flushPromises()
  await tap(library, '移动')
  await flushPromises()
  for (const fold of library.findAll('[aria-label=展开]')) await fold.trigger('click')
  expect(
    library.findAll('[role=radio]:not(:disabled)').map((radio) => radio.attributes('aria-label')),
  ).toEqual(['我的', '杯子'])
  await library.get('[role=radio][aria-label=杯子]').trigger('click')
  await tap(library, '确认')
  await flushPromises()
  expect(sentTo('/materialManage/move')).toEqual([
    expect.objectContaining({ folderNo: 'cups', numberList: ['tea'] }),
  ])
})

it('says so when there is no folder', async () => {
  startTestApp({ '/materialManage/allFolder': {} })
  standOn('/library')
  expect((await drawn()).text()).toContain('还没有素材文件夹')
})

it.each([
  {
    operator: {
      operateEntityType: '3',
      operateEntityNo: 'S',
      operatedEntityType: '8',
      operatedEntityNo: 'A',
    },
    owner: 'S',
  },
  { operator: { operateEntityType: '7', operateEntityNo: 'C' }, owner: undefined },
])('shows the library of the operator: $owner', async ({ operator, owner }) => {
  actAs({ entity: operator })
  standOn('/library')
  await drawn()
  const { operatedEntityNo, ownerEntityNo } = sentTo('/materialManage/allFolder')[0]!
  expect([operatedEntityNo, ownerEntityNo]).toEqual([owner, owner])
})

/* ---- uploads ---- */

it('saves five files once all are on the server, one kind after the other, and none twice', async () => {
  const broken = new Set(['c', '/edit'])
  calls = startTestApp({
    '/upload/uploadFile': ({ data }) => {
      const { name } = data.file as File
      return broken.delete(name) ? { result: 0, message: '繁忙' } : { mdata: { ossUrl: `/${name}`, size: 1 } }
    },
    '/materialManage/edit': ({ data }) =>
      data.subType === '3' && broken.delete('/edit') ? { result: 0 } : {},
  })
  const types = { a: 'image/png', b: 'image/png', c: 'image/png', d: 'image/png', e: 'video/mp4' }
  const chosen = Object.entries(types).map(([name, type]) => new File(['x'], name, { type }))
  usePhone({ chooseFiles: async () => chosen })
  vi.spyOn(HTMLVideoElement.prototype, 'src', 'set').mockImplementation(function (this: HTMLVideoElement) {
    queueMicrotask(() => this.onerror?.('unknown'))
  })
  const permission = { permissionType: 'camera', usage: 'upload', keyword: 'getFlag', value: true } as const
  useAppPermissionsStore().setPermissionsList(permission)
  standOn('/library')
  standOn('/detail?executionType=1&addNumber=own&showFolderText=我的')
  const page = mount(MaterialDetail, { global: { config: { errorHandler: () => {} } } })
  await flushPromises()
  await page.get('[aria-label=添加图片或视频]').trigger('click')
  await flushPromises()
  const save = async () => {
    await page.get('form').trigger('submit')
    await flushPromises()
  }
  await save()
  expect($toast).toHaveBeenLastCalledWith('有文件上传失败，请重试或移除')
  await page.get('.failed').trigger('click')
  await flushPromises()
  await save()
  await save()
  const sent = sentTo('/materialManage/edit').map(({ subType, folderNo, fileList }) => [
    subType,
    folderNo,
    (fileList as { url: string }[]).map(({ url }) => url).join(' '),
  ])
  expect(sent).toEqual([
    ['2', 'own', '/a /b /c /d'],
    ['3', 'own', '/e'],
    ['3', 'own', '/e'],
  ])
})
