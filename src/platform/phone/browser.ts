import { closeCamera, openCamera } from './camera'
import { copy, readClipboard } from './clipboard'
import { chooseFiles } from './files'
import { fetched } from './fetched'
import { call, follow, openUrl } from './links'
import { choosePoint } from './map'
import { locate, position } from './position'
import { share } from './share'
import { PhoneError, type Phone } from './types'

const missing = (what: string): Promise<never> =>
  Promise.reject(new PhoneError('unsupported', `当前浏览器不支持${what}，请在App中使用`))

/** The answer that the browser remembers, or a new one: it asks when the thing itself is wanted. */
async function requestPermission(permission: 'camera' | 'phone' | 'location'): Promise<boolean> {
  if (permission === 'phone') return true
  const name = (permission === 'camera' ? 'camera' : 'geolocation') as PermissionName
  const known = await navigator.permissions?.query({ name }).catch(() => undefined)
  if (known && known.state !== 'prompt') return known.state === 'granted'
  try {
    if (permission === 'camera') closeCamera(await openCamera())
    else await locate()
    return true
  } catch (error) {
    return (error as PhoneError).reason !== 'refused'
  }
}

async function savePicture(picture: Blob, name?: string): Promise<void> {
  const href = URL.createObjectURL(picture)
  const extension = picture.type.split(/[/+]/)[1]?.replace('jpeg', 'jpg') ?? 'png'
  follow(href, { download: name ?? `${Date.now()}.${extension}` })
  setTimeout(() => URL.revokeObjectURL(href), 60_000)
}

export const browserPhone: Phone = {
  pay: (provider) => missing(provider === 'alipay' ? '支付宝支付' : '微信支付'),
  weChatLogin: () => missing('微信登录'),
  weChatShare: share,
  openMiniProgram: () => missing('打开小程序'),
  isInstalled: () => Promise.resolve(false),
  openUrl,
  scanCode: async () => (await fetched(import('./scanner'))).scanCode(),
  position,
  choosePoint,
  call,
  requestPermission,
  choosePictures: ({ count, source } = {}) =>
    chooseFiles({ count, accept: 'image/*', camera: source === 'camera' ? 'environment' : undefined }),
  chooseFiles,
  recordSelf: async () => (await fetched(import('./recorder'))).recordSelf(),
  savePicture,
  copy,
  readClipboard,
}
