/*
 * Checks the two rows that name the owning app and its shop. What they start with depends on who
 * acts, for whom, and which names the console already knows; the table covers these cases. The
 * later tests choose through the lists and follow the update events, where a change of owner has
 * to clear the shop, since a shop belongs to one owner.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import ZnbSelectEntity from '@/components/znb-select-entity/znb-select-entity.vue'
import type { Acting } from '@/store/acting'
import { useAppManageStore } from '@/store/modules/appManage'
import { useInfoStore } from '@/store/modules/info'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import { tap } from '../testing'
import SellerSelectEntity from './seller-select-entity.vue'

const app = (entityNo: string) => ({ entityNo, entityName: `应用${entityNo}`, entityType: '8' })
const shop = (entityNo: string) => ({ entityNo, entityName: `店铺${entityNo}`, entityType: '6' })
let calls: SentCall[]

beforeEach(() => {
  vi.mocked($toast).mockClear()
  calls = startTestApp({
    '/entity/popSelectList': { ldata: [{ number: '7', name: '店铺7' }] },
    '/app/list': { ldata: [{ number: '9', name: '应用9' }] },
  })
  useInfoStore().setSellerUserInfo({ entityNo: '5', defaultAppInfo: app('1'), defaultShopInfo: shop('2') })
  // Somebody has looked at others meanwhile, here or in another tab.
  useAppManageStore().setSelectAppInfoFunc(app('3'))
  useAppManageStore().setSelectShopInfoFunc(shop('4'))
})

/** Works for an entity of a type, on behalf of `operate`, in a console that may be known by name. */
function mountRows(operate: string, operated: string, props: object = {}, within?: Acting['within']) {
  const entity = {
    operateEntityType: operate,
    operateEntityNo: '5',
    operatedEntityType: operated,
    operatedEntityNo: '6',
  }
  actAs({ entity })
  standOn('/edit').kept.acting = { entity, view: party.seller, within } satisfies Acting
  const rows = mount(SellerSelectEntity, { props })
  const texts = () => rows.findAll('.znb-row__value').map((value) => value.text())
  const last = (name: string) => (rows.emitted(`update:${name}`)?.at(-1) as unknown[] | undefined)?.[0]
  return { rows, texts, last }
}

const { seller, system } = party
// The last column counts the rows with an arrow. The apps 3 and 4 set up above must not turn up: a
// seller whose app is unknown gets the default app 1, and no default shop is filled in. An
// operated app whose name is unknown shows as '-(6)'. For the system the owner stays open, even
// where the console knows app 6.
it.each([
  ['a shop', seller, party.shop, {}, { app: app('8'), shop: shop('6') }, ['应用8(8)', '店铺6(6)'], 0],
  ['a shop of an unknown app', seller, party.shop, {}, { shop: shop('6') }, ['应用1(1)', '店铺6(6)'], 1],
  ['an app', seller, party.app, {}, { app: app('6') }, ['应用6(6)', '请选择关联店铺'], 1],
  ['an app without a name', seller, party.app, {}, undefined, ['-(6)', '请选择关联店铺'], 1],
  ['a seller', seller, seller, {}, undefined, ['应用1(1)', '请选择关联店铺'], 2],
  ['a record', seller, party.app, { entity: app('9') }, undefined, ['应用9(9)', '请选择关联店铺'], 1],
  ['others', system, party.app, {}, { app: app('6') }, ['请选择归属主体', '请选择关联店铺'], 2],
  ['readers', system, party.app, { isSelect: false }, undefined, ['请选择归属主体', '请选择关联店铺'], 0],
  ['forms without shops', system, party.app, { isShowShop: false }, undefined, ['请选择归属主体'], 1],
])('names the owner for %s', (_, operate, operated, props, within, shown, arrows) => {
  const { rows, texts } = mountRows(operate, operated, props, within)
  expect(texts()).toEqual(shown)
  expect(rows.findAll('.znb-row__arrow')).toHaveLength(arrows)
})

it('lets a seller choose among their apps, and forgets the shop with another one', async () => {
  // Empties the seller's details first, so the rows are mounted before the default app is known.
  // Nothing may be emitted until it arrives; then app 1 is.
  useInfoStore().setSellerUserInfo({})
  const { rows, texts, last } = mountRows(seller, seller, { shop: shop('2') })
  expect(last('entity')).toBeUndefined()
  useInfoStore().setSellerUserInfo({ entityNo: '5', defaultAppInfo: app('1') })
  await flushPromises()
  expect(last('entity')).toEqual(app('1'))

  await rows.findAll('.znb-row')[0]!.trigger('click')
  await flushPromises()
  expect(calls.at(-1)!.data).toMatchObject({ operateEntityNo: '5', operatedEntityType: '3' })
  await tap(rows, '应用9')
  await tap(rows, '确定')
  // The server's number and name have become entityNo and entityName, with the entityType '8'
  // added.
  expect(last('entity')).toEqual(app('9'))
  expect(texts()).toEqual(['应用9(9)', '请选择关联店铺'])
})

it('offers the shops of the owner, and forgets the shop with another owner', async () => {
  const { rows, texts, last } = mountRows(system, party.app)
  const shopRow = rows.findAll('.znb-row')[1]!
  // With no owner there is nothing to list shops for, so the click only asks for one.
  await shopRow.trigger('click')
  expect($toast).toHaveBeenLastCalledWith('请先选择归属主体')

  // Emits the confirmation straight from the first selector, the owner's, without going through
  // its list.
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

  // Confirming the owner already chosen, in a new but equal object, must keep shop 7; app 3 then
  // drops it and emits a blank shop rather than undefined.
  choose(app('1'))
  await flushPromises()
  expect(texts()).toEqual(['应用1(1)', '店铺7(7)'])
  choose(app('3'))
  await flushPromises()
  expect(texts()).toEqual(['应用3(3)', '请选择关联店铺'])
  expect(last('shop')).toEqual({ entityNo: '', entityName: '' })
})
