import { post } from '@/common/api/base'
import type { Code } from '@/common/codes'

/** Goods of an outside platform to which a plan applies. */
export interface RightsTarget {
  numberStr: string
  rightsPlanName?: string
  rightsPlanNoStr?: string
  allianceType?: Code
  itemId?: string
  createUserNoStr?: string
}

/** The goods, as far as managers have to recognise them. */
export interface TargetGoods {
  allianceType?: Code
  itemId?: string
  pictUrl?: string
  title?: string
  shortTitle?: string
  originalPrice?: string | number
  couponAmount?: string | number
  itemUrl?: string
  /** In percent: in all, from the platform, and to the user. Only goods found by their link tell them. */
  totalCommission?: string | number
  commission?: string | number
  pldCommission?: string | number
}

/** Adds a target, or changes that of the number. */
export const saveTarget = (target: {
  number?: string
  rightsPlanNo: string
  allianceType: Code
  itemId: string
}): Promise<object> =>
  post('/systemBackground/insertOrUpdateRightsTarget', {
    executionType: target.number ? 2 : 1,
    ...target,
    number: target.number || undefined,
  })
