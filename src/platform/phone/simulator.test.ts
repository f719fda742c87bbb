import { afterEach, expect, it, vi } from 'vitest'
import { phone } from './index'
import { simulatePhone } from './simulator'

simulatePhone()

const press = (text: string) =>
  [...document.querySelectorAll('button')].find((button) => button.textContent === text)!.click()
const sheetGone = () => vi.waitUntil(() => !document.querySelector('dialog'))

afterEach(async () => {
  vi.restoreAllMocks()
  await sheetGone()
})

it('ends a payment as the user decides', async () => {
  const paid = phone.pay('alipay', 'total_amount=88.00')
  expect(document.querySelector('dialog')!.textContent).toMatch(/模拟支付：支付宝.*88\.00/s)
  press('支付成功')
  await paid
  await sheetGone()

  for (const [button, reason] of [
    ['支付失败', 'failed'],
    ['取消支付', 'cancelled'],
    ['取消', 'cancelled'],
  ] as const) {
    const payment = phone.pay('wxpay', null)
    press(button)
    await expect(payment).rejects.toMatchObject({ reason })
    await sheetGone()
  }
})

it('opens pages for real, and other apps only in play', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(window)
  await phone.openUrl('https://example.com')
  expect(open).toHaveBeenCalledTimes(1)
  await expect(phone.openUrl('javascript:alert(1)')).rejects.toMatchObject({ reason: 'failed' })
  const opened = phone.openUrl('taobao://item')
  press('成功')
  await opened
  expect(open).toHaveBeenCalledTimes(1)
})

it('scans a typed text', async () => {
  const scanned = phone.scanCode()
  const input = document.querySelector('input')!
  press('确定') // nothing typed yet
  input.value = ' code '
  input.dispatchEvent(new Event('input'))
  await Promise.resolve()
  press('确定')
  expect(await scanned).toBe('code')
})
