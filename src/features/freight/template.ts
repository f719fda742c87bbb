import type { Code } from '@/common/codes'
import type { Stored } from '@/common/tools/draft'
import { isEmpty, newId } from '@/common/tools/utils'
import type { NamedEntity } from '@/common/tools/entityText'
import type { Checks } from '@/composables/checks'
import { readPickup, type Pickup, type SellerAddress } from '@/features/shopping/buying/pickup'

/** What the seller charges for sending goods: for each kind of cost, by region. */
export interface Template {
  number?: string
  name?: string
  defaultFlag?: Code
  ownerEntityType?: Code
  ownerEntityNo?: string
  ownerEntityName?: string
  entityInfo?: { entityNo?: string; entityName?: string; entityType?: string }
  shopNo?: string
  shopName?: string
  refundDistributeMethod?: Code
  refundCostOrder?: Code[]
  selfPickEnableStatus?: Code
  selfPickAddressInfos?: SellerAddress[]
  costTypeConfigInfos?: CostType[]
  /** Names of the regions, by their codes. */
  areaIdNameMap?: Record<string, string>
}

export interface CostType {
  type: Code
  /** 1 on, 2 off; the first two kinds are always on. */
  enableStatus?: Code
  costInfos?: AreaCost[]
}

/** The first of a kind holds everywhere, the others in their regions. */
export interface AreaCost {
  areaScope?: Code[]
  costConfigInfos?: Pricing[]
}

export interface Pricing {
  number?: string
  pricingMethod: Code
  initialCount: Code
  initialAmount: Code
  continuationCount: Code
  continuationAmount: Code
}

export interface Region {
  id: string
  name: string
}

export const costTypes = { 1: '采购', 2: '运输', 3: '配送', 4: '上门', 5: '安装' }
export const refundCosts = { 0: '货款', ...costTypes }
export const refundDistributions = { 0: '按顺序分配', 1: '按比例分配' }
export const pricingMethods = { 0: '按数量', 1: '按重量', 2: '按体积', 3: '按金额' }

/** How each method asks for its fees, and how cards tell them. */
export const methodForms: Record<
  string,
  { title: string; count: string; unit: string; line: [string, string] }
> = {
  0: { title: '按件数', count: '件数', unit: '件内', line: ['件内', '件'] },
  1: { title: '按重量', count: '重量', unit: 'kg内', line: ['kg内', 'kg'] },
  2: { title: '按体积', count: '体积', unit: '立方米内', line: ['立方米内', '立方米内'] },
  3: { title: '按金额', count: '金额', unit: '元内', line: ['金额', '金额'] },
}

/** "1件内8元，每增1件2元", or as much of it as is known. */
export function pricingLine(pricing: Partial<Pricing>): string {
  const [first, more] = methodForms[String(pricing.pricingMethod)]?.line ?? ['', '']
  const { initialCount, initialAmount, continuationCount, continuationAmount } = pricing
  const fee = (count?: Code, unit?: string, amount?: Code) =>
    isEmpty(count) || isEmpty(amount) ? '' : `${count}${unit}${amount}元`
  const rest = fee(continuationCount, more, continuationAmount)
  return [fee(initialCount, first, initialAmount), rest && `每增${rest}`].filter(Boolean).join('，')
}

export const EVERYWHERE = '中国大陆'

export const regionsOf = ({ areaScope }: AreaCost, { areaIdNameMap }: Template): Region[] =>
  (areaScope ?? []).map((id) => ({ id: String(id), name: areaIdNameMap?.[String(id)] ?? String(id) }))

/* ---- the draft of the editor ---- */

export interface AreaDraft {
  /** Tells the entries apart while they move. */
  key: string
  regions: Region[]
  pricing: Pricing[]
}
export interface CostDraft {
  type: string
  enableStatus?: Code
  areas: AreaDraft[]
}
export interface Draft {
  name: string
  defaultFlag: Code
  owner?: NamedEntity
  shop?: NamedEntity
  refundDistributeMethod: Code
  refundCostOrder: string[]
  selfPickEnableStatus: string
  pickups: Pickup[]
  costs: CostDraft[]
}

export const newArea = (key = newId(), regions: Region[] = [], pricing: Pricing[] = []): AreaDraft => ({
  key,
  regions,
  pricing,
})

/** The others are always on. */
export const isSwitched = (type: string): boolean => Number(type) > 2

export const emptyDraft = (defaultFlag = '0'): Draft => ({
  name: '',
  defaultFlag,
  refundDistributeMethod: '0',
  refundCostOrder: Object.keys(refundCosts),
  selfPickEnableStatus: '2',
  pickups: [],
  costs: Object.keys(costTypes).map((type) => ({
    type,
    ...(isSwitched(type) && { enableStatus: type === '3' ? '1' : '2' }),
    areas: [newArea('0')],
  })),
})

/** Kinds of costs that it doesn't tell are as in a new one. */
export function readTemplate(template: Template): Stored<Draft> {
  const saved = new Map((template.costTypeConfigInfos ?? []).map((cost) => [String(cost.type), cost]))
  const known = Object.keys(refundCosts)
  const order = template.refundCostOrder?.map(String).filter((code) => known.includes(code))
  return {
    name: template.name,
    defaultFlag: template.defaultFlag,
    owner: {
      entityNo: template.ownerEntityNo,
      entityName: template.ownerEntityName,
      entityType: template.ownerEntityType,
    },
    shop: { entityNo: template.shopNo, entityName: template.shopName },
    refundDistributeMethod: template.refundDistributeMethod,
    refundCostOrder: order && [...order, ...known.filter((code) => !order.includes(code))],
    selfPickEnableStatus: String(
      template.selfPickEnableStatus ?? (template.selfPickAddressInfos?.length ? 1 : 2),
    ),
    pickups: (template.selfPickAddressInfos ?? []).map(readPickup),
    costs: emptyDraft().costs.map((cost) => {
      const found = saved.get(cost.type)
      if (!found) return cost
      const areas = (found.costInfos ?? []).map((area, index) =>
        newArea(`${index}`, regionsOf(area, template), area.costConfigInfos ?? []),
      )
      return { ...cost, enableStatus: found.enableStatus, areas: areas.length ? areas : cost.areas }
    }),
  }
}

/** What is checked stays as it is; what is new starts at nothing. */
export function withMethods(pricing: Pricing[], methods: string[]): Pricing[] {
  return methods.map(
    (method) =>
      pricing.find(({ pricingMethod }) => String(pricingMethod) === method) ?? {
        pricingMethod: Number(method),
        initialCount: 0,
        initialAmount: 0,
        continuationCount: 0,
        continuationAmount: 0,
      },
  )
}

const isNumber = (value: Code): boolean => /^\d+(\.\d+)?$/.test(String(value))
const amounts = ({ initialCount, initialAmount, continuationCount, continuationAmount }: Pricing): Code[] => [
  initialCount,
  initialAmount,
  continuationCount,
  continuationAmount,
]

/** Each is about a `fieldOf` an area, in one of the kinds. */
export const fieldOf = (type: string, { key }: AreaDraft): string => `${type} ${key}`

export const costChecks = ({ costs }: Draft): Checks => {
  const all = costs.flatMap(({ type, areas }) =>
    areas.map((area, index) => ({ ...area, isSomewhere: index > 0, field: fieldOf(type, area) })),
  )
  const placeless = all.find(({ isSomewhere, regions }) => isSomewhere && !regions.length)
  const odd = all.find(({ pricing }) => !pricing.flatMap(amounts).every(isNumber))
  return [
    [placeless, '请为指定收货区域添加地区', placeless?.field],
    [odd, '请输入正确的数量和费用', odd?.field],
  ]
}

export const savedTemplate = (draft: Draft): object => ({
  name: draft.name,
  defaultFlag: draft.defaultFlag,
  ownerEntityType: draft.owner?.entityType,
  ownerEntityNo: draft.owner?.entityNo,
  shopNo: draft.shop?.entityNo,
  refundDistributeMethod: draft.refundDistributeMethod,
  refundCostOrder: draft.refundCostOrder,
  selfPickEnableStatus: draft.selfPickEnableStatus,
  selfPickAddressNoList: draft.pickups.map(({ addressNo }) => addressNo),
  costTypeConfigInfos: draft.costs.map(({ type, enableStatus, areas }) => ({
    type,
    enableStatus,
    costInfos: areas.map(({ regions, pricing }, index) => ({
      areaScope: index ? regions.map(({ id }) => id) : [],
      costConfigInfos: pricing,
    })),
  })),
})
