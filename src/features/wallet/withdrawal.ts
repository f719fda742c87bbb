import { getRecord } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { party } from '@/common/tables'
import { $nRouter, Mode } from '@/common/tools/router'
import { isEmpty } from '@/common/tools/utils'
import { openAs } from '@/store/acting'
import type { OperateEntity } from '@/store/entities'
import { currentCustomer } from '@/store/session'
import type { Balance } from './AccountBalance.vue'

/** The account that money is taken from, as its owner knows it. */
export interface Source {
  number?: string
  name?: string
  balance?: string | number
  /** How its own page asks for it; without it, it is the basic account. */
  asked?: object
}

/** What the account holds now; nothing when the server means another one. */
export async function getBalance(
  { number, asked }: Source,
  acting: OperateEntity,
): Promise<string | undefined> {
  const { customerNo } = await currentCustomer()
  const found = await getRecord<Balance>(
    '/payment/getAccountBalance',
    {
      balanceTypeCode: 0,
      baseType: 0,
      customerNo,
      ...acting,
      entityType: party.customer,
      visitType: 0,
      entityNo: customerNo,
      ...asked,
    },
    { background: true },
  )
  return sameCode(found.accountBalanceNo, number) ? found.amountStr : undefined
}

/** Opens the page on which money is withdrawn from an account, to a payee of whoever that page acts for. */
export const openWithdrawal = (account: Source, entity?: OperateEntity): Promise<void> =>
  openAs({ entity }, () =>
    $nRouter.push(
      '/packageCustomer1/fund/withdraw/apply',
      { number: account.number, enable: true },
      Mode.navigate,
      { account },
    ),
  )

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
