import type { Flag } from '@/common/codes'
import type { PageConfig } from '@/store/pagesConfig'

/* What the app reads of a configured page. The consoles that edit these write another shape; the server converts. */

export interface HeaderConfig {
  /** 1 hides the row with the title. */
  headingRowShowFlag?: number | string
  /** 0 lets the header scroll away with the content, over its top. */
  whetherFixedHeader?: number | string
  firstBackGroundColor?: string
  secondBackGroundColor?: string
}

export interface ToolButton {
  text?: string
  pageConfigType?: string | number
  iconUrl?: string
  selectedIconUrl?: string
}

export interface ToolConfig {
  textColor?: string
  selectedTextColor?: string
  firstBackGroundColor?: string
  buttons?: ToolButton[]
}

/** A block of a page; each block component reads the rest of its own record. */
export interface Block {
  number?: string
  templateType: string | number
  [field: string]: unknown
}

export interface ConfiguredPage extends PageConfig {
  headerConfig?: HeaderConfig | null
  toolConfig?: ToolConfig | null
  bodyConfigs?: Block[] | null
  popupConfigs?: Block[] | null
  /** "1" a CSS background, "2" a picture. */
  backgroundType?: string | number
  backgroundColorCss?: string
  backgroundMaterialUrl?: string
  backgroundImgTile?: Flag
}

export interface IconText {
  text?: string
  textColor?: string
  /** A colour, or "random". */
  backColor?: string
  textSize?: string | number
  style?: string
  digitalNum?: string | number
}

/** Where a tap leads. A type reads only the fields it needs. */
export interface Target {
  number?: string
  name?: string
  nameColor?: string
  /** A code of `skipList`; 0 when absent. */
  targetType?: string | number
  /** The parameters as JSON text; the opened page gets them unchanged. */
  param?: string | null
  pageConfigType?: string | number
  pageNo?: string
  shopCategoryNo?: string
  productNo?: string
  skuNo?: string
  url?: string
  operateEntityNo?: string
  operateEntityType?: string
  operatedEntityNo?: string
  operatedEntityType?: string
  appNo?: string
  popupBlockNo?: string
  qrcodeNo?: string
  phoneNumber?: string
  contentNo?: string
  /** "1": the icon is `iconText`, else the picture `iconUrl`. */
  iconMode?: string | number
  iconUrl?: string
  iconText?: IconText
  imgUrl?: string
  text?: string
  [field: string]: unknown
}
