import type { SampleFeature } from '..'
import type { Call } from '../api'
import { APP_NO } from './app'
import { customerRecord, teamOf, userRecord } from '../personas'

/** Customers of the shop, and users of the platform, as managers see them. */
export default {
  serve(api, records) {
    const { people, entities, businesses, sellers, orders, ledger } = records

    /** All are customers of the sample app: managers see them if they act for it, or for who is above it. */
    const isTheirs = (call: Call) =>
      !['entityNo', 'operatedEntityNo', 'operateEntityNo'].some(call.text) ||
      entities.of(call).includes(APP_NO)
    const above = (number = ''): string[] => {
      const entity = entities.find(number)
      return entity ? [entity.number, entity.inviteCode ?? '', ...above(entity.ownerNo)] : []
    }

    api.get('/sellerShop/getCustomerList', ['pageNo', 'pageSize'], (call) => {
      people.loggedIn(call)
      const sought = call.text('searchContent')
      return people.list({
        same: ['infoCollectAuditStatus', 'serviceStatus'],
        time: 'registerTime',
        where: (person) =>
          isTheirs(call) &&
          (!sought ||
            (['1', '3'].includes(call.text('searchType'))
              ? above(APP_NO).includes(sought)
              : [person.customerNo, person.inviteCode].includes(sought))),
        show: (person) => customerRecord(records, person),
      })(call)
    })
    api.get('/sellerShop/getCustomerDetail', ['number'], (call) => {
      people.loggedIn(call)
      const person = people.ofCustomer(call.text('number')) ?? people.get(call.text('number'))
      const record = customerRecord(records, person)
      /* Who looks at their own team learns who somebody is, no more. */
      const { number, name, avatarUrl, relatedUserInviteCode, createTime } = record
      const isManager = entities.runs(call) && call.text('operateEntityType') !== '0'
      return { mdata: isManager ? record : { number, name, avatarUrl, relatedUserInviteCode, createTime } }
    })

    api.get('/systemBackground/getBusinessEntityUserList', ['pageNo', 'pageSize'], (call) => {
      people.loggedIn(call)
      return people.list({
        same: {
          businessEntityNo: 'businessEntityNo',
          inviteCode: 'inviteCode',
          distributionRole: 'roleType',
        },
        contains: { nickname: 'nickName', phone: 'mobilePhone' },
        time: { registerTime: ['registerStartTime', 'registerEndTime'] },
        show: (person) => userRecord(records, person),
      })(call)
    })
    api.get('/systemBackground/getBusinessEntityList', ['pageNo', 'pageSize'], businesses.list())

    api.get('/businessEntity/getUserDetails', ['operateEntityType', 'userNo'], (call) => {
      people.loggedIn(call)
      const person = people.get(call.text('userNo'))
      const team = teamOf(people.rows, person)
      const valid = team.filter(({ distributionRole }) => distributionRole !== '0')
      return {
        mdata: {
          ...userRecord(records, person),
          selfSetNickname: person.selfSetNickname,
          totalIncome: '5326.40',
          balance: ledger.of(person.customerNo).amount.toFixed(2),
          todayPredictReceipt: '12.60',
          yesterdayPredictReceipt: '35.18',
          lastMonthPredictReceipt: '612.05',
          currentMonthPredictReceipt: '486.32',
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
        ldata: [
          { title: '直属有效队长', nowAmount: valid.length, needAmount: 10, unit: '人' },
          { title: '团队人数', nowAmount: team.length, needAmount: 50, unit: '人' },
        ],
      }
    })
    api.get('/user/getInvitationUrl', ['userNo'], (call) => {
      const { inviteCode, nickname } = people.get(call.text('userNo'))
      return {
        mdata: {
          copyText: `${nickname}邀请您加入山外小集：https://m.shanwai.example/i/${inviteCode}`,
        },
      }
    })

    api.get('/user/getUserPortrait', ['operateEntityNo', 'userNo'], (call) => {
      people.loggedIn(call)
      const person = people.get(call.text('userNo'))
      const paid = orders.rows.filter(
        ({ customerNo, paymentTime }) => customerNo === person.customerNo && paymentTime,
      )
      const total = paid.reduce((sum, { payAmount }) => sum + Number(payAmount), 0)
      return {
        mdata: {
          basicPortrait: { sex: '2', age: 31, address: person.city, occupation: '室内设计师' },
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
