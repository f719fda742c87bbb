import type { Code } from '@/common/codes'
import { party } from '@/common/tables'
import { isEmpty } from '@/common/tools/utils'
import type { Checks } from '@/composables/checks'
import type { GoodsRelation, RelatedGoods } from '@/features/goods/goodsRelations'
import { newYear, readExpiry, type Expiry } from './expiry'
import type { Plan } from './plan'

/** What a purchase brings or saves, or what customers can buy for money: on their points card, or on the one they pay with. */
export const planKinds: Record<string, string> = { 4: '购物奖励', 5: '付费获取', 6: '购物抵现' }
export const REWARD = '4'
export const SALE = '5'
export const DEDUCTION = '6'

export const cardInfo = { 2: '积分卡', 3: '消费卡' }
export const POINTS = '2'

export const costOwnerInfo = { 6: '商铺店铺', 8: '应用主体' }

/** A plan in the list. */
export interface ListedCardPlan extends Plan {
  deleteFlag?: Code
  validTimeType?: Code
  ratio?: Code
  baseStartPoint?: Code
  upLimitRatio?: Code
  productTitle?: string
  productSpecList?: Record<string, string>[]
  rightsTargetNames?: string[]
}

/** What a SKU of a sold plan brings: bought and given amounts, each with an end of its own. */
export interface SkuGain {
  ratio: string
  expireTimeConfig: Expiry
  giveRatio: string
  giveExpireTimeConfig: Expiry
}
export interface SkuRelation {
  relatedType: '3'
  relatedNo: string
  title: string
  extraInfo: SkuGain
}

/** The plan that is edited. What else the server says of it goes back as it came. */
interface CardPlan extends Partial<Omit<Plan, 'number'>> {
  status: string
  /** "0" always, "1" from `startTime` to `endTime`. */
  validTimeType: Code
  startTime: string
  endTime: string
  priority: Code
  costOwnerEntityType: Code
  /** So many points are a yuan, where a customer or a shop doesn't have enough of them. */
  customerRefundRatio?: Code
  platformExchangeRatio?: Code
  ratio: Code
  baseStartPoint: Code
  upLimitRatio: Code
  minDeductionUnit: Code
  extraConfig: Expiry
  blockSimilarPlanFlag: Code
}

/** As details tell it. */
export interface StoredCardPlan extends Partial<Omit<CardPlan, 'extraConfig'>> {
  extraConfig?: Partial<Expiry>
  bizType?: Code
  relations?: RelatedGoods
  relatedProductNo?: string
  relationExtraInfoMap?: { sku?: Record<string, Partial<SkuGain>> }
}

export interface CardDraft {
  owner?: Plan['entityInfo']
  plan: CardPlan
  goods: GoodsRelation[]
  /** Of a sold plan. */
  product?: { number: string; title?: string; imageUrl?: string; price?: Code }
  skus: SkuRelation[]
}

export const newPlan = (type: string): CardPlan => ({
  status: '1',
  validTimeType: '0',
  startTime: '',
  endTime: '',
  priority: '',
  costOwnerEntityType: party.shop,
  ratio: type === REWARD ? 1 : type === DEDUCTION ? 100 : '',
  baseStartPoint: 0,
  upLimitRatio: 1,
  minDeductionUnit: 0.01,
  extraConfig: readExpiry(),
  blockSimilarPlanFlag: '1',
})

export const skuRelation = (relatedNo: string, title: string, gain: Partial<SkuGain> = {}): SkuRelation => ({
  relatedType: '3',
  relatedNo,
  title,
  extraInfo: {
    ratio: gain.ratio ?? '1',
    expireTimeConfig: readExpiry(gain.expireTimeConfig ?? newYear()),
    giveRatio: gain.giveRatio ?? '0',
    giveExpireTimeConfig: readExpiry(gain.giveExpireTimeConfig ?? newYear()),
  },
})

/** Typed zeros count, untouched ones don't. */
const missing = (value: unknown): boolean => isEmpty(value) || value === 0

/** What keeps a plan from being saved, in the order in which the user is told. */
export function cardPlanChecks({ owner, plan, product }: CardDraft, type: string, card: string): Checks {
  const isPoints = card === POINTS
  const brings = type !== DEDUCTION
  const { timeConfigType, timeConfig } = plan.extraConfig
  const after = type === REWARD && String(timeConfigType) === '1'
  const isLimited = String(plan.validTimeType) === '1'
  const when = (applies: boolean, ...checks: Checks): Checks => (applies ? checks : [])
  return [
    [!owner?.entityNo, '请选择归属主体'],
    ...when(isLimited, [!plan.startTime, '请选择开始时间'], [!plan.endTime, '请选择结束时间']),
    [missing(plan.priority), '请输入优先级'],
    ...when(
      brings && isPoints,
      [missing(plan.costOwnerEntityType), '请选择积分成本归属'],
      [missing(plan.customerRefundRatio), '请输入客户退款积分比例', 'customerRatio'],
      [missing(plan.platformExchangeRatio), '请输入店铺退款积分比例', 'shopRatio'],
    ),
    ...when(type === REWARD, [missing(plan.ratio), '请输入奖励比例']),
    ...when(
      after,
      [missing(timeConfig.days), '请输入天数'],
      [isEmpty(timeConfig.hours), '请选择小时'],
      [isEmpty(timeConfig.minutes), '请选择分钟'],
    ),
    ...when(
      !brings && isPoints,
      [missing(plan.ratio), '请输入奖励比例'],
      [isEmpty(plan.baseStartPoint), '请输入每笔订单最少抵扣比例'],
      [missing(plan.upLimitRatio), '请输入每笔订单最多抵扣比例'],
      [missing(plan.minDeductionUnit), '请输入最小抵扣单位'],
    ),
    ...when(brings && !isPoints, [missing(plan.costOwnerEntityType), '请选择消费卡成本归属']),
    ...when(type === SALE, [!product, '请选择商品', 'product']),
  ]
}
