/*
 * Checks which rows the list draws and when. One test records the calls of the row slot to see
 * what is drawn again after an append, then changes the rows and a value that only the slot reads.
 * The other gives every element a made-up height, because the test page has no layout, and scrolls
 * to see that few rows exist at a time.
 */
import { mount } from '@vue/test-utils'
import { h, nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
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

  // Forgets the draws of the first mount, so that only what the append causes is compared.
  drawn.length = 0
  rows.value = [...rows.value, { name: '20' }]
  await nextTick()
  expect(drawn).toEqual(['18', '19', '20'])

  // Renamed at index 7, the row moves to 6 with the removal, so its new name must move along.
  rows.value[7]!.name = 'seven'
  rows.value.splice(2, 1)
  await nextTick()
  unit.value = '!'
  await nextTick()
  expect(texts()).toEqual(rows.value.map(({ name }) => `${name}!`))
})

it('has only the rows around the screen, and room for the others', async () => {
  const heightOf = (element: Element) =>
    element.tagName === 'SECTION' ? 600 : parseFloat((element as HTMLElement).style.height)
  const total = (elements: Element[]) => elements.reduce((sum, element) => sum + heightOf(element), 0)
  let scrolled = 0
  const measure = vi.spyOn(Element.prototype, 'getBoundingClientRect')
  measure.mockImplementation(function (this: Element) {
    const siblings = [...this.parentElement!.children]
    const top = total(siblings.slice(0, siblings.indexOf(this))) - scrolled
    return { top, width: 300, height: heightOf(this) } as DOMRect
  })

  const list = mount(LongList, {
    props: { items: [] as number[] },
    slots: { default: ({ item }) => h('p', `${item}`) },
  })
  await list.setProps({ items: Array.from({ length: 600 }, (_, number) => number) })
  for (const row of [0, 300, 599, 120]) {
    scrolled = row * 100
    dispatchEvent(new Event('scroll'))
    await nextTick()
    const rows = list.findAll('p').map((one) => Number(one.text()))
    expect(rows).toContain(row)
    expect(rows.length).toBeLessThan(60)
    // 600 rows of 100 pixels: the space kept for absent rows has to fill up whatever is not drawn.
    expect(total([...list.element.children])).toBe(60_000)
  }
  measure.mockRestore()
})
