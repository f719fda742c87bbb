import type { SampleFeature } from '..'
import { operator, page, type Call } from '../api'
import type { Income } from '../earnings'
import { money } from '../ledger'
import { levelNameOf } from '../personas'

const states = { '1': '待结算', '2': '已结算' }
const platforms = { '10000': '全部', '8': '山外小集', '0': '淘宝', '2': '京东' }
const optionsOf = (table: object) => Object.entries(table).map(([value, label]) => ({ value, label }))

/** What orders have brought the people of the sales organisation, as the ledger has booked it. */
export default {
  serve(api, sample) {
    const { orders, trade, saleUnits, people, shops, entities } = sample
    const partyOf = (number = '') => {
      const { type, inviteCode, name } = entities.find(number) ?? {}
      return { entityType: type, entityInviteCode: inviteCode ?? number, entityName: name }
    }
    const unitOf = (unit: Income['unit']) =>
      unit && {
        levelName: levelNameOf(sample, unit),
        admin: partyOf(unit.customerNo),
      }
    const { incomes } = trade
    const statusOf = ({ settleTime }: Income) => (settleTime ? '2' : '1')

    function record(income: Income) {
      const { settleTime, unit } = income
      const order = orders.get(income.orderNo)
      const shop = shops.get(order.ownerNo!)
      const amount = money(income.amount / 100)
      const stage = incomes.rows.filter(({ orderNo }) => orderNo === order.number)
      const total = money(stage.reduce((sum, { amount }) => sum + amount, 0) / 100)
      const seller = entities.above(shop.number, '3')
      return {
        number: income.number,
        entityInfo: entities.infoOf(shop.ownerNo ?? ''),
        belongEntityChain: [partyOf(seller?.number), partyOf('400102')],
        order: {
          number: order.number,
          allianceType: platforms['8'],
          shopName: shop.name,
          shopNo: shop.number,
          createTime: order.orderTime,
          stageNo: `${order.number}-1`,
          stageCreateTime: order.paymentTime,
          stageQuantity: order.quantity,
          stageAmount: order.payAmount,
          stageDirection: '正向',
          ...(order.receiveTime && {
            stageTransactionTime: order.receiveTime,
            stageTransactionQuantity: order.quantity,
            stageTransactionAmount: order.payAmount,
          }),
          stageIncomeStatus: states[statusOf(income)],
          stageIncomePredictAmount: total,
          stageIncomeAmount: settleTime ? total : '',
          picUrl: order.productMainImg,
          description: order.productTitle,
          customerInfo: {
            ...partyOf(order.customerNo),
            inviteCode: partyOf(order.customerNo).entityInviteCode,
          },
        },
        income: {
          sourceUnit: unitOf(income.source),
          unit: unitOf(unit),
          staff: partyOf(income.earnerNo),
          schemeNo: income.schemeNo,
          round: income.round,
          reason: income.reason,
          type: '商品佣金',
          predictAmount: amount,
          amount: settleTime ? amount : '',
          status: states[statusOf(income)],
          incomeSide: unit ? '0' : '2',
          fact: settleTime ? `已于${settleTime}入账` : '确认收货7天后入账',
        },
      }
    }

    /** Managers see all of their organisation, others what they have earned. */
    function shownTo(call: Call): Income[] {
      const shown = [
        ...entities.of(call, 'entityNo'),
        ...saleUnits.shownTo(call).map(({ customerNo }) => customerNo),
      ]
      return incomes.rows.filter(
        ({ earnerNo, unit }) => shown.includes(earnerNo) || shown.includes(unit?.ownerNo ?? ''),
      )
    }
    const sought = (income: Income): Record<string, unknown> => ({
      1: income.number,
      2: income.unit?.number,
      3: income.orderNo,
      4: income.earnerNo,
      5: people.ofCustomer(income.earnerNo)?.inviteCode,
      6: income.unit?.ownerNo,
      7: entities.find(income.unit?.ownerNo ?? '')?.inviteCode,
    })
    api.get('/incomeRecord/list', ['pageNo'], (call) => {
      const [type, value, status, platform, shopNo] = [
        ...['conditionType', 'conditionValue', 'incomeStatus', 'orderAllianceType', 'orderShopNo'],
      ].map(call.text)
      const found = shownTo(call).filter(
        (income) =>
          (!value || sought(income)[type!] === value) &&
          (!status || statusOf(income) === status) &&
          ['', '10000', '8'].includes(platform!) &&
          (!shopNo || orders.get(income.orderNo).ownerNo === shopNo),
      )
      return { ldata: page(call, found).map(record) }
    })
    api.get('/incomeRecord/getOptions', ['types'], () => ({
      mdata: { income_status: optionsOf(states), alliance_type: optionsOf(platforms) },
    }))
    api.get('/incomeRecord/recordDetail', ['number', ...operator], incomes.detail(record))
  },
  examples: {
    'packageManager1/sale/earnings-record/detail': { number: '802500011' },
  },
} satisfies SampleFeature
