import dayjs from 'dayjs'
import type { AfterSales } from './data/afterSales'
import type { SettlementBill } from './data/business'
import { BALANCE, type Order } from './data/orders'
import type { Ledger } from './ledger'
import { monthsAgo, now } from './time'
import type { Trade } from './trade'

/** So many days after the goods have come, earnings are paid. */
const DELAY = 7

interface Past {
  ledger: Ledger
  trade: Trade
  orders: Order[]
  requests: AfterSales[]
  bills: SettlementBill[]
}

/** Books what the first data tell, in its order, by the rules that hold from then on. */
export function playHistory({ ledger, trade, orders, requests, bills }: Past): void {
  const events = ledger.past()
  const at = (time: string, run: (time: string) => void) =>
    void (time && time < now() && events.push({ time, run }))
  for (const order of orders) {
    const { paymentTime, receiveTime, paymentTypeList, payAmount } = order
    const byBalance = paymentTypeList.includes(BALANCE) ? Number(payAmount) : 0
    at(paymentTime, (time) => trade.pay([order], byBalance, time))
    at(receiveTime, (time) => trade.receive(order, time))
    const due = receiveTime && dayjs(receiveTime).add(DELAY, 'day').format('YYYY-MM-DD HH:mm:ss')
    at(due, (time) => trade.payIncomes(order, time))
  }
  for (const request of requests.filter(({ status }) => status === '4')) {
    const order = orders.find(({ number }) => number === request.goodsTradeOrderNo)!
    at(request.operationRecordList[0]!.createTime, (time) =>
      trade.refund(order, request, Number(request.refundAmount), time),
    )
  }
  for (const bill of bills.filter(({ status }) => status === '4')) {
    at(bill.settleTime, (time) => trade.settle(bill, time))
    // The latest still wait for that.
    if (bill.type === '0' && bill.month < monthsAgo(3))
      at(bill.settleTime, (time) => trade.carryOver(bill, time))
  }
  for (const { time, run } of events.sort((one, other) => one.time.localeCompare(other.time))) run(time)
  ledger.orders.rows.sort((one, other) => other.createTime.localeCompare(one.createTime))
}
