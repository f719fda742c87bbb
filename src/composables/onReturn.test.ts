import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { post, postJson } from '@/common/api/base'
import FirstLoad from '@/components/first-load/first-load.vue'
import { isShown, tap } from '@/components/testing'
import ZnbEditor from '@/components/znb-editor/znb-editor.vue'
import ZnbModal from '@/components/znb-modal/znb-modal.vue'
import { standOn, startTestApp } from '@/testing'
import { useEditor } from './useEditor'
import { usePagedList } from './usePagedList'
import { useRecord } from './useRecord'

const refusal = { result: 0, message: '订单不存在' }
const isOpen = (page: VueWrapper) => isShown(page.get('.znb-modal'))

/** An order that waits for an answer, and a list of others. */
async function openOrder() {
  const server: { order: object; audit: object } = { order: { mdata: { state: '待审核' } }, audit: refusal }
  /** Its pictures are signed anew each time. */
  const signed = () => ({ ldata: [{ picture: `/tea.jpg?sign=${calls.length}` }], ...server.order })
  const calls = startTestApp({
    '/order/info': () => server.order,
    '/order/list': signed,
    '/order/audit': () => server.audit,
  })
  standOn('order')
  const page = mount(
    {
      components: { FirstLoad, ZnbModal },
      setup: () => ({
        ...useRecord<{ state: string }>('/order/info'),
        list: usePagedList('/order/list'),
        audit: () => post('/order/audit'),
      }),
      template: `<FirstLoad v-if="!record" :load="load" /><p v-else>{{ record.state }}</p>
        <ZnbModal ref="dialog" :confirm="audit"><textarea /></ZnbModal>`,
    },
    { global: { config: { errorHandler: () => {} } } },
  )
  await flushPromises()
  const answer = async (typed: string) => {
    ;(page.vm.$refs.dialog as { open: () => void }).open()
    await flushPromises()
    if (typed) await page.get('textarea').setValue(typed)
    await tap(page, '确定')
    await flushPromises()
  }
  const asked = () => calls.map(({ path }) => path).filter((path) => path !== '/order/audit')
  return { page, server, answer, asked }
}

it('fetches all that the page shows once more when the server refuses, and closes what no longer applies', async () => {
  const { page, server, answer, asked } = await openOrder()
  const before = asked()
  await answer('')
  expect(isOpen(page)).toBe(false)
  expect(asked().slice(before.length)).toEqual(['/order/info', '/order/list'])

  await answer('请补充照片')
  expect(isOpen(page)).toBe(true)
  server.order = { mdata: { state: '已通过' } }
  await answer('请补充照片')
  expect([isOpen(page), page.text()]).toEqual([false, expect.stringContaining('已通过')])
})

it('shows what has happened although no answer came, and offers it again only if it has not', async () => {
  const { page, server, answer } = await openOrder()
  server.audit = new Response('', { status: 504 })
  await answer('')
  expect(isOpen(page)).toBe(true)
  server.audit = new Response('', { status: 504 })
  server.order = { mdata: { state: '已通过' } }
  await answer('')
  expect([isOpen(page), page.text()]).toEqual([false, expect.stringContaining('已通过')])
})

it('offers nothing to do with a record that is gone, and doesn’t ask for ever', async () => {
  const { page, server, answer, asked } = await openOrder()
  server.order = refusal
  await answer('')
  expect(page.text()).toContain('订单不存在')
  const count = asked().length
  await flushPromises()
  expect(asked()).toHaveLength(count)
})

it('keeps what is written in an editor, brings the rest up to date, and says when there is nothing to save', async () => {
  let card: object = { mdata: { name: '小满', phone: '1' } }
  startTestApp({ '/card/info': () => card, '/card/edit': refusal })
  standOn('card')
  const page = mount(
    {
      components: { ZnbEditor },
      setup() {
        const editor = useEditor({
          empty: () => ({ name: '', phone: '' }),
          load: async () => (await post<{ mdata: { name: string; phone: string } }>('/card/info')).mdata!,
          save: (draft) => postJson('/card/edit', draft),
        })
        return { editor, draft: editor.draft }
      },
      template: '<ZnbEditor :editor="editor"><input v-model="draft.name" />{{ draft.phone }}</ZnbEditor>',
    },
    { global: { config: { errorHandler: () => {} } } },
  )
  await flushPromises()
  const save = async () => (await page.get('form').trigger('submit'), await flushPromises())
  await page.get('input').setValue('林小满')
  card = { mdata: { name: '满', phone: '2' } }
  await save()
  expect(page.get('input').element.value).toBe('林小满')
  expect(page.text()).toContain('2')

  card = refusal
  await save()
  expect(page.get('[role=alert]').text()).toBe('订单不存在')
  expect(page.find('[type=submit]').exists()).toBe(false)
})
