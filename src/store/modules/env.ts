/*
 * Keeps the debug flag, the chosen version and the chosen server origin as state, next to the
 * fixed facts of the installation and the manifest. It also sends error messages to the server.
 */
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { post } from '@/common/api/base'
import {
  chosenOrigin,
  chosenVersion,
  installation,
  ownOrigin,
  ownVersion,
  type EnvVersion,
} from '@/common/installation'
import { manifest } from '@/common/manifest'
import { shown } from '../state'

/** This installation, and which server it speaks to. */
export const useEnvStore = defineStore('env', () => {
  const isDebug = ref(false)
  // Version and origin are read when the store is made; from then on the setters change them.
  const envVersion = ref(chosenVersion())
  const origin = ref(chosenOrigin())

  const setDebug = (value: boolean) => void (isDebug.value = value)
  /** Without a value, back to the installation's own. */
  const setEnvVersion = (value?: EnvVersion) => void (envVersion.value = value || ownVersion)
  // An empty string counts as no value, too, and brings back `ownOrigin`.
  const setOrigin = (value?: string) => void (origin.value = value || ownOrigin)

  // Resolves even if the report fails: the failure is only warned of on the console, so callers
  // needn't catch it.
  async function saveErrLog({ errorMsg }: { errorMsg: string }): Promise<void> {
    await post('/frontEndError/mweb', { errorMsg }, { background: true }).catch((error) =>
      console.warn(error),
    )
  }

  return {
    manifest,
    isDebug: shown(isDebug),
    envVersion: shown(envVersion),
    origin: shown(origin),
    ...installation,
    setDebug,
    setEnvVersion,
    setOrigin,
    saveErrLog,
  }
})
