/*
 * Turns the wheels of the three date components by tapping their rows, and checks the rows on
 * offer and the values handed over. The clock is fixed at the end of a 31-day month, so that
 * defaults are predictable and a change of month has to shorten the day.
 */
import { tap } from '../testing'
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import ZnbDateRange from '@/components/znb-date-range/znb-date-range.vue'
import ZnbNavDate from '@/components/znb-nav-date/znb-nav-date.vue'
import ZnbDate from './znb-date.vue'

// Months count from 0, so this is 31 March 2026, 08:05:30. Only Date is faked, which leaves the
// timers that waitFor needs running.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 31, 8, 5, 30), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

/**
 * One list for each wheel, from left to right, with the texts of its rows from top to bottom.
 */
const wheels = (date: ReturnType<typeof mount>) =>
  date.findAll('.van-picker-column').map((column) => column.findAll('li').map((row) => row.text()))

// Turning 31 March to February gives the 28th. Seconds without a wheel come from where the picker
// started: 00 for now, although the clock says 30, but 59 when initial ends in 59. A minimum in
// May wins over today's March, so May is chosen without a turn.
it.each([
  { what: 'today', turn: [], text: '2026-03-31' },
  { what: 'the last day of a shorter month', turn: ['02月'], text: '2026-02-28' },
  { what: 'a leap day', modelValue: '2023-02-28', turn: ['2024年', '29日'], text: '2024-02-29' },
  { what: 'now', format: 'YYYY-MM-DD HH:mm:ss', turn: ['07分'], text: '2026-03-31 08:07:00' },
  {
    what: 'the whole last minute',
    format: 'YYYY-MM-DD HH:mm:ss',
    initial: '2026-03-31 23:59:59',
    turn: ['58分'],
    text: '2026-03-31 23:58:59',
  },
  {
    what: 'a time with its seconds, when nothing was turned',
    format: 'YYYY-MM-DD HH:mm:ss',
    modelValue: '2026-01-02 03:04:05',
    turn: [],
    text: '2026-01-02 03:04:05',
  },
  {
    what: 'the second',
    format: 'YYYY-MM-DD HH:mm:ss',
    seconds: true,
    turn: ['07秒'],
    text: '2026-03-31 08:05:07',
  },
  { what: 'a time of day', format: 'HH:mm', modelValue: '09:30', turn: ['10时'], text: '10:30' },
  {
    what: 'a month after the limit',
    format: 'YYYY-MM',
    min: '2026-05-20 10:00:00',
    turn: [],
    text: '2026-05',
  },
] as const)('chooses $what', async ({ turn, text, ...props }) => {
  const date = mount(ZnbDate, { props: { ...props, label: '日期' } })
  date.vm.open()
  await flushPromises()
  // The order matters: the row for the 29th exists only after the year has been turned to 2024.
  for (const name of turn) await tap(date, name)
  await tap(date, '确定')
  await vi.waitFor(() => expect(date.emitted('confirm')).toEqual([[text]]))
  expect(date.emitted('update:modelValue')).toEqual([[text]])
})

it('limits a wheel only while those before it stand on the limit', async () => {
  const props = { label: '日期', modelValue: '2026-03-10', min: '2026-03-09', max: '2027-01-02 12:00:00' }
  const date = mount(ZnbDate, { props })
  date.vm.open()
  await flushPromises()
  // Two years, March to December, and the 9th to the 31st of March.
  expect(wheels(date).map(({ length }) => length)).toEqual([2, 10, 23])
  await tap(date, '04月')
  // April is past the limit's month, so all its 30 days are there, while the months still begin
  // with March.
  expect(wheels(date).map(({ length }) => length)).toEqual([2, 10, 30])
  await tap(date, '2027年')
  // In the last year the upper limit takes over: January alone, and only its first two days.
  expect(wheels(date)).toEqual([['2026年', '2027年'], ['01月'], ['01日', '02日']])
})

it('offers the months that have begun, the latest first, and starts anew each time', async () => {
  const date = mount(ZnbNavDate)
  // The second round turns nothing, so it shows that the picker starts at the current month again
  // and not at December 2025.
  for (const turn of [['2025年', '12月'], []]) {
    date.vm.open()
    await flushPromises()
    const [years, months] = wheels(date)
    expect([years![0], years!.at(-1), months]).toEqual(['2026年', '2000年', ['03月', '02月', '01月']])
    for (const name of turn) await tap(date, name)
    await tap(date, '确定')
    await vi.waitFor(() => expect(date.emitted('confirm')).toHaveLength(turn.length ? 1 : 2))
  }
  // The year is handed over as a number, the month as text of two digits.
  expect(date.emitted('confirm')).toEqual([
    [2025, '12'],
    [2026, '03'],
  ])
})

it('chooses whole days from one to another, in one go', async () => {
  const range = mount(ZnbDateRange, {
    props: {
      format: 'YYYY-MM-DD HH:mm:ss',
      start: '',
      end: '',
      'onUpdate:start': (start) => void range.setProps({ start }),
      'onUpdate:end': (end) => void range.setProps({ end }),
    },
  })
  await tap(range, '请选择开始时间')
  await tap(range, '30日')
  await tap(range, '确定')
  // Confirming the start leads on to the end without another tap; the heading tells which of the
  // two is being chosen.
  await vi.waitFor(() => expect(range.get('h2').text()).toBe('结束时间'))
  await tap(range, '确定')
  await vi.waitFor(() => expect(range.find('h2').exists()).toBe(false))
  // The end was confirmed unturned and so falls on the day of the start. The start gets the first
  // second of its day, the end the last.
  expect(range.props()).toMatchObject({ start: '2026-03-30 00:00:00', end: '2026-03-30 23:59:59' })
  await tap(range, '清除时间')
  expect(range.props()).toMatchObject({ start: '', end: '' })
})
