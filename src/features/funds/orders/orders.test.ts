import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { party, type Role } from '@/common/tables'
import { tap } from '@/components/testing'
import AddMoney from '@/pages/packageManager1/fund/add-money.vue'
import AllOrders from '@/pages/packageManager1/fund/fund-order-management.vue'
import RecordPage from '@/pages/packageManager1/fund/fund-detail/index.vue'
import RecordList from '@/pages/packageManager1/fund/fund-detail/fund-detail-list.vue'
import DecreaseMoney from '@/pages/packageManager1/fund/decrease-money.vue'
import RechargeMoney from '@/pages/packageManager1/fund/recharge-money.vue'
import TransferMoney from '@/pages/packageManager1/fund/transfer-money.vue'
import Withdrawals from '@/pages/packageManager1/fund/withdraw-manage.vue'
import { topPage } from '@/platform/pages'
import { actAs, standOn, startTestApp } from '@/testing'

const LIST = '/payment/getPaymentOrderManageList'
const orders = ['91', '92'].map((number) => ({ number, status: 6, amount: '20.00' }))

async function open(
  component: object,
  url: string,
  { view = party.system as Role, mdata = {}, ldata = orders as object[], replies = {} } = {},
) {
  const calls = startTestApp({
    [LIST]: { ldata, mdata: { totalCount: 25, ...mdata } },
    '/systemBackground/getBusinessEntityList': {
      ldata: [{ number: '5', name: '山外', inviteCode: '5001', withdrawPaymentType: 1 }],
    },
    ...replies,
  })
  actAs({ view })
  standOn('before')
  standOn(url)
  const page = mount(component)
  await flushPromises()
  const asked = (path = LIST) => calls.filter((call) => call.path === path).at(-1)!.data
  return { page, asked }
}

const tab = async (page: VueWrapper, name: string) => {
  await page
    .findAll('[role=tab]')
    .find((one) => one.text() === name)!
    .trigger('click')
  await flushPromises()
}
async function opened() {
  await flushPromises()
  return { route: topPage()!.route.split('/fund/')[1], query: topPage()!.query }
}

const one = { originalStatus: '6', aim: 'detail', pageSize: '1' }
const numbers = '91,92'

it.each([
  [RechargeMoney, '6', 'batch-edit', { type: '1', numbers: '91' }, 'batch-handle', { type: '1', numbers }],
  [TransferMoney, '6', 'transfer-edit', { type: '3', numbers: '91' }, 'batch-handle', { type: '3', numbers }],
  [AddMoney, '6', 'batch-edit', { type: '5', numbers: '91' }, 'batch-handle', { type: '5', numbers }],
  [DecreaseMoney, '6', 'batch-edit', { type: '6', numbers: '91' }],
  ...['5', '6'].map(
    (status) =>
      [
        ...[Withdrawals, status, 'operation/batch-edit', { numberListStr: '91', entityType: '7' }],
        ...['operation/batch-handle', { selectedList: numbers, currentTab: status, entityType: '7' }],
      ] as [object, string, string, object, string, object],
  ),
] as [object, string, string, object, string?, object?][])(
  'opens one order, and hands those that are ticked to the batch page',
  async (component, status, detailPage, which, batchPage, batch) => {
    const { page } = await open(component, `list?status=${status}&entityType=7`, {
      mdata: { displayFlag: true },
    })
    await page.get('article').trigger('click')
    expect(await opened()).toMatchObject({ route: detailPage, query: { ...one, ...which } })
    expect(page.text().includes('处理')).toBe(!!batchPage)
    if (!batchPage) return
    for (const tick of page.findAll('article [role=checkbox]')) await tick.trigger('click')
    expect((await opened()).route).toBe(detailPage)
    await tap(page, '处理')
    expect(await opened()).toMatchObject({ route: batchPage, query: batch })
  },
)

it('handles what the list shows, also when nothing is ticked or there is nothing', async () => {
  const { page } = await open(Withdrawals, 'list?status=6&inviteCode=826601', {
    mdata: { displayFlag: true },
  })
  await tap(page, '处理')
  expect((await opened()).query).toMatchObject({ selectedList: numbers })

  const none = await open(AddMoney, 'list?status=6', { replies: { [LIST]: { ldata: [] } } })
  expect(none.page.text()).not.toContain('处理')
})

it('lets only those handle withdrawals whom the server allows it', async () => {
  const { page } = await open(Withdrawals, 'list?status=5', { mdata: { displayFlag: false } })
  expect(page.findAll('article')).toHaveLength(2)
  expect(page.find('[role=checkbox]').exists()).toBe(false)
})

it('forgets what is ticked with every load, and never lists the rows of another tab', async () => {
  let answerLate = () => {}
  const late = new Promise<object>((resolve) => {
    answerLate = () => resolve({ ldata: [{ number: 'late', status: 5 }] })
  })
  const { page } = await open(AddMoney, 'list?status=6', {
    replies: {
      [LIST]: ({ data }: { data: Record<string, unknown> }) =>
        data.status === '5' ? late : { ldata: orders, mdata: { totalCount: 25 } },
    },
  })
  await page.get('article [role=checkbox]').trigger('click')
  await tab(page, '待加账')
  await tab(page, '待审核')
  answerLate()
  await flushPromises()
  expect(page.text()).not.toContain('late')
  await tap(page, '处理')
  expect((await opened()).query).toMatchObject({ originalStatus: '6', numbers })
})

it('asks for the orders of its type, for whom the user acts', async () => {
  const { page, asked } = await open(Withdrawals, 'list?inviteCode=826601', { view: party.seller })
  expect(asked()).toMatchObject({ type: '2', operateEntityType: '3', inviteCode: '826601', status: '' })
  actAs({ entity: { operateEntityNo: '8', operateEntityType: '8' } })
  await tab(page, '已付款')
  expect(asked()).toMatchObject({ operateEntityNo: '8', operateEntityType: '8', status: '2', pageNo: '1' })
})

it('filters by what was confirmed; another type has its own list', async () => {
  const { page, asked } = await open(AddMoney, 'list?inviteCode=826601&startFinishTime=2026-01-01')
  await tap(page, '筛选')
  await tap(page, '审核驳回')
  await tap(page, '返回') // nothing is confirmed
  await tab(page, '已加账')
  expect(asked()).toMatchObject({ status: '2', inviteCode: '826601', type: '5' })

  await tap(page, '筛选')
  await tap(page, '重置')
  await page.get('.znb-side-panel input').setValue('8266&01')
  await tap(page, '确认')
  await flushPromises()
  expect(asked()).toMatchObject({ searchType: '2', searchContent: '8266&01', status: '', type: '5' })
  expect(asked()).not.toHaveProperty('inviteCode')

  await tap(page, '筛选')
  for (const name of ['转账', '转出失败', '客户', '确认']) await tap(page, name)
  await flushPromises()
  const filter = { searchContent: '8266&01', status: '8', entityType: '7' }
  expect(await opened()).toMatchObject({ route: 'transfer-money', query: filter })
  expect((await opened()).query).not.toHaveProperty('type')
})

it('shows orders of all types with the states of their own', async () => {
  const collect = { collectAccountTypeComment: '基本账户', collectEntityName: '小满' }
  const { page, asked } = await open(AllOrders, 'list?entityType=1', {
    view: party.business,
    ldata: [
      { number: '1', type: 1, status: 5, ...collect, collectEntityInviteCode: '826601' },
      { number: '2', type: 3, status: 8, ...collect, payAccountTypeComment: '代收账户' },
      { number: '3', type: 6, status: 7 },
    ],
  })
  expect(asked()).toMatchObject({ operateEntityType: '1', entityType: '1' })
  expect(asked()).not.toHaveProperty('type')
  const [recharge, transfer, decrease] = page.findAll('article').map((card) => card.text())
  expect(recharge).toMatch(/待充值.*基本账户-小满\(826601\)/)
  expect(transfer).toMatch(/转出失败.*代收账户/)
  expect(decrease).not.toContain('驳回')
})

it.each([
  [RechargeMoney, 'collect', '小满(商家：8266)'],
  [Withdrawals, 'pay', '小满(店铺8266)'],
  [AddMoney, 'collect', '小满(8266)'],
])('names owners as lists of the type do', async (component, side, text) => {
  const owner = { EntityName: '小满', EntityInviteCode: '8266', EntityType: 6 }
  const order = Object.fromEntries(Object.entries(owner).map(([name, value]) => [side + name, value]))
  const { page } = await open(component, 'list', { ldata: [{ number: '91', ...order }] })
  expect(page.get('article').text()).toContain(text)
})

/* ---- fund records ---- */

it.each([
  [
    { detailType: 2, withdrewDetailFlag: true },
    'recharge/pay-result',
    { number: '90', operateEntityNo: '4' },
  ],
  [{ withdrewDetailFlag: true }, 'withdraw/result', { withdrawNo: '90', number: '71' }],
  [{}, undefined, {}],
])('leads from a record to the order that caused it', async (order, route, query) => {
  const accountBalanceRecordDto = {
    number: '71',
    relatedOrderNo: '90',
    entityNo: '4',
    entityType: 7,
    entityInviteCode: '826601',
    accountBalanceType: 0,
    ...order,
  }
  const { page } = await open(RecordPage, 'record?recordNo=71', {
    replies: { '/payment/getRecordDetail': { mdata: { accountBalanceRecordDto } } },
  })
  expect(page.text()).toMatch(/用户-基本账户.*客户主体\(826601\)/)
  const row = page.findAll('.znb-row').find((one) => one.text().startsWith('关联订单'))!
  await row.trigger('click')
  expect(await opened()).toMatchObject({ route, query })
})

it('lists the records of an order, and lets a seller search by orders only', async () => {
  const PATH = '/payment/getRecordDetailList'
  const replies = { [PATH]: { ldata: [{ number: '71', orderType: '加账', amount: '+2.00' }] } }
  const { page, asked } = await open(RecordList, 'list?searchNoType=0&searchNo=90', {
    view: party.seller,
    replies,
  })
  await tab(page, '支出')
  expect(asked(PATH)).toMatchObject({
    searchNoType: '0',
    searchNo: '90',
    directionCode: '-1',
    pageSize: '20',
  })
  await tap(page, '筛选')
  expect(page.get('.znb-side-panel').text()).not.toContain('账户编号')
  await page.get('.amount').trigger('click')
  expect(await opened()).toMatchObject({ route: 'fund-detail/index', query: { recordNo: '71' } })
})
