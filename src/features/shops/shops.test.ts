import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import { operatorOf } from '@/store/acting'
import Providers from '@/pages/packageManager1/serve-manage/index.vue'
import Apply from '@/pages/packageManager1/shop/order-shop.vue'
import Console from '@/pages/packageManager1/shop/shop-detail.vue'
import Editor from '@/pages/packageManager1/shop/shop-main-info.vue'
import Settings from '@/pages/packageManager1/shop/global-settings.vue'
import { actAs, choose, standOn, startTestApp, type SentCall } from '@/testing'
import { topPage } from '@/platform/pages'
import { settlementChecks, usualRules } from './settlement'
import { readType, savedType } from './shopType'
import { firstFault } from '@/composables/checks'

/** For whom the page on screen acts. */
const { operator } = operatorOf()

beforeEach(() => void vi.clearAllMocks())

const SAVE = '/sellerShop/v2/createOrUpdate'
const DETAIL = '/sellerShop/v2/detail'
const sent = (calls: SentCall[], path: string) => calls.filter((call) => call.path === path)

const papers = { orgInfoRegister: { name: '山外文化', idNumber: '110' }, storeInfo: { name: '老店' } }
const detail = {
  basicInfo: {
    number: '6',
    name: '小集',
    logo: '/logo.png',
    ownerEntityInfo: { entityNo: '8', entityType: '8' },
    supportedRights: ['10001'],
    settledMethod: '1',
    settledConfig: { ...usualRules(), goodsServiceFeeRatio: '0.05' },
  },
  ...papers,
}

it('sends a shop back as it was loaded, with its identity papers, which the browser never remembers', async () => {
  const calls = startTestApp({ [DETAIL]: { mdata: detail }, [SAVE]: {} })
  standOn('/packageManager1/shop/shop-detail')
  standOn('/packageManager1/shop/shop-main-info?type=update&number=6')
  const page = mount(Editor)
  await flushPromises()
  topPage()!.events.emit('pick')
  expect(JSON.stringify(topPage()!.kept)).toContain('小集')
  expect(JSON.stringify(topPage()!.kept)).not.toContain('110')
  await page.get('form').trigger('submit')
  await flushPromises()
  const { supportedRights, settledMethod, settledConfig } = detail.basicInfo
  expect(sent(calls, SAVE)[0]!.data).toMatchObject({
    number: '6',
    name: '小集',
    logo: '/logo.png',
    ownerEntityNo: '8',
    supportedRights,
    settledMethod,
    settledConfig,
    ...papers,
  })
})

it("doesn't save over a shop that couldn't be loaded", async () => {
  const calls = startTestApp({ [DETAIL]: { result: 0 }, [SAVE]: {} })
  standOn('/packageManager1/shop/shop-main-info?type=update&number=6')
  const page = mount(Editor)
  await flushPromises()
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(sent(calls, SAVE)).toEqual([])
})

it.each([
  ['', '请输入正确的数字'],
  ['1.5', '请输入正确的数字'],
  ['0', undefined],
])('takes whole days only: "%s"', (days, message) => {
  const rules = usualRules()
  rules.noDeliveryOrderSettledTimeConfig.afterAfterSalesOrderCancel = days
  expect(firstFault(settlementChecks(rules))?.text).toBe(message)
  expect(settlementChecks({ ...usualRules(), freightServiceFeeRatio: '1.01' })[2]![0]).toBe(true)
})

it('opens a tile for the shop, and only those that the server names', async () => {
  const ldata = ['69', 72] as unknown as object[]
  startTestApp({ [DETAIL]: { mdata: detail }, '/appRenovationTarget/shopManageTarget': { ldata } })
  actAs({ entity: { operateEntityNo: '8', operateEntityType: '3' } })
  standOn('/packageManager1/shop/shop-detail?shopNo=6')
  const page = mount(Console)
  await flushPromises()
  expect(page.findAll('.tiles button').map((tile) => tile.text())).toEqual(['商品管理', '订单管理'])
  await tap(page, '商品管理')
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: 'packageManager1/goods/index',
    query: { goodsType: '1', shopNo: '6' },
  })
  expect(operator()).toMatchObject({ operateEntityNo: '8', operatedEntityNo: '6', operatedEntityType: '6' })
})

it('saves as whom the shop chats beside its terminals as they are by then', async () => {
  let clientList = [{ type: '0', url: '/old' }]
  const calls = startTestApp({
    [DETAIL]: () => ({ mdata: { basicInfo: { ...detail.basicInfo, chatEntityType: '6', clientList } } }),
    '/appRenovationTarget/shopManageTarget': { ldata: [] },
    '/sellerShop/v2/settings': {},
  })
  standOn('/packageManager1/shop/shop-detail?shopNo=6')
  const page = mount(Console)
  await flushPromises()
  clientList = [{ type: '0', url: '/new' }]
  await page.findAll('.znb-row').at(-1)!.trigger('click')
  await tap(page, '商家')
  await tap(page, '保存')
  await flushPromises()
  expect(sent(calls, '/sellerShop/v2/settings')[0]!.data).toMatchObject({ chatEntityType: '3', clientList })
})

it('links a shop to a provider from any page of their list', async () => {
  const page = (from: number, nextPage: boolean) => ({
    ldata: [{ number: String(from), name: `服务商${from}` }],
    mdata: { nextPage },
  })
  const calls = startTestApp({
    '/serviceProvider/list': ({ data }) => page(Number(data.pageNo), Number(data.pageNo) < 2),
    [DETAIL]: { mdata: detail },
    [SAVE]: {},
  })
  standOn('/packageManager1/shop/shop-detail')
  standOn('/packageManager1/shop/shop-main-info?type=update&number=6')
  const editor = mount(Editor)
  await flushPromises()
  const row = editor.findAll('.znb-row').find((one) => one.text().includes('关联服务商'))!
  await row.trigger('click')
  await flushPromises()
  const list = mount(Providers)
  await flushPromises()
  topPage()!.events.emit('reachBottom')
  await flushPromises()
  await list.findAll('article')[1]!.trigger('click')
  await tap(list, '确认')
  await flushPromises()
  expect(row.text()).toContain('服务商2')
  await editor.get('form').trigger('submit')
  await flushPromises()
  expect(sent(calls, SAVE)[0]!.data.serviceProviderNo).toBe('2')
})

it('keeps the fees of a shop type while pawns are switched off, and sends zeros for empty amounts', () => {
  const fee = { number: '9', infoType: 1, code: 1, enable: 1, attribute: { number: '3', shopToPlatform: 0 } }
  const type = readType({ typeNo: '1', name: '典当', status: 0, defaultFlag: 0, infoList: [fee] })
  expect(type.fees[1]!.attribute).toEqual({ number: '3', shopToPlatform: '' })
  const feesOf = (draft: typeof type) => savedType(draft).infoList.filter(({ infoType }) => infoType === 1)
  expect(feesOf({ ...type, takesPawns: false })).toEqual([])
  expect(JSON.parse(String(feesOf(type)[1]!.attribute))).toEqual({ number: '3', shopToPlatform: '0' })
})

it('makes the first shop type the default one, and sends it once', async () => {
  const calls = startTestApp({ '/globalSetting/list': { ldata: [] }, '/globalSetting/save': {} })
  standOn('/packageManager1/shop/global-settings')
  const page = mount(Settings)
  await flushPromises()
  await tap(page, '新增')
  await tap(page, '新增')
  for (const input of page.findAll('input[aria-label="店铺类型"]')) await input.setValue('零售')
  await page.get('form').trigger('submit')
  await page.get('form').trigger('submit')
  await flushPromises()
  const [save, ...more] = sent(calls, '/globalSetting/save')
  expect(more).toEqual([])
  const types = save!.data.saveList as { defaultFlag: number }[]
  expect(types.map(({ defaultFlag }) => defaultFlag)).toEqual([0, 1])
})

const types = {
  ldata: [
    { typeNo: '1', name: '典当行' },
    { typeNo: '2', name: '零售' },
  ],
}
it('applies for a shop once, with what its type asks for', async () => {
  const calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': { mdata: { customerNo: '7' } },
    '/user/getBindMobilePhoneStatus': { mdata: { bindMobilePhoneStatus: true } },
    '/globalSetting/settingInfo': { ldata: [{ code: 3, enable: 1 }] },
    '/globalSetting/typeInfo': types,
    [SAVE]: { mdata: { data: '9' } },
  })
  standOn('/packageManager1/shop/order-shop?typeNo=1')
  const page = mount(Apply)
  await flushPromises()
  expect(page.text()).toContain('典当行')
  expect(page.text()).not.toContain('门店信息')
  await page.get('form').trigger('submit')
  expect($toast).toHaveBeenCalledWith('请填写平台店铺基本信息')
  await page.findAll('.znb-row').at(-1)!.trigger('click')
  await flushPromises()
  await choose({ name: '小铺', logo: '/a.png', serviceProviderInviteCode: '', placeOfAttri: '杭州' })
  await page.get('form').trigger('submit')
  await vi.waitFor(() => expect(page.text()).toContain('已提交'))
  expect(page.find('button[type=submit]').exists()).toBe(false)
  expect(sent(calls, SAVE).map(({ data }) => data)).toMatchObject([
    { name: '小铺', serviceContentNo: '1', status: 1, operateEntityType: '7' },
  ])
})

it('lets applicants choose the type of their shop where no address says it', async () => {
  startTestApp({ '/user/getSellerShopUserInfo': { mdata: { customerNo: '7' } } })
  standOn('/packageManager1/shop/order-shop')
  mount(Apply)
  await flushPromises()
  expect(topPage()!.route).toBe('packageManager1/shop/shop-window')
})

it('tells who has applied so, and asks for their shop only by its number', async () => {
  const calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': { mdata: { customerNo: '7', owningSellerShop: true } },
    '/user/getBindMobilePhoneStatus': { mdata: { bindMobilePhoneStatus: false } },
    '/globalSetting/settingInfo': { ldata: [{ code: 0, enable: 1 }] },
    '/globalSetting/typeInfo': types,
  })
  standOn('/packageManager1/shop/order-shop?typeNo=1')
  const page = mount(Apply)
  await flushPromises()
  expect(page.text()).toContain('已提交')
  expect(page.text()).toContain('去绑定手机号')
  expect(sent(calls, DETAIL)).toEqual([])
})

it('has the papers of an applicant again after a reload, beside what they had written', async () => {
  const calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': {
      mdata: { customerNo: '7', owningSellerShop: true, owningSellerShopNo: '6' },
    },
    '/user/getBindMobilePhoneStatus': { mdata: { bindMobilePhoneStatus: true } },
    '/globalSetting/settingInfo': { ldata: [] },
    '/globalSetting/typeInfo': types,
    [DETAIL]: { mdata: detail },
    [SAVE]: {},
  })
  const draft = { name: '新名字', logo: '/a.png', placeOfAttri: '杭州' }
  standOn('/packageManager1/shop/order-shop?typeNo=1').kept = {
    'entered editor': { draft, baseline: { name: '' } },
  }
  const page = mount(Apply)
  await flushPromises()
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(sent(calls, SAVE)[0]!.data).toMatchObject({ ...draft, ...papers })
})

it('changes the shop that an application has made, also when its answer was lost', async () => {
  const owner = () =>
    sent(calls, SAVE).length ? { owningSellerShop: true, owningSellerShopNo: '6' } : { customerNo: '7' }
  const calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': () => ({ mdata: owner() }),
    '/user/getBindMobilePhoneStatus': {},
    '/globalSetting/settingInfo': {},
    '/globalSetting/typeInfo': types,
    [DETAIL]: { mdata: detail },
    [SAVE]: () => Promise.reject(new TypeError('lost')),
  })
  standOn('/packageManager1/shop/order-shop?typeNo=1')
  const page = mount(Apply)
  await flushPromises()
  for (const number of [undefined, '6']) {
    await page.get('form').trigger('submit')
    await flushPromises()
    expect(sent(calls, SAVE).at(-1)!.data.number).toBe(number)
  }
  expect(sent(calls, SAVE)).toHaveLength(2)
})
