import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import ContentForm from '@/pages/packageManager1/share-publish/add-content.vue'
import ContentList from '@/pages/packageManager1/share-publish/content-list.vue'
import ChannelForm from '@/pages/packageManager1/share-publish/add-category.vue'
import ChannelList from '@/pages/packageManager1/share-publish/category.vue'
import SubjectList from '@/pages/packageManager1/share-publish/subject.vue'
import { usePhone } from '@/platform/phone'
import { useAppPermissionsStore } from '@/store/modules/appPermissions'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
const refusal = { result: 0, message: '繁忙' }

const app = { entityType: '8', entityNo: '100', entityName: '小集' }
const channels = [
  {
    number: '1',
    name: '好物',
    hiddenFlag: 0,
    priority: 1,
    deleteMarker: 0,
    entityInfo: app,
    childNodeList: [
      { number: '11', name: '茶', hiddenFlag: 1, priority: 2 },
      { number: '12', name: '餐桌', hiddenFlag: 0, priority: 3 },
    ],
  },
  { number: '2', name: '故事', hiddenFlag: 0, priority: 4, deleteMarker: 1, childNodeList: [] },
]
const asSeller = {
  operateEntityType: '3',
  operateEntityNo: '80',
  operatedEntityType: '3',
  operatedEntityNo: '80',
}

let calls: SentCall[]
const sentTo = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)

async function openPage(page: Component, url: string, replies: Parameters<typeof startTestApp>[0]) {
  calls = startTestApp({
    '/publish/getCategoryList': { ldata: channels },
    '/publish/getPublishEntityList': { ldata: [{ number: '56', name: '小集', avatarUrl: '/56.png' }] },
    ...replies,
  })
  actAs({ entity: asSeller })
  const permission = { permissionType: 'camera', usage: 'upload', keyword: 'getFlag', value: true } as const
  useAppPermissionsStore().setPermissionsList(permission)
  standOn('/list')
  standOn(url)
  const wrapper = mount(page, {
    attachTo: document.body,
    global: { config: { errorHandler: () => {} } },
  })
  await flushPromises()
  return wrapper
}
type Wrapper = Awaited<ReturnType<typeof openPage>>

const tapped = async (page: Wrapper, name: string) => {
  await tap(page, name)
  await flushPromises()
}
const submit = async (page: Wrapper) => {
  await page.get('form').trigger('submit')
  await flushPromises()
}

/* ---- channels ---- */

it('shows and hides a channel, which stays as it was when that fails, and whose it was', async () => {
  const answers = [refusal, {}]
  const page = await openPage(ChannelList, '/category', {
    '/publish/insertOrUpdateCategory': () => answers.shift()!,
  })
  const rows = page.findAll('li').map((row) => row.findAll('button').map((button) => button.text()))
  expect(rows).toEqual([['修改'], ['修改', '删除'], ['修改', '删除'], ['修改', '删除']])

  const toggle = page.get('[aria-label=显示茶]')
  await toggle.trigger('click')
  await flushPromises()
  expect(toggle.attributes('aria-checked')).toBe('false')
  await toggle.trigger('click')
  await flushPromises()
  expect(sentTo('/publish/insertOrUpdateCategory')[1]).toMatchObject({
    type: '2',
    number: '11',
    name: '茶',
    priority: '2',
    hiddenFlag: '0',
    superCategoryNo: '1',
    ...asSeller,
    ownerEntityNo: '100',
  })
  expect(sentTo('/publish/getCategoryList')).toHaveLength(5)
})

it('keeps a channel with its owner and below its parent', async () => {
  const stored = { number: '2', name: '故事', hiddenFlag: 1, entityInfo: app }
  const page = await openPage(ChannelForm, '/add-category?type=2&number=2', {
    '/publish/getCategoryList': { ldata: [channels[0], stored] },
    '/publish/insertOrUpdateCategory': {},
  })
  await submit(page)
  expect(lastToast()).toBe('请输入序号')
  await page.get('[aria-label=排序]').setValue('7')
  await page.get('.field').trigger('click')
  await flushPromises()
  expect(page.findAll('.znb-sheet li').map((row) => row.text())).toEqual(['好物'])
  await tapped(page, '好物')
  await tapped(page, '确定')
  await submit(page)
  expect(sentTo('/publish/insertOrUpdateCategory')).toEqual([
    expect.objectContaining({
      type: '2',
      number: '2',
      name: '故事',
      hiddenFlag: '1',
      priority: '7',
      superCategoryNo: '1',
      ownerEntityType: '8',
      ownerEntityNo: '100',
    }),
  ])
})

/* ---- publishers ---- */

it('gives an avatar to the publisher for whom it was chosen, and to no other', async () => {
  let answer = (_: object) => {}
  const page = await openPage(SubjectList, '/subject', {
    '/upload/getPromotionUrl': () => new Promise<object>((resolve) => (answer = resolve)),
    '/publish/insertOrUpdatePublishEntity': {},
  })
  usePhone({ choosePictures: async () => [new File(['x'], 'a.png', { type: 'image/png' })] })
  const avatars = () => page.findAll('.znb-modal img').map((picture) => picture.attributes('src'))

  await tapped(page, '新增')
  await tapped(page, '添加图片')
  const late = answer
  await tapped(page, '取消')
  await tapped(page, '新增')
  late({ mdata: { ossUrl: '/late.png' } })
  await flushPromises()
  expect(avatars()).toEqual([])

  await page.get('[aria-label=主体名称]').setValue('茶山')
  await tapped(page, '确认')
  expect(lastToast()).toBe('请上传头像')
  await tapped(page, '添加图片')
  answer({ mdata: { ossUrl: '/new.png' } })
  await flushPromises()
  await tapped(page, '确认')
  expect(sentTo('/publish/insertOrUpdatePublishEntity')).toEqual([
    expect.objectContaining({ type: '1', name: '茶山', avatarUrl: '/new.png' }),
  ])
})

/* ---- contents ---- */

it('deletes a content once that is confirmed', async () => {
  const page = await openPage(ContentList, '/content-list', {
    '/shareContent/getShareContentList': { ldata: [{ numberStr: '54', name: '龙井', statusStr: 1 }] },
    '/shareContent/deleteShareContent': {},
  })
  vi.mocked($toast.confirm).mockResolvedValueOnce(false)
  await tapped(page, '删除')
  expect(sentTo('/shareContent/deleteShareContent')).toEqual([])
  await vi.mocked($toast.confirm).mock.lastCall![1]()
  expect(sentTo('/shareContent/deleteShareContent')).toMatchObject([{ number: '54', ...asSeller }])
})

const goods = {
  url: 'https://item/9',
  allianceType: 3,
  itemId: 'sign9',
  itemIdForShow: '9',
  title: '蓝莓',
  commonShowWords: '蓝莓\n',
  recommendationReason: '券后74元',
  smallImages: ['/1.png', '/2.png'],
  commentWordList: ['一', '二', '三'],
}
const stored = {
  categoryList: [
    { categoryNumberStr: '1', childrenNumberStrList: ['12', '11'] },
    { categoryNumberStr: '99', childrenNumberStrList: ['991'] },
  ],
  publishEntityNoStr: '56',
  type: 0,
  name: '蓝莓',
  remark: '',
  shareProductDto: goods,
  showTextType: 1,
  customText: '旧文案',
  showMaterialType: 1,
  customMaterialList: [{ imgUrl: '/old.png' }],
  showMaterialQuantity: 3,
  commentTextHiddenFlag: 0,
  customCommentText: '',
  expectPublishTimeStr: '',
}
const save = '/shareContent/insertOrUpdateShareContent'
const pictures = (sent: Record<string, unknown> | undefined) =>
  JSON.parse(String(sent?.customMaterialListStr || '[]')) as object[]

it('saves an existing content as it is shown, and nothing before it has come', async () => {
  const answers = [refusal, { mdata: stored }]
  const page = await openPage(ContentForm, '/add-content?number=54', {
    '/shareContent/getShareContentDetail': () => answers.shift() ?? { mdata: stored },
    [save]: {},
  })
  expect(page.find('button[type=submit]').exists()).toBe(false)
  await tapped(page, '重新加载')
  await submit(page)
  const [sent] = sentTo(save)
  expect(sent).toMatchObject({
    executionType: '2',
    number: '54',
    categoryListStr: '12,11',
    publishEntityNo: '56',
    itemAllianceType: '3',
    itemId: 'sign9',
    itemIdForShow: '9',
    itemOriginalUrl: 'https://item/9',
    showTextType: '1',
    customText: '蓝莓\n券后74元',
    showMaterialQuantity: '3',
  })
  expect(pictures(sent)).toEqual([
    { imgUrl: '/1.png', useVideoFlag: 0, videoUrl: '' },
    { imgUrl: '/2.png', useVideoFlag: 0, videoUrl: '' },
  ])
  expect(page.findAll('.comments p').map((line) => line.text())).toEqual(['二', '三'])
})

it('keeps the link, words and pictures of goods that are taken away', async () => {
  const page = await openPage(ContentForm, '/add-content?number=54', {
    '/shareContent/getShareContentDetail': { mdata: stored },
    [save]: {},
  })
  await tapped(page, '删除')
  await submit(page)
  expect(pictures(sentTo(save)[0])).toHaveLength(2)
  expect(sentTo(save)).toMatchObject([
    { itemAllianceType: '', itemId: '', itemOriginalUrl: goods.url, customText: '蓝莓\n券后74元' },
  ])
})

it('takes words that move by themselves for no change of somebody else', async () => {
  let sales = 0
  const page = await openPage(ContentForm, '/add-content?number=54', {
    '/shareContent/getShareContentDetail': () => ({
      mdata: { ...stored, shareProductDto: { ...goods, recommendationReason: `月销${++sales}件` } },
    }),
    [save]: {},
  })
  await tapped(page, '删除')
  await submit(page)
  expect(sentTo(save)).toMatchObject([{ itemId: '', customText: '蓝莓\n月销1件' }])
})

it('finds goods by their link, and takes those that were last found', async () => {
  const found: Record<string, object | undefined> = { one: { ...goods, itemId: '1', allianceType: 0 } }
  let answer = (_: object) => {}
  const page = await openPage(ContentForm, '/add-content', {
    '/marketingProductScheme/productPreview': ({ data }) => ({
      mdata: { accurateProductDto: found[String(data.query)] },
    }),
    '/product/getProductShareMsg': () => new Promise<object>((resolve) => (answer = resolve)),
    [save]: {},
  })
  const enter = (link: string) => page.get('[aria-label=商品链接]').setValue(link)
  await tapped(page, '添加商品')
  await tapped(page, '预览')
  expect(lastToast()).toBe('请输入商品链接')
  await enter('one')
  await tapped(page, '预览')
  await enter('two')
  await tapped(page, '预览')
  expect(lastToast()).toBe('解析失败')
  await enter('one')
  await tapped(page, '预览')
  await tapped(page, '确定')
  await submit(page)
  expect(lastToast()).toBe('商品文案加载中，请稍候')

  // Taken away before their words have come.
  await tapped(page, '删除')
  answer({ mdata: goods })
  await flushPromises()
  await tapped(page, '自动文案')
  await submit(page)
  expect(sentTo('/product/getProductShareMsg')).toMatchObject([
    { productUrl: 'https://item/9', allianceType: '0' },
  ])
  expect(sentTo(save)).toMatchObject([{ executionType: '1', itemId: '', customText: '' }])
})

it('saves no content without a picture that could not be uploaded', async () => {
  const page = await openPage(ContentForm, '/add-content', {
    '/upload/getShareContentImgUrl': { mdata: {} },
    [save]: {},
  })
  usePhone({ choosePictures: async () => [new File(['x'], 'a.png', { type: 'image/png' })] })
  await tapped(page, '上传图片')
  await submit(page)
  expect(lastToast()).toBe('有文件上传失败，请重试或移除')
  await tapped(page, '取消上传')
  await submit(page)
  expect(sentTo(save)).toMatchObject([{ customMaterialListStr: '' }])
})

it('gives a picture a video, and takes it away again', async () => {
  const own = { ...stored, type: 1, showMaterialType: 0, shareProductDto: undefined }
  const page = await openPage(ContentForm, '/add-content?number=54', {
    '/shareContent/getShareContentDetail': { mdata: own },
    '/upload/getVideoUrl': { mdata: { ossUrl: '/a.mp4' } },
    [save]: refusal,
  })
  vi.spyOn(HTMLVideoElement.prototype, 'src', 'set').mockImplementation(function (this: HTMLVideoElement) {
    queueMicrotask(() => this.onerror?.('unknown'))
  })
  usePhone({ chooseFiles: async () => [new File(['x'], 'a.mp4', { type: 'video/mp4' })] })
  await tapped(page, '查看图片1')
  await tapped(page, '上传视频')
  await tapped(page, '确定')
  await submit(page)
  await tapped(page, '查看图片1')
  await page.get('.znb-modal [aria-label=删除]').trigger('click')
  await flushPromises()
  await tapped(page, '取消')
  await submit(page)
  expect(sentTo(save).map(pictures)).toEqual([
    [{ imgUrl: '/old.png', useVideoFlag: 1, videoUrl: '/a.mp4' }],
    [{ imgUrl: '/old.png', useVideoFlag: 0, videoUrl: '' }],
  ])
})
