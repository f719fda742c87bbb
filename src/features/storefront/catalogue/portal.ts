import { get, type Answer } from '@/common/api/base'
import { sameCode, type Flag } from '@/common/codes'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { useBusy } from '@/composables/useBusy'
import { topPage } from '@/platform/pages'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { goGoodsDetail } from '@/features/jump/skip'

/** An entry of the tenant's catalogue: goods, an article, or a person of the club. */
export interface PortalItem {
  /** "0" goods, "1" article, "2" person. */
  type?: string | number
  number?: string
  mainImageUrl?: string
  title?: string
  subTitle?: string
  /** The card shows no price line. */
  noPrice?: Flag
  hideFlag?: Flag

  allianceType?: string | number
  productNo?: string
  externalProductNo?: string
  originalPrice?: number | string
  discountPrice?: number | string
  couponAmount?: number | string
  /** What the customer would probably get back. */
  incomeAmount?: number | string

  customerNo?: string
  nickName?: string
  avatarUrl?: string
  timeOnline?: string
  isAcceptOrders?: Flag
  dynamicPictureUrlList?: string[]
  afterFewYear?: string
  constellation?: string
  position?: string
  wechatId?: string
  /** In km. */
  distance?: number | string
  [field: string]: unknown
}

export interface Category {
  number: string
  name: string
}

export interface Sort {
  /** A code of `sortsOf`. */
  criterion: string
  direction: string
}

export const firstSort = (): Sort => ({ criterion: '0', direction: '1' })

export type PortalAnswer = Answer<{ ldata: PortalItem[]; mdata: { bindPddPidStatus?: unknown } }>

/** Searches the catalogue; the conditions are the category, the page and whatever else is asked for. */
export async function searchPortal({
  sort = firstSort(),
  ...conditions
}: { sort?: Sort } & Record<string, unknown>): Promise<PortalAnswer> {
  const page = topPage()
  const answer: PortalAnswer = await get('/product/portal/search', {
    keyword: '',
    displayMode: '0',
    sortStrategy: sort.criterion,
    sortType: sort.direction,
    ...conditions,
  })
  const { mdata } = answer
  const isUnbound = mdata && Object.keys(mdata).length && !sameCode(mdata.bindPddPidStatus, 1)
  if (isUnbound && page === topPage()) void askForPddBinding()
  return answer
}

const { run: askOnce } = useBusy()

/** Pinduoduo shows its goods only to customers who are bound to the tenant. */
const askForPddBinding = () =>
  askOnce(async () => {
    const text = '请先完成授权，授权完成再返回APP'
    if (await $toast.ask(text, '首次查看拼多多商品', { confirmText: '去授权' }))
      await useUserInfoStore().goPddAuth()
  })

export function openItem(item: PortalItem): void {
  if (sameCode(item.type, 1))
    void $nRouter.push('/packageCustomer1/article/article-info', { number: item.number })
  else if (sameCode(item.type, 2)) {
    const query = { number: item.customerNo, customerName: item.nickName }
    void $nRouter.push('/packageCustomer1/customer/customer-info', query)
  } else goGoodsDetail(item)
}

export const pictureOf = (item: PortalItem): string | undefined =>
  sameCode(item.type, 2) ? item.avatarUrl : item.mainImageUrl
