import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap, withOverlays } from '@/components/testing'
import ZnbDate from '@/components/znb-date/znb-date.vue'
import { drawBlock } from '@/features/storefront/testing'
import AuditDetail from '@/pages/packageCustomer1/audit/apply-detail.vue'
import AuditList from '@/pages/packageCustomer1/audit/index.vue'
import Capacity from '@/pages/packageCustomer3/meet/person/capacity.vue'
import Schemes from '@/pages/packageCustomer3/meet/person/label-period.vue'
import Settings from '@/pages/packageCustomer3/meet/person/label-time.vue'
import { topPage } from '@/platform/pages'
import { actAs, choose, standOn, startTestApp, type SentCall } from '@/testing'
import TalentBlock from './shop-meet-profile.vue'

let calls: SentCall[]
const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)

const refusal = (more: object = {}) => ({ result: 0, message: '状态已变化', ...more })
const own = { customerNo: '7', operateEntityNo: '7', operateEntityType: '7', operatedEntityNo: '7' }
const seller = {
  operateEntityNo: '80',
  operateEntityType: '3',
  operatedEntityNo: '80',
  operatedEntityType: '3',
}

const week = { cycleType: 1, timeList: [{ startTime: '10:00:00', endTime: '12:00:00' }] }
const schemes = [
  { number: '1', name: '周末', cyclePeriodList: [week, week], relatedNo: '9', relatedType: 1 },
  { number: '2', name: '平时', cyclePeriodList: [week] },
]
const terms = (labelNo: string) => ({
  labelNo,
  duration: 4,
  unitPrice: 200,
  servicePeriodNo: '1',
  servicePeriodName: '旧名',
})
const replies = {
  '/getLoginStatus': { mdata: { loginStatus: 1 } },
  '/user/getSellerShopUserInfo': { mdata: { customerNo: '7', phone: '138' } },
  '/label/category/getListByLoginApp': {
    ldata: [
      { name: '擅长', labelList: ['茶', '饭'].map((name, index) => ({ number: `${index + 1}`, name })) },
      { name: '运动', labelList: [{ number: '3', name: '徒步' }] },
    ],
  },
  '/abilityLabel/detail': {
    mdata: { info: '选吧', serviceStatus: 2, cityInfo: { number: '33', name: '杭州' } },
    ldata: [terms('1'), terms('3'), terms('gone')],
  },
  '/servicePeriod/list': { ldata: schemes },
  '/servicePeriod/save': {},
  '/abilityLabel/save': { mdata: {} },
}

async function open(page: object, url: string, more: object = {}): Promise<VueWrapper> {
  calls = startTestApp({ ...replies, ...more })
  actAs({ entity: seller })
  standOn('/before')
  standOn(url)
  const wrapper = mount(withOverlays(page))
  await flushPromises()
  return wrapper
}

/* ---- what a talent offers ---- */

const SETTINGS = '/packageCustomer3/meet/person/label-time'

it('saves the terms as they were typed and chosen, and those of labels that are gone', async () => {
  const page = await open(Settings, SETTINGS)
  const hours = page.get('[aria-label=茶时长]')
  const price = page.get('[aria-label=茶单价]')
  await hours.setValue('01.5')
  expect((hours.element as HTMLInputElement).value).toBe('15')
  await price.setValue('149')
  await price.trigger('change')
  expect($toast).toHaveBeenLastCalledWith('每小时单价不能小于150')
  await page.get('[aria-label=徒步时长]').setValue('00')

  await tap(page, '旧名') // that of the last label
  await flushPromises()
  await choose({ chosen: '2', schemes: [...schemes.slice(1), { number: '1', name: '新名' }] })
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(sent('/abilityLabel/save')).toMatchObject([
    {
      ...own,
      serviceStatus: 2,
      cityNo: '33',
      provinceNo: '',
      labelParamList: [
        { labelNo: '1', duration: 15, unitPrice: 150, servicePeriodNo: '1', servicePeriodName: '新名' },
        { labelNo: '3', duration: 3, unitPrice: 200, servicePeriodNo: '2', servicePeriodName: '平时' },
        terms('gone'),
      ],
    },
  ])
  expect(sent('/abilityLabel/save')[0]).not.toHaveProperty('longitude')
  await vi.waitFor(() => expect(topPage()?.route).toBe('shopPages/home/fifth'))
})

it('stays with what is written until the talent has proved who they are', async () => {
  const answer = { '/abilityLabel/save': { mdata: { faceVerifyPassed: 0 } } }
  const page = await open(Settings, SETTINGS, answer)
  await tap(page, '空闲')
  await page.get('form').trigger('submit')
  await vi.waitFor(() => expect(page.text()).toContain('你尚未实名，请先进行实名认证'))
  expect($toast).not.toHaveBeenCalledWith('保存成功')
  expect(topPage()!.route).toBe(SETTINGS.slice(1))
})

it('lets a manager change all but the terms, for the customer', async () => {
  const param = encodeURIComponent(JSON.stringify({ isAdmin: 'true', number: '55' }))
  const page = await open(Settings, `${SETTINGS}?param=${param}`)
  expect(page.findAll('input').every(({ element }) => element.readOnly)).toBe(true)
  await page.get('form').trigger('submit')
  await flushPromises()
  for (const path of ['/abilityLabel/detail', '/abilityLabel/save'])
    expect(sent(path).at(-1)).toMatchObject({ customerNo: '55', ...seller })
})

it('gives new labels the last scheme, and goes on to their terms', async () => {
  const page = await open(Capacity, '/packageCustomer3/meet/person/capacity')
  await tap(page, '饭')
  await tap(page, '删除徒步')
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: SETTINGS.slice(1),
    kept: {
      offers: [
        { number: '1', duration: 4, servicePeriodNo: '1' },
        { number: '2', servicePeriodNo: '2', servicePeriodName: '平时' },
      ],
    },
  })
  const settings = mount(Settings)
  await flushPromises()
  expect(settings.findAll('tbody th').map((name) => name.text())).toEqual(['茶', '饭'])
})

/* ---- and when ---- */

async function chooseTimes(page: VueWrapper, ...times: string[]) {
  const pickers = page.findAllComponents(ZnbDate).slice(-times.length)
  for (const [at, time] of times.entries()) pickers[at]!.vm.$emit('update:modelValue', time)
  await flushPromises()
}

it('adds the same times to each chosen day, in the order of the week', async () => {
  const page = await open(Schemes, '/packageCustomer3/meet/person/label-period?servicePeriodNo=1')
  await tap(page, '+新增时间段')
  for (const day of ['每周三', '每周一']) await tap(page, day)
  page.findComponent(ZnbDate).vm.$emit('confirm', '2027-01-02')
  await tap(page, '确定')
  expect($toast).toHaveBeenLastCalledWith('服务时间段不能为空')
  await chooseTimes(page, '09:00', '12:00')
  const [start, end] = page.findAllComponents(ZnbDate).slice(-2)
  expect([start!.props('max'), end!.props('min')]).toEqual(['12:00', '09:00'])

  await tap(page, '确定')
  await flushPromises()
  const timeList = [{ startTime: '09:00:00', endTime: '12:00:00' }]
  const [saved] = sent('/servicePeriod/save')
  expect(saved).toMatchObject({
    ...own,
    number: '1',
    name: '周末',
    cyclePeriodList: [week, week, { cycleType: 1, timeList }, { cycleType: 3, timeList }],
    fixedDateList: [{ fixedDate: '2027-01-02', timeList }],
  })
  expect(saved).not.toHaveProperty('relatedNo')
})

it('keeps the last entry of a scheme', async () => {
  const page = await open(Schemes, '/packageCustomer3/meet/person/label-period?servicePeriodNo=1')
  await tap(page, '删除周一')
  await flushPromises()
  expect(sent('/servicePeriod/save')).toMatchObject([
    { number: '1', cyclePeriodList: [week], relatedNo: '9' },
  ])
  await page.findAll('[role=radio]')[1]!.trigger('click')
  await tap(page, '删除周一')
  expect($toast).toHaveBeenLastCalledWith('时间段不能为空，无法删除', 3000)
  expect(sent('/servicePeriod/save')).toHaveLength(1)
})

it('deletes no other entry than the one that is shown, whatever a colleague has made of the scheme', async () => {
  const named = (cycleType: number) => ({ ...week, cycleType })
  let ldata = [{ number: '1', name: '周末', cyclePeriodList: [named(6), named(7)] }]
  const page = await open(Schemes, '/packageCustomer3/meet/person/label-period', {
    '/servicePeriod/list': () => ({ ldata }),
  })
  ldata = [{ number: '1', name: '休息日', cyclePeriodList: [named(5), named(6), named(7)] }]
  await tap(page, '删除周六')
  await flushPromises()
  expect(sent('/servicePeriod/save')).toEqual([])
  await tap(page, '删除周六')
  await flushPromises()
  expect(sent('/servicePeriod/save')).toMatchObject([
    { name: '休息日', cyclePeriodList: [{ cycleType: 5 }, { cycleType: 7 }] },
  ])
})

/* ---- audits ---- */

const application = { number: 'A1', name: '小满', status: 2, phone: '138', chestSize: 80, waistSize: 60 }

it('stays with what was searched on each page', async () => {
  const page = await open(AuditList, '/packageCustomer1/audit/index', {
    '/infoCollect/getAuditBasicInfoList': { ldata: [application], mdata: { totalCount: 9 } },
  })
  await tap(page, '筛选')
  await flushPromises()
  await page.get('[placeholder=请输入邀请码]').setValue(' 8266 ')
  await tap(page, '三方审核')
  await tap(page, '确认')
  await flushPromises()
  await tap(page, '2')
  await flushPromises()
  const [first, , last] = sent('/infoCollect/getAuditBasicInfoList')
  expect(first).toMatchObject({ auditStatus: '', pageNo: '1', pageSize: '4', ...seller })
  expect(first).not.toHaveProperty('inviteCode')
  expect(last).toMatchObject({ inviteCode: '8266', auditType: '2', pageNo: '2' })
})

it('keeps the remark of a decision that has failed', async () => {
  const answers = [refusal(), {}]
  const page = await open(AuditDetail, '/packageCustomer1/audit/apply-detail?number=A1&unshow=true', {
    '/talentAuthAudit/realPersonaAuthdetail': { mdata: application },
    '/talentAuthAudit/auditStatus': () => answers.shift()!,
  })
  expect(page.text()).toContain('138')
  expect(page.text()).not.toContain('三围') // one is missing
  await tap(page, '审核')
  await tap(page, '确定')
  expect($toast).toHaveBeenLastCalledWith('请先选择审核状态')
  await tap(page, '审核驳回待重新提交')
  await page.get('textarea').setValue('照片太暗')
  for (const _ of answers.slice()) {
    await tap(page, '确定')
    await flushPromises()
  }
  const decision = { number: 'A1', auditStatus: 1, message: '照片太暗', ...seller }
  expect(sent('/talentAuthAudit/auditStatus')).toMatchObject([decision, decision])
})

it('shows others neither the state nor the phone of an applicant', async () => {
  const page = await open(AuditDetail, '/packageCustomer1/audit/apply-detail?number=A1&unshow=false', {
    '/talentAuthAudit/realPersonaAuthdetail': { mdata: application },
  })
  expect(page.text()).toContain('小满')
  for (const secret of ['138', '已提交待审核']) expect(page.text()).not.toContain(secret)
})

/* ---- booking ---- */

const ability = { type: 1, number: '1', name: '泡茶', duration: 3, unitPrice: 19.9 }
const trait = { type: 0, number: 9, name: '爱笑' }
const BAR = '点击这里开始认识TA吧'
const REST = '秀儿正在休息中'
const AWAY = '秀儿已暂停服务'

async function draw(talent: object, showOrderButton: string, query = {}, placeOrder: object = {}) {
  calls = startTestApp({
    ...replies,
    '/customerInfo/detail': () => ({ mdata: { nickName: '小满', ...talent } }),
    '/abilityLabel/placeOrder': placeOrder,
  })
  standOn('/packageCustomer1/customer/customer-info')
  return drawBlock(TalentBlock, { showOrderButton }, { number: '55', ...query })
}

it.each<[string, object, string, object, string[]]>([
  ['a free talent', { serviceStatus: 1, labelList: [trait, ability] }, '1', {}, [BAR, '泡茶', '爱笑']],
  ['a resting one', { serviceStatus: 2, labelList: [ability] }, '1', {}, [REST, '泡茶']],
  ['one out of service', { serviceStatus: 0, labelList: [ability] }, '1', {}, [AWAY, '泡茶']],
  ['one who takes no orders', { serviceStatus: 1, labelList: [ability] }, '2', {}, ['泡茶']],
  ['an applicant', { serviceStatus: 1, labelList: [ability] }, '1', { type: 'customers' }, [BAR]],
  ['one without labels', { serviceStatus: 1 }, '1', {}, []],
])('shows of %s what there is', async (_, talent, button, query, shown) => {
  const text = (await draw(talent, button, query)).find('.talent').text()
  const all = [BAR, REST, AWAY, '泡茶', '爱笑']
  expect(all.filter((part) => text.includes(part))).toEqual(all.filter((part) => shown.includes(part)))
})

it.each([
  [0, '1', false],
  [1, '1', true],
  [1, '2', false],
  [2, '1', true],
])(
  'lets customers book by an ability in state %i, with the switch at %s: %s',
  async (status, button, books) => {
    const page = await draw({ serviceStatus: status, labelList: [ability] }, button)
    await tap(page, '泡茶')
    await flushPromises()
    expect(page.text().includes('马上Quessa支付')).toBe(books)
  },
)

it('orders the hours once, and makes what is paid next a booking', async () => {
  const page = await draw({ serviceStatus: 1, labelList: [ability] }, '1', {}, { mdata: { data: '88' } })
  await tap(page, '泡茶')
  await flushPromises()
  expect(page.text()).toContain('¥59.70')
  await page.get('.van-stepper__plus').trigger('click')
  expect(page.text()).toContain('¥79.60')
  await tap(page, '马上Quessa支付')
  expect($toast).toHaveBeenLastCalledWith('请选择开始时间')

  await chooseTimes(page, '2027-01-02 09:30:00')
  await Promise.all([tap(page, '马上Quessa支付'), tap(page, '马上Quessa支付')])
  await flushPromises()
  expect(sent('/abilityLabel/placeOrder')).toMatchObject([
    {
      startTime: '2027-01-02 09:30:00',
      duration: 4,
      quantity: 4,
      mobilePhone: '138',
      labelNo: '1',
      customerNo: '55',
    },
  ])
  expect(topPage()).toMatchObject({
    query: { showType: 'pay' },
    kept: { order: { number: '88', sceneType: 1 } },
  })
})

it('shows the terms anew when the talent has changed them', async () => {
  const talent = { serviceStatus: 1, labelList: [ability] }
  const page = await draw(talent, '1', {}, () => {
    talent.labelList = [{ ...ability, duration: 5 }]
    return refusal()
  })
  await tap(page, '泡茶')
  await flushPromises()
  await chooseTimes(page, '2027-01-02 09:30:00')
  await tap(page, '马上Quessa支付')
  await vi.waitFor(() => expect(page.text()).toContain('¥99.50'))
})

it('leads who is refused for want of a real name to the check', async () => {
  const answer = refusal({ mdata: { RealNameAuthentication: 1 } })
  const page = await draw({ serviceStatus: 1, labelList: [ability] }, '1', {}, answer)
  await tap(page, '泡茶')
  await flushPromises()
  await chooseTimes(page, '2027-01-02 09:30:00')
  await tap(page, '马上Quessa支付')
  await vi.waitFor(() => expect(topPage()!.overlays).toHaveLength(1))
  expect(topPage()!.route).toBe('packageCustomer1/customer/customer-info')
})
