import { onMounted } from 'vue'
import { $toast } from '@/common/tools/toast'
import type { Params } from '@/common/tools/utils'
import { usePick, usePicker } from '@/composables/pick'
import { useEditor, type Checks } from '@/composables/useEditor'
import { usePage } from '@/platform/usePage'

/** What an organisation registers of itself and of its legal person. */
export interface OrgInfoRegister {
  name?: string
  uniformCreditCode?: string
  businessLicenseImgNo?: string
  businessLicenseImgUrl?: string
  realName?: string
  idNumber?: string
  portraitImgNo?: string
  portraitImgUrl?: string
  nationalEmblemImgNo?: string
  nationalEmblemImgUrl?: string
}

/** A store that people can walk into. */
export interface StoreInfo {
  name?: string
  mobilePhone?: string
  address?: string
  imgNoList?: string[]
  imgUrlList?: string[]
  certificateNo?: string
  certificateUrl?: string
}

/**
 * A record with identity papers travels inside a function: what pages are handed is remembered by the browser, and
 * functions aren't.
 */
export type Sealed<Papers> = () => Papers

function usePapers<Papers extends object>(name: string, route: string, take: (papers: Papers) => unknown) {
  const pick = usePick<Sealed<Papers> | undefined>(name, (sealed) => sealed && take(sealed()))
  return (papers?: Papers | null, query?: Params): Promise<void> =>
    pick(route, query, undefined, { papers: () => papers ?? {} })
}

/** The forms themselves: each gives back the whole record, with what it doesn't show. */
export function usePapersEditor<Papers extends object>(
  empty: Required<Papers>,
  check: (papers: Required<Papers>) => Checks,
) {
  const { page, leave } = usePage()
  const papers = page.kept.papers as Sealed<Papers> | undefined
  const { handBack, isPicking } = usePicker<Sealed<Papers>>()
  /* A reload has lost the record: whoever opened the form has it again, and an empty one would take its place. */
  if (!papers && isPicking())
    onMounted(async () => {
      await leave()
      $toast('证件信息不会留在手机上，请重新填写')
    })

  const editor: ReturnType<typeof useEditor<Required<Papers>>> = useEditor<Required<Papers>>({
    secret: true,
    empty: () => ({ ...empty, ...papers?.() }),
    check,
    save: async () => {},
    saved: '',
    delay: 0,
    leave() {
      const record = { ...editor.draft.value }
      return handBack(() => record)
    },
  })
  return editor
}

/**
 * Opens the form of an organisation's papers: `const editOrganization = useOrganization((record) => …)`, and then `editOrganization(record)`
 */
export const useOrganization = (take: (papers: OrgInfoRegister) => unknown) =>
  usePapers('organization', '/packageManager1/serve-manage/infoRegis', take)

export const useStoreInfo = (take: (papers: StoreInfo) => unknown) =>
  usePapers('shop', '/packageManager1/serve-manage/infoOutlet', take)
