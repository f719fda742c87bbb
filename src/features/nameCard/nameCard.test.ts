import { flushPromises, mount, shallowMount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { tap } from '@/components/testing'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import TabbarPage from '@/features/storefront/TabbarPage.vue'
import ShopShare from '@/components/shop-share/shop-share.vue'
import CardForm from '@/pages/packageCustomer1/name-card/add.vue'
import CardPage from '@/pages/packageCustomer1/name-card/detail.vue'
import CardList from '@/pages/packageCustomer1/name-card/list.vue'
import { topPage } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { asEntity } from '@/store/acting'
import { useToolStore } from '@/store/modules/tool'
import { actAs, choose, standOn, startTestApp } from '@/testing'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
beforeEach(() => {
  vi.clearAllMocks()
})

const quiet = { global: { config: { errorHandler: () => {} } } }
const operator = { operateEntityType: '3', operateEntityNo: '80', operatedEntityType: '8' }
const entityInfo = { entityType: '7', entityNo: '30', entityName: '林小满' }
const card = { number: '1', name: '小满', mobilePhone: '138', address: '杭州', usageType: '1', entityInfo }

/* ---- the list ---- */

async function openList(query: string) {
  const calls = startTestApp({ '/businessCard/list': { ldata: [card] }, '/businessCard/delete': {} })
  actAs({ entity: operator })
  standOn(`/packageCustomer1/name-card/list?operateEntityType=3&operateEntityNo=80${query}`)
  const wrapper = mount(CardList, quiet)
  await flushPromises()
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  return { wrapper, sent }
}

it.each([
  ['', ['删除', '编辑'], true],
  ['&type=user', ['删除', '详情', '编辑', '分享'], false],
])('offers merchants and customers what they need (%s)', async (type, buttons, canFilter) => {
  const { wrapper, sent } = await openList(type)
  expect(sent('/businessCard/list')).toMatchObject([{ pageNo: '1', pageSize: '10', ...operator }])
  expect(wrapper.findAll('footer button').map((button) => button.text())).toEqual(buttons)
  expect(wrapper.find('[aria-label=筛选]').exists()).toBe(canFilter)
  await tap(wrapper, '编辑')
  expect(push.mock.lastCall?.[1]).toMatchObject({ entityType: '3', entityNo: '80', number: '1' })
})

it('deletes a card on behalf of its owner, once that is confirmed', async () => {
  const { wrapper, sent } = await openList('')
  vi.mocked($toast.confirm).mockResolvedValueOnce(false)
  await tap(wrapper, '删除')
  expect(sent('/businessCard/delete')).toEqual([])
  await vi.mocked($toast.confirm).mock.lastCall![1]()
  const owner = { number: '1', operateEntityType: '7', operateEntityNo: '30' }
  expect(sent('/businessCard/delete')).toMatchObject([owner])
  expect(sent('/businessCard/list')).toHaveLength(2)
})

/* ---- the form ---- */

async function openForm(query: string) {
  const calls = startTestApp({
    '/businessCard/detail': { mdata: card },
    '/businessCard/edit': {},
    '/upload/uploadFile': { mdata: { ossUrl: '/me.png' } },
  })
  actAs({ entity: operator })
  standOn(`/packageCustomer1/name-card/add?entityType=7&entityNo=31${query}`)
  const wrapper = mount(CardForm, { ...quiet, attachTo: document.body })
  await flushPromises()
  const save = async () => {
    await wrapper.get('form').trigger('submit')
    await flushPromises()
  }
  const fill = (label: string, text: string) => wrapper.get(`input[aria-label=${label}]`).setValue(text)
  const saved = () => calls.filter(({ path }) => path === '/businessCard/edit').map(({ data }) => data)
  return { wrapper, save, fill, saved }
}

it('asks for what a new card lacks, one thing at a time, and saves it once', async () => {
  const { wrapper, save, fill, saved } = await openForm('')
  await fill('优先级', '')
  const steps: [string, () => unknown][] = [
    [
      '请选择归属主体',
      async () => {
        await wrapper.get('.znb-row__arrow').trigger('click')
        await flushPromises()
        await choose([{ number: '32', relatedUserName: '阿青' }])
      },
    ],
    ['请输入显示顺序', () => fill('优先级', '9')],
    ['请输入名称', () => fill('姓名', '小满')],
    ['请输入手机号', () => fill('手机号', '138')],
    ['请输入地址', () => fill('地址', '杭州')],
  ]
  for (const [message, mend] of steps) {
    await save()
    expect(lastToast()).toBe(message)
    await mend()
    await flushPromises()
  }
  expect(wrapper.text()).toContain('阿青(32)')
  expect(saved()).toEqual([])
  await save()
  await save()
  const owner = { ownerEntityType: 7, ownerEntityNo: '32' }
  const defaults = { usageType: '0', style: 1, priority: '9' }
  expect(saved()).toHaveLength(1)
  expect(saved()[0]).toMatchObject({ executionType: 1, number: '', ...defaults, ...owner, ...operator })
  await vi.waitFor(() => expect(topPage()?.route).toBe('home'))
})

it('takes a picture, which sends no card yet', async () => {
  usePhone({ choosePictures: async () => [new File(['x'], 'me.png')] })
  const { wrapper, save, saved } = await openForm('&number=1')
  await tap(wrapper, '添加图片')
  await flushPromises()
  expect(saved()).toEqual([])
  await save()
  expect(saved()).toMatchObject([{ avatarUrl: '/me.png' }])
})

it('lets customers keep cards without saying whose they are, whoever sent them the address', async () => {
  const { wrapper, save, fill, saved } = await openForm('&type=user')
  actAs({ entity: asEntity('32', party.customer) })
  expect(wrapper.text()).not.toMatch(/归属主体|用途类型/)
  await fill('姓名', '小满')
  await fill('手机号', '138')
  await fill('地址', '杭州')
  await save()
  expect(saved()).toMatchObject([{ priority: 100, usageType: '0', ownerEntityNo: '32' }])
})

it('edits a card, but not whose it is', async () => {
  const { wrapper, save, fill, saved } = await openForm('&number=1')
  await wrapper.get('.znb-row').trigger('click')
  expect(topPage()?.route).toBe('packageCustomer1/name-card/add')
  await fill('姓名', '大满')
  await save()
  expect(saved()).toMatchObject([
    { executionType: 2, number: '1', name: '大满', address: '杭州', usageType: '1', ownerEntityNo: '30' },
  ])
})

it('only shows a card that is opened for reading', async () => {
  const { wrapper } = await openForm('&number=1&handleType=view')
  expect(wrapper.findAll('input').every((input) => input.attributes('readonly') !== undefined)).toBe(true)
  expect(wrapper.text()).not.toContain('保存')
})

it('shares the card that is on screen', async () => {
  startTestApp({ '/getLoginStatus': {} })
  standOn('/packageCustomer1/name-card/detail?cardNo=1&isList=true')
  shallowMount(CardPage).getComponent(TabbarPage).vm.$emit('sendCardInfo', card)
  const sheet = mount(ShopShare)
  await sheet.vm.open()
  expect(new URL(useToolStore().shareUrl).search).toBe('?cardNo=1')
})
