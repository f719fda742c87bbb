/*
 * Holds sample packages and the test of whether one is in force now. The dates are set relative to
 * the day of loading: then both packages of 800001 are valid, and the one of 800002 ended 45 days
 * before.
 */
import type { Row } from '../collection'
import { daysAgo, now } from '../time'

/** So much of each kind a seller may use for some time. */
export interface ResourcePackage extends Row {
  ownerNo: string
  type: string
  subType: string
  displayName: string
  validityStartTime: string
  validityEndTime: string
  /**
   * A kind that is left out is undefined, not zero.
   */
  quotas: Partial<Record<Resource, number>>
}
export type Resource = 'qrCodeHoldQuantity' | 'qrCodeScanTimes' | 'productHoldQuantity' | 'shopOrderQuantity'

/**
 * Compares the times as text, which is right only while `daysAgo` and `now` write the same format
 * with the largest unit first. Both ends count as valid.
 */
export const isValid = ({ validityStartTime, validityEndTime }: ResourcePackage): boolean =>
  validityStartTime <= now() && now() <= validityEndTime

export const resourcePackages: ResourcePackage[] = [
  {
    number: '986001',
    ownerNo: '800001',
    type: '1',
    subType: '12',
    displayName: '独立店年套餐（高级包）',
    validityStartTime: daysAgo(40),
    validityEndTime: daysAgo(-325),
    quotas: { productHoldQuantity: 500, shopOrderQuantity: 10000 },
  },
  {
    number: '986002',
    ownerNo: '800001',
    type: '0',
    subType: '1',
    displayName: '灵活码月套餐（高级包）',
    validityStartTime: daysAgo(12),
    validityEndTime: daysAgo(-18),
    quotas: { qrCodeHoldQuantity: 50, qrCodeScanTimes: 5000 },
  },
  {
    number: '986003',
    ownerNo: '800002',
    type: '0',
    subType: '0',
    displayName: '灵活码月套餐（免费包）',
    validityStartTime: daysAgo(75),
    validityEndTime: daysAgo(45),
    quotas: { qrCodeHoldQuantity: 3, qrCodeScanTimes: 300 },
  },
]
