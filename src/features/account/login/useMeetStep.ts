import { computed } from 'vue'
import { getRecord, postJson } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { useAnswer } from '@/composables/useRecord'
import { beginSession, gotoReg } from '@/store/session'
import { told } from './usePhoneCheck'

/** One step of the club's registration: saves its fields, or skips them, and opens the step that the server names. */
export function useMeetStep(type: number) {
  type Settings = { bindDataConfigList?: { necessity?: string | number }[] }
  const { record: settings, load } = useAnswer(() => getRecord<Settings>('/loginConfig/config'))
  const maySkip = computed(() => sameCode(settings.value?.bindDataConfigList?.[type]?.necessity, 1))

  /** Resolves with the next step. */
  async function send(customerInfo: object = {}): Promise<number | undefined> {
    type Saved = { nextType?: number; token?: string }
    const { mdata } = await postJson<{ mdata: Saved }>('/bindDataConfig/save', { type, customerInfo })
    beginSession(mdata?.token) // members are who they have told to be
    return mdata?.nextType
  }

  async function save(customerInfo: object = {}): Promise<void> {
    const next = await send(customerInfo)
    if (Object.keys(customerInfo).length) await told()
    await gotoReg(next)
  }

  return { settings, load, maySkip, send, save }
}
