import type { Code } from '@/common/codes'
import type { Fee, FeeAmounts } from '@/features/shops/shopType'

/** Under which terms shops work on a demand, and who pays whom for it. */
export interface RateInfo {
  basicInfoFee: BasicTerms
  orderReceiptFee: FeeAmounts
  applyForFee: FeeAmounts
  serviceFee: FeeAmounts
  disposalFee: FeeAmounts
  breachContractFee: FeeAmounts
}

interface BasicTerms {
  amount?: Code
  timeLimit?: Code
  timeLimitType?: Code
  startTime?: string
  interestRate?: Code
  appraisalPrice?: Code
}

/** Terms with all their parts, whatever is known of them. */
export const wholeTerms = (known: Partial<RateInfo> = {}): RateInfo => ({
  basicInfoFee: {},
  orderReceiptFee: {},
  applyForFee: {},
  serviceFee: {},
  disposalFee: {},
  breachContractFee: {},
  ...known,
})

const applicantToShop = { title: '申请者=>店铺 服务费', field: 'applicantToShop' }
const shopToPlatform = { title: '店铺=>平台 服务费', field: 'shopToPlatform' }
const shopToFacilitator = { title: '店铺=>服务商 服务费', field: 'shopToFacilitator' }
const facilitatorToPlatform = { title: '服务商=>平台 服务费', field: 'facilitatorToPlatform' }
const platformToFacilitator = { title: '平台=>服务商 服务费', field: 'platformToFacilitator' }
const shopRows = [shopToPlatform, shopToFacilitator, facilitatorToPlatform, platformToFacilitator]

export const feeBlocks: (Fee & { name: Exclude<keyof RateInfo, 'basicInfoFee'>; ofPawns?: boolean })[] = [
  { name: 'orderReceiptFee', label: '需求接单费', kind: 'fixed', rows: shopRows },
  {
    name: 'applyForFee',
    label: '需求申请费',
    kind: 'ratio',
    rows: [applicantToShop, shopToFacilitator, shopToPlatform, facilitatorToPlatform, platformToFacilitator],
  },
  { name: 'serviceFee', label: '交易服务费', kind: 'ratio', rows: shopRows, ofPawns: true },
  {
    name: 'disposalFee',
    label: '绝当品处置服务费',
    kind: 'ratio',
    rows: [{ title: '下游购买者=>店铺 服务费', field: 'buyerToShop' }],
    ofPawns: true,
  },
  {
    name: 'breachContractFee',
    label: '交易违约费',
    kind: 'penalty',
    note: '店铺违约：取消订单/客户申请售后且选择了未发货(主要不是未收货)',
    rows: [
      { title: '店铺 > 买家 违约赔付费', field: 'shopToBuyer' },
      { title: '店铺 > 服务商 违约处理费', field: 'shopToFacilitator' },
      { title: '店铺> 平台 违约处理费', field: 'shopToPlatform' },
    ],
    ofPawns: true,
  },
]
