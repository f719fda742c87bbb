import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { tap } from '@/components/testing'
import { standOn, startTestApp } from '@/testing'
import GoodsRelations from './GoodsRelations.vue'
import type { GoodsRelation } from './goodsRelations'

const category = (relatedNo: string) => ({ relatedType: '0', relatedNo })
const single = (relatedNo: string) => ({ relatedType: '1', relatedNo })

async function open(modelValue: GoodsRelation[]) {
  const calls = startTestApp({
    '/category/getSellerProductCategory': {
      mdata: {
        number: '-1',
        name: '全部',
        children: [
          { number: '1', name: '茶器', children: [] },
          { number: '2', name: '香器', children: [] },
          { number: '3', name: '空的' },
        ],
      },
    },
    // Numbered like the category above them.
    '/sellerEntity/getSellerProductList': ({ data }) => ({
      ldata: [
        { number: data.categoryNo, title: `杯${String(data.categoryNo)}` },
        { number: '8', title: '壶' },
      ],
    }),
  })
  standOn('/edit')
  const drawn = mount(GoodsRelations, {
    props: {
      owner: { entityNo: '7', entityType: '8' },
      bizType: '0',
      modelValue,
      'onUpdate:modelValue': (modelValue: GoodsRelation[]) => void drawn.setProps({ modelValue }),
    },
  })
  await flushPromises()
  /** Opens or closes a category, with as many taps. */
  async function toggle(name: string, taps = 1) {
    const row = drawn.findAll('[role=listitem]').find((row) => row.text().startsWith(name))!
    for (let tap = 0; tap < taps; tap++) void row.get('.fold').trigger('click')
    await flushPromises()
  }
  return { drawn, toggle, calls, relations: () => drawn.props('modelValue') }
}

it('keeps relations to goods that were never loaded', async () => {
  const { drawn, relations } = await open([single('99')])
  await tap(drawn, '香器')
  expect(relations()).toEqual([category('2'), single('99')])
})

it('tells a category from goods with its number, and loads them once', async () => {
  const { drawn, toggle, calls, relations } = await open([single('1')])
  await toggle('茶器', 2)
  expect(calls.filter(({ path }) => path.endsWith('List'))).toMatchObject([
    { data: { categoryNo: '1', excludeChildCategory: 'true' } },
  ])
  expect(drawn.findAll('[aria-checked=true]')).toHaveLength(1)
  await tap(drawn, '壶')
  expect(relations()).toEqual([category('1')])
  await tap(drawn, '全部')
  expect(relations()).toEqual([{ relatedType: '2', relatedNo: '-1' }])
})

it('begins anew for another owner', async () => {
  const { drawn, calls, relations } = await open([category('1')])
  await drawn.setProps({ owner: { entityNo: '9', entityType: '6' } })
  await flushPromises()
  expect(relations()).toEqual([])
  expect(calls.at(-1)!.data).toMatchObject({ operatedEntityNo: '9', operatedEntityType: '6', bizType: '0' })
  expect(drawn.findAll('[aria-checked=true]')).toHaveLength(0)
  // The record has come anew, with what its new owner sells.
  await drawn.setProps({ owner: { entityNo: '7', entityType: '6' }, modelValue: [category('2')] })
  await flushPromises()
  expect(relations()).toEqual([category('2')])
})
