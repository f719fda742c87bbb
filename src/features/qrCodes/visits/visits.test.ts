import { flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { party } from '@/common/tables'
import { tap } from '@/components/testing'
import Statistics from '@/pages/packageManager1/qrcode/scan-record-statistics.vue'
import Visits from '@/pages/packageManager1/qrcode/scan-code/scan-record.vue'
import Visitors from '@/pages/packageManager1/qrcode/scan-code/visitor.vue'
import { topPage } from '@/platform/pages'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'

const visits = '/qrCode/getQRCodeScanRecord'
const lastOf = (calls: SentCall[]) => calls.at(-1)!.data

it('searches for another number in place of the code that the page was opened for, and comes back to it', async () => {
  const calls = startTestApp({ [visits]: { ldata: [], mdata: { totalCount: 0 } } })
  standOn('/packageManager1/qrcode/scan-code/scan-record?qrCodeNo=840002&entityNo=800001')
  const page = mount(Visits)
  await flushPromises()
  expect(lastOf(calls)).toMatchObject({ qrCodeNo: '840002', entityNo: '800001', pageSize: '10' })

  await tap(page, '筛选')
  expect((page.find('input').element as HTMLInputElement).value).toBe('840002')
  await tap(page, '二维码编号')
  await tap(page, '访客编号')
  await tap(page, '确定')
  await page.find('input').setValue('S1')
  await tap(page, '支付宝')
  await tap(page, '微信')
  await tap(page, '确认')
  await flushPromises()
  expect(lastOf(calls)).toMatchObject({
    qrCodeNo: '',
    sessionNo: 'S1',
    scanAppArrayStr: '1;0',
    entityNo: '800001',
  })

  await tap(page, '筛选')
  await tap(page, '重置')
  await tap(page, '确认')
  await flushPromises()
  expect(lastOf(calls)).toMatchObject({
    qrCodeNo: '840002',
    sessionNo: '',
    scanAppArrayStr: '',
    includeChildFlag: '1',
  })
})

it('stays with one visitor while their visits are searched', async () => {
  const calls = startTestApp({ [visits]: { ldata: [] } })
  standOn('/packageManager1/qrcode/scan-code/scan-record?sessionNo=S1')
  const page = mount(Visits)
  await flushPromises()
  await tap(page, '筛选')
  await tap(page, '访客编号')
  await tap(page, '二维码编号')
  await tap(page, '确定')
  await page.find('input').setValue('840002')
  await tap(page, '确认')
  await flushPromises()
  expect(lastOf(calls)).toMatchObject({ sessionNo: 'S1', qrCodeNo: '840002' })
})

it('asks for the visitors whom nobody knows, not for all', async () => {
  const calls = startTestApp({ '/qrCode/getQRCodeVisitor': { ldata: [] } })
  standOn('/packageManager1/qrcode/scan-code/visitor?entityNo=800001')
  mount(Visitors)
  await flushPromises()
  expect(lastOf(calls)).toMatchObject({ entityNo: '800001', inviteCode: '' })
})

it.each([
  ['of a code', '?qrCodeNo=840002&entityNo=800001&entityType=3', party.seller, ['0', '', '840002']],
  ['of a seller, for themselves', '?entityNo=800001&entityType=3', party.seller, ['1', '3', '800001']],
  ['of a seller, for the system', '?entityNo=800001&entityType=3', party.system, ['1', '3', '800001']],
  ['of all', '', party.system, ['2', '', '']],
])(
  'counts the scans %s, and opens those of a month',
  async (_, query, view, [targetType, targetSubType, targetNo]) => {
    const calls = startTestApp({
      '/qrCodeScanRecord/getStatisticInfo': {
        ldata: [
          { key: '2026-01', value: 3 },
          { key: '2026-02', value: 5 },
        ],
      },
    })
    standOn(`/packageManager1/qrcode/scan-record-statistics${query}`)
    actAs({ view })
    const page = mount(Statistics)
    await flushPromises()
    await tap(page, '按月')
    await tap(page, '列表')
    await flushPromises()
    const { startDate, endDate, ...sent } = lastOf(calls)
    expect(sent).toMatchObject({
      backgroundType: `${view}`,
      countType: '1',
      targetType,
      targetSubType,
      targetNo,
    })
    expect(dayjs(endDate as string).diff(startDate as string, 'month')).toBe(11)

    await page
      .findAll('.znb-row')
      .find((row) => row.text().startsWith('2026-02'))!
      .trigger('click')
    await flushPromises()
    expect(topPage()!.query).toMatchObject({
      startDateStr: '2026-02-01 00:00:00',
      endDateStr: '2026-03-01 00:00:00',
    })
  },
)
