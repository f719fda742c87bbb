import { expect, it } from 'vitest'
import { usePhone } from '@/platform/phone'
import { useCopyStore } from '@/store/modules/copy'
import { startTestApp } from '@/testing'
import { copy } from './copy'

it('remembers what it has put on the clipboard, also after a copy that failed', async () => {
  startTestApp()
  usePhone({ copy: () => Promise.resolve() })
  expect(await copy('山外')).toBe(true)
  usePhone({ copy: () => Promise.reject(new Error()) })
  expect(await copy('小集')).toBe(false)
  expect(useCopyStore().copyContent).toBe('山外')
})
