import type { Code } from '@/common/codes'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { openCustomer } from './customer'
import { openUser } from './user'

const pages: Record<string, ((number: string) => Promise<void>) | undefined> = {
  [party.user]: openUser,
  [party.business]: (businessNumber) =>
    $nRouter.push('/packageManager9/business-view/business-detail', { businessNumber }),
  [party.customer]: openCustomer,
  [party.shop]: (shopNo) => $nRouter.push('/packageManager1/shop/shop-detail', { shopNo }),
  [party.app]: (number) => $nRouter.push('/packageManager1/app-manage/detail', { number }),
}

/** Opens all that managers see of a party, whatever its type is; nothing where there is no such page. */
export function wayTo({ entityType, entityNo }: { entityType?: Code; entityNo?: string } = {}):
  (() => Promise<void>) | undefined {
  const open = pages[String(entityType)]
  return open && entityNo ? () => open(entityNo) : undefined
}
