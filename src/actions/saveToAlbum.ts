import { fetchFile } from '@/common/api/files'
import { tellFailure } from '@/common/tools/tellFailure'
import { $toast } from '@/common/tools/toast'
import { phone, type PhoneError } from '@/platform/phone'

async function fileOf(item: Blob | string): Promise<File> {
  const content = typeof item === 'string' ? await fetchFile(item) : item
  const { type } = content
  const name = typeof item === 'string' ? item.split(/[?#]/)[0]!.split('/').pop()! : ''
  const extension = type.split(/[/+]/)[1]?.replace('jpeg', 'jpg') ?? 'png'
  return new File([content], name.includes('.') ? name : `${Date.now()}.${extension}`, { type })
}

/**
 * Saves pictures and videos to the album, given as files or by their addresses. Tells the user how it went, and the
 * caller whether all were saved.
 */
export async function saveToAlbum(...items: (Blob | string)[]): Promise<boolean> {
  if (items.length) $toast.showLoading('正在保存中...')
  const results = await Promise.allSettled(items.map(fileOf))
  const files = results.flatMap((result) => (result.status === 'fulfilled' ? result.value : []))
  $toast.clear()
  try {
    if (files.length) await phone.saveFiles(files)
  } catch (error) {
    tellFailure(error as PhoneError)
    return false
  }
  const all = files.length > 0 && files.length === items.length
  if (!items.length) $toast('没有需要保存的素材')
  else if (all) $toast('保存成功')
  else $toast(files.length ? '部分素材保存失败' : '保存失败，请重试')
  return all
}
