import { SampleApi } from './api'
import { createRecords, type Records } from './records'

/** The shared records of one server. */
export type Sample = Records

/** What one file of `features/` brings along. */
export interface SampleFeature {
  serve: (api: SampleApi, sample: Sample) => void
  /** Pages that need a query to show anything: an example of one, by route. */
  examples?: Record<string, Record<string, string>>
}

const features = Object.values(
  import.meta.glob<{ default: SampleFeature }>('./features/*.ts', { eager: true }),
).map((file) => file.default)

/** A fresh server with its own data: what is saved in one is not seen in another. */
export function createSampleServer(sample: Sample = createRecords()): SampleApi['app'] {
  const api = new SampleApi(sample.entities.admit)
  for (const feature of features) feature.serve(api, sample)
  api.refuseTheRest()
  return api.app
}

export const examples: Record<string, Record<string, string>> = Object.assign(
  {},
  ...features.map((feature) => feature.examples),
)
