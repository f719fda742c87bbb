import { fetchFile } from '@/common/api/files'
import { $toast } from '@/common/tools/toast'
import { phone } from '@/platform/phone'

async function save(item: Blob | string): Promise<void> {
  if (typeof item !== 'string') return phone.savePicture(item)
  const name = item.split(/[?#]/)[0]!.split('/').pop()!
  await phone.savePicture(await fetchFile(item), name.includes('.') ? name : undefined)
}

/**
 * Saves pictures and videos to the album, given as files or by their addresses. Tells the user how it went, and the
 * caller whether all were saved. Also known as `saveImage`, `saveImg`, `downloadFile`.
 */
export async function saveToAlbum(...items: (Blob | string)[]): Promise<boolean> {
  if (items.length) $toast.showLoading('正在保存中...')
  const results = await Promise.allSettled(items.map(save))
  const saved = results.filter(({ status }) => status === 'fulfilled').length
  const all = saved > 0 && saved === items.length
  if (!items.length) $toast('没有需要保存的素材')
  else if (all) $toast('保存成功')
  else $toast(saved ? '部分素材保存失败' : '保存失败，请重试')
  return all
}
