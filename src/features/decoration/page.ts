import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { areas } from './picks'

/** A block in its place on a page. */
export interface PageBlockRef {
  name?: string
  number?: string
  /** The block's `templateType`. */
  type?: Code
}

/** A page as the console keeps it; it is drawn from `ConfiguredPage` of the storefront. */
export interface PageRecord {
  owner?: NamedEntity
  number?: string
  remark: string
  title: string
  type: Code
  templateType: Code
  headerConfig?: PageBlockRef
  toolConfig?: PageBlockRef
  bodyConfigs?: PageBlockRef[]
  popupConfigs?: PageBlockRef[]
  pcHeaderConfig?: PageBlockRef
  topToolConfig?: PageBlockRef
  rightBodyConfigs?: PageBlockRef[]
  leftNavMenuConfig?: PageBlockRef
  /** "0" none, "1" CSS, "2" a picture. */
  backgroundType: Code
  backgroundColorCss?: string
  backgroundMaterialNo?: string
  backgroundMaterialUrl?: string
  backgroundImgTile?: Flag
  firstBackGroundColor?: string
  secondBackGroundColor?: string
  otherConfig?: string
  terminalType?: Code
  enableEntityTypeList?: Code[]
  viewEntityTypeList?: Code[]
  loginPageStyle?: Code
  /** "1": it may be deleted. */
  canDeleteFlag?: Flag
  entityInfo?: NamedEntity
  ownerEntityNo?: string
  ownerEntityType?: Code
}

/** Templates whose pages are made of blocks, and that of the login page. */
export const FLEXIBLE = '1'
export const PC_FLEXIBLE = '8'
export const LOGIN = '11'

/** For computers, not for phones: the codes of their types begin there. */
export const isPCPage = ({ type, templateType }: PageRecord): boolean =>
  sameCode(templateType, PC_FLEXIBLE) || Number(type) > 10000

const white = 'rgba(255,255,255,1)'

export const newPage = (isPC: boolean): PageRecord => ({
  type: isPC ? '10002' : '0',
  templateType: isPC ? PC_FLEXIBLE : FLEXIBLE,
  remark: '',
  title: '',
  backgroundType: '0',
  backgroundColorCss: '',
  backgroundMaterialNo: '',
  backgroundMaterialUrl: '',
  backgroundImgTile: false,
  loginPageStyle: 0,
  terminalType: '',
  enableEntityTypeList: [],
  viewEntityTypeList: [],
})

type Single = 'headerConfig' | 'toolConfig' | 'pcHeaderConfig' | 'topToolConfig' | 'leftNavMenuConfig'
type Several = 'bodyConfigs' | 'popupConfigs' | 'rightBodyConfigs'

/** The places on a page: a list has as many blocks as `max` says. */
export interface Place {
  field: Single | Several
  title: string
  area: string
  max?: number
}
export const phonePlaces: Place[] = [
  { field: 'headerConfig', title: '页头设置', area: areas.header },
  { field: 'bodyConfigs', title: '正文设置', area: areas.body, max: Infinity },
  { field: 'toolConfig', title: '工具栏设置', area: areas.toolBar },
  { field: 'popupConfigs', title: '弹窗设置', area: areas.popups, max: Infinity },
]
export const pcPlaces: Place[] = [
  { field: 'pcHeaderConfig', title: '页头设置', area: areas.pcHeader },
  { field: 'topToolConfig', title: '顶部工具栏', area: areas.pcToolBar },
  { field: 'rightBodyConfigs', title: '右侧正文', area: areas.pcBody, max: 99 },
  { field: 'leftNavMenuConfig', title: '左侧导航', area: areas.pcMenu },
]

export const blocksIn = (held?: PageBlockRef | PageBlockRef[] | null): PageBlockRef[] =>
  [held ?? []].flat().filter((block) => !!block?.number)

const numberOf = (held?: PageBlockRef | null) => held?.number || undefined
const numbersOf = (held?: PageBlockRef[] | null) => blocksIn(held).map(({ number }) => number)

/** A configured page as it is saved: its blocks by their numbers, in their order. */
export const savedPage = (page: PageRecord) => ({
  number: page.number ?? '',
  remark: page.remark,
  title: page.title,
  type: page.type,
  templateType: page.templateType,
  headerBlockNo: numberOf(page.headerConfig) ?? '',
  toolBlockNo: numberOf(page.toolConfig) ?? '',
  bodyBlockNoList: numbersOf(page.bodyConfigs),
  popupBlockNoList: numbersOf(page.popupConfigs),
  pcHeaderBlockNo: numberOf(page.pcHeaderConfig),
  topToolBlockNo: numberOf(page.topToolConfig),
  rightBodyBlockNoList: numbersOf(page.rightBodyConfigs),
  leftNavMenuBlockNo: numberOf(page.leftNavMenuConfig),
  style: isPCPage(page) ? 1 : 0,
  backgroundType: page.backgroundType || '0',
  backgroundColorCss: page.backgroundColorCss,
  backgroundMaterialNo: page.backgroundMaterialNo,
  backgroundImgTile: isOn(page.backgroundImgTile) ? 1 : 0,
  firstBackGroundColor: page.firstBackGroundColor || white,
  secondBackGroundColor: page.secondBackGroundColor || white,
  otherConfig: page.otherConfig ?? undefined,
  terminalType: page.terminalType ?? '',
  enableEntityTypeList: page.enableEntityTypeList ?? [],
  viewEntityTypeList: page.viewEntityTypeList ?? [],
  loginPageStyle: page.loginPageStyle,
})
