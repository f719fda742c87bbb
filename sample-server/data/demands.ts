/*
 * Sample requests for money and what hangs on them: the offers to shops, the borrowers' papers,
 * and those who distribute or audit. Small builders fill in the fields that seldom differ. The
 * arrays are joined by number alone and their state codes agree by hand, so a change to one demand
 * has to be carried to its tasks and its dossier. Tasks read the demands while the module loads,
 * so those must come first.
 */
import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'

/** Money that a customer asks for; the states are codes. */
export interface Demand extends Row {
  customerNo: string
  type: string
  title: string
  content: string
  /** Numbers of materials. */
  imgNoList: string[]
  expectedPrice: string
  phone: string
  /** 1 when a shop has taken it. */
  orderReceiveStatus: number
  /** 0 waits, 1 is handed to shops, 2 is free for any shop. */
  distributeStatus: number
  /** No distributor wants to hand it out. */
  isIgnored?: boolean
  visibleLevel: number
  /** Its dossier: 0 being prepared, 1 to be filled in, 2 handed in, 3 passed, 4 failed. */
  incomingStatus: number
  loanStatus: number
  serviceChargeStatus: number
  createTime: string
  updateTime: string
  /** What its dossier asks for; all, if nothing is said. */
  settings?: { code: string; enable: number }[]
}

/** A demand as one shop gets it, or any that is quick enough. */
export interface Task extends Row {
  demandNo: string
  /** 0 free, 1 offered, 2 taken, 3 to 5 cancelled. */
  status: number
  sellerShopNo?: string
  rateInfo: Record<string, Record<string, unknown>>
  createTime: string
  updateTime: string
}

/** What borrowers say of themselves, by demand. */
export interface Dossier extends Row {
  demandNo: string
  deliveryOrderList: Record<string, unknown>[]
  createTime: string
}

/** A distributor ("0") or an auditor ("1"). */
export interface Handler extends Row {
  type: string
  rank: string
  relatedCustomerNo: string
  relatedServiceProviderNo: string
  handlerShopNoList: string[]
  createTime: string
  updateTime: string
}

/** The states of a new one: only the server changes them. */
export const waiting = {
  orderReceiveStatus: 0,
  distributeStatus: 0,
  visibleLevel: 0,
  incomingStatus: 0,
  loanStatus: 0,
  serviceChargeStatus: 0,
}
/**
 * Spread it first in a demand's states: 980001 starts from these and then sets incomingStatus to
 * 3, which would fall back to 0 if the order were turned round.
 */
const taken = { ...waiting, orderReceiveStatus: 1, distributeStatus: 1 }

/**
 * The states come last and so win over the blanks and the waiting codes. 980006 gives
 * distributeStatus 1 alone, and keeps an empty title, no pictures and 0 for its other states. Each
 * call makes a new imgNoList, so demands that rely on the default don't share one.
 */
const demand = (
  [number, customerNo, type, expectedPrice]: [string, string, string, string],
  days: number,
  states: Partial<Demand> = {},
): Demand => ({
  number,
  customerNo,
  type,
  expectedPrice,
  title: '',
  content: '',
  imgNoList: [],
  phone: '13800000000',
  createTime: daysAgo(days, '09:12'),
  updateTime: daysAgo(days, '15:40'),
  ...waiting,
  ...states,
})

/**
 * Newest first, from 0 to 30 days old. Nothing here sorts them, so a new one has to be put in its
 * place by age.
 */
export const demands: Demand[] = [
  demand(['980007', '300001', '0', '20000'], 0, {
    title: '龙泉青瓷侧把壶，周转三个月',
    content: '哥窑开片，完整无修，有收藏证书。\n可先到店鉴定。',
    imgNoList: ['550304', '550305'],
  }),
  demand(['980006', '300001', '1', '350000'], 2, { distributeStatus: 1 }),
  demand(['980005', '300001', '0', '8000'], 6, {
    ...taken,
    incomingStatus: 1,
    title: '老盖碗一套',
    content: '清末民窑，六件。',
    imgNoList: ['550306'],
  }),
  demand(['980004', '300103', '2', '120000'], 8, { ...taken, incomingStatus: 2, serviceChargeStatus: 1 }),
  demand(['980003', '300106', '0', '15000'], 9, {
    distributeStatus: 2,
    isIgnored: true,
    visibleLevel: 2,
    title: '祖传煮茶铁壶',
    content: '底部有旧补。',
    imgNoList: ['550307'],
  }),
  demand(['980002', '300104', '2', '60000'], 12, { ...taken, serviceChargeStatus: 2 }),
  demand(['980001', '300105', '1', '500000'], 30, {
    ...taken,
    incomingStatus: 3,
    loanStatus: 1,
    serviceChargeStatus: 1,
  }),
]

/** What the platform proposes. */
export const proposedFees = {
  orderReceiptFee: {
    shopToPlatform: '20',
    shopToFacilitator: '10',
    facilitatorToPlatform: '0',
    platformToFacilitator: '0',
  },
  applyForFee: {
    applicantToShopBasic: '100',
    applicantToShopRatio: '0.01',
    shopToFacilitatorBasic: '20',
    shopToFacilitatorRatio: '0.002',
    shopToPlatformBasic: '20',
    shopToPlatformRatio: '0.002',
  },
  serviceFee: { shopToPlatformBasic: '50', shopToPlatformRatio: '0.005' },
  disposalFee: { buyerToShopBasic: '0', buyerToShopRatio: '0.05' },
  breachContractFee: {
    shopToBuyer: '0.0005',
    shopToBuyerRateType: 0,
    shopToFacilitator: '50',
    shopToFacilitatorRateType: 2,
  },
}

const task = (number: string, demandNo: string, status: number, sellerShopNo?: string): Task => {
  // The ! silences the compiler only: a demandNo that isn't in demands makes this destructuring
  // throw while the module loads.
  const { expectedPrice, updateTime } = demands.find((one) => one.number === demandNo)!
  const terms = { amount: expectedPrice, timeLimit: '3', timeLimitType: '1', interestRate: '0.008' }
  // The spread of proposedFees is shallow: the tasks hold the same fee objects as the export, so a
  // change made in place inside one shows in the others. Replace the object instead.
  return {
    number,
    demandNo,
    status,
    sellerShopNo,
    createTime: updateTime,
    updateTime,
    rateInfo: { basicInfoFee: { ...terms, startTime: daysAgo(-3, '09:00') }, ...proposedFees },
  }
}

/**
 * A demand may have several: 980006 is offered to two shops at once, and 980001 is taken by one
 * and cancelled for another. Here each demand with orderReceiveStatus 1 has exactly one task of
 * status 2; 980007, still waiting, has none.
 */
export const demandTasks: Task[] = [
  task('970007', '980006', 1, '200001'),
  task('970006', '980006', 1, '200002'),
  task('970005', '980005', 2, '200001'),
  task('970004', '980004', 2, '200001'),
  task('970003', '980003', 0),
  task('970002', '980002', 2, '200002'),
  task('970001', '980001', 2, '200001'),
  task('970000', '980001', 3, '200003'),
]

const borrower = (name: string, mobilePhone: string) => ({
  masterNo: -1,
  name,
  idCard: '11010519491231002X',
  maritalStatus: '0',
  mobilePhone,
  enterprise: '云起茶事',
  houseCertificateList: [],
  vehicleCertificateList: [],
  marriageCertificateList: [],
  portraitImgNo: '560001',
  portraitImgUrl: picture('id-card.svg'),
  nationalEmblemImgNo: '560002',
  nationalEmblemImgUrl: picture('id-card-back.svg'),
})

/**
 * Only the demands with incomingStatus 2 or 3 have one here; 980005, at 1, has yet to be filled
 * in.
 */
export const dossiers: Dossier[] = [
  {
    number: '960004',
    demandNo: '980004',
    createTime: daysAgo(5, '11:05'),
    deliveryOrderList: [borrower('沈清禾', '15800003316')],
  },
  {
    number: '960001',
    demandNo: '980001',
    createTime: daysAgo(26, '14:31'),
    deliveryOrderList: [borrower('许苗苗', '13700002081')],
  },
]

const handler = (number: string, type: string, rank: string, relatedCustomerNo: string): Handler => ({
  number,
  type,
  rank,
  relatedCustomerNo,
  relatedServiceProviderNo: '940001',
  handlerShopNoList: ['200001', '200002'],
  createTime: daysAgo(90),
  updateTime: daysAgo(14, '16:20'),
})

/**
 * 300102 is here twice, as distributor and as auditor, so a customer number alone doesn't tell
 * which is meant; the type has to be compared too.
 */
export const demandHandlers: Handler[] = [
  handler('950001', '0', '1', '300102'),
  handler('950002', '0', '2', '300111'),
  handler('950003', '1', '', '300102'),
]
