import { expect, it, vi } from 'vitest'
import { usePhone } from '@/platform/phone'
import { useEnvStore } from '@/store/modules/env'
import { startTestApp } from '@/testing'
import { openMiniProgram } from './openMiniProgram'

it.each([
  [undefined, 'trial', 2],
  ['develop', 'release', 1],
  ['release', 'trial', 0],
] as const)('opens version %s in the environment %s as type %i', async (envVersion, env, type) => {
  startTestApp()
  const opened = vi.fn(async () => {})
  usePhone({ openMiniProgram: opened })
  useEnvStore().setEnvVersion(env)
  await openMiniProgram({ appId: 'gh_1', envVersion })
  expect(opened).toHaveBeenCalledExactlyOnceWith({ id: 'gh_1', path: '', type })
})
