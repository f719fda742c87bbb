/*
 * Checks the page that settles several rows at once, in both of its modes: ticking rows, asking
 * for their sum, confirming it and loading the list again. The helper open answers both kinds from
 * the same three rows and returns the page, a way to tick a card and a filter over the calls.
 * Requests that a test holds back let it change the ticks in between, which shows which rows a sum
 * or a settlement belongs to.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { isShown, tap } from '@/components/testing'
import HandleMove from '@/pages/packageManager9/handle-move/index.vue'
import { standOn, startTestApp } from '@/testing'

/**
 * The two kinds read `settleStatus` in opposite ways. For collection orders a set flag means done,
 * so 1 and 3 are open; for monthly bills it means ready, so 2 alone is open.
 */
const orders = [
  { number: '1', name: '甲', settleStatus: 0 },
  { number: '2', name: '乙', settleStatus: 1 },
  { number: '3', name: '丙' },
]

async function open(index: string, answers: object = {}) {
  const calls = startTestApp({
    '/payment/getPaymentOrderRecord': { ldata: orders },
    '/payment/getPaymentOrderRecordCount': { mdata: { totalCount: 3 } },
    '/payment/getCarryOverSummaryInfo': { mdata: { amountStr: '8.80' } },
    '/payment/carryOver': {},
    '/systemBackground/getSystemSettleToCollAccBill': {
      ldata: orders.map(({ number, ...row }) => ({ ...row, billNoStr: number })),
    },
    '/systemBackground/getSystemSettleToCollAccBillCount': { mdata: { totalCount: 3 } },
    '/distribution/getSettlementSummaryInfo': {},
    ...answers,
  })
  standOn(`/move?index=${index}`)
  const page = mount(HandleMove)
  await flushPromises()
  // Finds a card by its name, which works for index "1": monthly bills take their name from
  // `operatorName`, and these rows have none.
  const tick = (name: string) =>
    page
      .findAll('article')
      .find((card) => card.text().includes(name))!
      .trigger('click')
  return { page, tick, sent: (path: string) => calls.filter((call) => call.path === path) }
}

it.each([
  ['1', '确认基本账户', '/payment/getCarryOverSummaryInfo', { paymentOrderNoList: ['1', '3'] }],
  ['', '确认到代收账户', '/distribution/getSettlementSummaryInfo', { billNoList: ['2'] }],
])('chooses of a page only what is open, in mode "%s"', async (index, action, path, numbers) => {
  const { page, sent } = await open(index)
  await tap(page, action)
  // With nothing ticked, the button does not even ask for a sum.
  expect(sent(path)).toEqual([])
  await page.get('.van-checkbox').trigger('click')
  await tap(page, action)
  await flushPromises()
  expect(sent(path).map(({ data }) => data)).toEqual([expect.objectContaining(numbers)])
})

it('carries over once what was summed up, whatever is ticked since', async () => {
  let answer = (_: object) => {}
  const { page, tick, sent } = await open('1', {
    '/payment/carryOver': () => new Promise<object>((resolve) => (answer = resolve)),
  })
  await tick('甲')
  await tap(page, '确认基本账户')
  await flushPromises()
  expect(page.text()).toContain('¥8.80')
  // Ticked after the sum was shown, so it must not slip into the settlement: '1' is sent, not '1'
  // and '3'.
  await tick('丙')
  await tap(page, '确定')
  // A second click while the first answer is still held back must not settle again.
  await page.get('.znb-modal__confirm').trigger('click')
  expect(sent('/payment/carryOver').map(({ data }) => data)).toEqual([
    expect.objectContaining({ paymentOrderNoList: ['1'] }),
  ])
  // Counted before the answer is let go, so the one request more is the reload that follows it.
  const before = sent('/payment/getPaymentOrderRecord').length
  answer({})
  await flushPromises()
  expect(sent('/payment/getPaymentOrderRecord')).toHaveLength(before + 1)
  expect(page.find('.znb-card--ticked').exists()).toBe(false)
})

it('shows what is left to settle when somebody else was quicker', async () => {
  const { page, tick, sent } = await open('1', { '/payment/carryOver': { result: 0, message: '已结转' } })
  await tick('甲')
  await tap(page, '确认基本账户')
  await flushPromises()
  const before = sent('/payment/getPaymentOrderRecord').length
  await tap(page, '确定')
  await flushPromises()
  // A refusal reloads the list too, since the rows shown are out of date by then.
  expect(sent('/payment/getPaymentOrderRecord')).toHaveLength(before + 1)
  expect(isShown(page.get('.znb-modal'))).toBe(false)
})

it('asks nothing about a sum that belongs to other rows than those ticked now', async () => {
  let answer = (_: object) => {}
  const { page, tick } = await open('1', {
    '/payment/getCarryOverSummaryInfo': () => new Promise<object>((resolve) => (answer = resolve)),
  })
  await tick('甲')
  await tap(page, '确认基本账户')
  await tick('丙')
  // This sum was asked for 甲 alone, but 丙 is ticked as well by now, so it is dropped instead of
  // being offered for confirmation.
  answer({ mdata: { amountStr: '8.80' } })
  await flushPromises()
  expect(page.text()).not.toContain('¥8.80')
})
