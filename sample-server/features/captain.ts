/*
 * Answers read-only questions about a captain's income, balance and progress towards becoming a
 * tutor, by passing the logged-in user and the shared records to the common bill and progress
 * functions.
 */
import type { SampleFeature } from '..'
import { page, type Call } from '../api'
import { expectedOf, incomeOf } from '../bills'
import { progressOf } from '../personas'
import { picture } from '../pictures'

/** What captains earn, and how they become tutors. */
export default {
  serve(api, { people, ledger, settlementBills }) {
    api.get('/productOrder/getNotice', [], () => ({
      mdata: { notice: '订单在付款后约15分钟同步，预估收入以各平台最终结算为准。' },
    }))
    api.get('/productOrder/getAllianceList', [], () => ({
      ldata: [
        { code: 0, label: '淘宝', iconUrl: picture('platform/taobao.svg') },
        { code: 2, label: '京东', iconUrl: picture('platform/jd.svg') },
        { code: 3, label: '拼多多', iconUrl: picture('platform/pdd.svg') },
      ],
    }))
    // Narrows the bills to type '3' owned by the user's number, not by the customerNo that the
    // balance below uses.
    const billsOf = (call: Call) => {
      const { number } = people.loggedIn(call)
      return settlementBills.rows.filter(({ type, ownerNo }) => type === '3' && ownerNo === number)
    }
    // Gets the unfiltered rows together with the user's number, so billsOf is not applied first.
    api.get('/user/getPredictReceipt', ['allianceType'], (call) => ({
      mdata: expectedOf(settlementBills.rows, people.loggedIn(call).number, call.text('allianceType')),
    }))
    // Pages before converting, so incomeOf runs only for the bills on the page.
    api.get('/user/getDistributorBill', ['allianceType'], (call) => ({
      ldata: page(call, billsOf(call)).map((bill) => incomeOf(bill, call.text('allianceType'))),
    }))
    api.get('/user/getUserAmount', [], (call) => ({
      mdata: { amount: ledger.of(people.loggedIn(call).customerNo).amount.toFixed(2), withdrawableFlag: 1 },
    }))
    // The button text and path come after the spread and so replace any that a task carries.
    api.get('/user/tutorApplication', [], (call) => ({
      ldata: progressOf(people.rows, people.loggedIn(call)).map((task) => ({
        ...task,
        buttonText: '去邀请',
        path: '/shopPages/home/fifth',
      })),
    }))
  },
} satisfies SampleFeature
