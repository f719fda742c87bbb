/*
 * Drives `choosePoint` through its real layer: a test configures the address of the map, waits for
 * the frame, posts messages as the map's page would, and presses the button that confirms. Each
 * test must wait until its dialog is gone, since the helpers search the whole document.
 */
import type { DetachedWindowAPI } from 'happy-dom'
import { afterEach, expect, it, vi } from 'vitest'
import { choosePoint, configureMap } from './map'

const PICKER = 'https://map.example.com/pick?key=1&at={latitude},{longitude}'
const place = { latlng: { lat: 30.1, lng: 120.2 }, poiname: '西湖', poiaddress: '杭州市' }

/* The frame's page answers without a network. */
const { happyDOM } = window as unknown as { happyDOM: DetachedWindowAPI }
happyDOM.settings.fetch.interceptor = {
  beforeAsyncRequest: ({ window }) => Promise.resolve(new window.Response('')),
}

afterEach(() => vi.waitUntil(() => !document.querySelector('dialog')))

const frame = () => vi.waitUntil(() => document.querySelector('iframe'))
const press = (text: string) =>
  [...document.querySelectorAll('button')].find((button) => button.textContent!.trim() === text)!.click()

/**
 * Sends a message as if from `source`, by default the frame's own window. The closing await lets
 * Vue's pending update run before the page is looked at.
 */
async function post(data: unknown, origin: string, source?: Window) {
  const event = new MessageEvent('message', { data, origin })
  Object.defineProperty(event, 'source', { value: source ?? (await frame()).contentWindow })
  dispatchEvent(event)
  await Promise.resolve()
}

it.each([undefined, '', 'javascript:alert(1)'])('has no map at %j', async (pickerUrl) => {
  configureMap({ pickerUrl })
  await expect(choosePoint()).rejects.toMatchObject({ reason: 'unsupported' })
})

it('takes a place only from the page of the map', async () => {
  configureMap({ pickerUrl: PICKER })
  const chosen = choosePoint({ latitude: 30, longitude: 120 })
  expect(new URL((await frame()).src).searchParams.get('at')).toBe('30,120')

  // Each message misses one condition: the first has the wrong origin, the second the wrong
  // window, and the third comes from the map but holds no place. The button therefore stays
  // disabled.
  await post({ ...place, poiname: 'foreign origin' }, 'https://example.com')
  await post({ ...place, poiname: 'foreign window' }, 'https://map.example.com', window)
  await post({ type: 'ready' }, 'https://map.example.com')
  expect(document.querySelector<HTMLButtonElement>('.places__confirm')!.disabled).toBe(true)

  await post(place, 'https://map.example.com')
  press('确定')
  expect(await chosen).toEqual({ name: '西湖', address: '杭州市', latitude: 30.1, longitude: 120.2 })
})

it('reads a position given as text, and begins nowhere in particular', async () => {
  configureMap({ pickerUrl: PICKER })
  const chosen = choosePoint()
  // With no position to start from, the whole `at` parameter is left out, not just its
  // placeholders.
  expect((await frame()).src).toBe('https://map.example.com/pick?key=1')
  // Longitude comes first in this text, the reverse of the order in `PICKER`.
  await post({ name: '西湖', address: '杭州市', location: '120.2,30.1' }, 'https://map.example.com')
  press('确定')
  expect(await chosen).toEqual({ name: '西湖', address: '杭州市', latitude: 30.1, longitude: 120.2 })
})
