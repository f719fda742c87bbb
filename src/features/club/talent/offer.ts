import type { Divisions } from '@/features/account/profile/fields'
import { existing, get, getRows } from '@/common/api/base'
import { isOneOf, sameCode, type Code } from '@/common/codes'
import type { OperateEntity } from '@/store/entities'
import type { Label } from '../label'
import { colourOf } from './profile'

/** The terms under which a talent can be booked for something. */
export interface Terms {
  labelNo: Code
  /** In whole hours; no booking is shorter. */
  duration?: Code
  /** Whole yuan an hour. */
  unitPrice?: Code
  servicePeriodNo?: string
  servicePeriodName?: string
}

/** A label with them. */
export type Offer = Label & Omit<Terms, 'labelNo'>

/** What is saved beside the terms. */
interface OrderSettings extends Divisions {
  info?: string
  serviceStatus?: Code
}

interface Category {
  name?: string
  labelList?: Label[]
}

const colours = ['#fde57e', '#5ce5c2', '#95bfff', '#fd9ab0']

/** The labels that there are, and what the talent offers. */
export async function loadOffers(whose: OperateEntity, isManager = false) {
  const { operatedEntityType, operatedEntityNo } = whose
  const [categories, answer] = await Promise.all([
    getRows<Category>('/label/category/getListByLoginApp', {
      includeLabel: true,
      type: 1,
      ...(isManager && { operatedEntityType, operatedEntityNo }),
    }),
    get<{ mdata: OrderSettings; ldata: Terms[] }>('/abilityLabel/detail', whose),
  ])
  const coloured = categories.map(({ labelList = [] }) =>
    labelList.map((label): Offer => ({ ...label, color: colourOf(label.number, colours) })),
  )
  const known = coloured.flat()
  const stored = answer.ldata ?? []
  return {
    settings: existing(answer.mdata),
    categories: categories.map(({ name }) => name ?? ''),
    /** Only the first category is offered; what was chosen from others stays. */
    labels: coloured[0] ?? [],
    offers: stored.flatMap(({ labelNo, ...terms }): Offer[] => {
      const label = known.find(({ number }) => sameCode(number, labelNo))
      return label ? [{ ...label, ...terms }] : []
    }),
    /** Terms of labels that aren't there just now. They are saved as they are. */
    others: stored.filter(
      ({ labelNo }) =>
        !isOneOf(
          labelNo,
          known.map(({ number }) => number),
        ),
    ),
  }
}
