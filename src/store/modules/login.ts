import { defineStore } from 'pinia'
import { field } from '../state'

/** The login request under way, for the steps that follow it. Emptied when the login ends; never stored or logged. */
export const useLoginStore = defineStore('login', () => {
  const [loginParams, setLoginParams] = field<Record<string, unknown>>({})
  return { loginParams, setLoginParams }
})
