import { ref } from 'vue'
import { getRecord, postJson } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { gotoReg } from '@/store/registration'
import { beginSession } from '@/store/session'
import { told } from './usePhoneCheck'

/** One step of the club's registration: saves its fields, or skips them, and opens the step that the server names. */
export function useMeetStep(type: number) {
  const maySkip = ref(false)

  async function loadNecessity(): Promise<void> {
    type Settings = { bindDataConfigList?: { necessity?: string | number }[] }
    const answer = await getRecord<Settings>('/loginConfig/config')
    maySkip.value = sameCode(answer.bindDataConfigList?.[type]?.necessity, 1)
  }
  void loadNecessity()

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
    gotoReg(next)
  }

  return { maySkip, send, save }
}
