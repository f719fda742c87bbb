import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import AddressEditor from '@/pages/packageManager1/address/add.vue'
import Editor from '@/pages/packageManager1/freight/add-freight.vue'
import { choose, standOn, startTestApp } from '@/testing'
import {
  pricingLine,
  readTemplate,
  savedTemplate,
  withMethods,
  type Draft,
  type Pricing,
  type Template,
} from './template'

beforeEach(() => void vi.clearAllMocks())

const byWeight: Pricing = {
  number: '9',
  pricingMethod: 1,
  initialCount: 1,
  initialAmount: 8,
  continuationCount: 1,
  continuationAmount: 2,
}
const template: Template = {
  name: '茶',
  defaultFlag: 1,
  shopNo: '6',
  shopName: '小集',
  refundCostOrder: [3, 0],
  selfPickEnableStatus: 2,
  selfPickAddressInfos: [{ addressNo: '41', contactName: '叶', street: '龙井路' }],
  areaIdNameMap: { 540100: '拉萨市' },
  costTypeConfigInfos: [
    {
      type: 2,
      costInfos: [{ costConfigInfos: [byWeight] }, { areaScope: [540100], costConfigInfos: undefined }],
    },
  ],
}

it('saves what was loaded: kinds that were never shown, a switched-off pickup with its places, every refund once', () => {
  expect(savedTemplate(readTemplate(template) as Draft)).toMatchObject({
    defaultFlag: 1,
    shopNo: '6',
    selfPickEnableStatus: '2',
    selfPickAddressNoList: ['41'],
    refundCostOrder: ['3', '0', '1', '2', '4', '5'],
    costTypeConfigInfos: [
      { type: '1', costInfos: [{ areaScope: [], costConfigInfos: [] }] },
      {
        type: '2',
        costInfos: [
          { areaScope: [], costConfigInfos: [byWeight] },
          { areaScope: ['540100'], costConfigInfos: [] },
        ],
      },
      { type: '3', enableStatus: '1' },
      { type: '4', enableStatus: '2' },
      { type: '5', enableStatus: '2' },
    ],
  })
})

it('reads the same template as the same draft, so that a reload knows what has changed', () =>
  expect(readTemplate(template)).toEqual(readTemplate(template)))

it('keeps a method that stays, and starts one that comes back at nothing', () => {
  expect(withMethods([byWeight], ['1', '0'])).toMatchObject([
    byWeight,
    { pricingMethod: 0, initialAmount: 0 },
  ])
  expect(withMethods(withMethods([byWeight], []), ['1'])[0]).not.toHaveProperty('number')
})

it('tells a fee in one line, as far as it is known', () => {
  expect(pricingLine(byWeight)).toBe('1kg内8元，每增1kg2元')
  expect(pricingLine({ ...byWeight, continuationAmount: undefined })).toBe('1kg内8元')
})

async function edit(reply: object) {
  const calls = startTestApp({ '/freightTemplate/detail': reply, '/freightTemplate/save': {} })
  standOn('list')
  standOn('/packageManager1/freight/add-freight?number=43')
  const page = mount(Editor)
  await flushPromises()
  return { page, saved: () => calls.filter(({ path }) => path.endsWith('save')).map(({ data }) => data) }
}

it('saves nothing after a failed load', async () => {
  const { page, saved } = await edit(new Response('', { status: 500 }))
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(saved()).toEqual([])
})

it('wants a region for each further area, and takes each pickup place once', async () => {
  const { page, saved } = await edit({ mdata: template })
  const tabs = page.findAll('.van-tab')
  await tap(page, '+新增指定收货区域')
  await tabs[2]!.trigger('click')
  await page.get('form').trigger('submit')
  await flushPromises()
  expect($toast).toHaveBeenLastCalledWith('请为指定收货区域添加地区')
  expect(page.get('.van-tab--active').text()).toBe('采购')
  await page
    .findAll('button')
    .find((button) => button.text() === '删除')!
    .trigger('click')
  await tap(page, '新增自提点')
  await flushPromises()
  await choose([{ number: '41' }, { number: '42', contactName: '沈' }])
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(saved()).toMatchObject([{ number: '43', selfPickAddressNoList: ['41', '42'] }])
})

it('leaves an address to its owner, whoever edits it', async () => {
  const address = {
    contactName: '叶',
    contactPhone: '1',
    provinceId: '1',
    detailedAddress: '1 号',
    addressType: 101,
    ownerEntityNo: '8001',
    ownerEntityType: 8,
  }
  const SAVE = '/productOrder/updateAddress'
  const calls = startTestApp({ '/productOrder/getAddressDetail': { mdata: address }, [SAVE]: {} })
  standOn('/packageManager1/address/add?addOrEditFlag=edit&number=41').kept = { shop: { entityNo: '6' } }
  const page = mount(AddressEditor)
  await flushPromises()
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(calls.find(({ path }) => path === SAVE)?.data).toMatchObject({ shopNo: '6', ownerEntityNo: '8001' })
})
