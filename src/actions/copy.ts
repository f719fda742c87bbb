import { $toast } from '@/common/tools/toast'
import { phone, type PhoneError } from '@/platform/phone'
import { useCopyStore } from '@/store/modules/copy'

/** Puts a text on the clipboard, and tells the user and the caller whether it worked. */
export async function copy(text: string, said = '已经复制到剪切板'): Promise<boolean> {
  const own = useCopyStore()
  const before = own.copyContent
  own.setCopyContent(text)
  try {
    await phone.copy(text)
  } catch (error) {
    own.setCopyContent(before)
    if ((error as PhoneError).reason !== 'cancelled') $toast('复制失败，请重新复制')
    return false
  }
  $toast(said, 1500)
  return true
}
