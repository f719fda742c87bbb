/*
 * Holds one untyped record, empty until `setInfo` replaces it.
 */
import { defineStore } from 'pinia'
import { field } from '../state'

export const useDistributeStore = defineStore('distribute', () => {
  const [info, setInfo] = field<Record<string, unknown>>({})
  return { info, setInfo }
})
