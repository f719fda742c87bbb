import { defineStore } from 'pinia'
import { computed } from 'vue'
import { get, postJson } from '@/common/api/base'
import { fetchFile, uploadFile } from '@/common/api/files'
import { reported } from '@/platform/reported'
import { $storage } from '@/common/storage'
import { tellAndFail } from '@/common/tools/tellFailure'
import { $toast } from '@/common/tools/toast'
import { $nRouter } from '@/common/tools/router'
import { isEmpty } from '@/common/tools/utils'
import { device } from '@/platform/app'
import { phone } from '@/platform/phone'
import type { PageConfig } from '../pagesConfig'
import { field } from '../state'
import { useInfoStore } from '../selfShop/info'
import { useCopyStore } from './copy'
import { useEnvStore } from './env'

interface SaveImage {
  /** The picture: an address, a file, or a record that holds one under `imageKey`. */
  imageList?: unknown
  imageKey?: string
  isLocalUrl?: boolean
  isNotShowToast?: boolean
  toast?: string
}

interface ChatRequest {
  needParams?: Record<string, unknown>
  userView?: string
  entityNo?: string
}

const MINI_PROGRAM_TYPES = { release: 0, develop: 1, trial: 2 } as const

/** What many features need of the device and of each other's pages. */
export const useUtilsStore = defineStore('utils', () => {
  const [flags, storeFlags] = field({ isCreateChatLoadingFlag: false })
  const setFlag = (change: Partial<typeof flags.value>) => storeFlags({ ...flags.value, ...change })

  /** The configuration of the page on top, or its bare type and number: every request names them. */
  const [currentPageConfig, setCurrentPageConfig] = field<{ mdata: PageConfig } | null>(null)
  const [needSession, setNeedSession] = field('')

  const needSessionID = computed(() => needSession.value.split(';')[0]!)

  /** Forgets a WeChat authorisation that was under way. */
  function clearLoginInfo(): void {
    for (const key of ['alreadyAuth', 'needAuthType', 'isAuthing']) $storage.remove(key)
  }

  async function downloadFile(options: {
    downloadUrl: string
    isNotShowToast?: boolean
    toast?: string
  }): Promise<Blob> {
    const file = await fetchFile(options.downloadUrl).catch((error: Error) => {
      $toast('下载失败')
      throw reported(error)
    })
    if (!options.isNotShowToast) $toast(options.toast || '下载成功')
    return file
  }

  /** Saves one picture to the album. */
  async function saveImage({
    imageList,
    imageKey,
    isLocalUrl,
    isNotShowToast,
    toast,
  }: SaveImage): Promise<void> {
    if (!imageList) return $toast('请选择需要下载的图片')
    if (Array.isArray(imageList)) return $toast('暂不支持批量下载')
    const picture = imageKey ? (imageList as Record<string, unknown>)[imageKey] : imageList
    let file: Blob
    if (picture instanceof Blob) file = picture
    else if (isLocalUrl) file = await fetchFile(String(picture))
    else file = await downloadFile({ downloadUrl: String(picture), isNotShowToast: true })
    try {
      await phone.savePicture(file)
      if (!isNotShowToast) $toast(toast || '保存成功')
    } catch (error) {
      console.warn('保存失败', error)
    }
  }

  async function toPageProtocol({ type }: { type: string }): Promise<void> {
    await get('/user/getAgreementAndPolicy')
    const pages: Record<string, string> = { user: 'userAgreement', privacy: 'privacyPolicy' }
    if (pages[type]) void $nRouter.push(`/packageCustomer1/mine-info/agreement/${pages[type]}`)
  }

  /** Opens a conversation as a customer. Never rejects. */
  async function createChatRoom({
    needParams = {},
    userView = '0',
    entityNo = '',
  }: ChatRequest = {}): Promise<void> {
    setFlag({ isCreateChatLoadingFlag: true })
    try {
      const body = { operateEntityType: userView, type: 1, ...needParams }
      const { mdata } = await postJson<{ mdata: { chatRoomNo: string } }>('/chat/createChatRoom', body)
      const query = { chatRoomNo: mdata?.chatRoomNo, entityType: userView, entityNo }
      void $nRouter.push('/packageCustomer1/chat/content', query)
    } catch {
      // The user has been told.
    } finally {
      setFlag({ isCreateChatLoadingFlag: false })
    }
  }

  /** A conversation with the service of the tenant's app. */
  const chatWithService = (): Promise<void> =>
    createChatRoom({
      needParams: { type: '2', entityNo: $storage.get('appNo') },
      userView: '7',
      entityNo: useInfoStore().userInfoForSeller.customerNo,
    })

  async function copy(what: string | number | { data: unknown; toast?: string }): Promise<void> {
    if (isEmpty(what)) return
    const { data, toast } = typeof what === 'object' ? what : { data: what, toast: undefined }
    if (await useCopyStore().toClipboard(String(data || ''))) $toast(toast || '复制成功')
  }

  async function openWechatMiniProgram(program: {
    appId?: string
    path?: string
    envVersion?: string
  }): Promise<void> {
    if (!program.appId) return $toast('小程序APPID错误')
    const version = (program.envVersion || useEnvStore().envVersion) as keyof typeof MINI_PROGRAM_TYPES
    await phone
      .openMiniProgram({
        id: program.appId,
        path: program.path ?? '',
        type: MINI_PROGRAM_TYPES[version] ?? 0,
      })
      .catch((error: Error) => $toast(error.message))
  }

  /** Lets the user choose a picture and resolves with its address on the server. */
  async function upload(): Promise<string> {
    const [file] = await phone.choosePictures({ source: 'album' }).catch(tellAndFail)
    const options = { path: '/upload/getQRCodeShowImgUrl', part: 'picFile' }
    return (await uploadFile<{ ossUrl: string }>(file!, options)).ossUrl
  }

  const getScanInfo = (): Promise<string> => phone.scanCode().catch(tellAndFail)

  return {
    flags,
    currentPageConfig,
    needSession,
    needSessionID,
    tabRoutes: ['/shopPages/home/index', '/packageCustomer1/category/index', '/packageCustomer1/cart/index'],
    isIOS: device.platform === 'ios',
    isH5InWeChat: device.userAgent.includes('micromessenger'),
    isH5InAlipay: device.userAgent.includes('alipayclient'),
    isMpWeixin: false,
    setFlag,
    setNeedSession,
    setCurrentPageConfig,
    clearLoginInfo,
    saveImage,
    downloadFile,
    toPageProtocol,
    createChatRoom,
    chatWithService,
    copy,
    openWechatMiniProgram,
    upload,
    getScanInfo,
  }
})
