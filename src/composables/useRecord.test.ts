/*
 * Mounts small components around `useRecord` and checks what the user sees and how many requests
 * go out. Answers come from the test app, and page events emitted by hand play leaving, returning
 * and a refusal. One test takes a single page through a failed, an empty and two filled answers;
 * the other joins a record and a form that both want fresh data.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { tap } from '@/components/testing'
import FirstLoad from '@/components/first-load/first-load.vue'
import { standOn, startTestApp } from '@/testing'
import { useForm } from './useForm'
import { useRecord } from './useRecord'

it('offers another try, says when there is nothing, and is up to date when the user comes back', async () => {
  const down = new Response('', { status: 500 })
  // Handed out from the front, one per request: the first load fails, the retry finds no `shop`,
  // and the two returns get the old and the new name.
  const answers = [down, {}, { mdata: { shop: { name: '茶铺' } } }, { mdata: { shop: { name: '新茶铺' } } }]
  const calls = startTestApp({ '/shop/info': () => answers.shift()! })
  const page = standOn('shop')
  const comeBack = () => (page.events.emit('hide'), page.events.emit('show'), flushPromises())
  const wrapper = mount({
    components: { FirstLoad },
    setup: () => useRecord<{ name: string }>('/shop/info', { number: '5' }, 'shop'),
    template: '<FirstLoad v-if="!record" :load="load" /><p v-else>{{ record.name }}</p>',
  })
  page.events.emit('show')
  await flushPromises()
  await tap(wrapper, '加载失败，点击重试')
  await flushPromises()
  expect(wrapper.text()).toBe('暂无数据')
  await comeBack()
  expect(wrapper.text()).toBe('茶铺')
  await comeBack()
  expect(wrapper.text()).toBe('新茶铺')
  expect(calls.map(({ data }) => data.number)).toEqual(['5', '5', '5', '5'])
})

it('is fetched once after a refusal, also where a form edits it', async () => {
  const calls = startTestApp({ '/shop/info': { mdata: { name: '茶铺' } } })
  const page = standOn('shop')
  mount({
    setup() {
      const { record, load } = useRecord<{ name: string }>('/shop/info')
      useForm({
        empty: () => ({ name: '' }),
        load: () => load().then(() => ({ ...record.value })),
        send: async () => {},
        sent: () => {},
      })
    },
    render: () => null,
  })
  await flushPromises()
  page.events.emit('outdated', [])
  await flushPromises()
  // One request before `outdated` and one after it, because callers of `load` in the same moment
  // share its promise.
  expect(calls).toHaveLength(2)
})
