import { mount } from '@vue/test-utils'
import { h, nextTick, ref } from 'vue'
import { expect, it } from 'vitest'
import LongList from './long-list.vue'

it('follows what happens to its rows, and draws no other anew', async () => {
  const rows = ref(Array.from({ length: 20 }, (_, number) => ({ name: `${number}` })))
  const unit = ref('号')
  const drawn: string[] = []
  const draw = ({ item }: { item: { name: string } }) => {
    drawn.push(item.name)
    return h('p', item.name + unit.value)
  }
  const list = mount(() => h(LongList, { items: rows.value }, { default: draw, $stable: true } as object))
  const texts = () => list.findAll('p').map((row) => row.text())

  drawn.length = 0
  rows.value = [...rows.value, { name: '20' }]
  await nextTick()
  expect(drawn).toEqual(['18', '19', '20'])

  rows.value[7]!.name = 'seven'
  rows.value.splice(2, 1)
  await nextTick()
  unit.value = '!'
  await nextTick()
  expect(texts()).toEqual(rows.value.map(({ name }) => `${name}!`))
})
