import { fetched } from './fetched'
import { askAbove } from './layer'
import { PhoneError } from './types'

/** Whether the user has only just tapped; not every browser tells. */
export const isTapped = (): boolean | undefined =>
  (navigator as { userActivation?: { isActive: boolean } }).userActivation?.isActive

/**
 * Does what a browser allows only right after a tap, such as `分享`. When a request in between has taken too long, it
 * refuses: then this asks for another tap.
 */
export async function afterTap(name: string, act: () => Promise<void>): Promise<void> {
  try {
    await act().catch(async (error: Error) => {
      if (error.name !== 'NotAllowedError') throw error
      const { default: sheet } = await fetched(import('./ChoiceSheet.vue'))
      await askAbove(sheet, { title: '已准备好', choices: [{ text: name, value: true }] })
      await act()
    })
  } catch (error) {
    if (error instanceof PhoneError) throw error
    throw (error as Error).name === 'AbortError'
      ? new PhoneError('cancelled', `已取消${name}`)
      : new PhoneError('failed', `${name}失败，请稍后重试`)
  }
}
