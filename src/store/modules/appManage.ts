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
  const selected = ref<Entity>({ entityNo: '', entityName: '' })
  function select(entity?: Entity | null): void {
    if (entity?.entityNo) {
      selected.value = entity
      $storage.setRecord(key, entity)
    } else {
      selected.value = $storage.getRecord<Entity>(key) ?? selected.value
    }
  }
  return [shown(selected), select] as const
}

/** The app, shop and real estate that the user has chosen; they travel with every request. */
export const useAppManageStore = defineStore('appManage', () => {
  const [selectAppInfo, setSelectAppInfoFunc] = selection('selectAppInfo')
  const [selectShopInfo, setSelectShopInfoFunc] = selection('selectShopInfo')
  const [selectRealEstateInfo, setSelectRealEstateInfoFunc] = selection('selectRealEstateInfo')
  return {
    selectAppInfo,
    selectShopInfo,
    selectRealEstateInfo,
    setSelectAppInfoFunc,
    setSelectShopInfoFunc,
    setSelectRealEstateInfoFunc,
  }
})
