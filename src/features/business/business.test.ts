/*
 * Mounts the pages of the business party and of the bills against canned answers, then drives them
 * through tabs, buttons and dialogs. The checks read what the user sees, the page on top of the
 * stack with its query, and the data of the recorded requests. Role and address are set before
 * mounting, because the first request and the choice of controls depend on them. `openBills` does
 * this for the tests of user bills.
 */
import { party, type Role } from '@/common/tables'
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { tap } from '@/components/testing'
import { asEntity, operatorOf } from '@/store/acting'
import BusinessTools from '@/pages/packageManager1/business/index.vue'
import BusinessHome from '@/pages/packageManager1/business-party/index.vue'
import UserBills from '@/pages/packageManager1/business-party/order/user-bill.vue'
import PromoteSet from '@/pages/packageManager1/business-party/promote-set/index.vue'
import Members from '@/pages/packageManager1/business-party/user-management/user-management.vue'
import TaxBills from '@/pages/packageManager9/order/retention-tax.vue'
import SystemBills from '@/pages/packageManager9/order/system-bill.vue'
import { topPage } from '@/platform/pages'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { actAs, standOn, startTestApp } from '@/testing'

/** For whom the page on screen acts. */
const { operator } = operatorOf()

/**
 * Matches the whole label, since the name of one level may be part of another text. A tab that
 * doesn't exist makes the test throw here.
 */
const chooseTab = (page: VueWrapper, name: string) =>
  page
    .findAll('[role=tab]')
    .find((tab) => tab.text() === name)!
    .trigger('click')

/**
 * Its number, 5, is also that of the acting entity, and must turn up in the query of the account
 * page.
 */
const balance = { businessEntityNo: '5', businessEntityName: '推广', code: 'B5', baseAccount: '8.80' }

it('opens the accounts of the business party, and what the server has in its menus', async () => {
  startTestApp({
    '/businessEntity/getBusinessBalance': { mdata: balance },
    '/businessEntity/businessEntityIconDisplay': {
      mdata: { businessManageList: [{ title: '账单', path: 'bills', query: { billType: 0 } }] },
    },
  })
  actAs({ entity: asEntity('5', party.business), view: party.business })
  standOn('/packageManager1/business/index')
  const page = mount(BusinessHome)
  await flushPromises()
  expect(useUserInfoStore()).toMatchObject({ businessInfo: balance })
  await page
    .findAll('button')
    .find((button) => button.text().includes('代收账户'))!
    .trigger('click')
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: 'packageManager1/fund/account/base-account',
    query: { businessEntityNo: '5', balanceTypeCode: '2', baseType: '3', entityType: '1' },
  })
  // Opening the account must not change for whom the app acts.
  expect(operator()).toEqual(asEntity('5', party.business))
  await tap(page, '账单')
  await flushPromises()
  // The menu gave the type as the number 0; in the query of a page it is a string.
  expect(topPage()).toMatchObject({ route: 'bills', query: { billType: '0' } })
})

it('opens the tools for the business party of its page, also while the server is silent', async () => {
  // No answers are set up at all, so the tool tapped below can't depend on a menu from the server.
  startTestApp({})
  actAs({ entity: asEntity('5', party.business), view: party.business })
  standOn('/tools')
  const page = mount(BusinessTools)
  await tap(page, '商品管理')
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: 'packageManager1/goods/index',
    query: { operateEntityNo: '5', entityNo: '5', entityType: '1' },
  })
  expect(operator()).toEqual(asEntity('5', party.business))
})

// Without a number in the address the request has type 0; with one it has type 1 and passes the
// number on.
it.each([
  ['/members', { type: '0' }],
  ['/members?number=7', { type: '1', number: '7' }],
])('lists the members of %s by level', async (address, whose) => {
  const calls = startTestApp({ '/businessEntity/getUserList': { ldata: [{ userNo: '1', nickName: '甲' }] } })
  standOn(address)
  const page = mount(Members)
  await flushPromises()
  await chooseTab(page, '金牌队长')
  await flushPromises()
  await chooseTab(page, '金牌队长')
  await flushPromises()
  const asked = calls.filter(({ path }) => path === '/businessEntity/getUserList')
  // The first load names no level. Choosing the tab asks for level 2, and choosing the same tab
  // again asks once more instead of keeping the old list.
  expect(asked.map(({ data }) => String((data as { roleType: string }).roleType))).toEqual(['', '2', '2'])
  for (const { data } of asked) {
    // Codes may be sent as numbers or as strings; comparing them as strings accepts both.
    expect(
      Object.fromEntries(Object.entries(data!).map(([name, value]) => [name, String(value)])),
    ).toMatchObject(whose)
  }
})

it('never shows the conditions of one level under another', async () => {
  startTestApp({
    '/businessEntity/upTutorCondition': ({ data }: { data?: object }) => {
      // Fails for one level alone, the one whose tab is chosen next. A page that kept its old rows
      // on failure would then show the other level's conditions under the new heading.
      if (String((data as { code: string }).code) === '1') throw new Error('offline')
      return { ldata: [{ title: '有效队长', number: 10 }] }
    },
  })
  standOn('/promote')
  const page = mount(PromoteSet)
  await flushPromises()
  expect(page.text()).toContain('有效队长')
  await chooseTab(page, '金牌队长')
  await flushPromises()
  expect(page.text()).toContain('高级队长晋升成金牌队长')
  expect(page.text()).not.toContain('有效队长')
  // Going back proves that the failure doesn't stick: the level that works shows its conditions
  // again.
  await chooseTab(page, '高级队长')
  await flushPromises()
  expect(page.text()).toContain('有效队长')
})

const bills = [
  { billNo: '1', status: 2, userName: '甲' },
  { billNo: '2', status: 2, userName: '乙' },
]
async function openBills(address: string, view: Role) {
  const calls = startTestApp({
    '/systemBackground/getBillManageList': { ldata: bills, mdata: { totalCount: 2 } },
  })
  actAs({ view })
  standOn(address)
  const page = mount(UserBills)
  await flushPromises()
  // A function rather than a value, so that each call finds the newest request, also after a tab
  // or a filter has caused another.
  const last = () => calls.filter(({ path }) => path === '/systemBackground/getBillManageList').at(-1)?.data
  return { page, last }
}

it('hands the ticked bills over to be changed together', async () => {
  const { page, last } = await openBills('/bills?inviteCode=A1', party.system)
  // An address without a type means user bills, type 3, and these belong to entities of type 0.
  expect(last()).toMatchObject({ inviteCode: 'A1', billType: '3', entityType: '0', status: '0' })
  // `canBatch` asks for status 2, and the page begins with status 0.
  expect(page.text()).not.toContain('处理')
  await chooseTab(page, '待人工确认')
  await flushPromises()
  expect(last()).toMatchObject({ status: '2' })
  // Ticks the first of the two bills, so the list handed over is "1" and not both numbers.
  await page.get('article [role=checkbox]').trigger('click')
  await tap(page, '处理')
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: 'packageManager1/business-party/order/batch-handle',
    query: {
      originalStatus: '2',
      numberListStr: '1',
      entityType: '0',
      billType: '3',
    },
  })
})

// Each case breaks one condition: the first has user bills but the role of the business party, the
// second has the system's role but type 4, which `canBatch` doesn't accept.
it.each([
  ['/bills', party.business],
  ['/bills?billType=4&entityType=1', party.system],
])('changes no bills together on %s in role %i', async (address, view) => {
  const { page } = await openBills(address, view)
  await chooseTab(page, '待人工确认')
  await flushPromises()
  // Makes sure that the bills are on screen; on an empty list the missing checkboxes would prove
  // nothing.
  expect(page.findAll('article')).toHaveLength(2)
  expect(page.find('article [role=checkbox]').exists()).toBe(false)
  expect(page.text()).not.toContain('处理')
})

it('filters by another type of bill, with the entities that have such', async () => {
  const { page, last } = await openBills('/bills', party.system)
  await page.get('[aria-label=筛选]').trigger('click')
  await flushPromises()
  await tap(page, '税费账单')
  // Choosing a type in the filter is provisional: the title stays that of user bills until the
  // choice is confirmed.
  expect(page.get('h1').text()).toBe('用户账单')
  await tap(page, '降序')
  await tap(page, '确认')
  await flushPromises()
  // The type of entity follows the type of bill: `entityTypeOf` gives 0 for user bills and 1 for
  // others, so 5 brings 1.
  expect(last()).toMatchObject({ billType: '5', entityType: '1', sortType: '1', sortModel: '0' })
  expect(page.get('h1').text()).toBe('税费账单')
})

it('settles the fee bills that are open', async () => {
  const calls = startTestApp({
    '/systemBackground/sysGetSystemCostBillList': {
      ldata: [{ billNoStr: '1', settleStatus: 1 }, { billNoStr: '2' }],
    },
    '/systemBackground/sysGetSystemCostBillCount': { mdata: { totalCount: 2 } },
    '/distribution/getSettlementSummaryInfo': { mdata: { amountStr: '8.80' } },
    '/distribution/settlement': {},
  })
  standOn('/fees')
  const page = mount(SystemBills)
  await flushPromises()
  await page.get('.van-checkbox').trigger('click')
  // This doesn't settle yet: it brings up the dialog with the sum, and the dialog's own button
  // sends the settlement.
  await tap(page, '确认')
  await flushPromises()
  expect(page.text()).toContain('¥8.80')
  await page.get('.znb-modal__confirm').trigger('click')
  await flushPromises()
  // Of the two bills, the one with settle status 1 is sent; the one without a status stays out.
  expect(calls.find(({ path }) => path === '/distribution/settlement')?.data).toMatchObject({
    billNoList: ['1'],
  })
})

it('begins with the tax bills of this month', async () => {
  const calls = startTestApp({ '/systemBackground/getPreTaxBill': {} })
  standOn('/taxes')
  mount(TaxBills)
  await flushPromises()
  const now = new Date()
  // Takes the first request, the one made without any choice by the user. Months count from 0 in
  // JavaScript, so March is 2, becomes 3 and is padded to "03".
  expect(calls.find(({ path }) => path === '/systemBackground/getPreTaxBill')?.data).toMatchObject({
    monthDate: `${now.getFullYear()}-${String(now.getMonth() + 1).padStart(2, '0')}`,
    status: '3',
  })
})
