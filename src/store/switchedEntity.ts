import { $storage } from '@/common/storage'
import { changeOwner, tenant } from './owner'
import { forgetPages } from './pagesConfig'

/** For whom the whole app works, as its customer has chosen: an estate as a rule, else a seller, an app or a shop. */
export interface SwitchedEntity {
  selectAppNo: string
  selectRealEstateNo: string
  selectShopNo: string
  /** The seller. */
  entityNo: string
  /** Of what was chosen. */
  name: string
}

const KEY = 'switchEntityInfo'

/** The choice made for another tenant says nothing here. */
export function switchedEntity(): SwitchedEntity | undefined {
  const chosen = $storage.getRecord<SwitchedEntity & { appNo?: string }>(KEY)
  return chosen && (chosen.appNo ?? tenant()) === tenant() ? chosen : undefined
}

/** All that the app has learnt and shown is different for another entity. */
export function switchEntity(chosen: SwitchedEntity): void {
  $storage.setRecord(KEY, { ...chosen, appNo: tenant() })
  forgetPages()
  changeOwner()
}
