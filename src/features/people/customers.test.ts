import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { party, type Role } from '@/common/tables'
import { tap } from '@/components/testing'
import CustomerDetail from '@/pages/packageManager1/customer-manage/customer-detail.vue'
import CustomerList from '@/pages/packageManager1/customer-manage/index.vue'
import { topPage } from '@/platform/pages'
import { operatorOf } from '@/store/acting'
import { actAs, standOn, startTestApp } from '@/testing'
import { customerConditions, noCustomerFilter, usePickCustomer, usePickCustomers } from './customer'

const operator = {
  operateEntityNo: '80',
  operateEntityType: '3',
  operatedEntityNo: '10',
  operatedEntityType: '8',
}
const anna = { number: '1', name: '小满', relatedUserInviteCode: '8266', relatedUserName: '林小满' }
const ben = { number: '2', name: null, relatedUserInviteCode: '8201', entityInfo: null }

function start(view: Role, detail: object = anna) {
  const calls = startTestApp({
    '/sellerShop/getCustomerList': { ldata: [anna, ben] },
    '/sellerShop/getCustomerDetail': { mdata: detail },
  })
  actAs({ view, entity: operator })
  return calls
}

async function openPage(component: object) {
  const page = mount(component)
  await flushPromises()
  return page
}

/* ---- the list ---- */

it.each([
  [party.seller, '80'],
  [party.system, ''],
])('asks in role %s for the customers of seller "%s"', async (view, sellerEntityNo) => {
  const calls = start(view)
  standOn('/packageManager1/customer-manage/index?entityNo=80')
  await openPage(CustomerList)
  expect(calls.at(-1)!.data).toMatchObject({ sellerEntityNo, searchType: '', pageNo: '1', ...operator })
})

it('says from when to when, and what kind a searched text is', () => {
  const dates = { startDate: '2026-01-02', endDate: '2026-01-03' }
  const times = { startTime: '2026-01-02 00:00:00', endTime: '2026-01-03 23:59:59' }
  expect(customerConditions({ ...noCustomerFilter(), ...dates })).toMatchObject({ searchType: '', ...times })
  const sought = { searchContent: '8266', searchType: '2' }
  expect(customerConditions({ ...noCustomerFilter(), ...sought })).toMatchObject({ ...sought, startTime: '' })
})

/* ---- choosing ---- */

const taken = vi.fn()
/** A page opens the list to have customers chosen. */
async function pickWith(use: typeof usePickCustomer | typeof usePickCustomers) {
  taken.mockReset()
  start(party.seller)
  standOn('/opener')
  let pick: () => Promise<void>
  await openPage({ setup: () => ((pick = use('owner', taken)), () => null) })
  await pick!()
  const list = await openPage(CustomerList)
  const tick = (at: number) => list.findAll('article')[at]!.trigger('click')
  return { list, tick }
}

it.each([
  { use: usePickCustomer, ticks: [0, 1], choice: { adminCustomerNo: '2', adminCustomerInviteCode: '8201' } },
  { use: usePickCustomer, ticks: [0], choice: { adminCustomerNo: '1', adminCustomerName: '林小满' } },
  { use: usePickCustomers, ticks: [0, 1, 0, 0], choice: [{ number: '2' }, { number: '1' }] },
])('hands back who is ticked at the end ($ticks)', async ({ use, ticks, choice }) => {
  const { list, tick } = await pickWith(use)
  for (const at of ticks) await tick(at)
  const button = list.get('.van-button--primary')
  await button.trigger('click')
  await button.trigger('click')
  await vi.waitFor(() => expect(taken).toHaveBeenCalledOnce())
  expect(taken.mock.lastCall![0]).toMatchObject(choice)
  expect(topPage()?.route).toBe('opener')
})

it('hands back a customer only while the filter shows them', async () => {
  const { list, tick } = await pickWith(usePickCustomer)
  await tick(0)
  startTestApp({ '/sellerShop/getCustomerList': { ldata: [ben] } })
  list.findComponent({ name: 'znb-filter' }).vm.$emit('confirm')
  await flushPromises()
  await tap(list, '确认')
  await flushPromises()
  expect(taken).not.toHaveBeenCalled()
})

it('hands back nothing when nobody is ticked', async () => {
  const { list } = await pickWith(usePickCustomer)
  await list.get('.van-button--primary').trigger('click')
  await vi.waitFor(() => expect(topPage()?.route).toBe('opener'))
  expect(taken).not.toHaveBeenCalled()
})

/* ---- the details ---- */

async function openDetail(view: Role, detail?: object) {
  start(view, detail)
  standOn('/packageManager1/customer-manage/customer-detail?number=1&operateEntityNo=80&sellerEntityNo=81')
  const page = await openPage(CustomerDetail)
  const row = (label: string) => page.findAll('.znb-row').find((row) => row.text().startsWith(label))!
  return { page, row }
}

const forCustomer = { ...operator, operatedEntityNo: '1', operatedEntityType: '7' }
const forTalent = { ...operator, operatedEntityNo: '80', operatedEntityType: '3', customerNo: '1' }
it.each([
  ['资金账户', party.seller, 'fund/cash-account', { entityNo: '1', sellerEntityNo: '81' }, forCustomer],
  [
    '资金账户',
    party.system,
    'fund/cash-account',
    { sellerEntityNo: '-1', sellerEntityType: '2' },
    forCustomer,
  ],
  ['消费卡', party.seller, 'account/base-account', { balanceTypeCode: '10', baseType: '2' }, forCustomer],
  ['订单', party.seller, 'order-manage/index', { entityNo: '80', customerNo: '1' }, operator],
  ['达人服务状态', party.seller, 'label-time', { param: '{"isAdmin":true,"number":"1"}' }, forTalent],
])('%s opens for the customer (role %s)', async (label, view, route, query, entity) => {
  const { row } = await openDetail(view)
  await row(label).trigger('click')
  await flushPromises()
  expect(topPage()!.route).toContain(route)
  expect(topPage()!.query).toMatchObject(query)
  expect(operatorOf().operator()).toEqual(expect.objectContaining(entity))
})

it('tells who looks at their own team who it is, and leads nowhere', async () => {
  start(party.seller, { ...anna, mobilePhone: '13800000000', fundAccount: '8.00' })
  actAs({ entity: { ...operator, operateEntityType: party.user } })
  standOn('/packageManager1/customer-manage/customer-detail?number=1')
  const page = await openPage(CustomerDetail)
  expect(page.text()).toContain('小满')
  expect(page.text()).not.toMatch(/13800000000|8\.00/)
  expect(page.find('.znb-row__arrow').exists()).toBe(false)
})

it('leaves the page and its owner as they are where nothing opens', async () => {
  const { row } = await openDetail(party.seller)
  await row('标签').trigger('click')
  await flushPromises()
  expect(topPage()!.route).toContain('customer-detail')
  expect(operatorOf().operator()).toEqual(operator)
})

it('makes sense of what is missing, and of codes that it does not know', async () => {
  const belongUnit = { levelName: '合伙人', admin: { entityInviteCode: '', entityName: '阿青' } }
  const odd = {
    ...anna,
    invitor: null,
    belongUnit,
    labelList: null,
    infoCollectAuditStatus: 0,
    serviceStatus: 0,
  }
  const { row } = await openDetail(party.seller, odd)
  expect(
    ['邀请者', '管理当前客户', '达人审核状态', '达人服务状态'].map((label) => row(label).text()),
  ).toEqual(['邀请者-', '管理当前客户的销售组织节点-', '达人审核状态0', '达人服务状态停服'])
})
