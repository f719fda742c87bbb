import type { SampleFeature } from '..'

/** The orders that move money, and the lines that they leave in statements, for whoever looks after them. */
export default {
  serve(api, { ledger, entities, people }) {
    const ownerOf = (accountNo = '') => entities.find(ledger.accounts.find(accountNo)?.ownerNo ?? '')

    api.get('/payment/getPaymentOrderManageList', ['operateEntityType', 'pageNo', 'pageSize'], (call) => {
      const { text } = call
      const [searchType, sought, businessNo] = ['searchType', 'searchContent', 'businessEntityNo'].map(text)
      return ledger.orders.list({
        same: ['type', 'status'],
        time: {
          createTime: ['startCreateTime', 'endCreateTime'],
          finishTime: ['startFinishTime', 'endFinishTime'],
        },
        where: ({ number, from, to }) => {
          const owners = [ownerOf(from), ownerOf(to)]
          const isOf = (field: 'number' | 'inviteCode' | 'type', value?: string) =>
            !value || owners.some((owner) => owner?.[field] === value)
          return (
            isOf('inviteCode', text('inviteCode')) &&
            isOf('type', text('entityType')) &&
            (searchType === '0'
              ? number.includes(sought!)
              : isOf(searchType === '1' ? 'number' : 'inviteCode', sought)) &&
            (isOf('number', businessNo) ||
              owners.some((owner) => people.ofCustomer(owner?.number ?? '')?.businessEntityNo === businessNo))
          )
        },
        show: ledger.orderRecord,
        beside: () => ({ displayFlag: true }),
      })(call)
    })

    api.get('/payment/getRecordDetailList', ['pageNo', 'pageSize'], (call) => {
      const direction = Number(call.text('directionCode'))
      const served = entities.served(call)
      const open = ledger.accounts.rows
        .filter(({ ownerNo }) => served.includes(ownerNo))
        .map(({ number }) => number)
      const [kind, sought] = ['searchNoType', 'searchNo'].map(call.text)
      return ledger.bookings.list({
        where: ({ accountNo, orderNo, amount }) => {
          const found = kind === '2' ? ownerOf(accountNo)?.inviteCode : kind === '1' ? accountNo : orderNo
          return (
            open.includes(accountNo) &&
            (!direction || amount * direction > 0) &&
            (!sought || sought === found)
          )
        },
        show: ledger.lineRecord,
      })(call)
    })
  },
  examples: {
    'packageManager1/fund/fund-detail/index': { recordNo: '710061' },
  },
} satisfies SampleFeature
