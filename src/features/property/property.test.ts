import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { get } from '@/common/api/base'
import { $storage } from '@/common/storage'
import { tap } from '@/components/testing'
import { operatorOf } from '@/store/acting'
import Bills from '@/pages/packageCustomer1/bill/list.vue'
import Analysis from '@/pages/packageCustomer3/building/energyAnalysis/index.vue'
import Households from '@/pages/packageCustomer3/building/household/list.vue'
import Switch from '@/pages/packageCustomer3/building/switch-build-list/index.vue'
import Console from '@/pages/packageManager1/buildSetting/build-setting.vue'
import { stack, topPage } from '@/platform/pages'
import { useAppManageStore } from '@/store/modules/appManage'
import { useInfoStore } from '@/store/modules/info'
import { switchEntity } from '@/store/switchedEntity'
import { standOn, startTestApp, stored, type SentCall } from '@/testing'

/** For whom the page on screen acts. */
const { operator } = operatorOf()

beforeEach(() => void vi.clearAllMocks())
afterEach(() => void vi.useRealTimers())

const chosen = {
  selectRealEstateNo: '11',
  selectAppNo: '8',
  selectShopNo: '',
  entityNo: '3',
  name: '云栖花园',
}
const sent = (calls: SentCall[], path: string) =>
  calls.filter((call) => call.path === path).map(({ data }) => data)

async function open(page: object, url: string, replies: Parameters<typeof startTestApp>[0]) {
  const calls = startTestApp({ '/getLoginStatus': { mdata: { loginStatus: 1 } }, ...replies })
  $storage.set('appNo', '100')
  standOn('before')
  const top = standOn(url)
  if (page === Households) switchEntity(chosen)
  if (page === Console) useAppManageStore().setSelectShopInfoFunc({ entityNo: '6', entityName: '店' })
  useInfoStore().setUserInfoForSeller({ customerNo: '7' })
  const wrapper = mount(page)
  await flushPromises()
  const comeBack = () => (top.events.emit('hide'), top.events.emit('show'), flushPromises())
  return { wrapper, calls, comeBack }
}

it.each([
  ['11', '5'],
  ['6', ''],
])(
  'switches the app to an entity of type %s at the first tap, for this tenant only',
  async (type, estateNo) => {
    const { name, ...numbers } = chosen
    const { wrapper, calls } = await open(Switch, `switch?entityType=${type}`, {
      '/entity/getEnableEntityList': { ldata: [{ number: '5', name }] },
      '/entity/getViewEntity': { mdata: { ...numbers, selectShopNo: undefined } },
      '/x': {},
    })
    const row = wrapper.get('article')
    expect(row.text()).toBe('楼盘 5(云栖花园)')
    void row.trigger('click')
    void row.trigger('click')
    await flushPromises()
    expect(sent(calls, '/entity/getViewEntity')).toMatchObject([{ entityType: type, number: '5' }])
    expect(stack.map(({ route }) => route)).toEqual(['shopPages/home/first'])
    expect(useAppManageStore().selectRealEstateInfo.entityNo).toBe(estateNo)

    await get('/x')
    $storage.set('appNo', '200')
    await get('/x')
    expect(sent(calls, '/x')).toMatchObject([
      { _selectSellerNo: '3', _selectAppNo: '8', _selectRealEstateNo: '11', _selectShopNo: '' },
      { _selectRealEstateNo: '' },
    ])
  },
)

it('shows households with the balance that they have by now, and withdraws on their behalf', async () => {
  let accountBalanceAmount = '20.00'
  const path = '/buildingSystem/resident/getInfoByCustomer'
  const { wrapper, calls, comeBack } = await open(Households, 'households', {
    [path]: () => ({ ldata: [{ number: '12', ownFlag: 1, accountBalanceNo: '9', accountBalanceAmount }] }),
  })
  expect(sent(calls, path)).toMatchObject([{ customerNo: '7', realEstateNo: '11' }])
  expect(wrapper.text()).toContain('20.00')
  accountBalanceAmount = '5.00'
  await comeBack()
  expect(wrapper.text()).toContain('5.00')
  await tap(wrapper, '提现')
  await flushPromises()
  expect(topPage()).toMatchObject({ route: 'packageCustomer1/fund/withdraw/apply', query: { number: '9' } })
  expect(operator()).toEqual({
    operateEntityNo: '7',
    operateEntityType: '7',
    operatedEntityNo: '12',
    operatedEntityType: '12',
  })
})

it('lists the bills of a kind until another is chosen, and no longer offers to pay what has been paid', async () => {
  const path = '/buildingSystem/billing/listByCustomer'
  let paymentStatus = 1
  const param = encodeURIComponent('{"billingType":3}')
  const { wrapper, calls, comeBack } = await open(Bills, `bills?param=${param}`, {
    [path]: () => ({ ldata: [{ number: '1', paymentStatus, obligation: '8' }], mdata: { total: 1 } }),
    '/buildingSystem/resident/getEntityInfo': {
      ldata: [
        { entityNo: '7', entityName: '林小满', entityType: 7 },
        { entityNo: '12', entityName: '1202室', entityType: 12 },
      ],
    },
  })
  expect(topPage()!.title).toBe('水费')
  await tap(wrapper, '筛选')
  await tap(wrapper, '重置')
  await flushPromises()
  await tap(wrapper, '1202室')
  await tap(wrapper, '确认')
  await flushPromises()
  expect(topPage()!.title).toBe('缴费')
  expect(sent(calls, path)).toMatchObject([
    { billingType: '3', queryOwnerEntityNo: '7', queryOwnerEntityType: '7', startTime: '', pageNo: 1 },
    { billingType: '', queryOwnerEntityNo: '12', queryOwnerEntityType: '12' },
  ])

  expect(wrapper.text()).toContain('立即付款')
  paymentStatus = 3
  await comeBack()
  expect(wrapper.text()).not.toContain('立即付款')
})

it('draws what was used on the days up to yesterday, or in the months of a year', async () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 1, 9), toFake: ['Date'] })
  const path = '/device/billingAnalysis'
  const { wrapper, calls } = await open(Analysis, 'energy?billingType=4', {
    '/buildingSystem/billingSettings/listByCustomer': { ldata: [{ number: '31' }] },
    [path]: ({ data }) =>
      data.rangeType
        ? { ldata: [{ date: '2026-02', data: { usedTotal: 40 } }] }
        : {
            ldata: [{ data: { usedTotal: 1.2 } }, { data: { usedTotal: '2' } }],
            mdata: { usedTotal: { '2026-02-28': 2, '2026-03-01': 9 } },
          },
  })
  const drawn = () => wrapper.get('[role=img]').attributes('aria-label')
  expect(drawn()).toBe('千瓦时：2.22 0，2.23 0，2.24 0，2.25 0，2.26 0，2.27 0，2.28 2')
  expect(wrapper.get('tfoot').text()).toContain('3.20')

  await wrapper.findAll('.van-tab')[1]!.trigger('click')
  await flushPromises()
  expect(drawn()).toContain('1月 0，2月 40，3月 0')
  expect(wrapper.get('tbody').text()).toContain('02月')

  expect(sent(calls, path)).toMatchObject([
    { rangeType: 0, dateRange: 7, billingSettingNo: '31', billingType: '4' },
    { rangeType: 1, year: 2026, billingSettingNo: '31' },
  ])
})

it('names the estate as the chosen shop while its console is open, and the one before afterwards', async () => {
  const { wrapper, calls } = await open(Console, 'console?number=11', {
    '/buildingSystem/realEstate/detail': {
      mdata: { buildingSystemRealEstate: { number: '11', name: '云栖花园', chatEntityType: '3' } },
    },
    '/appRenovationTarget/realEstateManageTarget': { result: 0 },
    '/sellerShop/v2/settings': {},
  })
  expect(wrapper.text()).not.toContain('前台类目')
  await tap(wrapper, '保存')
  await flushPromises()
  expect(sent(calls, '/sellerShop/v2/settings')).toMatchObject([
    { _selectShopNo: '11', number: '11', chatEntityType: '3' },
  ])
  // Whoever closes the app there finds it as it was.
  expect(stored('selectShopInfo')).toContain('"6"')
  const page = stack.pop()!
  page.events.emit('hide')
  expect(useAppManageStore().selectShopInfo.entityNo).toBe('6')
})
