import { expect, it } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { PhoneError, usePhone } from '@/platform/phone'
import { startTestApp, stored } from '@/testing'
import { payCode } from './payCode'

const marks = () => ['needAuthType', 'isAuthing', 'alreadyAuth'].map(stored)

it('marks the authorisation only as long as it is under way', async () => {
  startTestApp()
  let during: unknown[] = []
  usePhone({
    weChatLogin: async () => {
      during = marks()
      return 'code'
    },
  })
  expect(await payCode()).toBe('code')
  expect([during, marks()]).toEqual([
    ['0', 'true', ''],
    ['', '', ''],
  ])

  usePhone({ weChatLogin: () => Promise.reject(new PhoneError('refused', '用户拒绝')) })
  await expect(payCode('1')).rejects.toThrow()
  expect(marks()).toEqual(['', '', ''])
  expect($toast).toHaveBeenCalledWith('用户拒绝')
})
