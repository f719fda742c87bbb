import { settings } from './settings'

/** The app's identity, as request headers and version checks name it. */
export const manifest = {
  name: 'Velantra',
  versionName: '0.15.40',
  versionCode: 1540,
  /** Where the app lives on its host. */
  base: '/mweb',
  homePath: 'shopPages/home/first',
  urlSchemes: ['pellorand', 'pld'],
  weChat: { loginAppId: settings.weChatAppId, payAppId: settings.weChatPayAppId },
}
