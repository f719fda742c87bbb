import { askJson, get } from '@/common/api/base'
import { settings } from '@/common/settings'
import { useToolStore } from '@/store/modules/tool'
import { shareLink } from './shareLink'

/** A code can't hold a whole address: it leads here, with the number under which the server keeps the path. */
const LANDING = 'packageCustomer1/share/middle-page'

/** The picture of a QR code; every installation has it from the same server. */
const codePicture = (content: string): string =>
  `${settings.apiOrigin.release}/qrCode/image/create?content=${encodeURIComponent(content)}`

/** The picture of a code that opens a path of ours on the web. */
export async function webCode(path: string): Promise<string> {
  const [{ mdata }] = await Promise.all([
    get<{ mdata: { number: string } }>('/param/convert', { content: path }),
    useToolStore()
      .getDomainFunc()
      .catch(() => {}),
  ])
  return mdata?.number ? codePicture(shareLink(LANDING, { convertParams: mdata.number })) : ''
}

/** The picture of a code that opens a path of ours in the WeChat mini program. */
export async function miniProgramCode(path: string): Promise<string> {
  const { mdata } = await askJson<{ mdata: { image: string } }>('/weChat/getMiniProgramQRCode', {
    path: LANDING,
    param: path,
  })
  return mdata?.image ?? ''
}
