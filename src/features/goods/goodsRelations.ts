import type { Code } from '@/common/codes'

/** Names goods of an owner to which something applies. */
export interface GoodsRelation {
  /** "0" a category, "1" single goods, "2" all of them, with the number "-1". */
  relatedType: string
  relatedNo: string
}

/** How details of records tell them. */
export interface RelatedGoods {
  allProduct?: Code[]
  sellerProduct?: Code[]
  sellerProductCategory?: Code[]
}

/** What `GoodsRelations` edits, read from the details of a record. */
export function readGoodsRelations(related: RelatedGoods = {}): GoodsRelation[] {
  const { allProduct = [], sellerProduct = [], sellerProductCategory = [] } = related
  const ofType = (relatedType: string, numbers: Code[]) =>
    numbers.map((number) => ({ relatedType, relatedNo: String(number) }))
  return [...ofType('2', allProduct), ...ofType('1', sellerProduct), ...ofType('0', sellerProductCategory)]
}
