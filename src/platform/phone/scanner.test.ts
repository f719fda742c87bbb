import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { readCode } from './decode'
import { scanCode } from './scanner'

vi.mock('./decode', () => ({ readCode: vi.fn() }))

const stop = vi.fn()
const camera = { getTracks: () => [{ stop }] }
const getUserMedia = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  getUserMedia.mockResolvedValue(camera)
  vi.mocked(readCode).mockResolvedValue(undefined)
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } })
  Object.defineProperty(HTMLVideoElement.prototype, 'srcObject', { writable: true, configurable: true })
  HTMLVideoElement.prototype.play = () => Promise.resolve()
})
afterEach(() => vi.unstubAllGlobals())

const close = () => document.querySelector<HTMLElement>('[aria-label=关闭]')!.click()
const cameraStops = () => vi.waitFor(() => expect(stop).toHaveBeenCalled())

it('gives what it reads and stops the camera', async () => {
  vi.mocked(readCode).mockResolvedValueOnce(undefined).mockResolvedValueOnce('code')
  expect(await scanCode()).toBe('code')
  await cameraStops()
  expect(document.querySelector('dialog')).toBeNull()
})

it('stops the camera when the user closes it', async () => {
  const scan = scanCode()
  await vi.waitFor(() => expect(readCode).toHaveBeenCalled())
  close()
  await expect(scan).rejects.toMatchObject({ reason: 'cancelled' })
  await cameraStops()
})

it('stops a camera that is allowed only after the user has left', async () => {
  let allow!: (stream: object) => void
  getUserMedia.mockReturnValue(new Promise((resolve) => (allow = resolve)))
  const scan = scanCode()
  close()
  await expect(scan).rejects.toMatchObject({ reason: 'cancelled' })
  await vi.waitFor(() => expect(document.querySelector('dialog')).toBeNull())
  allow(camera)
  await cameraStops()
})

it('ends when the camera is refused, and stays for pictures when there is none', async () => {
  getUserMedia.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'))
  await expect(scanCode()).rejects.toMatchObject({ reason: 'refused', message: '请开启相机权限' })
  await vi.waitFor(() => expect(document.querySelector('dialog')).toBeNull())

  getUserMedia.mockRejectedValueOnce(new DOMException('', 'NotFoundError'))
  const scan = scanCode()
  await vi.waitFor(() => expect(document.querySelector('[role=status]')?.textContent).toContain('相册'))
  close()
  await expect(scan).rejects.toMatchObject({ reason: 'cancelled' })
})
