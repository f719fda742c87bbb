import { $toast } from '@/common/tools/toast'
import { useCopyStore } from '@/store/modules/copy'

/** Puts a text on the clipboard, says so, and tells whether it worked. */
export async function copy(text: string, tip = '已经复制到剪切板'): Promise<boolean> {
  const copied = await useCopyStore().toClipboard(text)
  if (copied) $toast(tip, 1500)
  return copied
}
