import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { usePhone } from '@/platform/phone'
import { startTestApp } from '@/testing'
import { tap } from '../testing'
import ZnbTest from './znb-test.vue'

it('neither shows nor copies the token of the session', async () => {
  startTestApp()
  $storage.set('token', 'a+b')
  const copy = vi.fn(async () => {})
  usePhone({ copy })
  const props = { jumpUrl: '淘宝', jumpValue: 'https://x.cn/?token=a%2Bb&id=1', err: ['token a+b refused'] }
  const popup = mount(ZnbTest, { props })
  await tap(popup, 'debug')
  expect(popup.text()).toContain('https://x.cn/?token=***&id=1')
  expect(popup.text()).toContain('token *** refused')
  await tap(popup, '复制url')
  expect(copy).toHaveBeenCalledWith('淘宝\nhttps://x.cn/?token=***&id=1')
})
