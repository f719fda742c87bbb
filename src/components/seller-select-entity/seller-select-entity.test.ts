import { tap } from '../testing'
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import ZnbSelectEntity from '@/components/znb-select-entity/znb-select-entity.vue'
import { useAppManageStore } from '@/store/modules/appManage'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useInfoStore } from '@/store/selfShop/info'
import { startTestApp, type SentCall } from '@/testing'
import SellerSelectEntity from './seller-select-entity.vue'

const app = (entityNo: string) => ({ entityNo, entityName: `应用${entityNo}`, entityType: '8' })
const shop = (entityNo: string) => ({ entityNo, entityName: `店铺${entityNo}`, entityType: '6' })
let calls: SentCall[]

beforeEach(() => {
  vi.mocked($toast).mockClear()
  calls = startTestApp({ '/entity/popSelectList': { ldata: [{ number: '7', name: '店铺7' }] } })
  useInfoStore().setSellerUserInfo({ defaultAppInfo: app('1'), defaultShopInfo: shop('2') })
})

/** Works for an entity of a type, on behalf of `operate`. */
function mountRows(operate: string, operated: string, props: object = {}) {
  const operator = { operateEntityType: operate, operateEntityNo: '5', operatedEntityType: operated }
  useOperateEntityStore().setOperateEntityInfo(operator)
  const rows = mount(SellerSelectEntity, { props })
  const texts = () => rows.findAll('.znb-row__value').map((value) => value.text())
  const last = (name: string) => (rows.emitted(`update:${name}`)?.at(-1) as unknown[] | undefined)?.[0]
  return { rows, texts, last }
}

it.each([
  { operate: '3', operated: '6', texts: ['应用1(1)', '店铺2(2)'], arrows: 0 },
  { operate: '3', operated: '6', selected: true, texts: ['应用3(3)', '店铺4(4)'], arrows: 0 },
  { operate: '3', operated: '8', texts: ['应用1(1)', '请选择关联店铺'], arrows: 1 },
  {
    operate: '3',
    operated: '8',
    props: { entity: app('9') },
    texts: ['应用9(9)', '请选择关联店铺'],
    arrows: 1,
  },
  { operate: '2', operated: '8', selected: true, texts: ['请选择归属主体', '请选择关联店铺'], arrows: 2 },
  {
    operate: '2',
    operated: '8',
    props: { isSelect: false },
    texts: ['请选择归属主体', '请选择关联店铺'],
    arrows: 0,
  },
  { operate: '2', operated: '8', props: { isShowShop: false }, texts: ['请选择归属主体'], arrows: 1 },
])(
  '$operate working for $operated sees $texts',
  ({ operate, operated, selected, props, texts: shown, arrows }) => {
    if (selected) {
      useAppManageStore().setSelectAppInfoFunc(app('3'))
      useAppManageStore().setSelectShopInfoFunc(shop('4'))
    }
    const { rows, texts } = mountRows(operate, operated, props)
    expect(texts()).toEqual(shown)
    expect(rows.findAll('.znb-row[role=button]')).toHaveLength(arrows)
  },
)

it('tells the page of the app that a seller works with, also when it comes late', async () => {
  useInfoStore().setSellerUserInfo({})
  const { last } = mountRows('3', '8')
  expect(last('entity')).toBeUndefined()
  useInfoStore().setSellerUserInfo({ defaultAppInfo: app('1') })
  await flushPromises()
  expect(last('entity')).toEqual(app('1'))
})

it('offers the shops of the owner, and forgets the shop with another owner', async () => {
  const { rows, texts, last } = mountRows('2', '8')
  const shopRow = rows.findAll('.znb-row')[1]!
  await shopRow.trigger('click')
  expect($toast).toHaveBeenLastCalledWith('请先选择归属主体')

  const choose = (entity: object) => rows.getComponent(ZnbSelectEntity).vm.$emit('confirm', entity)
  choose(app('1'))
  await shopRow.trigger('click')
  await flushPromises()
  expect(calls.at(-1)!.data).toMatchObject({
    entityType: '6',
    operateEntityNo: '5',
    operatedEntityNo: '1',
    operatedEntityType: '8',
  })
  await tap(rows, '店铺7')
  await tap(rows, '确定')
  expect(last('shop')).toEqual(shop('7'))

  choose(app('1'))
  await flushPromises()
  expect(texts()).toEqual(['应用1(1)', '店铺7(7)'])
  choose(app('3'))
  await flushPromises()
  expect(texts()).toEqual(['应用3(3)', '请选择关联店铺'])
  expect(last('shop')).toEqual({ entityNo: '', entityName: '' })
})
