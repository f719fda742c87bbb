/** A ring is a pie with a hole. */
export type ChartType = 'line' | 'area' | 'bar' | 'pie' | 'ring'

export interface Point {
  name: string
  value: number
}

/** Of the slices of a pie, and of the dots in its legend. */
const colours = ['#4c7dff', '#23b899', '#ffb020', '#ff5c7c', '#8b6cf0', '#2fb5e8', '#ff8a4c', '#9aa4b8']
export const colourOf = (index: number): string => colours[index % colours.length]!
