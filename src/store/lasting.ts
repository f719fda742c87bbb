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
   * Where to see whether it has happened: a page to open, or the nearest that is open of those that show it, by the end of their
   * routes. Without it, the page finds out by itself.
   */
  look?: Place | readonly string[]
}

const orders: Place = { name: '我的订单', route: '/packageCustomer2/order-manage/index' }
const bookings: Place = { ...orders, route: `${orders.route}?sceneType=1` }
const flows: Place = { name: '外部资金流水', route: '/packageManager1/fund/fund-flow/index' }
const fund = (name: string, page: string): Place => ({ name, route: `/packageManager1/fund/${page}` })
/** For buyer and seller. */
const order = ['order-manage/order-detail/index', 'order-manage/index']
/** They show a balance. */
const accounts = [
  'account/index',
  'account/base-account',
  'child-account/index',
  'child-account/detail',
  'mine-info/income-account',
  'household/list',
  'shop/shop-detail',
]
const settled = ['handle-move/index', 'order/system-bill']

const calls: Record<string, Lasting> = {
  '/goodsTradeOrder/create': { name: '下单', look: orders },
  '/abilityLabel/placeOrder': { name: '预约', look: bookings },
  '/goodsTradeOrder/pay': { name: '支付', goesOn: true },
  '/goodsTradeOrder/pay/v2': { name: '支付', goesOn: true },
  '/goodsTradeOrder/receipt': { name: '确认收货', look: order },
  '/goodsTradeOrder/cancel': { name: '取消订单', look: order },
  '/goodsTradeOrder/delivery': { name: '发货', look: order },
  '/goodsTradeOrder/split': { name: '拆单', look: order },
  '/afterSalesOrder/apply': { name: '售后申请', look: order },
  '/afterSalesOrder/audit': { name: '售后审核', look: order },
  '/afterSalesOrder/delivery': { name: '退货信息提交', look: order },
  '/afterSalesOrder/editRefundConfig': { name: '退款信息提交', look: order },
  '/payment/rechargePay': { name: '充值', goesOn: true },
  '/buildingSystem/billing/pay': { name: '缴费' },
  '/payment/applyWithdrawal': { name: '提现申请', look: accounts },
  '/payment/recharge': { name: '充值', look: fund('充值管理', 'recharge-money') },
  '/payment/transfer': { name: '转账', look: fund('转账管理', 'transfer-money') },
  '/payment/collectionAccountToBaseAccountRequest': {
    name: '转出申请',
    look: fund('转账管理', 'transfer-money'),
  },
  '/payment/accountBalanceAdjust': { name: '余额调整', look: accounts },
  '/payment/batchEditWithdrawal': { name: '提现审核', look: ['fund/withdraw-manage'] },
  '/payment/batchEditTransfer': { name: '转账审核', look: ['fund/transfer-money'] },
  '/payment/batchEditAccountBalanceRecharge': { name: '充值审核', look: ['fund/recharge-money'] },
  '/payment/batchEditAccountBalanceAdjust': {
    name: '余额调整审核',
    look: ['fund/add-money', 'fund/decrease-money'],
  },
  '/payment/withdrawResultUpload': { name: '流水上传', look: ['fund/withdraw-manage'] },
  '/payment/carryOver': { name: '结转', look: settled },
  '/distribution/settlement': { name: '结算', look: settled },
  '/systemBackground/batchEditBill': { name: '账单修改', look: ['order/user-bill'] },
  '/externalPayRecord/insertExternalPayRecord': { name: '流水录入', look: flows },
  '/externalPayRecord/batchUpdateStatus': { name: '流水修改', look: ['fund-flow/fund-flow-detail'] },
  '/accountOrder/alter': { name: '执行记录修改', look: ['fund-bill/fund-bill-detail'] },
  '/demandTask/distribute': { name: '分发', look: ['demand/list/need-list'] },
  '/demandTask/receiveOrder': { name: '接单', look: ['demand/list/task-list'] },
  '/inviteAppointment/placeOrder': { name: '下单', look: bookings },
  '/demand/payServiceFee': { name: '支付', goesOn: true },
  '/businessEntity/addBusinessEntity': { name: '业务添加', look: ['business-view/index'] },
  '/publish/insertOrUpdatePublishEntity': { name: '发布主体保存', look: ['share-publish/subject'] },
  '/qrCode/insertRelatedContent': { name: '内容绑定', look: ['qrcode/bind-qrcode'] },
  '/sellerEntity/insertOrUpdateSellerProduct': {
    name: '商品保存',
    look: ['goods/index', 'demand/list/task-list'],
  },
}

const placeOf = (page: Page): Place => ({ name: page.title, route: pageUrl(page), acting: page.kept.acting })

function placeToLook({ look }: Lasting, sender: Page): Place | undefined {
  if (!Array.isArray(look)) return look as Place | undefined
  const shows = ({ route }: Page) => look.some((end: string) => route.endsWith(`/${end}`))
  return placeOf([...stack.slice(0, stack.indexOf(sender) + 1)].reverse().find(shows) ?? sender)
}

async function tellLost({ name, route, acting }: Place, sender: Page): Promise<void> {
  $toast.clear() // it says to try again
  const isHere = $nRouter.currentUrl() === route
  if (isHere) showAnew()
  const text = `操作可能已经成功。请先${isHere ? '核对' : `查看“${name}”`}，以免重复提交。`
  const answers = isHere
    ? { confirmText: '我知道了', showCancel: false }
    : { confirmText: '去查看', cancelText: '我知道了' }
  if ((await $toast.ask(text, '暂未收到处理结果', answers)) && !isHere)
    await $nRouter.push(route, null, Mode.navigate, { acting: acting ?? sender.kept.acting })
}

function suspectDone(error: unknown, sender: Page, place: Place): void {
  if (!isUnanswered(error) || isLost(error)) return
  ;(error as RequestError).lost = true
  void tellLost(place, sender)
}

/**
 * For what may have happened although no answer came: says where to look, before it is done a second time. That is the page
 * below, unless `place` says otherwise: `post(…).catch(lookFirst(page))`
 */
export function lookFirst(sender: Page, place = placeOf(stack[stack.indexOf(sender) - 1] ?? sender)) {
  return (error: unknown): never => {
    suspectDone(error, sender, place)
    throw error
  }
}

export async function follow<Content>(path: string, answer: Promise<Content>): Promise<Content> {
  const call = calls[path]
  const sender = topPage()
  if (!call || !sender) return answer
  const place = placeToLook(call, sender)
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
