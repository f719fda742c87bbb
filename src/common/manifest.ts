import { version } from '../../package.json'
import { settings } from './settings'

/** The app's identity, as request headers and version checks name it. */
export const manifest = {
  name: 'Velantra',
  versionName: version,
  versionCode: 1540,
  /** Where the app lives on its host. */
  base: '/mweb',
  homePath: 'shopPages/home/first',
  /** The installed web app answers to them with "web+" in front; see public/app.webmanifest. */
  urlSchemes: ['pellorand', 'pld'],
  weChat: { loginAppId: settings.weChatAppId, payAppId: settings.weChatPayAppId },
}
