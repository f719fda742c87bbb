import { settings } from '@/common/settings'
import { tellFailure } from '@/common/tools/tellFailure'
import { $toast } from '@/common/tools/toast'
import { readJson } from '@/common/tools/utils'
import { copy } from '@/actions/copy'
import { saveToAlbum } from '@/actions/saveToAlbum'
import { phone, type WeChatShare } from '@/platform/phone'
import type { Target } from './target'

/** Something that a page has to share, such as a post. */
export interface SharedItem {
  number?: string
  title?: string
  imageUrl?: string
  /** Inside the mini program. */
  path?: string
  writing?: string
  /** A picture to save or send. */
  savePhoto?: string
  shareUrl?: string
}

export const NOTHING_TO_SHARE = '没有可分享的内容'

interface SendParams {
  text?: string
  srcUrl?: string
  title?: string
  url?: string
  icon?: string
  appid?: string
  path?: string
}

function content(code: number, param: SendParams, item: SharedItem): Omit<WeChatShare, 'scene'> {
  const title = param.title || item.title
  const imageUrl = param.icon || item.imageUrl
  switch (code) {
    case 212:
    case 216:
      return { type: 'text', summary: param.text || item.writing }
    case 213:
    case 217:
      return { type: 'picture', title, imageUrl: param.srcUrl || item.savePhoto }
    case 214:
    case 218:
      return { type: 'page', title, href: param.url || item.shareUrl, imageUrl }
    default: {
      const id = param.appid || settings.miniProgramId
      const miniProgram = { id, path: param.path || item.path, type: 0 as const, webUrl: item.shareUrl }
      return { type: 'miniProgram', title, summary: param.text ?? '', imageUrl, miniProgram }
    }
  }
}

/** Types 210 to 219: to the clipboard, the album, a chat (212 to 215) or moments (216 to 219). */
export async function send(code: number, target: Target, item: SharedItem = {}): Promise<void> {
  const param = readJson<SendParams>(target.param) ?? {}
  if (!Object.keys({ ...param, ...item }).length) return $toast(NOTHING_TO_SHARE)
  if (code === 210) {
    const text = param.text || item.writing
    return void (text && (await copy(text)))
  }
  if (code === 211) {
    const picture = param.srcUrl || item.savePhoto
    return void (picture && (await saveToAlbum(picture)))
  }
  const scene = code >= 216 ? 'moments' : 'chat'
  await phone.weChatShare({ scene, ...content(code, param, item) }).catch(tellFailure)
}
