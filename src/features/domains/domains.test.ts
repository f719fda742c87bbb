import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { party, type Role } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import Editor from '@/pages/packageManager1/domain/detail.vue'
import Bin from '@/pages/packageManager1/domain/domain-recovery.vue'
import List from '@/pages/packageManager1/domain/list.vue'
import { stack, topPage } from '@/platform/pages'
import { asEntity } from '@/store/acting'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

const BASE = '/systemBackground'
const SAVE = `${BASE}/insertOrUpdateDomain`
const domain = {
  number: '1',
  name: 'a.example',
  status: '0',
  commonFlag: '0',
  recycleFlag: '0',
  entityNo: '-1',
  entityType: '2',
  asEntryDomain: '1',
  asLandingDomain: '0',
  allPositionFlag: '0',
  asWeChatWebDomain: '1',
  asWeChatJSDomain: '1',
  relationList: [{ specifyMethod: 2, status: '1' }],
}
const rows = [1, 2, 3].map((number) => ({ ...domain, number: String(number), name: `${number}.example` }))

async function open(
  page: Component,
  path: string,
  { view = party.system as Role, entity = {}, kept = {}, record = {} } = {},
) {
  const calls = startTestApp({
    [`${BASE}/getDomainDetail`]: () => ({ mdata: { domainResponseDto: { ...domain, ...record } } }),
    [`${BASE}/getDomainList`]: {
      ldata: [...rows, { ...domain, number: '4', name: 'public.example', commonFlag: '1' }],
    },
    [`${BASE}/getEnableDomainList`]: { ldata: rows },
    [SAVE]: {},
  })
  actAs({ view, entity })
  standOn('/opener')
  Object.assign(standOn(`/packageManager1/domain/${path}`).kept, kept)
  const wrapper = mount(page)
  await flushPromises()
  return { wrapper, calls }
}
const saved = (calls: SentCall[]) => calls.filter(({ path }) => path === SAVE).map(({ data }) => data)
const toast = () => vi.mocked($toast).mock.lastCall?.[0]

/* ---- the editor ---- */

it.each([
  ['detail', '保存', '0', 0],
  ['detail', '删除', '0', 1],
  ['detail', '删除', '1', '请先将域名停用！'],
  ['recovery', '保存', '0', 1],
  ['recovery', '恢复', '1', 0],
  ['recovery', '保存', '1', '请先将域名恢复'],
])('in the mode %s, %s of a domain with the status %s', async (type, button, status, outcome) => {
  const record = { status, recycleFlag: type === 'recovery' ? '1' : '0' }
  const { wrapper, calls } = await open(Editor, 'detail?number=1', { record })
  if (button === '保存') await wrapper.get('form').trigger('submit')
  else await tap(wrapper, button)
  await flushPromises()
  if (typeof outcome === 'string') {
    expect(toast()).toBe(outcome)
    expect(saved(calls)).toEqual([])
  } else expect(saved(calls)).toMatchObject([{ number: '1', executionType: 2, recycleFlag: outcome }])
})

it('keeps the domain in use on, whatever its name is changed to', async () => {
  const { wrapper, calls } = await open(Editor, 'detail?type=detail&number=1', {
    record: { name: location.host, status: '1' },
  })
  await wrapper.get('[aria-label=域名名称]').setValue('other.example')
  await wrapper.get('[role=switch][aria-label=启停状态]').trigger('click')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(toast()).toBe('您正在通过此域名访问，不能停用')
  expect(saved(calls)).toEqual([])
})

it('counts all positions as one', async () => {
  const { wrapper, calls } = await open(Editor, 'detail?number=1&type=detail')
  await tap(wrapper, '落地域名')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(saved(calls)[0]).toMatchObject({ asEntryDomain: '1', asLandingDomain: 1, allPositionFlag: 1 })
})

it('belongs to nobody else when the kind of its owner changes', async () => {
  const { wrapper, calls } = await open(Editor, 'detail?number=1&type=detail')
  await tap(wrapper, '商家主体')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(toast()).toBe('请选择归属主体拥有者')
  expect(saved(calls)).toEqual([])
})

it('belongs to one of two owners, with the name and the users that go with them', async () => {
  const record = { entityNo: '7', entityType: '3', entityInviteCode: 'SEVEN', entityNickname: '七' }
  const { wrapper, calls } = await open(Editor, 'detail?number=1', { record })
  Object.assign(record, { entityNo: '8', entityInviteCode: 'EIGHT', entityNickname: '八' })
  await tap(wrapper, '停用') // a user
  for (const sent of [0, 1]) {
    await wrapper.get('form').trigger('submit')
    await flushPromises()
    expect(saved(calls)).toHaveLength(sent)
  }
  expect(saved(calls)).toMatchObject([{ entityNo: '7', inviteCode: 'SEVEN', entityNickname: '七' }])
})

/* ---- the list ---- */

it('lets sellers open their own domains only, and add one by its name', async () => {
  const seller = { view: party.seller, entity: asEntity('8', party.seller) }
  const { wrapper, calls } = await open(List, 'list?entityNo=9&entityType=3', seller)
  const card = (name: string) => wrapper.findAll('article').find((one) => one.text().includes(name))!
  await card('public.example').trigger('click')
  await flushPromises()
  expect(topPage()!.route).toContain('domain/list')

  await tap(wrapper, '新增')
  await tap(wrapper, '确定')
  expect(toast()).toBe('域名不能为空')
  await wrapper.get('input[aria-label="域名"]').setValue('b.example')
  await tap(wrapper, '确定')
  await flushPromises()
  expect(saved(calls)).toEqual([
    expect.objectContaining({ name: 'b.example', entityNo: '8', entityType: '3', executionType: 1 }),
  ])

  await card('1.example').trigger('click')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({ number: '1', type: 'detail', entityNo: '8' })
})

it('opens deleted domains, and has nothing to choose', async () => {
  const { wrapper } = await open(Bin, 'domain-recovery?entityNo=-1&entityType=2')
  expect(wrapper.find('[role=checkbox]').exists()).toBe(false)
  await wrapper.get('article').trigger('click')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({ number: '1', type: 'recovery' })
})

it('keeps chosen domains that the list doesn’t show, and takes no more than WeChat does', async () => {
  const kept = { chosen: [{ number: '9', name: 'unlisted.example' }], pickFor: { name: 'empower' } }
  const { wrapper } = await open(List, 'list?handleType=empower', { kept })
  const [opener] = stack
  const cards = wrapper.findAll('article')
  await cards[0]!.trigger('click')
  await cards[1]!.trigger('click')
  expect(toast()).toBe('最多选择2个域名')
  await tap(wrapper, '移除unlisted.example')
  expect(kept.chosen).toHaveLength(1)
  await cards[1]!.trigger('click')
  await tap(wrapper, '添加')
  await flushPromises()
  expect(opener!.kept['choice empower']).toMatchObject({ choice: [{ number: '1' }, { number: '2' }] })
})
