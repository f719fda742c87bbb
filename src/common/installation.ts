/*
 * Settles at load time which environment and API origin this build belongs to, and turns that, the
 * stored choices and the device's data into request headers. The ending of the app name gives the
 * defaults; a stored choice goes before them, an origin only if it is permitted. One shared record
 * holds the facts about app and terminal. The base headers copy it whenever they are built, so a
 * field that changes later doesn't reach headers built before.
 */
import { device } from '@/platform/app'
import { manifest } from './manifest'
import { settings } from './settings'
import { $storage } from './storage'
import { isWebAddress } from './tools/webView'

/* What this installation is, and tells of itself with every request. */

export type EnvVersion = 'develop' | 'trial' | 'release'

/**
 * Only the very end of the name counts, and case matters: "Velantra体验版" is a trial, while a name
 * with neither ending is a release and so gets the release API.
 */
function versionOf(appName: string): EnvVersion {
  if (/(develop|开发版)$/.test(appName)) return 'develop'
  return /(trial|体验版)$/.test(appName) ? 'trial' : 'release'
}

export const ownVersion = versionOf(settings.nativeAppName)
export const ownOrigin = ownVersion === 'release' ? settings.apiOrigin.release : settings.apiOrigin.test

/**
 * Being listed here is also the permission to be used. Whole strings are compared, so an entry
 * with a slash at its end doesn't match the same origin without it.
 */
export const apiOrigins = [
  { label: '正式', value: settings.apiOrigin.release },
  { label: '测试', value: settings.apiOrigin.test },
  ...settings.presetOrigins,
]
/** Users of a released app can be talked into typing things: an address has to be one of the build. */
export const mayUseOrigin = (origin: string): boolean =>
  apiOrigins.some(({ value }) => value === origin) || (import.meta.env.DEV && isWebAddress(origin))

/** What developers have chosen, or else its own. */
export const chosenVersion = (): EnvVersion => $storage.get<EnvVersion>('envVersion') || ownVersion
/**
 * Checks the stored origin at each reading, so one that a later build no longer permits gives way
 * to `ownOrigin`, though it stays in storage. `get` gives null when storage fails, hence the empty
 * text.
 */
export function chosenOrigin(): string {
  const stored = $storage.get('origin') ?? ''
  return mayUseOrigin(stored) ? stored : ownOrigin
}

export const installation = {
  appNo: '',
  pageVersionName: manifest.versionName,
  pageVersionCode: manifest.versionCode,
  appChannel: '',
  terminalProgram: 'App',
  appNativePackageName: '',
  appNativeVersionName: '',
  appNativeVersionCode: '',
  appNativeName: settings.nativeAppName,
  pageLocationHost: '',
  miniProgramAppId: '',
  miniProgramVersionName: '',
  miniProgramVersionCode: '',
  testOutput: '',
  terminalModel: device.model,
  terminalBrand: '',
  terminalSystem: device.system,
  terminalPlatform: device.platform,
  terminalOsName: device.platform,
  terminalUniPlatform: 'web',
}

/** Tells whose app this is. */
export const TENANT_PATH = '/terminal/config'

/**
 * Its key in the headers is in lower case: an object spread over them replaces it only with the
 * same spelling, otherwise both keys remain.
 */
const FORM = 'application/x-www-form-urlencoded; charset=utf-8'

/** The headers that are the same for all requests of a run. */
export const baseHeaders = (): Record<string, string> => ({
  Accept: 'application/json',
  'App-Type': '0',
  'Terminal-Program': installation.terminalProgram,
  'App-Version': String(installation.pageVersionCode),
  'App-Channel': installation.appChannel,
  'App-Package-Name': installation.appNativePackageName,
  'App-Native-Package-Name': installation.appNativePackageName,
  'App-Native-Version-Name': installation.appNativeVersionName,
  'App-Native-Version-Code': installation.appNativeVersionCode,
  'App-Native-Name': encodeURIComponent(installation.appNativeName),
  'Mini-Program-App-Id': installation.miniProgramAppId,
  'Mini-Program-Version-Name': installation.miniProgramVersionName,
  'Mini-Program-Version-Code': installation.miniProgramVersionCode,
  'Page-Version-Name': installation.pageVersionName,
  'Page-Version-Code': String(installation.pageVersionCode),
  'Page-Location-Host': installation.pageLocationHost,
  'Terminal-Model': installation.terminalModel,
  'Terminal-Brand': installation.terminalBrand,
  'Terminal-System': installation.terminalSystem,
  'Terminal-Platform': installation.terminalPlatform,
  'Terminal-Os-Name': installation.terminalOsName,
  'Terminal-Uni-Platform': installation.terminalUniPlatform,
  'Env-Version': chosenVersion(),
  'Test-Output': encodeURIComponent(installation.testOutput),
  'content-type': FORM,
})

/** The headers that are read anew for each request. */
export function sessionHeaders(token: string): Record<string, string> {
  // Has to be stored as JSON text, as `setRecord` does; absent or unreadable, it leaves the four
  // terminal headers empty.
  const known = $storage.getRecord<Record<string, string>>('deviceInfo')
  return {
    'App-No': $storage.get('appNo') ?? '',
    Token: token,
    'Terminal-UUID': known?.uuid ?? '',
    'Terminal-IMEI': known?.imei ?? '',
    'Terminal-IDFA': known?.idfa ?? '',
    'Terminal-OAID': known?.oaid ?? '',
    'Shop-No': $storage.get('sellerShopNo') || '',
    'App-Id': manifest.weChat.loginAppId,
    'Source-Invite-Code': $storage.get('sourceInviteCode') || '',
  }
}
