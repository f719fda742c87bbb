/*
 * Answers what managers ask about people: lists of customers, users and businesses, the details of
 * one person, a text to invite others with, and a portrait of what somebody has bought. The
 * handlers read the shared records at the time of the call and leave the shape of a person to
 * customerRecord and userRecord. Sums of money are worked out on the spot from bookings, bills and
 * orders.
 */
import dayjs from 'dayjs'
import type { SampleFeature } from '..'
import type { Call } from '../api'
import { expectedOf } from '../bills'
import { money } from '../ledger'
import { APP_NO } from './app'
import type { Person } from '../people'
import { customerRecord, progressOf, teamOf, userRecord } from '../personas'

/** Customers of the shop, and users of the platform, as managers see them. */
export default {
  serve(api, records) {
    const { people, entities, businesses, sellers, orders, ledger, settlementBills } = records

    /** All are customers of the sample app: managers see them if they act for it, for who is above it, or for their business. */
    function isShown(call: Call): (person: Person) => boolean {
      // The parties are looked up once per call, and the returned test then runs for each person.
      // If APP_NO is among them the test passes for everybody, otherwise only for people whose
      // businessEntityNo is among them.
      const parties = entities.of(call)
      return ({ businessEntityNo }) => [APP_NO, businessEntityNo].some((number) => parties.includes(number))
    }
    // Climbs from an entity to its owner, collecting number and invite code at each step, and ends
    // where the lookup finds nothing. Owners must not form a loop, since nothing else stops the
    // climb.
    const above = (number = ''): string[] => {
      const entity = entities.find(number)
      return entity ? [entity.number, entity.inviteCode ?? '', ...above(entity.ownerNo)] : []
    }

    api.get('/sellerShop/getCustomerList', ['pageNo', 'pageSize'], (call) => {
      const [sought, seller] = ['searchContent', 'entityNo'].map(call.text)
      const isTheirs = isShown(call)
      // Built anew for each request, because its condition closes over what this call sent. The
      // user list below needs no such thing and is built once.
      return people.list({
        same: ['infoCollectAuditStatus', 'serviceStatus'],
        time: 'registerTime',
        // The seller filter, and a search of type 1 or 3, don't look at the person: they ask
        // whether the value belongs to the app or somebody above it, so they let through everybody
        // who is left or nobody. Other searches need the whole customer number or invite code, not
        // a part.
        where: (person) =>
          isTheirs(person) &&
          (!seller || above(APP_NO).includes(seller)) &&
          (!sought ||
            (['1', '3'].includes(call.text('searchType'))
              ? above(APP_NO).includes(sought)
              : [person.customerNo, person.inviteCode].includes(sought))),
        show: (person) => customerRecord(records, person),
      })(call)
    })
    api.get('/sellerShop/getCustomerDetail', ['number'], (call) => {
      // The number may be a customer's or a user's; the customer's is tried first and wins if both
      // exist.
      const person = people.ofCustomer(call.text('number')) ?? people.get(call.text('number'))
      const record = customerRecord(records, person)
      /* Who looks at their own team learns who somebody is, no more. */
      const { number, name, avatarUrl, relatedUserInviteCode, createTime } = record
      // Both must hold: somebody who runs an entity but asks with operateEntityType 0 still gets
      // the five short fields.
      const isManager = entities.runs(call) && call.text('operateEntityType') !== '0'
      return { mdata: isManager ? record : { number, name, avatarUrl, relatedUserInviteCode, createTime } }
    })

    // On the left stands the field of the person, on the right the parameter that it is compared
    // with: distributionRole is held against roleType.
    api.get(
      '/systemBackground/getBusinessEntityUserList',
      ['pageNo', 'pageSize'],
      people.list({
        same: {
          businessEntityNo: 'businessEntityNo',
          inviteCode: 'inviteCode',
          distributionRole: 'roleType',
        },
        contains: { nickname: 'nickName', phone: 'mobilePhone' },
        time: { registerTime: ['registerStartTime', 'registerEndTime'] },
        show: (person) => userRecord(records, person),
      }),
    )
    api.get('/systemBackground/getBusinessEntityList', ['pageNo', 'pageSize'], businesses.list())

    api.get('/businessEntity/getUserDetails', ['operateEntityType', 'userNo'], (call) => {
      const person = people.get(call.text('userNo'))
      const team = teamOf(people.rows, person)
      const account = ledger.of(person.customerNo)
      // Only these two kinds of booking count as income, and the texts must match those in the
      // ledger exactly. The balance below is the account's whole amount, so the two needn't agree.
      const earned = ledger.bookings.rows.filter(
        ({ accountNo, orderType }) =>
          accountNo === account.number && ['推广佣金', '账单结算'].includes(orderType),
      )
      // Order matters: a later field replaces one of the same name that userRecord or expectedOf
      // brought along.
      return {
        mdata: {
          ...userRecord(records, person),
          selfSetNickname: person.selfSetNickname,
          totalIncome: money(earned.reduce((sum, { amount }) => sum + amount, 0)),
          balance: money(account.amount),
          ...expectedOf(settlementBills.rows, person.number),
          registerBrandTypeComment: '华为',
          registerContainerTypeComment: '微信小程序',
          lastActiveBrandTypeComment: '苹果',
          lastActiveContainerTypeComment: 'APP',
          preSetAmount: person.preSetAmount,
          teamPersonTotal: team.length,
          seeTeamFlag: team.length > 0,
          sellerEntityInviteCode:
            sellers.rows.find(({ managers }) => managers.includes(person.number))?.inviteCode ?? '',
        },
        ldata: progressOf(people.rows, person),
      }
    })
    api.get('/user/getInvitationUrl', ['userNo'], (call) => {
      const { inviteCode, nickname } = people.get(call.text('userNo'))
      const url = people.linkTo(call, 'shopPages/home/first', { sourceInviteCode: inviteCode })
      return { mdata: { copyText: `${nickname}邀请您加入山外小集：${url}` } }
    })

    api.get('/user/getUserPortrait', ['operateEntityNo', 'userNo'], (call) => {
      const person = people.get(call.text('userNo'))
      const { sex, birthday } = person.customerInfo ?? {}
      const paid = orders.rows.filter(
        ({ customerNo, paymentTime }) => customerNo === person.customerNo && paymentTime,
      )
      // payAmount is converted because adding texts would join them: '88.00' and '12.50' make
      // 100.5, told as '100.50'. Without paid orders the total is '0.00'.
      const total = paid.reduce((sum, { payAmount }) => sum + Number(payAmount), 0)
      // A stored sex of 0 is told as 2, and 1 stays 1. Age counts completed years, so the day
      // before a 20th birthday still gives 19.
      return {
        mdata: {
          basicPortrait: {
            sex: sex === undefined ? '' : 2 - Number(sex),
            age: birthday && dayjs().diff(birthday, 'year'),
            address: person.city,
          },
          consumptionPortrait: { orderQuantity: paid.length, totalOrderAmount: total.toFixed(2) },
        },
      }
    })
  },
  examples: {
    'packageManager1/customer-manage/customer-detail': { number: '300103', relatedUserInviteCode: '826603' },
    'packageManager1/user-list/detail': { userNo: '400001' },
    'packageManager1/personas/index': { userNo: '400001' },
  },
} satisfies SampleFeature
