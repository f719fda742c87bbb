/*
 * Mounts the work order pages against scripted server replies and checks both what they show and
 * what they send. `open` starts the test app, sets who acts, names the route and mounts the page,
 * in that order, and leaves its results in `calls` and `page`. The helpers `sentTo` and `submit`
 * read those two shared variables, so they work only after `open`. Each test then drives the page
 * by taps or component events and lets pending promises settle before it looks at the requests.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import ZnbUpload from '@/components/znb-upload/znb-upload.vue'
import ZnbWheel from '@/components/znb-wheel/znb-wheel.vue'
import RaisePage from '@/pages/packageCustomer3/building/matter-category/add.vue'
import CategoryPage from '@/pages/packageCustomer3/building/matter-category/category.vue'
import DetailPage from '@/pages/packageCustomer3/building/matter-category/detail.vue'
import AllocationPage from '@/pages/packageCustomer3/building/matter-category/distribution.vue'
import ReportPage from '@/pages/packageCustomer3/building/matter-category/doMatter.vue'
import ListPage from '@/pages/packageCustomer3/building/matter-category/list.vue'
import { usePhone } from '@/platform/phone'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'

/**
 * A literal of its own, not the `ROOT` that workOrder.ts exports: if the path changes there, the
 * calls of `getOrder` and `getSettings` no longer meet the replies keyed here.
 */
const ROOT = '/buildingSystem/itemWorkOrder'
/**
 * The two estates differ in type and in how it is written, the string '11' here and the number 12
 * below. Raising an order for the tower must send its own type as '12'.
 */
const garden = { entityNo: '21', entityType: '11', entityName: '云栖花园' }
const tower = { entityNo: '22', entityType: 12, entityName: '云栖大厦' }
const acting = { operateEntityNo: '3', operateEntityType: '3' }

let calls: SentCall[]
let page: ReturnType<typeof mount>
// Forgets earlier toasts, so that `toHaveBeenLastCalledWith` can't be satisfied by a message from
// a previous test.
beforeEach(() => vi.clearAllMocks())
// The optional call covers a first test that fails before anything was mounted.
afterEach(() => page?.unmount())

/**
 * `replies` are spread last, so a test can replace the default ones as well as add to them. A
 * reply may be a function, which then answers from the request or from the current state of the
 * test.
 */
async function open(
  component: object,
  query: object,
  replies: Parameters<typeof startTestApp>[0],
  prepare = () => {},
) {
  // The customer is number 7 throughout; rows and orders with `executorCustomerNo: '7'` are
  // therefore their own.
  calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': { mdata: { customerNo: '7' } },
    '/buildingSystem/realEstate/getEntityByCustomer': { ldata: [garden, tower] },
    ...replies,
  })
  actAs({ entity: acting })
  // Runs after `actAs` and before mounting, so a test can still replace the acting entity or fill
  // the storage that the page reads when it starts.
  prepare()
  standOn('before')
  // `URLSearchParams` encodes the values, which matters for queries that carry JSON.
  standOn(`page?${new URLSearchParams(query as Record<string, string>).toString()}`)
  page = mount(component)
  // Lets the requests made on mounting be answered; without it the tests would look at a page that
  // is still loading.
  await flushPromises()
}
/**
 * Keeps the order of sending: `[0]` is the first request to a path and `at(-1)` the latest.
 */
const sentTo = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
/**
 * Triggers the form's event itself instead of clicking a button, so a disabled button wouldn't
 * hold it back.
 */
async function submit() {
  await page.get('form.znb-editor').trigger('submit')
  await flushPromises()
}

/* ---- the list ---- */

const rows = [
  { number: '1', description: '灯不亮', executeStatus: 0, acceptStatus: -1, createTime: '-1' },
  { number: '2', executorCustomerNo: '7', executeStatus: 2, showExecuteReceiveOrderButton: 1 },
  { number: '3', description: '别人的', executorCustomerNo: '8', executeStatus: 3 },
  { number: '4', description: '已验收', executorCustomerNo: '7', executeStatus: 4, acceptStatus: 4 },
]
/**
 * The page takes its start values as one JSON string in `param`; without an argument the query is
 * empty and its defaults apply.
 */
const openList = (param?: object, replies = {}, prepare?: () => void) =>
  open(
    ListPage,
    param ? { param: JSON.stringify(param) } : {},
    { [`${ROOT}/mobileList`]: { ldata: rows }, [`${ROOT}/receiveOrder`]: {}, ...replies },
    prepare,
  )

// Without a parameter the list looks from side '1', and the only buttons are for customer 7's
// unfinished order: number 3 is someone else's and number 4 is in state 4 on both tracks. The
// dispatcher (0) gets just '分配'. Its `executeStatus: 0` goes out as an empty filter while
// `acceptStatus: 3` goes out as '3', in line with state 0 not being one to look for.
it.each<[object | undefined, string, object, string[]]>([
  [undefined, '报事报修', { viewType: '1', executeStatus: '' }, ['实施接单', '实施']],
  [
    { title: '派单', viewType: 0, executeStatus: 0, acceptStatus: 3 },
    '派单',
    { viewType: '0', executeStatus: '', acceptStatus: '3' },
    ['分配'],
  ],
])('shows each side its work orders: %j', async (param, title, sent, offered) => {
  await openList(param)
  expect(page.get('h1').text()).toBe(title)
  expect(sentTo(`${ROOT}/mobileList`)[0]).toMatchObject({ ...sent, pageSize: '10', categoryNo: '' })
  const lists = page.findAll('article')
  expect(lists[0]!.text()).toContain('实施状态')
  // The first row has `executeStatus` 0, which the dispatcher and the worker both see as a label
  // without the text '未分配'. The -1 in `acceptStatus` and `createTime` leaves those two lines out
  // altogether.
  expect(lists[0]!.text()).not.toMatch(/未分配|验收状态|创建时间/)
  expect(page.findAll('article footer button').map((button) => button.text())).toEqual(offered)
})

it('begins with the chosen estate, until the filter is reset', async () => {
  // The storage holds only the estate's number, hence the empty type in the first request.
  await openList(undefined, {}, () => $storage.setRecord('switchEntityInfo', { selectRealEstateNo: '21' }))
  expect(sentTo(`${ROOT}/mobileList`)[0]).toMatchObject({ entityNo: '21', entityType: '' })
  await tap(page, '筛选')
  // The estates come from the server, so their reply has to arrive before one can be tapped.
  await flushPromises()
  await tap(page, '云栖大厦')
  await tap(page, '确认')
  await flushPromises()
  // The filter sends type '11' even for the tower, whose own type is 12; raising an order, by
  // contrast, sends the estate's own.
  expect(sentTo(`${ROOT}/mobileList`).at(-1)).toMatchObject({ entityNo: '22', entityType: '11' })
  await tap(page, '筛选')
  await flushPromises()
  await tap(page, '重置')
  await tap(page, '确认')
  await flushPromises()
  // Resetting clears the stored estate from the request too; it doesn't fall back to number 21.
  expect(sentTo(`${ROOT}/mobileList`).at(-1)).toMatchObject({ entityNo: '', entityType: '' })
})

it('takes an order now, or at the time that was set', async () => {
  // This order brings a start time for acceptance, whereas `rows[1]` has none for execution. The
  // two therefore take different ways through the same dialog.
  const order = { number: '5', acceptStartTime: '2026-12-24 09:00:00', showAcceptReceiveOrderButton: 1 }
  await openList(undefined, { [`${ROOT}/mobileList`]: { ldata: [order, rows[1]] } })
  await tap(page, '实施接单')
  await tap(page, '选择实施开始时间')
  await tap(page, '确定')
  // With no time to offer, confirming is refused and the dialog stays open, as the next tap picks
  // another choice in it.
  expect($toast).toHaveBeenLastCalledWith('请选择时间')
  await tap(page, '立即实施')
  await tap(page, '确定')
  await flushPromises()
  await tap(page, '验收接单')
  await tap(page, '选择验收开始时间')
  // No time is picked here: the order's own `acceptStartTime` already fills the field.
  await tap(page, '确定')
  await flushPromises()
  // `toEqual` on the whole list also proves that the refused attempt sent nothing. In these
  // requests the status is 0 for starting at once and 1 for a set time, and `viewType` follows the
  // track: 1 to execute, 2 to accept.
  expect(sentTo(`${ROOT}/receiveOrder`)).toEqual([
    expect.objectContaining({ ...acting, number: '2', executeStatus: 0, viewType: 1 }),
    expect.objectContaining({ number: '5', acceptStatus: 1, acceptTime: order.acceptStartTime, viewType: 2 }),
  ])
  // `objectContaining` overlooks extra fields, so the absence of a time needs a check of its own.
  expect(sentTo(`${ROOT}/receiveOrder`)[0]).not.toHaveProperty('executeTime')
})

/* ---- raising one ---- */

const setting = (fieldKey: string, sort: number | string, more = {}) => ({
  fieldKey,
  fieldShowName: fieldKey,
  sort,
  required: 0,
  ...more,
})
/**
 * The sort values are out of order and mix strings with numbers; compared as text, '10' would come
 * before 7. Sorted as numbers they give 7, 8, 9, 10, 11. The last two settings, with `required` 4
 * and 2, must not appear when an order is raised.
 */
const settings = [
  setting('demandAnnex', '10'),
  setting('workType', 9),
  setting('executeAnnex', 11),
  setting('demandDetails', 8),
  setting('demanderPhone', 7, { required: 3 }),
  setting('acceptRemark', 1, { required: 4 }),
  setting('postponeRemark', 1, { required: 2 }),
]
const categories = [
  { number: 'a', name: '报修' },
  { number: 'b', name: '保洁' },
]

it('raises an order with what its category asks for', async () => {
  // Holds the resolver of each upload by file name, so the test decides when an upload ends and in
  // which order.
  const uploads = new Map<string, () => void>()
  await open(
    RaisePage,
    { viewType: '3', entityList: JSON.stringify([{ entityNo: '21', categoryNo: 'own' }]) },
    {
      [`${ROOT}/categoryTree`]: { ldata: categories },
      [`${ROOT}/defaultCategoryNo`]: { mdata: { categoryNo: 'usual' }, message: '使用默认类目' },
      // Category 'b' asks for the first three settings only, so `demandDetails` is gone after
      // switching to it.
      [`${ROOT}/setting`]: ({ data }) => ({
        ldata: data.categoryNo === 'a' ? settings : [settings[0], settings[1], settings[2]],
      }),
      [`${ROOT}/save`]: {},
      '/upload/userUploadFile': ({ data }) =>
        new Promise((resolve) => {
          const { name } = data.file as File
          uploads.set(name, () => resolve({ mdata: { url: `/${name}`, materialNo: `no-${name}` } }))
        }),
    },
  )
  // The estate in `entityList` names its own category, which is used at once; the default is first
  // asked for when the tower is chosen below.
  expect(sentTo(`${ROOT}/categoryTree`)[0]).toMatchObject({ categoryNo: 'own' })
  // The wheel's event stands in for scrolling; its value is the estate's number.
  page.getComponent(ZnbWheel).vm.$emit('confirm', '22')
  await flushPromises()
  expect(sentTo(`${ROOT}/defaultCategoryNo`)[0]).toMatchObject({
    queryOwnerEntityNo: '22',
    queryOwnerEntityType: '12',
  })
  expect(sentTo(`${ROOT}/categoryTree`)[1]).toMatchObject({ categoryNo: 'usual' })
  expect($toast).toHaveBeenCalledWith('使用默认类目')

  // The category picker is opened by the button that carries `aria-expanded`, and choosing makes
  // the page ask for settings, hence the flush.
  const choose = async (name: string) => {
    await page.get('button[aria-expanded]').trigger('click')
    await tap(page, name)
    await flushPromises()
  }
  await choose('报修')
  expect(sentTo(`${ROOT}/setting`)[0]).toMatchObject({ viewType: '3', categoryNo: 'a' })
  const labels = page.findAll('.znb-row__label').map((label) => label.text())
  const shown = ['demanderPhone', 'demandDetails', 'workType', 'demandAnnex', 'executeAnnex']
  // The first three labels belong to the page itself; the category's fields follow.
  expect(labels.slice(3)).toEqual(shown)
  // `required: 3` makes the field read-only: its label is shown above, but there is no input to
  // find.
  expect(page.find('[aria-label=demanderPhone]').exists()).toBe(false)

  await page.get('[aria-label=事项简述]').setValue('灯不亮')
  await page.get('[aria-label=demandDetails]').setValue('整层都不亮')
  // Scoped to the category's fields, because the page has another wheel for the estates. The value
  // '0' must be sent as the number 0 and not be taken for empty.
  page.getComponent({ name: 'ZnbFields' }).findComponent(ZnbWheel).vm.$emit('update:modelValue', '0')
  const files = (...names: string[]) => vi.fn(async () => names.map((name) => new File(['1'], name)))
  usePhone({ chooseFiles: files('first') })
  // Picks the first upload button, that of `demandAnnex`, and doesn't wait for the upload. The
  // second file is then chosen for `executeAnnex` while the first is still pending.
  await page
    .findAll('button')
    .find((button) => button.text() === '上传文件')!
    .trigger('click')
  usePhone({ chooseFiles: files('second') })
  await tap(page, '上传文件')
  await flushPromises()
  // Both uploads are open, so submitting only shows a message; the save checked below is the first
  // one.
  await submit()
  expect($toast).toHaveBeenLastCalledWith('文件上传中，请稍候')
  // The uploads end in reverse order, and each result still has to land in the field it was chosen
  // for.
  uploads.get('second')!()
  await flushPromises()
  uploads.get('first')!()
  await flushPromises()
  const photo = { url: '/p', materialNo: 'photo' }
  page.getComponent(ZnbUpload).vm.$emit('update:modelValue', [photo])

  // Switching the category keeps what both categories ask for, such as the annexes and the work
  // type.
  await choose('保洁')
  await submit()
  const empty = { imageNoList: [], videoNoList: [], fileNoList: [] }
  // Photos and files go into separate lists of the same annex, and an annex without entries is
  // sent with empty lists. `viewType` is 1 although the page was opened with '3'.
  expect(sentTo(`${ROOT}/save`)[0]).toMatchObject({
    entityNo: '22',
    entityType: '12',
    categoryNo: 'b',
    description: '灯不亮',
    workType: 0,
    viewType: 1,
    demandImageNoList: [],
    demandVideoNoList: [],
    demandFileNoList: [],
    demandAnnex: { ...empty, imageNoList: ['photo'], fileNoList: ['no-first'] },
    executeAnnex: { ...empty, fileNoList: ['no-second'] },
    acceptAnnex: empty,
  })
  // The text typed for category 'a' is dropped, since 'b' has no such field.
  expect(sentTo(`${ROOT}/save`)[0]).not.toHaveProperty('demandDetails')
})

it('raises an order for the chosen estate, whose categories can be asked for again', async () => {
  let answers = false
  await open(
    RaisePage,
    { viewType: '1' },
    {
      [`${ROOT}/defaultCategoryNo`]: { mdata: { categoryNo: 'usual' } },
      // Read at each request: it fails until `answers` is set, then the retry gets the categories.
      [`${ROOT}/categoryTree`]: () => (answers ? { ldata: categories } : { result: 0 }),
    },
    () => $storage.setRecord('switchEntityInfo', { selectRealEstateNo: '22' }),
  )
  expect(page.text()).toContain('云栖大厦')
  // A failed category request hides the choice of category, yet the estate found in storage stays
  // on screen.
  expect(page.text()).not.toContain('事项分类')
  answers = true
  await tap(page, '加载失败，点击重试')
  await flushPromises()
  expect(page.text()).toContain('事项分类')
})

/* ---- what becomes of it ---- */

it('tells an order as its category lays it out', async () => {
  // Chosen for its edge cases: `executeStatus` 0 must still read '未分配', `actualDuration` 0 shows
  // no number of days, and the executor has a number but no name.
  const order = {
    number: '1',
    description: '灯不亮',
    entityInfo: garden,
    workType: 5,
    executeStatus: 0,
    acceptStatus: 4,
    plannedDuration: 2,
    actualDuration: 0,
    executorCustomerNo: '7',
    demandAnnex: { fileInfo: [{ name: '清单.pdf', url: '/list.pdf' }] },
  }
  await open(
    DetailPage,
    { number: '1', categoryNo: 'a', viewType: '1' },
    {
      [`${ROOT}/detail`]: { mdata: order },
      [`${ROOT}/setting`]: {
        ldata: [
          setting('plannedDuration', 10),
          setting('workType', 9, { required: 2 }),
          setting('executeStatus', 11),
          setting('acceptStatus', 11),
          setting('demanderPhone', 1, { showFlag: 1 }),
          setting('executorCustomerNo', 12),
          setting('actualDuration', 13),
          setting('demandAnnex', 14),
        ],
      },
    },
  )
  // The exact list fixes the order as well: `workType` (9) precedes `plannedDuration` (10), and
  // the two settings with sort 11 keep the order they came in. `workType` is shown although its
  // rule is 2, while `demanderPhone`, with `showFlag` 1, has no row.
  expect(page.findAll('.znb-row').map((row) => row.text())).toEqual([
    ...['归属主体云栖花园', '事项简述灯不亮', 'workType产品', 'plannedDuration2天', 'executeStatus未分配'],
    ...['acceptStatus验收通过', 'executorCustomerNo', 'actualDuration', 'demandAnnex文件清单.pdf下载'],
  ])
})

// The type in the query selects the track, and with it the field names: '1' gives `executeStatus`
// and `executeRemark`, '2' gives `acceptStatus` and `acceptRemark`.
it.each([
  ['1', 'execute', '实施成功', 4],
  ['2', 'accept', '验收未过', 5],
])('reports a step once something has changed: %s', async (type, track, state, code) => {
  await open(
    ReportPage,
    { type, number: '1', categoryNo: 'a', viewType: '3' },
    {
      [`${ROOT}/detail`]: { mdata: { executeStatus: '2', acceptStatus: '2' } },
      [`${ROOT}/setting`]: {
        ldata: ['Status', 'Remark', 'Annex'].map((part) => setting(track + part, 1, { fieldShowName: '' })),
      },
      [`${ROOT}/${track}`]: {},
    },
  )
  // An enabled button has no `disabled` attribute at all, so `undefined` means open.
  const isOpen = () => page.get('button[type=submit]').attributes('disabled') === undefined
  const remark = page.get('textarea')
  const changes = [isOpen()]
  await remark.setValue(' ')
  changes.push(isOpen())
  await remark.setValue('')
  changes.push(isOpen())
  // Even a single space counts as a change, but returning to the initial empty text closes the
  // button again: changes are judged against the start, not by whether something was typed.
  expect(changes).toEqual([false, true, false])
  await tap(page, state)
  page.getComponent(ZnbUpload).vm.$emit('update:modelValue', [{ url: '/p', materialNo: 'photo' }])
  await flushPromises()
  await submit()
  const sent = sentTo(`${ROOT}/${track}`)[0]
  expect(sent).toMatchObject({
    ...acting,
    number: '1',
    viewType: '3',
    [`${track}Status`]: code,
    [`${track}Remark`]: '',
    [`${track}ImageNoList`]: ['photo'],
  })
  // Only photos were added, so the list for files is left out rather than sent empty as when
  // raising an order.
  expect(sent).not.toHaveProperty(`${track}FileNoList`)
})

// The reply hands out `order` as it is at the time of the request, so changing its status plays
// the part of someone else moving the order on.
it('reports the state that the order has reached meanwhile', async () => {
  const order = { executeStatus: 2 }
  await open(
    ReportPage,
    { type: '1', number: '1', categoryNo: 'a', viewType: '1' },
    {
      [`${ROOT}/detail`]: () => ({ mdata: order }),
      [`${ROOT}/setting`]: { ldata: [setting('executeStatus', 1), setting('executeRemark', 2)] },
      [`${ROOT}/execute`]: {},
    },
  )
  document.dispatchEvent(new Event('pointerdown'))
  await tap(page, '实施中')
  // Back to the state the order had, so the status no longer counts as the user's own choice; only
  // the remark does.
  await tap(page, '待实施')
  await page.get('textarea').setValue('已到现场')
  dispatchEvent(new Event('beforeunload'))
  page.unmount()
  order.executeStatus = 3
  // The remark isn't typed again: it has to survive leaving the page. The new mount goes into
  // `page` so that `afterEach` unmounts it.
  page = mount(ReportPage)
  await flushPromises()
  order.executeStatus = 4
  await submit()
  // The status sent is 4, which the order reached after the second mount, and neither the 2 of the
  // first visit nor the 3 found on return.
  expect(sentTo(`${ROOT}/execute`)).toEqual([
    expect.objectContaining({ executeStatus: 4, executeRemark: '已到现场' }),
  ])
})

// Eleven members make two pages: the first is full with ten, the second holds only member 11.
it('hands an order to members of the organisation, however many it has', async () => {
  const member = (number: number) => ({ customerNo: String(number), customerName: `成员${number}` })
  await open(
    AllocationPage,
    { number: '1' },
    {
      '/organization/tree': { ldata: [{ organizationMemberNo: 'u', name: '工程部', children: [] }] },
      '/organization/member/list': ({ data }) => ({
        ldata:
          data.pageNo === '1' ? Array.from({ length: 10 }, (_, index) => member(index + 1)) : [member(11)],
      }),
      [`${ROOT}/detail`]: { mdata: { number: '1', entityInfo: garden } },
      [`${ROOT}/allocate`]: {},
    },
  )
  // Matches the start of the row's text, as what follows the name changes once a member is chosen.
  const side = (name: string) => page.findAll('.znb-row').find((row) => row.text().startsWith(name))!
  await side('实施方').trigger('click')
  await flushPromises()
  await tap(page, '工程部')
  await flushPromises()
  // The owner comes from the order's `entityInfo`, not from the acting entity.
  expect(sentTo('/organization/member/list')[0]).toMatchObject({
    ownerEntityNo: '21',
    ownerEntityType: '11',
    memberType: '1',
    includeSub: 'false',
    belongOrganizationMemberNo: 'u',
    pageNo: '1',
    pageSize: '10',
  })
  await tap(page, '点击加载更多')
  await flushPromises()
  // Member 11 can be tapped only after the second page was loaded.
  await tap(page, '成员11')
  await tap(page, '确认')
  // The members found for the first side are still there for the second, so no department is
  // picked again.
  await side('验收方').trigger('click')
  await tap(page, '成员2')
  await tap(page, '确认')
  await side('验收方').trigger('click')
  // Resetting takes effect without a confirmation, and the cleared acceptor is then sent as empty
  // strings instead of being left out.
  await tap(page, '重置')
  await page.get('[aria-label=计划工量]').setValue('3')
  await submit()
  expect(sentTo(`${ROOT}/allocate`)[0]).toMatchObject({
    number: '1',
    executorCustomerNo: '11',
    executorCustomerName: '成员11',
    acceptorCustomerNo: '',
    acceptorCustomerName: '',
    plannedDuration: '3',
    distributionRemark: '',
  })
})

it.each([
  ['11', ['编辑', '删除']],
  ['8', ['编辑']],
])('deletes categories of estates only: %s', async (operatedEntityType, offered) => {
  // Replaces navigation, so that tapping '新增' leaves the page mounted and only records its target.
  const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
  const operated = { operatedEntityNo: '21', operatedEntityType }
  const ldata = [{ ...garden, tree: categories.slice(0, 1) }]
  // `actAs` runs again here, after the one in `open`, to add the entity that is acted upon.
  await open(CategoryPage, {}, { '/category/list': { ldata } }, () =>
    actAs({ entity: { ...acting, ...operated } }),
  )
  expect(sentTo('/category/list')).toMatchObject([{ ...acting, ...operated }])
  expect(page.findAll('.category__actions button').map((button) => button.text())).toEqual(offered)
  await tap(page, '新增')
  // Type '11' is that of an estate, and only then is the owner passed on to the editor; for '8'
  // the query must be empty.
  const owner = operatedEntityType === '11' ? operated : {}
  expect(push).toHaveBeenCalledWith('/packageManager1/front-category/front-edit', owner)
})
