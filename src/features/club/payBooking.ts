import { $nRouter, Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'

/** What is paid, and the orders that follow, are those of the club. */
const MEETING = 1

/** Goes on to the cashier once a talent is booked: `await payBooking(mdata?.data, leave)` */
export async function payBooking(
  needPayOrderNo: string | undefined,
  leave: (open: () => unknown) => Promise<void>,
  about: object = {},
): Promise<void> {
  if (!needPayOrderNo) return $toast('系统生成订单号出错')
  const paying = { showType: 'pay', needPayOrderNo, sceneType: MEETING, ...about }
  await leave(() => $nRouter.push('/packageCustomer1/fund/recharge/index', paying, Mode.redirect))
}
