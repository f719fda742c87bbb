import { $toast } from '@/common/tools/toast'
import { topPage } from '@/platform/pages'

/** Before something that the user has written is lost: do they let it go? Once its page has left by itself, it is saved. */
export const askToDrop = (text = '内容还没有保存', cancelText = '继续编辑'): Promise<boolean> =>
  $toast.ask(`${text}，确定离开吗？`, undefined, {
    confirmText: '离开',
    cancelText,
    until: new Promise<void>((resolve) => topPage()?.events.on('hide', () => resolve())),
  })
