import { html } from 'hono/html'
import type { SampleFeature } from '..'
import type { Call } from '../api'
import { addressOf, pictureOf, type Code, type Configuration } from '../codes'
import { sentFields } from '../collection'

const KEPT = ['remark', 'configurationList', 'qrCodeContent', 'contentDto']

/** What tells an ordinary code from others, when nothing else is sent. */
const textOf = ({ text, phone, email }: Record<string, string>) => text || phone || email

/** What the app has to do itself; all other targets have a page on the web. */
function handling(call: Call, target: Configuration): object {
  const { targetType, weChatMiniProgramOriginalId, weChatMiniProgramPath, sellerProductNo } = target
  const page = `http://${call.header('host')}/mweb/packageCustomer1/goods/pldProductDetail`
  switch (String(targetType)) {
    case '7':
      return { handleType: 7, handleParam: { weChatMiniProgramOriginalId, weChatMiniProgramPath } }
    case '15': {
      const webLink = `${page}?productNo=${encodeURIComponent(String(sellerProductNo))}`
      return { handleType: 15, handleParam: { terminalType: '2', webLink } }
    }
    case '21':
      return { handleType: 17, redirectLinkNew: target.webLink }
    default:
      return {}
  }
}

const scanningApp = (agent: string, entry: string) =>
  entry === 'pld' ? '2' : /micromessenger/i.test(agent) ? '0' : /alipay/i.test(agent) ? '1' : '3'
/** Visits and configurations number the app and browsers the other way round. */
const environmentOf = (scanApp: string) => ({ 2: '3', 3: '2' })[scanApp] ?? scanApp

/** QR codes: making them, listing them, and what happens when somebody scans one. */
export default {
  serve(api, { codes, people }) {
    /* ---- lists ---- */

    const searched: Record<string, (code: Code, call: Call) => unknown[]> = {
      0: ({ number, code }) => [number, code],
      1: ({ configurationList }) => configurationList.map((one) => String(one.sellerProductNo ?? '')),
      2: (code, call) => [codes.listed(call, code).ownerEntityInviteCode],
      3: (code, call) => [codes.listed(call, code).entityInviteCode],
      4: ({ remark }) => [remark],
      5: ({ attributes }) => attributes.map(({ attributeValue }) => attributeValue),
    }
    api.get(
      '/qrCode/getQRCodeList',
      ['pageNo', 'visitType'],
      codes.list({
        same: { type: 'qrCodeType' },
        where: (code, call) => {
          const { text } = call
          const [sought, environment, target] = ['searchNo', 'scanEnvironmentType', 'targetType'].map(text)
          const configurations = code.configurationList.filter(
            ({ conditionType }) => !environment || String(conditionType) === environment,
          )
          const found = searched[text('searchNoType') || '0']!
          return (
            code.recycleFlag === (text('recycleFlag') || '0') &&
            (!!sought || !code.parentNo) &&
            (!sought || found(code, call).some((one) => String(one).includes(sought))) &&
            (!environment || code.type === '0') &&
            (!target || configurations.some(({ targetType }) => String(targetType) === target))
          )
        },
        show: (code, call) => codes.listed(call, code),
      }),
    )
    api.get('/qrCode/recordDownloadQRCodeLog', ['qrCodeNo', 'type'], () => {})

    /* ---- one code ---- */

    api.get('/qrCode/getQRCodeDetail', ['number'], (call) => {
      const code = codes.get(call.text('number'))
      const { number: numberStr, type, recycleFlag, contentDto, qrCodeContent } = code
      const facts = { ...codes.facts(call, code), numberStr }
      return {
        mdata: {
          qrCodeBaseInfo: { ...facts, recycleFlag, childQRCodeAmount: codes.below(numberStr).length },
          attributeInfo: facts.attributeInfo,
        },
        ldata:
          type === '1'
            ? [{ ...facts, contentDto, qrCodeContent }]
            : code.configurationList.map((one) => ({
                ...one,
                ...facts,
                qrCodeActionResponseDtoList: one.qrCodeActionDtoList,
              })),
      }
    })
    api.post('/qrCode/editQRCode', ['entityNo', 'entityType', 'contentDto|configurationList'], (call) => {
      const known = codes.find(call.text('number'))
      const changes = Object.fromEntries(
        Object.entries(sentFields(call)).filter(([field]) => KEPT.includes(field)),
      )
      if (changes.contentDto) changes.qrCodeContent ||= textOf(changes.contentDto)
      const ownerNo = call.text('entityNo')
      if (known) return codes.change(() => ({ ...changes, ownerNo }))(call)
      const type = changes.configurationList ? '0' : '1'
      const { number } = codes.add({
        type,
        remark: '',
        recycleFlag: '0',
        configurationList: [],
        attributes: [],
        contents: [],
        ...changes,
        ownerNo,
        creatorNo: people.loggedIn(call).number,
      })
      const boundUrl = call.text('createType') === '2' ? call.text('qrCodeUrl') : undefined
      Object.assign(codes.get(number), { code: `Q${number}`, boundUrl })
      return { mdata: { number } }
    })
    api.post(
      '/qrCode/updateRecycleFlag',
      ['number', 'recycleFlag'],
      codes.change((_, { text }) => ({ recycleFlag: text('recycleFlag') })),
    )
    api.get('/qrCode/judgeQRCodeBindStatus', ['qrCodeUrl'], ({ text }) => ({
      mdata: { code: codes.free(text('qrCodeUrl')) },
    }))

    /* ---- scans ---- */

    api.get('/qrCode/analyzeQRCodeScanContent', ['content'], (call) => {
      const content = call.text('content')
      const code = codes.scanned(content)
      const isAddress = /^https?:/.test(content)
      if (!code) return { mdata: { urlFlag: Number(isAddress), redirectUrl: content } }
      const target = codes.configuration(code, '3')
      codes.visit(code, { scanApp: '2', terminalType: '0', userNo: people.of(call)?.number })
      return {
        mdata: {
          urlFlag: Number(!!target),
          qrCodeFlag: 1,
          childQRCodeFlag: Number(!!code.parentNo),
          redirectUrl: target ? addressOf(call, { ...code, boundUrl: undefined }) : code.qrCodeContent,
          qrCodeListDto: codes.listed(call, code),
          ...(target && handling(call, target)),
        },
      }
    })

    /* The page that a code leads to. */
    api.app.get('/q/:code', (context) => {
      const code = codes.scanned(new URL(context.req.url).pathname)
      if (!code || code.recycleFlag === '1') return context.notFound()
      const header = (name: string) => context.req.header(name) ?? ''
      const call = { header } as Call
      const userAgent = header('user-agent')
      const scanApp = scanningApp(userAgent, context.req.query('entry') ?? '')
      const target = codes.configuration(code, environmentOf(scanApp))
      if (scanApp !== '2') codes.visit(code, { scanApp, userAgent })
      const web = String(target?.webLink ?? '')
      if (/^https?:/.test(web)) return context.redirect(web)
      const picture =
        target?.showImgUrl || (target?.qrCodeContent && pictureOf(call, String(target.qrCodeContent)))
      const words = target?.pageTextContent ?? target?.sellerProductTitle ?? target?.accountName ?? ''
      return context.html(
        html`<!doctype html>
          <meta name="viewport" content="width=device-width" />
          <title>${target?.pageTitle ?? '山外小集'}</title>
          <body style="margin: 24px; font: 18px/1.6 sans-serif; white-space: pre-line">
            ${picture ? html`<img src="${picture}" alt="" style="max-width: 100%" />` : ''} ${words}
          </body>`,
      )
    })
  },

  examples: { 'packageManager1/qrcode/qrcode-detail': { number: '840001', type: '0' } },
} satisfies SampleFeature
