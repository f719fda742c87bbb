import { getRows } from '@/common/api/base'
import { isOneOf, sameCode } from '@/common/codes'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import type { Params } from '@/common/tools/utils'
import { asCustomer, openAs } from '@/store/acting'
import { currentCustomer, currentShop } from '@/store/session'
import { FLEXIBLE } from './page'
import type { PageRow } from './picks'
import type { OperateEntity } from '@/store/entities'

const first = async (path: string, conditions: object) =>
  (await getRows<{ number: string }>(path, conditions))[0]?.number

/** What a page shows that is about a category, a shop, a card or a person: the first, or the manager's own. */
const subjects: Record<string, (acting: OperateEntity) => Promise<Params>> = {
  7: async () => ({ categoryNo: await first('/category/portal/listChildren', { categoryNo: '' }) }),
  24: async () => ({ sellerShopNo: (await currentShop()).number }),
  27: async (acting) => ({
    cardNo: await first('/businessCard/list', { pageNo: 1, pageSize: 1, ...acting }),
  }),
  29: async () => {
    const { customerNo: number, nickname: customerName } = await currentCustomer()
    return { number, customerName }
  },
}

/** Of these, other pages take only the ways to share. */
const POSTERS = [34, 35, 36, 37]

export const hasPreview = ({ type, templateType }: PageRow): boolean =>
  sameCode(templateType, FLEXIBLE) && !isOneOf(type, POSTERS)

/** Opens a configured page as customers see it. */
export async function preview({ number: pageNo, type }: PageRow, acting: OperateEntity): Promise<void> {
  const subject = (await subjects[String(type)]?.(acting)) ?? {}
  if (Object.values(subject).some((value) => !value)) return $toast('还没有可以预览的内容')
  await openAs({ entity: asCustomer(), view: party.user }, () =>
    $nRouter.push('/packageCustomer1/home/user-defined', { pageNo, ...subject }),
  )
}
