import { tellFailure } from '@/common/tools/tellFailure'
import { $toast } from '@/common/tools/toast'
import { phone } from '@/platform/phone'
import type { EnvVersion } from '@/common/installation'
import { useEnvStore } from '@/store/modules/env'

interface Program {
  appId?: string
  path?: string
  /** That of this installation when it isn't given. */
  envVersion?: EnvVersion
}

const TYPES = { release: 0, develop: 1, trial: 2 } as const

/**
 * Opens a mini program in WeChat, or says why it can't.
 */
export async function openMiniProgram({ appId, path = '', envVersion }: Program): Promise<void> {
  if (!appId) return $toast('小程序APPID错误')
  const type = TYPES[envVersion || useEnvStore().envVersion]
  await phone.openMiniProgram({ id: appId, path, type }).catch(tellFailure)
}
