import { reported } from '@/common/reported'
import { $nRouter, Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { useLoginStore } from '@/store/modules/login'
import { requestLogin } from './requestLogin'

const pause = () => new Promise((resolve) => setTimeout(resolve, 300))

/** Says that it worked, and leaves time to read it. */
export async function told(): Promise<void> {
  $toast('操作成功')
  await pause()
}

/** Repeats the login that asked for it with a phone number. After a reload that login is gone and has to be made anew. */
export async function verifyKeptLogin(phoneNumber: string, verificationCode: string): Promise<void> {
  const kept = useLoginStore()
  if (!Object.keys(kept.loginParams).length) {
    $toast('登录已过期，请重新登录')
    void $nRouter.push('packageCustomer1/login/index', null, Mode.relaunch)
    throw reported(new Error('login gone'))
  }
  await requestLogin({ ...kept.loginParams, userLoginType: 7, phoneNumber, verificationCode })
  kept.setLoginParams()
  await told()
}
