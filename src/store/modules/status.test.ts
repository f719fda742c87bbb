import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { standOn, startTestApp } from '@/testing'
import { useUserInfoStore } from './userInfo'
import { useInfoStore } from './info'
import { useStatusStore } from './status'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()

const seller = { entityNo: '8', entityName: '山外小集', selectRealEstateNo: '11' }
const start = (loginStatus: unknown, replies: Parameters<typeof startTestApp>[0] = {}) =>
  startTestApp({
    '/getLoginStatus': { mdata: { loginStatus } },
    '/user/getSellerShopUserInfo': { mdata: { inviteCode: '8266' } },
    '/user/getInformation': { mdata: { user: { number: '3', nickname: '小满' } } },
    '/businessEntity/getBusinessBalance': { mdata: { businessEntityNo: '5', code: 'B' } },
    '/sellerEntity/switchList': { ldata: [seller] },
    '/sellerEntity/defaultInfo': { mdata: { shopInfo: { entityNo: '6', entityName: '店' } } },
    ...replies,
  })

beforeEach(() => push.mockClear())

it('loads what a logged-in user needs, the first seller included', async () => {
  start('1')
  standOn('home')
  expect(await useStatusStore().isLogin()).toBe(true)
  await flushPromises()
  const info = useInfoStore()
  expect(useUserInfoStore().userInfo.usedNickName).toBe('小满')
  expect([info.userInfoForSeller.inviteCode, info.businessUserInfo.entityNo]).toEqual(['8266', '5'])
  expect(info.sellerUserInfo).toMatchObject({
    operateEntityNo: '8',
    operateEntityType: '3',
    name: '山外小集',
  })
  expect([$storage.get('selectRealEstateNo'), $storage.getRecord('selectShopInfo')]).toEqual([
    '11',
    { entityNo: '6', entityName: '店' },
  ])
})

it.each([
  ['keeps the seller that was chosen before', [seller, { entityNo: '9' }], '9'],
  ['leaves a back office that was taken away', [seller], '8'],
  ['stays where it is without an answer', undefined, '9'],
])('%s', async (_, ldata, entityNo) => {
  start(1, { '/sellerEntity/switchList': ldata ? { ldata } : { result: 0 } })
  standOn('home')
  $storage.setRecord('sellerUser', { entityNo: '9' })
  await useStatusStore().isLogin()
  expect(useInfoStore().sellerUserInfo.entityNo).toBe('9')
  await flushPromises()
  expect(useInfoStore().sellerUserInfo.entityNo).toBe(entityNo)
})

it.each([
  ['home', true, 1],
  ['home', false, 0],
  ['packageCustomer1/login/index', true, 0],
])('on %s, with a login needed: %j, opens %i login pages for nobody', async (route, needToLogin, opened) => {
  const calls = start(0)
  standOn(route)
  expect(await useStatusStore().isLogin({ needToLogin })).toBe(false)
  expect([push.mock.calls.length, calls.length]).toEqual([opened, 1])
})
