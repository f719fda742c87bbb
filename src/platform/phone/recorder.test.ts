import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { recordSelf } from './recorder'

const stopCamera = vi.fn()
const getUserMedia = vi.fn()

class FakeRecorder {
  static isTypeSupported = (type: string) => type.startsWith('video/webm')
  state = 'inactive'
  readonly mimeType: string
  ondataavailable = (_: { data: Blob }) => {}
  onstop = () => {}
  constructor(_: MediaStream, { mimeType }: { mimeType: string }) {
    this.mimeType = mimeType
  }
  start = () => void (this.state = 'recording')
  stop() {
    this.state = 'inactive'
    this.ondataavailable({ data: new Blob(['film']) })
    this.onstop()
  }
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  stopCamera.mockClear()
  getUserMedia.mockResolvedValue({ getTracks: () => [{ stop: stopCamera }] })
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } })
  vi.stubGlobal('MediaRecorder', FakeRecorder)
  Object.defineProperty(HTMLVideoElement.prototype, 'srcObject', { writable: true, configurable: true })
  HTMLVideoElement.prototype.play = () => Promise.resolve()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const button = (name: string) =>
  vi.waitUntil(() => document.querySelector<HTMLButtonElement>(`[aria-label=${name}]:not(:disabled)`))

it('records for a minute at most, and lets go of the camera', async () => {
  const recording = recordSelf()
  ;(await button('开始录制')).click()
  vi.advanceTimersByTime(60_000)
  expect(await recording).toMatchObject({ name: 'video.webm', type: 'video/webm', size: 4 })
  await vi.waitFor(() => expect(stopCamera).toHaveBeenCalled())
})

it('gives nothing of a recording that the user breaks off', async () => {
  const recording = recordSelf()
  ;(await button('开始录制')).click()
  ;(await button('关闭')).click()
  await expect(recording).rejects.toMatchObject({ reason: 'cancelled' })
  await vi.waitFor(() => expect(stopCamera).toHaveBeenCalled())
})
