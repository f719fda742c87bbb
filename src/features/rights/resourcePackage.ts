import type { Flag } from '@/common/codes'

type Amount = number | string | undefined

/** What a seller may use for some time. */
export interface ResourcePackage {
  number: string
  displayName?: string
  isValid?: Flag
  entityInviteCode?: string
  entityOwner?: string
  validityStartTime?: string
  validityEndTime?: string
  /** By kind: only the quotas that it has. */
  resourceMap?: Record<string, { totalQuantity?: Amount; availableQuantity?: Amount }>
}

/** Of all packages of a seller, under the names that `quotas` tells. */
export type QuotaTotals = Record<string, Amount>

/** Packages for a shop of one's own have goods, the others codes. */
export const packageType = { codes: '0', goods: '1' }
export const packageTypes = [
  { value: packageType.goods, label: '独立店' },
  { value: packageType.codes, label: '灵活码' },
]

export const codePlans = {
  0: '月套餐（免费包）',
  1: '月套餐（高级包）',
  2: '月套餐（豪华包）',
  3: '年套餐（高级包）',
  4: '年套餐（豪华包）',
}
export const goodsPlans = {
  10: '年套餐（免费包）',
  11: '年套餐（基础包）',
  12: '年套餐（高级包）',
  13: '年套餐（豪华包）',
}

interface Quota {
  kind: string
  type: string
  label: string
  unit: string
  /** What is used of it isn't given back. */
  spent?: boolean
  total: string
  available: string
  /** What the office calls it, and what is left of it. */
  office: string[]
}

const quotas: Quota[] = [
  {
    kind: 'qrCodeHoldQuantity',
    type: packageType.codes,
    label: '码持有数量额度',
    unit: '个',
    total: 'totalQRCodeHoldQuantity',
    available: 'availableQRCodeHoldQuantity',
    office: ['二维码持有'],
  },
  {
    kind: 'qrCodeScanTimes',
    type: packageType.codes,
    label: '访问次数额度',
    unit: '次',
    spent: true,
    total: 'totalQRCodeScanTimeQuantity',
    available: 'availableQRCodeScanTimes',
    office: ['扫码次数', '扫码剩余次数'],
  },
  {
    kind: 'productHoldQuantity',
    type: packageType.goods,
    label: '商品发布数额度',
    unit: '个',
    total: 'totalProductHoldQuantity',
    available: 'availableProductHoldQuantity',
    office: ['商品发布数'],
  },
  {
    kind: 'shopOrderQuantity',
    type: packageType.goods,
    label: '商品下单数额度',
    unit: '次',
    spent: true,
    total: 'totalProductScanTimeQuantity',
    available: 'availableProductScanTimes',
    office: ['商品下单数', '商品剩余下单数'],
  },
]

type Line = { label: string; value: string }

const usedText = ({ unit }: Quota, total: Amount, available: Amount): string =>
  `${total ?? 0}${unit}(已用${Number(total ?? 0) - Number(available ?? 0)}，剩余${available ?? 0})`

/** The quotas of one type of package, or of all. */
export const totalLines = (totals: QuotaTotals, type: string): Line[] =>
  quotas
    .filter((quota) => !type || quota.type === type)
    .map((quota) => ({
      label: quota.label,
      value: usedText(quota, totals[quota.total], totals[quota.available]),
    }))

/** The quotas of a package, for its seller. */
export const sellerLines = ({ resourceMap = {} }: ResourcePackage): Line[] =>
  quotas.flatMap((quota) => {
    const held = resourceMap[quota.kind]
    if (!held) return []
    const { totalQuantity = 0, availableQuantity } = held
    const value = quota.spent
      ? usedText(quota, totalQuantity, availableQuantity)
      : `${totalQuantity}${quota.unit}`
    return [{ label: quota.label, value }]
  })

/** The quotas of a package, for whoever runs the platform. */
export const officeLines = ({ resourceMap = {} }: ResourcePackage): Line[] =>
  quotas.flatMap(({ kind, office }) => {
    const held = resourceMap[kind]
    const amounts = [held?.totalQuantity, held?.availableQuantity]
    return held ? office.map((label, index) => ({ label, value: `${amounts[index] ?? 0}个` })) : []
  })
