import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import { asEntity, operatorOf } from '@/store/acting'
import DossierForm from '@/pages/packageManager1/demand/add/add-delivery.vue'
import DemandForm from '@/pages/packageManager1/demand/add/add-pawn.vue'
import FeeCashier from '@/pages/packageManager1/demand/add/add-recharge.vue'
import TermsPage from '@/pages/packageManager1/demand/add/distribute-first.vue'
import ShopsPage from '@/pages/packageManager1/demand/add/distribute-sen.vue'
import PapersForm from '@/pages/packageManager1/demand/add/set-delivery.vue'
import TakingShops from '@/pages/packageManager1/demand/list/shop-list.vue'
import AuditList from '@/pages/packageManager1/demand/list/delivery-list.vue'
import TaskList from '@/pages/packageManager1/demand/list/task-list.vue'
import HandlerForm from '@/pages/packageManager1/demand-management/edit.vue'
import { topPage } from '@/platform/pages'
import type { OperateEntity } from '@/store/entities'
import { useInfoStore } from '@/store/modules/info'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import { actionsOf, marksOf, type Demand, type Side } from './demand'
import { fieldsOf, missingOf, newBorrower } from './dossier'
import { taskActions } from './task'

/** For whom the page on screen acts. */
const { operator } = operatorOf()

let calls: SentCall[]
let page: ReturnType<typeof mount>
afterEach(() => page?.unmount())

const app = { operateEntityNo: '8', operateEntityType: '8', operatedEntityNo: '9', operatedEntityType: '8' }

/** Opens a page of the app 9, which 8 looks after. */
async function open(
  component: object,
  url: string,
  replies: Parameters<typeof startTestApp>[0],
  kept: Record<string, unknown> = {},
  acting: OperateEntity = app,
) {
  calls = startTestApp(replies)
  actAs({ entity: acting })
  vi.spyOn($toast, 'ask').mockImplementation(async (_text, _title, options) => {
    await options?.action?.()
    return true
  })
  standOn('before')
  standOn(url)
  Object.assign(topPage()!.kept, kept)
  page = mount(component)
  await flushPromises()
}
const sentTo = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
async function submit() {
  await page.get('form.znb-editor').trigger('submit')
  await flushPromises()
}

/* ---- who may do what ---- */

const free = { orderReceiveStatus: 0, distributeStatus: 0, visibleLevel: 1, incomingStatus: 0, loanStatus: 0 }
const taken = { ...free, orderReceiveStatus: 1, distributeStatus: 1, serviceChargeStatus: 1 }

it.each<[side: Side, states: Partial<Demand>, marks: string, actions: string]>([
  ['publisher', free, '未接单', '需求详情 编辑'],
  ['publisher', { ...taken, incomingStatus: 1 }, '待进件 未放款 已接单', '需求详情 填写进件单'],
  [
    'publisher',
    { ...taken, incomingStatus: 4, serviceChargeStatus: 0 },
    '审核未过 未放款 已接单',
    '需求详情 进件单详情 支持服务费',
  ],
  ['distributor', free, '待分发', '需求详情 编辑 忽略 分发'],
  ['distributor', { ...free, distributeStatus: 1 }, '已分发', '需求详情 编辑 撤销分发'],
  ['distributor', { ...taken, distributeStatus: 2 }, '进件准备中 未放款 已接单', '需求详情 编辑'],
  ['manager', free, '二级分发员 待分发', '需求详情 调整可见等级 分发'],
  ['manager', { ...free, distributeStatus: 1 }, '二级分发员 已分发', '需求详情 撤销分发'],
  [
    'manager',
    { ...taken, distributeStatus: 2, incomingStatus: 2, loanStatus: 1 },
    '二级分发员 忽略待抢 已进件 已放款 已接单',
    '需求详情 调整可见等级 进件单详情',
  ],
])('a %s sees %j as "%s", and may "%s"', (side, states, marks, actions) => {
  const demand = { number: '1', type: 0, ...states }
  const texts = (rows: { text: string }[]) => rows.map(({ text }) => text).join(' ')
  expect(texts(marksOf(demand, side))).toBe(marks)
  expect(texts(actionsOf(demand, side))).toBe(actions)
})

it.each([
  [{ status: 0 }, '需求详情 接单'],
  [{ status: 1 }, '需求详情 接单'],
  [{ status: 2, incomingStatus: 0 }, '需求详情 修改放款状态 进件设置 发布关联商品'],
  [{ status: 2, incomingStatus: 3, sellerProductNo: '5' }, '需求详情 修改放款状态 进件详情 关联商品'],
  [{ status: 3 }, '需求详情 撤销取消'],
  [{ status: 4 }, '需求详情'],
])('a task %j offers "%s"', (task, actions) => {
  const texts = taskActions({ number: '1', ...task }).map(({ text }) => text)
  expect(texts.join(' ')).toBe(actions)
})

it('makes the goods of a task for the merchant, also where an app looks after its tasks itself', async () => {
  const task = { number: '1', demandNo: '7', type: 1, status: 2 }
  await open(TaskList, 'tasks', { '/demandTask/list': { ldata: [task] } }, {}, asEntity('9', party.app))
  useInfoStore().setSellerUserInfo({ entityNo: '80', entityType: party.seller })
  await tap(page, '发布关联商品')
  await flushPromises()
  expect(operator()).toEqual({
    ...asEntity('80', party.seller),
    operatedEntityNo: '9',
    operatedEntityType: '8',
  })
})

/* ---- demands ---- */

it.each([
  ['its publisher', 'LXM', '400'],
  ['a distributor', 'ZMZ', undefined],
])('keeps a demand with its publisher when %s edits it', async (_, inviteCode, owner) => {
  const stored = {
    number: '7',
    type: 1,
    expectedPrice: 5,
    phone: '1',
    address: '湖边',
    entityInfo: { inviteCode: 'LXM' },
    title: '',
  }
  const replies = { '/demand/detail': { mdata: stored }, '/demand/save': {} }
  await open(DemandForm, 'form?number=7&type=1&handleTypeView=89', replies)
  useInfoStore().setUserInfoForSeller({ customerNo: '400', inviteCode })
  vi.spyOn(useInfoStore(), 'customerKnown').mockResolvedValue(undefined as never)
  await submit()
  const [sent] = sentTo('/demand/save')
  const operator = { operateEntityNo: '400', operateEntityType: 7 }
  expect(sent).toMatchObject({ ...stored, imgNoList: [], ...operator })
  expect(sent!.ownerEntityNo).toBe(owner)
})

/* ---- handing them out ---- */

it('hands the fees on only once they have come, with those that the type hides', async () => {
  const fees = { applyForFee: { applicantToShopBasic: '9' }, serviceFee: { shopToPlatformRatio: '0.1' } }
  let isUp = false
  await open(TermsPage, 'first?number=7&type=1', {
    '/demand/rateInfo': () => {
      if (!isUp) throw new TypeError('no network')
      return { mdata: fees }
    },
    '/demand/detail': { mdata: { number: '7' } },
  })
  await submit()
  expect(topPage()!.route).toBe('first')
  isUp = true
  await submit()
  await submit()
  expect(topPage()).toMatchObject({
    query: { type: '1', demandNo: '7' },
    kept: { rateInfo: { ...fees, basicInfoFee: { timeLimitType: 0 } } },
  })
})

it('lets the fees be filled in by hand where none are proposed', async () => {
  await open(TermsPage, 'first?number=7&type=1', {
    '/demand/rateInfo': { result: 0, message: '没有收费方案' },
    '/demand/detail': { mdata: { number: '7' } },
  })
  await submit()
  expect(topPage()).toMatchObject({ query: { demandNo: '7' } })
})

it('gives tasks to the shops that are ticked and in sight, once', async () => {
  const rateInfo = { basicInfoFee: { amount: '5' } }
  const shops = [1, 2, 3].map((number) => ({ shopNo: String(number), shopName: `店${number}` }))
  const replies = {
    '/demand/detail': { mdata: { number: '7' } },
    '/demand/getDistributeShopList': { ldata: shops },
    '/demandTask/distribute': {},
  }
  await open(ShopsPage, 'sen?type=0&demandNo=7', replies, { rateInfo })
  await tap(page, '店1')
  await page.get('form[role=search]').trigger('submit')
  await flushPromises()
  await submit()
  expect(sentTo('/demandTask/distribute')).toEqual([])
  await tap(page, '店3')
  await tap(page, '店2')
  void submit()
  await submit()
  expect(sentTo('/demandTask/distribute')).toEqual([
    expect.objectContaining({
      rateInfo,
      sellerShopNoList: ['2', '3'],
      ownerEntityNo: '8',
      type: '0',
      demandNo: '7',
    }),
  ])
})

it.each([
  ['once somebody else has', { distributeStatus: 1 }, '该需求已处理，无需分发'],
  ['under terms for another price', { expectedPrice: 900 }, '该需求的期望价格已修改，请返回核对后再分发'],
])('offers no more to hand a demand out %s', async (_, changed, reason) => {
  const demand = { number: '7', distributeStatus: 0, expectedPrice: 500 }
  const replies = {
    '/demand/detail': () => ({ mdata: demand }),
    '/demand/getDistributeShopList': { ldata: [{ shopNo: '1', shopName: '店1' }] },
    '/demandTask/distribute': { result: 0, message: '该需求已分发' },
  }
  await open(ShopsPage, 'sen?type=0&demandNo=7', replies, { rateInfo: {}, price: 500 })
  await tap(page, '店1')
  Object.assign(demand, changed)
  await submit()
  expect(sentTo('/demandTask/distribute')).toEqual([])
  expect(page.get('[role=alert]').text()).toBe(reason)
  expect(page.find('[type=submit]').exists()).toBe(false)
})

/* ---- tasks ---- */

it('offers no more to take a task once another shop has', async () => {
  let status = 0
  await open(TakingShops, 'shops?number=5&demandNo=7', {
    '/demandTask/detail': () => ({ mdata: { number: '5', status } }),
    '/sellerShop/v2/list': { ldata: [{ number: '6', name: '店6' }] },
    '/demandTask/receiveOrder': { result: 0, message: '任务单状态已变化' },
  })
  await page.get('.znb-card').trigger('click')
  status = 5
  await tap(page, '保存')
  await flushPromises()
  expect(sentTo('/demandTask/receiveOrder')).toHaveLength(1)
  expect(page.get('[role=alert]').text()).toBe('该任务单已无法接单')
})

it.each([
  ['one for anybody waits for the choice of a shop', 0, []],
  ['one that was offered to a shop is taken at once', 1, [{ number: '5', sellerShopNo: '6' }]],
])('of an app, %s', async (_, status, sent) => {
  const task = { number: '5', demandNo: '7', sellerShopNo: '6', status }
  await open(TaskList, 'tasks', { '/demandTask/list': { ldata: [task] }, '/demandTask/receiveOrder': {} })
  expect(sentTo('/demandTask/list')[0]).toMatchObject({ operateEntityNo: '9', operatedEntityNo: '9' })
  await tap(page, '接单')
  await flushPromises()
  expect(sentTo('/demandTask/receiveOrder')).toEqual(sent.map((one) => expect.objectContaining(one)))
  if (!status) expect(topPage()!.query).toEqual({ number: '5', demandNo: '7' })
})

it('lets a shop take for itself what is free', async () => {
  const shop = { ...app, operatedEntityNo: '6', operatedEntityType: '6' }
  const replies = {
    '/demandTask/list': { ldata: [{ number: '5', status: 0 }] },
    '/demandTask/receiveOrder': {},
  }
  await open(TaskList, 'tasks', replies, {}, shop)
  await tap(page, '接单')
  await flushPromises()
  expect(sentTo('/demandTask/receiveOrder')).toMatchObject([{ number: '5', sellerShopNo: '6' }])
})

/* ---- dossiers ---- */

it('asks borrowers for what is switched on, and only the married for their certificate', () => {
  const asked = (maritalStatus: string, ...off: string[]) =>
    fieldsOf(
      { ...newBorrower(), maritalStatus },
      off.map((code) => ({ code, enable: 0 })),
      false,
    ).length
  expect([asked('1'), asked('0'), asked('1', '7'), asked('1', '1', '4')]).toEqual([9, 8, 8, 7])
})

it('misses every paper that is required, both sides of the identity card too', () => {
  const picture = [{ url: '/1.png', number: '1' }]
  const borrower = { ...newBorrower(), name: '林小满', mobilePhone: '138', houseCertificateNoList: picture }
  const off = [{ code: 6, enable: 0 }]
  const missing = () => missingOf(borrower, off).flatMap(([failed, text]) => (failed ? text : []))
  expect(missing()).toEqual(['请上传借款人身份证人像面', '请上传借款人身份证国徽面'])
  borrower.portraitImgNoList = borrower.nationalEmblemImgNoList = picture
  expect(missing()).toEqual([])
})

it('keeps an unfinished dossier for later, and hands in a whole one, with the numbers of its pictures', async () => {
  const image = { imgNo: '31', imgUrl: '/31.svg' }
  const borrower = {
    masterNo: -1,
    name: '',
    mobilePhone: '138',
    houseCertificateList: [image],
    portraitImgNo: '32',
  }
  await open(DossierForm, 'dossier?relatedDemandNo=7&deliveryOrderNo=6&type=add', {
    '/deliveryOrder/settingInfo': { ldata: [] },
    '/deliveryOrder/detail': { mdata: { deliveryOrderList: [borrower] } },
    '/deliveryOrder/save': {},
    '/loginConfig/bindDataConfig': { mdata: { bindType: 2 } },
  })
  await submit()
  expect(sentTo('/deliveryOrder/save')).toEqual([])
  await tap(page, '暂存')
  await flushPromises()
  const [kept] = sentTo('/deliveryOrder/save')
  expect(kept).toMatchObject({ auditStatus: 1, relatedDemandNo: '7', ownerEntityNo: '8' })
  expect(kept!.saveDtoList).toEqual([
    expect.objectContaining({ masterNo: -1, houseCertificateNoList: ['31'], portraitImgNo: '32' }),
  ])
})

it.each([
  ['nobody has filled in', [], '申请人还没有填写'],
  ['doesn’t say whether they are married', [{ name: '小满' }], '小满'],
])('shows a dossier that %s as it is', async (_, deliveryOrderList, text) => {
  await open(DossierForm, 'dossier?relatedDemandNo=7&type=view', {
    '/deliveryOrder/settingInfo': { ldata: [] },
    '/deliveryOrder/detail': { mdata: { deliveryOrderList } },
    '/loginConfig/bindDataConfig': { mdata: { bindType: 2 } },
  })
  expect(page.text()).toContain(text)
  expect(page.text()).not.toContain('未婚')
})

it('offers no more to hand a dossier in once that is done', async () => {
  await open(DossierForm, 'dossier?relatedDemandNo=7&auditStatus=1&type=add', {
    '/demand/detail': { mdata: { number: '7', incomingStatus: 2 } },
    '/deliveryOrder/settingInfo': { ldata: [] },
    '/deliveryOrder/detail': {},
    '/loginConfig/bindDataConfig': { mdata: { bindType: 2 } },
  })
  expect(page.text()).toContain('已进件')
  expect(page.get('[role=alert]').text()).toBe('该进件单已提交')
})

it('begins each audit anew', async () => {
  const rows = ['1', '2'].map((number) => ({ number, relatedDemandNo: '7', auditStatus: 2 }))
  await open(AuditList, 'audits', { '/deliveryOrder/list': { ldata: rows }, '/deliveryOrder/audit': {} })
  const [first, second] = page.findAll('article').map((card) => card.findAll('button').at(-1)!)
  await first!.trigger('click')
  await tap(page, '审核驳回到未过')
  await page.get('textarea').setValue('缺证件')
  await tap(page, '确定')
  await flushPromises()
  await second!.trigger('click')
  await tap(page, '确定')
  await flushPromises()
  expect(sentTo('/deliveryOrder/audit')).toMatchObject([
    { number: '1', auditStatus: '4', auditRemark: '缺证件' },
    { number: '2', auditStatus: '3', auditRemark: '' },
  ])
})

it('asks customers for the papers that are ticked, whatever the link to the page says', async () => {
  const link = `set-delivery?number=5&demandNo=6&settingList=${encodeURIComponent('[{"code":"6","enable":1}]')}`
  await open(PapersForm, link, {
    '/demandTask/detail': { mdata: { number: '5', demandNo: '7' } },
    '/deliveryOrder/settingInfo': { ldata: [{ code: 6, enable: 1 }] },
    '/demandTask/saveSetting': {},
  })
  await tap(page, '车辆证件')
  await submit()
  const [{ settingList, ...sent }] = sentTo('/demandTask/saveSetting') as [{ settingList: object[] }]
  expect(settingList).toHaveLength(9)
  expect(settingList).toContainEqual({ code: '6', enable: 0 })
  expect(sent).toMatchObject({ number: '5', demandNo: '7', ...app })
})

/* ---- handlers ---- */

it('keeps the shops of a distributor over a search', async () => {
  const handler = { number: '5', rank: 2, relatedCustomerNo: '3', handlerShopList: [{ shopNo: '1' }] }
  await open(HandlerForm, 'edit?number=5&type=0', {
    '/demandHandler/list': { ldata: [{ number: '55' }, handler] },
    '/sellerShop/v2/queryForSelect': { ldata: [{ shopNo: '2', shopName: '店2' }] },
    '/demandHandler/update': {},
  })
  await page.get('form[role=search]').trigger('submit')
  await flushPromises()
  await tap(page, '店2')
  await submit()
  expect(sentTo('/demandHandler/update')).toMatchObject([
    { number: '5', rank: 2, handlerShopNoList: ['1', '2'] },
  ])
})

/* ---- the service fee ---- */

it('pays the fee by any method, though only the proposed one tells how much it is', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const balance = { type: '0', title: '余额', payAmount: '180', disabled: true, checked: true }
  const points = { type: '5', title: '备用金', accountNo: '44' }
  const replies = {
    '/demand/cashier': { mdata: { payable: true }, ldata: [[balance], [points]] },
    '/demand/payServiceFee': { mdata: { zeroOrder: '0' } },
  }
  const demand = { number: '7', type: 1, entityInfo: { entityName: '沈清禾' } }
  await open(FeeCashier, 'pay', replies, { demand })
  expect(page.text()).toMatch(/过桥 7.*沈清禾/)
  await tap(page, '去支付')
  expect(sentTo('/demand/payServiceFee')).toEqual([])
  await page.findAll('[role=radio]').at(-1)!.trigger('click')
  await tap(page, '去支付')
  await flushPromises()
  expect(sentTo('/demand/payServiceFee')).toMatchObject([
    { number: '7', showType: 'pay', amount: '180', payType: '5', accountNo: '44' },
  ])
  vi.useRealTimers()
})

it('pays no fee that a link names', async () => {
  await open(FeeCashier, 'pay?number=7&showType=pay', {})
  await vi.waitFor(() => expect(topPage()?.route).toBe('packageManager1/demand/list/need-list'))
  expect(sentTo('/demand/cashier')).toEqual([])
})
