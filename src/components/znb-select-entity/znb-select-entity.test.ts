import { party } from '@/common/tables'
import { isShown, tap } from '../testing'
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import ZnbSelectEntity from './znb-select-entity.vue'

const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]

const shop = { entityNo: '200', entityType: '6', entityName: '茶室' }
const app = { entityNo: '100', entityType: '8', entityName: '山外', childList: [shop] }
const operator = {
  operateEntityType: '1',
  operateEntityNo: '5',
  operatedEntityType: '8',
  operatedEntityNo: '9',
}
let calls: SentCall[]

beforeEach(() => {
  vi.mocked($toast).mockClear()
  calls = startTestApp({ '/entity/selectList': { ldata: [app] } })
  standOn('page')
  actAs({ entity: operator })
})

const inRole = (type: string, number: string) => ({
  operateEntityType: type,
  operateEntityNo: number,
  operatedEntityType: type,
  operatedEntityNo: number,
})

it.each([
  { view: party.seller, query: {}, sent: operator },
  { view: party.seller, query: { entityNo: '100' }, sent: inRole('3', '100') },
  { view: party.system, query: { entityNo: '100' }, sent: inRole('2', '-1') },
])('searches in view $view for $query', async ({ view, query, sent }) => {
  standOn('page')
  actAs({ view })
  const picker = mount(ZnbSelectEntity, { props: { query } })
  await picker.vm.open({ number: 12345, isShowSearch: false })
  expect(picker.find('input').exists()).toBe(false)
  expect(calls[0]!.data).toMatchObject({ ...sent, searchContent: '12345' })
})

it.each([
  { view: party.seller, taps: [], refusal: '请选择主体' },
  { view: party.system, taps: [], result: {} },
  { view: party.system, type: '8', taps: [], refusal: '请选择正确的主体类型' },
  { view: party.seller, type: '8', taps: ['店铺200(茶室)'], refusal: '请选择正确的主体类型' },
  { view: party.seller, taps: ['店铺200(茶室)'], result: shop },
  {
    view: party.seller,
    type: '8',
    taps: ['山外(100)'],
    result: { entityNo: '100', entityType: '8', entityName: '山外' },
  },
])('confirms $taps in view $view, wanted type $type', async ({ view, type, taps, refusal, result }) => {
  standOn('page')
  actAs({ view })
  const picker = mount(ZnbSelectEntity, { props: { selectEntityType: type } })
  await picker.vm.open({ number: '100' })
  for (const name of taps) await tap(picker, name)
  await tap(picker, '确认')
  expect(lastToast()).toBe(refusal)
  expect(picker.emitted('confirm')).toEqual(result && [[result]])
  expect(picker.emitted('update:modelValue')).toEqual(result && [[result]])
  expect(isShown(picker.get('.znb-side-panel'))).toBe(!!refusal)
})

it('keeps the text of the last search, and nothing else', async () => {
  const picker = mount(ZnbSelectEntity)
  await picker.vm.open()
  await tap(picker, '搜索')
  expect(lastToast()).toBe('请输入编号或邀请码')
  await picker.get('input').setValue('8001')
  await tap(picker, '搜索')
  await flushPromises()
  await tap(picker, '山外(100)')
  await tap(picker, '取消')
  await picker.vm.open()
  expect(calls.map((call) => call.data.searchContent)).toEqual(['8001', '8001'])
  expect(picker.findAll('[aria-checked=true]')).toHaveLength(0)
})
