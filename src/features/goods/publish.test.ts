import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import HighSet from '@/pages/packageManager1/goods/high-set.vue'
import Publish from '@/pages/packageManager1/goods/publish.vue'
import { topPage } from '@/platform/pages'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import type { GoodsRecord, SkuRecord } from './goods'

beforeEach(() => void vi.clearAllMocks())

const SAVE = '/sellerEntity/insertOrUpdateSellerProduct'
const sku = (color: string, size: string, more: SkuRecord = {}): SkuRecord => ({
  specificationParam: [
    { key: '颜色', value: color },
    { key: '尺码', value: size },
  ],
  stockAmountStr: '5',
  priceStr: '9.9',
  ...more,
})
const record: GoodsRecord = {
  sellerProductSkuDtoList: [
    sku('红+L', 'S', { skuNoStr: '1', priceStr: '9.5' }),
    sku('红', 'L+S', { skuNoStr: '2' }),
  ],
  specificationEnumList: [{ key: '颜色' }, { key: '尺码' }],
  sellerProductDetailList: [{ title: '杯子' }, { title: '红杯子', detailSkuDtoList: [sku('红', 'L+S')] }],
  categoryInfoDto: { categoryNo: '31', categoryName: '茶器' },
  ownerEntityInfo: { entityNo: '10', entityName: '小集', entityType: '8' },
  shopInfo: { entityNo: '20', entityName: '小集', entityType: '6' },
  deliveryType: 0,
  freightTemplateNo: '43',
}
const acting = { operateEntityNo: '90', operateEntityType: '1' }
const templates = {
  ldata: [
    { number: '44', name: '茶', defaultFlag: 1 },
    { number: '43', name: '大件' },
  ],
}

async function open(url: string, replies = {}): Promise<{ page: VueWrapper; calls: SentCall[] }> {
  const calls = startTestApp({
    '/sellerEntity/getSellerProduct': { mdata: record },
    '/freightTemplate/list': templates,
    [SAVE]: {},
    ...replies,
  })
  actAs({ entity: acting })
  standOn('/list')
  standOn(url)
  const page = mount(Publish)
  await flushPromises()
  return { page, calls }
}
const sent = (calls: SentCall[]) => calls.filter(({ path }) => path === SAVE).map(({ data }) => data)

it('saves goods as they came: each SKU with its own detail, also where their joined values are the same', async () => {
  const { page, calls } = await open('/edit?numberStr=66')
  await page.find('form').trigger('submit')
  await page.find('form').trigger('submit')
  await flushPromises()
  expect(sent(calls)).toHaveLength(1)
  expect(sent(calls)[0]).toMatchObject({
    ...acting,
    executionType: 2,
    numberStr: '66',
    categoryNoStr: '31',
    deliveryType: '0',
    freightTemplateNo: '43',
    ownerEntityNo: '10',
    shopNo: '20',
    sellerProductSkuDtoList: [{ skuNoStr: '1', priceStr: '9.5' }, { skuNoStr: '2' }],
    sellerProductDetailList: [
      { detailSkuDtoList: [] },
      { title: '红杯子', detailSkuDtoList: [{ skuNoStr: '2' }] },
    ],
  })
})

it('leaves the stock as it is now, unless it was entered', async () => {
  let stocks = ['5', '6', '7', '8']
  const { page, calls } = await open('/edit?numberStr=66', {
    '/sellerEntity/getSellerProduct': () => ({
      mdata: {
        ...record,
        sellerProductSkuDtoList: stocks.map((stockAmountStr, index) =>
          sku('红', `${index}`, { skuNoStr: index < 2 ? `${index}` : undefined, stockAmountStr }),
        ),
      },
    }),
  })
  await page.findAll('[aria-label=库存]')[1]!.setValue('20')
  stocks = ['3', '4', '1', '2']
  await page.find('form').trigger('submit')
  await flushPromises()
  const saved = sent(calls)[0]!.sellerProductSkuDtoList as SkuRecord[]
  expect(saved.map(({ stockAmountStr }) => stockAmountStr)).toEqual(['3', '20', '1', '2'])
  expect($toast.ask).not.toHaveBeenCalled()
})

it('saves a price beside that of a colleague, who has changed another SKU', async () => {
  let prices = ['1', '2']
  const { page, calls } = await open('/edit?numberStr=66', {
    '/sellerEntity/getSellerProduct': () => ({
      mdata: {
        ...record,
        sellerProductSkuDtoList: prices.map((priceStr, index) =>
          sku('红', `${index}`, { skuNoStr: `${index}`, priceStr }),
        ),
      },
    }),
  })
  await page.findAll('[aria-label=价格]')[1]!.setValue('20')
  prices = ['3', '2']
  await page.find('form').trigger('submit')
  await flushPromises()
  expect(sent(calls)).toMatchObject([{ sellerProductSkuDtoList: [{ priceStr: '3' }, { priceStr: '20' }] }])
})

it('saves nothing in place of goods that could not be loaded', async () => {
  const { page, calls } = await open('/edit?numberStr=66', {
    '/sellerEntity/getSellerProduct': { result: 0 },
  })
  await page.find('form').trigger('submit')
  await flushPromises()
  expect(sent(calls)).toEqual([])
})

it.each<[string, Partial<GoodsRecord>]>([
  ['请选择归属', { ownerEntityInfo: undefined }],
  ['请选择关联店铺', { shopInfo: undefined }],
  ['必须添加一个规格', { sellerProductSkuDtoList: [] }],
  ['请输入商品标题', { sellerProductDetailList: [{ title: ' ' }] }],
  ['请输入规格', { sellerProductSkuDtoList: [sku('红', '')] }],
  ['库存不能为空', { sellerProductSkuDtoList: [sku('红', 'L', { stockAmountStr: '' })] }],
  ['规格设置重复', { sellerProductSkuDtoList: [sku('红', 'L'), sku('红', 'L')] }],
])('refuses with %s', async (message, wrong) => {
  const { page, calls } = await open('/edit?numberStr=66', {
    '/sellerEntity/getSellerProduct': { mdata: { ...record, ...wrong } },
  })
  await page.find('form').trigger('submit')
  expect($toast).toHaveBeenLastCalledWith(message)
  expect(sent(calls)).toEqual([])
})

it('takes the SKUs over in their order when they are confirmed, and a detail loses those that are gone', async () => {
  const { page, calls } = await open('/edit?numberStr=66')
  await page.find('.heading button').trigger('click')
  await flushPromises()
  expect(topPage()!.route).toBe('packageManager1/goods/high-set')

  const table = mount(HighSet)
  await flushPromises()
  await table.findAll('[aria-label="删除规格"]')[1]!.trigger('click')
  await tap(table, '+新增规格')
  await table.find('form').trigger('submit')
  expect($toast).toHaveBeenLastCalledWith('请输入必填项')
  for (const [name, value] of Object.entries({ 颜色: '蓝', 尺码: 'M', 库存: '5.5', 价格: '1a2.345' }))
    await table.find(`[aria-label="${name}"]`).setValue(value)
  await table.find('[aria-label="库存"]').trigger('change')
  await table.find('form').trigger('submit')
  expect($toast).toHaveBeenLastCalledWith('请输入整数')
  await table.find('[aria-label="库存"]').setValue('5')
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000)
  await tap(table, '+新增规格')
  const more = { 颜色: '红+L', 尺码: 'XL', 库存: '1', 价格: '2', 货号: 'A 1' }
  for (const [name, value] of Object.entries(more)) await table.find(`[aria-label="${name}"]`).setValue(value)
  await table.find('form').trigger('submit')
  await vi.waitFor(() => expect(topPage()!.route).toBe('edit'))

  await page.find('form').trigger('submit')
  await flushPromises()
  expect(sent(calls)[0]).toMatchObject({
    sellerProductSkuDtoList: [
      { skuNoStr: '1' },
      { skuStr: '红+L+XL', itemNo: 'A1' },
      { skuStr: '蓝+M', stockAmountStr: '5', priceStr: '12.34' },
    ],
    sellerProductDetailList: [{}, { detailSkuDtoList: [] }],
  })
})

it('has no category left when the goods are given to another owner', async () => {
  const { page } = await open('/edit?numberStr=66')
  const category = () =>
    page
      .findAll('.znb-row')
      .find((row) => row.text().startsWith('商品类目'))!
      .text()
  expect(category()).not.toContain('请选择')
  page.findComponent({ name: 'seller-select-entity' }).vm.$emit('update:entity', { entityNo: '11' })
  await flushPromises()
  expect(category()).toContain('请选择')
})

it('takes another template when the shop is another one', async () => {
  const { page, calls } = await open('/edit?numberStr=66', {
    '/freightTemplate/list': ({ data }: SentCall) =>
      data.operatedEntityNo === '20' ? templates : { ldata: [{ number: '50', defaultFlag: '1' }] },
  })
  page
    .findComponent({ name: 'seller-select-entity' })
    .vm.$emit('update:shop', { entityNo: '21', entityName: '' })
  await flushPromises()
  await page.find('form').trigger('submit')
  await flushPromises()
  expect(sent(calls)[0]).toMatchObject({ shopNo: '21', freightTemplateNo: '50' })
})

it('saves no template of the shop that was chosen before', async () => {
  const { page, calls } = await open('/edit?numberStr=66', {
    '/freightTemplate/list': ({ data }: SentCall) =>
      data.operatedEntityNo === '20' ? templates : new Promise<object>(() => {}),
  })
  page.findComponent({ name: 'seller-select-entity' }).vm.$emit('update:shop', { entityNo: '21' })
  await flushPromises()
  await page.find('form').trigger('submit')
  await flushPromises()
  expect($toast).toHaveBeenLastCalledWith('请设置运费模板')
  expect(sent(calls)).toEqual([])
})

it.each([
  ['fills goods for a demand in from it', undefined],
  ['sells no goods for a demand that a colleague has put on sale meanwhile', '5'],
])('%s', async (_, sellerProductNo) => {
  const tasks: object[] = [{ demandNo: '99', sellerProductNo: '7' }]
  const { page, calls } = await open('/new?demandNo=9&relatedType=0', {
    '/demandTask/loadPawnProductInfo': {
      mdata: { price: 12, stock: 1, specification: '机械', title: '腕表' },
    },
    '/demandTask/list': () => ({ ldata: tasks }),
  })
  expect(page.text()).toContain('典当 9')
  expect(page.text()).not.toContain('新增')
  const owner = page.findComponent({ name: 'seller-select-entity' }).vm
  owner.$emit('update:entity', { entityNo: '10', entityType: '8' })
  owner.$emit('update:shop', { entityNo: '20' })
  await flushPromises()
  tasks.push({ demandNo: '9', sellerProductNo })
  await page.find('form').trigger('submit')
  await flushPromises()
  if (sellerProductNo) {
    expect(page.text()).toContain('该任务单已有关联商品')
    return expect(sent(calls)).toEqual([])
  }
  expect(sent(calls)[0]).toMatchObject({
    executionType: 1,
    relatedNo: '9',
    relatedType: '0',
    sellerProductSkuDtoList: [{ priceStr: '12', stockAmountStr: '1', skuStr: '机械' }],
    sellerProductDetailList: [{ title: '腕表' }],
  })
})

it('lets go of a template that was deleted meanwhile', async () => {
  let rows = templates.ldata
  const { page, calls } = await open('/edit?numberStr=66', {
    '/freightTemplate/list': () => ({ ldata: rows }),
  })
  expect(page.text()).toContain('大件')
  rows = rows.slice(0, 1)
  topPage()!.events.emit('hide')
  topPage()!.events.emit('show')
  await flushPromises()
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(sent(calls)).toMatchObject([{ freightTemplateNo: '44' }])
})

it('saves nothing over goods of which the answer says nothing', async () => {
  const { page, calls } = await open('/edit?numberStr=66', {
    '/sellerEntity/getSellerProduct': { mdata: null },
  })
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(sent(calls)).toEqual([])
  expect(page.text()).toContain('重新加载')
})
