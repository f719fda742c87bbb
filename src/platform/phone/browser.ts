/*
 * Gathers the web's means into one `Phone`. What a browser has no way to do rejects as
 * `unsupported`, except the question whether an app is installed, which is answered with no. The
 * scanner and the recorder are loaded only when first called.
 */
import { device } from '../app'
import { afterTap } from './afterTap'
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
  // Calls go out as a `tel:` link, for which a page needs no permission.
  if (permission === 'phone') return true
  const name = (permission === 'camera' ? 'camera' : 'geolocation') as PermissionName
  // Undefined where the browser lacks this query or rejects the name; the question is then put by
  // using the thing itself.
  const known = await navigator.permissions?.query({ name }).catch(() => undefined)
  if (known && known.state !== 'prompt') return known.state === 'granted'
  try {
    // Opened only to make the browser ask, and closed at once so that the camera doesn't stay on.
    if (permission === 'camera') closeCamera(await openCamera())
    else await locate()
    return true
  } catch (error) {
    // Any other failure, such as having no camera, doesn't count as a refusal and gives true.
    return (error as PhoneError).reason !== 'refused'
  }
}

/** On iPhones only the system's own sheet leads to the album, and it takes all at once. */
async function saveFiles(files: File[]): Promise<void> {
  if (device.platform === 'ios' && navigator.canShare?.({ files }))
    return afterTap('保存', () => navigator.share({ files }))
  for (const file of files) {
    const href = URL.createObjectURL(file)
    follow(href, { download: file.name })
    // The download may still be reading the address after the click returns; revoking it later
    // lets the file's memory go.
    setTimeout(() => URL.revokeObjectURL(href), 60_000)
    await new Promise((resolve) => setTimeout(resolve, 200)) // Safari drops a download when the next comes at once
  }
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
  // Without a count, the default of 1 in `chooseFiles` applies.
  choosePictures: ({ count, source } = {}) =>
    chooseFiles({ count, accept: 'image/*', camera: source === 'camera' ? 'environment' : undefined }),
  chooseFiles,
  recordSelf: async () => (await fetched(import('./recorder'))).recordSelf(),
  saveFiles,
  copy,
  readClipboard,
}
