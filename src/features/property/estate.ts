/** The types of the entities. */
export const ESTATE = '11'
export const HOUSEHOLD = '12'
