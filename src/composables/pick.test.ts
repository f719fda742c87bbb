import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { stack } from '@/platform/pages'
import { PAGE } from '@/platform/usePage'
import { standOn, startTestApp } from '@/testing'
import { pick, usePicker } from './pick'

let picker: ReturnType<typeof usePicker<string>>
let leave: () => void
const Chooser = {
  setup() {
    picker = usePicker<string>()
    return () => null
  },
}

beforeEach(() => {
  startTestApp()
  standOn('opener')
  vi.spyOn($nRouter, 'push').mockImplementation(async (route) => {
    const page = standOn(route!)
    const chooser = mount(Chooser, { global: { provide: { [PAGE as symbol]: page } } })
    leave = () => chooser.unmount()
  })
  vi.spyOn($nRouter, 'back').mockImplementation(async () => {
    stack.pop()
    leave()
  })
})

it('hands a choice to the opener, who is on screen again by then', async () => {
  const choice = pick<string>('choose').then((shop) => [shop, stack.length])
  await vi.waitUntil(() => picker?.isPicking())
  await picker.handBack('shop')
  expect(await choice).toEqual(['shop', 1])
})

it('hands over nothing when the user just goes back', async () => {
  const choice = pick<string>('choose')
  await vi.waitUntil(() => picker.isPicking())
  await $nRouter.back()
  expect(await choice).toBeUndefined()
})
