import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party, type Role } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { isShown, tap } from '@/components/testing'
import Config from '@/pages/packageManager1/fund/account-config.vue'
import Account from '@/pages/packageManager1/fund/account/base-account.vue'
import Part from '@/pages/packageManager1/fund/account/child-account/detail.vue'
import Parts from '@/pages/packageManager1/fund/account/child-account/index.vue'
import Accounts from '@/pages/packageManager1/fund/cash-account.vue'
import { topPage } from '@/platform/pages'
import { operatorOf } from '@/store/acting'
import { actAs, choose, standOn, startTestApp, type Reply } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

const FUND = '/packageManager1/fund'
const system = {
  operateEntityNo: '-1',
  operateEntityType: '2',
  operatedEntityNo: '-1',
  operatedEntityType: '2',
}

async function open(
  page: object,
  url: string,
  replies: Parameters<typeof startTestApp>[0],
  view: Role = party.system,
) {
  const calls = startTestApp(replies)
  actAs({ entity: system })
  actAs({ view })
  standOn('before')
  standOn(FUND + url)
  const wrapper = mount(page)
  await flushPromises()
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  return { wrapper, sent }
}

/* ---- the list of accounts ---- */

const LIST = '/accountBalance/list'

it('searches for one code, and gives the search up with the account it was for', async () => {
  const url = '/cash-account?inviteCode=8266&entityNo=4&balanceTypeCode=2'
  const { wrapper, sent } = await open(Accounts, url, { [LIST]: {} })
  await tap(wrapper, '取消')
  await flushPromises()
  expect(sent(LIST)).toMatchObject([
    { searchType: '2', searchContent: '8266', keyword: '8266', balanceTypeCode: '2', entityNo: '4' },
    { searchType: '', searchContent: '', keyword: '', balanceTypeCode: '', entityNo: '4' },
  ])
  expect(wrapper.find('[role=search]').exists()).toBe(false)
})

it.each([
  [party.system, '应用', { entityType: '8', type: '0' }],
  [party.seller, '应用', { entityType: '8', type: '1' }],
])('in view %s, an owner brings the usual kind of account', async (view, owner, filter) => {
  const { wrapper, sent } = await open(Accounts, '/cash-account', { [LIST]: {} }, view)
  await tap(wrapper, '筛选')
  await flushPromises()
  await tap(wrapper, owner)
  await tap(wrapper, '确认')
  await flushPromises()
  expect(sent(LIST).at(-1)).toMatchObject({ ...filter, searchType: '', visitType: String(view) })
})

it.each([
  ['', true],
  ['?entityType=1', true],
  ['?entityType=7&entityNo=4', false],
])('lists of one owner (%s) have no filter of owners', async (query, filtered) => {
  const { wrapper } = await open(Accounts, `/cash-account${query}`, { [LIST]: {} })
  expect(wrapper.find('[aria-label=筛选]').exists()).toBe(filtered)
})

it('opens an account of whoever owns it, and one without an owner too', async () => {
  const ldata = [
    {
      entityInfo: { entityType: 12, entityNo: '5', inviteCode: '77' },
      baseType: 1,
      number: '9',
      amount: '3.00',
    },
    { entityInfo: null, baseType: 0, number: '10', amount: '0.00' },
  ]
  const url = '/cash-account?sellerEntityNo=81&sellerEntityType=3'
  const { wrapper } = await open(Accounts, url, { [LIST]: { ldata } })
  expect(wrapper.text()).toContain('住户主体')
  await wrapper.get('article').trigger('click')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({
    entityType: '12',
    operatedEntityType: '12',
    businessEntityNo: '5',
    entityNo: '5',
    sellerShopNo: '5',
    baseType: '1',
    sellerEntityNo: '81',
  })
})

/* ---- one account ---- */

const BALANCE = '/payment/getAccountBalance'
const STATEMENT = '/accountBalanceRecord/list'
const shownActions = (wrapper: Awaited<ReturnType<typeof open>>['wrapper']) =>
  wrapper
    .findAll('.account-balance .van-button')
    .filter(isShown)
    .map((button) => button.text())

it('takes an account for what the server says it is', async () => {
  const mdata = { accountBalanceNo: '9', typeComment: '积分账户', addAccountShowFlag: true }
  const url = '/account/base-account?entityType=6&businessEntityNo=5&entityNo=5&operatedEntityNo=5&baseType=1'
  const { wrapper, sent } = await open(Account, url, { [BALANCE]: { mdata }, [STATEMENT]: {} })
  expect(sent(BALANCE)).toMatchObject([
    { ...system, operatedEntityNo: '5', entityNo: '5', entityType: '6', visitType: '2', baseType: '1' },
  ])
  expect(sent(STATEMENT)).toMatchObject([{ balanceNo: '9', userNo: '5', useUserNoFlag: '0', ...system }])
  expect(wrapper.get('h1').text()).toBe('积分账户')
  expect(wrapper.text()).toContain('--')
  expect(shownActions(wrapper)).toEqual(['详情', '加账'])
  await tap(wrapper, '加账')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({ balanceTypeCode: '9', number: '9', type: '5' })
  expect(JSON.parse(topPage()!.query.query!)).toMatchObject({ operatedEntityNo: '5', number: '9' })
})

it.each([
  [party.user, 'entityType=0&baseType=0', ['提现']],
  [party.user, 'entityType=7&baseType=2', ['详情']],
  [party.business, 'entityType=1&baseType=0', ['提现', '充值', '转出']],
])('in view %s, the account of %s offers %j', async (view, query, actions) => {
  const mdata = { accountBalanceNo: '9', withdrawalShowFlag: true, rechargeShowFlag: 1, rollOutShowFlag: '1' }
  const url = `/account/base-account?${query}&businessEntityNo=5`
  const { wrapper } = await open(Account, url, { [BALANCE]: { mdata }, [STATEMENT]: {} }, view)
  expect(shownActions(wrapper)).toEqual(actions)
})

it('withdraws on behalf of the owner', async () => {
  const mdata = { accountBalanceNo: '9', withdrawalShowFlag: true }
  const url = '/account/base-account?entityType=1&businessEntityNo=5'
  const { wrapper } = await open(Account, url, { [BALANCE]: { mdata }, [STATEMENT]: {} })
  await tap(wrapper, '提现')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({ number: '9', enable: 'true', entityType: '1', entityNo: '5' })
  expect(operatorOf().operator()).toMatchObject({
    operatedEntityNo: '5',
    operatedEntityType: '1',
  })
})

/* ---- its parts ---- */

const PARTS = '/subAccountBalance/list'

it.each([
  ['balanceTypeCode=9', { balanceType: '401', subBalanceType: '' }],
  ['balanceTypeCode=10&isSelect=true', { balanceType: '402', subBalanceType: '' }],
  ['balanceTypeCode=10&isSelect=true&selectType=1', { balanceType: '402', subBalanceType: '4020' }],
])('the parts for %s', async (query, conditions) => {
  const url = `/account/child-account/index?number=9&${query}`
  const { sent } = await open(Parts, url, { [PARTS]: {} })
  expect(sent(PARTS)).toMatchObject([{ accountBalanceNo: '9', ...conditions, ...system }])
})

it('hands over the part that is chosen, and none without a choice', async () => {
  const url = '/account/child-account/index?number=9&balanceTypeCode=9&isSelect=true'
  const { wrapper } = await open(Parts, url, { [PARTS]: { ldata: [{ number: 1 }, { number: 2 }] } })
  await tap(wrapper, '确定')
  expect($toast).toHaveBeenLastCalledWith('请选择')
  await wrapper.findAll('article')[1]!.trigger('click')
  await tap(wrapper, '确定')
  await flushPromises()
  expect(topPage()!.route).toBe('before')
})

const PART = '/subAccountBalance/detail'
const UPDATE = '/subAccountBalance/update'

async function openPart(record: object) {
  const url = '/account/child-account/detail?number=3&balanceTypeCode=9&query={"number":"9"}'
  const mdata = { number: '3', subBalanceType: 4011, principalSubAccountBalanceNo: '1', ...record }
  return open(Part, url, { [PART]: { mdata }, [UPDATE]: {} })
}

it('adjusts a part only on the account that has it, whatever a link says', async () => {
  const url = '/account/child-account/detail?balanceTypeCode=9&number=3&parentNumber='
  const partsOf: Reply = ({ data }) => ({ ldata: data.accountBalanceNo === '9' ? [{ number: 3 }] : [] })
  const replies = { [PART]: { mdata: { number: 3 } }, [PARTS]: partsOf }
  expect((await open(Part, `${url}8`, replies)).wrapper.text()).not.toContain('加账')
  await tap((await open(Part, `${url}9`, replies)).wrapper, '加账')
  await flushPromises()
  expect(topPage()).toMatchObject({ route: expect.stringMatching(/adjust$/), query: { number: '9' } })
})

it.each(['2027-03-08 10:00:00', '-1', '无限制', null])('keeps the end "%s" of a part', async (expireTime) => {
  const { wrapper, sent } = await openPart({ expireTime })
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  const kept = expireTime?.startsWith('2027') ? expireTime : '-1'
  expect(sent(UPDATE)).toMatchObject([
    { number: '3', type: 4011, expireTime: kept, principalSubAccountBalanceNo: '1' },
  ])
})

it('a gift gets another principal, which stays with it; a time without one is no end', async () => {
  const { wrapper, sent } = await openPart({ expireTime: '-1' })
  await wrapper.get('.znb-row__arrow').trigger('click')
  await flushPromises()
  expect(topPage()!.query).toEqual({ number: '9', isSelect: 'true' })
  await choose({ number: '2' })
  expect(wrapper.text()).toContain('关联本金子账户编号2')

  await tap(wrapper, '选择到期时间')
  await wrapper.get('form').trigger('submit')
  expect($toast).toHaveBeenLastCalledWith('请选择到期时间')
  await tap(wrapper, '不限制')
  await tap(wrapper, '本金')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(sent(UPDATE)).toMatchObject([{ type: '4010', expireTime: '-1', principalSubAccountBalanceNo: '2' }])
})

/* ---- what accounts can do ---- */

it('saves all that accounts can do as one list', async () => {
  const GET = '/accountBalanceConfig/getAccountBalanceConfigList'
  const SAVE = '/accountBalanceConfig/updateAccountBalanceConfig'
  const targets = (...flags: boolean[]) =>
    flags.map((chooseFlag, index) => ({ code: index, word: `去向${index}`, chooseFlag }))
  const first = { id: 1, supportCharge: true, transferOutTargetAccountTypes: targets(true, false) }
  const second = { id: 2, lowestWithdrawAmountStr: '1.00' }
  const { wrapper, sent } = await open(Config, '/account-config', {
    [GET]: { ldata: [first, second] },
    [SAVE]: {},
  })
  await tap(wrapper, '去向0')
  await tap(wrapper, '去向1')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(sent(SAVE)).toEqual([[{ ...first, transferOutTargetAccountTypes: targets(false, true) }, second]])
})
