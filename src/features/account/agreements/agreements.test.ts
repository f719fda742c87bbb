/*
 * Mounts the two agreement pages over a made-up `/app/info` answer and checks the wording that
 * comes out. `read` opens a page with an app number in its address, makes sure that this number
 * was asked for, and returns the text. The test about waiting leaves the number out, so that the
 * stored one has to serve.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { $storage } from '@/common/storage'
import PrivacyPolicy from '@/pages/packageCustomer1/mine-info/agreement/privacyPolicy.vue'
import UserAgreement from '@/pages/packageCustomer1/mine-info/agreement/userAgreement.vue'
import { globalData } from '@/store/globalData'
import { standOn, startTestApp } from '@/testing'

async function read(page: typeof PrivacyPolicy | typeof UserAgreement, mdata: object) {
  const calls = startTestApp({ '/app/info': { mdata } })
  standOn('/packageCustomer1/mine-info/agreement/any?appNumber=77')
  const wrapper = mount(page)
  await flushPromises()
  expect(calls[0]?.data.number).toBe('77')
  return wrapper.text()
}

it('names the app it was opened for, and its address where people are asked to write to it', async () => {
  const known = await read(PrivacyPolicy, {
    organizationName: '某公司',
    name: '某应用',
    email: 'a@b.example',
  })
  expect(known).toContain('本政策仅适用于某公司网站、应用、产品或服务。某应用适用该政策。')
  expect(known.match(/a@b\.example/g)).toHaveLength(4)
  expect(known).toMatch(/电子邮件：a@b\.example$/)

  // With nothing known, the sentence closes up around the missing names and the line with the
  // address is dropped.
  const unknown = await read(PrivacyPolicy, {})
  expect(unknown).toContain('本政策仅适用于网站、应用、产品或服务。')
  expect(unknown).not.toContain('电子邮件：')
})

it('waits for the tenant whose name it shows', async () => {
  const calls = startTestApp({ '/app/info': {} })
  // The number is stored a microtask later, so a page that didn't wait for `tenantAwaited` would
  // ask without it.
  globalData.tenantAwaited = Promise.resolve().then(() => $storage.set('appNo', '88'))
  standOn('/packageCustomer1/mine-info/agreement/any')
  mount(PrivacyPolicy)
  await flushPromises()
  expect(calls[0]?.data.number).toBe('88')
})

it("adds the tenant's supplement to the agreement", async () => {
  const text = await read(UserAgreement, { appSetting: { data: { info: '补充条款\n第二行' } } })
  expect(text).toContain('补充条款\n第二行')
})
