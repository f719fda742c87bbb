import { $toast } from '@/common/tools/toast'
import { overlay } from '@/platform/overlay'
import type { Reason } from './order'

/**
 * Asks why: `const reason = await chooseReason(reasonGroup.buyerCancels)`; nothing when the user closes the list.
 */
export const chooseReason = async (group: number, chosen?: string): Promise<Reason | undefined> =>
  (await overlay(() => import('./popups/ReasonSelectPopup.vue'))).open(group, chosen)

/** When the emergency contacts are to be called, should the booking not have ended well. Resolves once that is closed. */
export const setAlarm = async (orderNo: string): Promise<void> =>
  (await overlay(() => import('./popups/AlarmDialog.vue'))).open(orderNo)

/** Tells sellers what they will get, before they take the order. */
export const remindOfOrder = (content = ''): Promise<void> =>
  $toast.showModalHelp({ title: '接单提醒', content, confirmText: '确定' })
