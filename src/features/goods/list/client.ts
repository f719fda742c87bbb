import type { Code, Flag } from '@/common/codes'

/** Where customers see the goods of a shop, or the shop with all such places. */
export interface Client {
  number?: string
  name?: string
  /** 0 a web page, 1 a mini program, 2 this app. */
  type?: Code
  typeText?: string
  relatedName?: string
  originalId?: string
  url?: string
  selectFlag?: Flag
  clientList?: Client[]
}
