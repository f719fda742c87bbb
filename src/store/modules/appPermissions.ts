/*
 * Remembers for each permission type and usage which text explains it and whether the user has
 * agreed. The record begins with `explained`; readers take it from the store, and
 * `setPermissionsList` changes one field of one usage at a time.
 */
import { defineStore } from 'pinia'
import { computed } from 'vue'
import { persistedRecord, shown } from '../state'

interface Usage {
  /** Told to the user before the phone asks. */
  tipsText?: string
  /** The user has agreed once. */
  getFlag: boolean
}

export type PermissionsList = Record<string, Record<string, Usage>>

const explained: PermissionsList = {
  camera: {
    scan: { tipsText: '我们需要获取您手机的相机权限来进行扫码操作', getFlag: false },
    upload: { tipsText: '我们需要获取您手机的相机权限来进行拍照进行上传', getFlag: false },
  },
  openAPP: { toProduct: { getFlag: false } },
}

interface Change {
  permissionType: string
  usage: string
  keyword: keyof Usage
  value: unknown
}

export const useAppPermissionsStore = defineStore('appPermissions', () => {
  const permissionsList = persistedRecord<PermissionsList>('permissionsList', explained)

  function setPermissionsList({ permissionType, usage, keyword, value }: Partial<Change>): void {
    // An incomplete change is dropped silently. `value` isn't checked, so `false` can be written,
    // too.
    if (!permissionType || !usage || !keyword) return
    const usages = permissionsList.value[permissionType]
    // A usage that isn't listed starts with `getFlag: false`. Setting `getFlag` to true for
    // `camera.scan` keeps its `tipsText`.
    const changed = { ...(usages?.[usage] ?? { getFlag: false }), [keyword]: value }
    // Copies each level on the way down, so other usages stay and the objects of `explained`
    // aren't changed.
    permissionsList.value = { ...permissionsList.value, [permissionType]: { ...usages, [usage]: changed } }
  }

  return {
    permissionsList: shown(permissionsList),
    setPermissionsList,

    /* For others. */
    allPermissions: computed(() => permissionsList.value),
  }
})
