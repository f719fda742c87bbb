import { defineStore, storeToRefs } from 'pinia'
import { ref } from 'vue'
import { get } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import type { BusinessInfo, Entity, SellerUser, ShopCustomer } from '../entities'
import { useLoginFlags } from '../loginFlags'
import { useAppManageStore } from '../modules/appManage'
import type { PageConfig } from '../pagesConfig'
import { globalData } from '../globalData'
import { field, persistedRecord, persistedValue, shown } from '../state'

/** What decides the tenant of this terminal. */
interface TerminalConfig {
  finalAppNo?: string
  /** "1": `finalAppNo` always wins. */
  forceCloudSet?: string | number
  /** "1": a number in a link may switch the tenant. */
  enableSwitchAppByQueryParam?: string | number
  pagesConfig?: PageConfig[]
}

export interface TenantResolution {
  appNo: string | null
  networkError: object | null
  pagesConfig: PageConfig[] | null
}

export interface Shop {
  number?: string
  [field: string]: unknown
}

interface Seller extends Entity {
  selectRealEstateNo?: string
  ownerUserInfo?: SellerUser['ownerUserInfo']
}

const isTransportFailure = (reason: unknown): reason is object =>
  (reason as { code?: number } | null)?.code === -1

function chooseTenant(terminal: TerminalConfig, stored: string, asked: string): string | null {
  const { finalAppNo, forceCloudSet, enableSwitchAppByQueryParam } = terminal
  if (finalAppNo && sameCode(forceCloudSet, 1)) return finalAppNo
  if (asked && (sameCode(enableSwitchAppByQueryParam, 1) || (!finalAppNo && !stored))) return asked
  return stored || finalAppNo || null
}

/** The tenant app, its shop and the chosen seller. */
export const useInfoStore = defineStore('info', () => {
  const flags = storeToRefs(useLoginFlags())

  const appNo = ref<string | null>($storage.get('appNo'))
  const sellerShopNo = persistedValue('sellerShopNo', '')
  const sellerUserInfo = persistedRecord<Partial<SellerUser>>('sellerUser', {})
  const userInfoForSeller = persistedRecord<ShopCustomer>('userInfoForSeller', {})
  const businessUserInfo = persistedRecord<BusinessInfo>('businessInfo', {})
  const envStatus = persistedValue('envStatus', '0')
  /** Inviter and live room, as they came with a link. */
  const sourceInviteCode = persistedValue('sourceInviteCode', '')
  const livenumber = persistedValue('livenumber', '')

  const [userInfo, setUserInfo] = field<Record<string, unknown>>({})
  const [shopInfo, setShopInfo] = field<Shop>({})
  const [useSelectShopFlag, setUseSelectShopFlag] = field(false)
  const [istrue, isget] = field<unknown>('')
  const [appInfo, setAppInfo] = field<{ number?: string; [field: string]: unknown }>({})
  const [loginInfo, setLoginInfo] = field<Record<string, unknown>>({})
  const [sellerInfo, setSellerInfo] = field<Partial<Seller>>({})

  function setAppNo(number?: string | null): void {
    appNo.value = number || null
    if (number) $storage.set('appNo', number)
    else $storage.remove('appNo')
  }

  function setSellerShopNo(number?: string): void {
    sellerShopNo.value = number ?? ''
    setUseSelectShopFlag(true)
  }

  const setSellerUserInfo = (record?: Partial<SellerUser>) => void (sellerUserInfo.value = record ?? {})
  const setUserInfoForSeller = (record?: ShopCustomer) => void (userInfoForSeller.value = record ?? {})
  const setBusinessInfo = (record?: BusinessInfo) => void (businessUserInfo.value = record ?? {})
  const setSourceInviteCode = (code: string) => void (sourceInviteCode.value = code)
  const setLivenumber = (number: string) => void (livenumber.value = number)
  const setEnvStatus = (status: string) => void (envStatus.value = status)

  /**
   * Decides which tenant app this terminal serves. Never rejects: offline, and with nothing stored, there is no
   * number, and `networkError` says why.
   */
  async function setAppNoFromCloudWhenEmpty({
    queryAppNo = '',
    forceCloudCheck = false,
  }: { queryAppNo?: string; forceCloudCheck?: boolean } = {}): Promise<TenantResolution> {
    const stored = $storage.get('appNo') || ''
    if (!forceCloudCheck && stored && (!queryAppNo || queryAppNo === stored)) {
      setAppNo(stored)
      return { appNo: stored, networkError: null, pagesConfig: null }
    }
    let terminal: TerminalConfig = {}
    let networkError: object | null = null
    try {
      terminal = (await get<{ mdata: TerminalConfig }>('/terminal/config', {})).mdata ?? {}
    } catch (error) {
      if (isTransportFailure(error)) networkError = error
    }
    const chosen = chooseTenant(terminal, stored, queryAppNo)
    if (queryAppNo && chosen !== queryAppNo) console.info(`不允许切换到应用 ${queryAppNo}`)
    if (chosen) setAppNo(chosen)
    return { appNo: chosen, networkError, pagesConfig: terminal.pagesConfig ?? null }
  }

  async function getAppInfo(): Promise<void> {
    await globalData.getAppNoSignalPromise
    const { mdata } = await get<{ mdata: { number: string } }>('/app/info', { number: $storage.get('appNo') })
    setAppInfo(mdata)
  }

  /** The user as customer of the current shop. True: they have to log in first, and the login page is open. */
  async function getSellerShopUserInfo(): Promise<true | void> {
    const { mdata } = await get<{ mdata: ShopCustomer & { needNotSilentAuthFlag?: unknown } }>(
      '/user/getSellerShopUserInfo',
      { sellerShopNo: sellerShopNo.value, sourceInviteCode: sourceInviteCode.value },
    )
    if (mdata?.needNotSilentAuthFlag) {
      void $nRouter.push('packageCustomer1/login/index')
      return true
    }
    setUserInfoForSeller(mdata)
    flags.loginStatus.value = true
    flags.isLogin.value = true
  }

  async function getSellerInfoFunc(): Promise<void> {
    const { ldata } = await get<{ ldata: Seller[] }>('/sellerEntity/switchList')
    const seller = ldata?.[0]
    if (!seller) return setSellerUserInfo({})
    $storage.set('selectRealEstateNo', seller.selectRealEstateNo ?? '')
    setSellerInfo(seller)
    void getSellerDefaultInfoFunc(seller)
  }

  /** Chooses a seller, together with its default app and shop. */
  async function getSellerDefaultInfoFunc(seller: Partial<Seller> = sellerInfo.value): Promise<void> {
    const { mdata } = await get<{ mdata: { appInfo?: Entity; shopInfo?: Entity } }>(
      '/sellerEntity/defaultInfo',
      {
        sellerEntityNo: seller.entityNo,
      },
    )
    const { entityNo = '', entityName = '', inviteCode, ownerUserInfo = {} } = seller
    setSellerUserInfo({
      operateEntityNo: entityNo,
      operateEntityType: '3',
      entityNo,
      entityName,
      name: entityName,
      inviteCode,
      entityType: '3',
      defaultAppInfo: mdata?.appInfo,
      defaultShopInfo: mdata?.shopInfo,
      ownerUserInfo,
    })
    const { setSelectAppInfoFunc, setSelectShopInfoFunc } = useAppManageStore()
    setSelectAppInfoFunc(mdata?.appInfo)
    setSelectShopInfoFunc(mdata?.shopInfo)
  }

  async function getBusinessInfoFunc(): Promise<void> {
    type Business = { businessEntityNo: string; businessEntityName: string; code: string }
    const { mdata } = await get<{ mdata: Business }>('/businessEntity/getBusinessBalance')
    setBusinessInfo({
      operateEntityNo: mdata?.businessEntityNo,
      entityNo: mdata?.businessEntityNo,
      operateEntityType: '1',
      entityType: '1',
      name: mdata?.businessEntityName,
      inviteCode: mdata?.code,
    })
  }

  async function getDefaultShop(): Promise<void> {
    const { mdata } = await get<{ mdata: Shop }>('/sellerShop/getDefaultSellerShopInfo')
    setSellerShopNo(mdata?.number)
    setShopInfo(mdata)
  }

  async function getSellerShopInfo(): Promise<void> {
    await getDefaultShop()
    const query = { sellerShopNo: sellerShopNo.value }
    const { mdata } = await get<{ mdata: Shop }>('/sellerShop/getSellerShopInfo', query)
    setShopInfo(mdata)
  }

  const getShopInfo = (): Promise<void> => (sellerShopNo.value ? getSellerShopInfo() : getDefaultShop())

  async function getUserInfo(): Promise<void> {
    const { mdata } = await get<{ mdata: { user: Record<string, unknown> } }>('/user/getInformation')
    setUserInfo(mdata?.user)
  }

  async function getEnvStatus(): Promise<void> {
    const { mdata } = await get<{ mdata: { env: string } }>('/tool/getEnv')
    setEnvStatus(mdata?.env ?? '0')
  }

  return {
    appNo: shown(appNo),
    sellerShopNo: shown(sellerShopNo),
    sellerUserInfo: shown(sellerUserInfo),
    userInfoForSeller: shown(userInfoForSeller),
    businessUserInfo: shown(businessUserInfo),
    envStatus: shown(envStatus),
    sourceInviteCode: shown(sourceInviteCode),
    livenumber: shown(livenumber),
    userInfo,
    shopInfo,
    useSelectShopFlag,
    istrue,
    appInfo,
    loginInfo,
    sellerInfo,
    setAppNo,
    setSellerShopNo,
    setSellerUserInfo,
    setUserInfoForSeller,
    setBusinessInfo,
    setEnvStatus,
    setUserInfo,
    setShopInfo,
    setUseSelectShopFlag,
    isget,
    setSourceInviteCode,
    setLivenumber,
    setAppInfo,
    setLoginInfo,
    setSellerInfo,
    setAppNoFromCloudWhenEmpty,
    getAppInfo,
    getSellerShopUserInfo,
    getSellerInfoFunc,
    getSellerDefaultInfoFunc,
    getBusinessInfoFunc,
    getDefaultShop,
    getSellerShopInfo,
    getShopInfo,
    getUserInfo,
    getEnvStatus,
  }
})
