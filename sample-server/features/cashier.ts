import type { SampleFeature } from '..'
import { nextNumber, Refusal, type Call } from '../api'
import type { CollectionAccount } from '../data/collection'
import { SYSTEM } from '../entities'
import type { Order } from '../orders'
import { picture } from '../pictures'
import { now } from '../time'
import { amountOf, cents, money, round } from '../ledger'

/** Ways to pay, by their codes. All but the balance need an account that receives the money. */
const ways = {
  0: { title: '账户余额', icon: 'icon/wallet' },
  1: { title: '支付宝', icon: 'platform/alipay', tips: '推荐安装支付宝的用户使用' },
  2: { title: '支付宝转账', icon: 'platform/alipay', transfer: true },
  3: { title: '微信支付', icon: 'platform/wechat', tips: '推荐安装微信的用户使用' },
  4: { title: '微信转账', icon: 'platform/wechat', transfer: true },
  6: { title: '银行转账', icon: 'icon/landmark', transfer: true },
}
type Way = keyof typeof ways

const way = (type: Way) => ({
  ...ways[type],
  type: String(type),
  icon: picture(`${ways[type].icon}.svg`),
})

/** Whom a transfer goes to. */
const payee = (account: CollectionAccount) => ({
  collectTypeName: banks[account.accountChannelType],
  collectAccountName: account.personName,
  collectAccountNo: account.accountNo,
  collectBankName: account.accountsBank,
  collectPhone: account.phone,
  qrCodeUrl: account.qrCode,
  remark: account.remark,
})
const banks: Record<string, string> = {
  100: '中国银行',
  101: '中国农业银行',
  102: '中国工商银行',
  103: '中国建设银行',
  104: '招商银行',
  113: '浦发银行',
}

const yuan = (amount: number): string => (amount / 100).toFixed(2)

/** Pays orders and tops up accounts. What another app is to pay is settled when that app says so. */
export default {
  serve(
    api,
    { orders, ledger, trade, people, demands, demandTasks, collectionAccounts, collectionSchemes, chats },
  ) {
    /** What the default scheme of the seller, or else of the system, has an account for; online payment first. */
    const offered = () => {
      const schemes = collectionSchemes.rows.filter(({ defaultFlag }) => defaultFlag === '1')
      const scheme = schemes.find(({ ownerNo }) => ownerNo !== SYSTEM) ?? schemes[0]
      const open = Object.entries(scheme?.accounts ?? {}).map(([type, number]) => {
        const shown = way(Number(type) as Way)
        return 'transfer' in shown ? { ...shown, ...payee(collectionAccounts.get(number)) } : shown
      })
      return [...open.filter((one) => !('transfer' in one)), ...open.filter((one) => 'transfer' in one)]
    }
    const awaited = new Map<string, () => void>()

    /** What another app is given, with the address under which it reports. */
    function orderFor(type: string, amount: string, settle: () => void) {
      const number = nextNumber()
      awaited.set(number, settle)
      const order = {
        out_trade_no: number,
        total_amount: amount,
        notify_url: `/api/payment/notify?number=${number}`,
      }
      return type === '1' ? { orderInfo: new URLSearchParams(order).toString() } : order
    }

    api.post('/payment/notify', ['number'], ({ text }) => {
      awaited.get(text('number'))?.()
      awaited.delete(text('number'))
    })

    /* ---- orders ---- */

    const totalOf = (rows: Order[]) => rows.reduce((sum, { payAmount }) => sum + cents(payAmount), 0)

    function bill(call: Call, orderNo: string) {
      const rows = orders.purchase(orderNo).map((order) => orders.allow(call, order, 'customerNo'))
      const account = ledger.of(people.loggedIn(call).customerNo)
      return { rows, account, total: totalOf(rows), isOpen: rows.every(({ status }) => status === '0') }
    }

    /** The balance pays what it can, another method the rest. */
    function split(call: Call, orderNo: string) {
      const order = bill(call, orderNo)
      const picked = call.json<string[]>('payTypeList') ?? []
      const balance = cents(order.account.amount)
      const chosen = picked.length ? picked : [balance >= order.total ? '0' : '1']
      const byBalance = chosen.includes('0') ? Math.min(balance, order.total) : 0
      const other = chosen.find((type) => type !== '0')
      const rest = order.total - byBalance
      return { ...order, chosen, byBalance, other: rest ? other : undefined, rest }
    }

    api.post('/goodsTradeOrder/cashier/v2', ['orderNo'], (call) => {
      const { isOpen, chosen, byBalance, other, rest, account, total } = split(call, call.text('orderNo'))
      const ofBalance = {
        ...way(0),
        balance: yuan(cents(account.amount)),
        disabled: account.amount <= 0,
        checked: byBalance > 0,
        payAmount: byBalance ? yuan(byBalance) : undefined,
      }
      const others = offered().map((one) => {
        const checked = one.type === other
        return { ...one, checked, payAmount: checked ? yuan(rest) : undefined }
      })
      return {
        mdata: { payable: isOpen && chosen.length > 0 && (!rest || !!other) },
        // What doesn't cover the amount is combined with another method.
        ldata: cents(account.amount) < total ? [[ofBalance], others] : [[ofBalance, ...others]],
      }
    })

    api.post('/goodsTradeOrder/pay/v2', ['orderNo', 'payTypeList'], (call) => {
      const { rows, account, total, byBalance, other, rest, isOpen } = split(call, call.text('orderNo'))
      if (!isOpen) throw new Refusal('订单已支付或已取消，请刷新后查看')
      if (rows.some(({ payAmount }) => Number(payAmount) < 0)) throw new Refusal('订单金额有误')
      if (rest && !other) throw new Refusal('余额不足，请选择其他支付方式')
      if (!trade.hasPoints(rows)) throw new Refusal('积分不足')
      const settle = () => {
        const bought = rows.map(({ number }) => orders.get(number))
        const isSame = totalOf(bought) === total && bought.every(({ status }) => status === '0')
        // Paid, cancelled or sent elsewhere meanwhile, or balance or points spent: what another app has paid is the buyer's.
        if (!isSame || cents(account.amount) < byBalance || !trade.hasPoints(bought)) {
          const about = { orderType: '退款', prefix: '订单号', orderNo: call.text('orderNo') }
          if (rest) ledger.book(account, rest / 100, about)
          return
        }
        trade.pay(bought, byBalance / 100)
        const paymentTypeList = [byBalance && '0', other].flatMap((type) =>
          type ? ways[type as unknown as Way].title : [],
        )
        for (const row of bought) {
          Object.assign(row, { status: '1', paymentTime: now(), paymentTypeList })
          const when = row.productSpecValues.join('，')
          if (row.talentNo)
            chats.tell(row.customerNo, row.talentNo, `我约了你：${when}。请在“Quessa我的”里接单。`)
        }
      }
      if (other) return { mdata: { payType: other, paymentParam: orderFor(other, yuan(rest), settle) } }
      settle()
      return { mdata: { payType: '0' } }
    })

    api.get('/userTradeOrder/paymentStatus', ['number'], (call) => {
      const { rows } = bill(call, call.text('number'))
      return { mdata: { paid: rows.every(({ paymentTime }) => paymentTime) } }
    })

    api.get('/goodsTradeOrder/paySuccessInfo', [], () => ({
      mdata: {
        prompt: '支付成功',
        title: '邀约已发出',
        title1: '对方会尽快答复',
        text: '请留意消息\\n祝你玩得开心',
        buttonInfo: '知道了',
      },
    }))

    /* ---- the service fee of a demand ---- */

    /** Who has taken it gets it, by what they have agreed upon. */
    function feeOf(call: Call) {
      const demand = demands.own(call)
      const task = demandTasks.rows.find(({ demandNo, status }) => demandNo === demand.number && status === 2)
      if (!task) throw new Refusal('该需求尚未被接单，无需支付')
      const { basicInfoFee, applyForFee } = task.rateInfo
      const [basic, ratio] = [applyForFee?.applicantToShopBasic, applyForFee?.applicantToShopRatio].map(
        Number,
      )
      const fee = round(basic! + Number(basicInfoFee?.amount) * ratio!)
      const account = ledger.of(people.loggedIn(call).customerNo)
      return { demand, fee, account, shopNo: task.sellerShopNo! }
    }
    api.post('/demand/cashier', ['number'], (call) => {
      const { demand, fee, account } = feeOf(call)
      const payAmount = money(fee)
      const isEnough = account.amount >= fee
      const balance = {
        ...way(0),
        payAmount,
        balance: money(account.amount),
        checked: isEnough,
        disabled: !isEnough,
      }
      return {
        mdata: { payable: !demand.serviceChargeStatus },
        ldata: [[balance], offered().map((one) => ({ ...one, payAmount }))],
      }
    })
    api.post('/demand/payServiceFee', ['number', 'payType'], (call) => {
      const { demand, fee, account, shopNo } = feeOf(call)
      if (demand.serviceChargeStatus) throw new Refusal('服务费已支付')
      const about = { orderType: '服务费', prefix: '需求编号', orderNo: demand.number }
      const isByBalance = call.text('payType') === '0'
      const settle = () => {
        // Somebody else has paid meanwhile: this is the payer's.
        if (demand.serviceChargeStatus) return void ledger.book(account, fee, { ...about, orderType: '退款' })
        if (isByBalance) ledger.book(account, -fee, about)
        ledger.book(ledger.of(shopNo), fee, about)
        demands.set(demand, { serviceChargeStatus: 1 })
      }
      if (!isByBalance) return { mdata: orderFor(call.text('payType'), money(fee), settle) }
      settle()
    })
    api.get('/demand/paymentStatus', ['number'], (call) => ({
      mdata: { paid: demands.own(call).serviceChargeStatus === 1 },
    }))

    /* ---- accounts ---- */

    /* A household's bill is paid from its fee account. */
    api.get('/goodsTradeOrder/cashier', ['operationType'], (call) => {
      if (!call.text('billingNo')) return { ldata: offered() }
      const { amount } = ledger.see(call, call.text('balanceNo'))
      return { ldata: [{ ...way(0), title: '住户费用户', type: '9', balance: money(amount) }] }
    })

    api.post('/payment/rechargePay', ['amount'], (call) => {
      const { customerNo } = people.loggedIn(call)
      const asked = people.askedBy(call)
      const known = call.text('accountBalanceNo')
      const { number: to } = known ? ledger.accounts.get(known) : ledger.of(customerNo)
      const amount = amountOf(call)
      const settle = (payChannelType: string) => () =>
        ledger.order({ type: '1', status: '2', to, amount, ...asked, payChannelType })
      // The app says by the method it pays with which order it wants: both forms are in one.
      return {
        mdata: { ...orderFor('1', money(amount), settle('2')), ...orderFor('3', money(amount), settle('3')) },
      }
    })

    api.get('/payment/getRechargeDetail', ['number'], (call) => {
      const order = ledger.orders.own(call)
      return {
        mdata: {
          number: order.number,
          status: order.status,
          amount: money(order.amount),
          accountChannelType: order.payChannelType,
          applicationTime: order.createTime,
        },
      }
    })
  },
  examples: {
    'packageCustomer1/fund/recharge/result': { showType: 'pay', needPayOrderNo: '70260026' },
    'packageManager1/fund/recharge/pay-result': { number: '901201' },
  },
} satisfies SampleFeature
