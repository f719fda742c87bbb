import { $toast } from '@/common/tools/toast'

/** Before something that the user has written is lost: do they let it go? */
export const askToDrop = (): Promise<boolean> =>
  $toast.ask('内容还没有保存，确定离开吗？', undefined, { confirmText: '离开', cancelText: '继续编辑' })
