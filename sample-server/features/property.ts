/*
 * Serves estates and their owners, the households in them, bills for fees, and the use of energy.
 * What has been paid or refunded is not read from a bill but summed from the fee records each
 * time. Paying therefore moves money between two accounts and adds a record, and the next look at
 * the bill shows its new state. Energy use is computed from the date and the setting, so asking
 * again gives the same figures.
 */
import dayjs from 'dayjs'
import type { SampleFeature } from '..'
import { operator, page, Refusal, type Call } from '../api'
import { isWithin } from '../collection'
import {
  billingSettings,
  feeBills,
  feeKinds,
  feeRecords,
  type FeeBill,
  type FeeRecord,
} from '../data/property'
import type { Estate } from '../data/entities'
import { amountOf, money, round } from '../ledger'

/**
 * FEES and PAID share a value but not a meaning: FEES picks an account in the ledger, while PAID
 * and REFUNDED are types of fee records. Don't use one for the other.
 */
const FEES = '8'
const PAID = '8'
const REFUNDED = '9'
const ELECTRICITY = '4'
const named = (names: string[]) => names.map((entityName) => ({ entityName }))

/** Of a day, the same whenever it is asked for: more in summer and at the weekend. */
function usageOn(date: string, billingType: string, settingNo: string): number {
  const day = dayjs(date)
  // Months count from 0, so July gives 1 and January 1 - 6 * 0.06 = 0.64. The remainder by 6 is 0
  // on Sunday (0) and Saturday (6) alone, which adds 0.25.
  const season = 1 + Math.abs(day.month() - 6) * -0.06 + (day.day() % 6 ? 0 : 0.25)
  // A fixed scatter from 0 to 16/17 in place of a random number. For 1 July and setting 1 it is
  // (37 + 66 + 1) % 17 = 2, so 2/17; on a weekday that makes 6 * (1 + 2/17) = 6.71 of electricity.
  // The setting number must be numeric, or the result is NaN.
  const chance = ((day.date() * 37 + day.month() * 11 + Number(settingNo)) % 17) / 17
  return Math.round((billingType === ELECTRICITY ? 6 : 0.3) * (season + chance) * 100) / 100
}

/** Estates as their managers see them, and what residents pay and use there. */
export default {
  serve(api, { owned, estates, households, entities, ledger }) {
    /* ---- for which estate the app works ---- */

    api.post('/entity/getEnableEntityList', ['entityType', 'pageNo'], (call) => ({
      ldata: page(
        call,
        (entities.parties[call.text('entityType')]?.rows ?? []).filter(({ deleted }) => !deleted),
      ).map(({ number, name }) => ({ number, name })),
    }))
    api.post('/entity/getViewEntity', ['entityType', 'number'], ({ text }) => {
      // Looks for an entity of the given type above the number sent. Where there is none the field
      // is undefined and drops out of the JSON.
      const above = (type: string) => entities.above(text('number'), type)?.number
      return {
        mdata: {
          selectRealEstateNo: above('11'),
          selectShopNo: above('6'),
          selectAppNo: above('8'),
          entityNo: above('3'),
        },
      }
    })

    /* ---- for managers ---- */

    const ownersOf = ({ number }: Estate) => {
      // The answer is a list, but holds one seller at most, and is empty for an estate without
      // one.
      const seller = entities.above(number, '3')
      return seller
        ? [
            {
              entityNo: seller.number,
              entityType: seller.type,
              entityName: seller.name,
              entityInviteCode: seller.inviteCode,
            },
          ]
        : []
    }
    const managed = (estate: Estate) => ({
      ...estate,
      entityList: ownersOf(estate),
      clientList: [{ type: '0', url: 'https://estate.shanwai.example', relatedNo: '-1' }],
    })
    api.post('/buildingSystem/realEstate/list', [...operator, 'queryOwnerEntityNo', 'pageNo'], (call) => {
      // Found once per call, then held against the owner of each estate.
      const owners = entities.of(call)
      return estates.list({ where: ({ ownerNo = '' }) => owners.includes(ownerNo), show: managed })(call)
    })
    api.post('/buildingSystem/realEstate/detail', ['number', ...operator], (call) => {
      const estate = estates.own(call)
      const sellerEntityNo = entities.above(estate.number, '3')?.number
      return {
        mdata: { buildingSystemRealEstate: { ...managed(estate), sellerEntityNo, chatEntityType: '3' } },
      }
    })
    // The cast goes through unknown because TypeScript won't turn texts into objects directly. It
    // changes nothing at run time: the answer holds plain texts.
    api.get('/appRenovationTarget/realEstateManageTarget', ['realEstateNo'], () => ({
      ldata: ['234'] as unknown as object[],
    }))

    /* ---- households ---- */

    api.get('/buildingSystem/resident/getInfoByCustomer', ['customerNo'], ({ text }) => ({
      ldata: households.rows
        .filter(
          ({ customerNo, ownerNo }) =>
            customerNo === text('customerNo') && (!text('realEstateNo') || ownerNo === text('realEstateNo')),
        )
        .map(({ owned, rented, ownerNo = '', ...household }) => {
          // The balance is that of the household's fee account, not of its ordinary one. Within
          // this callback, owned is a field of the household and hides the function of that name
          // from serve.
          const { number, amount } = ledger.of(household.number, FEES)
          return {
            ...household,
            accountBalanceNo: number,
            accountBalanceAmount: money(amount),
            propertyTenantList: named(owned),
            residentsList: named(rented),
            residentName: estates.find(ownerNo)?.name,
          }
        }),
    }))
    // The number may be an entity's own or its customer number, so several entities can come back.
    api.get('/buildingSystem/resident/getEntityInfo', ['queryOwnerEntityNo'], ({ text }) => ({
      ldata: entities.all
        .filter(
          ({ number, customerNo }) =>
            number === text('queryOwnerEntityNo') || customerNo === text('queryOwnerEntityNo'),
        )
        .map(({ number, name, type }) => ({ entityNo: number, entityName: name, entityType: type })),
    }))

    /* ---- bills ---- */

    const bills = owned('账单', feeBills)
    /** Residents see what is of the estate that they have chosen. */
    const isHere = (householdNo: string | undefined, { text }: Call) =>
      ['', households.find(householdNo ?? '')?.ownerNo].includes(text('_selectRealEstateNo'))
    const records = owned('费用记录', feeRecords)

    // Sums the records of one type for a bill, rounding after each addition; without records the
    // sum is 0.
    const sumOf = (ofType: string, { number }: FeeBill) =>
      records.rows
        .filter(({ billingNo, type }) => billingNo === number && type === ofType)
        .reduce((sum, { amount }) => round(sum + amount), 0)
    // Full payment is tested first, so a bill over 0 counts as paid at once. With 120 payable, 0
    // paid gives state 1, 50 gives 2 and 120 gives 3.
    const stateOf = (payable: number, paid: number): [code: string, name: string] =>
      paid >= payable ? ['3', '已付清'] : paid ? ['2', '部分支付'] : ['1', '待支付']
    // A device is written as type and name with one space between: '电表 A1' gives the type 电表 and
    // the name A1. Keep spaces out of the name, since what follows a second one is dropped.
    const sourcesOf = ({ source, device }: FeeBill) => {
      const [typeName, name] = device?.split(' ') ?? []
      return {
        billingSourceList: named([source]),
        deviceInfoList: name ? [{ typeName, name }] : undefined,
      }
    }
    // Refunds are told beside the rest but change neither state nor obligation: with 120 payable,
    // 120 paid and 20 refunded, 0 is still owed.
    const billRecord = (bill: FeeBill) => {
      const { number, billingType, payable, beginTime, endTime, remark, ownerNo = '' } = bill
      const paid = sumOf(PAID, bill)
      const [paymentStatus, paymentStatusName] = stateOf(payable, paid)
      return {
        number,
        billingType,
        beginTime,
        endTime,
        remark,
        paymentStatus,
        paymentStatusName,
        ...sourcesOf(bill),
        billTypeName: feeKinds[billingType],
        accountsPayable: money(payable),
        obligation: money(payable - paid),
        paid: money(paid),
        refund: money(sumOf(REFUNDED, bill)),
        ownerEntityName: households.find(ownerNo)?.name,
        accountBalanceNo: ledger.of(ownerNo, FEES).number,
      }
    }
    // Times arrive as milliseconds in a text, hence Number. An empty one must stay empty, as
    // Number('') is 0 and would become a day around the start of 1970.
    const dayOf = (time: string) => (time ? dayjs(Number(time)).format('YYYY-MM-DD') : '')
    api.post(
      '/buildingSystem/billing/listByCustomer',
      ['queryOwnerEntityNo', 'queryOwnerEntityType', 'pageNo'],
      bills.list({
        same: ['billingType'],
        contains: ['number'],
        // The number sent may be the household's or the customer's. With no estate chosen, isHere
        // lets bills of any estate through.
        where: ({ ownerNo, customerNo, beginTime }, call) =>
          [ownerNo, customerNo].includes(call.text('queryOwnerEntityNo')) &&
          isHere(ownerNo, call) &&
          isWithin(beginTime, dayOf(call.text('startTime')), dayOf(call.text('endTime'))),
        show: billRecord,
      }),
    )
    api.post('/buildingSystem/billing/detail', ['number', 'ownerEntityNo'], bills.detail(billRecord))
    api.post('/buildingSystem/billing/pay', ['billingNo', 'paymentAmount'], (call) => {
      const bill = bills.own(call, 'billingNo')
      const amount = amountOf(call, 'paymentAmount')
      // Checked before anything is booked, so a refusal leaves the accounts alone. The 0.001 makes
      // up for binary fractions: 0.3 - 0.1 is 0.19999999999999998, and without it a payment of 0.2
      // would be refused.
      if (amount > bill.payable - sumOf(PAID, bill) + 0.001) throw new Refusal('支付金额超出应付金额')
      const what = { orderType: '缴费', prefix: '账单编号', orderNo: bill.number }
      const household = households.get(bill.ownerNo!)
      // The household pays before the estate receives, and both bookings name the same bill. If
      // the first one throws, neither the second nor the record below comes about.
      ledger.book(ledger.of(household.number, FEES), -amount, what)
      ledger.book(ledger.of(household.ownerNo!), amount, what)
      const { number: billingNo, ownerNo, customerNo } = bill
      // This record is what makes the bill count as paid, since sumOf looks nowhere else.
      records.add({ billingNo, ownerNo, customerNo, type: PAID, amount })
    })

    const feeRecord = ({ number, billingNo, type, amount, createTime }: FeeRecord) => {
      const bill = bills.get(billingNo)
      return {
        number,
        billingNo,
        createTime,
        amount: money(amount),
        ...sourcesOf(bill),
        typeName: type === PAID ? '付费' : '退费',
        billTypeName: feeKinds[bill.billingType],
        ownerEntityName: households.find(bill.ownerNo!)?.name,
        ownerEntityNo: bill.ownerNo,
      }
    }
    api.post(
      '/buildingSystem/billing/orderList',
      ['billingNo', 'pageNo'],
      records.list({
        same: ['billingNo', 'type'],
        // The kind of fee is read from the bill that a record belongs to, and only if a kind was
        // asked for.
        where: ({ billingNo }, { text }) =>
          !text('billingType') || bills.get(billingNo).billingType === text('billingType'),
        show: feeRecord,
      }),
    )
    api.post('/buildingSystem/billing/orderDetail', ['number'], records.detail(feeRecord))

    /* ---- energy ---- */

    const settings = owned('计费设定', billingSettings)
    api.post(
      '/buildingSystem/billingSettings/listByCustomer',
      ['billingType', 'queryOwnerEntityNo', 'pageNo'],
      settings.list({
        same: { billingType: 'billingType', customerNo: 'queryOwnerEntityNo' },
        where: ({ ownerNo }, call) => isHere(ownerNo, call),
      }),
    )
    api.post('/device/billingAnalysis', ['billingType'], (call: Call) => {
      const { text } = call
      const settingNo = text('billingSettingNo')
      // An unknown setting gets an empty answer in the usual shape, not an error.
      if (!settings.find(settingNo)) return { ldata: [], mdata: { usedTotal: {} } }
      const yesterday = dayjs().subtract(1, 'day')
      const isByMonth = text('rangeType') === '1'
      // The range includes yesterday, hence the minus 1: a dateRange of 7 starts six days before
      // it.
      const first = isByMonth
        ? dayjs(`${text('year')}-01-01`)
        : yesterday.subtract(Number(text('dateRange')) - 1, 'day')
      // A past year runs to its end, the current one to yesterday. A year yet to come starts after
      // yesterday, so the loop doesn't run and the answer is empty.
      const last = isByMonth && first.endOf('year').isBefore(yesterday) ? first.endOf('year') : yesterday
      const used: Record<string, number> = {}
      for (let day = first; !day.isAfter(last, 'day'); day = day.add(1, 'day')) {
        const date = day.format(isByMonth ? 'YYYY-MM' : 'YYYY-MM-DD')
        // Use is worked out by day even when months are asked for; days of the same month share a
        // key and add up.
        used[date] = (used[date] ?? 0) + usageOn(day.format('YYYY-MM-DD'), text('billingType'), settingNo)
      }
      // For electricity the total is split 10, 40, 30 and 20 percent: 50 gives 5, 20, 15 and 10.
      // For other kinds the spread of false adds no fields.
      const rows = Object.entries(used).map(([date, total]) => ({
        date,
        data: {
          usedTotal: money(total),
          ...(text('billingType') === ELECTRICITY && {
            highestUsed: money(total * 0.1),
            highUsed: money(total * 0.4),
            middleUsed: money(total * 0.3),
            lowestUsed: money(total * 0.2),
          }),
        },
      }))
      // The rows come by page, while usedTotal holds the whole range.
      return {
        ldata: page(call, rows),
        mdata: { usedTotal: Object.fromEntries(rows.map(({ date, data }) => [date, data.usedTotal])) },
      }
    })
  },
  examples: {
    'packageCustomer3/building/switch-build-list/index': { entityType: '11' },
    'packageCustomer3/building/energyAnalysis/index': { billingType: '4' },
    'packageCustomer3/building/energyAnalysis/billList': { billingType: '4' },
    'packageCustomer1/bill/detail': { number: '242001' },
    'packageCustomer1/bill/cost-record': { number: '242022' },
    'packageCustomer1/bill/account': { billNo: '243001' },
    'packageManager1/buildSetting/build-list': {
      operateEntityNo: '800001',
      operateEntityType: '3',
      operatedEntityNo: '100001',
      operatedEntityType: '8',
    },
    'packageManager1/buildSetting/build-setting': { number: '240001' },
  },
} satisfies SampleFeature
