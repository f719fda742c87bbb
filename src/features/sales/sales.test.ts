/*
 * Mounts whole pages of the sales area against canned answers and checks what they send, show and
 * open; the last tests call the plan, ratio and expiry helpers directly. A page test starts the
 * test app with answers by path and keeps the list of calls it returns, then sets who acts and on
 * which address they stand, and only then mounts the page. Promises are flushed after mounting and
 * after each step that starts a request, or the checks would run before the answer is in. Bodies
 * are then picked out of the calls by path, and messages are read from the mocked toast.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import SellerSelectEntity from '@/components/seller-select-entity/seller-select-entity.vue'
import ZnbSelectNew from '@/components/znb-select-new/znb-select-new.vue'
import { tap } from '@/components/testing'
import Records from '@/pages/packageCustomer2/sale/earnings-record/list.vue'
import Organisation from '@/pages/packageCustomer2/sale/organizational-structure/index.vue'
import Plans from '@/pages/packageManager1/sale/commission-plan/list.vue'
import PlanEditor from '@/pages/packageManager1/sale/commission-plan/detail.vue'
import AlgorithmEditor from '@/pages/packageManager1/sale/earnings-algorithm/detail.vue'
import Algorithms from '@/pages/packageManager1/sale/earnings-algorithm/list.vue'
import NodeEditor from '@/pages/packageManager1/sale/organizational-structure/add.vue'
import { topPage } from '@/platform/pages'
import { useInfoStore } from '@/store/modules/info'
import { actAs, choose, standOn, startTestApp, type SentCall } from '@/testing'
import { cardPlanChecks, newPlan, type CardDraft } from './cardPlan'
import { dayOf, dayWheels, expiryText, readExpiry } from './expiry'
import { meaningOf } from './algorithm'
import { toCommissionEnd, toEnd } from './plan'
import { firstFault } from '@/composables/checks'

// Mocks are shared by the whole run, so without this `lastToast` could return a message that an
// earlier test caused. Only recorded calls are cleared; what a mock returns stays.
beforeEach(() => void vi.clearAllMocks())
/**
 * Gives undefined as long as nothing was toasted in the current test. `vi.mocked` changes the type
 * only, so the toast has to be a mock already.
 */
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
/**
 * Keeps the order of sending, and gives an empty list if the path was never asked. The result is a
 * snapshot: call it again after each action, as the `save` helpers do.
 */
const sent = (calls: SentCall[], path: string) =>
  calls.filter((call) => call.path === path).map(({ data }) => data)

/**
 * Acts as number -1; the algorithm list below is expected to search with that same number.
 */
const SYSTEM = {
  operateEntityNo: '-1',
  operateEntityType: '2',
  operatedEntityNo: '-1',
  operatedEntityType: '2',
}
/**
 * Opens a page as the system party. The test app has to be started before, or the requests of the
 * page find no answers. `/opener` is entered first, so that the page has another one beneath it,
 * and the address is set before mounting because pages read their query while they are set up.
 * `at` is the page entered, for tests that emit its events.
 */
async function open(page: object, url: string) {
  actAs({ entity: SYSTEM })
  actAs({ view: party.system })
  standOn('/opener')
  const at = standOn(url)
  const wrapper = mount(page)
  await flushPromises()
  return { wrapper, at }
}

/* ---- nodes and their algorithms ---- */

const owner = { entityNo: '8', entityType: '8', entityName: '小集' }
/**
 * A stored node with a parent and two kinds of consultants: type 2 names no member, type 4 names
 * member 31. The saving test expects the labels 应用主 and 老方(31) from them.
 */
const node = {
  number: '1',
  level: '0',
  entityInfo: owner,
  adminCustomerNo: '30',
  adminCustomerInviteCode: 'c30',
  incomeDistributionSchemeNo: '70',
  incomeDistributionSchemeDisplayName: '公共算法',
  parent: { number: '2', levelName: '区域' },
  salesConsultantConfigList: [
    { memberType: '2' },
    { memberType: '4', memberNo: '31', entityInfo: { entityName: '老方', entityNo: '31' } },
  ],
}
/**
 * The list of nodes holds the opened node itself and a copy with number 3 and code c33, so a test
 * can tell whether a node is offered to itself.
 */
async function openNode(query: string) {
  const calls = startTestApp({
    '/saleUnit/detail': { mdata: node },
    '/saleUnit/level/list': { ldata: [{ level: '0', name: '合伙人' }] },
    '/saleUnit/save': { mdata: { data: '1' } },
    '/saleUnit/list': { ldata: [node, { ...node, number: '3', adminCustomerInviteCode: 'c33' }] },
  })
  const { wrapper, at } = await open(NodeEditor, `/node${query}`)
  // Returns the body of the latest save, or undefined if none was ever sent, which is how a test
  // sees that a check held the form back.
  const save = async () => {
    await wrapper.get('form').trigger('submit')
    await flushPromises()
    return sent(calls, '/saleUnit/save').at(-1)
  }
  return { wrapper, at, save }
}

// The stored node has algorithm 70. Saving must send 71 together with the changed amounts, and
// still carry the parent, owner and customer that were loaded.
it('saves a node with the algorithm that was chosen and changed for it', async () => {
  const { wrapper, save } = await openNode('?number=1')
  const changed = { costTypeConfig: { 0: {} }, unitMaxIncomeAmount: '9.00', unitMinIncomeAmount: '' }
  await wrapper
    .findAll('.znb-row')
    .find((row) => row.text().startsWith('收益算法'))!
    .trigger('click')
  await flushPromises()
  // The page that opened on the click is now on top. It has to know the node and its owner, since
  // it was opened for them.
  expect(topPage()!.query).toMatchObject({ nodeNumber: '1', entityNo: '8', entityType: '8' })
  // Answers in place of the list of algorithms. The page must take over `changed` along with the
  // number: below, both are expected side by side in `distributionSchemeInfo`.
  await choose({ number: '71', name: '公共算法', changed })
  expect(await save()).toMatchObject({
    number: '1',
    parentNo: '2',
    ownerEntityNo: '8',
    adminCustomerNo: '30',
    distributionSchemeInfo: { number: '71', ...changed },
    salesConsultantConfigList: [
      { memberType: '2', label: '应用主' },
      { memberType: '4', value: '31', label: '老方(31)' },
    ],
  })
})

// Does not use `open`, which would act as the system party. `ownOrganisation` yields an owner only
// in the role of a business party and reads its name from the info store, so both are set before
// mounting. The text is checked without flushing, so it has to be there at the first rendering.
it('begins in the organisation of the business party whose console it is', () => {
  startTestApp({})
  actAs({ view: party.business })
  useInfoStore().setBusinessInfo({ entityNo: '50', entityType: party.business, name: '山外商业' })
  for (const page of [NodeEditor, PlanEditor]) {
    standOn('/new')
    expect(mount(page).text()).toContain('山外商业(50)')
  }
})

it('offers others to train a node, not itself', async () => {
  const { wrapper } = await openNode('?number=1')
  await wrapper
    .findAll('.znb-row')
    .find((row) => row.text().startsWith('上游培养节点'))!
    .trigger('click')
  await flushPromises()
  const offered = wrapper.findAllComponents(ZnbSelectNew).map((select) => select.text())
  // The lookahead fails the match if c30, the code of the node itself, occurs anywhere in the
  // joined texts; the rest demands c33. Checking only for c33 would let the node itself slip in.
  expect(offered.join()).toMatch(/^(?!.*客户c30).*客户c33/)
})

it('takes nothing of the old owner over to a new one', async () => {
  const { wrapper, save } = await openNode('?number=1')
  // Emits what the select would emit, with number 9 in place of 8 and the same type, so the number
  // alone has to count as a new owner.
  wrapper.getComponent(SellerSelectEntity).vm.$emit('update:entity', { ...owner, entityNo: '9' })
  await flushPromises()
  // Nothing is sent, because the customer of the old owner was dropped and a new one must be
  // chosen first.
  expect(await save()).toBeUndefined()
  expect(lastToast()).toBe('请选择收益人员')
  // 区域 is the level name of the old parent, which belonged to the organisation of the old owner.
  expect(wrapper.text()).not.toContain('区域')
})

// Plays a reload: the component is thrown away and mounted anew without another `standOn`, so the
// page with its address and what it keeps is the same.
it('goes on after a reload where it was left to choose something', async () => {
  const { wrapper, at } = await openNode('?number=1')
  await tap(wrapper, '手动处理')
  // Tells the page that something is about to be chosen. This has to come before unmounting, while
  // the component can still put its state away.
  at.events.emit('pick')
  wrapper.unmount()
  const again = mount(NodeEditor)
  await flushPromises()
  const chosen = again.findAll('[aria-pressed=true]').map((chip) => chip.text())
  // The first chip is level 0 of the node with its name from the level list, the second is the
  // choice that had not been saved yet.
  expect(chosen).toEqual(['0-合伙人', '手动处理'])
})

/**
 * The third algorithm has no number; it must neither break the list nor count as chosen.
 */
const algorithms = { '/incomeDistributionScheme/list': { ldata: [{ number: '70' }, { number: '71' }, {}] } }

it('suggests the first algorithm to a new node, and leaves a choice alone', async () => {
  const calls = startTestApp(algorithms)
  actAs({ entity: SYSTEM })
  standOn('/opener')
  const picker = standOn('/list?entityNo=8&entityType=8')
  // Set before mounting: the list is opened to pick for somebody, and `about` is undefined because
  // nothing has been chosen so far. That is the case in which the first entry is suggested.
  picker.kept = { pickFor: { name: 'algorithm', about: undefined } }
  const page = mount(Algorithms)
  await flushPromises()
  expect(sent(calls, '/incomeDistributionScheme/list')[0]).toMatchObject({
    entryType: '1',
    searchType: '8',
    searchContent: '-1',
    operatedEntityNo: '8',
  })
  // A function, since the ticks have to be read anew after each step.
  const ticks = () => page.findAll('[role=checkbox]').map((tick) => tick.attributes('aria-checked'))
  expect(ticks()).toEqual(['true', 'false', 'false'])
  await page.findAll('article')[1]!.trigger('click')
  // Leaving the page and coming back may load the list again. The suggestion must not return then
  // and replace the second algorithm, which the user picked.
  picker.events.emit('hide')
  picker.events.emit('show')
  await flushPromises()
  expect(ticks()).toEqual(['false', 'true', 'false'])
})

it('keeps what an algorithm says by now, and writes out what it is worth', async () => {
  const path = '/incomeDistributionScheme/edit'
  // Builds the earnings of one side in the form in which the server lists them.
  const side = (incomeSide: number, schemeType: number, ...costConfigList: object[]) => ({
    incomeSide,
    schemeType,
    costConfigList,
  })
  const stored = {
    costList: [
      { costType: 0, incomeSideList: [side(0, 1, { type: 11, configInfo: { ratio: '0.07' } })] },
      { costType: 6, incomeSideList: [side(1, 2)] },
    ],
    unitMaxIncomeAmount: '5.00',
    entityInfo: owner,
  }
  const calls = startTestApp({ '/incomeDistributionScheme/detail': { mdata: stored }, [path]: {} })
  const { wrapper } = await open(AlgorithmEditor, '/edit?number=70')
  // A ratio of 0.07 is written out per 100 yuan: 100 times 0.07 gives 7.
  expect(wrapper.text()).toContain('可分配佣金每100元，管理收益7元')
  // This amount is added only after the page has been shown, and the saved body must hold it all
  // the same, next to the maximum of 5.00 from the start.
  Object.assign(stored, { unitMinIncomeAmount: '1.00' })
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  const [body] = sent(calls, path) as { costTypeConfig: Record<string, Record<string, object>> }[]
  expect(body).toMatchObject({
    number: '70',
    ownerEntityNo: '8',
    unitMaxIncomeAmount: '5.00',
    unitMinIncomeAmount: '1.00',
  })
  // The stored lists become objects on saving, first by cost type and then by side, so
  // `['0']['0']` is cost type 0, side 0. Entries 0 and 13 must exist although only 11 was stored.
  expect(body!.costTypeConfig['0']!['0']).toMatchObject({
    schemeType: 1,
    incomeSideConfig: { 0: {}, 11: { ratio: '0.07' }, 13: {} },
  })
  expect(body!.costTypeConfig['6']!['1']).toMatchObject({ schemeType: 2 })
})

// Ten people at the top with 500 below each. `treeOf` makes 5020 rows of this: 10, their 5000, and
// a row for the rest under each of the ten. Fewer than 200 may reach the document.
it('draws no more of an organisation of 5000 people than fits', async () => {
  // Numbers run on from `from`, so the lists must start far enough apart: the tops take 1 to 10,
  // the first group 1000 to 1499, the second 2000 to 2499.
  const people = (length: number, from: number, more = {}) =>
    Array.from({ length }, (_, at) => ({ number: String(from + at), levelName: '合伙人', ...more }))
  const tops = people(10, 1).map((top, at) => ({
    ...top,
    children: people(500, 1000 * (at + 1), { adminCustomerNickname: '阿茶' }),
    hasMoreChildren: true,
  }))
  startTestApp({ '/saleUnit/framework': { ldata: tops, mdata: { total: 10 } } })
  const { wrapper } = await open(Organisation, '/tree?isUserType=true')
  // These people have no invite code, and `textOf` leaves the gap out instead of writing
  // undefined.
  expect(wrapper.text()).toContain('管理的 合伙人- (阿茶)')
  expect(wrapper.findAll('[role=listitem]').length).toBeLessThan(200)
  await tap(wrapper, '查看')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({ isUserType: 'true' })
})

// Customers and nodes share one tree and one kind of button; `isCustomer` decides which page
// opens. The number 30 must go to the customer page, as it would mean a different thing as the
// number of a node.
it('opens customers of the organisation as customers: they are no nodes', async () => {
  const customer = { number: '30', isCustomer: true, inviteCode: '826602', nickname: '周牧之' }
  const top = { number: '1', levelName: '合伙人', children: [customer] }
  startTestApp({ '/saleUnit/framework': { ldata: [top], mdata: { total: 1 } } })
  const { wrapper } = await open(Organisation, '/tree')
  await tap(wrapper, '查看')
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: 'packageManager1/customer-manage/customer-detail',
    query: { number: '30' },
  })
})

/* ---- what is earned ---- */

it('asks for the earnings of a customer, of the seller whom the page is about', async () => {
  const calls = startTestApp({ '/incomeRecord/list': {}, '/incomeRecord/getOptions': {} })
  // Carries a `pageNo` of 9 that is no part of an owner. `useSalesScope` takes only type and
  // number out of it, so the request must still ask for page 1.
  const about = encodeURIComponent(JSON.stringify({ entityNo: '80', entityType: 3, pageNo: 9 }))
  await open(Records, `/records?jumpType=customer&conditionValue=30&entityInfo=${about}`)
  // An array is matched with its length, so this also proves that the list was asked for once.
  expect(sent(calls, '/incomeRecord/list')).toMatchObject([
    { pageNo: '1', entityNo: '80', conditionType: '4', conditionValue: '30', orderAllianceType: '10000' },
  ])
})

it('finds shops for customers, who have none of their own', async () => {
  const calls = startTestApp({
    '/incomeRecord/list': {},
    '/incomeRecord/getOptions': { mdata: { alliance_type: [{ value: '8', label: '平台内' }] } },
    '/sellerShop/getDefaultSellerShopInfo': { mdata: { number: '61' } },
    '/sellerShop/getSellerShopInfo': { mdata: { number: '61' } },
    '/entity/selectList': {},
  })
  // The acting customer has no entity. `open` would set the system one, so the steps are written
  // out here.
  actAs({ entity: {} })
  actAs({ view: party.user })
  standOn('/records')
  const wrapper = mount(Records)
  await flushPromises()
  await tap(wrapper, '筛选')
  await tap(wrapper, '平台内')
  await tap(wrapper, '请选择')
  await flushPromises()
  // The shop number 61 comes from the answers about the seller shop and has to be fetched before
  // the goods can be searched with it.
  expect(sent(calls, '/entity/selectList')).toMatchObject([{ searchContent: '61' }])
})

/* ---- plans ---- */

const plan = {
  number: '5',
  name: '春茶',
  entityInfo: owner,
  priority: '1',
  releaseTime: 0,
  startTime: '2026-03-01',
  endTime: '2026-05-01 00:00:00',
  serviceFeeRatioConfig: { 0: 0.07, 1: '0', 2: '0', 3: '0', 4: '0', 5: '0' },
  relations: { sellerProduct: ['99'], sellerProductCategory: ['2'] },
}

// Follows one field through typing, saving too early, leaving the field and saving again. A ratio
// is a share of 1, so 15 would mean fifteen times the price.
it('gives nobody more than the whole as a commission', async () => {
  const calls = startTestApp({ '/commissionPlan/detail': { mdata: plan }, '/commissionPlan/edit': {} })
  const { wrapper } = await open(PlanEditor, '/plan?number=5')
  const save = async () => {
    await wrapper.get('form').trigger('submit')
    await flushPromises()
    return sent(calls, '/commissionPlan/edit')
  }
  const ratio = wrapper.get<HTMLInputElement>('[aria-label="货款佣金比例"]')
  // Sends an input event after each digit, as typing 15 does.
  for (const typed of ['1', '15']) {
    ratio.element.value = typed
    await ratio.trigger('input')
  }
  expect(lastToast()).toContain('20%请输入0.2')
  // The keyboard may still be open.
  expect(await save()).toEqual([])
  // Leaving the field puts back 0.07, the last valid value.
  await ratio.trigger('change')
  expect(ratio.element.value).toBe('0.07')
  // Still nothing, although the value is valid again: a submit right after the last one does not
  // count.
  expect(await save()).toEqual([])
  // The spy passes through to the real clock while the argument is worked out, and from then on
  // time stands a second ahead. The next submit is therefore no longer a repetition.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000)
  expect(await save()).toMatchObject([{ serviceFeeRatioConfig: { 0: 0.07 } }])
})

// The goods and categories are never opened here, so saving must not depend on their selects
// having been drawn.
it('saves a plan with goods that were never on screen, until the end of its last day', async () => {
  const calls = startTestApp({
    '/commissionPlan/detail': { mdata: plan },
    '/commissionPlan/edit': {},
    '/category/getSellerProductCategory': {
      mdata: { number: '-1', children: ['1', '2', '3'].map((number) => ({ number, children: [] })) },
    },
  })
  const { wrapper } = await open(PlanEditor, '/plan?number=5')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  // The relations turn from lists by name into one flat list with a type for each entry. The start
  // gets the first second of its day, and the end at midnight moves to 23:59:59, or the last day
  // would be lost.
  expect(sent(calls, '/commissionPlan/edit')).toMatchObject([
    {
      executionType: '2',
      number: '5',
      startTime: '2026-03-01 00:00:00',
      endTime: '2026-05-01 23:59:59',
      relations: [
        { relatedType: '1', relatedNo: '99' },
        { relatedType: '0', relatedNo: '2' },
      ],
    },
  ])
})

it('shows how a plan stands that somebody else has switched meanwhile', async () => {
  const path = '/commissionPlan/editStatus'
  const answers = {
    '/commissionPlan/list': { ldata: [{ number: '5', status: '1' }] },
    [path]: { result: 0, message: '计划状态已变化' },
  }
  const calls = startTestApp(answers)
  const { wrapper } = await open(Plans, '/plans')
  // Changed between the first loading and the click, so the page still offers 停用 while the plan is
  // already off. After the refusal it has to show 启用.
  answers['/commissionPlan/list'].ldata[0]!.status = '0'
  await tap(wrapper, '停用')
  await flushPromises()
  expect(sent(calls, path)).toMatchObject([{ number: '5', status: '0' }])
  expect(lastToast()).toBe('计划状态已变化')
  expect(wrapper.findAll('button').map((button) => button.text())).toContain('启用')
})

// Both functions complete a bare date to the end of its day, add missing seconds and leave an
// empty end empty. They differ for an end within the first minute of a day: for cards 00:00:59
// stays, for commissions it counts as the whole day.
it.each([
  ['', '', ''],
  ['2026-05-01', '2026-05-01 23:59:59', '2026-05-01 23:59:59'],
  ['2026-05-01 00:00:00', '2026-05-01 00:00:00', '2026-05-01 23:59:59'],
  ['2026-05-01 00:00:59', '2026-05-01 00:00:59', '2026-05-01 23:59:59'],
  ['2026-05-01 18:00:00', '2026-05-01 18:00:00', '2026-05-01 18:00:00'],
  ['2026-05-01 18:30', '2026-05-01 18:30:00', '2026-05-01 18:30:00'],
])('a plan that ends %s ends %s for cards, and %s for commissions', (end, card, commission) => {
  expect([toEnd(end), toCommissionEnd(end)]).toEqual([card, commission])
})

// Zero is a ratio like others and gets a sentence, whether it comes as a number or as text; only
// an empty ratio has no meaning to tell.
it('says what a ratio means, also that it brings nothing', () => {
  const meanings = [0.07, '0.0000', 0, ''].map((ratio) => meaningOf(6, { ratio }))
  expect(meanings).toEqual([
    '1级节点每收益100元，上游管理节点得7元',
    ...Array<string>(2).fill('1级节点每收益100元，上游管理节点得0元'),
    '',
  ])
})

const points = { priority: '1', customerRefundRatio: '100', platformExchangeRatio: '100' }
/**
 * Fills the rest from the defaults that `readExpiry` gives without an argument. Empty hours stand
 * for not chosen, while 0 hours are a choice.
 */
const inDays = (hours: number | '') =>
  readExpiry({
    timeConfigType: '1',
    timeConfig: { ...readExpiry().timeConfig, days: '30', hours, minutes: 0 },
  })
// Each row gives the first fault only, so the order of the checks counts: with nothing filled in,
// the priority is asked for before the ratios. The ratios are needed for card 2 and not for card
// 3. Type 6 passes with a priority alone, so `newPlan` has to bring its own `baseStartPoint`;
// emptying it is a fault for card 2 only.
it.each([
  ['4', '2', {}, '请输入优先级'],
  ['4', '2', { priority: '1' }, '请输入客户退款积分比例'],
  ['4', '2', points, undefined],
  ['4', '3', { priority: '1' }, undefined],
  ['4', '3', { priority: '1', validTimeType: '1', startTime: '2026-01-01' }, '请选择结束时间'],
  ['4', '3', { priority: '1', extraConfig: inDays('') }, '请选择小时'],
  ['4', '3', { priority: '1', extraConfig: inDays(0) }, undefined],
  ['5', '2', points, '请选择商品'],
  ['6', '2', { priority: '1' }, undefined],
  ['6', '2', { priority: '1', baseStartPoint: '' }, '请输入每笔订单最少抵扣比例'],
  ['6', '3', { priority: '1', baseStartPoint: '' }, undefined],
])('a card plan of type %s for card %s with %o: %s', (type, card, plan, message) => {
  // The row is spread last to override what a new plan starts with. Goods stay empty, which is why
  // type 5 asks for them.
  const draft: CardDraft = { owner, plan: { ...newPlan(type), ...plan }, goods: [], skus: [] }
  expect(firstFault(cardPlanChecks(draft, type, card))?.text).toBe(message)
})

it('knows the last day of each month', () => {
  // A day past the end of the month is cut to its last one. February gets 29, so a date in a leap
  // year stays possible.
  expect(dayOf({ yearType: '0', month: '2', day: '31' })).toEqual({ yearType: 0, month: 2, day: 29 })
  expect(dayOf({})).toEqual({ yearType: 2, month: 1, day: 1 })
  // The second value is the month itself, not a position in the wheel: April has 30 days, whereas
  // position 4 counted from zero would be May with 31.
  expect(dayWheels(['0', '4']).at(-1)).toHaveLength(30)
  expect(expiryText(inDays(12))).toBe('领取后30天12时0分到期')
})
