import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { $toast } from '@/common/tools/toast'
import CGoodsCategory from '@/components/c-goods-category/c-goods-category.vue'
import { tap } from '@/components/testing'
import PictureSource from '@/features/media/PictureSource.vue'
import GoodsDetail from '@/pages/packageManager1/goods/goods-detail.vue'
import Dimensions from '@/pages/packageManager1/goods/sku.vue'
import { standOn, startTestApp } from '@/testing'
import { newDetail, type DetailsPart } from './draft'
import { newDimension, newRow } from './skuTable'

beforeEach(() => void vi.clearAllMocks())

/** Opens a page for a part of a draft; `confirmed` is what its opener gets. */
function openPart(page: Component, part: object) {
  startTestApp()
  const opener = standOn('/edit')
  Object.assign(standOn('/part').kept, { part, pickFor: { name: 'part' } })
  const wrapper = mount(page)
  async function confirm() {
    await wrapper.find('form').trigger('submit')
    await flushPromises()
    await new Promise((resolve) => setTimeout(resolve, 10))
    return (opener.kept['choice part'] as { choice: never } | undefined)?.choice
  }
  return { page: wrapper, confirm }
}

it('gives a SKU to one detail only, and drops half a parameter', async () => {
  const rows = ['红', '蓝'].map((value) => newRow({ rowId: value, values: { color: value } }))
  const part: DetailsPart = {
    details: [newDetail({ title: '杯子' }), newDetail({ title: '红', rowIds: ['红'] })],
    table: { dimensions: [newDimension('color')], rows },
  }
  const { page, confirm } = openPart(GoodsDetail, part)
  await tap(page, '添加详情')
  await flushPromises()
  await page.find('.znb-row__arrow').trigger('click')
  const choices = page.findAll('.van-checkbox')
  expect(choices.map((choice) => choice.classes('van-checkbox--disabled'))).toEqual([true, false])
  await choices[0]!.trigger('click')
  await choices[1]!.trigger('click')
  await page.find('.znb-side-panel__confirm').trigger('click')
  await tap(page, '+新增')
  await page.find('[aria-label=参数名]').setValue('产地')

  expect(await confirm()).toBeUndefined()
  expect($toast).toHaveBeenLastCalledWith('详情2的标题未填！')
  await page.find('textarea').setValue('蓝')
  expect(await confirm()).toMatchObject({
    details: [{}, { rowIds: ['红'] }, { title: '蓝', rowIds: ['蓝'], paramInfo: [] }],
  })
})

it.each([
  ['至少有一条规格', []],
  ['规格名称不能为空', ['颜色', '']],
  ['规格名称不能重复', ['颜色', '颜色']],
])('refuses dimensions with %s, and shows which one it is', async (message, names) => {
  const dimensions = names.map((key) => ({ ...newDimension(), key }))
  const { page, confirm } = openPart(Dimensions, { dimensions })
  const show = vi.spyOn(Element.prototype, 'scrollIntoView').mockReset()
  expect(await confirm()).toBeUndefined()
  expect($toast).toHaveBeenLastCalledWith(message)
  expect(show.mock.contexts).toEqual(names.length ? [page.findAll('section')[1]!.element] : [])
})

it.each([
  ['-1', '默认类目不允许添加子类目'],
  ['3', undefined],
])('files into category %s: %s', async (number, refusal) => {
  startTestApp({
    '/sellerProduct/categoryList': { ldata: [{ categoryDtoList: [{ number: '3', name: '茶' }] }] },
  })
  standOn('/edit')
  const picker = mount(CGoodsCategory, { props: { filing: true } })
  await (picker.vm as unknown as { open: (...given: object[]) => Promise<void> }).open(
    { number },
    { entityNo: '1' },
  )
  await picker.find('.znb-side-panel__confirm').trigger('click')
  await flushPromises()
  expect(picker.emitted('confirm')?.length ?? 0).toBe(refusal ? 0 : 1)
  if (refusal) expect(JSON.stringify(vi.mocked($toast).mock.lastCall)).toContain(refusal)
})

it.each([
  ['', undefined],
  ['javascript:alert(1)', undefined],
  [' https://a.example/杯子.png ', 'https://a.example/杯子.png'],
])('takes the address %j as %s', async (typed, taken) => {
  startTestApp()
  standOn('/edit')
  const source = mount(PictureSource)
  const take = vi.fn()
  ;(source.vm as unknown as { open: (...given: unknown[]) => void }).open(() => {}, take)
  await flushPromises()
  await tap(source, '输入图片网址')
  await source.find('textarea').setValue(typed)
  await tap(source, '确认')
  await flushPromises()
  expect(take.mock.lastCall?.[0]).toBe(taken)
})
