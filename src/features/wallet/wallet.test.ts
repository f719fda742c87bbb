import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap, withOverlays } from '@/components/testing'
import PayeeForm from '@/pages/packageCustomer1/fund/account/collection-account-manage/accountDetail.vue'
import Account from '@/pages/packageCustomer1/fund/account/index.vue'
import Withdraw from '@/pages/packageCustomer1/fund/withdraw/apply.vue'
import { topPage } from '@/platform/pages'
import { operatorOf } from '@/store/acting'
import { useInfoStore } from '@/store/modules/info'
import { actAs, choose, standOn, startTestApp } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

const operated = {
  operateEntityNo: '3',
  operateEntityType: '7',
  operatedEntityNo: '3',
  operatedEntityType: '7',
}

async function open(
  page: object,
  url: string,
  replies: Parameters<typeof startTestApp>[0],
  entity = operated,
  kept: object = {},
) {
  const calls = startTestApp({ '/getLoginStatus': { mdata: { loginStatus: 1 } }, ...replies })
  actAs({ entity })
  useInfoStore().setUserInfoForSeller({ customerNo: '3' })
  standOn('before')
  Object.assign(standOn(url).kept, kept)
  const wrapper = mount(page)
  await flushPromises()
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  return { wrapper, sent }
}

it('asks for a household on its own behalf, and withdraws from its account', async () => {
  const { wrapper, sent } = await open(
    Account,
    '/packageCustomer1/fund/account/index?type=household',
    {
      '/payment/getAccountBalance': {
        mdata: { accountBalanceNo: '9', rechargeShowFlag: true, withdrawalShowFlag: true },
      },
      '/accountBalanceRecord/list': { ldata: null },
    },
    undefined,
    { household: { number: '12', name: '3幢201' } },
  )
  expect(wrapper.text()).toContain('3幢201')
  const household = { operatedEntityType: '12', operatedEntityNo: '12', operateEntityNo: '3' }
  expect(sent('/payment/getAccountBalance')).toMatchObject([
    { balanceTypeCode: '11', baseType: '8', entityType: '7', visitType: '0', ...household },
  ])
  await wrapper.findAll('.van-tab')[2]!.trigger('click')
  await flushPromises()
  expect(sent('/accountBalanceRecord/list')).toMatchObject([
    { balanceNo: '9', directionCode: '0', pageNo: '1', pageSize: '10', ...household },
    { balanceNo: '9', directionCode: '-1' },
  ])
  await tap(wrapper, '提现')
  await flushPromises()
  expect(topPage()).toMatchObject({ route: 'packageCustomer1/fund/withdraw/apply', query: { number: '9' } })
  expect(operatorOf().operator()).toMatchObject(household)
})

it('shows the account of a code, also where its link has a word that every table knows', async () => {
  const url = '/packageCustomer1/fund/account/index?type=constructor&balanceTypeCode=6'
  const { sent } = await open(Account, url, {})
  expect(sent('/payment/getAccountBalance')).toMatchObject([{ balanceTypeCode: '6' }])
})

it('opens the household that an address names only if it is one of the user’s', async () => {
  const replies = { '/buildingSystem/resident/getInfoByCustomer': { ldata: [{ number: '12' }] } }
  const url = '/packageCustomer1/fund/account/index?type=household&number='
  const { sent } = await open(Account, `${url}12`, { ...replies, '/payment/getAccountBalance': {} })
  expect(sent('/payment/getAccountBalance')).toMatchObject([{ operatedEntityNo: '12' }])
  expect((await open(Account, `${url}13`, replies)).sent('/payment/getAccountBalance')).toEqual([])
  expect(topPage()?.route).toBe('packageCustomer3/building/household/list')
})

it('tops up and withdraws from the account of a shop, not from that of whoever looks after it', async () => {
  const shop = { ...operated, operateEntityType: '3', operatedEntityType: '6', operatedEntityNo: '20' }
  for (const [way, opened] of [
    ['充值', { kept: { topUp: { balanceNo: '9' } } }],
    ['提现', { query: { number: '9' } }],
  ] as const) {
    const { wrapper } = await open(
      Account,
      '/packageCustomer1/fund/account/index?type=base',
      {
        '/payment/getAccountBalance': {
          mdata: { accountBalanceNo: '9', rechargeShowFlag: true, withdrawalShowFlag: true },
        },
        '/accountBalanceRecord/list': {},
        '/app/isVostrelApp': { mdata: { isVostrelApp: true } },
      },
      shop,
    )
    await tap(wrapper, way)
    await flushPromises()
    expect(topPage()).toMatchObject(opened)
    expect(operatorOf().operator()).toEqual(shop)
  }
})

/* ---- withdrawing ---- */

const payee = { number: '5', type: '3', payAccountName: '小满', payAccountNo: '138' }
const withdrawal = (answer: object = { mdata: { withdrawNo: '77' } }, stored = payee) =>
  open(
    withOverlays(Withdraw),
    '/packageCustomer1/fund/withdraw/apply?enable=true',
    {
      '/payChannelAccount/defaultAccount': { mdata: { account: null, haveDefault: false } },
      '/payChannelAccount/detail': { mdata: stored },
      '/payment/applyWithdrawal': answer as never,
    },
    operated,
    { account: { number: '9' } },
  )

async function withdraw(wrapper: Awaited<ReturnType<typeof withdrawal>>['wrapper'], amount: string) {
  await tap(wrapper, '请选择收款账户').catch(() => wrapper.get('.payee').trigger('click'))
  await flushPromises()
  await choose(payee)
  await wrapper.get('input').setValue(amount)
  await tap(wrapper, '确认提现')
}

it.each(['', '0', '0.00', '00'])('refuses to withdraw "%s"', async (amount) => {
  const { wrapper } = await withdrawal()
  await tap(wrapper, '确认提现')
  expect($toast).toHaveBeenLastCalledWith('请选择收款账户')
  await withdraw(wrapper, amount)
  expect($toast).toHaveBeenLastCalledWith('请输入正确的提现金额')
})

it.each([
  ['提现申请提交成功', { mdata: { withdrawNo: '77' } }, '查看详情'],
  ['你尚未实名，请先进行实名认证', { mdata: { faceVerifyPassed: false } }, '去实名认证'],
])('after a withdrawal says "%s"', async (text, answer, way) => {
  const { wrapper, sent } = await withdrawal(answer)
  await withdraw(wrapper, '99999999.99')
  await Promise.all([tap(wrapper, '确认'), tap(wrapper, '确认')])
  await flushPromises()
  expect(sent('/payment/applyWithdrawal')).toMatchObject([
    { amountStr: '99999999.99', withdrawalAccountNo: '9', collectionAccountNo: '5', ...operated },
  ])
  await vi.waitFor(() => expect(wrapper.text()).toContain(text))
  await tap(wrapper, way)
})

it('pays nobody else than the payee on screen', async () => {
  const { wrapper, sent } = await withdrawal(undefined, { ...payee, payAccountNo: '139' })
  await withdraw(wrapper, '5')
  await tap(wrapper, '确认')
  await vi.waitFor(() => expect($toast).toHaveBeenLastCalledWith('收款账户已更新，请核对后再操作'))
  expect(sent('/payment/applyWithdrawal')).toEqual([])
  expect(wrapper.text()).toContain('139')
})

it('withdraws from the account that an address names only if the server knows it as the user’s', async () => {
  const mdata = { accountBalanceNo: '9', amountStr: '12.00', name: '小满' }
  const replies = { '/payment/getAccountBalance': { mdata }, '/payChannelAccount/defaultAccount': {} }
  const url = '/packageCustomer1/fund/withdraw/apply?enable=true&number='
  expect((await open(Withdraw, `${url}9`, replies)).wrapper.text()).toMatch(/小满.*12.00/)
  expect((await open(Withdraw, `${url}8`, replies)).sent('/payChannelAccount/defaultAccount')).toEqual([])
  expect(topPage()?.route).toBe('packageCustomer1/mine-info/setting')
})

/* ---- payees ---- */

it('keeps a WeChat payee as it is, and forgets who it was when the platform changes', async () => {
  const saved = { number: '5', baseAccountType: '1', type: '3', payAccountName: '小满', payAccountNo: '' }
  const { wrapper, sent } = await open(
    PayeeForm,
    '/packageCustomer1/fund/account/collection-account-manage/accountDetail?enable=true&executionType=2&number=5',
    { '/payChannelAccount/detail': { mdata: saved }, '/payChannelAccount/edit': {} },
  )
  await wrapper.get('form').trigger('submit')
  expect($toast).toHaveBeenLastCalledWith('请输入收款手机号')
  await tap(wrapper, '支付宝')
  await wrapper.get('form').trigger('submit')
  expect($toast).toHaveBeenLastCalledWith('请输入收款户名')
  await wrapper.get('[aria-label=收款户名]').setValue('满')
  await wrapper.get('[aria-label=收款户号]').setValue(' 138 0000 0000')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(sent('/payChannelAccount/edit')).toMatchObject([
    { number: '5', executionType: '2', type: '2', payAccountName: '满', payAccountNo: '13800000000' },
  ])
  await vi.waitFor(() => expect(topPage()?.route).toBe('before'))
})
