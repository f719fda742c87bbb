/*
 * Supplies the work orders of estates, the categories they are filed under, the fields they have
 * and the staff who handle them. Categories are generated for each estate from one table of names,
 * while orders refer to them by written-out numbers, so the two have to be changed together.
 * `order` gives a fresh, unassigned order, and `handled` lays an executor, an acceptor and both
 * statuses over it.
 */
import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'
import type { ShopCategory } from './catalogue'
import { estates } from './entities'

/** As their managers keep them, beside those of the storefront. */
export const WORK_ORDERS = 'workOrder'

/**
 * The order of groups and names makes the category numbers. Add new ones at the end, or existing
 * orders will point to other categories.
 */
const names: Record<string, string[]> = {
  设施报修: ['水电', '门窗锁具', '公共照明', '电梯'],
  环境卫生: ['保洁', '绿化', '垃圾清运'],
  安全秩序: ['门禁', '车辆停放'],
  投诉建议: [],
}

/** Each estate has one that holds all others, and its own numbers: those of the first begin with 6401. */
export const workOrderCategories: ShopCategory[] = estates.flatMap((estate, index) => {
  // Each estate has a block of 100 numbers: its root at 0, groups at 10, 20 and so on, and their
  // members right after them. The third name of the first group is thus 640113 in the first estate
  // and 640213 in the second. More than nine groups, or nine names in a group, would run into
  // numbers already taken.
  const first = 640100 + index * 100
  const category = (at: number, name: string, parentNo = '', more: object = {}): ShopCategory => ({
    number: String(first + at),
    name,
    parentNo,
    ownerNo: estate.number,
    type: WORK_ORDERS,
    picture: '',
    sort: String(at),
    showFlag: '1',
    selectedType: '0',
    relations: [],
    ...more,
  })
  // A flat list in which parents come before their children. A group without names, like the last
  // one, yields just itself.
  return [
    category(0, '事项', '', { rootFlag: '1' }),
    ...Object.entries(names).flatMap(([group, below], at) => {
      // Only the first group of an estate is marked as default.
      const parent = category((at + 1) * 10, group, String(first), at ? {} : { defaultFlag: '1' })
      return [parent, ...below.map((name, place) => category((at + 1) * 10 + place + 1, name, parent.number))]
    }),
  ]
})

/**
 * The lists are optional, so an annex may have files and no pictures.
 */
interface Annex {
  imageInfo?: { url: string }[]
  videoInfo?: { url: string }[]
  fileInfo?: { name: string; url: string }[]
}

export interface WorkOrder extends Row {
  /** The estate. */
  ownerNo: string
  categoryNo: string
  description: string
  createTime: string
  executeStatus: number
  acceptStatus: number
  demanderCustomerNo: string
  /**
   * Absent until someone is assigned; `handled` sets it together with the acceptor.
   */
  executorCustomerNo?: string
  acceptorCustomerNo?: string
  demandAnnex?: Annex
  executeAnnex?: Annex
  acceptAnnex?: Annex
  /**
   * Lets in fields such as `workType` and `plannedDuration`, which the compiler therefore gives as
   * unknown.
   */
  [field: string]: unknown
}

const RESIDENT = '300001'
const MANAGER = '300102'
const ELECTRICIAN = '300109'
const CLEANER = '300110'

const photo = (name: string) => ({ url: picture(`goods/${name}.svg`) })
/**
 * `more` comes last, so an order may replace the estate, the resident and the contact details as
 * well as add fields.
 */
const order = (
  number: string,
  categoryNo: string,
  description: string,
  days: number,
  more: Partial<WorkOrder> = {},
): WorkOrder => ({
  number,
  categoryNo,
  description,
  ownerNo: '240001',
  createTime: daysAgo(days, '09:12'),
  executeStatus: 0,
  acceptStatus: 0,
  demanderCustomerNo: RESIDENT,
  demanderPhone: '13800000000',
  demanderPosition: '3 幢 2 单元 802 室',
  ...more,
})
const handled = (executorCustomerNo: string, executeStatus: number, acceptStatus: number) => ({
  executorCustomerNo,
  acceptorCustomerNo: MANAGER,
  executeStatus,
  acceptStatus,
})

/**
 * Newest first, with numbers falling as age grows. An order of another estate has to change
 * `ownerNo` and category together, as 650001 does: 640211 lies in the second block of numbers.
 */
export const workOrders: WorkOrder[] = [
  order('650007', '640113', '单元门口的路灯不亮', 0, {
    workType: 2,
    demandDetails: '昨天晚上开始不亮，门口台阶看不清，老人走路不方便。',
    demandAnnex: { imageInfo: [photo('lamp'), photo('lamp-2')] },
  }),
  order('650006', '640121', '地下车库入口有积水', 1, {
    demanderCustomerNo: '300105',
    demanderPhone: '13700002081',
    demanderPosition: 'B1 车库入口',
  }),
  order('650005', '640111', '厨房水龙头滴水', 1, {
    ...handled(MANAGER, 1, 1),
    workType: 2,
    plannedDuration: 1,
    distributionRemark: '住户晚上七点以后在家。',
  }),
  order('650004', '640112', '入户门锁打不开', 2, {
    ...handled(ELECTRICIAN, 4, 1),
    workType: 2,
    plannedDuration: 1,
    actualDuration: 1,
    executeRemark: '锁芯已更换，旧锁芯留给住户。',
  }),
  order('650003', '640122', '楼下桂花树枝挡住窗户', 4, {
    ...handled(CLEANER, 3, 1),
    workType: 3,
    plannedDuration: 2,
  }),
  order('650002', '640113', '二楼走廊的灯一直闪', 9, {
    ...handled(ELECTRICIAN, 4, 4),
    workType: 2,
    plannedDuration: 1,
    actualDuration: 1,
    demandDetails: '从电梯口数第三盏，晚上闪得厉害。',
    demandAnnex: { imageInfo: [photo('lamp')] },
    distributionRemark: '带一只备用灯泡。',
    executeRemark: '灯泡和灯座都已更换。',
    executeAnnex: { imageInfo: [photo('lamp-2'), photo('lamp-3')] },
    acceptRemark: '连续亮了一晚，没有再闪。',
    acceptAnnex: { fileInfo: [{ name: '验收单.svg', url: picture('article/3.svg') }] },
  }),
  order('650001', '640211', '公共走廊插座没有电', 12, { ...handled(ELECTRICIAN, 5, 0), ownerNo: '240002' }),
]

/** How the company that looks after the estates is organised, and the customers that each unit has. */
export interface Unit {
  organizationMemberNo: string
  name: string
  /**
   * Customer numbers. One customer may be in several units: the manager is in both 660001 and
   * 660005, so whoever gathers people over the tree has to expect duplicates.
   */
  people: string[]
  children: Unit[]
}
const unit = (organizationMemberNo: string, name: string, people: string[], children: Unit[] = []): Unit => ({
  organizationMemberNo,
  name,
  people,
  children,
})
/**
 * Both ends are included: some(3, 5) gives 300103, 300104 and 300105.
 */
const some = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => String(300100 + from + index))
/**
 * A list of roots, with one tree in it. Units without children have an empty list, so a walk down
 * needs no check for undefined.
 */
export const units: Unit[] = [
  unit(
    '660001',
    '云栖物业',
    [MANAGER],
    [
      unit('660002', '工程部', [ELECTRICIAN, '300106', '300116']),
      unit('660003', '环境部', [CLEANER, ...some(3, 5), ...some(11, 20)]),
      unit('660004', '客户服务部', [], [unit('660005', '一号服务台', [MANAGER, '300113'])]),
    ],
  ),
]

/** What a category asks for, in the order shown. */
export const workOrderFields = [
  ['demanderPosition', '报修位置', 1],
  ['demanderPhone', '联系电话', 1],
  ['demandDetails', '详细说明', 0],
  ['demandAnnex', '现场情况', 0],
  ['workType', '工种', 4],
  ['distributionRemark', '分配备注', 4],
  ['plannedDuration', '计划工量', 4],
  ['executorCustomerNo', '实施方', 4],
  ['executeStatus', '实施状态', 4],
  ['executeRemark', '实施备注', 4],
  ['executeAnnex', '实施附件', 4],
  ['actualDuration', '实际工量', 4],
  ['acceptorCustomerNo', '验收方', 4],
  ['acceptStatus', '验收状态', 4],
  ['acceptRemark', '验收备注', 4],
  ['acceptAnnex', '验收附件', 4],
].map(([fieldKey, fieldShowName, required], index) => ({
  fieldKey,
  fieldName: fieldShowName,
  fieldShowName,
  required,
  sort: index + 1,
  showFlag: 0,
}))
