import { defineStore, storeToRefs } from 'pinia'
import { computed, watch } from 'vue'
import { get, getRecord, post } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { $storage } from '@/common/storage'
import { party, type Role } from '@/common/tables'
import { phone } from '@/platform/phone'
import { fact } from '../fact'
import { useLoggedIn } from '../loggedIn'
import { ownerNow } from '../owner'
import { field, persistedValue, shown } from '../state'
import { useEnvStore } from './env'

export interface User {
  avatarUrl: string
  number?: string
  inviteCode?: string
  nickname?: string
  selfSetNickname?: string
  usedNickName?: string
  validDistRole?: number
  [field: string]: unknown
}

export interface PddInfo {
  bindPddPidStatus: number | string
  mobileUrl?: string
  schemaUrl?: string
}

export interface UpdateInfo {
  updateType?: number | string
  isValid?: number | string
  downloadURL?: string
  updateVersionText?: string
  [field: string]: unknown
}

type Device = Record<string, string>

const nobody = (): User => ({ avatarUrl: '' })

/** Who the user is, and in which role they act. */
export const useUserInfoStore = defineStore('userInfo', () => {
  const login = useLoggedIn()
  const { loggedIn } = storeToRefs(login)

  const [userInfo, setUserInfo] = field<User>(nobody())
  const [isCheck, setCheck] = field(false)
  const [isPddAuth, setPddAuth] = field(false)
  const [pddInfo, setPddAuthInfo] = field<PddInfo>({ bindPddPidStatus: 1 })
  const [updateInfo, setUpdateInfo] = field<UpdateInfo>({})
  const [isClickNotUpdate, setIsClickNotUpdate] = field(false)

  const userView = persistedValue<Role>('userView', party.user)
  /** Pages that the browser remembers from before may have it as a number. */
  const setView = (view: Role) => void (userView.value = String(view) as Role)

  const information = fact({
    of: ownerNow,
    ready: login.isLoggedIn,
    ask: (options) => getRecord<{ user: User }>('/user/getInformation', {}, options),
    hold: ({ user = nobody() }) =>
      setUserInfo({
        ...user,
        validDistRole: Number(user.validDistRole),
        usedNickName: user.selfSetNickname || user.nickname,
      }),
  })
  watch(loggedIn, (yes) => yes === false && setUserInfo(), { flush: 'sync' })

  async function versionUpdateStatus(query: Record<string, unknown> = {}): Promise<void> {
    const path = '/version/versionUpdateStatus'
    const answer = await get<{ mdata: UpdateInfo }>(path, query, { background: true }).catch(() => undefined)
    if (answer) setUpdateInfo(answer.mdata)
  }

  /** Is this version under review by the app store? */
  async function isIosCheck(): Promise<boolean> {
    const env = useEnvStore()
    const channel = env.terminalPlatform === 'ios' ? 1 : ''
    const query = { versionCode: env.pageVersionCode, channel }
    const answer = await getRecord<{ status: unknown }>('/version/checkVersionStatus', query)
    setCheck(sameCode(answer.status, 1))
    return isCheck.value
  }

  /** Records a share, a copy or a purchase; a visitor's for whoever has invited them. */
  async function recordHandle(operation: Record<string, unknown>): Promise<void> {
    const inviteCode = !loggedIn.value && $storage.get('sourceInviteCode')
    const record = { ...operation, ...(inviteCode && { inviteCode }) }
    await post('/record/recordUserOperation', record, { background: true })
  }

  async function judgePddAuthorizationStatus(): Promise<void> {
    const { mdata } = await get<{ mdata: PddInfo }>('/product/judgePddAuth')
    setPddAuthInfo(mdata)
    setPddAuth(!sameCode(pddInfo.value.bindPddPidStatus, 1))
  }

  /** Leads a user without a Pinduoduo binding to it. */
  async function goPddAuth(): Promise<void> {
    await judgePddAuthorizationStatus()
    if (!isPddAuth.value) return
    const { schemaUrl, mobileUrl } = pddInfo.value
    const url = schemaUrl && (await phone.isInstalled('pinduoduo')) ? schemaUrl : mobileUrl
    if (url) await phone.openUrl(url).catch((error) => console.warn(error))
  }

  /** Empties the clipboard. */
  const clearPanel = (): Promise<void> => phone.copy('').catch((error) => console.warn(error))

  /* For others. */

  const [deviceInfo, upDateDeviceInfo] = field<Device>({})
  const [isReject, setReject] = field(false)
  const [officialWeChat, setOfficialWeChat] = field('')
  const [businessInfo, setBusiness] = field<{ businessEntityNo?: string; [field: string]: unknown }>({})
  const [merchantInfo, setMerchant] = field<Record<string, unknown>>({})

  const updatedLoginStatus = (value: unknown) => void (loggedIn.value = Boolean(value))

  /** Takes over whether the user is logged in; their record follows. */
  async function checkLogin(loggedIn?: boolean): Promise<boolean | undefined> {
    updatedLoginStatus(loggedIn)
    if (loggedIn) void information.renew()
    return loggedIn
  }

  function setOAID(oaid: string): void {
    upDateDeviceInfo({ ...deviceInfo.value, oaid })
    $storage.setRecord('deviceInfo', deviceInfo.value)
  }

  function updateImei(): void {
    $storage.set('imeiReject', true)
    setReject(true)
  }

  /** The device's identifiers. A browser keeps them to itself, which counts as a refusal. */
  function getIMEI(): void {
    if (!Object.keys(deviceInfo.value).length) updateImei()
  }

  async function getOfficialWeChat(): Promise<void> {
    const answer = await getRecord<{ officialWeChat: string }>('/user/getOfficialWeChat')
    setOfficialWeChat(answer.officialWeChat)
  }

  const unread = {
    isLogin: computed(() => loggedIn.value === true),
    updatedLoginStatus,
    checkLogin,
    pddInfo,
    setPddAuth,
    setPddAuthInfo,
    setCheck,
    deviceInfo,
    upDateDeviceInfo,
    setOAID,
    isReject,
    updateImei,
    getIMEI,
    officialWeChat,
    setOfficialWeChat,
    getOfficialWeChat,
    businessInfo,
    setBusiness,
    merchantInfo,
    setMerchant,
  }

  return {
    ...unread,
    userInfo,
    isCheck,
    isPddAuth,
    updateInfo,
    userView: shown(userView),
    isClickNotUpdate,
    setUserInfo,
    setUpdateInfo,
    setIsClickNotUpdate,
    setView,
    informationKnown: information.known,
    getInformation: information.renew,
    versionUpdateStatus,
    isIosCheck,
    recordHandle,
    judgePddAuthorizationStatus,
    goPddAuth,
    clearPanel,
  }
})
