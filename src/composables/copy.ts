import { $toast } from '@/common/tools/toast'
import { phone } from '@/platform/phone'
import { useCopyStore } from '@/store/modules/copy'

/**
 * Puts a text on the clipboard, says so, and tells whether it worked. The app remembers what it copied itself, so that
 * it never takes it for something the user found elsewhere.
 */
export async function copy(text: string, tip = '已经复制到剪切板', toast = true): Promise<boolean> {
  const own = useCopyStore()
  const before = own.copyContent
  own.setCopyContent(text)
  try {
    await phone.copy(text)
    if (toast) $toast(tip, 1500)
    return true
  } catch {
    own.setCopyContent(before)
    $toast('复制失败，请重新复制')
    return false
  }
}
