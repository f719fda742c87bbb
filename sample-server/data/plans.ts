/*
 * Builds the sample plans when the module loads. `plan` lays defaults under whatever its caller
 * gives, and shared pieces such as `usual`, `refunds` and `always` are spread in to make each
 * kind. The first four plans are commissions at different points of their lives; the others are
 * made once for each card type, and the sold card amounts take their SKUs from the first good.
 */
import type { Row } from '../collection'
import { daysAgo } from '../time'
import { apps, businesses } from './entities'
import { goods } from './goods'

/** Commissions of goods, and what cards get and save by purchases: for some goods, for a time. */
export interface SalePlan extends Row {
  /** "3" commissions, "4" rewards, "5" sold card amounts, "6" deductions. */
  type: string
  /** Of a card: "2" points, "3" the one to pay with. */
  bizType?: string
  status: string
  deleteFlag: string
  validTimeType?: string
  startTime: string
  endTime: string
  priority: string
  relations: { relatedType: string; relatedNo: string; extraInfo?: string }[]
  /** Commissions by cost type: "0" is that of the goods. */
  serviceFeeRatioConfig?: Record<string, string>
  createTime: string
  updateTime: string
  [field: string]: unknown
}

/**
 * Days count back from today, so negative ones lie ahead: [-10, -40] starts in 10 days and ends in
 * 40. The creation time treats them as 0, which makes such a plan 3 days old rather than created
 * in the future. `more` is spread last and wins over the defaults; as it is a plain `object`, the
 * compiler doesn't check its keys.
 */
const plan = (number: string, type: string, days: [from: number, to: number], more: object): SalePlan => ({
  number,
  type,
  ownerNo: apps[0]!.number,
  status: '1',
  deleteFlag: '0',
  priority: '100',
  startTime: daysAgo(days[0], '00:00'),
  endTime: `${daysAgo(days[1]).slice(0, 10)} 23:59:59`,
  relations: [{ relatedType: '2', relatedNo: '-1' }],
  createTime: daysAgo(Math.max(days[0], 0) + 3, '11:20'),
  updateTime: daysAgo(Math.max(days[0], 0) + 1, '15:42'),
  ...more,
})
/**
 * The position is the cost type: ratios('0.1', '0') gives { 0: '0.1', 1: '0' }.
 */
const ratios = (...all: string[]) => Object.fromEntries(all.map((ratio, costType) => [costType, ratio]))
const usual = {
  serviceFeeRatioConfig: ratios('0.1', '0', '0', '0', '0', '0'),
  releaseTime: '168',
}
const refunds = { costOwnerEntityType: '6', customerRefundRatio: '100', platformExchangeRatio: '100' }
/**
 * Blanks the dates that `plan` works out, but not the creation time: with [90, 0] that is still 93
 * days ago.
 */
const always = { validTimeType: '0', startTime: '', endTime: '' }
const expires = (yearType: number) => ({ timeConfigType: '2', timeConfig: { yearType, month: 12, day: 31 } })

const sold = goods[0]!
/**
 * The last digit of a card plan's number is the place of its card type: 790100 is for "2", 790101
 * for "3". `extraInfo` is JSON text, to be parsed before use.
 */
export const salePlans: SalePlan[] = [
  plan('790001', '3', [60, -120], { ...usual, name: '全店商品佣金' }),
  plan('790002', '3', [-10, -40], {
    ...usual,
    name: '年货节茶叶加佣',
    priority: '10',
    serviceFeeRatioConfig: ratios('0.125', '0', '0', '0', '0', '0'),
    relations: [
      { relatedType: '0', relatedNo: '310101' },
      { relatedType: '1', relatedNo: goods[3]!.number },
    ],
  }),
  plan('790004', '3', [40, -80], { ...usual, name: '推广商品佣金', ownerNo: businesses[0]!.number }),
  plan('790003', '3', [200, 90], { ...usual, name: '秋茶上新', status: '0' }),
  ...['2', '3'].flatMap((bizType, at) => [
    plan(`79010${at}`, '4', [90, 0], { ...always, ...refunds, bizType, ratio: 1, extraConfig: expires(1) }),
    plan(`79020${at}`, '5', [90, 0], {
      ...always,
      ...refunds,
      bizType,
      blockSimilarPlanFlag: '1',
      relatedProductNo: sold.number,
      relations: sold.skus.map(({ number: relatedNo }) => ({
        relatedType: '3',
        relatedNo,
        extraInfo: JSON.stringify({
          ratio: '1',
          expireTimeConfig: expires(2),
          giveRatio: '0.1',
          giveExpireTimeConfig: expires(0),
        }),
      })),
    }),
    plan(`79030${at}`, '6', [30, -60], {
      bizType,
      validTimeType: '1',
      ratio: 100,
      baseStartPoint: 0,
      upLimitRatio: 0.5,
      minDeductionUnit: 0.01,
    }),
  ]),
]
