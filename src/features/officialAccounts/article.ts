import type { Code } from '@/common/codes'

/** An article that an official account has published in WeChat, as the server knows it. */
export interface AccountArticle {
  number: string
  title?: string
  author?: string
  digests?: string
  /** As text, without its looks. */
  content?: string
  contentSourceUrl?: string
  /** Of the cover. */
  materialId?: string
  showCover?: Code
  commentSwitch?: Code
  commentAllowUserType?: Code
  visitUrl?: string
  updateTime?: string
  externalDeleteFlag?: Code
  /** A code of `usages`. */
  usageType?: Code
  usageTypeComment?: string
}

/** What an article is reserved for. */
export const usages = { 0: '无', 1: '中转(微信中打开链接)' }
