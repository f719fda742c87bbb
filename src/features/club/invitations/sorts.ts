/** By what invitations can be sorted, by several things at once. */
export const criteria = { amountSort: '金额', createTimeSort: '发布时间', startTimeSort: '邀约时间' }
type Criterion = keyof typeof criteria

export interface Sorts extends Record<Criterion, { on: boolean; direction: '0' | '1' }> {
  /** The user wants none of them. */
  none: boolean
}

export const noSorts = (): Sorts => ({
  none: false,
  amountSort: { on: false, direction: '0' },
  createTimeSort: { on: false, direction: '0' },
  startTimeSort: { on: false, direction: '0' },
})

export const criterionNames = Object.keys(criteria) as Criterion[]

/** As the server wants to know it. */
export const sortQuery = (sorts: Sorts): Partial<Record<Criterion, string>> =>
  Object.fromEntries(
    criterionNames.filter((name) => sorts[name].on).map((name) => [name, sorts[name].direction]),
  )
