import { usePick } from '@/composables/pick'
import { materialTypes, type MaterialFile, type MediaKind } from './material'

export interface MediaWish {
  kind?: MediaKind
  /** At most so many; one is chosen with a tap, several are ticked. */
  count?: number
}

/**
 * Pictures and videos from the material library, for any editor:
 * `const pickMedia = usePickMedia('pictures', (files) => draft.value.pictures.push(...files))`, and then
 * `pickMedia({ kind: 'picture', count: 9 })`. The name tells several choices of one page apart; `about` is handed back
 * with the files.
 */
export function usePickMedia<About = undefined>(
  name: string,
  take: (files: MaterialFile[], about: About) => unknown,
) {
  const pick = usePick<MaterialFile[], About>(`media ${name}`, take)
  return ({ kind = 'picture', count = 1 }: MediaWish = {}, about?: About): Promise<void> =>
    pick('/packageManager1/material-manage/index', { materialType: materialTypes[kind], count }, about)
}
