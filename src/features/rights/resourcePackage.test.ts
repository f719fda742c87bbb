/*
 * Mounts the two lists of resource packages against a test server, and looks at what they ask for
 * and what they show. The first test goes through the filter of the list for the system, changing
 * its mind on the way, and reads the last request. The second gives the seller's list known totals
 * and checks the sums.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ZnbDateRange from '@/components/znb-date-range/znb-date-range.vue'
import { tap } from '@/components/testing'
import SellerPackages from '@/pages/packageManager1/equityPackage/listForSeller.vue'
import AllPackages from '@/pages/packageManager1/equityPackage/listForSystem.vue'
import { standOn, startTestApp } from '@/testing'

const LIST = '/resourcePackage/list'

it('filters by the times and the plan that are chosen last, for the same seller', async () => {
  const calls = startTestApp({ [LIST]: {} })
  standOn('/packages?entityNo=80')
  const page = mount(AllPackages)
  await flushPromises()
  // Finds the date range at each call, so it also works after another kind of time has been
  // chosen.
  const setStart = (text: string) => page.getComponent(ZnbDateRange).vm.$emit('update:start', text)
  await tap(page, '筛选')
  await flushPromises()
  setStart('2026-01-01 00:00:00')
  // This plan is for codes, so choosing 独立店 later has to drop it: subType is expected empty.
  await tap(page, '月套餐（高级包）')
  await tap(page, '失效时间')
  setStart('2026-02-02 00:00:00')
  page.getComponent(ZnbDateRange).vm.$emit('update:end', '2026-02-03 00:00:59')
  await tap(page, '独立店')
  await tap(page, '确认')
  await flushPromises()
  // The first start time must not linger as sendStartTime, and the end is stretched to the last
  // second of its day.
  expect(calls.at(-1)!.data).toMatchObject({
    sellerEntityNo: '80',
    type: '1',
    subType: '',
    conditionType: '',
    conditionValue: '',
    sendStartTime: '',
    sendEndTime: '',
    invalidStartTime: '2026-02-02 00:00:00',
    invalidEndTime: '2026-02-03 23:59:59',
  })
})

it('tells a seller what is used of each type of package', async () => {
  const calls = startTestApp({
    [LIST]: {
      mdata: { totalQRCodeHoldQuantity: 10, totalProductHoldQuantity: 5, availableProductHoldQuantity: 2 },
      ldata: [{ number: '1', isValid: true, resourceMap: { qrCodeHoldQuantity: { totalQuantity: 10 } } }],
    },
  })
  standOn('/packages?sellerEntityNo=80&backgroundType=3')
  const page = mount(SellerPackages)
  await flushPromises()
  expect(calls[0]!.data).toMatchObject({ type: '', sellerEntityNo: '80', backgroundType: '3' })
  expect(calls[0]!.data).not.toHaveProperty('pageNo')
  // No available amount was sent for codes, which counts as 0 left: 10 - 0 = 10 used. For goods it
  // is 5 - 2 = 3.
  expect(page.text()).toContain('10个(已用10，剩余0)')
  expect(page.text()).toContain('5个(已用3，剩余2)')
  // Looks in the package alone, as the totals above may name scans. This package has no such
  // quota, so it gets no line for it.
  expect(page.get('article').text()).not.toContain('访问次数')
})
