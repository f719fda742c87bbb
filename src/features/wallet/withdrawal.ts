import { isEmpty } from '@/common/tools/utils'

const states = {
  2: { state: 'success', text: '付款成功' },
  3: { state: 'fail', text: '提现失败' },
  6: { state: 'processing', text: '提现已受理' },
} as const

/** How far a withdrawal is; one that nobody has looked at yet has been accepted. */
export const withdrawalState = (status: unknown) =>
  states[(isEmpty(status) ? 6 : Number(status)) as keyof typeof states] ?? states[6]

export const hasFailed = (status: unknown): boolean => withdrawalState(status).state === 'fail'
