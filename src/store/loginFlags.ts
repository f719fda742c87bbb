import { defineStore } from 'pinia'
import { ref } from 'vue'

/** Whether the user is logged in, as the modules `status` and `userInfo` show it. */
export const useLoginFlags = defineStore('loginFlags', () => ({
  loginStatus: ref(false),
  isLogin: ref(true),
}))
