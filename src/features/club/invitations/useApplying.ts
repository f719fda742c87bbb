import { postJson } from '@/common/api/base'
import type { Flag } from '@/common/codes'
import { useBusy } from '@/composables/useBusy'
import { passedRealName } from '@/features/account/realName'
import type { OperateEntity } from '@/store/entities'
import { askLogin } from '@/store/session'
import { say, type Invitation } from './invitation'

/**
 * Lets the user apply for an invitation, after a question: `const apply = useApplying(list.reload)`, and `apply(invitation)`.
 * With `priced`, the question tells what there is to earn; `sender` goes along with the application.
 */
export function useApplying(
  reload: () => Promise<unknown>,
  { priced = false, sender }: { priced?: boolean; sender?: () => Promise<OperateEntity> } = {},
) {
  const { run } = useBusy()

  return (invitation: Invitation) => {
    const { number, unitPrice } = invitation
    const beside = priced ? { amount: unitPrice } : {}

    async function apply(): Promise<void> {
      type Result = { mdata: { faceVerifyPassed?: Flag } }
      const data = { number, ...(await sender?.()) }
      const { mdata } = await postJson<Result>('/inviteAppointment/apply', data)
      if (!(await passedRealName(mdata))) return
      void reload()
      await say('applied', { success: true }, beside)
    }

    return run(async () => {
      if (await askLogin()) await say('apply', { button: '确定报名', action: apply }, beside)
    })
  }
}
