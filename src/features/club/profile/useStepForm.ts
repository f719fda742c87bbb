import type { Stored } from '@/common/tools/draft'
import { computed, ref } from 'vue'
import { getExisting, getRows } from '@/common/api/base'
import { isOneOf, type Code } from '@/common/codes'
import { useForm, type DraftOptions } from '@/composables/useForm'
import type { SavedProfile } from '@/features/account/profile/fields'
import { useMeetStep } from '@/features/account/login/useMeetStep'
import { gotoReg } from '@/store/session'

/** How far a member's registration is, and what they have told in it. */
export interface Registration {
  customerInfo?: SavedProfile & Proofs & { labelNoList?: Code[] }
  wechatInfo?: string
}

/** What shows that members are who they say. */
export interface Proofs {
  avatarNo?: string
  avatarUrl?: string
  photographList?: { imgNo: string; imgUrl: string }[]
  videoNo?: string
  videoUrl?: string
}

export const getRegistration = () => getExisting<Registration>('/bindDataConfig/detail')

/** The first steps begin anew: there is nothing to go back to. */
const FIRST_WITH_WAY_BACK = 3

interface StepOptions<Draft extends object> extends Pick<DraftOptions<Draft>, 'whole' | 'check'> {
  step: number
  empty: () => Draft
  read: (registration: Registration) => Draft | Promise<Draft>
  /** What is sent of the draft. */
  fields: (draft: Draft) => object
  /** Says that it worked, and leaves time to read it. */
  tell?: () => Promise<unknown>
}

/** A step of the registration with a form to fill in: `<StepForm :step="step">` draws it. */
export function useStepForm<Draft extends object>(options: StepOptions<Draft>) {
  const { step, empty, read, check, whole, fields, tell } = options
  const { load: loadSettings, maySkip, send } = useMeetStep(step)

  const form = useForm<Draft, number | undefined>({
    empty,
    whole,
    async load() {
      const [registration] = await Promise.all([getRegistration(), loadSettings(), findWayBack()])
      return (await read(registration)) as Stored<Draft>
    },
    check,
    send: (draft) => send(fields(draft)),
    async sent(next) {
      await tell?.()
      await gotoReg(next)
    },
  })

  async function skip(): Promise<void> {
    if (form.busy.value) return
    form.busy.value = true
    try {
      const next = await send()
      form.settle()
      await gotoReg(next)
    } finally {
      form.busy.value = false
    }
  }

  /** The step before this one, if there is any. */
  const before = ref<Code>()
  async function findWayBack(): Promise<void> {
    if (step < FIRST_WITH_WAY_BACK) return
    const steps = await getRows<Code>('/bindDataConfig/getBindConfigType')
    before.value = steps.find((_, index) => isOneOf(step, [steps[index + 1]]))
  }

  async function goBack(): Promise<void> {
    if (Number(before.value) >= FIRST_WITH_WAY_BACK || (await form.letGo())) await gotoReg(before.value)
  }

  const complete = computed(() => !check?.(form.draft.value).some(([failed]) => failed))

  return { ...form, complete, maySkip, skip, before, goBack }
}

/** What draws a step needs of it. */
export type StepForm = Omit<ReturnType<typeof useStepForm>, 'draft'>
