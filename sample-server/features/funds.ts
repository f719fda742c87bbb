import type { SampleFeature } from '..'
import { Refusal } from '../api'
import { kindOf, money, type AccountRules, type SubAccount } from '../ledger'

/** Everybody's accounts, as consoles look after them. */
export default {
  serve(api, { ledger, entities }) {
    api.get('/accountBalance/list', ['pageNo', 'visitType'], (call) => {
      const { text } = call
      const sought = text('searchContent')
      return ledger.accounts.list({
        where: ({ ownerNo, kind }) => {
          const owner = entities.find(ownerNo)
          return (
            ['', owner?.type].includes(text('entityType')) &&
            ['', kind].includes(text('type')) &&
            (!text('balanceTypeCode') || kind === kindOf(call)) &&
            (!sought || sought === (text('searchType') === '1' ? ownerNo : owner?.inviteCode))
          )
        },
        show: ({ number, kind, amount }) => ({ number, baseType: kind, amount: money(amount) }),
      })(call)
    })

    /* ---- what points and card accounts are made of ---- */

    const partOf = (part: SubAccount) => ({
      ...part,
      parValue: money(part.parValue),
      amount: money(part.amount),
    })

    api.get('/subAccountBalance/list', ['accountBalanceNo', 'pageNo'], (call) => {
      ledger.see(call, call.text('accountBalanceNo'))
      return ledger.subAccounts.list({
        same: ['subBalanceType'],
        search: { 0: 'number' },
        time: {
          createTime: ['startCreateTime', 'endCreateTime'],
          expireTime: ['startExpireTime', 'endExpireTime'],
        },
        where: ({ accountNo, amount }, { text }) =>
          accountNo === text('accountBalanceNo') &&
          amount >= Number(text('minAmount')) &&
          amount <= (Number(text('maxAmount')) || Infinity),
        show: partOf,
      })(call)
    })
    api.get('/subAccountBalance/detail', ['number'], (call) => {
      ledger.see(call, ledger.subAccounts.get(call.text('number')).accountNo)
      return ledger.subAccounts.detail(partOf)(call)
    })
    api.post(
      '/subAccountBalance/update',
      ['number', 'type', 'expireTime'],
      ledger.subAccounts.change((part, call) => {
        const { text } = call
        if (!entities.decidesFor(call, ledger.accounts.get(part.accountNo).ownerNo))
          throw new Refusal('你没有权限修改该子账户')
        const principalNo = text('principalSubAccountBalanceNo')
        const principal = principalNo ? ledger.subAccounts.get(principalNo) : undefined
        if (principal && (principal.subBalanceType.endsWith('1') || principal.accountNo !== part.accountNo))
          throw new Refusal('请选择同一账户的本金子账户')
        return {
          subBalanceType: text('type'),
          expireTime: text('expireTime'),
          principalSubAccountBalanceNo: principalNo,
        }
      }),
    )

    /* ---- what accounts can do ---- */

    api.get('/accountBalanceConfig/getAccountBalanceConfigList', [], () => ({ ldata: ledger.rules }))
    api.post('/accountBalanceConfig/updateAccountBalanceConfig', [], ({ sent }) => {
      ledger.rules = Object.values(sent) as AccountRules[]
    })
  },
  examples: {
    'packageManager1/fund/account/base-account': {
      businessEntityNo: '500001',
      entityNo: '500001',
      entityType: '1',
      operateEntityType: '1',
      balanceTypeCode: '1',
      baseType: '0',
    },
    'packageManager1/fund/account/child-account/index': { number: '700002', balanceTypeCode: '9' },
    'packageManager1/fund/account/child-account/detail': {
      number: '70000202',
      parentNumber: '700002',
      balanceTypeCode: '9',
      operateEntityNo: '-1',
      operateEntityType: '2',
    },
  },
} satisfies SampleFeature
