import { isOneOf, type Code } from '@/common/codes'
import { hundredfold } from '@/common/tools/decimal'
import type { Stored } from '@/common/tools/draft'
import type { NamedEntity } from '@/common/tools/entityText'
import { isEmpty } from '@/common/tools/utils'

/* How the earnings of an order are shared out along the sales organisation. The server does it; here are its parameters. */

/** A parameter: most have a ratio only, and one that isn't set has nothing. */
interface Parameter {
  ratio?: Code
  amount?: string
  days?: string | number
}

/** The part of who has invited one of the two sides of a payment. */
export interface Side {
  /** See `schemeInfo`. */
  schemeType: Code
  /** By their numbers. */
  incomeSideConfig: Record<string, Parameter>
}

/** By cost type, and there by side. What isn't there earns nothing. */
export type CostTypes = Record<string, Record<string, Side>>

export interface Algorithm {
  costTypeConfig: CostTypes
  /** What one node can earn at most, and at least; empty for no limit. */
  unitMaxIncomeAmount: string
  unitMinIncomeAmount: string
}

/** An algorithm in the list, where one without a number is the node's own. */
export interface ListedAlgorithm {
  number?: string
  team?: string
  algorithmParam?: string
  createTime?: string
  updateTime?: string
  entityType?: Code
  entityInviteCode?: string
  entityName?: string
}

/** What a node has of it: an algorithm, and what has been changed there, for this choice. */
export interface ChosenAlgorithm {
  number: string
  /** Empty while nothing is chosen. */
  name: string
  changed?: Algorithm
}

export const noAlgorithm = (): ChosenAlgorithm => ({ number: '', name: '' })
export const chosenFrom = ({ number = '' }: ListedAlgorithm): ChosenAlgorithm => ({
  number,
  name: number ? '公共算法' : '专用算法',
})

export const unlimited = (): Algorithm => ({
  costTypeConfig: {},
  unitMaxIncomeAmount: '',
  unitMinIncomeAmount: '',
})

/* ---- tables ---- */

/** What people pay for; the last has no parameters, and shows the limits in their place. */
export const costTypeInfo = { 0: '货款', 1: '采购', 2: '运输', 3: '配送', 4: '上门', 5: '安装' }
export const LIMITS = '6'

export const sideInfo = { 0: '付款人', 1: '收款人' }
export const sideTitles = { 0: '付钱方的邀请人收益', 1: '收钱方的邀请人收益' }

const ADVANCED = '0'
const BASIC = '1'
export const schemeInfo = { [ADVANCED]: '高级算法', [BASIC]: '基础算法', 2: '无收益' }

interface Slot {
  label: string
  /** For which schemes it counts. */
  schemes: string[]
  /** What it begins with in the advanced scheme. */
  initial: Parameter
  /** What it makes of a hundred yuan. */
  means?: (yuan: string) => string
}
const slot = (label: string, ratio: string, means: Slot['means'], schemes = [ADVANCED]): Slot => ({
  label,
  means,
  schemes,
  initial: ratio ? { ratio } : {},
})
const passes = (level: number, to: string) => (yuan: string) => `${level}级节点每收益100元，${to}得${yuan}元`

/** The parameters by their numbers. */
export const slots: Slot[] = [
  slot('0级节点额外管理收益系数H', '0.0000', (yuan) => `0级节点每收益100元，另得管理收益${yuan}元`),
  slot('0级节点分配给上游管理节点的系数X0', '0.2000', passes(0, '上游管理节点')),
  slot('0级节点分配给上游培养节点的系数X1', '0.2000', passes(0, '上游培养节点')),
  slot('0级节点分配给上上游培养节点的系数X2', '0.0400', passes(0, '上上游培养节点')),
  slot('0级节点分配给上游管理节点的额外系数X00', '0.0000', passes(0, '上游管理节点另')),
  slot('0级节点分配给上游管理节点的额外倍数上限X01', '4.0000', undefined),
  slot('1级节点分配给上游管理节点的系数Y0', '0.2000', passes(1, '上游管理节点')),
  slot('1级节点分配给上游培养节点的系数Y1', '0.2000', passes(1, '上游培养节点')),
  slot('1级节点分配给上游管理节点的额外系数Y00', '0.1000', passes(1, '上游管理节点另')),
  slot('1级节点分配给上游管理节点的额外倍数上限Y01', '4.0000', undefined),
  { label: '', schemes: [ADVANCED], initial: { days: 30, amount: '1000.00', ratio: '1.0000' } },
  slot('基于可分配佣金的管理收益比例', '', (yuan) => `可分配佣金每100元，管理收益${yuan}元`, [BASIC]),
  slot('基于可分配佣金的培养收益比例', '', (yuan) => `可分配佣金每100元，培养收益${yuan}元`, [BASIC]),
  slot('配额比例', '0.500', (yuan) => `每100元的配额为${yuan}元`, [ADVANCED, BASIC]),
]
/** The parameter that is a sentence: sales below an amount, over some days, change all earnings. */
export const TURNOVER = 10
const QUOTA = 13

/** The parameters of a scheme, in the order shown. */
export const slotsOf = (schemeType: Code): number[] =>
  [QUOTA, ...slots.keys()].filter(
    (at, index) => isOneOf(schemeType, slots[at]!.schemes) && (at !== QUOTA || !index),
  )

/** What a ratio makes of a hundred yuan, in words. */
export const meaningOf = (at: number, { ratio }: Parameter): string =>
  isEmpty(ratio) ? '' : (slots[at]!.means?.(hundredfold(ratio!)) ?? '')

/* ---- sides ---- */

const allSlots = (given: Record<string, Parameter | undefined> = {}): Record<string, Parameter> =>
  Object.fromEntries(slots.map((_, at) => [at, given[at] ?? {}]))

export const newSide = (): Side => ({ schemeType: ADVANCED, incomeSideConfig: allSlots() })

/** Gives a side of a payment another scheme. The advanced one brings its usual parameters, the others leave them alone. */
export function setScheme(side: Side, schemeType: string): void {
  side.schemeType = schemeType
  if (schemeType === ADVANCED)
    side.incomeSideConfig = allSlots(slots.map(({ initial }) => ({ ...initial })) as never)
}

/* ---- as the server tells it ---- */

export interface StoredAlgorithm extends Partial<Omit<Algorithm, 'costTypeConfig'>> {
  costList?: {
    costType?: Code
    incomeSideList?: {
      incomeSide?: Code
      schemeType?: Code
      costConfigList?: { type?: Code; configInfo?: Parameter }[]
    }[]
  }[]
  entityInfo?: NamedEntity
  team?: string
}

export const readAlgorithm = ({
  costList = [],
  unitMaxIncomeAmount,
  unitMinIncomeAmount,
}: StoredAlgorithm): Stored<Algorithm> => ({
  costTypeConfig: Object.fromEntries(
    costList.map(({ costType, incomeSideList = [] }) => [
      costType,
      Object.fromEntries(
        incomeSideList.map(({ incomeSide, schemeType = ADVANCED, costConfigList = [] }) => [
          incomeSide,
          {
            schemeType,
            incomeSideConfig: allSlots(
              Object.fromEntries(costConfigList.map(({ type, configInfo }) => [type, configInfo])),
            ),
          },
        ]),
      ),
    ]),
  ),
  unitMaxIncomeAmount,
  unitMinIncomeAmount,
})

/** What the server begins with has the shape that it takes back. */
export const readDefaults = (defaults: CostTypes = {}): CostTypes =>
  Object.fromEntries(
    Object.entries(defaults).map(([costType, sides]) => [
      costType,
      Object.fromEntries(
        Object.entries(sides ?? {}).map(([side, { schemeType, incomeSideConfig }]) => [
          side,
          { schemeType, incomeSideConfig: allSlots(incomeSideConfig) },
        ]),
      ),
    ]),
  )

/** The defaults for those sides that somebody earns by. */
export const restored = (current: CostTypes, defaults: CostTypes): CostTypes =>
  Object.fromEntries(
    Object.entries(current).map(([costType, sides]) => [
      costType,
      Object.fromEntries(
        Object.entries(sides).map(([side, kept]) => [side, defaults[costType]?.[side] ?? kept]),
      ),
    ]),
  )
