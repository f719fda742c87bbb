import { defineStore } from 'pinia'
import { ref } from 'vue'
import { getRecord } from '@/common/api/base'
import { sameCode, type Code } from '@/common/codes'
import { fact } from './fact'
import { globalData } from './globalData'
import { owner } from './owner'

/** Whether the user is logged in; the modules `status` and `userInfo` show it. Undefined until the server has told. */
export const useLoggedIn = defineStore('loggedIn', () => {
  const loggedIn = ref<boolean>()

  const answer = fact({
    of: owner,
    ask: () => getRecord<{ loginStatus: Code }>('/getLoginStatus'),
    hold: ({ loginStatus }) => void (loggedIn.value = sameCode(loginStatus, 1)),
  })

  async function isLoggedIn(): Promise<boolean> {
    await globalData.tenantAwaited
    if (loggedIn.value === undefined) await answer.known()
    return loggedIn.value === true
  }

  return { loggedIn, isLoggedIn }
})
