import { defineStore } from 'pinia'
import { ref } from 'vue'
import { post } from '@/common/api/base'
import { manifest } from '@/common/manifest'
import { settings } from '@/common/settings'
import { $storage } from '@/common/storage'
import { device } from '@/platform/app'
import { shown } from '../state'

export type EnvVersion = 'develop' | 'trial' | 'release'

function versionOf(appName: string): EnvVersion {
  if (/(develop|开发版)$/.test(appName)) return 'develop'
  return /(trial|体验版)$/.test(appName) ? 'trial' : 'release'
}

/** This installation: which server it speaks to, and what it tells of itself with every request. */
export const useEnvStore = defineStore('env', () => {
  const ownVersion = versionOf(settings.nativeAppName)
  const ownOrigin = ownVersion === 'release' ? settings.apiOrigin.release : settings.apiOrigin.test

  const isDebug = ref(false)
  const envVersion = ref($storage.get<EnvVersion>('envVersion') || ownVersion)
  const origin = ref($storage.get('origin') || ownOrigin)

  const setDebug = (value: boolean) => void (isDebug.value = value)
  /** Without a value, back to the installation's own. */
  const setEnvVersion = (value?: EnvVersion) => void (envVersion.value = value || ownVersion)
  const setOrigin = (value?: string) => void (origin.value = value || ownOrigin)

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
    appNo: '',
    pageVersionName: manifest.versionName,
    pageVersionCode: manifest.versionCode,
    appChannel: '',
    terminalProgram: 'App',
    appNativePackageName: '',
    appNativeVersionName: '',
    appNativeVersionCode: '',
    appNativeName: settings.nativeAppName,
    pageLocationHost: '',
    miniProgramAppId: '',
    miniProgramVersionName: '',
    miniProgramVersionCode: '',
    testOutput: '',
    terminalModel: device.model,
    terminalBrand: '',
    terminalSystem: device.system,
    terminalPlatform: device.platform,
    terminalOsName: device.platform,
    terminalUniPlatform: 'web',
    setDebug,
    setEnvVersion,
    setOrigin,
    saveErrLog,
  }
})
