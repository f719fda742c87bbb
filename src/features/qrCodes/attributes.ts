import { sameCode, type Code } from '@/common/codes'
import { $nRouter } from '@/common/tools/router'

/** What a code says of itself, such as where its poster hangs. */
export interface Attribute {
  number: string
  attributeName: string
  attributeValue: string
  /** Of `wayInfo`. */
  type: Code
}

/** Written, or taken out of a text by a pattern. */
export const wayInfo = { 0: '直接创建', 1: '模式提取' }

/** What name and value are called, by the way in which the attribute was made. */
export const wordsOf = (type?: Code): { name: string; value: string } =>
  sameCode(type, 1)
    ? { name: '提取模式(属性名)', value: '提取对象(属性值)' }
    : { name: '属性名', value: '属性值' }

/** Whose attributes a page shows, as its address says. */
export interface AttributeQuery {
  entityType?: Code
  entityNo?: string
  qrCodeNo?: string
  /** "parentCode" of a code that may have sub-codes; missing for a sub-code. */
  qrcodeType?: string
}

export const codeOf = ({ entityType, entityNo, qrCodeNo, qrcodeType }: AttributeQuery) => ({
  entityType,
  entityNo,
  qrCodeNo,
  qrcodeType,
})

export const openAttributes = (query: AttributeQuery): Promise<void> =>
  $nRouter.push('/packageManager1/qrcode/property', codeOf(query))

export const openAttribute = (query: AttributeQuery, number?: string): Promise<void> =>
  $nRouter.push('/packageManager1/qrcode/property-detail', { ...codeOf(query), number })
