/**
 * What the phone under the app can do. A failure rejects with a PhoneError, in words for the user.
 */
export interface Phone {
  /** Pays through another app: `order` is what the server answered for it. */
  pay(provider: 'alipay' | 'wxpay', order: unknown): Promise<void>

  /** A one-time code for the server. */
  weChatLogin(): Promise<string>
  weChatShare(content: WeChatShare): Promise<void>
  openMiniProgram(program: MiniProgram): Promise<void>

  /** False also where nobody can tell. */
  isInstalled(app: AppName): Promise<boolean>
  /** Hands an address to the system: a page to the browser, another app's link to that app. */
  openUrl(url: string): Promise<void>

  scanCode(): Promise<string>
  /** In the system of Chinese maps, unless that of satellites is asked for. */
  position(system?: 'gcj02' | 'wgs84'): Promise<Position>
  choosePoint(near?: Position): Promise<Place>

  call(phoneNumber: string): Promise<void>
  requestPermission(permission: 'camera' | 'phone' | 'location'): Promise<boolean>

  choosePictures(options?: { count?: number; source?: 'album' | 'camera' | 'any' }): Promise<File[]>
  chooseFiles(options?: { count?: number; accept?: string }): Promise<File[]>
  /** A video of whoever holds the phone, taken on the spot. */
  recordSelf(): Promise<File>
  /** Pictures and videos go to the album, where the system lets them. */
  saveFiles(files: File[]): Promise<void>

  copy(text: string): Promise<void>
  /** The empty text when there is none, or it may not be read; nothing when it takes a tap. */
  readClipboard(): Promise<string | undefined>
}

export type AppName = 'weChat' | 'alipay' | 'taobao' | 'jd' | 'pinduoduo' | 'meituan'

export interface WeChatShare {
  scene: 'chat' | 'moments'
  type: 'text' | 'picture' | 'page' | 'miniProgram'
  title?: string
  summary?: string
  href?: string
  imageUrl?: string
  miniProgram?: MiniProgram & { webUrl?: string }
}

export interface MiniProgram {
  id: string
  path?: string
  /** 0 release, 1 develop, 2 trial. */
  type?: 0 | 1 | 2
}

/** In the GCJ-02 system, unless asked for otherwise. */
export interface Position {
  latitude: number
  longitude: number
}

export interface Place extends Position {
  name: string
  address: string
}

export type PhoneFailure = 'cancelled' | 'refused' | 'unsupported' | 'failed'

export class PhoneError extends Error {
  override name = 'PhoneError'
  constructor(
    readonly reason: PhoneFailure,
    message: string,
  ) {
    super(message)
  }
}
