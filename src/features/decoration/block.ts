import { isOneOf, type Code, type CodeRow, type Flag } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { Ground } from '@/features/storefront/page/records'
import { always, readCondition, type ShowCondition } from './conditions'

/**
 * A block as the console keeps it: one flat record for all types, of which each type uses some fields and sends the
 * others back as they came. Editors describe their fields in types of their own. Flags come as texts and as numbers.
 */
export interface AppPageBlock extends Ground {
  number?: string
  name: string
  /** "备注". */
  description: string
  templateType: Code
  templateNo?: string
  templateName?: string
  condition: ShowCondition
  /** For a part of the block. */
  innerCondition: ShowCondition
  residentInfoShowFlag?: Flag
  targetTypeList?: CodeRow[]
  entityInfo?: NamedEntity | null
  ownerEntityNo?: string
  ownerEntityType?: Code
  [field: string]: unknown
}

/** Bars and popups, and blocks that cover all of their place. */
const COVERING = [9, 10, 11, 12, 13, 15, 26, 27, 36, 37, 56, 64, 65, 66, 68]

/** Whether anything of a background would be seen behind a type of block. */
export const showsGround = (type: Code): boolean => !isOneOf(type, COVERING)

const white = 'rgba(255,255,255,1)'
const button = {
  text: '',
  iconMaterialNo: '',
  iconMaterialUrl: '',
  selectedIconMaterialNo: '',
  pageNo: '',
  pageType: '',
  pageRemark: '',
  enableFlag: 1,
}

/** Every new block begins with the fields of all types. */
const common = () => ({
  number: '',
  name: '',
  description: '',
  templateText: '',
  condition: always(),
  innerCondition: always(),
  firstBackGroundColor: 'rgba(255,18,96,1)',
  secondBackGroundColor: 'rgba(116,20,245,1)',
  residentInfoShowFlag: 0,
  textColor: 'rgba(94,94,94,1)',
  selectedTextColor: 'rgba(244,85,142,1)',
  backColor: '#0000FF',
  buttons: Array.from({ length: 5 }, () => ({ ...button })),
  homeButtonShowFlag: '0',
  searchContent: '',
  platformConfigs: ['1', '2', '3', '4'].map((type) => ({
    type,
    supportFlag: '1',
    defaultFlag: type === '1' ? '1' : '0',
  })),
  leftTargets: [],
  rightTargets: [],
  imgHeight: '300',
  imgTargets: [],
  imgSizeType: '',
  refreshTimeValue: '1',
  refreshTimeType: '4',
  leftTitle: {},
  titleTextColor: 'rgba(240,162,178,1)',
  titleBoxColor: 'rgba(153,153,153,1)',
  shadowBoxFlag: '1',
  subTitleTextColor: 'rgba(94,94,94,1)',
  rightTextTarget: {},
  categoryTargetConfig: {
    columns: '4',
    nameShowFlag: '0',
    categoryTargets: [{ name: '分类1', targets: [] }],
  },
  targetDisplayScale: '1',
  targetDisplayColorType: '0',
  targetDisplayColor1: white,
  targetDisplayColor2: white,
  countdownShowFlag: '0',
  bottomCategoryNo: '',
  bottomCategoryName: '',
  productListShowType: '0',
  targetType: '1',
  targetNo: '',
  showCurrentTarget: false,
  sortBarType: '0',
  showSales: false,
  filterEnableStatus: '1',
  filterTypes: [],
  showBalance: true,
  showIntegralCard: true,
  showConsumeCard: true,
  showResourcePackage: true,
  weChatFriendDataType: '0',
  weChatFriendShareMaterialNo: '',
  weChatFriendShareImg: '',
  weChatFriendTitle: '',
  weChatFriendDescription: '',
  weChatFriendCircleDataType: '0',
  weChatFriendCircleShareMaterialNo: '',
  weChatFriendCircleShareImg: '',
  weChatFriendCircleTitle: '',
  imgDataType: '0',
  imgShareMaterialNoList: [],
  imgShareImgList: [],
  imgTitle: '',
  imgTextList: ['', '', '', '', ''],
  shopDesignatedType: '1',
  sellerShopNo: '',
  contentNo: '',
  showTitle: '1',
  defaultHeaderFlag: '',
  defaultNavigation: '',
})

/** The type, its template, and what begins otherwise with it. */
export const newBlock = (own: Partial<AppPageBlock> & Pick<AppPageBlock, 'templateType'>): AppPageBlock =>
  Object.assign(common(), own)

const isHex = (colour: unknown) => String(colour ?? '').length === 7

/** Blocks of older days have colours that the editors can't show, and lack some. */
export function openBlock(block: Partial<AppPageBlock>): Partial<AppPageBlock> {
  const { condition, innerCondition, firstBackGroundColor, secondBackGroundColor, categoryTargetConfig } =
    block
  const categories = categoryTargetConfig as { columns?: string } | undefined
  return {
    ...block,
    ...(condition && { condition: readCondition(condition) }),
    ...(innerCondition && { innerCondition: readCondition(innerCondition) }),
    ...(isHex(firstBackGroundColor) && { firstBackGroundColor: rgba(firstBackGroundColor!) }),
    ...(isHex(secondBackGroundColor) && { secondBackGroundColor: rgba(secondBackGroundColor!) }),
    textColor: block.textColor || 'rgba(16,16,16,1)',
    selectedTextColor: block.selectedTextColor || 'rgba(244,85,142,1)',
    ...(categories && { categoryTargetConfig: { ...categories, columns: categories.columns || '4' } }),
  }
}

/** To be drawn: what its pictures go through is there. */
export const drawnBlock = (block: Partial<AppPageBlock>): AppPageBlock => ({
  ...newBlock({ templateType: '' }),
  ...openBlock(block),
})

function rgba(hex: string): string {
  const [r, g, b] = [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16))
  return `rgba(${r},${g},${b},1)`
}
