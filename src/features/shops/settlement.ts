import type { Code } from '@/common/codes'
import type { Checks } from '@/composables/checks'

/** When, after what, a shop gets the money of its orders, and what the platform keeps of it. */
export interface SettledConfig {
  deliveryOrderSettledTimeConfig: Rules
  noDeliveryOrderSettledTimeConfig: Rules
  goodsServiceFeeRatio?: Code
  freightServiceFeeRatio?: Code
}
/** Days as numbers, or as texts once they were typed; "…EnableStatus" is 1 for the rules that hold. */
export type Rules = Record<string, Code>

export const settledMethods = { 0: '无需结算', 1: '需要结算' }

const afterSalesRules = () => ({
  afterAfterSalesOrderPayAmountForRefundSuccessEnableStatus: 1,
  afterAfterSalesOrderPayAmountForRefundSuccess: 21,
  afterAfterSalesOrderRefundSuccess: 7,
  afterAfterSalesOrderRefundFailEnableStatus: 1,
  afterAfterSalesOrderRefundFail: 7,
  afterAfterSalesOrderRejectedEnableStatus: 1,
  afterAfterSalesOrderRejected: 7,
  afterAfterSalesOrderCancelEnableStatus: 1,
  afterAfterSalesOrderCancel: 0,
  afterSalesOrderOtherStatusNoSettledEnableStatus: 1,
})

export const usualRules = (): SettledConfig => ({
  deliveryOrderSettledTimeConfig: {
    afterGoodsTradeOrderDeliveryEnableStatus: 1,
    afterGoodsTradeOrderDelivery: 21,
    afterGoodsTradeOrderReceived: 7,
    ...afterSalesRules(),
  },
  noDeliveryOrderSettledTimeConfig: afterSalesRules(),
})

/** A rule in words, with the names of its day values between them. */
export interface RuleLine {
  status: string
  text: string
  days: [name: string, after: string][]
}

const purchase: RuleLine = {
  status: 'afterGoodsTradeOrderDeliveryEnableStatus',
  text: '购买单(已发货)发货后',
  days: [
    ['afterGoodsTradeOrderDelivery', '天或收货后'],
    ['afterGoodsTradeOrderReceived', '天'],
  ],
}
const afterSales: RuleLine[] = [
  {
    status: 'afterAfterSalesOrderPayAmountForRefundSuccessEnableStatus',
    text: '售后单(退款成功)付款后',
    days: [
      ['afterAfterSalesOrderPayAmountForRefundSuccess', '天或收货后'],
      ['afterAfterSalesOrderRefundSuccess', '天'],
    ],
  },
  {
    status: 'afterAfterSalesOrderRefundFailEnableStatus',
    text: '售后单(退款失败)退款失败后',
    days: [['afterAfterSalesOrderRefundFail', '天']],
  },
  {
    status: 'afterAfterSalesOrderRejectedEnableStatus',
    text: '售后单(已驳回)拒绝后',
    days: [['afterAfterSalesOrderRejected', '天']],
  },
  {
    status: 'afterAfterSalesOrderCancelEnableStatus',
    text: '售后单(已取消)取消后',
    days: [['afterAfterSalesOrderCancel', '天']],
  },
  {
    status: 'afterSalesOrderOtherStatusNoSettledEnableStatus',
    text: '售后单(其他/过程态)不结算',
    days: [],
  },
]

export const ruleGroups = [
  { name: 'deliveryOrderSettledTimeConfig', label: '已发货(包含收货)', lines: [purchase, ...afterSales] },
  { name: 'noDeliveryOrderSettledTimeConfig', label: '不发货', lines: afterSales },
] as const

const hasOddDay = (config: SettledConfig): boolean =>
  ruleGroups.some(({ name, lines }) =>
    lines.some(({ days }) => days.some(([day]) => !/^\d+$/.test(String(config[name][day] ?? '')))),
  )
const isOutside = (ratio: Code = 0): boolean => !(Number(ratio) >= 0 && Number(ratio) <= 1)

export const settlementChecks = (config: SettledConfig): Checks => [
  [hasOddDay(config), '请输入正确的数字'],
  [isOutside(config.goodsServiceFeeRatio), '货品服务费率范围 0 - 1'],
  [isOutside(config.freightServiceFeeRatio), '物流服务费率范围 0 - 1'],
]
