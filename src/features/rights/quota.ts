import { defineStore } from 'pinia'
import { getRecord } from '@/common/api/base'
import { isOn, type Flag } from '@/common/codes'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { reported } from '@/platform/reported'
import { useOperator } from '@/store/acting'
import { field } from '@/store/state'

/* What a seller may still do with their resource packages. */

interface RightsInfo {
  shopOrderReachLimit?: Flag
  productQuantityReachLimit?: Flag
  holdQuantityReachLimit?: Flag
  camBePurchased?: Flag
  /** What sells more of them: a page, or else goods. */
  resourceProductPageBlockNo?: string
  productResourcePackageProductNo?: string
  resourcePackageProductNo?: string
}

export const useSellerStore = defineStore('seller', () => {
  const [rightsInfo, setRightsInfo] = field<RightsInfo>({})

  async function getResourcePackInfo({
    sellerEntityNo,
    backgroundType = '3',
  }: Record<string, string>): Promise<void> {
    const query = { sellerEntityNo, backgroundType }
    setRightsInfo(await getRecord<RightsInfo>('/resourcePackage/getResourcePackInfo', query))
  }

  /** Opens what sells more of a resource package. */
  async function toRenewGoods({ type = 'qrcode' }: { type?: string } = {}): Promise<void> {
    const { resourceProductPageBlockNo, productResourcePackageProductNo, resourcePackageProductNo } =
      rightsInfo.value
    if (resourceProductPageBlockNo) {
      void $nRouter.push('/packageCustomer2/shopping/page-block', {
        allianceType: resourceProductPageBlockNo,
      })
    } else {
      const productNo = type === 'product' ? productResourcePackageProductNo : resourcePackageProductNo
      void $nRouter.push('packageCustomer1/goods/pldProductDetail', { productNo })
    }
  }

  const [endTime, setEndTime] = field('')

  return {
    rightsInfo,
    setRightsInfo,
    getResourcePackInfo,
    toRenewGoods,

    /* For others. */
    endTime,
    setEndTime,
  }
})

/** How many orders a seller may still take, and how many goods and QR codes they may have. Only sellers themselves are held to it. */
export function useQuota() {
  const { isRole, asRole } = useOperator()
  return async (sellerEntityNo: string): Promise<void> => {
    const seller = useSellerStore()
    if (!isRole(party.seller)) return seller.setRightsInfo({})
    await seller.getResourcePackInfo({ sellerEntityNo, ...asRole() })
  }
}

const limits = {
  orders: ['shopOrderReachLimit', '当前商品下单数量已达上限，去购买更多资源包'],
  goods: ['productQuantityReachLimit', '当前商品持有数量已达上限，去购买更多资源包'],
  codes: ['holdQuantityReachLimit', '当前二维码持有数量已达上限，去购买更多资源包'],
} as const
type Limited = keyof typeof limits

export const isUsedUp = (of: Limited): boolean => isOn(useSellerStore().rightsInfo[limits[of][0]])

/** Says no, and offers more resource packages, when the seller has used them up. */
export function withinQuota(of: Limited = 'orders'): boolean {
  if (!isUsedUp(of)) return true
  const seller = useSellerStore()

  async function buyMore() {
    if (isOn(seller.rightsInfo.camBePurchased))
      return seller.toRenewGoods({ type: of === 'codes' ? 'qrcode' : 'product' })
    $toast('非当前应用管理后台所有者，暂无权限购买')
    throw reported(new Error('no right to buy'))
  }
  void $toast.ask(limits[of][1], '提示', { confirmText: '去看看', action: buyMore })
  return false
}
