import type { SampleFeature } from '..'

/** Codes of the shop's own, and what a scanned one means. */
export default {
  serve(api) {
    api.post('/qrCode/editQRCode', ['contentDto', 'entityNo', 'entityType'], () => ({
      mdata: { number: '840001' },
    }))
    api.get('/qrCode/analyzeQRCodeScanContent', ['content'], ({ text }) => ({
      mdata: { urlFlag: /^https?:/.test(text('content')) ? 1 : 0, redirectUrl: text('content') },
    }))
  },
} satisfies SampleFeature
