import { $nRouter } from '@/common/tools/router'

/** What becomes of the money of each type of orders, but for withdrawals. */
export const moved = { 1: '充值', 3: '转账', 5: '加账', 6: '减账' }

/** The lines that an order or a bill has left in statements. */
export const openLines = (searchNo?: string): Promise<void> =>
  $nRouter.push('/packageManager1/fund/fund-detail/fund-detail-list', { searchNoType: 0, searchNo })

export const openLog = (searchNumber?: string, about: object = {}): Promise<void> =>
  $nRouter.push('/packageManager1/operation-log/index', {
    filterInfo: { searchNumber, searchNumberType: 0, ...about },
  })
