/*
 * Supplies the sort criteria that the bars offer, built from shared entries so that codes and
 * directions agree between blocks and shops.
 */
import { sameCode } from '@/common/codes'
import type { Criterion } from './SortBar.vue'

const overall: Criterion = { code: '0', label: '综合', direction: '0' }
const newest: Criterion = { code: '3', label: '最新', direction: '1' }
const goods: Criterion[] = [
  overall,
  { code: '1', label: '销量', direction: '0' },
  { code: '2', label: '价格', direction: '0', turns: true },
]

/** The criteria of a block's `sortBarType`: "1" for goods, "2" for contents. */
export function sortsOf(sortBarType: unknown): Criterion[] {
  // Types other than 1 and 2 get an empty list.
  if (sameCode(sortBarType, 1)) return [...goods, newest]
  return sameCode(sortBarType, 2) ? [overall, newest] : []
}

/**
 * A copy, so the new label leaves `newest` unchanged.
 */
export const shopSorts: Criterion[] = [...goods, { ...newest, label: '新品' }]
