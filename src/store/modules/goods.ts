/*
 * Holds the invite code of a sharer, empty until it is set, for code outside this store.
 */
import { defineStore } from 'pinia'
import { field } from '../state'

export const useGoodsStore = defineStore('goods', () => {
  const addCart = async (goods: { title?: string }): Promise<void> => console.info('添加购物车', goods.title)
  const [sharerInviteCode, setSharerInviteCode] = field('')
  return {
    addCart,

    /* For others. */
    sharerInviteCode,
    setSharerInviteCode,
  }
})
