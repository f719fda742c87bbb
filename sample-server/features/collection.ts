import type { SampleFeature } from '..'
import { operator, page, Refusal, type Call } from '../api'
import type { CollectionAccount } from '../data/collection'
import { SYSTEM } from '../entities'

/** The methods of a scheme: what its field is called, and which accounts will do. */
const methods: Record<string, { name: string; takes: (account: CollectionAccount) => boolean }> = {
  1: { name: 'alipayOnlineNo', takes: (account) => kindOf(account) === '120' },
  2: { name: 'alipayTransferNo', takes: (account) => kindOf(account) === '121' },
  3: { name: 'wechatOnlineNo', takes: (account) => kindOf(account) === '130' },
  4: { name: 'wechatTransferNo', takes: (account) => kindOf(account) === '131' },
  6: { name: 'bankTransferNo', takes: ({ baseAccountChannelType }) => baseAccountChannelType === '0' },
}
const kindOf = (account: CollectionAccount) =>
  account.baseAccountChannelType + account.accountChannelType + account.paymentType

const infoOf = ({ number, personName, accountNo, appId }: CollectionAccount) =>
  [personName ?? appId, accountNo, `(${number})`].filter(Boolean).join(' ')

/** The accounts that receive money, and the schemes that say which of them does. */
export default {
  serve(api, { collectionAccounts: accounts, collectionSchemes: schemes, entities, terminals }) {
    /* ---- accounts ---- */

    /** By its own number, its owner's, or the owner's invite code. */
    const isSought = (number: string, ownerNo: string, { text }: Call) => {
      const owner = entities.find(ownerNo)
      const named = { 0: number, 1: ownerNo, 2: owner?.inviteCode }[text('searchType')]
      const type = text('entityType') || text('belongEntityType')
      return (!text('searchContent') || named === text('searchContent')) && (!type || owner?.type === type)
    }
    api.get(
      '/systemBackground/getCollectionAccountList',
      ['pageNo'],
      accounts.list({
        same: ['baseAccountChannelType', 'accountChannelType'],
        where: ({ number, entityNo }, call) => isSought(number, entityNo, call),
        show: ({ appPrivateKey: _, ...account }) => ({
          ...account,
          entityInfo: entities.infoOf(account.entityNo),
        }),
      }),
    )
    api.get(
      '/systemBackground/getCollectionAccountDetail',
      ['number'],
      accounts.detail((account) => ({ ...account, ...entities.infoOf(account.entityNo) })),
    )
    api.post(
      '/systemBackground/editCollectionAccount',
      ['entityNo', 'entityType', 'baseAccountChannelType', 'accountChannelType', 'executionType'],
      accounts.save(),
    )
    api.post('/systemBackground/deleteCollectionAccount', ['number'], (call) => {
      const isUsed = schemes.rows.some((scheme) =>
        Object.values(scheme.accounts).includes(call.text('number')),
      )
      if (isUsed) throw new Refusal('该账户已用于收款方案，请先修改方案')
      accounts.delete()(call)
    })

    /* ---- schemes ---- */

    api.get(
      '/collectionScheme/getList',
      ['pageNo', 'backgroundType'],
      schemes.list({
        where: ({ number, ownerNo = '' }, call) =>
          (!call.text('entityNo') || [call.text('entityNo'), SYSTEM].includes(ownerNo)) &&
          [SYSTEM, ...entities.theirs(call)].includes(ownerNo) &&
          isSought(number, ownerNo, call),
        show: ({ accounts: _, ...scheme }) => ({
          ...scheme,
          showEntityInfoDto: entities.infoOf(scheme.ownerNo ?? ''),
        }),
      }),
    )
    api.get('/collectionScheme/getDetail', ['schemeNo', 'backgroundType'], ({ text }) => {
      const { accounts: chosen, ...scheme } = schemes.get(text('schemeNo'))
      const terminal = terminals.find(scheme.relatedTerminalNo)
      const detail = {
        ...scheme,
        showEntityInfoDto: entities.infoOf(scheme.ownerNo ?? ''),
        relatedTerminalName: terminal?.name,
        relatedTerminalType: terminal?.type,
        detailList: Object.entries(chosen).map(([type, accountNo]) => ({
          type,
          accountNo,
          accountInfo: infoOf(accounts.get(accountNo)),
        })),
      }
      return { mdata: { detail } }
    })
    api.get(
      '/collectionScheme/getAccountListForScheme',
      ['pageNo', 'detailType', 'backgroundType'],
      (call) => {
        const owner = call.text('belongEntityNo')
        const found = accounts.rows.filter(
          (account) =>
            account.status === '1' &&
            (!owner || account.entityNo === owner) &&
            methods[call.text('detailType')]?.takes(account),
        )
        return {
          ldata: page(call, found).map((account) => ({
            accountNo: account.number,
            accountInfo: infoOf(account),
          })),
        }
      },
    )
    api.get('/terminal/selectList', operator, () => ({ ldata: terminals.rows }))
    api.get('/collectionScheme/manage', ['executionType', 'deleteFlag', 'backgroundType'], (call) => {
      const { text } = call
      if (text('deleteFlag') === '1') return schemes.delete('schemeNo')(call)
      const before = text('schemeNo') ? schemes.get(text('schemeNo')).accounts : {}
      /* A method that isn't sent stays as it was. */
      const chosen = Object.entries(methods)
        .map(([type, { name }]) => [type, call.sent[name] === undefined ? before[type] : text(name)])
        .filter(([, number]) => number)
      if (!text('title') || !chosen.length) throw new Refusal('请填写方案名称和收款账户')
      schemes.save(
        () => ({
          title: text('title'),
          remark: text('remark'),
          defaultFlag: text('defaultFlag'),
          relatedTerminalNo: text('relatedTerminalNo'),
          ownerNo: text('belongEntityNo'),
          accounts: Object.fromEntries(chosen),
        }),
        'schemeNo',
      )(call)
    })
  },
  examples: {
    'packageManager1/fund/collect-account/add-collect-account': { executionType: '2', number: '740104' },
    'packageManager1/fund/pay-scheme/add-update-pay-scheme': { executionType: '2', schemeNo: '750002' },
  },
} satisfies SampleFeature
