import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { usePhone } from '@/platform/phone'
import { standOn, startTestApp } from '@/testing'
import ShareImage from './share-image.vue'

const file = new Blob(['poster'])
vi.mock('@/composables/usePoster', () => ({
  usePoster: () => ({ url: '', failed: false, file: () => Promise.resolve(file) }),
}))

it('asks again for a code that could not be made, and saves no poster without one', async () => {
  const answers = [{}, {}, { number: '7' }]
  const calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': { mdata: { inviteCode: '8266' } },
    '/param/convert': () => ({ mdata: answers.shift() }),
    '/weChat/getMiniProgramQRCode': { mdata: { image: 'code.png' } },
    '/tool/getDomain': { mdata: { domain: 'https://a.cn/' } },
  })
  const saveFiles = vi.fn((_files: File[]) => Promise.resolve())
  usePhone({ saveFiles })
  standOn('/share?currentRouter=goods&currentParams={"id":"1","sourceInviteCode":"1"}&imgList=[]')
  const page = mount(ShareImage)
  await flushPromises()
  await tap(page, '保存图片')
  await flushPromises()
  expect(saveFiles).not.toHaveBeenCalled()
  await tap(page, '保存图片')
  await flushPromises()
  expect(await saveFiles.mock.lastCall![0][0]!.text()).toBe('poster')
  expect(calls.find(({ path }) => path === '/param/convert')?.data.content).toBe(
    'goods?id=1&sourceInviteCode=8266',
  )
})
