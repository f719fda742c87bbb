import { fetchFile } from '@/common/api/files'
import { $toast } from '@/common/tools/toast'
import { phone } from '@/platform/phone'

/** Saves pictures to the album: all of them, or none when one can't be loaded. */
export async function savePictures(addresses: string[]): Promise<void> {
  if (!addresses.length) return $toast('请选择图片下载')
  $toast.showLoading('正在保存中...')
  try {
    const files = await Promise.all(addresses.map(fetchFile))
    for (const file of files) await phone.savePicture(file)
    $toast('下载成功')
  } catch {
    $toast('保存失败，请重试')
  }
}
