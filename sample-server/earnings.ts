import type { Row } from './collection'
import type { Order } from './data/orders'
import type { SaleScheme, SaleUnit } from './data/sales'

/** What an order brings somebody of the sales organisation, in cents. */
export interface Share {
  unit: SaleUnit
  /** The algorithm by which it came there. */
  schemeNo: string
  /** 1 who has invited the buyer, 2 who manages or trains them, 3 who manages those. */
  round: number
  reason: string
  amount: number
}

/** Ratios have four decimals at most. */
export const part = (cents: number, ratio = '0'): number =>
  Math.floor((cents * Math.round(Number(ratio || 0) * 10_000)) / 10_000)

/** Parameters of the advanced algorithm by the level of who passes something on: to its manager, and to its trainer. */
const passing: Record<string, [manager: number, trainer: number]> = { 0: [1, 2], 1: [6, 7] }
const [BASIC_MANAGER, BASIC_TRAINER, QUOTA] = [11, 12, 13]

/**
 * Who earns by an order, out of `cents` of commission: the node of who has invited the buyer, those above it and those
 * who train them. Each node passes on a part of what it has earned, as its algorithm says.
 */
export function sharesOf(
  inviterNo: string | undefined,
  cents: number,
  units: SaleUnit[],
  schemes: SaleScheme[],
): Share[] {
  const find = (number?: string) => units.find((unit) => unit.number === number)
  const rules = ({ schemeNo }: SaleUnit) =>
    schemes.find(({ number }) => number === schemeNo)?.costTypeConfig['0']?.['0']

  function passOn(unit: SaleUnit, amount: number, round: number): Share[] {
    const side = rules(unit)
    if (!side || side.schemeType === '2') return []
    const [toManager, toTrainer] =
      side.schemeType === '1' ? [BASIC_MANAGER, BASIC_TRAINER] : (passing[unit.level] ?? [])
    const given = (to: SaleUnit | undefined, parameter: number | undefined, reason: string): Share[] => {
      const share = part(amount, side.incomeSideConfig[parameter ?? '']?.ratio)
      return to && share ? [{ unit: to, schemeNo: unit.schemeNo, round, reason, amount: share }] : []
    }
    const managed = given(find(unit.parentNo), toManager, '管理收益')
    return [
      ...managed,
      ...given(find(unit.guiderNo), toTrainer, '培养收益'),
      ...managed.flatMap((share) => passOn(share.unit, share.amount, round + 1)),
    ]
  }

  const source = units.find((unit) => unit.customerNo === inviterNo)
  const side = source && rules(source)
  if (!source || !side || side.schemeType === '2') return []
  const own = part(cents, side.incomeSideConfig[QUOTA]?.ratio)
  return [
    { unit: source, schemeNo: source.schemeNo, round: 1, reason: '邀请收益', amount: own },
    ...passOn(source, own, 2),
  ]
}

/** What an order has brought somebody. */
export interface Income extends Row, Omit<Share, 'unit'> {
  orderNo: string
  /** The inviter's node, and that which earns, as they were then. The app has none: it keeps what nobody earns. */
  source?: SaleUnit
  unit?: SaleUnit
  earnerNo: string
  /** Empty while it is only expected. */
  settleTime: string
}

/** Whom a paid order brings its commission, to the last cent. */
export function incomesOf(
  order: Pick<Order, 'number'>,
  cents: number,
  inviterNo: string | undefined,
  units: SaleUnit[],
  schemes: SaleScheme[],
  appNo = '100001',
): Income[] {
  const shares = sharesOf(inviterNo, cents, units, schemes)
  const rest = shares.reduce((left, { amount }) => left - amount, cents)
  const kept = { unit: undefined, schemeNo: '', round: 1, reason: '平台留存', amount: rest }
  return [...shares, kept].map((share, index) => ({
    ...share,
    number: `${order.number}${index + 1}`,
    orderNo: order.number,
    settleTime: '',
    source: shares[0] && { ...shares[0].unit },
    unit: share.unit && { ...share.unit },
    earnerNo: share.unit?.customerNo ?? appNo,
  }))
}
