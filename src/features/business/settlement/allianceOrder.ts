import dayjs from 'dayjs'
import { buyGoods, shareGoods } from '@/components/znb-buy-and-share/buying'
import type { AllianceGoods } from '@/actions/allianceBuying'
import { getRecord } from '@/common/api/base'
import { isOn, labelOf, type Code, type CodeRow, type Flag } from '@/common/codes'
import { allianceTypeInfo } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import type { SearchKind } from '@/components/znb-filter/fields'
import { topPage } from '@/platform/pages'

/** An order on an outside platform, and the commission that it brings. */
export interface AllianceOrder {
  noStr: string
  /** The platform's number, and what it is called there. */
  tradeId?: string
  orderIdPrefix?: string
  selfPurchase?: Flag
  /** Of the commission. */
  status?: Code
  statusStr?: string
  allianceType?: Code
  itemId?: string
  picUrl?: string
  title?: string
  payFeeStr?: string
  tradeTime?: string
  payTime?: string
  productOrderStatus?: string
  refundStatusStr?: string
  /** Who has ordered. */
  belongsUserNo?: string
  belongsUser?: string
  inviteCode?: string
  /** Who has invited them. */
  inviteUserNo?: string
  inviteUser?: string
  beInviteCode?: string
  bizInviteCode?: string
  businessEntityName?: string
  statusAndPredictFee?: string
  actualIncome?: string
  userPredictFee?: string
  userActualIncome?: string
  bizPredictFee?: string
  bizActualIncome?: string
  showPurchaseCollectingFlag?: Flag
  showShareToMakeMoneyFlag?: Flag
}

export const orderScopes: CodeRow[] = [
  { value: '0', label: '全部订单' },
  { value: '1', label: '自购/自推订单' },
  { value: '2', label: '团队订单' },
]

export const commissionStates: CodeRow[] = [
  { value: '3', label: '全部' },
  { value: '2', label: '已失效' },
  { value: '0', label: '待结算' },
  { value: '1', label: '已结算' },
]

export const filterPlatforms: CodeRow[] = ['10000', '0', '2', '3', '5'].map((value) => ({
  value,
  label: labelOf(allianceTypeInfo, value),
}))

export const searchKinds: SearchKind[] = [
  { value: '0', label: '订单号' },
  { value: '1', label: '用户邀请码(自购)', placeholder: '请输入用户邀请码' },
  { value: '2', label: '业务方邀请码' },
  { value: '3', label: '用户邀请码(自购&团队)', placeholder: '请输入用户邀请码' },
]

/** From the first to the last second of a month: "2024-02". */
export function rangeOf(month = ''): { startTimeStr: string; endTimeStr: string } {
  const first = dayjs(`${month.split('-').slice(0, 2).join('-')}-01`)
  if (!month || !first.isValid()) return { startTimeStr: '', endTimeStr: '' }
  const text = (time: dayjs.Dayjs) => time.format('YYYY-MM-DD HH:mm:ss')
  return { startTimeStr: text(first), endTimeStr: text(first.endOf('month')) }
}

/** Estimated and actual income, as the bill tells them from which the orders were opened. */
export function incomesOf(order: AllianceOrder, billType?: Code): string[] {
  const [estimated, actual] =
    String(billType) === '0'
      ? [order.bizPredictFee, order.bizActualIncome]
      : String(billType) === '3'
        ? [order.userPredictFee, order.userActualIncome]
        : [order.statusAndPredictFee || '预估收入：0.00', order.actualIncome]
  return [estimated, actual].filter((text): text is string => !!text)
}

/* ---- the goods ---- */

const openDetail = ({ allianceType, itemId }: AllianceOrder, invalidProductFlag?: Flag): Promise<void> =>
  $nRouter.push('/packageCustomer2/shopping/goods-detail', { allianceType, itemId, invalidProductFlag })

/** As they are on sale now; the flag says that they no longer are. Nothing, if the user has gone elsewhere meanwhile. */
async function getGoods({ allianceType, itemId }: AllianceOrder) {
  const page = topPage()
  const path = '/product/getAllProductDetail'
  const goods = await getRecord<AllianceGoods & { invalidProductFlag?: Flag }>(path, { allianceType, itemId })
  return page === topPage() ? goods : undefined
}

export async function openOrderedGoods(order: AllianceOrder): Promise<void> {
  if (!order.itemId) return $toast('当前商品不支持查看详情')
  const goods = await getGoods(order)
  if (goods) await openDetail(order, isOn(goods.invalidProductFlag) ? goods.invalidProductFlag : undefined)
}

/** Buys or shares the goods once more. Those of take-out platforms have no record of their own. */
async function withGoods(
  order: AllianceOrder,
  use: (goods: AllianceGoods) => Promise<unknown>,
): Promise<void> {
  if (!['0', '1', '2', '3'].includes(String(order.allianceType))) {
    const { allianceType, itemId, title, picUrl: pictUrl } = order
    await use({ allianceType, itemId, title, pictUrl })
    return
  }
  const goods = await getGoods(order)
  if (!goods) return
  if (isOn(goods.invalidProductFlag)) await openDetail(order, goods.invalidProductFlag)
  else await use(goods)
}

export const buyAgain = (order: AllianceOrder): Promise<void> => withGoods(order, (goods) => buyGoods(goods))
export const shareAgain = (order: AllianceOrder): Promise<void> =>
  withGoods(order, (goods) => shareGoods(goods))
