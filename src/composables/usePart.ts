import { overEmpty, type Stored } from '@/common/tools/draft'
import { deepClone } from '@/common/tools/utils'
import { usePick, usePicker } from './pick'
import type { Checks } from './checks'
import { useForm, type DraftOptions } from './useForm'
import { usePage } from '@/platform/usePage'

declare module '@/platform/pages' {
  interface Kept {
    part?: object
  }
}

/**
 * A part of a draft that has a page of its own: `const editDetails = usePart<Details>('details', (details) => …)`, and
 * then `editDetails('/packageManager1/goods/goods-detail', details)`. Until the user confirms, nothing changes here.
 */
export function usePart<Part extends object, About = undefined>(
  name: string,
  take: (part: Part, about: About) => unknown,
) {
  const pick = usePick<Part, About>(name, take)
  return (route: string, part: Part, query: object = {}, about?: About): Promise<void> =>
    pick(route, { ...query }, about, { part: deepClone(part) })
}

/** The editor on the page of a part of a draft. `load` fetches the part for whoever comes by its address; a new one is `empty`. */
export function usePartEditor<Part extends object>(
  empty: () => Part,
  check: (part: Part) => Checks,
  { load, show }: Pick<DraftOptions<Part>, 'load' | 'show'> = {},
) {
  const { page } = usePage()
  const { handBack } = usePicker<Part>()
  return useForm<Part, Part>({
    empty: () => deepClone(overEmpty(empty(), page.kept.part as Stored<Part>)),
    load: page.kept.part ? undefined : load,
    check,
    show,
    send: async (part) => deepClone(part),
    sent: handBack,
  })
}
