/*
 * Looks up an entity by its invite code, previews it and confirms it, with the server's answer
 * supplied by each test. The rule under test is that `confirm` hands on a preview that is complete
 * and belongs to the code now in the field; otherwise the user is asked to preview first.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { standOn, startTestApp, type SentCall } from '@/testing'
import { tap } from '../testing'
import EntityLookup from './entity-lookup.vue'

/**
 * Builds the number from the code, so the emitted entity shows which lookup it came from: 8002
 * gives "no 8002".
 */
const byCode = ({ data: { inviteCode } }: SentCall) => ({
  mdata: { entityNo: `no ${inviteCode}`, inviteCode },
})
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]

async function open(
  answer: (call: SentCall) => object | Promise<object> = byCode,
  more?: () => Promise<unknown>,
) {
  startTestApp({ '/systemBackground/getEntityInfo': answer })
  standOn('/recharge')
  const wrapper = mount(EntityLookup, { props: { entityType: '3', more } })
  ;(wrapper.vm as unknown as { open: () => void }).open()
  await flushPromises()
  const type = (code: string) => wrapper.get('input').setValue(code)
  const press = async (name: string) => {
    await tap(wrapper, name)
    await flushPromises()
  }
  return { wrapper, type, press }
}

beforeEach(() => void vi.clearAllMocks())

it('gives what was shown, and only for the code that still stands there', async () => {
  const { wrapper, type, press } = await open()
  await type('8001')
  await press('预览')
  // Changing the code makes the preview of 8001 void, so confirming is refused until 8002 has been
  // previewed too.
  await type('8002')
  await press('确认')
  expect(lastToast()).toBe('请预览')
  expect(wrapper.emitted('confirm')).toBeUndefined()
  await press('预览')
  await press('确认')
  expect(wrapper.emitted('confirm')).toEqual([[{ entityNo: 'no 8002', inviteCode: '8002' }, undefined]])
})

it('ignores an answer that comes after the code has changed', async () => {
  // Receives the resolver once the request is made, which lets the test hold back the answer for
  // 8001 until the field says 8002.
  let answer = (_: object) => {}
  const { wrapper, type, press } = await open(() => new Promise((resolve) => (answer = resolve)))
  await type('8001')
  await press('预览')
  await type('8002')
  answer({ mdata: { entityNo: '1' } })
  await flushPromises()
  await press('确认')
  expect(wrapper.emitted('confirm')).toBeUndefined()
})

// In the second row the entity is found, but `more` resolves to undefined, and that alone blocks
// confirming.
it.each([
  ['nobody has the code', () => ({}), undefined],
  ['what depends on the entity is missing', byCode, async () => undefined],
])('has nothing to confirm when %s', async (_, answer, more) => {
  const { wrapper, type, press } = await open(answer, more)
  await type('8001')
  await press('预览')
  await press('确认')
  expect(lastToast()).toBe('请预览')
  expect(wrapper.emitted('confirm')).toBeUndefined()
})
