import { existing, get, postJson } from '@/common/api/base'
import { sameCode } from '@/common/codes'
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
  /** A scheme is saved whole: before that, as it is by now. */
  async function latest({ number }: Pick<Scheme, 'number'>): Promise<Scheme> {
    await list.reload()
    return existing(list.rows.find((scheme) => sameCode(scheme.number, number)))
  }
  /** A new one has no number yet. */
  const save = async (scheme: Partial<Scheme>) =>
    postJson('/servicePeriod/save', { ...scheme, ...(await whose()) })

  return { list, latest, save, param, whose }
}
