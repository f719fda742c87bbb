import { Collection } from './collection'
import type { Category } from './data/catalogue'
import { salePlans, type SalePlan } from './data/plans'
import type { Entities } from './entities'
import type { Good } from './goods'
import { now } from './time'

/** Plans for commissions, and for what cards get and save by purchases. */
export class SalePlans extends Collection<SalePlan> {
  constructor(
    private readonly entities: Entities,
    private readonly categories: Collection<Category>,
  ) {
    super('计划', salePlans, entities)
  }

  /** 0 not yet, 1 now, 2 no longer. */
  runningStatus = ({ startTime, endTime }: SalePlan): 0 | 1 | 2 =>
    startTime && startTime > now() ? 0 : endTime && endTime < now() ? 2 : 1

  /** What part of its price a good brings others than its seller: of the plans for it, the first in their order decides. */
  commissionOf = ({ number, category, ownerNo }: Good): string => {
    const sellers = ['6', '8', '3'].map((type) => this.entities.above(ownerNo, type)?.number)
    const [plan] = this.rows
      .filter(
        (one) =>
          one.type === '3' &&
          one.status === '1' &&
          one.deleteFlag === '0' &&
          this.runningStatus(one) === 1 &&
          sellers.includes(one.ownerNo) &&
          one.relations.some(
            ({ relatedType, relatedNo }) =>
              relatedType === '2' ||
              (relatedType === '1' && relatedNo === number) ||
              (relatedType === '0' && this.categories.isIn(category, relatedNo)),
          ),
      )
      .sort((one, other) => Number(one.priority) - Number(other.priority))
    return plan?.serviceFeeRatioConfig?.['0'] ?? '0'
  }
}
