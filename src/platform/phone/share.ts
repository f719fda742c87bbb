import { afterTap } from './afterTap'
import { PhoneError, type WeChatShare } from './types'

async function pictureFile(address: string): Promise<File[]> {
  const picture = await fetch(address).then((answer) => answer.blob())
  return [new File([picture], `picture.${picture.type.split('/')[1] ?? 'png'}`, { type: picture.type })]
}

async function shareData(content: WeChatShare): Promise<ShareData> {
  const { type, title, summary, href, imageUrl, miniProgram } = content
  if (type === 'picture' && imageUrl) {
    const files = await pictureFile(imageUrl).catch(() => []) // its host may keep it to itself
    return files.length && navigator.canShare?.({ files }) ? { files } : { title, url: imageUrl }
  }
  return { title, text: summary, url: href || miniProgram?.webUrl }
}

/** The system's own share sheet, on which the user finds WeChat. */
export async function share(content: WeChatShare): Promise<void> {
  if (!navigator.share) throw new PhoneError('unsupported', '当前浏览器不支持分享，请复制链接发送')
  const data = await shareData(content)
  await afterTap('分享', () => navigator.share(data))
}
