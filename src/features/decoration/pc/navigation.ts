import type { Code, Flag } from '@/common/codes'
import type { Picture } from '@/components/znb-upload/upload'
import type { AppPageBlock } from '../block'
import type { TitledBlock } from '../fields/TitleLook.vue'
import type { Caption, TargetEntry } from '../target'

/* What frames a PC page, and its cards of targets. */

export const TOP_NAVIGATION = 10002
export const SIDE_NAVIGATION = 10003
export const LOGIN = 10020
export const SCOPE_SWITCH = 10110
export const TARGET_CARDS = 10118

/** An entry of a menu. Those at the top lead to `target`, those at the side to `rightTextTarget`. */
export interface MenuEntry {
  name: string
  /** Shown nowhere: `rightTextTarget` has the text. */
  text?: string
  logo?: string
  logoMaterialUrl?: string
  logoMaterialFileNo?: string
  target?: TargetEntry | null
  /** Also has the text at the entry's right end. */
  rightTextTarget?: Caption
  children?: TargetEntry[]
}

/** The fields of navigation and login blocks. */
export interface NavigationBlock extends AppPageBlock {
  defaultHeaderFlag?: Flag
  defaultNavigation?: Flag
  textColor?: string
  selectedTextColor?: string
  leftLogoMaterialFileList?: Picture[]
  leftLogoMaterialFileNoList?: (string | undefined)[]
  /** Where the central menu stands: a code of `positions`. */
  topNavPosition?: Code
  topNavMenuCentralList?: MenuEntry[]
  topNavMenuRightList?: MenuEntry[]
  leftNavMenuList?: MenuEntry[]
}

export const positions = { 0: '靠左', 1: '居中', 2: '靠右' }

const entry = (name: string): MenuEntry => ({
  name,
  logo: '',
  logoMaterialUrl: '',
  logoMaterialFileNo: '',
  target: null,
  children: [],
})
export const newTopEntry = (): MenuEntry => entry('未命名')
/** Without any text, its place would go. */
export const newSideEntry = (index: number): MenuEntry => ({
  ...entry(`未命名${index}`),
  text: '',
  rightTextTarget: { text: ' ' },
})

export const openSideNavigation = (block: NavigationBlock): NavigationBlock => ({
  ...block,
  leftNavMenuList: (block.leftNavMenuList ?? []).map((entry) => ({
    rightTextTarget: { text: ' ' },
    ...entry,
  })),
})

/** The server finds pictures by their numbers. */
export function withPictureNumbers(block: NavigationBlock): NavigationBlock {
  const pictures = (block.leftLogoMaterialFileList ?? []).map(({ url, number }) => ({ url, number }))
  return {
    ...block,
    leftLogoMaterialFileList: pictures,
    leftLogoMaterialFileNoList: pictures.map(({ number }) => number),
  }
}

export interface TargetCard {
  subTitle: string
  target?: TargetEntry
}
export interface TargetCardsBlock extends AppPageBlock, TitledBlock {
  cardStyle?: Code
  rightTextTarget?: Caption
  textColor?: string
  navigationTargetList?: TargetCard[]
}

export interface ScopeBlock extends AppPageBlock {
  enableAreaLabel?: string
  /** 0 the page, 1 the whole app. */
  enableAreaType?: Code
}
