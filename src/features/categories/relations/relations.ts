import { allianceTypeInfo } from '@/common/tables'
import { labelOf, sameCode, type Code } from '@/common/codes'

/** Something that a category of the storefront shows: its kind, its number, and what it looked like when chosen. */
export interface Relation {
  relatedType: Code
  relatedNo?: string
  type?: string
  /** Of a category, with those above it. */
  categoryName?: string
  title?: string
  subTitle?: string
  imgUrl?: string
  amount?: Code
  /** The platform of goods. */
  allianceType?: Code
  /** Moves it up or down among the others. */
  sortScore?: string
  [field: string]: unknown
}

export const kind = {
  goodsCategory: '0',
  goods: '1',
  algorithm: '5',
  contentCategory: '6',
  article: '7',
  customers: '8',
} as const

export const kindInfo = {
  [kind.goodsCategory]: '后台类目（商品）',
  [kind.goods]: '商品',
  [kind.contentCategory]: '后台类目（内容）',
  [kind.article]: '文章',
  [kind.customers]: '全部客户',
}

/** What the server wants to hear beside the kind. */
const typeOfKind = { 0: '3', 1: '0', 6: '5', 7: '4', 8: '6' }
export const typeOf = ({ relatedType, type }: Relation): string | undefined =>
  labelOf(typeOfKind, relatedType) || type

const numberNames = { 0: '商品后台类目编号', 1: '商品编号', 6: '内容后台类目编号', 7: '内容编号' }

/** Records of different kinds can have the same number. */
export const isSame = (one: Relation, other: Relation): boolean =>
  sameCode(one.relatedType, other.relatedType) && sameCode(one.relatedNo, other.relatedNo)

/** "商品编号：平台内320001" */
export function numberText({ relatedType, relatedNo, allianceType }: Relation): string {
  if (sameCode(relatedType, kind.customers)) return ''
  const platform = sameCode(allianceType, 8) ? '平台内' : labelOf(allianceTypeInfo, allianceType)
  const ofGoods = sameCode(relatedType, kind.goods)
  return `${labelOf(numberNames, relatedType) || '编号'}：${ofGoods ? platform : ''}${relatedNo ?? ''}`
}
