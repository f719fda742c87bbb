import { defineStore } from 'pinia'
import { getRecord } from '@/common/api/base'
import { $nRouter } from '@/common/tools/router'
import { field } from '../state'

type Info = Record<string, unknown>

/** A seller's quota of resource packages. */
export interface RightsInfo extends Info {
  camBePurchased?: unknown
  resourceProductPageBlockNo?: string
  productResourcePackageProductNo?: string
  resourcePackageProductNo?: string
}

/** Resource packages. */
export const useSellerStore = defineStore('seller', () => {
  const [endTime, setEndTime] = field('')
  const [rightsInfo, setRightsInfo] = field<RightsInfo>({})

  async function getResourcePackInfo({
    sellerEntityNo,
    backgroundType = '3',
  }: Record<string, string>): Promise<void> {
    const query = { sellerEntityNo, backgroundType }
    const answer = await getRecord<RightsInfo>('/resourcePackage/getResourcePackInfo', query)
    setRightsInfo(answer)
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

  return {
    endTime,
    rightsInfo,
    setEndTime,
    setRightsInfo,
    getResourcePackInfo,
    toRenewGoods,
  }
})
