import type { Flag } from '@/common/codes'
import type { PageConfig } from '@/store/globalData'

/* What the app reads of a configured page. The consoles that edit these write another shape; the server converts. */

export interface HeaderConfig {
  /** 1 names the way home, where there is no way back. */
  homeButtonShowFlag?: number | string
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

/** "页块背景". */
export interface Ground {
  /** "1" the two colours, "2" the picture. */
  groundColorType?: string | number
  firstBackGroundColor?: string
  secondBackGroundColor?: string
  backGroundColorUrl?: string
}

/** A block of a page; each block component reads the rest of its own record. */
export interface Block extends Ground {
  number?: string
  templateType: string | number
  [field: string]: unknown
}

export interface ConfiguredPage extends PageConfig {
  headerConfig?: HeaderConfig
  toolConfig?: ToolConfig
  bodyConfigs?: Block[]
  popupConfigs?: Block[]
  /** "1" a CSS background, "2" a picture. */
  backgroundType?: string | number
  backgroundColorCss?: string
  backgroundMaterialUrl?: string
  backgroundImgTile?: Flag
}
