import type { NamedEntity } from '@/common/tools/entityText'
import type { DetailRecord, GoodsPicture, GoodsRecord } from './goods'
import {
  findRows,
  newRow,
  newTable,
  readTable,
  savedRow,
  savedSpecifications,
  type SkuTable,
} from './skuTable'

export const MOST_PICTURES = 9

/** What customers see of the goods, or of the SKUs to which it belongs. */
export interface Detail {
  title: string
  carouselFigureInfoList: GoodsPicture[]
  detailPicInfoList: GoodsPicture[]
  paramInfo: { key: string; value: string }[]
  rowIds: string[]
  [field: string]: unknown
}

/** The details of goods, and their SKUs to choose from. */
export interface DetailsPart {
  details: Detail[]
  table: SkuTable
}

export interface GoodsDraft {
  table: SkuTable
  /** The first is that of the goods. */
  details: Detail[]
  owner?: NamedEntity
  shop?: NamedEntity
  category: { number: string; name: string }
  deliveryType: string
  freightTemplateNo: string
  /** The demand that the goods are made for. */
  relation?: { relatedNo: string; relatedType: string }
  /** The seller of goods that are already there. */
  sellerNo?: string
  createTime?: string
  updateTime?: string
}

export const newDetail = (fields: Partial<Detail> = {}): Detail => ({
  title: '',
  carouselFigureInfoList: [],
  detailPicInfoList: [],
  paramInfo: [],
  rowIds: [],
  ...fields,
})

export const newGoods = (): GoodsDraft => ({
  table: newTable(),
  details: [newDetail()],
  category: { number: '', name: '' },
  deliveryType: '1',
  freightTemplateNo: '',
})

function readDetail({ detailSkuDtoList, ...record }: DetailRecord, table: SkuTable): Detail {
  return newDetail({
    ...record,
    title: record.title ?? '',
    carouselFigureInfoList: record.carouselFigureInfoList ?? [],
    detailPicInfoList: record.detailPicInfoList ?? [],
    paramInfo: (record.paramInfo ?? []).map(({ key = '', value = '' }) => ({ key, value })),
    rowIds: findRows(detailSkuDtoList ?? [], table),
  })
}

export function readGoods(record: GoodsRecord): GoodsDraft {
  const { categoryInfoDto: category, relatedNo, relatedType } = record
  const table = readTable(record.sellerProductSkuDtoList ?? [], record.specificationEnumList ?? [])
  const details = (record.sellerProductDetailList ?? []).map((detail) => readDetail(detail, table))
  return {
    table,
    details: details.length ? details : [newDetail()],
    owner: record.ownerEntityInfo,
    shop: record.shopInfo,
    category: { number: category?.categoryNo ?? '', name: category?.categoryName ?? '' },
    deliveryType: String(record.deliveryType ?? '1'),
    freightTemplateNo: record.freightTemplateNo ?? '',
    relation: relatedNo ? { relatedNo, relatedType: String(relatedType ?? '') } : undefined,
    sellerNo: record.entityInfoDto?.entityNo,
    createTime: record.createTime,
    updateTime: record.updateTime,
  }
}

/** What a demand is about, as far as it is known. */
export interface DemandGoods {
  title?: string
  price?: string
  stock?: string
  specification?: string
  imgInfoList?: { imgUrl: string }[]
}

export function goodsForDemand(demand: DemandGoods, relation: GoodsDraft['relation']): GoodsDraft {
  const goods = newGoods()
  const { id } = goods.table.dimensions[0]!
  const row = newRow({
    rowId: '0', // the same each time that it is asked for
    values: { [id]: demand.specification ?? '' },
    priceStr: String(demand.price ?? ''),
    stockAmountStr: String(demand.stock ?? ''),
  })
  const pictures = (demand.imgInfoList ?? []).map(({ imgUrl }) => ({ url: imgUrl }))
  return {
    ...goods,
    table: { ...goods.table, rows: [row] },
    details: [newDetail({ title: demand.title ?? '', carouselFigureInfoList: pictures })],
    relation,
  }
}

const savedPictures = (pictures: GoodsPicture[]) => pictures.map(({ url, number }) => ({ url, number }))

export function savedGoods({ table, details, relation, ...goods }: GoodsDraft): object {
  const saved = new Map(table.rows.map((row) => [row.rowId, savedRow(row, table.dimensions)]))
  return {
    sellerProductSkuDtoList: [...saved.values()],
    specificationEnumList: savedSpecifications(table),
    sellerProductDetailList: details.map(({ rowIds, ...detail }) => ({
      ...detail,
      carouselFigureInfoList: savedPictures(detail.carouselFigureInfoList),
      detailPicInfoList: savedPictures(detail.detailPicInfoList),
      detailSkuDtoList: rowIds.flatMap((rowId) => saved.get(rowId) ?? []),
    })),
    categoryNoStr: goods.category.number,
    deliveryType: goods.deliveryType,
    freightTemplateNo: goods.freightTemplateNo,
    ownerEntityType: goods.owner?.entityType,
    ownerEntityNo: goods.owner?.entityNo,
    shopNo: goods.shop?.entityNo,
    ...relation,
  }
}
