import { defineStore } from 'pinia'
import { ref, watch } from 'vue'
import { getRecord } from '@/common/api/base'
import { sameCode, type Code } from '@/common/codes'
import { fact } from './fact'
import { globalData } from './globalData'
import { owner } from './owner'

/**
 * Whether the user is logged in: the one answer, which `status` and `userInfo` show, too. What is done waits for
 * `isLoggedIn()`. What is drawn has three cases, for `loggedIn` is undefined until the server has told:
 * `<FirstLoad v-if="login.loggedIn === undefined" :load="isLoggedIn" />`, and then what members and visitors see.
 */
export const useLoggedIn = defineStore('loggedIn', () => {
  const loggedIn = ref<boolean>()

  const answer = fact({
    of: owner,
    ask: (options) => getRecord<{ loginStatus: Code }>('/getLoginStatus', {}, options),
    hold: ({ loginStatus }) => void (loggedIn.value = sameCode(loginStatus, 1)),
  })

  watch(loggedIn, (known) => known === undefined && answer.forget(), { flush: 'sync' })

  async function isLoggedIn(): Promise<boolean> {
    await globalData.tenantAwaited
    if (loggedIn.value === undefined) await answer.known()
    return loggedIn.value === true
  }

  return { loggedIn, isLoggedIn }
})
