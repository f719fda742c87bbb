import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import SellerSelectEntity from '@/components/seller-select-entity/seller-select-entity.vue'
import { tap } from '@/components/testing'
import SchemeForm from '@/pages/packageManager1/Rights_Mgt/detail.vue'
import { actAs, choose, standOn, startTestApp, type SentCall } from '@/testing'
import PermissionTree from './PermissionTree.vue'

const node = (key: string, children?: object[], type = key) => ({ key, type, name: key, children })
const shop = (key: string) => ({ key, name: `店${key}` })
const scheme = {
  number: '7',
  name: '店长',
  members: [{ entityNo: '40', entityType: '0', inviteCode: '8266', entityName: '林小满' }],
  selectedList: ['all'],
  allSelectedList: ['8001', 'elsewhere'],
}

let calls: SentCall[]
async function open(type: string, number = '', replies = {}) {
  calls = startTestApp({
    '/permission/scheme/detail': { mdata: scheme },
    '/permission/scheme/tree': { ldata: [node('all', [node('8001'), node('8005'), node('8006')])] },
    '/permission/scheme/getTreeChild': ({ data }: SentCall) => ({
      ldata: (JSON.parse(data.entityNoList as string) as string[]).map(shop),
    }),
    '/permission/scheme/edit': {},
    ...replies,
  })
  actAs({
    entity: {
      operateEntityNo: '1',
      operateEntityType: type,
      operatedEntityNo: '1',
      operatedEntityType: type,
    },
  })
  standOn('/before')
  standOn(`/scheme?number=${number}`)
  vi.mocked($toast).mockClear()
  vi.spyOn($toast, 'ask').mockResolvedValue(true)
  const page = mount(SchemeForm)
  await flushPromises()
  return page
}
const save = async (page: VueWrapper) => {
  await page.get('form').trigger('submit')
  await flushPromises()
  return calls.find(({ path }) => path === '/permission/scheme/edit')?.data
}
const told = () => vi.mocked($toast).mock.calls.at(-1)?.[0]

it('leaves what a scheme allows alone until it is changed', async () => {
  const page = await open('3', '7')
  await page.get('[aria-label="名称"]').setValue('副店长')
  expect(await save(page)).toMatchObject({
    number: '7',
    executionType: '2',
    name: '副店长',
    memberNos: ['40'],
    ownerEntityNo: '1',
    ownerEntityType: '3',
    selectedList: ['all'],
    allSelectedList: ['8001', 'elsewhere'],
  })
})

it('goes on from what others have allowed meanwhile', async () => {
  let allSelectedList = ['8001']
  const page = await open('3', '7', {
    '/permission/scheme/detail': () => ({ mdata: { ...scheme, allSelectedList } }),
    '/permission/scheme/edit': { result: 0 },
  })
  allSelectedList = ['8006']
  await save(page)
  await tap(page, '8005')
  calls.length = 0
  expect(await save(page)).toMatchObject({ allSelectedList: ['8005', '8006'] })
})

it('adds people by their invite code, once', async () => {
  const page = await open('3', '7', {
    '/systemBackground/getEntityInfo': ({ data: { inviteCode } }: SentCall) => ({
      mdata: { entityNo: inviteCode === '8266' ? '40' : '41', inviteCode, selfSetNickName: '阿禾' },
    }),
  })
  const add = async (code: string) => {
    await page.get('[aria-label="请输入用户邀请码"]').setValue(code)
    await tap(page, '确认')
    await flushPromises()
  }
  await tap(page, '新增人员')
  await add('')
  expect(told()).toBe('请输入邀请码')
  await add('8266')
  expect(told()).toBe('人员已添加')
  await add('8267')
  expect(page.text()).toContain('用户8267(阿禾)')
  expect(await save(page)).toMatchObject({ memberNos: ['40', '41'] })
})

it('allows single shops in place of all, ten at most', async () => {
  const page = await open('3', '7')
  await tap(page, 'all')
  await tap(page, '指定店铺')
  await flushPromises()
  await choose(Array.from({ length: 12 }, (_, index) => String(index)))
  await flushPromises()
  expect(told()).toBe('最多指定10家店铺')
  await tap(page.findComponent(PermissionTree), '删除')
  await flushPromises()
  const { allSelectedList, selectedList } = (await save(page))!
  expect(allSelectedList).toEqual(['8001', ...'012345678', '8006'])
  expect(selectedList).toEqual(['all', '8005'])
})

it('takes nothing along to another owner that they may not', async () => {
  const page = await open('2', '', {
    '/permission/scheme/tree': ({ data }: SentCall) => ({
      ldata: [node('8001'), node(data.operatedEntityNo === 'A' ? 'own' : 'other')],
    }),
  })
  expect(page.text()).toContain('请先选择归属主体')
  await save(page)
  expect(told()).toBe('请选择归属主体')
  const own = async (entityNo: string) => {
    page.getComponent(SellerSelectEntity).vm.$emit('update:entity', { entityNo, entityType: '3' })
    await flushPromises()
  }
  await own('A')
  await tap(page, '8001')
  await tap(page, 'own')
  await own('B')
  await page.get('[aria-label="名称"]').setValue('店长')
  await save(page)
  expect(told()).toBe('请新增人员')
  await tap(page, '店主')
  expect(await save(page)).toMatchObject({
    ownerEntityNo: 'B',
    ownerEntityType: '3',
    memberTypes: ['0'],
    executionType: '1',
    selectedList: [],
    allSelectedList: ['8001'],
  })
})
