import type { Row } from '../collection'
import { picture } from '../pictures'

export * from './afterSales'
export * from './articles'
export * from './business'
export * from './collection'
export * from './demands'
export * from './domains'
export * from './entities'
export * from './goods'
export * from './invitations'
export * from './media'
export * from './orders'
export * from './people'
export * from './permissions'
export * from './posts'
export * from './property'
export * from './providers'
export * from './sales'
export * from './shareFeed'
export * from './tags'
export * from './terminals'
export * from './ledger'

export interface Category extends Row {
  name: string
  picture: string
}

/** A category, and after it those below it. */
const category = (number: string, name: string, drawing: string, below: Category[][] = []): Category[] => [
  { number, name, picture: picture(`category/${drawing}.svg`), ownerNo: '100001' },
  ...below.flat().map((child) => ({ ...child, parentNo: child.parentNo || number })),
]

/** Named where all goods are meant: no category has this number. */
export const WHOLE_SHOP = '310000'

export const categories: Category[] = [
  category('310100', '茶叶', 'tea', [
    category('310101', '绿茶', 'longjing'),
    category('310102', '红茶', 'red-tea'),
    category('310103', '花茶', 'jasmine'),
    category('310104', '白茶岩茶', 'white-tea'),
  ]),
  category('310200', '茶器', 'teaware', [
    category('310201', '茶壶', 'celadon-pot'),
    category('310202', '杯盏', 'gaiwan'),
    category('310203', '茶盘煮茶', 'kettle'),
  ]),
  category('310300', '餐具', 'tableware', [
    category('310301', '碗', 'rice-bowls'),
    category('310302', '盘碟', 'deep-plate'),
    category('310303', '马克杯', 'mug'),
    category('310304', '筷勺', 'wooden-spoons'),
    category('310305', '砂锅', 'clay-casserole'),
  ]),
  category('310400', '点心', 'pastry', [
    category('310401', '糕团', 'mung-bean-cake'),
    category('310402', '零嘴', 'walnut-cookies'),
  ]),
  category('310500', '粮油', 'pantry', [
    category('310501', '米面', 'rice'),
    category('310502', '蜜与藕粉', 'lotus-starch'),
    category('310503', '油和酱', 'camellia-oil'),
  ]),
  category('310600', '花与香', 'fragrance', [
    category('310601', '花器', 'vase'),
    category('310602', '香薰线香', 'candle'),
  ]),
  category('310700', '布艺', 'textile', [
    category('310701', '餐巾', 'napkins'),
    category('310702', '围裙', 'apron'),
    category('310703', '靠垫盖毯', 'cushion'),
  ]),
  category('310800', '木作收纳', 'wood', [
    category('310801', '收纳', 'storage-box'),
    category('310802', '木作', 'stool'),
  ]),
  category('310900', '灯与文房', 'study', [
    category('310901', '灯', 'lamp'),
    category('310902', '文房', 'notebook'),
  ]),
  category('311000', '礼物', 'gift', [
    category('311001', '礼盒', 'tea-sampler'),
    category('311002', '积分好礼', 'tote'),
  ]),
].flat()

/** A thing that a category of the storefront shows: its kind, and its number. */
export interface Relation {
  relatedType: string
  relatedNo: string
  [field: string]: unknown
}

/** A category of the storefront. */
export interface ShopCategory extends Category {
  /** "" for those of an app, "2" of a shop, "4" of a building. */
  type: string
  /** Small numbers come first. */
  sort: string
  /** "0" for a hidden one. */
  showFlag: string
  defaultFlag?: string
  rootFlag?: string
  iconMaterialFileNo?: string
  /** "1" when an algorithm chooses what is in it. */
  selectedType: string
  relations: Relation[]
}

const shown = { sort: '', showFlag: '1', selectedType: '0' }
const filedUnder = (number: string, categoryName: string): Relation => ({
  relatedType: '0',
  relatedNo: number,
  categoryName,
})
const ofShop = (number: string, name: string, drawing: string, relations: Relation[]): ShopCategory => ({
  ...shown,
  number,
  name,
  picture: picture(`category/${drawing}.svg`),
  ownerNo: '200001',
  type: '2',
  relations,
})

const ofEstate = (...category: Parameters<typeof ofShop>): ShopCategory => ({
  ...ofShop(...category),
  ownerNo: '240001',
  type: '4',
})

/** What the shop tells of its things, for all apps of its seller. */
export const STORIES = '340100'

/** The app has one for each category of its goods. */
export const shopCategories: ShopCategory[] = [
  ...categories.map((category, index) => ({
    ...category,
    ...shown,
    ownerNo: '100001',
    type: '',
    ...(!index && { defaultFlag: '1' }),
    relations: [filedUnder(category.number, category.name)],
  })),
  ofShop('320100', '新茶', 'tea', [filedUnder('310101', '绿茶'), filedUnder('310104', '白茶岩茶')]),
  ofShop('320200', '茶席', 'teaware', [filedUnder('310200', '茶器')]),
  ofShop('320300', '小点心', 'pastry', [filedUnder('310400', '点心')]),
  ofEstate('330100', '送菜到家', 'pantry', [filedUnder('310500', '粮油')]),
  ofEstate('330200', '楼下茶歇', 'pastry', [filedUnder('310400', '点心')]),
  {
    ...ofShop(
      STORIES,
      '小集故事',
      'study',
      ['510', '520', '530', '540'].map((relatedNo) => ({ relatedType: '6', relatedNo })),
    ),
    ownerNo: '800001',
    type: '',
  },
]

/** What the home page shows in large, and the category that it leads to. */
export const banners = [
  { picture: picture('banner/spring.svg'), title: '明前新茶到店', category: '310100' },
  { picture: picture('banner/table.svg'), title: '好好吃一顿饭', category: '310300' },
  { picture: picture('banner/osmanthus.svg'), title: '满陇桂雨', category: '310400' },
  { picture: picture('banner/evening.svg'), title: '把灯调暗一点', category: '310900' },
  { picture: picture('banner/gift.svg'), title: '送一份像样的礼', category: '311000' },
]
