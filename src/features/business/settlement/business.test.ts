/*
 * Mounts the detail page and the monthly bill page of a business party on a test app that answers
 * by path, and compares what was sent with what the page then shows. The detail tests start from
 * openDetail, which prepares the answers and the route before it mounts, as the page asks for the
 * party on opening. Its result pairs the page with a filter over the recorded calls, so each test
 * can act, flush the promises and then look at both sides.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import BusinessBill from '@/pages/packageManager1/business-party/order/business-bill.vue'
import BusinessDetail from '@/pages/packageManager9/business-view/business-detail.vue'
import { standOn, startTestApp } from '@/testing'
// The spy on `$toast.confirm` would otherwise stay in place for the tests after it.
afterEach(() => vi.restoreAllMocks())

const refused = { result: 0, message: '不允许' }

async function openDetail(answers: object = {}) {
  // A `withdrawPaymentType` of '1' is shown as a switch that is on, so the first click has to ask
  // for '0'.
  const business = { number: '5', name: '山外推广', withdrawPaymentType: '1', collectionType: '0' }
  const calls = startTestApp({
    '/systemBackground/getBusinessEntityInfo': { mdata: { businessEntityDto: business } },
    ...answers,
  })
  standOn('/detail?businessNumber=5')
  const page = mount(BusinessDetail)
  await flushPromises()
  // Filters at the time of asking, so calls made after openDetail has returned are found too.
  return { page, sent: (path: string) => calls.filter((call) => call.path === `/systemBackground/${path}`) }
}

it.each([
  [{}, '新名称'],
  [refused, '山外推广'],
])('shows the name that counts after a renaming is answered: %o', async (answer, shown) => {
  const { page, sent } = await openDetail({ '/systemBackground/updateBusinessEntityName': answer })
  await tap(page, '修改名称')
  const rename = async (name: string) => {
    await page.get('input[aria-label=名称]').setValue(name)
    await page.get('input[aria-label=名称]').trigger('blur')
    await flushPromises()
  }
  // A blank name is not sent, and the field stays usable for the next attempt.
  await rename(' ')
  expect(sent('updateBusinessEntityName')).toEqual([])
  await rename('新名称')
  expect(sent('updateBusinessEntityName')[0]!.data).toMatchObject({ number: '5', name: '新名称' })
  expect(page.get('h2').text()).toBe(shown)
})

it.each([
  [{}, 'false'],
  [refused, 'true'],
])('shows the mode of payment that counts after a switch is answered: %o', async (answer, shown) => {
  // Runs the action as if the user had agreed. The rejection of a refused change is swallowed
  // here, or it would fail the test before the switch is looked at.
  vi.spyOn($toast, 'confirm').mockImplementation(async (_, action) => {
    await Promise.resolve(action()).catch(() => {})
    return true
  })
  const { page, sent } = await openDetail({ '/systemBackground/updatePaymentType': answer })
  const flag = page.get('[aria-label=代付模式]')
  await flag.trigger('click')
  await flushPromises()
  expect(sent('updatePaymentType')[0]!.data).toMatchObject({
    businessEntityNo: '5',
    withdrawPaymentType: '0',
  })
  expect(flag.attributes('aria-checked')).toBe(shown)
})

it('makes an owner of the user who was found, and of nobody else', async () => {
  // Answered through a function and filled in later: the first search finds nobody, the second one
  // finds the user.
  const answer: { userInfo?: object } = {}
  const { page, sent } = await openDetail({
    '/systemBackground/queryOwnerInfo': () => ({ mdata: answer }),
    '/systemBackground/setBusinessEntityOwner': {},
  })
  page
    .findAll('.znb-row')
    .find((row) => row.text() === '设置所有者')!
    .trigger('click')
  await flushPromises()
  await page.get('input[aria-label=邀请码]').setValue('826603')
  await tap(page, '查询')
  await flushPromises()
  answer.userInfo = { userNo: '7', nickName: '沈清禾' }
  await tap(page, '查询')
  await flushPromises()
  expect(page.text()).toContain('沈清禾')
  await tap(page, '添加')
  await flushPromises()
  // Compares the whole list, so a second request to set an owner would fail as well.
  expect(sent('setBusinessEntityOwner').map(({ data }) => data)).toEqual([
    expect.objectContaining({ userNo: '7', businessEntityNo: '5' }),
  ])
  // Once on opening and once more after the owner was set, which brings in the new owner.
  expect(sent('getBusinessEntityInfo')).toHaveLength(2)
})

it('shows the monthly bills of the chosen platform and kind, and how each comes about', async () => {
  // The month is built from the platform asked for: 0 gives 2026-10 and 4 gives 2026-14, so the
  // text tells which request the rows came from.
  const calls = startTestApp({
    '/productOrder/getAllianceList': {
      ldata: [
        { code: 0, label: '淘宝' },
        { code: 4, label: '苏宁' },
      ],
    },
    '/businessEntity/getOperatorBill': ({ data }) => ({
      ldata: [
        { dateStr: `2026-1${data.allianceType}`, statusStr: '账单未结算', dtoList: [{ amountStr: '9.90' }] },
      ],
    }),
  })
  standOn('/bill?businessEntityNo=5')
  const page = mount(BusinessBill)
  await flushPromises()
  const tab = (name: string) =>
    page
      .findAll('[role=tab]')
      .find((one) => one.text() === name)!
      .trigger('click')
  await page.get('.row[role=button]').trigger('click')
  expect(page.text()).toContain('淘宝联盟服务费')
  expect(page.text()).toContain('账单未结算')
  await tab('苏宁')
  await tab('自收账单')
  await flushPromises()
  expect(page.text()).toContain('2026-14')
  // The status is still in the answer, so its absence shows that the opened bill was closed by the
  // change of tabs.
  expect(page.text()).not.toMatch(/淘宝联盟服务费|账单未结算/)
  const bills = calls.filter(({ path }) => path.endsWith('getOperatorBill')).map(({ data }) => data)
  expect(bills[0]).toMatchObject({ billType: '0', allianceType: '0', businessEntityNo: '5', pageNo: '1' })
  // Takes the last request, since changing two tabs may ask more than once on the way.
  expect(bills.at(-1)).toMatchObject({ billType: '1', allianceType: '4', pageNo: '1' })
})
