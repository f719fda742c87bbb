/*
 * Checks the category list, with what may be done to each kind of category, and the form that adds
 * or changes one. The list test follows a deletion up to the reload after it. The form tests go
 * through openForm, where the query decides between adding and changing, and compare what was
 * saved with the parent and number that belong to that case.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import CSearchCategory from '@/components/c-search-category/c-search-category.vue'
import { tap } from '@/components/testing'
import CategoryList from '@/pages/packageManager1/content-category/content-category.vue'
import CategoryForm from '@/pages/packageManager1/content-category/edit-cate.vue'
import { actAs, standOn, startTestApp } from '@/testing'

const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
beforeEach(() => vi.clearAllMocks())

/**
 * One category of each kind: a root, a default one inside it, and a plain one.
 */
const tree = [
  { number: '1', name: '根', rootFlag: '1', children: [{ number: '2', name: '默认', defaultFlag: '1' }] },
  { number: '3', name: '茶' },
]

it('protects root and default categories, and deletes others once that is confirmed', async () => {
  const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
  const calls = startTestApp({ '/category/list': { ldata: [{ tree }] }, '/category/delete': {} })
  standOn('/packageManager1/content-category/content-category')
  const wrapper = mount(CategoryList)
  await flushPromises()
  // Leaves out the buttons that unfold a branch and those that are disabled, so what remains is
  // what the user can do with each row.
  const rows = wrapper.findAll('[role=listitem]').map((row) =>
    row
      .findAll('button:not([aria-expanded])')
      .filter((button) => button.attributes('disabled') === undefined)
      .map((button) => button.text()),
  )
  // The root can be neither edited nor deleted, the default category can be edited, and the plain
  // one allows everything.
  expect(rows).toEqual([['管理内容'], ['管理内容', '编辑'], ['管理内容', '编辑', '删除']])

  await tap(wrapper, '管理内容')
  expect(push.mock.lastCall?.[1]).toMatchObject({ type: '0', number: '3', name: '茶' })
  await tap(wrapper, '删除')
  await flushPromises()
  // The list is asked for again after the deletion, so the tree shown is the server's.
  expect(calls.map(({ path }) => path)).toEqual(['/category/list', '/category/delete', '/category/list'])
  expect(calls[1]!.data).toMatchObject({ number: '3' })
})

/**
 * The default category applies when `mdata` is left out; null is passed on and answers that the
 * category is gone.
 */
async function openForm(query = '', mdata: object | null = { number: '3', name: '茶', parentNo: '1' }) {
  const calls = startTestApp({
    '/category/background/detail': { mdata },
    '/category/background/edit': {},
  })
  actAs({ entity: { operateEntityNo: '80', operateEntityType: '3' } })
  standOn(`/packageManager1/content-category/edit-cate${query}`)
  const wrapper = mount(CategoryForm)
  await flushPromises()
  const saved = () => calls.filter(({ path }) => path.endsWith('/edit')).map(({ data }) => data)
  return { wrapper, saved }
}

it('adds a category below another', async () => {
  const { wrapper, saved } = await openForm()
  // Emits the choice straight from the search component, so the test needs no categories to search
  // in.
  wrapper.getComponent(CSearchCategory).vm.$emit('confirm', { number: '1', name: '根', path: '' })
  await wrapper.get('form').trigger('submit')
  expect(lastToast()).toBe('请输入类目名称')
  await wrapper.get('[aria-label=类目名称]').setValue('花')
  await wrapper.get('form').trigger('submit')
  // A new category goes out with `executionType` '1' and an empty number, a changed one with '2'
  // and its own number. The single entry also shows that the attempt without a name saved nothing.
  expect(saved()).toMatchObject([{ name: '花', parentNo: '1', executionType: '1', number: '' }])
})

it('leaves a category where it is', async () => {
  const { wrapper, saved } = await openForm('?number=3')
  await tap(wrapper, '清除父级类目')
  // The parent can be chosen while adding, but not taken away from an existing category; the save
  // below still carries '1'.
  expect(lastToast()).toBe('不允许修改父类目')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(saved()).toMatchObject([{ name: '茶', parentNo: '1', executionType: '2', number: '3' }])
})

it('saves nothing over a category that is not there any more', async () => {
  const { wrapper, saved } = await openForm('?number=3', null)
  expect(lastToast()).toBe('内容不存在')
  // The form is still there after the message, so submitting has to be blocked, or empty fields
  // would be sent for number 3.
  await wrapper.get('form').trigger('submit')
  expect(saved()).toEqual([])
})
