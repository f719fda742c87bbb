import type { Row } from '../collection'

/** The owner of all of them is the seller. */
export interface TagCategory extends Row {
  name: string
  sort: string
}

export interface Tag extends Row {
  name: string
  categoryNo: string
}

/** The tags of an entity, whose number it has. */
export interface TaggedEntity extends Row {
  labelNoList: string[]
}

const groups: [number: string, name: string, tags: string, parentNo?: string][] = [
  ['3301', '喜好', ''],
  ['3302', '喝什么', '绿茶 红茶 白茶 岩茶 花茶', '3301'],
  ['3303', '买什么', '茶器 餐具 点心 布艺 礼盒', '3301'],
  ['3304', '客户阶段', '新客 熟客 沉睡 企业客户'],
  ['3305', '擅长', '泡茶 做饭 插花 摄影 徒步'],
]

export const tagCategories: TagCategory[] = groups.map(([number, name, , parentNo], index) => ({
  number,
  name,
  parentNo,
  ownerNo: '800001',
  sort: String(index + 1),
}))

export const tags: Tag[] = groups.flatMap(([categoryNo, , names]) =>
  names
    .split(' ')
    .filter(Boolean)
    .map((name, index) => ({ number: `${categoryNo}0${index + 1}`, name, categoryNo, ownerNo: '800001' })),
)

export const taggedEntities: TaggedEntity[] = [
  { number: '300001', labelNoList: ['330201', '330301', '330402'] },
  { number: '300103', labelNoList: ['330201', '330401'] },
  { number: '300104', labelNoList: ['330204', '330404'] },
  { number: '300105', labelNoList: ['330303'] },
  { number: '300107', labelNoList: ['330302', '330304', '330402'] },
  { number: '300110', labelNoList: ['330403'] },
  { number: '400001', labelNoList: ['330501', '330504'] },
]
