import { onMounted, ref } from 'vue'
import { $toast } from '@/common/tools/toast'
import { usePick, usePicker } from '@/composables/pick'
import type { Checks } from '@/composables/checks'
import { useForm } from '@/composables/useForm'
import { useKept } from '@/composables/useKept'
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

const GONE = '证件信息不会留在手机上，请重新填写'
const FORMS = '/packageManager1/serve-manage'

function usePapers<Papers extends object>(name: string, route: string, take: (papers: Papers) => unknown) {
  const pick = usePick<Sealed<Papers> | undefined>(name, (sealed) => sealed && take(sealed()))
  return (papers: Papers): Promise<void> => pick(route, undefined, undefined, { papers: () => papers })
}

/** The forms themselves: each gives back the whole record, with what it doesn't show. */
export function usePapersEditor<Papers extends object>(
  empty: Required<Papers>,
  check: (papers: Required<Papers>) => Checks,
) {
  const { page, leave } = usePage()
  const papers = page.kept.papers
  const { handBack, isPicking } = usePicker<Sealed<Papers>>()
  /* A reload has lost the record: whoever opened the form has it again, and an empty one would take its place. */
  if (!papers && isPicking())
    onMounted(async () => {
      await leave()
      $toast(GONE)
    })

  return useForm<Required<Papers>, Papers>({
    secret: true,
    empty: () => ({ ...empty, ...papers?.() }),
    check,
    send: async (record) => ({ ...record }),
    sent: (record) => handBack(() => record),
  })
}

/** The identity papers of a shop or a service provider: a part of a draft that no browser may remember. */
export interface AllPapers {
  organization: OrgInfoRegister
  store: StoreInfo
}
type Name = keyof AllPapers
const names: Record<Name, string> = { organization: '机构信息', store: '门店信息' }

/** As the server sends them with a shop or a service provider. */
export interface WithPapers {
  orgInfoRegister?: OrgInfoRegister
  storeInfo?: StoreInfo
}

export const noPapers = (): AllPapers => ({ organization: {}, store: {} })
export const readPapers = ({ orgInfoRegister, storeInfo }: WithPapers): AllPapers => ({
  organization: orgInfoRegister ?? {},
  store: storeInfo ?? {},
})

/**
 * For an editor with `secret: ['papers']`. What the user has entered is gone after a reload, so they are told, and nothing is
 * saved until it is entered again.
 */
export function useIdentityPapers(draft: () => { papers: AllPapers }) {
  const entered: Name[] = []
  const lost = ref<Name[]>([])
  lost.value = useKept('papers', () => [...lost.value, ...entered]) ?? []
  if (lost.value.length) onMounted(() => $toast(GONE))

  const take = (name: Name) => (record: object) => {
    draft().papers[name] = record
    lost.value = lost.value.filter((one) => one !== name)
    entered.push(name)
  }
  const openOrganization = usePapers('organization', `${FORMS}/infoRegis`, take('organization'))
  const openStore = usePapers('store', `${FORMS}/infoOutlet`, take('store'))

  return {
    editOrganization: () => openOrganization(draft().papers.organization),
    editStore: () => openStore(draft().papers.store),
    /** What a `ZnbRow` says of them: what they go by, or that they are wanted again. */
    rowOf(name: Name) {
      const required = lost.value.includes(name)
      return { required, value: required ? '' : draft().papers[name].name }
    },
    checks: (): Checks => lost.value.map((name) => [true, `请重新填写${names[name]}`]),
  }
}
