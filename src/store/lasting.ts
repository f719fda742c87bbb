import { isLost, isUnanswered, type RequestError } from '@/common/api/base'
import { $nRouter, Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { pageUrl, sending, showAnew, stack, topPage, type Kept, type Page } from '@/platform/pages'

/* Calls that move money, orders or stock: a second one would do it twice. Whoever makes one hears how it ended, wherever
   they are by then. The request client sees to it, pages do nothing. Where a form makes a record, `makes` of `useForm` says
   where to look. */

export interface Place {
  /** As the user knows it. */
  name: string
  route: string
  /** For whom it acts, unless that is as on the page of the sender. */
  acting?: Kept['acting']
}

interface Lasting {
  /** As in "发货成功". */
  name: string
  /** It only begins with this call: its page tells how it ended. */
  goesOn?: boolean
  /**
   * Where to see whether it has happened: another page, or the one from which it was sent (0) or so many below it.
   * Without it, the page finds out by itself.
   */
  look?: Place | number | ((sender: Page) => Place | number)
}

const orders: Place = { name: '我的订单', route: '/packageCustomer2/order-manage/index' }
const bookings: Place = { ...orders, route: `${orders.route}?sceneType=1` }
const flows: Place = { name: '外部资金流水', route: '/packageManager1/fund/fund-flow/index' }
const fund = (name: string, page: string): Place => ({ name, route: `/packageManager1/fund/${page}` })
/** Its list lies below the page that chooses what is done to all. */
const batch = ({ query }: Page) => (query.aim === 'detail' ? 1 : 2)
/** Below the page that chooses the shop. */
const taskList = ({ route }: Page) => Number(route.endsWith('shop-list'))

const calls: Record<string, Lasting> = {
  '/goodsTradeOrder/create': { name: '下单', look: orders },
  '/abilityLabel/placeOrder': { name: '预约', look: bookings },
  '/goodsTradeOrder/pay': { name: '支付', goesOn: true },
  '/goodsTradeOrder/pay/v2': { name: '支付', goesOn: true },
  '/goodsTradeOrder/receipt': { name: '确认收货', look: 0 },
  '/goodsTradeOrder/cancel': { name: '取消订单', look: 0 },
  '/goodsTradeOrder/delivery': { name: '发货', look: 1 },
  '/goodsTradeOrder/split': { name: '拆单', look: 1 },
  '/afterSalesOrder/apply': { name: '售后申请', look: 1 },
  '/afterSalesOrder/audit': { name: '售后审核', look: 1 },
  '/afterSalesOrder/delivery': { name: '退货信息提交', look: 1 },
  '/afterSalesOrder/editRefundConfig': { name: '退款信息提交', look: 1 },
  '/payment/rechargePay': { name: '充值', goesOn: true },
  '/buildingSystem/billing/pay': { name: '缴费' },
  '/payment/applyWithdrawal': { name: '提现申请', look: 1 },
  '/payment/recharge': { name: '充值', look: fund('充值管理', 'recharge-money') },
  '/payment/transfer': { name: '转账', look: fund('转账管理', 'transfer-money') },
  '/payment/collectionAccountToBaseAccountRequest': {
    name: '转出申请',
    look: fund('转账管理', 'transfer-money'),
  },
  '/payment/accountBalanceAdjust': { name: '余额调整', look: 1 },
  '/payment/batchEditWithdrawal': { name: '提现审核', look: batch },
  '/payment/batchEditTransfer': { name: '转账审核', look: batch },
  '/payment/batchEditAccountBalanceRecharge': { name: '充值审核', look: batch },
  '/payment/batchEditAccountBalanceAdjust': { name: '余额调整审核', look: batch },
  '/payment/withdrawResultUpload': { name: '流水上传', look: 1 },
  '/payment/carryOver': { name: '结转', look: 0 },
  '/distribution/settlement': { name: '结算', look: 0 },
  '/systemBackground/batchEditBill': { name: '账单修改', look: batch },
  '/externalPayRecord/insertExternalPayRecord': { name: '流水录入', look: flows },
  '/externalPayRecord/batchUpdateStatus': { name: '流水修改', look: 0 },
  '/accountOrder/alter': { name: '执行记录修改', look: 0 },
  '/demandTask/distribute': { name: '分发', look: 2 },
  '/demandTask/receiveOrder': { name: '接单', look: taskList },
  '/inviteAppointment/placeOrder': { name: '下单', look: bookings },
  '/demand/payServiceFee': { name: '支付', goesOn: true },
  '/businessEntity/addBusinessEntity': { name: '业务添加', look: 0 },
  '/publish/insertOrUpdatePublishEntity': { name: '发布主体保存', look: 0 },
  '/qrCode/insertRelatedContent': { name: '内容绑定', look: 0 },
  '/sellerEntity/insertOrUpdateSellerProduct': { name: '商品保存', look: 1 },
}

function placeOf({ look }: Lasting, sender: Page): Place | undefined {
  const place = typeof look === 'function' ? look(sender) : look
  return typeof place === 'number' ? pageBelow(sender, place) : place
}

function pageBelow(sender: Page, count: number): Place {
  const page = stack[Math.max(stack.indexOf(sender) - count, 0)]!
  return { name: page.title, route: pageUrl(page), acting: page.kept.acting }
}

async function tellLost({ name, route, acting }: Place, sender: Page): Promise<void> {
  $toast.clear() // it says to try again
  const text = `操作可能已经成功。请先查看“${name}”，以免重复提交。`
  const answer = { confirmText: '去查看', cancelText: '我知道了' }
  if (!(await $toast.ask(text, '暂未收到处理结果', answer))) return
  if ($nRouter.currentUrl() === route) showAnew()
  else await $nRouter.push(route, null, Mode.navigate, { acting: acting ?? sender.kept.acting })
}

/** It may have happened although no answer came: says where to look, before it is done a second time. */
export function suspectDone(error: unknown, sender: Page, place = pageBelow(sender, 1)): void {
  if (!isUnanswered(error) || isLost(error)) return
  ;(error as RequestError).lost = true
  void tellLost(place, sender)
}

export async function follow<Content>(path: string, answer: Promise<Content>): Promise<Content> {
  const call = calls[path]
  const sender = topPage()
  if (!call || !sender) return answer
  const place = placeOf(call, sender)
  const hasLeft = () => !stack.includes(sender)
  try {
    const content = await sending(answer)
    if (hasLeft() && !call.goesOn) $toast(`${call.name}成功`)
    return content
  } catch (error) {
    if (place) suspectDone(error, sender, place)
    if (!isUnanswered(error) && hasLeft())
      $toast(`${call.name}失败：${(error as { message?: string }).message || '请查看后重试'}`, 3000)
    throw error
  }
}
