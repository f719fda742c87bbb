/*
 * Runs the pages about rights, from plans and conditions to certificates and goods, against a test
 * server. Each test opens a page through open, acts on it as a user would, and then compares what
 * was sent or told. The recorded calls are shared by the helpers and replaced at each opening, so
 * sent knows just the calls since the last one. Most of the replies use numbers for codes, while
 * the requests are expected to have texts.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import type { Component } from 'vue'
import { expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import PlanForm from '@/pages/packageManager1/rights/add-rights-plan.vue'
import GoodsByNumber from '@/pages/packageManager1/rights/goods-params.vue'
import GoodsByLink from '@/pages/packageManager1/rights/goods-url.vue'
import Targets from '@/pages/packageManager1/rights/object-list.vue'
import ConditionsEditor from '@/pages/packageManager1/rights/participation-conditions.vue'
import Certificates from '@/pages/packageManager1/rights/rights-units.vue'
import CertificateDetail from '@/pages/packageManager1/rights/rights-units-detail.vue'
import { stack, topPage } from '@/platform/pages'
import { standOn, startTestApp, type SentCall } from '@/testing'

let calls: SentCall[]
/**
 * The test server must be there before the page is mounted, as pages load at once. Old toasts are
 * cleared, or told could report one from an earlier test. /before stands ahead of the page that is
 * tested.
 */
async function open(page: Component, url: string, replies = {}) {
  calls = startTestApp(replies)
  standOn('/before')
  standOn(url)
  vi.mocked($toast).mockClear()
  const wrapper = mount(page)
  await flushPromises()
  return wrapper
}
/**
 * Matches the end of the path and gives the data alone, in the order of sending.
 */
const sent = (path: string) => calls.filter((call) => call.path.endsWith(path)).map(({ data }) => data)
const save = async (page: VueWrapper) => {
  await page.get('form').trigger('submit')
  await flushPromises()
}
const type = (page: VueWrapper, label: string, text: string) =>
  page.get(`[aria-label="${label}"]`).setValue(text)
/**
 * The last message, or undefined if there was none.
 */
const told = () => vi.mocked($toast).mock.calls.at(-1)?.[0]

const SAVE_PLAN = '/systemBackground/insertOrUpdateRightsPlan'
/**
 * Both times are the same on purpose: a plan may end the moment it starts, and one second more is
 * refused in a test below.
 */
const plan = {
  type: 1,
  name: '邀请好友',
  status: 0,
  baseStartPointStr: '0',
  effectiveTimeStr: '2026-01-01 00:00:00',
  expireTimeStr: '2026-01-01 00:00:00',
  certValidPeriodStr: '2,3,4',
  conditionList: [
    { name: 'A', incomeEntityOfTeamRelation: 1, entityType: 1, commissionLowerLimit: null },
    { name: 'B', validSelfOrderAmount: 5 },
  ],
}
const withPlan = (more = {}) => ({
  '/systemBackground/getRightsPlanDetail': { mdata: { rightsPlanDto: { ...plan, ...more } } },
  [SAVE_PLAN]: {},
})

// Covers the round trip through readPlan and writtenPlan, with one part of the period and the end
// time cleared in between.
it('saves a plan as it was, its conditions by what is ticked', async () => {
  const page = await open(PlanForm, '/plan?number=7', withPlan())
  expect(page.text()).toContain('直接邀请人')
  await type(page, '时', '')
  await tap(page, '清除失效时间')
  await save(page)
  const [{ participateConditionStr, ...data }] = sent(SAVE_PLAN) as [Record<string, string>]
  expect(data).toMatchObject({ executionType: '2', number: '7', rightsPlanType: '1', status: '0' })
  // The cleared hours are sent as 0, so the minutes keep their place. A cleared end time passes
  // although the start is set, and priority, which the plan never had, goes out as an empty text.
  expect(data).toMatchObject({ certValidPeriodStr: '2,0,4', priority: '', expireTimeStr: '' })
  // The null limit must not come back as a ticked option, and B must not gain the entityType that
  // new conditions start with.
  expect(JSON.parse(participateConditionStr!)).toEqual([
    { name: 'A', entityType: '1', incomeEntityOfTeamRelation: '1' },
    { name: 'B', validSelfOrderAmount: '5' },
  ])
})

// The first plan has two faults, which pins down the order: the times are compared before missing
// fields are told. Type 3 is read as no type, so it has to be chosen anew.
it.each([
  [{ effectiveTimeStr: '2026-01-01 00:00:01', baseStartPointStr: '' }, '生效时间不能大于失效时间'],
  [{ baseStartPointStr: '' }, '基数起点不能为空'],
  [{ type: 3 }, '请选择计划类型'],
])('keeps a plan with %o to itself', async (more, message) => {
  const page = await open(PlanForm, '/plan?number=7', withPlan(more))
  await save(page)
  // The empty list shows that nothing was sent.
  expect([told(), sent(SAVE_PLAN)]).toEqual([message, []])
})

it('shows a snapshot that nobody can change', async () => {
  const page = await open(PlanForm, '/plan?number=9&snapshotType=true', {
    '/systemBackground/getDataSnapshotDetail': {
      mdata: { rightsPlanDto: { ...plan, createTime: '2026-01-02 08:00:00' } },
    },
  })
  expect(page.text()).toContain('2026-01-02 08:00:00 时数据快照')
  expect(page.findAll('input, button')).toEqual([])
  expect(page.text()).not.toContain('用量公式')
})

it('hands conditions to the plan once all have a name', async () => {
  const page = await open(PlanForm, '/plan', { [SAVE_PLAN]: {} })
  // The row for the conditions is found by its text, and a click on it opens the editor.
  await page
    .findAll('.znb-row')
    .find((row) => row.text().startsWith('参与条件'))!
    .trigger('click')
  await flushPromises()
  // The editor is mounted by hand, apart from the page that waits for its conditions.
  const editor = mount(ConditionsEditor)
  await save(editor)
  expect(told()).toBe('请输入条件名称')
  await type(editor, '条件名称', '首单')
  await tap(editor, '业务主体')
  await save(editor)
  // Saving the editor leads back to the plan, which then shows the new condition before anything
  // is sent.
  expect(topPage()!.route).toBe('plan')
  expect(page.text()).toContain('首单')
  await tap(page, '新人奖励')
  // '0' is enough for the required starting point; it doesn't count as empty.
  await type(page, '基数起点', '0')
  await save(page)
  const [data] = sent(SAVE_PLAN)
  // A plan without a number in its address is a new one: executionType is '1' here and '2' for a
  // plan that exists.
  expect(data).toMatchObject({ executionType: '1', number: '', rightsPlanType: '0' })
  expect(JSON.parse(data!.participateConditionStr as string)).toEqual([{ name: '首单', entityType: '1' }])
})

it('shows the certificates of a plan, and searches for no number without one', async () => {
  const list = '/systemBackground/getRightsCertList'
  const page = await open(Certificates, '/units?number=7&searchNoType=0&ownerEntityType=2', { [list]: {} })
  expect(sent(list)).toMatchObject([
    { searchNo: '7', searchNoType: '0', ownerEntityType: '2', pageSize: '20' },
  ])
  await tap(page, '筛选')
  await flushPromises()
  await page.get('.search-row input').setValue('')
  await tap(page, '确认')
  // The count stays at 1, so the search without a number was stopped before a request.
  expect([told(), sent(list).length]).toEqual(['请输入编号', 1])
  // Resetting clears the kind of number along with the number, and then an empty search is
  // allowed.
  await tap(page, '重置')
  await tap(page, '确认')
  expect(sent(list)[1]).toMatchObject({ searchNo: '', searchNoType: '', ownerEntityType: '' })
})

// The number goes along for kind 0 alone; for kind 1 it isn't taken for a plan's, and the new page
// opens without it.
it.each([
  ['0', '7'],
  ['1', ''],
])('adds goods to the plan that is searched for: kind %s', async (searchNoType, number) => {
  const list = '/systemBackground/getRightsTargetList'
  const page = await open(Targets, `/targets?number=7&searchNoType=${searchNoType}`, { [list]: {} })
  await tap(page, '新增')
  await tap(page, '输入商品链接')
  await flushPromises()
  expect(stack.at(-1)).toMatchObject({
    route: 'packageManager1/rights/goods-url',
    query: number ? { number } : {},
  })
})

const SAVE_TARGET = '/systemBackground/insertOrUpdateRightsTarget'

// 99 stands for any code that isn't known, and undefined for none at all; both are shown as the
// system.
it.each([
  [1, '业务主体'],
  [99, '系统主体'],
  [undefined, '系统主体'],
])('says who gives a certificate (%s)', async (provideEntityType, label) => {
  const page = await open(CertificateDetail, '/certificate?number=7', {
    '/systemBackground/getRightsCertDetail': {
      mdata: { rightsCertDto: { numberStr: '7', provideEntityType } },
    },
  })
  expect(page.text()).toContain(`归属主体类型${label}`)
})

it('saves only the goods of the link that is there', async () => {
  const page = await open(GoodsByLink, '/goods?number=7', {
    '/marketingProductScheme/productPreview': ({ data }: SentCall) => ({
      mdata: data.query === 'good' ? { accurateProductDto: { allianceType: 0, itemId: '55' } } : {},
    }),
    [SAVE_TARGET]: {},
  })
  const preview = async (link: string) => {
    await type(page, '商品链接', link)
    await tap(page, '预览')
    await flushPromises()
  }
  // The goods have allianceType 0, which must be sent as '0' and not be lost as an empty value.
  await preview('good')
  expect(page.text()).toContain('55')
  // A link that fails has to clear the goods found before. Otherwise saving would send item 55
  // although the link shown is another one.
  await preview('bad')
  expect(told()).toBe('解析失败')
  await save(page)
  expect([told(), sent(SAVE_TARGET)]).toEqual(['请解析商品', []])
  await preview('good')
  await save(page)
  expect(sent(SAVE_TARGET)).toMatchObject([
    { executionType: '1', allianceType: '0', itemId: '55', rightsPlanNo: '7' },
  ])
})

it('shows the goods of a target at once, and keeps a platform that is no longer offered', async () => {
  const page = await open(GoodsByNumber, '/goods?number=3', {
    '/systemBackground/getRightsTargetDetail': {
      mdata: { rightsTargetDto: { allianceType: 1, itemId: '55', rightsPlanNoStr: '7' } },
    },
    '/product/getAllProductDetail': { mdata: { allianceType: 1, itemId: '55', title: '竹篮' } },
    [SAVE_TARGET]: {},
  })
  // The title appears without a tap on anything, so the goods were looked up on opening.
  expect(page.text()).toContain('竹篮')
  await save(page)
  // allianceType must come back as it was loaded, though the page no longer offers it, and the
  // plan's number returns under another name than it came with.
  expect(sent(SAVE_TARGET)).toMatchObject([
    { executionType: '2', number: '3', allianceType: '1', itemId: '55', rightsPlanNo: '7' },
  ])
})
