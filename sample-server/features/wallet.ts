import type { SampleFeature } from '..'
import type { Call } from '../api'
import { isDefault } from '../collection'
import type { PayeeAccount } from '../data/ledger'
import { amountOf, kindOf, money, progressOf } from '../ledger'

/** Accounts with their statements, and where customers want to be paid. */
export default {
  serve(api, { ledger, payeeAccounts, people, entities }) {
    api.get('/app/isVostrelApp', [], () => ({ mdata: { isVostrelApp: false } }))

    /* Consoles name the owner; customers ask for themselves, or for whom they act. */
    function accountOf(call: Call) {
      const isConsole = !['', '0'].includes(call.text('visitType'))
      const names = isConsole ? ['entityNo', 'operatedEntityNo'] : ['operatedEntityNo', 'customerNo']
      const ownerNo = names.map(call.text).find(Boolean) ?? people.loggedIn(call).customerNo
      return ledger.see(call, ledger.of(ownerNo, kindOf(call)).number)
    }

    api.get('/payment/getAccountBalance', ['balanceTypeCode|baseType'], (call) => {
      const account = accountOf(call)
      const isMoney = !['1', '2'].includes(account.kind)
      const isPending = account.kind === '6'
      const isSystem = call.text('visitType') === '2'
      const rules = ledger.rulesOf(account) ?? { supportCharge: true, supportWithdraw: true }
      const owner = entities.find(account.ownerNo)
      const isAdjustable = (isSystem || !isMoney) && entities.decidesFor(call, account.ownerNo)
      const isTransferable = isMoney && isSystem && ['0', '1'].includes(owner?.type ?? '')
      return {
        mdata: {
          accountBalanceNo: account.number,
          amountStr: money(account.amount),
          name: owner?.name,
          typeComment: ledger.nameOf(account),
          rechargeShowFlag: isMoney && !isPending && rules.supportCharge,
          withdrawalShowFlag: isMoney && !isPending && rules.supportWithdraw,
          rollInShowFlag: isTransferable,
          rollOutShowFlag: isTransferable,
          addAccountShowFlag: isAdjustable,
          subtractAccountShowFlag: isAdjustable,
        },
      }
    })

    /* Without an account's number it is the customer's own. */
    api.get('/accountBalanceRecord/list', ['pageNo'], (call) => {
      const known = call.text('balanceNo')
      const asked = known
        ? ledger.see(call, known).number
        : ledger.of(people.loggedIn(call).customerNo).number
      const direction = Number(call.text('directionCode'))
      return ledger.bookings.list({
        where: ({ accountNo, amount }) => accountNo === asked && (!direction || amount * direction > 0),
        show: (line) => ({
          ...ledger.lineRecord(line),
          showFlag: 1,
          showDetailFlag: !!known || line.amount < 0,
        }),
      })(call)
    })

    api.get('/payment/getRecordDetail', ['recordNo'], (call) => {
      const line = ledger.bookings.get(call.text('recordNo'))
      ledger.see(call, line.accountNo)
      return { mdata: { accountBalanceRecordDto: ledger.lineRecord(line) } }
    })

    /* ---- where to be paid ---- */

    /** Who looks after somebody isn't paid on their accounts. */
    const isOwn = ({ ownerNo }: PayeeAccount, call: Call) => ownerNo === entities.of(call)[0]
    api.get('/payChannelAccount/list', ['pageNo'], payeeAccounts.list({ where: isOwn }))
    api.get('/payChannelAccount/detail', ['number'], payeeAccounts.detail())
    api.post('/payChannelAccount/edit', ['type', 'payAccountName', 'payAccountNo'], payeeAccounts.save())
    api.post('/payChannelAccount/delete', ['number'], payeeAccounts.delete())
    api.get('/payChannelAccount/defaultAccount', [], (call) => {
      const account = payeeAccounts.rows.find((one) => isOwn(one, call) && isDefault(one))
      return { mdata: { account, haveDefault: !!account } }
    })

    api.post(
      '/payment/applyWithdrawal',
      ['amountStr', 'withdrawalAccountNo', 'collectionAccountNo'],
      (call) => {
        const { number } = ledger.order({
          type: '2',
          from: ledger.accounts.own(call, 'withdrawalAccountNo').number,
          amount: amountOf(call, 'amountStr'),
          ...people.askedBy(call),
          payee: { ...payeeAccounts.own(call, 'collectionAccountNo') },
        })
        return { mdata: { faceVerifyPassed: true, withdrawNo: number } }
      },
    )
    api.get('/payment/getPaymentOrderDetail', ['number'], (call) => {
      const order = ledger.orders.own(call)
      return {
        mdata: {
          withdrawDetailDto: {
            status: progressOf(order),
            amountStr: money(order.amount),
            collectAccountChannelType: order.payee?.type,
            collectionAccountNo: order.payee?.payAccountNo,
            applicationTime: order.createTime,
            failMsg: order.reason,
          },
        },
      }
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
    'packageCustomer1/fund/withdraw/result': { withdrawNo: '902206' },
  },
} satisfies SampleFeature
