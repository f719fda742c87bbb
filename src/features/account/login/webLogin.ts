import { askJson } from '@/common/api/base'
import { reported } from '@/platform/reported'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { isWebAddress } from '@/common/tools/webView'
import { useUtilsStore } from '@/store/modules/utils'
import { requestLogin, type LoginAnswer } from './requestLogin'

/*
 * Logging in on WeChat's own page, for the app inside WeChat's browser. The page is left for it and loaded again, so
 * the progress lives in storage: under way ("isAuthing"), of which kind ("needAuthType"), page left ("alreadyAuth"). The
 * code comes back with an address, which anybody can write: it counts for minutes, and only with the mark of this trip.
 */

const PATIENCE = 5 * 60_000
interface Trip {
  since: number
  mark: string
}

const CONFIRMED_BY_USER = '1'

async function leaveForWeChat(): Promise<void> {
  const page = $nRouter.getCurrentPage()!
  const { code: _, ...query } = page.query
  const trip: Trip = { since: Date.now(), mark: crypto.getRandomValues(new Uint32Array(2)).join('') }
  const { mdata } = await askJson<{ mdata: { authorizationUrl: string } }>(
    '/getWechatPublicAuthorizationUrl',
    {
      agreement: location.protocol === 'https:' ? 1 : 0,
      route: `/${page.route}`,
      authorizationType: $storage.get('needAuthType'),
      extraParam: { ...query, authMark: trip.mark },
      addDomainFlag: true,
    },
  )
  if (!isWebAddress(mdata?.authorizationUrl)) {
    $toast('微信登录暂不可用')
    throw reported(new Error('no authorisation address'))
  }
  $storage.set('alreadyAuth', trip)
  location.replace(mdata.authorizationUrl)
}

export async function startAuth(type = CONFIRMED_BY_USER): Promise<void> {
  const { clearLoginInfo } = useUtilsStore()
  clearLoginInfo()
  $storage.set('needAuthType', type)
  $storage.set('isAuthing', 'true')
  await leaveForWeChat().catch((error) => {
    clearLoginInfo()
    throw error
  })
}

/**
 * Finishes an authorisation when the browser comes back with its code; false when there is none, or it fails. Marks of
 * one that was broken off are dropped, so that they never keep the login page from loading.
 */
export async function resumeAuth(complete: (answer: LoginAnswer) => Promise<void>): Promise<boolean> {
  const { clearLoginInfo } = useUtilsStore()
  const { code: authorizationCode, authMark } = $nRouter.getCurrentPage()?.query ?? {}
  const { since = 0, mark } = $storage.get<Trip | ''>('alreadyAuth') || {}
  const underWay = Date.now() - since < PATIENCE && authMark === mark
  const authorizationType = $storage.get('needAuthType')
  clearLoginInfo()
  if (!underWay || !authorizationCode) return false

  const params = { authorizationCode, authorizationType, userLoginType: '2', registerSourceType: '1' }
  try {
    const answer = await requestLogin(params)
    if (answer.mdata?.noneSilentAuthFlag) await startAuth(CONFIRMED_BY_USER)
    else await complete(answer)
    return true
  } catch {
    return false // the user has been told, and can log in otherwise
  }
}
