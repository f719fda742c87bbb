import { postJson } from '@/common/api/base'
import type { Code } from '@/common/codes'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import type { Params } from '@/common/tools/utils'
import { beforeOpening } from '@/platform/pages'
import type { Operator } from '@/store/acting'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { useInfoStore } from '@/store/modules/info'
import { currentCustomer } from '@/store/session'

let opening = false

/** Further taps are ignored until the conversation is open. Whoever calls has nothing to catch. */
async function openRoom(
  route: string,
  entityType: Code,
  self: () => Promise<unknown>,
  about?: Params,
): Promise<void> {
  if (opening) return
  opening = true
  const page = $nRouter.getCurrentPage()
  async function findRoom() {
    const entityNo = await self()
    const room = { operateEntityType: entityType, type: 1, ...(about ?? { entityNo }) }
    const { mdata } = await postJson<{ mdata: { chatRoomNo: string } }>('/chat/createChatRoom', room)
    return { chatRoomNo: mdata?.chatRoomNo, entityType, entityNo }
  }
  try {
    const room = await beforeOpening(findRoom())
    if (page !== $nRouter.getCurrentPage()) return
    await $nRouter.push(route, room)
  } catch {
    // The user has been told.
  } finally {
    opening = false
  }
}

/**
 * Opens the customer's conversation with the service of the tenant's app, or with a shop, about goods …:
 * `openChat({ type: 0, sellerShopNo })`.
 */
export function openChat(about?: Params): Promise<void> {
  const service = { type: party.system, entityNo: useInfoStore().appNo }
  const self = async () => (await currentCustomer()).customerNo
  return openRoom('/packageCustomer1/chat/content', party.customer, self, about ?? service)
}

/**
 * Opens a conversation in the console: with the platform's service, as the page that asks, or in another role.
 */
export function openConsoleChat({ operator, role }: Operator, view = role()): Promise<void> {
  return openRoom('/packageManager1/chat/content', view, async () => {
    if (view === party.business || view === party.seller) return operator().operateEntityNo
    const user = useUserInfoStore()
    await user.informationKnown()
    return user.userInfo.number
  })
}
