import { Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { payOrder } from '@/features/wallet/cashier/dueOrder'

/** What is paid, and the orders that follow, are those of the club. */
const MEETING = 1

/** Goes on to the cashier once a talent is booked: `await payBooking(mdata?.data, leave)` */
export async function payBooking(
  number: string | undefined,
  leave: (open: () => unknown) => Promise<void>,
): Promise<void> {
  if (!number) return $toast('系统生成订单号出错')
  await leave(() => payOrder({ number, sceneType: MEETING }, Mode.redirect))
}
