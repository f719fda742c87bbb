import { entryOf, sameCode, type CodeRow } from '@/common/codes'

/* ---- whose: `entityLabel(entity, ownerTypeInfo)`. The money pages name the same types differently. ---- */

/** Owners in the list of accounts, where every type may turn up. */
export const ownerTypeInfo = {
  0: '用户',
  1: '业务方',
  2: '系统方',
  3: '商家方',
  4: '配置主体',
  5: '访客主体',
  6: '商家店铺',
  7: '客户主体',
  8: '应用主体',
  9: '账户主体',
  10: '服务商主体',
  11: '楼盘主体',
  12: '住户主体',
  13: '楼栋主体',
  14: '单元主体',
  15: '楼层主体',
  16: '户室主体',
  17: '房间主体',
  18: '工位主体',
}

/** Recharges and adjustments; a shop is its seller here. */
export const rechargedTypeInfo = {
  0: '用户',
  1: '业务方',
  2: '系统方',
  3: '商家',
  4: '配置',
  5: '访客',
  6: '商家',
  7: '客户',
  8: '应用',
}

/** Transfers are between these only. */
export const transferTypeInfo = { 0: '用户主体', 1: '业务主体' }

/** The filter of fund orders. */
export const orderPartyTypeInfo = {
  0: '用户主体',
  1: '业务主体',
  3: '商家主体',
  6: '店铺',
  7: '客户',
  8: '应用',
}

/** The filters of collection accounts and schemes. */
export const collectorTypeInfo = {
  0: '用户',
  1: '业务方',
  2: '系统',
  3: '商家',
  4: '配置',
  5: '访客',
  6: '店铺',
  7: '客户',
  8: '应用',
}

/** For whom a recharge can be entered by hand. */
export const rechargeableTypeInfo = { 3: '商家主体', 7: '客户主体' }

/* ---- accounts ---- */

/** `baseType` */
export const accountKindInfo = {
  0: '基本账户',
  1: '积分账户',
  2: '消费卡账户',
  3: '代收账户',
  4: '代付账户',
  5: '保证金账户',
  6: '待结账户',
  7: '佣金账户',
  8: '住户费用户',
}

/** As withdrawals name them. */
export const withdrawnKindInfo = { ...accountKindInfo, 6: '货款账户' }

interface AccountOwner extends CodeRow {
  /** Kinds of accounts, the first of which is the usual one. */
  children: CodeRow[]
}

const owner = (value: string, label: string, kinds: (keyof typeof accountKindInfo)[]): AccountOwner => ({
  value,
  label,
  children: kinds.map((kind) => ({ value: String(kind), label: accountKindInfo[kind] })),
})

/** Who has which accounts, for those who look after a seller's. */
export const accountOwners = [
  owner('6', '店铺', [0, 6, 1, 2]),
  owner('7', '客户', [0, 1, 2]),
  owner('8', '应用', [1, 2]),
]

/** For the system. */
export const allAccountOwners = [
  ['0', '用户'],
  ['1', '业务方'],
  ['2', '系统方'],
  ['3', '商家方'],
  ['4', '配置主体'],
  ['5', '访客主体'],
  ['6', '店铺'],
  ['7', '客户'],
  ['8', '应用'],
].map(([value, label]) => owner(value!, label!, [0, 3, 4, 5, 6, 7, 1, 2]))

/** `balanceTypeCode`: which of an owner's accounts a page is about, as pages tell each other and the server. */
export const selector = { points: '9', card: '10' } as const

/** The selector of an account with parts, by the name that the server gives it. */
export const selectorOf = (typeComment?: string): string | undefined =>
  entryOf({ [accountKindInfo[1]]: selector.points, [accountKindInfo[2]]: selector.card }, typeComment)

/** Names of accounts by their selector, until the server has told its own. */
export const selectedAccountInfo = {
  0: '基本账户',
  1: '基本账户',
  2: '代收账户',
  3: '代付账户',
  4: '保证金账户',
  5: '基本账户',
  9: '积分卡账户',
  10: '消费卡账户',
}

/** Lines of a statement, by `directionCode`. */
export const directionInfo = { 0: '全部', 1: '收入', '-1': '支出' }

/* ---- parts of a points or card account ---- */

/** `subBalanceType`: what was paid for, and what came with it. */
export const subAccountKindInfo = { 4010: '本金', 4011: '赠送', 4020: '本金', 4021: '赠送' }

const rowsOf = (...codes: (keyof typeof subAccountKindInfo)[]): CodeRow[] =>
  codes.map((code) => ({ value: String(code), label: subAccountKindInfo[code] }))

/** The kinds that an account can have, by its selector; the first is the principal one. */
export function subAccountKinds(balanceTypeCode: unknown): CodeRow[] {
  if (sameCode(balanceTypeCode, selector.points)) return rowsOf(4010, 4011)
  return sameCode(balanceTypeCode, selector.card) ? rowsOf(4020, 4021) : []
}

export const isGift = (subBalanceType: unknown): boolean => ['4011', '4021'].includes(String(subBalanceType))

/** `balanceType`, by which the server lists the parts. */
export const cardAccountType = (balanceTypeCode: unknown): string =>
  sameCode(balanceTypeCode, selector.points) ? '401' : '402'
