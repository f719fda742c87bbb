/*
 * Submits a form whose check always fails and looks at which row the editor scrolls to. The check
 * gives a message and sometimes a field name, and the editor has to find the row from these and
 * from what is still empty.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import ZnbRow from '@/components/znb-row/znb-row.vue'
import { useForm } from '@/composables/useForm'
import { standOn, startTestApp } from '@/testing'
import ZnbEditor from './znb-editor.vue'

// A label within the message decides, even while 姓名 is empty too or the phone number is filled in.
// A message that names no row leads to the first required row that is empty, and a field name
// given by the check goes before that.
it.each([
  ['请输入手机号', { name: '', phone: '' }, '手机号'],
  ['请输入正确的手机号', { name: '小满', phone: '1' }, '手机号'],
  ['请补充资料', { name: '', phone: '1' }, '姓名'],
  ['请补充资料', { name: '', phone: '1' }, '手机号', 'phone'],
])('shows what "%s" is about', async (message, draft, label, field?: string) => {
  startTestApp()
  standOn('/editor')
  // The spy sits on the shared prototype, so calls from the case before have to be dropped.
  const show = vi.spyOn(Element.prototype, 'scrollIntoView').mockReset()
  const page = mount({
    components: { ZnbEditor, ZnbRow },
    setup: () => ({
      draft,
      form: useForm({
        empty: () => draft,
        check: () => [[true, message, field]],
        send: async () => {},
        sent: () => {},
      }),
    }),
    template: `<ZnbEditor :editor="form">
      <img data-missing />
      <ZnbRow label="姓名" required :value="draft.name" />
      <ZnbRow label="手机号" required :value="draft.phone" data-field="phone" />
    </ZnbEditor>`,
  })
  await page.get('form').trigger('submit')
  await flushPromises()
  // The contexts of a mock are the this of each call, here the elements that were scrolled to.
  const rows = show.mock.contexts.map((row) => (row as Element).querySelector('.znb-row__label')?.textContent)
  // Exactly one row is scrolled to; the star belongs to the label of a required row.
  expect(rows).toEqual([`${label}*`])
})
