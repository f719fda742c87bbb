import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import type { Component } from 'vue'
import { expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import BlockEditor from '@/pages/packageManager1/app-decoration/page-block-manage/function-edit.vue'
import Conditions from '@/pages/packageManager1/app-decoration/page-block-manage/set-conditions.vue'
import PageEditor from '@/pages/packageManager1/app-decoration/page-manage/edit.vue'
import TargetEditor from '@/pages/packageManager1/app-decoration/target-manage/edit.vue'
import { topPage } from '@/platform/pages'
import { useAppDecorationStore } from '@/store/modules/appDecoration'
import { choose, standOn, startTestApp, type SentCall } from '@/testing'
import { preview } from './preview'
import { readParam, writeParam } from './targetParam'

const detail = { number: '7', name: '旧页块', templateType: '32' }
let calls: SentCall[]
async function open(component: Component, url: string, replies = {}, mode = 0): Promise<VueWrapper> {
  calls = startTestApp({
    '/appRenovationTarget/selectTargetTypeList': { ldata: [{ label: '指定页面', value: 0 }] },
    '/appPageBlock/selectTemplateList': {},
    '/page/type': { mdata: { data: { 0: '自定义' } } },
    '/appPageBlock/edit': {},
    '/appRenovationTarget/edit': {},
    '/page/edit': {},
    ...replies,
  })
  useAppDecorationStore().setDecorationType(mode)
  standOn('/list')
  standOn(url)
  const page = mount(component)
  await vi.dynamicImportSettled() // the editor of a block's type
  await flushPromises()
  return page
}
const save = async (page: VueWrapper) => {
  await page.get('form').trigger('submit')
  await flushPromises()
}
const sent = (path: string) => calls.filter((call) => call.path === path).at(-1)?.data
const row = (page: VueWrapper, label: string) =>
  page.findAll('.znb-row').find((one) => one.get('.znb-row__label').text().startsWith(label))!

it('a caption keeps its text when its target is changed and removed', async () => {
  const page = await open(BlockEditor, '/edit?executionType=1&templateType=32')
  await page.get('[aria-label=名称]').setValue('公告')
  await page.get('[aria-label=文案]').setValue('更多')
  const pick = async (target: object) => {
    await tap(page, '新增目标')
    await flushPromises()
    await choose(target)
    await flushPromises()
  }
  await pick({ number: '1', name: '首页', targetType: '0', iconUrl: '/home.png' })
  await tap(page, '删除')
  await pick({ number: '2', name: '分类', targetType: '0' })
  await save(page)
  const rightTextTarget = sent('/appPageBlock/edit')!.rightTextTarget
  expect(rightTextTarget).toMatchObject({ text: '更多', number: '2', condition: { conditions: [] } })
  expect(rightTextTarget).not.toHaveProperty('iconUrl')
})

it('a new tab is the one that is edited, and takes a target though it never had one', async () => {
  const page = await open(BlockEditor, '/edit?executionType=2&number=7', {
    '/appPageBlock/detail': { mdata: { ...detail, templateType: '64', targetList: [{ name: '推荐' }] } },
  })
  await tap(page, '新增目标')
  await flushPromises()
  await choose({ number: '1', name: '首页' })
  await tap(page, '新增')
  await page.get('[aria-label=分类名称]').setValue('关注')
  await save(page)
  expect(sent('/appPageBlock/edit')!.targetList).toMatchObject([
    { name: '推荐', target: { number: '1' } },
    { name: '关注', target: {} },
  ])
})

it('names the shop of a block, which keeps no more than its number', async () => {
  const page = await open(BlockEditor, '/edit?executionType=2&number=7', {
    '/appPageBlock/detail': {
      mdata: { ...detail, templateType: '56', shopDesignatedType: '0', sellerShopNo: '61' },
    },
    '/sellerShop/getSellerShopInfo': ({ data }: SentCall) => ({
      mdata: { name: `小集${data.sellerShopNo}` },
    }),
  })
  expect(row(page, '关联店铺').text()).toContain('小集61(61)')
  await save(page)
  expect(sent('/appPageBlock/edit')).toMatchObject({ sellerShopNo: '61' })
})

it('shows managers the page of a category with one of them', async () => {
  startTestApp({ '/category/portal/listChildren': { ldata: [{ number: '31' }] } })
  standOn('/list')
  await preview({ number: '9', type: '7' }, {})
  expect(topPage()!.query).toEqual({ pageNo: '9', categoryNo: '31' })
})

it('conditions come back to a new block as they were set', async () => {
  const page = await open(BlockEditor, '/edit?executionType=1&templateType=32')
  await page.get('[aria-label=名称]').setValue('公告')
  await row(page, '页块按条件显示').get('[role=switch]').trigger('click')
  await save(page)
  expect(sent('/appPageBlock/edit')).toBeUndefined() // who is to see it?

  await row(page, '设置显示条件').trigger('click')
  await flushPromises()
  const editor = mount(Conditions)
  await tap(editor, '销售团队')
  await save(editor)
  await new Promise((resolve) => setTimeout(resolve, 5))
  await flushPromises()
  await row(page, '设置显示条件').trigger('click')
  await flushPromises()
  const again = topPage()!.kept.part as { selectedList?: string[] }[][]
  expect(again[0]![0]!.selectedList).toEqual(['1'])
})

it('a block that failed to load is not saved over', async () => {
  let fails = true
  const page = await open(BlockEditor, '/edit?executionType=2&number=7', {
    '/appPageBlock/detail': () =>
      fails ? new Response('', { status: 500 }) : { mdata: { ...detail, firstBackGroundColor: '#ff1260' } },
  })
  await save(page)
  expect(sent('/appPageBlock/edit')).toBeUndefined()
  fails = false
  await save(page)
  await save(page)
  expect(sent('/appPageBlock/edit')).toMatchObject({
    number: '7',
    name: '旧页块',
    firstBackGroundColor: 'rgba(255,18,96,1)',
  })
})

it('parameters of a target are merged, and long numbers keep their digits', async () => {
  const page = await open(TargetEditor, '/edit?executionType=1')
  await page
    .get('[aria-label=参数]')
    .setValue('{"skuNo":12345678901234567890, "url":"a 12345678901234567890"}')
  await row(page, '快捷选择目标参数').trigger('click')
  await flushPromises()
  await choose({ number: '88' })
  await flushPromises()
  await save(page)
  expect(sent('/appRenovationTarget/edit')!.targetParam).toBe(
    '{"skuNo":12345678901234567890,"url":"a 12345678901234567890","pageNo":"88"}',
  )
})

it('a category stays when its choice is confirmed as it was, and only JSON is saved', async () => {
  const page = await open(TargetEditor, '/edit?executionType=1&defaultShopNo=5', {
    '/appRenovationTarget/selectTargetTypeList': { ldata: [{ label: '商城类目', value: 1 }] },
    '/category/list': { ldata: [{ tree: [{ number: '12345678901234567890', name: '茶' }] }] },
  })
  const param = page.get<HTMLTextAreaElement>('[aria-label=参数]')
  await param.setValue('{"pageNo":12345678901234567890')
  await save(page)
  expect(sent('/appRenovationTarget/edit')).toBeUndefined()
  await param.setValue('{"pageNo":12345678901234567890,"from":"tea"}')
  await row(page, '快捷选择目标参数').trigger('click')
  await flushPromises()
  await tap(page, '确认')
  expect(param.element.value).toBe('{"pageNo":12345678901234567890,"from":"tea"}')
})

it('the words of a text icon are changed in its settings, whatever else these have', async () => {
  const page = await open(TargetEditor, '/edit?executionType=1')
  await tap(page, '文字转图片')
  await page.get('[aria-label=文字转图片]').setValue('{"text":"演示文字","textSize":"20px"}')
  await page.get('[aria-label=图标文字]').setValue('满减')
  await save(page)
  expect(sent('/appRenovationTarget/edit')!.iconText).toBe('{"text":"满减","textSize":"20px"}')
})

it.each([
  ['', {}],
  ['5', undefined],
  ['null', undefined],
  ['[1]', undefined],
  ['{"a":', undefined],
])('only records are parameters: %s', (text, param) => expect(readParam(text)).toEqual(param))

it('a record without long numbers is written as it was', () =>
  expect(writeParam(readParam('{"a": 1.5, "b": "\\"x\\""}')!)).toBe('{"a":1.5,"b":"\\"x\\""}'))

it('a new target waits for the kinds of targets, and asks again for them', async () => {
  let fails = true
  const page = await open(TargetEditor, '/edit?executionType=1', {
    '/appRenovationTarget/selectTargetTypeList': () =>
      fails ? new Response('', { status: 500 }) : { ldata: [{ label: '指定页面', value: 0 }] },
  })
  await save(page)
  expect(sent('/appRenovationTarget/edit')).toBeUndefined()
  fails = false
  await save(page)
  await save(page)
  expect(sent('/appRenovationTarget/edit')).toMatchObject({ targetType: '0' })
})

it('a page keeps the blocks that others have put there meanwhile, and shows their text before it drops it', async () => {
  const stored = {
    number: '9',
    remark: '首页',
    type: '1',
    templateType: '1',
    title: '首页',
    bodyConfigs: [{ number: '1' }],
  }
  const page = await open(PageEditor, '/edit?executionType=2&number=9', {
    '/page/detail': () => ({ mdata: stored }),
  })
  await page.get('[aria-label=标题]').setValue('我的标题')
  stored.title = '别人的标题'
  await save(page)
  expect(sent('/page/edit')).toBeUndefined()
  const title = () => page.get<HTMLInputElement>('[aria-label=标题]').element.value
  await tap(page, '查看另一份')
  expect(title()).toBe('别人的标题')
  await tap(page, '查看另一份')
  stored.bodyConfigs = [{ number: '1' }, { number: '2' }]
  await save(page)
  expect(sent('/page/edit')).toMatchObject({ title: '我的标题', bodyBlockNoList: ['1', '2'] })
})

it('a block that was renamed in its own editor shows its new name, and is no change of the page', async () => {
  const page = await open(PageEditor, '/edit?executionType=2&number=9', {
    '/page/detail': {
      mdata: {
        number: '9',
        remark: '首页',
        templateType: '1',
        headerConfig: { number: '1', name: '旧' },
      },
    },
  })
  document.dispatchEvent(new Event('pointerdown'))
  await tap(page, '(旧)')
  await flushPromises()
  await choose({ name: '新' })
  expect(page.text()).toContain('(新)')
  expect(topPage()!.hasUnsaved!()).toBe(false)
})

it('a tap on a block of a PC page chooses another in its place', async () => {
  const replies = {
    '/page/detail': {
      mdata: {
        number: '9',
        remark: '首页',
        type: '10001',
        templateType: '8',
        pcHeaderConfig: { number: '1', name: '旧页头', type: '10002' },
      },
    },
  }
  const page = await open(PageEditor, '/edit?executionType=3&number=9', replies)
  await tap(page, '10002(旧页头)')
  await flushPromises()
  await choose({ number: '2', name: '新页头', templateType: '10002' })
  await flushPromises()
  await save(page)
  expect(sent('/page/edit')).toMatchObject({ executionType: '2', pcHeaderBlockNo: '2', style: 1 })

  // The console works on pages for phones, as before.
  page.unmount()
  expect(useAppDecorationStore().isPC).toBe(false)
})

it('a page is saved with its blocks in their order, and keeps its owner', async () => {
  const block = (number: string) => ({ number, name: number, type: '32' })
  const page = await open(PageEditor, '/edit?executionType=2&number=9', {
    '/page/detail': {
      mdata: {
        number: '9',
        remark: '首页',
        type: '1',
        templateType: '1',
        ownerEntityNo: '50',
        ownerEntityType: '8',
        bodyConfigs: ['1', '2', '3'].map(block),
        headerConfig: null,
      },
    },
  })
  await tap(page, '移除2')
  await page
    .findAll('section')
    .find((one) => one.text().startsWith('正文设置'))!
    .get('button')
    .trigger('click')
  await flushPromises()
  await choose({ number: '4', name: '新的', templateType: '32' })
  await flushPromises()
  await page.get('[aria-label=其他配置]').setValue('{oops')
  await save(page)
  expect(sent('/page/edit')).toBeUndefined()
  await page.get('[aria-label=其他配置]').setValue('')
  await save(page)
  expect(sent('/page/edit')).toMatchObject({
    bodyBlockNoList: ['1', '3', '4'],
    headerBlockNo: '',
    ownerEntityNo: '50',
    ownerEntityType: '8',
  })
})

it.each([
  [10002, { topNavMenuCentralList: [], leftLogoMaterialFileNoList: [] }],
  [10003, { leftNavMenuList: [] }],
  [10020, { leftLogoMaterialFileNoList: [] }],
  [10110, { enableAreaType: 0 }],
  [10111, { chartBlock: { rollInterval: 200, dataColumn: [] } }],
  [10112, { chartBlock: { fontColor: 'rgba(0,0,0,1)', dataSourceList: [] } }],
  [10113, { chartBlock: { dataColumn: [{ type: 4 }, { type: 3, sequence: 1 }] } }],
  [10114, { chartBlock: { dataColumn: [{ type: 5 }, { type: 6 }, { type: 3 }, { type: 7 }] } }],
  [10115, { chartBlock: { content: '' } }],
  [10117, { chartBlock: { fontColor: 'rgba(255,255,255,1)' } }],
  [10118, { navigationTargetList: [] }],
])('a block of type %i is made, saved, and the same when it is saved again', async (type, fields) => {
  const page = await open(BlockEditor, `/edit?executionType=1&templateType=${type}`, {}, 1)
  await page.get('[aria-label=名称]').setValue('电脑端')
  if (type === 10110) await tap(page, '整个页面')
  await save(page)
  const first = sent('/appPageBlock/edit')!
  expect(first).toMatchObject(fields)

  const again = await open(
    BlockEditor,
    '/edit?executionType=2&number=7',
    { '/appPageBlock/detail': { mdata: first } },
    1,
  )
  await save(again)
  expect(sent('/appPageBlock/edit')).toEqual({ ...first, executionType: '2' })
})

it.each([11, 16, 17, 21, 22, 28, 32, 36, 60, 64, 10002, 10003, 10112, 10114, 10118])(
  'a remark on a block of type %s that says little of itself changes nothing else',
  async (type) => {
    const page = await open(BlockEditor, '/edit?executionType=2&number=7', {
      '/appPageBlock/detail': { mdata: { ...detail, templateType: type } },
    })
    document.dispatchEvent(new Event('pointerdown'))
    await page.get('[aria-label=备注]').setValue('春天')
    await save(page)
    expect(sent('/appPageBlock/edit')).toMatchObject({ name: detail.name, description: '春天' })
    expect(sent('/appPageBlock/edit')).not.toHaveProperty('titleTextColor')
  },
)

it('a colour that a block has never had is unset, and is sent once it is confirmed', async () => {
  const page = await open(BlockEditor, '/edit?executionType=2&number=7', {
    '/appPageBlock/detail': { mdata: { ...detail, templateType: '16' } },
  })
  const swatch = page.get('[aria-label=标题文字颜色]')
  expect(swatch.get('i').attributes('style')).toBeUndefined()
  await swatch.trigger('click')
  await vi.dynamicImportSettled()
  await flushPromises()
  await tap(page, '确定')
  await save(page)
  expect(sent('/appPageBlock/edit')).toMatchObject({ titleTextColor: 'rgba(0,0,0,1)' })
})

it('columns of a chart are numbered by their places, and keep the pictures that the server has of them', async () => {
  const column = { title: '名', imageInfoList: [{ imgUrl: '/a.png', imgNo: '5' }] }
  const dataSourceList = [
    { dataName: '订单', dataColumn: [column, column, { title: '率' }] },
    { dataName: '退款' },
  ]
  const page = await open(BlockEditor, '/edit?executionType=2&number=7', {
    '/appPageBlock/detail': { mdata: { ...detail, templateType: '10112', chartBlock: { dataSourceList } } },
  })
  const said = vi.mocked($toast)
  said.mockClear()
  await tap(page, '删除')
  expect(said).toHaveBeenCalledExactlyOnceWith('横坐标无法删除')
  vi.spyOn($toast, 'ask').mockResolvedValueOnce(true)
  await tap(page, '数值1')
  await tap(page, '删除')
  await flushPromises()
  expect(page.findAll('[aria-selected=true]').map((tab) => tab.text())).toEqual(['订单', '横坐标'])
  await save(page)
  expect(sent('/appPageBlock/edit')!.chartBlock).toMatchObject({
    dataSourceList: [
      {
        sequence: 0,
        dataColumn: [
          { name: '横坐标', type: 2, imageList: ['5'] },
          { name: '数值1', title: '率', type: 3, sequence: 1, imageList: [] },
        ],
      },
      { sequence: 1, dataColumn: [{ name: '横坐标' }] },
    ],
  })
})

it.each([
  ['10115', { fontColor: '', content: '早' }, { fontColor: 'rgba(255,255,255,1)', content: '早' }],
  ['10111', { fontColor: '', rollingFlag: '0' }, { fontColor: '', rollingFlag: '0', rollInterval: 200 }],
  [
    '10114',
    { style: '2', dataColumn: [{ type: 6 }, { type: 6 }, { type: 3, sequence: 1 }] },
    { style: '2', dataColumn: [{ name: '文案1' }, { name: '文案2' }, { name: '数值1', sequence: 1 }] },
  ],
])('what a chart of type %s lacks is filled in', async (templateType, chartBlock, fields) => {
  const page = await open(BlockEditor, '/edit?executionType=2&number=7', {
    '/appPageBlock/detail': { mdata: { ...detail, templateType, chartBlock } },
  })
  await save(page)
  expect(sent('/appPageBlock/edit')!.chartBlock).toMatchObject(fields)
})

it('a PC page tells which of its blocks cover each other', async () => {
  const corners = (...[left, top, right, bottom]: (string | number)[]) => ({
    abscissaTopLeft: left,
    ordinateTopLeft: top,
    abscissaBottomRight: right,
    ordinateBottomRight: bottom,
  })
  const boxes: Record<string, object> = {
    订单: corners('0', '0', '6', '4'),
    客户: corners('6', '0', '12', '4'),
    商品: corners(5, 3, 8, 6),
    日期: corners('', '', '3', '3'),
  }
  const rightBodyConfigs = Object.keys(boxes).map((name) => ({ number: name, name, type: '10115' }))
  const page = await open(
    PageEditor,
    '/edit?executionType=2&number=9',
    {
      '/page/detail': { mdata: { number: '9', remark: '概况', templateType: '8', rightBodyConfigs } },
      '/appPageBlock/detail': ({ data }: SentCall) => {
        const name = String(data.number)
        return { mdata: { name, templateType: '10115', chartBlock: boxes[name] } }
      },
    },
    1,
  )
  const told = page.findAll('[role=alert]').map((line) => line.text().replace(/\s/g, ''))
  expect(told).toEqual(['「订单」「商品」重叠', '「客户」「商品」重叠'])

  standOn('/edit?executionType=1&templateType=10117')
  const added = mount(BlockEditor)
  await flushPromises()
  for (const [index, label] of ['左上角横坐标', '左上角纵坐标', '右下角横坐标', '右下角纵坐标'].entries())
    await added.get(`[aria-label=${label}]`).setValue(['0', '3', '2', '5'][index])
  expect(added.get('[role=alert]').text()).toBe('与「订单」重叠')
})
