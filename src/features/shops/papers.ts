import type { Params } from '@/common/tools/utils'
import { usePick } from '@/composables/pick'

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
 * functions aren't. After a reload the form begins empty.
 */
export type Sealed<Papers> = () => Papers

function usePapers<Papers extends object>(name: string, route: string, take: (papers: Papers) => unknown) {
  const pick = usePick<Sealed<Papers> | undefined>(name, (sealed) => sealed && take(sealed()))
  return (papers?: Papers | null, query?: Params): Promise<void> =>
    pick(route, query, undefined, { papers: () => papers ?? {} })
}

/**
 * The forms read `usePage().page.kept.papers`, and give back the same: `handBack(() => draft)`.
 * `const editOrganization = useOrganization((record) => …)`, and then `editOrganization(record)`
 */
export const useOrganization = (take: (papers: OrgInfoRegister) => unknown) =>
  usePapers('organization', '/packageManager1/serve-manage/infoRegis', take)

export const useStoreInfo = (take: (papers: StoreInfo) => unknown) =>
  usePapers('shop', '/packageManager1/serve-manage/infoOutlet', take)
