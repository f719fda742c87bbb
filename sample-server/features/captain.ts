import type { SampleFeature } from '..'
import { page } from '../api'
import { picture } from '../pictures'

const bill = (dateStr: string, pay: string, settled: string, statusStr: string) => ({
  dateStr,
  payPredictFeeStr: pay,
  finishPredictFeeStr: settled,
  amountStr: statusStr === '账单未结算' ? '' : settled,
  statusStr,
  isShowDetail: statusStr !== '账单未结算',
  dtoList: [{ finishPredictFeeStr: settled, amountStr: settled, taxAmountFeeStr: '0.00' }],
})

/** What captains earn, and how they become tutors. */
export default {
  serve(api, { people, ledger }) {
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
    api.get('/user/getPredictReceipt', ['allianceType'], () => ({
      mdata: {
        todayPredictReceipt: '12.60',
        yesterdayPredictReceipt: '35.18',
        currentMonthPredictReceipt: '486.32',
        lastMonthPredictReceipt: '612.05',
      },
    }))
    api.get('/user/getDistributorBill', ['allianceType'], (call) => ({
      ldata: page(call, [
        bill('2026-12', '486.32', '402.10', '账单未结算'),
        bill('2026-11', '612.05', '598.40', '已结算'),
        bill('2026-10', '530.77', '512.90', '已结算'),
      ]),
    }))
    api.get('/user/getUserAmount', [], (call) => ({
      mdata: { amount: ledger.of(people.loggedIn(call).customerNo).amount.toFixed(2), withdrawableFlag: 1 },
    }))
    api.get('/user/tutorApplication', [], () => ({
      ldata: [
        {
          title: '直属有效队长',
          needAmount: 10,
          nowAmount: 6,
          unit: '人',
          buttonText: '去邀请',
          path: '/shopPages/home/fifth',
        },
        {
          title: '团队有效队长',
          needAmount: 50,
          nowAmount: 21,
          unit: '人',
          buttonText: '去邀请',
          path: '/shopPages/home/fifth',
        },
      ],
    }))
  },
} satisfies SampleFeature
