import type { Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { LinkedLogin } from '@/features/account/login/useLogin'
import type { LoginRequest } from '@/features/account/login/requestLogin'
import type { Offer } from '@/features/club/talent/offer'
import type { PlacedBlock } from '@/features/decoration/pc/grid'
import type { Demand } from '@/features/demands/demand'
import type { RateInfo } from '@/features/demands/terms'
import type { Domain } from '@/features/domains/domain'
import type { SubAccount } from '@/features/funds/accounts/subAccount'
import type { Reasons } from '@/features/funds/batch/batch'
import type { PickedGoods } from '@/features/goods/list/pickGoods'
import type { MaterialFile } from '@/features/media/material'
import type { Sealed } from '@/features/papers/papers'
import type { BasicInfo } from '@/features/shops/application'
import type { Goods } from '@/features/shopping/goods/goods'
import type { Payee } from '@/features/wallet/cashier/methods'
import type { DueOrder } from '@/features/wallet/cashier/dueOrder'
import type { resultTexts } from '@/features/wallet/cashier/paid'
import type { TopUp } from '@/features/wallet/cashier/topUp'
import type { Wish } from '@/features/wallet/cashier/useCashier'
import type { Household } from '@/features/wallet/household'
import type { Source } from '@/features/wallet/withdrawal'

/* What pages are handed beside their address, or keep over a reload: `$nRouter.push(route, query, mode, { payee })`. */
declare module '@/platform/pages' {
  interface Kept {
    account?: Source
    /** What the account is called from which money is moved. */
    accountName?: string
    basicInfo?: Partial<BasicInfo>
    /** The state that the orders of a batch are to have. */
    changedStatus?: string
    chosen?: Domain[]
    /** Which pages the console works on; see `useDecorationMode`. */
    decoration?: { type: number }
    /** Whose service fee is to be paid. */
    demand?: Pick<Demand, 'number' | 'type' | 'entityInfo'>
    /** Of a list of codes. */
    filter?: Record<string, string>
    goods?: Goods
    household?: Household
    library?: { folderNo: string; ticked: MaterialFile[] }
    linked?: LinkedLogin
    login?: LoginRequest
    offers?: Offer[]
    /** To be paid. */
    order?: DueOrder
    papers?: Sealed<object>
    payee?: Payee
    paying?: Wish
    pickedGoods?: PickedGoods
    placed?: PlacedBlock[]
    /** That of the demand for which the terms are meant. */
    price?: Code
    rateInfo?: RateInfo
    reasons?: Partial<Reasons>
    /** How the seller refunds more points than the customer has left. */
    refundMethod?: string
    result?: keyof typeof resultTexts
    shop?: NamedEntity
    subAccount?: SubAccount
    terms?: { type: Code | undefined; terms: RateInfo }
    topUp?: TopUp
  }
}
