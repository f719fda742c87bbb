/*
 * Mounts the pages that add, edit, list and delete emergency contacts over a test server, and
 * looks at the whole list that each of them sends back. The stored contacts share one name, so
 * only the phone number can tell them apart. `open` sets the answers and mounts a page, `fill`
 * submits its form, and `saved` gives the lists sent so far.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { $toast } from '@/common/tools/toast'
import AddContact from '@/pages/packageCustomer3/meet/person/add-line-man.vue'
import EditContact from '@/pages/packageCustomer3/meet/person/edit-line-man.vue'
import Contacts from '@/pages/packageCustomer3/meet/person/emergency-contact.vue'
import { standOn, startTestApp } from '@/testing'

const mother = { name: '林妈妈', realPhone: '13600002274', phone: '136****2274' }
const namesakes = [mother, { ...mother, realPhone: '15800003316', phone: '158****3316' }]

/** The list may change while the page is open. */
async function open(page: object, stored: object[] | null = namesakes, query = '') {
  // With a query, the page first gets `namesakes` to show and then `stored` when it reads again
  // before saving. The last answer stays for all further reads.
  const answers = [...(query ? [namesakes] : []), stored]
  const calls = startTestApp({
    '/customerInfo/getEmergencyContact': () => ({ ldata: answers.length > 1 ? answers.shift() : answers[0] }),
    '/customerInfo/saveEmergencyContact': {},
  })
  standOn(`/packageCustomer3/meet/person/page${query}`)
  const wrapper = mount(page)
  await flushPromises()
  return {
    wrapper,
    saved: () =>
      calls.filter(({ path }) => path.includes('save')).map(({ data }) => data.emergencyContactList),
  }
}

async function fill(form: VueWrapper, name: string, phone: string) {
  const [first, second] = form.findAll('input')
  await first!.setValue(name)
  await second!.setValue(phone)
  await form.get('form').trigger('submit')
  await flushPromises()
}

beforeEach(() => void vi.mocked($toast).mockClear())

// The prefixes +86 and 0086 are let through only before a full number: `+861360000227` is one
// digit short. The two valid numbers get past the format check and fail on the count, as three
// contacts are stored already.
it.each([
  ['', '13600002274', '请先输入姓名'],
  ['老方', '', '请先输入手机号'],
  ['老方', '12600002274', '手机格式错误'],
  ['老方', '+861360000227', '手机格式错误'],
  ['老方', '+8613600002274', '最多添加三位紧急联系人'],
  ['老方', '008613600002274', '最多添加三位紧急联系人'],
])('a fourth contact "%s", %s: %s', async (name, phone, refusal) => {
  const { wrapper, saved } = await open(AddContact, [...namesakes, mother])
  await fill(wrapper, name, phone)
  expect($toast).toHaveBeenCalledExactlyOnceWith(refusal)
  expect(saved()).toEqual([])
})

it('puts a new contact before those that are there', async () => {
  const { wrapper, saved } = await open(AddContact)
  await fill(wrapper, '老方', '13500006619')
  // The new contact gets the next free order, 3, though it stands first; the others keep theirs.
  const [one, other] = namesakes
  expect(saved()).toEqual([
    [
      { name: '老方', realPhone: '13500006619', order: 3 },
      { ...one, order: 1 },
      { ...other, order: 2 },
    ],
  ])
})

const uncle = '?name=林妈妈&realPhone=15800003316'
/**
 * The order and the masked phone are those of the contact as the page first read it, in second
 * place.
 */
const changed = { name: '舅舅', realPhone: '15800003317', phone: '158****3316', order: 2 }
it.each([
  ['leaves another of the same name alone', namesakes],
  ['finds them in another place', [...namesakes].reverse()],
  ['is saved once where the first answer was lost', [changed, mother]],
])('a change of one contact %s', async (_, stored) => {
  const { wrapper, saved } = await open(EditContact, stored, uncle)
  await fill(wrapper, changed.name, changed.realPhone)
  // The other contact's order follows the list as read last: 1 in the first case, 2 in the others.
  expect(saved()).toEqual([[changed, { ...mother, order: stored.indexOf(mother) + 1 }]])
})

it.each([
  ['the list', Contacts, undefined],
  ['its own page, also under a new name', EditContact, uncle],
])('deletes one of two contacts of the same name, from %s', async (_, page, query) => {
  // Confirms at once and waits for the action, so the deletion is through before the test goes on.
  vi.mocked($toast.confirm).mockImplementation(async (_, action) => (await action(), true))
  const { wrapper, saved } = await open(page, namesakes, query)
  // The name typed here isn't saved; the contact must still be found by the one it was opened
  // with.
  if (query) await wrapper.get('input').setValue('林')
  await tap(wrapper, query ? '删除联系人' : '删除')
  await flushPromises()
  expect(saved()).toEqual([[{ ...mother, order: 1 }]])
})

it('saves nothing over a list that did not come', async () => {
  const { wrapper, saved } = await open(AddContact, null)
  expect(wrapper.find('input').exists()).toBe(false)
  await wrapper.get('form').trigger('submit')
  expect(saved()).toEqual([])
})
