/*
 * Taps the button of the location page twice, with a phone that first gives a position and then
 * fails. The coordinates have to reach both the page and the toast, longitude first, and a failure
 * may only bring a message.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import Probe from '@/pages/packageCustomer3/meet/person/index.vue'
import { PhoneError, usePhone } from '@/platform/phone'
import { standOn, startTestApp } from '@/testing'

beforeEach(() => void vi.mocked($toast).mockClear())

it('shows where the phone is, and keeps that when the next try fails', async () => {
  const position = vi.fn().mockResolvedValue({ longitude: 120.1, latitude: 30.2 })
  usePhone({ position })
  startTestApp()
  standOn('/packageCustomer3/meet/person/index')
  const page = mount(Probe)
  await tap(page, '获取位置')
  await flushPromises()
  expect(position).toHaveBeenCalledWith('wgs84')
  expect(page.text()).toContain('120.1')
  expect($toast).toHaveBeenLastCalledWith(expect.objectContaining({ title: '当前位置的经纬度：120.1,30.2' }))

  // From here on each call rejects, while the page still holds the first answer.
  position.mockRejectedValue(new PhoneError('failed', ''))
  await tap(page, '获取位置')
  await flushPromises()
  expect($toast).toHaveBeenLastCalledWith('请勿频繁调用！')
  expect(page.text()).toContain('120.1')
})
