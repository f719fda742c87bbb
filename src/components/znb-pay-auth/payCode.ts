import { reported } from '@/platform/reported'
import { $storage } from '@/common/storage'
import { $toast } from '@/common/tools/toast'
import { phone, type PhoneError } from '@/platform/phone'
import { useUtilsStore } from '@/store/modules/utils'

/**
 * The one-time code that the server wants before some payments, from WeChat. Meanwhile storage says that an
 * authorisation is under way, and of which type. A failure has been told to the user.
 */
export async function payCode(type = '0'): Promise<string> {
  $storage.set('needAuthType', type)
  $storage.set('isAuthing', 'true')
  try {
    return await phone.weChatLogin()
  } catch (error) {
    $toast((error as PhoneError).message)
    throw reported(error as PhoneError)
  } finally {
    useUtilsStore().clearLoginInfo()
  }
}
