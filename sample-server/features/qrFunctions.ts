import type { SampleFeature } from '..'

/** By `targetType`: official accounts, those of enterprises, and those through which links get into WeChat. */
const accounts: Record<string, { numberStr: string; name: string; type: string }[] | undefined> = {
  1: [
    { numberStr: '970021', name: '山外小集客服', type: '2' },
    { numberStr: '970022', name: '山外小集门店', type: '2' },
  ],
  20: [{ numberStr: '970001', name: '山外小集', type: '0' }],
}
const official = [
  { numberStr: '970001', name: '山外小集', type: '0' },
  { numberStr: '970002', name: '山外茶友会', type: '1' },
]

/** What the functions of a QR code can lead to. */
export default {
  serve(api, { articles, people }) {
    api.get('/qrCode/getQRCodeTargetAccountList', ['targetType', 'entityNo', 'visitType'], ({ text }) => ({
      ldata: accounts[text('targetType')] ?? official,
    }))
    api.get('/article/transitList', ['pageNo', 'pageSize'], (call) => {
      people.loggedIn(call)
      return articles.list({ show: ({ number, title }) => ({ number, title }) })(call)
    })
  },
  examples: {
    'packageManager1/qrcode/action': { number: '840032', conditionType: '0', executionType: '2' },
    'packageManager1/qrcode/add-wechat': { forType: '22', type: 'add' },
  },
} satisfies SampleFeature
