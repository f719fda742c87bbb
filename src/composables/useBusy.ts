import { ref } from 'vue'
import { $toast } from '@/common/tools/toast'

/**
 * Guards an action against a second tap: until the first has ended, further ones are ignored, or answered with
 * `text`. `const { busy, run } = useBusy('正在保存中')`
 */
export function useBusy(text?: string) {
  const busy = ref(false)

  async function run<Result>(action: () => Promise<Result>): Promise<Result | undefined> {
    if (busy.value) {
      $toast(text)
      return undefined
    }
    busy.value = true
    try {
      return await action()
    } finally {
      busy.value = false
    }
  }

  return { busy, run }
}
