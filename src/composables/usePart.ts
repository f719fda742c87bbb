import { usePick, usePicker } from './pick'
import { useForm, type Checks } from './useForm'
import { usePage } from '@/platform/usePage'

const copy = <Part>(part: Part): Part => JSON.parse(JSON.stringify(part)) as Part

/**
 * A part of a draft that has a page of its own: `const editDetails = usePart<Details>('details', (details) => …)`, and
 * then `editDetails('/packageManager1/goods/goods-detail', details)`. Until the user confirms, nothing changes here.
 * Also known as the stores `autoReply` and `earnings`.
 */
export function usePart<Part extends object, About = undefined>(
  name: string,
  take: (part: Part, about: About) => unknown,
) {
  const pick = usePick<Part, About>(name, take)
  return (route: string, part: Part, query: object = {}, about?: About): Promise<void> =>
    pick(route, { ...query }, about, { part: copy(part) })
}

/** That page. `load` fetches the part for whoever comes by its address. */
export function usePartEditor<Part extends object>(
  empty: () => Part,
  check: (part: Part) => Checks,
  load?: () => Promise<Part>,
) {
  const { page } = usePage()
  const { handBack } = usePicker<Part>()
  return useForm<Part, Part>({
    empty: () => copy((page.kept.part as Part | undefined) ?? empty()),
    load: page.kept.part ? undefined : load,
    check,
    send: async (part) => copy(part),
    sent: handBack,
  })
}
