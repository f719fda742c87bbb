import { $nRouter, Mode } from '@/common/tools/router'
import { isEmpty } from '@/common/tools/utils'
import { openAs } from '@/composables/acting'
import type { OperateEntity } from '@/store/entities'

/** The account that money is taken from, as its owner knows it. */
export interface Source {
  number?: string
  name?: string
  balance?: string | number | null
}

/** Opens the page on which money is withdrawn from an account, to a payee of the entity. */
export const openWithdrawal = (entity: OperateEntity, account: Source): Promise<void> =>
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
} as const

/** How far a withdrawal is; one that nobody has looked at yet has been accepted. */
export const withdrawalState = (status: unknown) =>
  states[(isEmpty(status) ? 6 : Number(status)) as keyof typeof states] ?? states[6]

export const hasFailed = (status: unknown): boolean => withdrawalState(status).state === 'fail'
