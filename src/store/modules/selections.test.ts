import { beforeEach, expect, it } from 'vitest'
import { $storage } from '@/common/storage'
import { startTestApp, stored } from '@/testing'
import { useAppManageStore } from './appManage'
import { useOperateEntityStore } from './operateEntity'

beforeEach(() => void startTestApp())

it('keeps a selection until another one is made, and finds it again after a restart', () => {
  const shop = { entityNo: '6', entityName: '店' }
  $storage.setRecord('selectShopInfo', shop)
  const store = useAppManageStore()
  expect(store.selectShopInfo.entityNo).toBe('')
  for (const nothing of [undefined, null, { entityNo: '', entityName: '' }]) {
    store.setSelectShopInfoFunc(nothing)
    expect(store.selectShopInfo).toEqual(shop)
  }
  store.setSelectRealEstateInfoFunc({ entityNo: '11', entityName: '楼' })
  expect([store.selectShopInfo, stored('selectRealEstateInfo')]).toEqual([
    shop,
    '{"entityNo":"11","entityName":"楼"}',
  ])
})

it('forgets the selections of a user who is gone', () => {
  const store = useAppManageStore()
  store.setSelectShopInfoFunc({ entityNo: '6', entityName: '店' })
  store.forgetSelections()
  store.setSelectShopInfoFunc()
  expect(store.selectShopInfo.entityNo).toBe('')
})

it('reads the operating entity again when it is given none', () => {
  const store = useOperateEntityStore()
  store.setOperateEntityInfo()
  expect(store.operateEntityInfo).toEqual({})
  $storage.setRecord('operateEntityInfo', { operateEntityNo: '8' })
  store.setOperateEntityInfo()
  expect(store.operateEntityInfo.operateEntityNo).toBe('8')
})
