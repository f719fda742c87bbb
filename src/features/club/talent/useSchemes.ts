import { get, postJson } from '@/common/api/base'
import { usePagedList } from '@/composables/usePagedList'
import type { Scheme } from './scheme'
import { useTalent } from './useTalent'

/** The schemes of the talent that the page is about. */
export function useSchemes() {
  const { param, whose } = useTalent()
  const list = usePagedList<Scheme>(
    async () => get('/servicePeriod/list', await whose()),
    {},
    { isLast: () => true },
  )
  /** A new one has no number yet. */
  const save = async (scheme: Partial<Scheme>) =>
    postJson('/servicePeriod/save', { ...scheme, ...(await whose()) })

  return { list, save, param, whose }
}
