import { defineStore } from 'pinia'
import { field } from '../state'

export const useGoodsStore = defineStore('goods', () => {
  const addCart = async (goods: { title?: string }): Promise<void> => console.info('添加购物车', goods.title)
  const [sharerInviteCode, setSharerInviteCode] = field('')
  return {
    addCart,

    /* What others look for here, though the app itself reads none of it. */
    sharerInviteCode,
    setSharerInviteCode,
  }
})
