import type { SampleFeature } from '..'
import { operator, Refusal, type Call } from '../api'
import { amountOf, money, type Account } from '../ledger'

/** What of a business can receive a transfer from its user. */
const receiving: Record<string, string> = { 100: '0', 103: '5' }

/** Money and points that managers move by hand. All but a decrease awaits its review. */
export default {
  serve(api, { ledger, entities, people }) {
    /** A business and its user pay each other; the business also pays itself, from what it collects. */
    function receiversOf({ ownerNo, kind }: Account): { ownerNo: string; accounts: Record<string, string> } {
      const owner = entities.find(ownerNo)
      const business = people.find(ownerNo)?.businessEntityNo
      if (owner?.type === '0' && business) return { ownerNo: business, accounts: receiving }
      if (owner?.type !== '1') throw new Refusal('该账户不支持转账')
      return kind === '0'
        ? { ownerNo: owner.ownerNo!, accounts: { 0: '0' } }
        : { ownerNo, accounts: { 100: '0' } }
    }

    api.get('/payment/getTransferAccount', ['operateEntityType', 'number'], (call) => {
      const payer = ledger.accounts.own(call)
      const [pays, { ownerNo, accounts }] = [entities.find(payer.ownerNo), receiversOf(payer)]
      const collects = entities.find(ownerNo)
      return {
        mdata: {
          payEntityType: pays?.type,
          payEntityInviteCode: pays?.inviteCode,
          payEntityName: pays?.name,
          payAccountBalance: money(payer.amount),
          collectEntityType: collects?.type,
          collectEntityNo: ownerNo,
          collectEntityInviteCode: collects?.inviteCode,
          collectEntityName: collects?.name,
          collectAccountTypeList: Object.entries(accounts).map(([code, kind]) => ({
            code,
            label: ledger.nameOf(ledger.of(ownerNo, kind)),
          })),
        },
      }
    })
    api.post(
      '/payment/transfer',
      ['payAccountNo', 'collectEntityType', 'collectEntityNo', 'collectAccountType', 'amount'],
      (call) => {
        const payer = ledger.accounts.own(call, 'payAccountNo')
        const { ownerNo, accounts } = receiversOf(payer)
        const kind = accounts[call.text('collectAccountType')]
        if (!kind || ownerNo !== call.text('collectEntityNo')) throw new Refusal('收款账户不存在')
        ledger.order({
          type: '3',
          from: payer.number,
          to: ledger.of(ownerNo, kind).number,
          amount: amountOf(call),
          applicationRemark: call.text('remark'),
          ...people.askedBy(call),
        })
      },
    )
    api.post('/payment/collectionAccountToBaseAccountRequest', ['amountStr'], (call) => {
      const person = people.loggedIn(call)
      const [business] = entities.runBy(person, '1')
      if (!business) throw new Refusal('你没有业务方')
      const [from, to] = ['3', '0'].map((kind) => ledger.of(business.number, kind).number)
      ledger.order({ type: '3', from, to, amount: amountOf(call, 'amountStr'), ...people.askedBy(call) })
    })

    /* ---- adjustments ---- */

    /** Sellers and the system do it, nobody for themselves or for their team. */
    function adjusted(call: Call): Account {
      const account = ledger.accounts.get(call.text('number'))
      if (!entities.decidesFor(call, account.ownerNo)) throw new Refusal('你没有权限调账')
      return account
    }
    api.get('/payment/getBalanceAdjustAccount', ['number', ...operator], (call) => {
      const account = adjusted(call)
      return {
        mdata: {
          ...entities.infoOf(account.ownerNo),
          typeComment: ledger.nameOf(account),
          amount: money(account.amount),
        },
      }
    })
    api.post('/payment/accountBalanceAdjust', ['operateEntityType', 'number', 'amount', 'type'], (call) => {
      const { text } = call
      const { number } = adjusted(call)
      const isDecrease = text('type') === '6'
      ledger.order({
        type: isDecrease ? '6' : '5',
        [isDecrease ? 'from' : 'to']: number,
        amount: amountOf(call),
        ...(isDecrease && { status: '2' }),
        applicationRemark: text('remark'),
        ...people.askedBy(call),
        subAccountNo: text('subAccountNo'),
        subAccountType: text('subAccountType'),
        principalSubAccountBalanceNo: text('principalSubAccountBalanceNo'),
        expireTime: text('expireTime'),
      })
    })

    /* ---- recharges that were paid outside ---- */

    api.get('/systemBackground/getEntityInfo', ['inviteCode', 'entityType', ...operator], ({ text }) => {
      /* Customers are known as users, parties also by the code of whoever runs them. */
      const type = text('entityType') === '7' ? '0' : text('entityType')
      const code = text('inviteCode')
      const entity =
        entities.all.find((one) => one.type === type && one.inviteCode === code) ??
        entities.runBy(people.byAccount(code), type)[0]
      if (!entity) throw new Refusal('邀请码不存在')
      return { mdata: entities.infoOf(entity.number) }
    })
    api.get('/user/getCustomerInfo', ['userNo', 'sellerShopNo'], ({ text }) => ({
      mdata: { customerNo: people.get(text('userNo')).customerNo },
    }))
    api.post(
      '/payment/recharge',
      ['operatedEntityType', 'operatedEntityNo', 'operateEntityNo', 'balanceTypeCode', 'amountStr'],
      (call) => {
        const { text } = call
        const owner = entities.find(text('operatedEntityNo'))
        if (!owner || owner.type !== text('operatedEntityType')) throw new Refusal('主体不存在')
        ledger.order({
          type: '1',
          to: ledger.of(owner.number).number,
          amount: amountOf(call, 'amountStr'),
          applicationRemark: text('remark'),
          ...people.askedBy(call),
          externalOrderId: text('externalOrderId'),
          payChannelType: text('payChannelType'),
        })
      },
    )
  },
  examples: {
    'packageManager1/fund/account/transfer': { number: '700201', balanceTypeCode: '1' },
    'packageManager1/fund/account/adjust': {
      number: '700002',
      balanceTypeCode: '9',
      type: '5',
      query: JSON.stringify({
        number: '700002',
        balanceTypeCode: '9',
        operatedEntityType: '7',
        operatedEntityNo: '300001',
        operateEntityNo: '800001',
        operateEntityType: '3',
      }),
    },
    'packageManager1/fund/operation/apply-out-of-substitutes': { canAmount: '3860.50' },
  },
} satisfies SampleFeature
