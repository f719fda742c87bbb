import { isOn, type Flag } from '@/common/codes'
import { party } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { useOperator } from '@/store/acting'
import { reported } from '@/platform/reported'
import { useSellerStore } from '@/store/modules/seller'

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

/** Says no, and offers more resource packages, when the seller has used them up. */
export function withinQuota(of: keyof typeof limits = 'orders'): boolean {
  const seller = useSellerStore()
  const [limit, text] = limits[of]
  const { [limit]: isReached, camBePurchased } = seller.rightsInfo as Record<string, Flag>
  if (!isOn(isReached)) return true

  async function buyMore() {
    if (isOn(camBePurchased)) return seller.toRenewGoods({ type: of === 'codes' ? 'qrcode' : 'product' })
    $toast('非当前应用管理后台所有者，暂无权限购买')
    throw reported(new Error('no right to buy'))
  }
  void $toast.ask(text, '提示', { confirmText: '去看看', action: buyMore })
  return false
}
