import { sameCode, type Code } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import { $nRouter } from '@/common/tools/router'
import type { Params } from '@/common/tools/utils'
import type { FilterField } from '@/components/znb-filter/fields'
import type { Operator } from '@/store/acting'
import { usePick } from '@/composables/pick'

/** A customer of whoever the console works for. */
export interface Customer {
  number: string
  name?: string
  avatarUrl?: string
  mobilePhone?: string
  /** The user of the platform who this customer is. */
  relatedUserInviteCode?: string
  relatedUserName?: string
  createTime?: string
  /** Whose customer they are. */
  entityInfo?: NamedEntity
}

/** What only the details of a customer tell. */
export interface CustomerDetail extends Customer {
  fundAccount?: string | number
  pointAccountAmount?: string | number
  consumerCardAccountAmount?: string | number
  labelList?: string[]
  invitor?: NamedEntity
  /** The sales team that looks after them. */
  belongUnit?: { levelName?: string; admin?: NamedEntity | null } | null
  infoCollectAuditStatus?: Code
  serviceStatus?: Code
}

/** All that managers see of a customer; `about` tells whose customer they are. */
export const openCustomer = (number?: Code, about: Params = {}): Promise<void> =>
  $nRouter.push('/packageManager1/customer-manage/customer-detail', { number, ...about })

/* ---- as talents ---- */

export const auditStatusInfo = { 1: '待提交', 2: '已提交待审核', 3: '审核已过', 4: '审核未过' }
export const serviceStatusInfo = { 0: '停服', 1: '空闲', 2: '繁忙' }

/* ---- the filter of their list ---- */

export const noCustomerFilter = () => ({
  searchType: '2',
  searchContent: '',
  startDate: '',
  endDate: '',
  infoCollectAuditStatus: '',
  serviceStatus: '',
  owner: {} as NamedEntity,
})
export type CustomerFilter = ReturnType<typeof noCustomerFilter>

const all = { value: '', label: '全部' }
const chips = (table: Record<Code, string>, ...codes: number[]) => [
  all,
  ...codes.map((code) => ({ value: String(code), label: table[code]! })),
]

export function customerFields({ isRole }: Operator): FilterField<CustomerFilter>[] {
  const isSystem = isRole(party.system)
  const owners = [
    { value: '1', label: '归属主体编号' },
    { value: '3', label: '归属主体邀请码' },
  ]
  const kinds = [
    { value: '2', label: '用户邀请码' },
    ...(isSystem ? owners : []),
    { value: '0', label: '客户编号' },
  ]
  return [
    { type: 'search', name: 'searchContent', kindName: 'searchType', kinds },
    { type: 'range', name: 'startDate', endName: 'endDate', label: '创建时间' },
    {
      type: 'choice',
      name: 'infoCollectAuditStatus',
      label: '达人审核状态',
      options: chips(auditStatusInfo, 1, 2, 3, 4),
    },
    { type: 'choice', name: 'serviceStatus', label: '达人服务状态', options: chips(serviceStatusInfo, 1, 2) },
    ...(isSystem ? [{ type: 'slot', name: 'owner', label: '商家' } as const] : []),
  ]
}

export const customerConditions = (filter: CustomerFilter) => ({
  searchType: filter.searchContent && filter.searchType,
  searchContent: filter.searchContent,
  startTime: filter.startDate && `${filter.startDate} 00:00:00`,
  endTime: filter.endDate && `${filter.endDate} 23:59:59`,
  infoCollectAuditStatus: filter.infoCollectAuditStatus,
  serviceStatus: filter.serviceStatus,
  entityType: filter.owner.entityType ?? '',
  entityNo: filter.owner.entityNo ?? '',
})

/* ---- choosing them ---- */

/**
 * Several customers, chosen from the list: `const pickCustomers = usePickCustomers('readers', (customers) => …)`, and
 * then `pickCustomers()`. It shows those of whoever the user acts for; others with `openAs({ entity }, pickCustomers)`.
 */
export function usePickCustomers<About = undefined>(
  name: string,
  take: (customers: Customer[], about: About) => unknown,
) {
  const pick = usePick<Customer[], About>(`customers ${name}`, take)
  return (query?: Params, about?: About): Promise<void> =>
    pick('/packageManager1/customer-manage/index', { showType: 'select', many: true, ...query }, about)
}

/** As the records that customers look after name them. */
export interface AdminCustomer {
  adminCustomerNo: string
  adminCustomerInviteCode: string
  adminCustomerName: string
}

/** One customer: `usePickCustomer('owner', ({ adminCustomerNo, adminCustomerName }) => …)` */
export function usePickCustomer<About = undefined>(
  name: string,
  take: (customer: AdminCustomer, about: About) => unknown,
) {
  const pick = usePickCustomers<About>(name, ([customer], about) => {
    const { number, relatedUserInviteCode = '', relatedUserName } = customer!
    const adminCustomerName = relatedUserName || customer!.name || ''
    return take(
      { adminCustomerNo: number, adminCustomerInviteCode: relatedUserInviteCode, adminCustomerName },
      about,
    )
  })
  return (query?: Params, about?: About): Promise<void> => pick({ ...query, many: '' }, about)
}

/** Ticks a customer, or takes the tick away; of one choice, the last tick counts. */
export function toggled(ticked: Customer[], customer: Customer, many: boolean): Customer[] {
  if (!many) return [customer]
  const others = ticked.filter(({ number }) => !sameCode(number, customer.number))
  return others.length < ticked.length ? others : [...ticked, customer]
}
