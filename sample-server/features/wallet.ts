import type { SampleFeature } from '..'
import { nextNumber, Refusal, type Call } from '../api'
import { now } from '../time'
import type { Booking } from '../wallet'

const money = (amount: number): string => amount.toFixed(2)
const signed = (amount: number): string => (amount > 0 ? '+' : '') + money(amount)

/** What customers have: balances with their statements, and the accounts to which they withdraw. */
export default {
  serve(api, { wallet, payeeAccounts, people, entities }) {
    const whose = (call: Call): string =>
      ['operatedEntityNo', 'customerNo'].map(call.text).find(Boolean) ?? people.loggedIn(call).customerNo

    api.get('/app/isVostrelApp', [], () => ({ mdata: { isVostrelApp: false } }))

    api.get('/payment/getAccountBalance', ['balanceTypeCode'], (call) => {
      const code = call.text('balanceTypeCode')
      const { number, amount } = wallet.of(whose(call), code)
      const isMoney = !['1', '2'].includes(code)
      const flags = { rechargeShowFlag: isMoney, withdrawalShowFlag: isMoney }
      return { mdata: { accountBalanceNo: number, amountStr: money(amount), ...flags } }
    })

    const lineOf = ({ number, orderType, prefix, orderNo, finishTime, amount, balance }: Booking) => ({
      ...{ number, orderType, prefix, orderNo, finishTime },
      amount: signed(amount),
      colour: amount > 0 ? '#ff1260' : '#222222',
      amountUpdated: money(balance),
      showDetailFlag: true,
    })

    /* Without an account's number it is the customer's own. */
    api.get('/accountBalanceRecord/list', ['pageNo'], (call) => {
      const known = call.text('balanceNo')
      const asked = known || wallet.of(people.loggedIn(call).customerNo).number
      const direction = Number(call.text('directionCode'))
      return wallet.bookings.list({
        where: ({ accountNo, amount }) => accountNo === asked && (!direction || amount * direction > 0),
        show: (line) => ({ ...lineOf(line), showFlag: 1, showDetailFlag: !!known || line.amount < 0 }),
      })(call)
    })

    const withdrawals = new Map<string, object>()

    api.get('/payment/getRecordDetail', ['recordNo'], ({ text }) => {
      const line = wallet.bookings.get(text('recordNo'))
      const account = wallet.accounts.get(line.accountNo)
      const owner = entities.find(account.ownerNo)
      const isWithdrawal = line.orderType === '提现'
      return {
        mdata: {
          accountBalanceRecordDto: {
            ...lineOf(line),
            relatedOrderNo: line.orderNo,
            accountBalanceType: 400 + Number(account.balanceTypeCode),
            accountBalanceNo: account.number,
            entityName: owner?.name,
            entityInviteCode: owner?.inviteCode,
            withdrewDetailFlag: isWithdrawal,
            withdrewStatus: isWithdrawal ? (withdrawals.has(line.orderNo) ? 6 : 2) : undefined,
          },
        },
      }
    })

    api.get('/subAccountBalance/list', ['accountBalanceNo', 'pageNo'], ({ text }) => {
      if (text('pageNo') !== '1') return { ldata: [] }
      const kind = text('balanceType') === '401' ? 401 : 402
      const part = (number: string, gift: boolean, amount: string) => ({
        number,
        parValue: gift ? '50.00' : '500.00',
        subBalanceType: `${kind}${gift ? 1 : 0}`,
        amount,
        createTime: '2026-03-08 10:00:00',
        expireTime: gift ? '2027-03-08 23:59:59' : '长期有效',
        principalSubAccountBalanceNo: gift ? '70000301' : undefined,
      })
      return { ldata: [part('70000301', false, '377.00'), part('70000302', true, '50.00')] }
    })

    /* ---- where to be paid ---- */

    const setDefault = (call: Call) => {
      if (call.text('defaultFlag') !== '1') return
      for (const account of payeeAccounts.shownTo(call)) account.defaultFlag = '0'
    }
    api.get('/payChannelAccount/list', ['pageNo'], payeeAccounts.list())
    api.get('/payChannelAccount/detail', ['number'], payeeAccounts.detail())
    api.post('/payChannelAccount/edit', ['type', 'payAccountName', 'payAccountNo'], (call) => {
      setDefault(call)
      return payeeAccounts.save()(call)
    })
    api.post('/payChannelAccount/delete', ['number'], payeeAccounts.delete())
    api.get('/payChannelAccount/defaultAccount', [], (call) => {
      const account = payeeAccounts.shownTo(call).find(({ defaultFlag }) => String(defaultFlag) === '1')
      return { mdata: { account, haveDefault: !!account } }
    })

    api.post(
      '/payment/applyWithdrawal',
      ['amountStr', 'withdrawalAccountNo', 'collectionAccountNo'],
      (call) => {
        const amount = call.text('amountStr')
        if (!/^\d+(\.\d{1,2})?$/.test(amount) || !Number(amount)) throw new Refusal('提现金额有误')
        const { payAccountNo, type } = payeeAccounts.get(call.text('collectionAccountNo'))
        const withdrawNo = nextNumber()
        const account = wallet.accounts.get(call.text('withdrawalAccountNo'))
        wallet.book(account, -Number(amount), { orderType: '提现', prefix: '提现单号', orderNo: withdrawNo })
        withdrawals.set(withdrawNo, {
          status: 6,
          amountStr: money(Number(amount)),
          collectAccountChannelType: type,
          collectionAccountNo: payAccountNo,
          applicationTime: now(),
        })
        return { mdata: { faceVerifyPassed: true, withdrawNo } }
      },
    )
    api.get('/payment/getPaymentOrderDetail', ['number'], ({ text }) => {
      const line = wallet.bookings.rows.find(({ orderNo }) => orderNo === text('number'))
      if (!line) throw new Refusal('提现订单不存在')
      const paid = {
        status: 2,
        amountStr: money(-line.amount),
        collectAccountChannelType: '2',
        collectionAccountNo: '13800000000',
        applicationTime: line.finishTime,
      }
      return { mdata: { withdrawDetailDto: withdrawals.get(line.orderNo) ?? paid } }
    })
  },
  examples: {
    'packageCustomer1/fund/account/index': { type: 'base' },
    'packageCustomer1/fund/account/detail': { recordNo: '710010' },
    'packageCustomer1/fund/account/child-account/index': { accountBalanceNo: '700003', type: 'consume' },
    'packageCustomer1/fund/account/collection-account-manage/index': { enable: 'true' },
    'packageCustomer1/fund/account/collection-account-manage/accountDetail': {
      enable: 'true',
      executionType: '2',
      number: '7201',
    },
    'packageCustomer1/fund/withdraw/apply': { enable: 'true', number: '700001' },
    'packageCustomer1/fund/withdraw/result': { withdrawNo: '8026013' },
  },
} satisfies SampleFeature
