import { postJson } from '@/common/api/base'
import { sameCode, type Code } from '@/common/codes'
import { $nRouter } from '@/common/tools/router'
import type { Params } from '@/common/tools/utils'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { useInfoStore } from '@/store/selfShop/info'

let opening = false

/** Further taps are ignored until the conversation is open. Whoever calls has nothing to catch. */
async function openRoom(route: string, entityType: Code, entityNo: unknown, about: Params): Promise<void> {
  if (opening) return
  opening = true
  const page = $nRouter.getCurrentPage()
  try {
    const room = { operateEntityType: entityType, type: 1, ...about }
    const { mdata } = await postJson<{ mdata: { chatRoomNo: string } }>('/chat/createChatRoom', room)
    if (page !== $nRouter.getCurrentPage()) return
    await $nRouter.push(route, { chatRoomNo: mdata?.chatRoomNo, entityType, entityNo })
  } catch {
    // The user has been told.
  } finally {
    opening = false
  }
}

/**
 * Opens the customer's conversation with the service of the tenant's app, or with a shop, about goods …:
 * `openChat({ type: 0, sellerShopNo })`. Also known as `createChatRoom`.
 */
export function openChat(about?: Params): Promise<void> {
  const { appNo, userInfoForSeller } = useInfoStore()
  const service = { type: '2', entityNo: appNo }
  return openRoom('/packageCustomer1/chat/content', '7', userInfoForSeller.customerNo, about ?? service)
}

/**
 * The same in the console: with the platform's service, in the role in which the user acts or in another one.
 * Also known as `createChatRoom` of the user.
 */
export function openConsoleChat(view: Code = useUserInfoStore().userView): Promise<void> {
  const { userInfo, businessInfo } = useUserInfoStore()
  const { sellerUserInfo } = useInfoStore()
  const entityNo = sameCode(view, 1)
    ? businessInfo.businessEntityNo
    : sameCode(view, 3)
      ? sellerUserInfo.entityNo
      : userInfo.number
  return openRoom('/packageManager1/chat/content', view, entityNo, { entityNo })
}
