import { defineStore } from 'pinia'
import { ref } from 'vue'
import { $storage } from '@/common/storage'
import type { Entity } from '../entities'
import { shown } from '../state'

/**
 * A selection with its setter. A record without `entityNo` never clears it: the stored one is read again instead,
 * which is also how a selection comes back after a restart.
 */
function selection(key: string) {
  const none = (): Entity => ({ entityNo: '', entityName: '' })
  const selected = ref(none())
  function select(entity?: Entity | null): void {
    if (entity?.entityNo) {
      selected.value = entity
      $storage.setRecord(key, entity)
    } else {
      selected.value = $storage.getRecord<Entity>(key) ?? selected.value
    }
  }
  function forget(): void {
    selected.value = none()
    $storage.remove(key)
  }
  /** For now, and no longer than the app runs; without a record, the stored one again. */
  const lend = (entity = $storage.getRecord<Entity>(key) ?? none()) => void (selected.value = entity)
  return [shown(selected), select, forget, lend] as const
}

/** The app and shop that the user works on, which travel with every request, and the estate that they have chosen. */
export const useAppManageStore = defineStore('appManage', () => {
  const [selectAppInfo, setSelectAppInfoFunc, forgetApp] = selection('selectAppInfo')
  const [selectShopInfo, setSelectShopInfoFunc, forgetShop, lendShop] = selection('selectShopInfo')
  const [selectRealEstateInfo, setSelectRealEstateInfoFunc, forgetRealEstate] =
    selection('selectRealEstateInfo')

  /** Another user hasn't chosen any of it. */
  function forgetSelections(): void {
    forgetApp()
    forgetShop()
    forgetRealEstate()
  }

  return {
    selectAppInfo,
    selectShopInfo,
    setSelectAppInfoFunc,
    setSelectShopInfoFunc,
    setSelectRealEstateInfoFunc,
    lendShop,
    forgetSelections,

    /* For others. */
    selectRealEstateInfo,
  }
})
