/*
 * Mounts the filter with a parent that feeds its updates back, opens the panel, and checks what
 * confirming, going back and resetting do to the values. The panel works on a draft: the parent's
 * values change only on confirmation. openFilter returns the handles that the tests share, and
 * turn works the wheel on which a kind of search is chosen.
 */
import { isShown, tap } from '../testing'
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import type { FilterField } from './fields'
import ZnbFilter from './znb-filter.vue'

beforeEach(() => void vi.mocked($toast).mockClear())

type Values = Record<string, string>
type Field = FilterField<Values>
const status: Field = { type: 'choice', name: 'status', options: { 0: '离线', 1: '在线' } }

/** A page with a filter, as it stands after the panel was opened. */
async function openFilter(
  modelValue: Values,
  fields: Field[] | ((values: Values) => Field[]),
  props: object = {},
) {
  // The update handler does what v-model does in a page. Without it, a reopened panel would start
  // from the old values.
  const filter = mount(ZnbFilter, {
    props: {
      modelValue,
      fields: fields as never,
      'onUpdate:modelValue': (modelValue: object) => void filter.setProps({ modelValue }),
      ...props,
    },
  })
  const open = async () => {
    ;(filter.vm as unknown as { open: () => void }).open()
    await flushPromises()
  }
  await open()
  const isOpen = () => isShown(filter.get('.znb-side-panel'))
  // Gives the values of the latest confirm event, or undefined if there has been none. After an
  // earlier confirmation, a refused one would still return the earlier values.
  const confirmed = async () => {
    await tap(filter, '确认')
    return filter.emitted<[Values]>('confirm')?.at(-1)?.[0]
  }
  return { filter, open, isOpen, confirmed }
}

it('hands nothing over before it is confirmed', async () => {
  const { filter, open, isOpen, confirmed } = await openFilter({ status: '0', other: 'kept' }, [status])
  await tap(filter, '在线')
  await tap(filter, '返回')
  // Going back drops the tap on 在线, and the next opening starts from '0' again. The value without
  // a field, other, comes through every time.
  expect([isOpen(), filter.props('modelValue')]).toEqual([false, { status: '0', other: 'kept' }])
  await open()
  expect(await confirmed()).toEqual({ status: '0', other: 'kept' })
  await open()
  await tap(filter, '在线')
  expect(await confirmed()).toEqual({ status: '1', other: 'kept' })
  expect([isOpen(), filter.props('modelValue')]).toEqual([false, { status: '1', other: 'kept' }])
})

// Without empty, a reset goes back to the '0' that the filter was mounted with, although '1' has
// been confirmed since. With empty, it takes the values given there.
it.each([
  { empty: undefined, reset: { status: '0' } },
  { empty: { status: '' }, reset: { status: '' } },
])('resets to $reset and stays open', async ({ empty, reset }) => {
  const { filter, open, isOpen, confirmed } = await openFilter({ status: '0' }, [status], { empty })
  await tap(filter, '在线')
  await confirmed()
  await open()
  await tap(filter, '重置')
  // The reset has touched only the draft; the parent keeps '1' until the confirmation below.
  expect([isOpen(), filter.props('modelValue')]).toEqual([true, { status: '1' }])
  expect(await confirmed()).toEqual(reset)
})

it('stays open while a check fails', async () => {
  const check = ({ status }: Values) => [[!status, '请选择状态']]
  const { filter, isOpen, confirmed } = await openFilter({ status: '' }, [status], { check })
  // confirmed is awaited first, so isOpen tells how the panel stands after the refused attempt.
  expect([await confirmed(), isOpen()]).toEqual([undefined, true])
  expect($toast).toHaveBeenCalledExactlyOnceWith('请选择状态')
  await tap(filter, '离线')
  expect(await confirmed()).toEqual({ status: '0' })
})

/**
 * from is the kind on show, whose tap brings up the wheel. The wait is needed because the picker
 * leaves the page only some time after it is confirmed.
 */
async function turn(filter: Awaited<ReturnType<typeof openFilter>>['filter'], from: string, to: string) {
  await tap(filter, from)
  await tap(filter, to)
  await tap(filter, '确定')
  await vi.waitFor(() => expect(filter.find('.van-picker').exists()).toBe(false))
}

it('searches by a kind, and empties the text with a new one', async () => {
  const kinds = [
    { value: '0', label: '编号' },
    { value: '1', label: '姓名', placeholder: '谁？' },
  ]
  const search: Field = { type: 'search', name: 'text', kindName: 'kind', kinds }
  const { filter, confirmed } = await openFilter({ kind: '', text: '' }, [search])
  const input = filter.get('input')
  expect(input.attributes('placeholder')).toBe('请输入编号')
  await input.setValue('8821')
  // Confirming the same kind is no change, so the text has to stay.
  await turn(filter, '编号', '编号')
  expect(input.element.value).toBe('8821')
  await turn(filter, '编号', '姓名')
  expect([input.element.value, input.attributes('placeholder')]).toEqual(['', '谁？'])
  await input.setValue('张三')
  expect(await confirmed()).toEqual({ kind: '1', text: '张三' })
})

it('searches by the first kind until another is chosen', async () => {
  const search: Field = { type: 'search', name: 'text', kindName: 'kind', kinds: { 0: '编号', 1: '姓名' } }
  const { filter, confirmed } = await openFilter({ kind: '', text: '' }, [search])
  await filter.get('input').setValue('8821')
  // The wheel was never touched, yet the kind goes out as '0' and not as the empty text it came
  // with.
  expect(await confirmed()).toEqual({ kind: '0', text: '8821' })
})

// Without a kindName the kind itself isn't stored: the filter starts with 昵称 because nickName is
// the value that is filled.
it('searches in the value that the kind names', async () => {
  const kinds = { inviteCode: '邀请码', nickName: '昵称' }
  const search: Field = { type: 'search', name: 'inviteCode', kinds }
  const { filter, open, confirmed } = await openFilter({ nickName: '张三' }, [search])
  expect(filter.get('input').element.value).toBe('张三')
  await turn(filter, '昵称', '邀请码')
  // Turning the kind changed the draft alone, so the next opening finds the name and its kind
  // again.
  await tap(filter, '返回')
  await open()
  expect(filter.get('input').element.value).toBe('张三')
  await turn(filter, '昵称', '邀请码')
  await filter.get('input').setValue('8821')
  // The value of the former kind is handed over empty, so that only one of the two filters.
  expect(await confirmed()).toEqual({ nickName: '', inviteCode: '8821' })
})

it('follows what is chosen, and no longer filters by what it has taken away', async () => {
  const level: Field = { type: 'choice', name: 'level', options: { 0: '省级', 1: '市级' } }
  // Fields given as a function are worked out from the draft, so the level comes and goes before
  // anything is confirmed.
  const { filter, confirmed } = await openFilter({ status: '1', level: '1' }, ({ status: chosen }) => [
    status,
    ...(chosen === '1' ? [level] : []),
  ])
  expect(filter.text()).toContain('省级')
  await tap(filter, '离线')
  expect(filter.text()).not.toContain('省级')
  // The hidden field's value is emptied, not left out, so the old '1' can't go on filtering
  // unseen.
  expect(await confirmed()).toEqual({ status: '0', level: '' })
})
