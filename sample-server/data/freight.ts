/*
 * Sample freight templates of one shop, nested from template to cost type to area to fees. Two
 * helpers keep that short: fee() makes a single tariff, and everywhere() wraps any number of them
 * into a cost without limits of area.
 */
import type { Row } from '../collection'
import { shop } from './entities'

/** What is charged for the first pieces, kilograms, cubic metres or yuan (0 to 3), and for so many more. */
export interface Fee {
  number: string
  /**
   * The amounts may be text too, so convert them before adding: + joins strings.
   */
  pricingMethod: number | string
  initialCount: number | string
  initialAmount: number | string
  continuationCount: number | string
  continuationAmount: number | string
}

interface Cost {
  /** Numbers of cities; none for everywhere. */
  areaScope: string[]
  /** They add up. */
  costConfigInfos: Fee[]
}

export interface Template extends Row {
  name: string
  defaultFlag: string
  selfPickAddressNoList: string[]
  /** "1" to "3" are always charged, "4" to be carried upstairs and "5" to be installed if the buyer wants it. */
  costTypeConfigInfos: { type: string; enableStatus?: number; costInfos: Cost[] }[]
  /**
   * Lets in undeclared fields such as refundCostOrder; their values need a check before use, and a
   * misspelt name isn't reported.
   */
  [field: string]: unknown
}

/**
 * The amounts are a first count and its price, then a further count and its price: fee(1, 1, 8, 1,
 * 2) asks 8 for the first kilogram and 2 for each more, so 12 for three. Its number is "7311812",
 * and equal arguments give equal numbers.
 */
const fee = (pricingMethod: number, ...amounts: [number, number, number, number]): Fee => ({
  number: `73${pricingMethod}${amounts.join('')}`,
  pricingMethod,
  initialCount: amounts[0],
  initialAmount: amounts[1],
  continuationCount: amounts[2],
  continuationAmount: amounts[3],
})
/**
 * Called without fees, it leaves that cost type with nothing to charge.
 */
const everywhere = (...costConfigInfos: Fee[]): Cost => ({ areaScope: [], costConfigInfos })

export const templates: Template[] = [
  {
    number: '430001',
    ownerNo: shop.number,
    name: '茶与点心',
    defaultFlag: '1',
    refundDistributeMethod: '0',
    refundCostOrder: ['0', '1', '2', '3', '4', '5'],
    selfPickEnableStatus: 1,
    selfPickAddressNoList: ['420001', '420002'],
    costTypeConfigInfos: [
      { type: '1', costInfos: [everywhere()] },
      {
        type: '2',
        costInfos: [
          everywhere(fee(1, 1, 8, 1, 2)),
          { areaScope: ['650100', '540100'], costConfigInfos: [fee(1, 1, 18, 1, 12)] },
        ],
      },
      { type: '3', enableStatus: 1, costInfos: [everywhere()] },
      { type: '4', enableStatus: 2, costInfos: [everywhere()] },
      { type: '5', enableStatus: 2, costInfos: [everywhere()] },
    ],
  },
  {
    number: '430002',
    ownerNo: shop.number,
    name: '灯具',
    defaultFlag: '0',
    refundDistributeMethod: '1',
    refundCostOrder: ['0', '3', '2', '1', '4', '5'],
    selfPickEnableStatus: 2,
    selfPickAddressNoList: [],
    costTypeConfigInfos: [
      { type: '1', costInfos: [everywhere()] },
      { type: '2', costInfos: [everywhere(fee(2, 1, 12, 1, 10))] },
      { type: '3', enableStatus: 1, costInfos: [everywhere()] },
      { type: '4', enableStatus: 1, costInfos: [everywhere(fee(0, 1, 15, 1, 15))] },
      { type: '5', enableStatus: 1, costInfos: [everywhere(fee(0, 1, 30, 1, 30))] },
    ],
  },
]
