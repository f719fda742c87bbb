import { defineStore } from 'pinia'
import { $storage } from '@/common/storage'
import type { OperateEntity } from '../entities'
import { persistedRecord, shown } from '../state'

const KEY = 'operateEntityInfo'

export const useOperateEntityStore = defineStore('operateEntity', () => {
  const operateEntityInfo = persistedRecord<OperateEntity>(KEY, {})

  /** Without a record, what is stored is read again. */
  function setOperateEntityInfo(record?: OperateEntity | null): void {
    const next = record ?? $storage.getRecord<OperateEntity>(KEY)
    if (next) operateEntityInfo.value = next
  }

  return { operateEntityInfo: shown(operateEntityInfo), setOperateEntityInfo }
})
