/*
 * Holds one flag, true until `updateReject` changes it.
 */
import { defineStore } from 'pinia'
import { field } from '../state'

export const useHandleMoveStore = defineStore('handleMove', () => {
  const [isReject, updateReject] = field(true)
  return { isReject, updateReject }
})
