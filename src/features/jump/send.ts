/*
 * Hands content over to the clipboard, the album or WeChat. Each exported action merges two
 * sources: the JSON in the target's `param` and the item that the page has to share, where a
 * filled-in parameter goes before the item's field. handOver reads both and stops with a toast if
 * neither has a field; send adds the scene and tells of failures.
 */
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
  /**
   * The text that is copied or sent when the target brings none.
   */
  writing?: string
  /** A picture to save or send. */
  savePhoto?: string
  /**
   * The address of a shared page, and the webUrl of a mini program, which no parameter can
   * replace.
   */
  shareUrl?: string
}

export const NOTHING_TO_SHARE = '没有可分享的内容'

/**
 * What a target's `param` may hold as JSON.
 */
interface SendParams {
  text?: string
  srcUrl?: string
  title?: string
  url?: string
  icon?: string
  appid?: string
  path?: string
}

/** Does something with what the target names, or with what the page has to share. */
const handOver =
  (use: (param: SendParams, item: SharedItem) => unknown) =>
  (target: Target, item: SharedItem = {}) => {
    // A param that yields nothing counts as an empty object, so the page's item alone can do.
    const param = readJson<SendParams>(target.param) ?? {}
    // Counts fields, not their values: an item of { title: '' } still gets as far as `use`.
    return Object.keys({ ...param, ...item }).length ? use(param, item) : $toast(NOTHING_TO_SHARE)
  }

export const copyText = handOver((param, item) => {
  const text = param.text || item.writing
  return text && copy(text)
})

export const savePicture = handOver((param, item) => {
  const picture = param.srcUrl || item.savePhoto
  return picture && saveToAlbum(picture)
})

/** To a chat or to moments. */
const send =
  (content: (param: SendParams, item: SharedItem) => Omit<WeChatShare, 'scene'>) =>
  (scene: WeChatShare['scene']) =>
    handOver((param, item) => phone.weChatShare({ scene, ...content(param, item) }).catch(tellFailure))

/**
 * Takes the scene first and the target after it: sendText('chat')(target, item).
 */
export const sendText = send((param, item) => ({ type: 'text', summary: param.text || item.writing }))

export const sendPicture = send((param, item) => ({
  type: 'picture',
  title: param.title || item.title,
  imageUrl: param.srcUrl || item.savePhoto,
}))

export const sendPage = send((param, item) => ({
  type: 'page',
  title: param.title || item.title,
  href: param.url || item.shareUrl,
  imageUrl: param.icon || item.imageUrl,
}))

export const sendMiniProgram = send((param, item) => ({
  type: 'miniProgram',
  title: param.title || item.title,
  summary: param.text ?? '',
  imageUrl: param.icon || item.imageUrl,
  miniProgram: {
    id: param.appid || settings.miniProgramId,
    path: param.path || item.path,
    type: 0,
    webUrl: item.shareUrl,
  },
}))
