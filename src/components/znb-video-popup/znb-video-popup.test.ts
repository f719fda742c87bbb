/*
 * Opens the video popup with various settings and checks when it closes, where it starts again and
 * whether it offers a button to close. Nothing is really played here: the tests trigger the
 * video's events themselves.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import ZnbVideoPopup from './znb-video-popup.vue'

async function play(settings: object) {
  const popup = mount(ZnbVideoPopup)
  popup.vm.open({ templateType: '37', videoUrl: 'https://a.cn/v.mp4', ...settings })
  // The video is drawn only after a dynamic import, so `play` waits for both before a test looks
  // for it.
  await vi.dynamicImportSettled()
  await vi.waitFor(() => expect(popup.find('video').exists()).toBe(true))
  return popup
}

// Each setting closes the popup on its own event only: `autoCloseAtTheEnd` leaves it open on
// `fullscreenchange`.
it.each([
  ['ended', { autoCloseAtTheEnd: '1' }, false],
  ['ended', {}, true],
  ['fullscreenchange', { autoCloseWhenExitFullScreen: '1' }, false],
  ['fullscreenchange', { autoCloseAtTheEnd: '1' }, true],
])('after "%s" with %o the video is open: %s', async (event, settings, open) => {
  const popup = await play(settings)
  await popup.find('video').trigger(event)
  expect(popup.find('video').exists()).toBe(open)
})

it('plays a part of a video, and then the same part again', async () => {
  const video = (await play({ playStart: '5', playTime: '3' })).get('video')
  // The part starts at 5 and lasts 3, so 8 is its end and the time goes back to 5.
  video.element.currentTime = 8
  await video.trigger('timeupdate')
  expect(video.element.currentTime).toBe(5)
})

it('can be left when it fills the screen, does not start or does not come', async () => {
  const closing = async (settings: object) => (await play(settings)).find('[aria-label=关闭]').exists()
  expect(await closing({ heightRatio: '0.5' })).toBe(false)
  expect(await closing({ fullScreen: '1', autoCloseAtTheEnd: '1' })).toBe(true)
  expect(await closing({ widthRatio: '1', heightRatio: '0.95' })).toBe(true)
  expect(await closing({})).toBe(true)
  const broken = await play({})
  await broken.find('video').trigger('error')
  await broken.find('[aria-label=关闭]').trigger('click')
  expect(broken.find('video').exists()).toBe(false)
})
