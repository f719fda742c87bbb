/*
 * Mounts the two category pickers against canned server answers and works them as a user would:
 * open, tap names, confirm. The tests look at both ends, the request that `open` sends and the
 * `confirm` event or toast that comes out. `calls` holds the requests of the app started last, so
 * a test that starts its own app has to take the new list if it wants to read them.
 */
import { tap } from '../testing'
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import CGoodsCategory from '@/components/c-goods-category/c-goods-category.vue'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import CSearchCategory, { type CategoryRequest } from './c-search-category.vue'

/**
 * Undefined when no toast was shown, as the mock is cleared before each test.
 */
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]

const tree = [
  { number: '-1', name: '默认类目', children: [] },
  { number: '1', name: '茶器', children: [{ number: '12', name: '茶杯', children: [] }] },
]
/**
 * The acting entity: its operated number and type turn up in the requests below unless the request
 * names others.
 */
const operator = {
  operateEntityType: '2',
  operateEntityNo: '-1',
  operatedEntityType: '8',
  operatedEntityNo: '100',
}
let calls: SentCall[]

beforeEach(() => {
  vi.mocked($toast).mockClear()
  calls = startTestApp({
    '/category/list': { ldata: [{ tree }] },
    '/sellerProduct/categoryList': {
      ldata: [
        {
          categoryDtoList: [
            {
              number: '1',
              name: '茶器',
              childCategoryDtoList: [{ number: '2', name: '茶杯', childCategoryDtoList: [] }],
            },
          ],
        },
      ],
    },
  })
  standOn('page')
  actAs({ entity: operator })
})

/**
 * Waits for `open`, so the list has been asked for and answered before a test taps anything.
 * `confirmed` reads the payload of the first `confirm` event when it is called, and gives
 * undefined if there was none.
 */
async function openPicker(request?: CategoryRequest, props = {}, chosen?: { number: string }) {
  const picker = mount(CSearchCategory, { props })
  await picker.vm.open(request, chosen)
  return { picker, confirmed: () => picker.emitted('confirm')?.[0]?.[0] }
}

// Without a request the operated entity itself is searched, as type 1 with content 100. A
// `propertyEntityNo` takes the place of the operated number, and `appType1` that of its type.
it.each([
  [undefined, { type: '1', searchContent: '100', operatedEntityNo: '100', operatedEntityType: '8' }],
  [
    { type: '4', ownerNo: '88' },
    { type: '4', searchContent: '88', operatedEntityNo: '100' },
  ],
  [
    { propertyEntityNo: 'P1', appType1: '3' },
    { operatedEntityNo: 'P1', operatedEntityType: '3' },
  ],
])('asks for the categories of %o', async (record, sent) => {
  await openPicker(record, { background: true })
  expect(calls[0]!.data).toMatchObject({
    ...sent,
    operateEntityNo: '-1',
    background: 'true',
    searchType: '1',
  })
})

// Tapping what is already chosen takes the choice back, and confirming then emits empty fields
// instead of refusing. With 12 chosen beforehand, 茶杯 can be tapped without unfolding 茶器 first.
it.each<{
  chosen?: { number: string }
  taps: string[]
  props?: object
  refusal?: string
  result?: object
}>([
  { taps: [], refusal: '请选择类目' },
  { taps: ['默认类目'], refusal: '默认类目不允许添加子类目' },
  { taps: ['展开', '茶杯'], props: { query: { number: '12' } }, refusal: '不能选择自己' },
  { taps: ['展开', '茶杯'], result: { number: '12', path: '茶器/茶杯' } },
  { taps: ['茶器'], result: { number: '1', path: '茶器' } },
  { chosen: { number: '12' }, taps: [], result: { number: '12', name: '茶杯', path: '茶器/茶杯' } },
  { chosen: { number: '12' }, taps: ['茶杯'], result: { number: '', name: '', parentName: '', path: '' } },
  { chosen: { number: '12' }, taps: ['重置'], result: { number: '', name: '', parentName: '', path: '' } },
])('opened with $chosen: $taps', async ({ chosen, taps, props, refusal, result }) => {
  const { picker, confirmed } = await openPicker({}, props, chosen)
  for (const name of taps) await tap(picker, name)
  await tap(picker, '确认')
  await flushPromises()
  // Rows without a `refusal` expect undefined here, so they also prove that no toast appeared.
  expect(lastToast()).toBe(refusal)
  if (result) expect(confirmed()).toMatchObject(result)
  else expect(confirmed()).toBeUndefined()
})

it('keeps the categories of several owners apart', async () => {
  startTestApp({
    '/category/list': {
      ldata: [
        { entityNo: '8', entityName: '小集', tree },
        { entityNo: '9', entityName: '茶舍', tree: [{ number: '91', name: '节气' }] },
      ],
    },
  })
  const { picker, confirmed } = await openPicker()
  // With two owners nothing can be chosen until one of them is unfolded; index 1 below is the
  // second, 茶舍.
  expect(picker.findAll('[role=radio]')).toHaveLength(0)
  await picker.findAll('[aria-label=展开]')[1]!.trigger('click')
  await tap(picker, '节气')
  await tap(picker, '确认')
  await flushPromises()
  expect(confirmed()).toMatchObject({ number: '91' })
})

it('shows nothing of the owner before when the next list fails', async () => {
  const { picker } = await openPicker()
  // No answer is set up for the list now, so the second `open` rejects. The tree from the first
  // must be gone by then and the panel hidden.
  calls = startTestApp()
  await expect(picker.vm.open({ ownerNo: '2' })).rejects.toBeDefined()
  expect(picker.text()).not.toContain('茶器')
  expect(picker.get('.znb-side-panel').attributes('style')).toContain('display: none')
})

it('offers the lowest goods categories of an owner', async () => {
  const picker = mount(CGoodsCategory)
  await picker.vm.open(undefined, { entityNo: '200' })
  expect(calls[0]!.data).toMatchObject({ ...operator, searchContent: '200', background: 'false' })
  // 茶器 has a child, so it is no choice itself and just lends its name to the path.
  expect(picker.findAll('[role=radio]').map((radio) => radio.attributes('aria-label'))).toEqual(['茶杯'])
  await tap(picker, '茶杯')
  await tap(picker, '确认')
  await flushPromises()
  expect(picker.emitted('confirm')).toEqual([[expect.objectContaining({ number: '2', path: '茶器/茶杯' })]])
})
