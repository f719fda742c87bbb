import type { Flag } from '@/common/codes'
import { overlay } from '@/platform/overlay'

/**
 * Whether the server took a request that needs a verified name. If it didn't, the user is asked to verify theirs. An
 * answer that says nothing has passed.
 */
export async function passedRealName({
  faceVerifyPassed: passed,
}: { faceVerifyPassed?: Flag } = {}): Promise<boolean> {
  if (passed !== false && passed !== 0 && passed !== '' && passed !== '0') return true
  await askForRealName()
  return false
}

/** Asks for a verified name where the server has refused, and says why; it may want other words. */
export async function askForRealName(words?: { text: string; button: string }): Promise<void> {
  ;(await overlay(() => import('./RealNamePrompt.vue'))).open(words)
}
