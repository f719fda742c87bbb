import { getRecord } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { party } from '@/common/tables'
import { $nRouter, Mode } from '@/common/tools/router'
import { isEmpty, type Params } from '@/common/tools/utils'
import { openAs } from '@/store/acting'
import type { OperateEntity } from '@/store/entities'
import { currentCustomer } from '@/store/session'
import type { Balance } from './AccountBalance.vue'

/** The account that money is taken from, as its owner knows it. */
export interface Source {
  number?: string
  name?: string
  balance?: string | number
  /** How its own page asks for it, and its address says; without it, it is the customer's basic account. */
  asked?: Params
}

/** The account as it is now; nothing when the server means another one. */
export async function getSource(source: Source, acting: OperateEntity): Promise<Source | undefined> {
  const { customerNo } = await currentCustomer()
  const { balanceTypeCode, baseType } = source.asked ?? {}
  const found = await getRecord<Balance>(
    '/payment/getAccountBalance',
    {
      customerNo,
      ...acting,
      entityType: party.customer,
      visitType: 0,
      entityNo: customerNo,
      ...(!balanceTypeCode && !baseType && { balanceTypeCode: 0, baseType: 0 }),
      ...source.asked,
    },
    { background: true },
  )
  if (!source.number || !sameCode(found.accountBalanceNo, source.number)) return undefined
  const name = [found.name, found.typeComment].filter(Boolean).join(' ')
  return { name, ...source, balance: found.amountStr }
}

/** Opens the page on which money is withdrawn from an account, to a payee of whoever that page acts for. */
export function openWithdrawal(account: Source, entity?: OperateEntity): Promise<void> {
  const query = { ...account.asked, number: account.number, enable: true }
  return openAs({ entity }, () =>
    $nRouter.push('/packageCustomer1/fund/withdraw/apply', query, Mode.navigate, { account }),
  )
}

const states = {
  2: { state: 'success', text: '付款成功' },
  3: { state: 'fail', text: '提现失败' },
  6: { state: 'processing', text: '提现已受理' },
  7: { state: 'fail', text: '提现未通过审核' },
  8: { state: 'fail', text: '提现失败' },
} as const

/** How far a withdrawal is; one that nobody has looked at yet has been accepted. */
export const withdrawalState = (status: unknown) =>
  states[(isEmpty(status) ? 6 : Number(status)) as keyof typeof states] ?? states[6]

export const hasFailed = (status: unknown): boolean => withdrawalState(status).state === 'fail'
