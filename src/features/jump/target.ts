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
  param?: string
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
