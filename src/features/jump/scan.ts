import { openMiniProgram } from '@/actions/openMiniProgram'
import { getRecord } from '@/common/api/base'
import { sameCode, isOn, type Flag } from '@/common/codes'
import { settings } from '@/common/settings'
import { $nRouter } from '@/common/tools/router'
import { tellFailure } from '@/common/tools/tellFailure'
import { isWebAddress } from '@/common/tools/webView'
import { currentSeller } from '@/store/acting'
import { overlay } from '@/platform/overlay'
import { phone } from '@/platform/phone'
import { useLoggedIn } from '@/store/loggedIn'
import { openAlipay, openInside } from './links'
import type { Target } from './target'

/** What the server makes of a scanned text. */
export interface Analysis {
  /** What counts in place of the text. */
  redirectUrl?: string
  /** It is a link that the app may open. */
  urlFlag?: Flag
  /** 7 a mini program, 17 Alipay or the system's browser, 15 by terminal; anything else inside the app. */
  handleType?: string | number
  handleParam?: {
    weChatMiniProgramOriginalId?: string
    weChatMiniProgramPath?: string
    /** "1" mini program, "2" web. */
    terminalType?: string | number
    appOriginId?: string
    miniProgramLink?: string
    webLink?: string
  }
  redirectLinkNew?: string
  /** A code of this platform. */
  qrCodeFlag?: Flag
  inviteCode?: string
}

interface ScanOptions {
  /** The link may be opened at once; else the result page shows it. */
  direct?: boolean
  supportCreate?: unknown
}

/** Asks the server what a scanned text means. */
export const analyse = <More = object>(
  content: string,
  supportCreate?: unknown,
): Promise<Partial<Analysis & More>> =>
  getRecord<Analysis & More>('/qrCode/analyzeQRCodeScanContent', {
    sellerEntityNo: currentSeller().entityNo,
    content,
    supportCreate,
  })

/** Codes of the platform learn that they were opened in the app, and who invited. */
export function marked(link: string, analysis: Analysis): string {
  if (!isOn(analysis.qrCodeFlag) || !isWebAddress(link)) return link
  const url = new URL(link)
  const invited = useLoggedIn().loggedIn && analysis.inviteCode
  const marks = ['entry=pld', invited && `inviteCode=${encodeURIComponent(invited)}`]
  url.search = [url.search.slice(1), ...marks].filter(Boolean).join('&')
  return url.href
}

/** Opens the link that a scanned text is. */
export async function followLink(link: string, analysis: Analysis): Promise<void> {
  const { handleType, handleParam = {} } = analysis
  if (sameCode(handleType, 7)) {
    const { weChatMiniProgramOriginalId: appId, weChatMiniProgramPath: path } = handleParam
    return openMiniProgram({ appId, path })
  }
  if (sameCode(handleType, 17)) return openAlipay(analysis.redirectLinkNew)
  if (sameCode(handleType, 15)) {
    if (sameCode(handleParam.terminalType, 1))
      return openMiniProgram({ appId: handleParam.appOriginId, path: handleParam.miniProgramLink })
    if (sameCode(handleParam.terminalType, 2)) return openInside(handleParam.webLink)
  }
  return openInside(marked(link, analysis))
}

/** Opens what a scanned text means, or shows the result page. */
export async function openScanned(
  text: string,
  { direct = false, supportCreate }: ScanOptions = {},
): Promise<void> {
  const answer = await analyse(text, supportCreate)
  if (isOn(answer.urlFlag) && direct) await followLink(answer.redirectUrl || text, answer)
  else
    void $nRouter.push('/packageManager1/scan-detail/scan-detail', {
      content: { result: text },
      visit: 2,
      supportCreate,
    })
}

const optionsOf = (target: Target): ScanOptions => ({
  direct: sameCode(target.actionType, 0),
  supportCreate: target.supportCreate,
})

/** Scans with the camera, once the user knows what for. */
export async function scan(target: Target): Promise<void> {
  const permission = await overlay(() => import('@/components/znb-app-permissions/znb-app-permissions.vue'))
  if (!(await permission.open('camera', 'scan'))) return
  const text = await phone.scanCode().catch(tellFailure)
  if (text) await openScanned(text, optionsOf(target))
}

/** Opens a code that the tenant has named: by its number, or by what stands in it. */
export async function openNamedCode({ qrcodeNo = '' }: Target): Promise<void> {
  const text = Number(qrcodeNo) ? `${settings.shortLinkHost}/q/${qrcodeNo}` : qrcodeNo
  await openScanned(text, { direct: true, supportCreate: '0' })
}
