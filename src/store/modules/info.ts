import { defineStore, storeToRefs } from 'pinia'
import { computed, ref, watch } from 'vue'
import { getRecord, getRows, isUnanswered, type CallOptions } from '@/common/api/base'
import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import { TENANT_PATH } from '@/common/installation'
import { $storage } from '@/common/storage'
import { party } from '@/common/tables'
import type { BusinessInfo, Entity, SellerUser, ShopCustomer } from '../entities'
import { fact } from '../fact'
import { useLoggedIn } from '../loggedIn'
import { useAppManageStore } from './appManage'
import { useOperateEntityStore } from './operateEntity'
import { useToolStore } from './tool'
import { useUserInfoStore, type User } from './userInfo'
import { changeOwner, handOver, owner, ownerNow, tenant } from '../owner'
import type { PageConfig } from '../globalData'
import { openLogin } from '../registration'
import { field, persistedRecord, persistedValue, shown } from '../state'

/** What decides the tenant of this terminal. */
interface TerminalConfig {
  finalAppNo?: Code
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

interface AppInfo {
  number?: string
  [field: string]: unknown
}

interface Seller extends Entity {
  selectRealEstateNo?: string
  ownerUserInfo?: SellerUser['ownerUserInfo']
}

/** Some apps take the words behind a link as part of it; and what is longer than a number or a code can be isn't one. */
const numberIn = (text: unknown): string => /^\d{1,32}(?!\d)/.exec(String(text ?? ''))?.[0] ?? ''
const codeIn = (text: unknown): string => /^\w{1,32}(?!\w)/.exec(String(text ?? ''))?.[0] ?? ''

function chooseTenant(terminal: TerminalConfig, stored = '', asked = ''): string | null {
  const { forceCloudSet, enableSwitchAppByQueryParam } = terminal
  const finalAppNo = numberIn(terminal.finalAppNo)
  if (finalAppNo && sameCode(forceCloudSet, 1)) return finalAppNo
  if (asked && (sameCode(enableSwitchAppByQueryParam, 1) || (!finalAppNo && !stored))) return asked
  return stored || finalAppNo || null
}

/** The tenant app, its shop and the chosen seller. */
export const useInfoStore = defineStore('info', () => {
  const login = useLoggedIn()
  const { loggedIn } = storeToRefs(login)

  const appNo = ref(numberIn($storage.get('appNo')))
  const sellerShopNo = persistedValue('sellerShopNo', '')
  const sellerUserInfo = persistedRecord<Partial<SellerUser>>('sellerUser', {})
  const userInfoForSeller = persistedRecord<ShopCustomer>('userInfoForSeller', {})
  const businessUserInfo = persistedRecord<BusinessInfo>('businessInfo', {})
  /** Inviter and live room, as they came with a link. */
  const sourceInviteCode = persistedValue('sourceInviteCode', '')
  const livenumber = persistedValue('livenumber', '')

  const [shopInfo, storeShopInfo] = field<Shop>({})
  const [useSelectShopFlag, setUseSelectShopFlag] = field(false)
  const [appInfo, setAppInfo] = field<AppInfo>({})
  const [sellerInfo, setSellerInfo] = field<Partial<Seller>>({})

  function setAppNo(number?: Code | null): void {
    const next = numberIn(number)
    const before = { tenant: appNo.value, owner: owner() }
    if (before.tenant && next !== before.tenant) leaveTenant()
    appNo.value = next
    if (next) $storage.set('appNo', next)
    else $storage.remove('appNo')
    if (!before.tenant) handOver(before.owner)
  }

  /** Another tenant has another shop and other customers. */
  function leaveTenant(): void {
    setAppInfo()
    setShopInfo()
    sellerShopNo.value = ''
    setUserInfoForSeller()
    loggedIn.value = undefined
    useToolStore().setDomainFunc()
  }

  function setSellerShopNo(number?: string): void {
    sellerShopNo.value = number ?? ''
    setUseSelectShopFlag(true)
  }

  const setSellerUserInfo = (record?: Partial<SellerUser>) => void (sellerUserInfo.value = record ?? {})
  function setUserInfoForSeller(record?: ShopCustomer): void {
    userInfoForSeller.value = record ?? {}
    if (record) customer.told()
  }
  function setShopInfo(record?: Shop): void {
    storeShopInfo(record)
    if (record) shop.told()
  }
  const setBusinessInfo = (record?: BusinessInfo) => void (businessUserInfo.value = record ?? {})
  if (sourceInviteCode.value) sourceInviteCode.value = codeIn(sourceInviteCode.value) // stored as it came, before
  /** A link whose code isn't one leaves the inviter as they were. */
  const setSourceInviteCode = (code: string) =>
    void (sourceInviteCode.value = codeIn(code) || (code && sourceInviteCode.value))
  const setLivenumber = (number: string) => void (livenumber.value = number)

  /**
   * Decides which tenant app this terminal serves. Never rejects: offline, and with nothing stored, there is no
   * number, and `networkError` says why.
   */
  async function setAppNoFromCloudWhenEmpty({
    queryAppNo = '',
    forceCloudCheck = false,
  }: { queryAppNo?: string; forceCloudCheck?: boolean } = {}): Promise<TenantResolution> {
    const stored = numberIn($storage.get('appNo'))
    const asked = numberIn(queryAppNo)
    if (!forceCloudCheck && stored && (!asked || asked === stored)) {
      setAppNo(stored)
      return { appNo: stored, networkError: null, pagesConfig: null }
    }
    let networkError: object | null = null
    const ask = <Row extends object>(path: string, data: object, options?: CallOptions) =>
      getRecord<Row>(path, data, { ...options, early: true }).catch((error): Partial<Row> => {
        if (isUnanswered(error)) networkError = error as object
        return {}
      })
    const terminal = await ask<TerminalConfig>(TENANT_PATH, {})
    /** Without an answer, the app stays where it is. */
    async function exists(number: string): Promise<boolean> {
      if (sameCode(number, terminal.finalAppNo)) return true
      const app = await ask<AppInfo>('/app/info', { number }, { background: true })
      return Object.keys(app).length > 0 || (number === stored && !!networkError)
    }
    let chosen: string | null = null
    for (const [known, wanted] of [[stored, asked], [stored], []] as const) {
      chosen = chooseTenant(terminal, known, wanted)
      if (!chosen || (await exists(chosen))) break
    }
    if (asked && chosen !== asked) console.info(`不允许切换到应用 ${asked}`)
    setAppNo(chosen)
    return { appNo: chosen, networkError, pagesConfig: terminal.pagesConfig ?? null }
  }

  const app = fact({
    of: tenant,
    ask: (options) => getRecord<AppInfo>('/app/info', { number: $storage.get('appNo') }, options),
    hold: setAppInfo,
  })

  let mustLogIn = false
  const customer = fact({
    of: ownerNow,
    ready: login.isLoggedIn,
    ask: (options) =>
      getRecord<ShopCustomer & { needNotSilentAuthFlag: Flag }>(
        '/user/getSellerShopUserInfo',
        { sellerShopNo: sellerShopNo.value, sourceInviteCode: sourceInviteCode.value },
        options,
      ),
    hold(record) {
      mustLogIn = isOn(record.needNotSilentAuthFlag)
      if (mustLogIn) return void openLogin()
      loggedIn.value = true
      setUserInfoForSeller(record)
    },
  })

  watch(loggedIn, (yes) => yes === false && setUserInfoForSeller(), { flush: 'sync' })

  /** The user as customer of the current shop. True: they have to log in first, and the login page is open. */
  async function getSellerShopUserInfo(): Promise<true | void> {
    await customer.renew()
    if (mustLogIn) return true
  }

  async function sellerWithDefaults(seller: Partial<Seller>, options?: CallOptions) {
    const { appInfo, shopInfo } = await getRecord<{ appInfo: Entity; shopInfo: Entity }>(
      '/sellerEntity/defaultInfo',
      { sellerEntityNo: seller.entityNo },
      options,
    )
    return { seller, appInfo, shopInfo }
  }

  function chooseSeller({ seller, appInfo, shopInfo }: Awaited<ReturnType<typeof sellerWithDefaults>>): void {
    const { entityNo = '', entityName = '', inviteCode, ownerUserInfo = {} } = seller
    const { setSelectAppInfoFunc, setSelectShopInfoFunc, forgetSelections } = useAppManageStore()
    if (entityNo !== sellerUserInfo.value.entityNo) forgetSelections()
    $storage.set('selectRealEstateNo', seller.selectRealEstateNo ?? '')
    setSellerUserInfo({
      operateEntityNo: entityNo,
      operateEntityType: party.seller,
      entityNo,
      entityName,
      name: entityName,
      inviteCode,
      entityType: party.seller,
      defaultAppInfo: appInfo,
      defaultShopInfo: shopInfo,
      ownerUserInfo,
    })
    setSelectAppInfoFunc(appInfo)
    setSelectShopInfoFunc(shopInfo)
  }

  /** The user chooses a seller, together with its default app and shop: other windows begin anew, too. */
  async function getSellerDefaultInfoFunc(seller: Partial<Seller> = sellerInfo.value): Promise<void> {
    chooseSeller(await sellerWithDefaults(seller))
    useOperateEntityStore().setOperateEntityInfo({})
    changeOwner()
    firstSeller.told()
  }

  const firstSeller = fact({
    of: ownerNow,
    ready: login.isLoggedIn,
    async ask(options) {
      const [seller] = await getRows<Seller>('/sellerEntity/switchList', {}, options)
      return seller && sellerWithDefaults(seller, options)
    },
    hold(found) {
      chosenSeller.told()
      if (found) {
        setSellerInfo(found.seller)
        chooseSeller(found)
      } else if (sellerUserInfo.value.entityNo) {
        setSellerUserInfo()
        useAppManageStore().forgetSelections()
        $storage.remove('selectRealEstateNo')
      }
    },
  })

  /** Their back office may have been taken away from the user since they chose it. */
  const chosenSeller = fact({
    of: owner,
    ready: login.isLoggedIn,
    ask: (options) => getRows<Seller>('/sellerEntity/switchList', {}, options),
    hold(sellers) {
      const isTheirs = sellers.some(({ entityNo }) => sameCode(entityNo, sellerUserInfo.value.entityNo))
      if (!isTheirs) void firstSeller.renew({ background: true })
    },
  })

  /** The seller that was chosen before, else the user's first. What can't do without asks `fresh`: there may be one by now. */
  async function sellerKnown(options?: CallOptions & { fresh?: boolean }): Promise<void> {
    if (sellerUserInfo.value.entityNo) void chosenSeller.known({ background: true })
    else await firstSeller.known(options)
  }

  type Business = { businessEntityNo: string; businessEntityName: string; code: string }
  const business = fact({
    of: ownerNow,
    ready: login.isLoggedIn,
    ask: (options) => getRecord<Business>('/businessEntity/getBusinessBalance', {}, options),
    hold: ({ businessEntityNo, businessEntityName, code }) =>
      setBusinessInfo({
        operateEntityNo: businessEntityNo,
        entityNo: businessEntityNo,
        operateEntityType: party.business,
        entityType: party.business,
        name: businessEntityName,
        inviteCode: code,
      }),
  })

  const shop = fact({
    of: owner,
    async ask(options) {
      const { number } = await getRecord<Shop>('/sellerShop/getDefaultSellerShopInfo', {}, options)
      const about = { sellerShopNo: number ?? '' }
      const record = await getRecord<Shop>('/sellerShop/getSellerShopInfo', about, options)
      return { number, record }
    },
    hold({ number, record }) {
      setSellerShopNo(number)
      setShopInfo(record)
    },
  })

  /* For others. */

  const [istrue, isget] = field<unknown>('')
  const [loginInfo, setLoginInfo] = field<Record<string, unknown>>({})
  const envStatus = persistedValue('envStatus', '0')
  const setEnvStatus = (status: string) => void (envStatus.value = status)

  async function getEnvStatus(): Promise<void> {
    const answer = await getRecord<{ env: string }>('/tool/getEnv')
    setEnvStatus(answer.env ?? '0')
  }

  async function getDefaultShop(): Promise<void> {
    const shop = await getRecord<Shop>('/sellerShop/getDefaultSellerShopInfo')
    setSellerShopNo(shop.number)
    setShopInfo(shop)
  }

  const unread = {
    istrue,
    isget,
    loginInfo,
    setLoginInfo,
    envStatus: shown(envStatus),
    setEnvStatus,
    getEnvStatus,
    useSelectShopFlag,
    setUseSelectShopFlag,
    setSellerShopNo,
    getDefaultShop,
    getShopInfo: (): Promise<void> => (sellerShopNo.value ? shop.renew() : getDefaultShop()),
    sellerInfo,
    setSellerInfo,
    getSellerInfoFunc: firstSeller.renew,
    setAppInfo,
    getAppInfo: app.renew,
    userInfo: computed(() => useUserInfoStore().userInfo),
    setUserInfo: (record?: User) => useUserInfoStore().setUserInfo(record),
    getUserInfo: () => useUserInfoStore().getInformation(),
  }

  return {
    ...unread,
    appNo: shown(appNo),
    sellerShopNo: shown(sellerShopNo),
    sellerUserInfo: shown(sellerUserInfo),
    userInfoForSeller: shown(userInfoForSeller),
    businessUserInfo: shown(businessUserInfo),
    sourceInviteCode: shown(sourceInviteCode),
    livenumber: shown(livenumber),
    shopInfo,
    appInfo,
    setAppNo,
    setSellerUserInfo,
    setUserInfoForSeller,
    setBusinessInfo,
    setShopInfo,
    setSourceInviteCode,
    setLivenumber,
    setAppNoFromCloudWhenEmpty,
    appKnown: app.known,
    customerKnown: customer.known,
    businessKnown: business.known,
    sellerKnown,
    shopKnown: shop.known,
    getSellerShopUserInfo,
    getSellerDefaultInfoFunc,
    getBusinessInfoFunc: business.renew,
    getSellerShopInfo: shop.renew,
  }
})
