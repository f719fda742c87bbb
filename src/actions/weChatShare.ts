import { $toast } from '@/common/tools/toast'
import { appEvents } from '@/platform/events'
import { phone, type PhoneError, type WeChatShare } from '@/platform/phone'
import { useUserInfoStore } from '@/store/modules/userInfo'

export type ShareScene = WeChatShare['scene']

export interface ShareConfig {
  /** 0 a page: link, title, summary and thumbnail; 1 a text: the summary; 2 a picture: `imageUrl`. */
  type?: 0 | 1 | 2
  href?: string
  title?: string
  summary?: string
  imageUrl?: string
}

export interface ShareOptions {
  /** The server counts the share, for the item of this number or for none. */
  record?: { itemId?: string }
  /** Covers the page until WeChat has taken over. */
  indicator?: boolean
}

const TYPES = ['page', 'text', 'picture'] as const
const RECORD_TYPES = { copy: 2, chat: 4, moments: 5 }

/** Nobody waits for it. */
export function recordShare(way: keyof typeof RECORD_TYPES, itemId = ''): void {
  const operation = { externalItemId: itemId, recordType: RECORD_TYPES[way], superRecordType: 0 }
  void useUserInfoStore().recordHandle(operation)
}

/** A browser can't tell what is installed, but its own share sheet leads to WeChat as well. */
const canShare = async (): Promise<boolean> => 'share' in navigator || (await phone.isInstalled('weChat'))

function showIndicator(): () => void {
  let shown = true
  const hide = () => {
    if (shown) $toast.clear()
    shown = false
    appEvents.off('app-show', hide)
  }
  $toast.showLoading('正在准备分享内容')
  // Whoever comes back from WeChat without an answer must not find the page covered.
  appEvents.on('app-show', hide)
  return hide
}

/** `missing`: there is no way to WeChat, and nothing has been shared or counted. */
export type ShareOutcome = 'shared' | 'failed' | 'missing'

/** Shares to a chat or to moments, and tells the user how it went. */
export async function shareToWeChat(
  scene: ShareScene,
  { type = 0, ...content }: ShareConfig,
  { record, indicator }: ShareOptions = {},
): Promise<ShareOutcome> {
  if (!(await canShare())) {
    $toast(`当前浏览器不支持分享，请${type === 2 ? '保存图片' : '复制链接'}后发送`)
    return 'missing'
  }
  if (record) recordShare(scene, record.itemId)
  const given = Object.fromEntries(Object.entries(content).filter(([, value]) => value))
  const hide = indicator ? showIndicator() : () => {}
  try {
    await phone.weChatShare({ scene, type: TYPES[type], ...given })
    hide()
    $toast({ title: '已分享', icon: 'success', duration: 2000 })
    return 'shared'
  } catch (error) {
    hide()
    if ((error as PhoneError).reason !== 'cancelled') $toast('分享失败')
    return 'failed'
  }
}
