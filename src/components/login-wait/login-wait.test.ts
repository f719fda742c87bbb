/*
 * Mounts the waiting page for a user who is logged in and checks whose console opens, with one
 * seller on the list and with none.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { operatorOf } from '@/store/acting'
import { $nRouter, Mode } from '@/common/tools/router'
import { topPage } from '@/platform/pages'
import { startTestApp } from '@/testing'
import LoginWait from './login-wait.vue'

const user = {
  '/getLoginStatus': { mdata: { loginStatus: 1 } },
  '/user/getSellerShopUserInfo': { mdata: { number: '4', customerNo: '7' } },
  '/user/getInformation': {},
  '/businessEntity/getBusinessBalance': {},
}

it.each([
  ['the seller whom its user runs', [{ entityNo: '80' }], '80', ''],
  ['nobody, and says so, when they run none', [], undefined, '这里是商家后台，您还没有商家'],
])('opens a console for %s', async (_, ldata, seller, text) => {
  startTestApp({ ...user, '/sellerEntity/switchList': { ldata }, '/sellerEntity/defaultInfo': {} })
  await $nRouter.push('/packageManager1/goods/index', null, Mode.relaunch)
  // Kept from before mounting, since leaving this page is the sign that the seller was found.
  const wait = topPage()!
  const page = mount(LoginWait)
  await vi.waitFor(() => (seller ? expect(topPage()).not.toBe(wait) : expect(page.text()).toContain(text)))
  await flushPromises()
  // Without a seller the page stays, and no operator number may have been set.
  expect(operatorOf(topPage()).operator().operateEntityNo).toBe(seller)
})
