import type { Row } from '../collection'
import { daysAgo } from '../time'
import { apps, businesses } from './entities'
import { people } from './people'

/** A position in the sales organisation. Its `customerNo` earns by it, and its `parentNo` manages it. */
export interface SaleUnit extends Row {
  level: string
  guiderNo?: string
  schemeNo: string
  assessSchemeType: string
  priority: string
  salesConsultantConfigList: object[]
  createTime: string
  updateTime: string
}

/** How much of what a node earns others get: ratios by the number of their parameter, as `SaleScheme` has them. */
export interface SaleScheme extends Row {
  /** By cost type, and there by the side whose inviter earns. */
  costTypeConfig: Record<string, Record<string, SchemeSide>>
  unitMaxIncomeAmount: string
  unitMinIncomeAmount: string
  createTime: string
  updateTime: string
}
interface SchemeSide {
  /** "0" advanced, "1" basic, "2" nobody earns. */
  schemeType: string
  incomeSideConfig: Record<string, { ratio?: string; amount?: string; days?: number | string }>
}

const APP = apps[0]!.number
const BUSINESS = businesses[0]!.number

/* ---- who shares how ---- */

const advanced = Object.fromEntries(
  '0.0000 0.2000 0.2000 0.0400 0.0000 4.0000 0.2000 0.2000 0.1000 4.0000'
    .split(' ')
    .map((ratio, at) => [at, { ratio }]),
)
const side = (schemeType: string, more: SchemeSide['incomeSideConfig'] = {}): SchemeSide => ({
  schemeType,
  incomeSideConfig: {
    ...(schemeType === '0' && { ...advanced, 10: { days: 30, amount: '1000.00', ratio: '1.0000' } }),
    13: { ratio: '0.500' },
    ...more,
  },
})
const basic = side('1', { 11: { ratio: '0.1500' }, 12: { ratio: '0.0500' } })

/** What a new algorithm begins with. */
export const defaultScheme: SaleScheme['costTypeConfig'] = Object.fromEntries(
  [0, 1, 2, 3, 4, 5].map((costType) => [costType, { 0: side('0'), 1: side('0') }]),
)

const scheme = (
  number: string,
  ownerNo: string,
  costTypeConfig: SaleScheme['costTypeConfig'],
): SaleScheme => ({
  number,
  ownerNo,
  costTypeConfig,
  unitMaxIncomeAmount: '5000.00',
  unitMinIncomeAmount: '',
  createTime: daysAgo(300, '10:20'),
  updateTime: daysAgo(40, '16:05'),
})
export const saleSchemes: SaleScheme[] = [
  scheme('780001', APP, { 0: { 0: side('0') }, 3: { 0: side('0') } }),
  scheme('780002', APP, { 0: { 0: basic } }),
  scheme('780003', apps[2]!.number, { 0: { 0: side('0'), 1: basic } }),
  scheme('780004', BUSINESS, { 0: { 0: side('0') } }),
]

/* ---- the organisation ---- */

/** Of each person's node: its level, and whose persons' nodes manage and train it. */
const places: Record<number, [level: number, manager?: number, trainer?: number]> = {
  2: [2],
  1: [1, 2],
  3: [1, 2, 1],
  4: [1, 2, 1],
  ...Object.fromEntries(
    [5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20].map((index) => [
      index,
      [0, [1, 3, 4][index % 3], index > 7 ? index - 3 : undefined],
    ]),
  ),
}

/** The node of whoever has just come. */
export const newNode = {
  ownerNo: APP,
  level: '0',
  schemeNo: '780001',
  assessSchemeType: '1',
  priority: '100',
  salesConsultantConfigList: [{ memberType: '2' }, { memberType: '3' }],
}

const nodeNo = (index?: number) => (index ? String(770000 + index) : undefined)

const ofApp: SaleUnit[] = Object.entries(places)
  .map(([index, [level, manager, trainer]]): SaleUnit => {
    const { customerNo, joinTime } = people[Number(index) - 1]!
    return {
      number: nodeNo(Number(index))!,
      ownerNo: APP,
      customerNo,
      level: String(level),
      parentNo: nodeNo(manager),
      guiderNo: nodeNo(trainer),
      schemeNo: level === 1 ? '780002' : '780001',
      assessSchemeType: Number(index) % 4 ? '1' : '-1',
      priority: '100',
      salesConsultantConfigList: level ? [] : [{ memberType: '2' }, { memberType: '3' }],
      createTime: joinTime,
      updateTime: joinTime,
    }
  })
  .sort((one, other) => other.level.localeCompare(one.level))

/** A business party has a small one of its own. */
export const saleUnits: SaleUnit[] = [
  ...ofApp,
  ...[1, 5, 6].map((index) => ({
    ...ofApp.find(({ number }) => number === nodeNo(index))!,
    number: `7710${index}1`,
    ownerNo: BUSINESS,
    level: index === 1 ? '1' : '0',
    parentNo: index === 1 ? undefined : '771011',
    guiderNo: undefined,
    schemeNo: '780004',
  })),
]

/** What the owner of an organisation calls its levels. */
export interface LevelNames extends Row {
  levelInfo: Record<string, string>
  createTime: string
  updateTime: string
}
const levelNames = (number: string, ownerNo: string, ...names: string[]): LevelNames => ({
  number,
  ownerNo,
  levelInfo: Object.fromEntries(names.map((name, level) => [level, name])),
  createTime: daysAgo(310, '09:40'),
  updateTime: daysAgo(96, '14:32'),
})
export const saleLevels: LevelNames[] = [
  levelNames('775001', APP, '合伙人', '高级合伙人', '区域合伙人'),
  levelNames('775002', apps[2]!.number, '山货郎', '大货郎', '老掌柜'),
  levelNames('775003', BUSINESS, '推广员', '推广队长', '推广总监'),
]

/** When the nodes of an owner rise, and who gets one by itself. */
export interface Assessment extends Row {
  type: string
  unitType: string
  defaultFlag: string
  configList: { level: string; type: string; status: string; [field: string]: string }[]
  salesConsultantConfigList: object[]
  createTime: string
  updateTime: string
}
const fieldsOf = (type: string): Record<string, string> =>
  type.length === 3 && type.startsWith('1')
    ? { dateRange: '30', amount: '3000.00' }
    : ['202', '204'].includes(type)
      ? { amount: '500.00' }
      : ['1', '201'].includes(type)
        ? {}
        : { quantity: '5' }
const RULES = ['2', '103', '201', '204']
/** Without rules, all conditions are there and none is on. */
export const assessment = (number: string, ownerNo: string, rules = RULES): Assessment => ({
  number,
  ownerNo,
  type: '1',
  unitType: '0',
  defaultFlag: '1',
  configList: Object.entries({
    0: '2 3 4 1 101 102 103 104 201 202 204 203',
    1: '2 3 4 1 101 102 103 104 204',
    2: '103 104',
  }).flatMap(([level, types]) =>
    types.split(' ').map((type) => ({
      level,
      type,
      status: rules.includes(type) ? '1' : '2',
      ...fieldsOf(type),
    })),
  ),
  salesConsultantConfigList: [{ memberType: '2' }],
  createTime: daysAgo(305, '10:02'),
  updateTime: daysAgo(33, '17:26'),
})
export const saleAssessments = [
  assessment('776001', APP),
  assessment('776002', apps[2]!.number),
  assessment('776003', BUSINESS),
]
