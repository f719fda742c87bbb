import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { $nRouter, Mode } from '@/common/tools/router'
import { standOn, startTestApp, type SentCall } from '@/testing'
import { useUserInfoStore } from './modules/userInfo'
import { useInfoStore } from './modules/info'
import { useStatusStore } from './modules/status'
import { beginSession, currentCustomer, currentShop, endSession, gotoReg, isLoggedIn, learn } from './session'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()

let calls: SentCall[]
let lost: string[]
/** The server knows who somebody is by their token, and where by the tenant. */
const answer = (mdata: (call: SentCall) => object) => (call: SentCall) =>
  lost.includes(call.path) ? new Response('', { status: 502 }) : { mdata: mdata(call) }
const asked = (path: string) => calls.filter((call) => call.path === path).length

beforeEach(() => {
  lost = []
  push.mockClear()
  calls = startTestApp({
    '/app/info': answer(({ headers }) => ({ number: headers['App-No'] })),
    '/tool/getDomain': answer(() => ({ domain: 'https://m.example' })),
    '/sellerShop/getDefaultSellerShopInfo': answer(({ headers }) => ({ number: `S${headers['App-No']}` })),
    '/sellerShop/getSellerShopInfo': answer(({ data }) => ({ number: data.sellerShopNo })),
    '/getLoginStatus': answer(({ headers }) => ({ loginStatus: headers.Token ? 1 : 0 })),
    '/user/getSellerShopUserInfo': answer(({ headers }) => ({
      number: headers.Token,
      customerNo: `of ${headers.Token}`,
    })),
    '/user/getInformation': answer(({ headers }) => ({ user: { nickname: headers.Token } })),
    '/businessEntity/getBusinessBalance': answer(() => ({})),
    '/sellerEntity/switchList': answer(() => ({})),
  })
  $storage.set('appNo', '1')
  $storage.set('token', 'Lin')
  standOn('shopPages/home/first')
})

it('asks once for all who need it, and again for what was lost', async () => {
  lost = ['/getLoginStatus', '/sellerShop/getSellerShopInfo']
  learn()
  await expect(Promise.all([currentShop(), currentCustomer()])).rejects.toBeTruthy()
  await flushPromises()
  expect([useStatusStore().loginStatus, useUserInfoStore().isLogin]).toEqual([false, false])

  lost = []
  learn()
  learn()
  expect((await currentShop()).number).toBe('S1')
  expect((await currentCustomer()).customerNo).toBe('of Lin')
  expect(await useStatusStore().isLogin()).toBe(true)
  const again = calls.map(({ path }) => path).filter((path, at, all) => all.indexOf(path) !== at)
  expect([...new Set(again)].sort()).toEqual([
    '/getLoginStatus',
    '/sellerShop/getDefaultSellerShopInfo',
    '/sellerShop/getSellerShopInfo',
  ])
})

it('forgets the shop and the customer of a tenant that was left, and waits for those of the next', async () => {
  await Promise.all([currentShop(), currentCustomer()])
  const info = useInfoStore()
  info.setAppNo(2)
  expect([info.shopInfo, info.userInfoForSeller, info.sellerShopNo]).toEqual([{}, {}, ''])
  expect((await currentShop()).number).toBe('S2')
  await currentCustomer()
  expect(asked('/user/getSellerShopUserInfo')).toBe(2)
})

it('asks anew whether there is a login when the tenant has changed, and not when it is only written in another way', async () => {
  const info = useInfoStore()
  await isLoggedIn()
  info.setAppNo(1)
  expect(await isLoggedIn()).toBe(true)
  expect(asked('/getLoginStatus')).toBe(1)
  info.setAppNo(2)
  info.setAppNo(1)
  expect(await isLoggedIn()).toBe(true)
  expect(asked('/getLoginStatus')).toBe(2)
})

it('never takes the answer about one user for that about the next', async () => {
  await isLoggedIn()
  const customer = currentCustomer()
  await flushPromises() // asked, not yet answered for whoever waits
  beginSession('Mei')
  await customer
  expect((await currentCustomer()).customerNo).toBe('of Mei')

  const late = useInfoStore().getSellerShopUserInfo()
  endSession()
  await late
  expect([useInfoStore().userInfoForSeller, useStatusStore().loginStatus]).toEqual([{}, false])
  expect(await currentCustomer()).toEqual({})
})

it.each([
  ['a visitor', undefined, 'orders'],
  ['the same member', 'Mei', 'orders'],
  ['somebody else', 'Lin', $nRouter.homePath],
])('leads a member who has registered back to where %s was, or home', async (_, userNo, route) => {
  $storage.set('backRoute', { curRoute: 'orders', options: { tab: '2' }, userNo })
  beginSession('Mei')
  await gotoReg(-1)
  expect(push).toHaveBeenCalledExactlyOnceWith(route, route === 'orders' ? { tab: '2' } : null, Mode.relaunch)
})

it('opens one login page, whoever demands it', async () => {
  const status = useStatusStore()
  await Promise.all([status.toLogin(), status.toLogin()])
  standOn('packageCustomer1/login/index')
  await status.toLogin()
  expect(push).toHaveBeenCalledOnce()
})
