import { getRecord } from '@/common/api/base'
import { $storage } from '@/common/storage'
import { $toast } from '@/common/tools/toast'
import { restart } from '@/common/tools/utils'
import { beginSession } from '@/store/session'

/** Who continues as whom. */
export interface Agency {
  displayNickname?: string
  agentUserNo?: string
  targetUserNo?: string
}

/** Continues as the other user. Ends only when it fails, otherwise the app starts anew. */
export async function switchAs({ agentUserNo, targetUserNo }: Agency): Promise<void> {
  const answer = await getRecord<{ token: string }>('/help/getAgencyToken', {
    agentUserNo,
    targetUserNo,
  })
  if (!answer.token || !$storage.set('token', answer.token)) return $toast('切换失败，请重试')
  beginSession()
  restart()
  await new Promise(() => {})
}
