/*
 * Drives the list and edit pages for tags, tag categories and tagged entities against canned
 * replies, and checks the last request that each save sends. The usual path is to open a list,
 * press the edit button of a row, and mount the form on the address this leads to. Choices are
 * then made by tapping labels, and the form is submitted. The requests are recorded in the shared
 * `calls`, so a test has to start the app before it reads them.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import type { Component } from 'vue'
import { expect, it } from 'vitest'
import OwnerField from '@/components/owner-field/owner-field.vue'
import { tap } from '@/components/testing'
import EntityTags from '@/pages/packageManager1/tags/entity-tags/edit.vue'
import CategoryForm from '@/pages/packageManager1/tags/tags-category/edit.vue'
import CategoryList from '@/pages/packageManager1/tags/tags-category/index.vue'
import TagForm from '@/pages/packageManager1/tags/tags-manage/edit.vue'
import TagList from '@/pages/packageManager1/tags/tags-manage/index.vue'
import { pageUrl, topPage } from '@/platform/pages'
import { standOn, startTestApp, type SentCall } from '@/testing'

const owner = { entityType: '3', entityNo: '80', entityName: '山外小集' }
const tag = (number: string, name: string) => ({ number, name })
/**
 * Category 1 has a tag of its own as well as two subcategories, 2 and 3; category 4 stands beside
 * it at the top. The tests rely on this nesting.
 */
const treeList = [
  {
    number: '1',
    name: '喜好',
    sort: '1',
    labelList: [tag('10', '老客')],
    children: [
      { number: '2', name: '茶', sort: '7', children: [], labelList: [tag('20', '绿茶'), tag('21', '红茶')] },
      { number: '3', name: '花', sort: '8', children: [], labelList: [] },
    ],
  },
  { number: '4', name: '阶段', sort: '2', children: [], labelList: [tag('40', '新客')] },
]

let calls: SentCall[]
/**
 * Replies of a test are spread last and so override the defaults. `calls` is replaced at each
 * start, so `lastSent` doesn't see requests of an earlier test.
 */
const start = (replies = {}) =>
  (calls = startTestApp({
    '/label/category/list': { ldata: [{ entity: owner, treeList }] },
    '/label/category/save': {},
    '/label/save': {},
    ...replies,
  }))
const lastSent = () => calls.at(-1)!.data

/** The form that opens from "编辑" in the row of this name. */
async function edit(list: Component, name: string, form: Component) {
  start()
  standOn('/list')
  const page = mount(list)
  await flushPromises()
  const row = page.findAll('[role=listitem]').find((row) => row.get('.name').text().startsWith(name))!
  await row
    .findAll('button')
    .find((button) => button.text() === '编辑')!
    .trigger('click')
  await flushPromises()
  standOn(pageUrl(topPage()!)) // the address alone says what is edited
  const editor = mount(form)
  await flushPromises()
  return editor
}

/**
 * Opens the row whose text begins with the given label, then taps the steps one after another.
 * Without steps the picker stays open for the test to look at.
 */
async function choose(page: VueWrapper, row: string, ...steps: string[]) {
  await page
    .findAll('.znb-row')
    .find((one) => one.text().startsWith(row))!
    .trigger('click')
  await flushPromises()
  for (const step of steps) await tap(page, step)
  await flushPromises()
}
const save = async (page: VueWrapper) => {
  await page.get('form').trigger('submit')
  await flushPromises()
}

// 茶 starts below category 1. Confirming at once keeps that parent, choosing 阶段 sends 4, and a
// reset sends an empty parent, which puts it at the top.
it.each([
  { steps: ['确认'], parentNo: '1' },
  { steps: ['阶段', '确认'], parentNo: '4' },
  { steps: ['重置', '确认'], parentNo: '' },
])('moves a category only where it is sent: $steps', async ({ steps, parentNo }) => {
  const form = await edit(CategoryList, '茶', CategoryForm)
  await choose(form, '上级类目', ...steps)
  await save(form)
  expect(lastSent()).toMatchObject({ number: '2', name: '茶', sort: '7', entityNo: '80', parentNo })
})

it('offers no place for a category below itself', async () => {
  const form = await edit(CategoryList, '喜好', CategoryForm)
  await choose(form, '上级类目')
  // 喜好 itself and its children 茶 and 花 are left out, as a move there would make a loop.
  expect(form.findAll('[role=radio]').map((row) => row.attributes('aria-label'))).toEqual(['阶段'])
})

// One tag lies in a category without children, the other directly in one that has subcategories;
// both must be found with the right category.
it.each([
  ['新客', { number: '40', categoryNo: '4' }],
  ['老客', { number: '10', categoryNo: '1' }],
])('keeps %s in its category', async (name, sent) => {
  await save(await edit(TagList, name, TagForm))
  expect(lastSent()).toMatchObject({ ...sent, name, entityNo: '80' })
})

it('forgets the category of another owner', async () => {
  start()
  standOn('/edit')
  const form = mount(TagForm)
  const ownedBy = async (entity: object) => {
    form.getComponent(OwnerField).vm.$emit('update:modelValue', entity)
    await flushPromises()
  }
  await ownedBy(owner)
  await choose(form, '标签类目', '茶', '确认')
  await form.get('[aria-label=标签名称]').setValue('白茶')
  // The new owner comes after the category was chosen: the name typed before survives, the
  // category doesn't.
  await ownedBy({ entityType: '6', entityNo: '81' })
  await save(form)
  expect(lastSent()).toMatchObject({ name: '白茶', entityNo: '81', categoryNo: '' })
})

// Tag 99 is in no category of the library, yet it is sent in each case. Tag 10 also stays after a
// reset, while 20 goes. Newly tapped tags are added at the end, so the order of `sent` matters.
it.each([
  { taps: [], sent: ['10', '99', '20'] },
  { taps: ['红茶', '新客'], sent: ['10', '99', '20', '21', '40'] },
  { taps: ['绿茶'], sent: ['10', '99'] },
  { taps: ['重置'], sent: ['10', '99'] },
  { taps: ['重置', '新客'], sent: ['10', '99', '40'] },
])('tags an entity, and keeps what the library does not show: $taps', async ({ taps, sent }) => {
  start({
    '/label/entityRelation/detail': {
      mdata: { entity: owner, labelList: [tag('10', '老客'), tag('99', '旧标签'), tag('20', '绿茶')] },
    },
    '/label/entityRelation/save': {},
  })
  standOn('/edit?entityType=3&entityNo=80')
  const page = mount(EntityTags)
  await flushPromises()
  await tap(page, '贴标签')
  await flushPromises()
  for (const name of taps) await tap(page, name)
  await tap(page, '确认')
  await save(page)
  expect(lastSent()).toMatchObject({ entity: { entityType: '3', entityNo: '80' }, labelNoList: sent })
})
