import { defineStore } from 'pinia'
import { computed } from 'vue'
import { get } from '@/common/api/base'
import { uploadFile } from '@/common/api/files'
import { $storage } from '@/common/storage'
import { tellAndFail } from '@/common/tools/tellFailure'
import { $nRouter } from '@/common/tools/router'
import { device } from '@/platform/app'
import { phone } from '@/platform/phone'
import type { PageConfig } from '../globalData'
import { field } from '../state'

/** What many features need of the device and of each other's pages. */
export const useUtilsStore = defineStore('utils', () => {
  /** The configuration of the page on top, or its bare type and number: every request names them. */
  const [currentPageConfig, setCurrentPageConfig] = field<{ mdata: PageConfig } | null>(null)
  const [needSession, setNeedSession] = field('')

  /** Forgets a WeChat authorisation that was under way. */
  function clearLoginInfo(): void {
    for (const key of ['alreadyAuth', 'needAuthType', 'isAuthing']) $storage.remove(key)
  }

  async function toPageProtocol({ type }: { type: string }): Promise<void> {
    await get('/user/getAgreementAndPolicy')
    const pages: Record<string, string> = { user: 'userAgreement', privacy: 'privacyPolicy' }
    if (pages[type]) void $nRouter.push(`/packageCustomer1/mine-info/agreement/${pages[type]}`)
  }

  /** Lets the user choose a picture and resolves with its address on the server. */
  async function upload(): Promise<string> {
    const [file] = await phone.choosePictures({ source: 'album' }).catch(tellAndFail)
    const options = { path: '/upload/getQRCodeShowImgUrl', part: 'picFile' }
    return (await uploadFile<{ ossUrl: string }>(file!, options)).ossUrl
  }

  return {
    currentPageConfig,
    setCurrentPageConfig,
    clearLoginInfo,
    toPageProtocol,

    /* For others. */
    needSession,
    needSessionID: computed(() => needSession.value.split(';')[0]!),
    setNeedSession,
    upload,
    tabRoutes: ['/shopPages/home/index', '/packageCustomer1/category/index', '/packageCustomer1/cart/index'],
    isIOS: device.platform === 'ios',
    isH5InWeChat: device.userAgent.includes('micromessenger'),
    isH5InAlipay: device.userAgent.includes('alipayclient'),
    isMpWeixin: false,
  }
})
