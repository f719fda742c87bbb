/*
 * Makes and lists QR codes and answers scans. A scan arrives in two ways: the app sends the
 * content and is told what to do itself, while a browser opens the address and gets a page or a
 * redirect. Both look up the code, choose the configuration for the scanning environment and
 * record a visit, unless the code is deleted.
 */
import type { HonoRequest } from 'hono'
import type { SampleFeature } from '..'
import { hostOf, type Call } from '../api'
import { addressOf, pictureOf, type Code, type Configuration } from '../codes'
import { sentFields } from '../collection'
import { newCode } from '../data/codes'
import { pageOf } from '../deeds'
import { pageOfGood } from '../goods'
import { webPage } from '../webPage'

/**
 * Of the fields that an edit sends, only these are taken over as changes.
 */
const KEPT = ['remark', 'configurationList', 'qrCodeContent', 'contentDto']

/** What tells an ordinary code from others, when nothing else is sent. */
const textOf = ({ text, phone, email }: Record<string, string>) => text || phone || email || ''

/** What the app has to do itself; all other targets have a page on the web. */
function handling(call: Call, target: Configuration): object {
  // The type may be a number or a text, hence String before the comparison.
  const { targetType, weChatMiniProgramOriginalId, weChatMiniProgramPath, sellerProductNo } = target
  switch (String(targetType)) {
    case '7':
      return { handleType: 7, handleParam: { weChatMiniProgramOriginalId, weChatMiniProgramPath } }
    case '15':
      return {
        handleType: 15,
        handleParam: { terminalType: '2', webLink: hostOf(call) + pageOfGood(sellerProductNo) },
      }
    // The two numberings differ here: target 21 is answered as handleType 17, whereas 7 and 15
    // keep their number.
    case '21':
      return { handleType: 17, redirectLinkNew: target.webLink }
    default:
      return {}
  }
}

/** The app says so in the address. */
function scanningApp(request: HonoRequest): string {
  const agent = request.header('user-agent') ?? ''
  // The address is asked before the browser's name, so the app's own mark wins whatever the user
  // agent says.
  if (request.query('entry') === 'pld') return '2'
  return /micromessenger/i.test(agent) ? '0' : /alipay/i.test(agent) ? '1' : '3'
}
/** Visits and configurations number the app and browsers the other way round. */
const environmentOf = (scanApp: string) => ({ 2: '3', 3: '2' })[scanApp] ?? scanApp

/** QR codes: making them, listing them, and what happens when somebody scans one. */
export default {
  serve(api, { codes, people }) {
    /* ---- lists ---- */

    const searched: Record<string, (code: Code, call: Call) => unknown[]> = {
      // Keyed by searchNoType, each entry gives the values of a code in which the search text may
      // occur, even as a part.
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
          // With an environment given, only its configurations remain, so a target must occur in
          // that environment and not just somewhere in the code.
          const configurations = code.configurationList.filter(
            ({ conditionType }) => !environment || String(conditionType) === environment,
          )
          const found = searched[text('searchNoType') || '0']!
          // Codes out of the recycle bin are the default. Codes with a parent show up only in a
          // search, and filtering by environment leaves only codes of type 0.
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
      const code = codes.own(call)
      const { number: numberStr, type, recycleFlag, contentDto, qrCodeContent } = code
      const facts = { ...codes.facts(call, code), numberStr }
      // Type 1 gives a single row with the content, other types one row per configuration. The
      // facts are spread after the configuration, so the code's own fields win where names
      // coincide.
      return {
        mdata: {
          qrCodeBaseInfo: { ...facts, recycleFlag, childQRCodeAmount: codes.below(numberStr).length },
          attributeInfo: facts.attributeInfo,
        },
        ldata:
          type === '1'
            ? [{ ...facts, contentDto, qrCodeContent }]
            : codes.configurations(code).map((one) => ({
                ...one,
                ...facts,
                qrCodeActionResponseDtoList: one.qrCodeActionDtoList,
              })),
      }
    })
    api.post('/qrCode/editQRCode', ['contentDto|configurationList'], (call) => {
      const kept = Object.entries(sentFields(call)).filter(([field]) => KEPT.includes(field))
      const { contentDto, ...changes } = Object.fromEntries(kept) as Partial<Code>
      // contentDto was taken out of the changes above and goes back in together with a content:
      // the one sent or, failing that, the text, phone or email, in this order.
      if (contentDto)
        Object.assign(changes, { contentDto, qrCodeContent: changes.qrCodeContent || textOf(contentDto) })
      // The owner arrives as entityNo and is put in place before save gets the same call.
      call.sent.ownerEntityNo = call.text('entityNo')
      // Built for each request, since the changes belong to it. Sending configurations makes a
      // code of type 0 even if contentDto comes along; an address is bound only with createType 2.
      return codes.save(() => changes, 'number', {
        ...newCode(people.loggedIn(call).number),
        type: changes.configurationList ? '0' : '1',
        boundUrl: call.text('createType') === '2' ? call.text('qrCodeUrl') : undefined,
      })(call)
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
      // Foreign content goes back unchanged, with urlFlag 1 if it begins with http: or https: and
      // 0 otherwise.
      if (!code) return { mdata: { urlFlag: Number(isAddress), redirectUrl: content } }
      // 3 is the app among configurations, while its visits are recorded as 2, as in
      // environmentOf.
      const target = codes.configuration(code, '3')
      const isDeleted = codes.isDeleted(code)
      // A deleted code is still described in the answer, but counts no visit and gets no handling.
      if (!isDeleted) codes.visit(code, { scanApp: '2', terminalType: '0', userNo: people.of(call)?.number })
      return {
        mdata: {
          urlFlag: Number(!!target),
          qrCodeFlag: 1,
          childQRCodeFlag: Number(!!code.parentNo),
          redirectUrl: target ? addressOf(call, { ...code, boundUrl: undefined }) : code.qrCodeContent,
          qrCodeListDto: codes.listed(call, code),
          ...(target && !isDeleted && handling(call, target)),
        },
      }
    })

    /* The page that a code leads to. */
    api.app.get('/q/:code', (context) => {
      const { searchParams, pathname } = new URL(context.req.url)
      const code = codes.scanned(pathname)
      const scanApp = scanningApp(context.req)
      const target = code && codes.configuration(code, environmentOf(scanApp))
      // A code that is unknown, has nothing for this environment or is deleted ends here, before a
      // visit is recorded.
      if (!target || codes.isDeleted(code))
        return context.html(webPage({ title: '二维码已失效', text: '它已被删除，或还没有内容。' }))
      // Only header is filled in, so what receives this call may use nothing else of it.
      const call = { header: (name) => context.req.header(name) ?? '' } as Call
      // Counted before this visit is recorded: the first scan has turn 0, the third has turn 2.
      const turn = codes.visitsOf(code).length
      const { code: shown, contactNo: qrCodeDisplayContentNo, ...page } = pageOf(target, turn, searchParams)
      // Comes before the redirect, so scans that lead elsewhere are recorded too, and after
      // pageOf, which says which contact was shown.
      codes.visit(code, { scanApp, userAgent: call.header('user-agent'), qrCodeDisplayContentNo })
      if (page.link) return context.redirect(page.link)
      // Without a code to show, the last entry is empty, and webPage has to cope with that.
      const pictures = [...(page.pictures ?? []), shown && pictureOf(call, String(shown))]
      return context.html(webPage({ ...page, pictures }))
    })
  },

  examples: { 'packageManager1/qrcode/qrcode-detail': { number: '840001', type: '0' } },
} satisfies SampleFeature
