import { beforeEach, describe, expect, it, vi } from 'vitest'
import { get, post, postJson } from '@/common/api/base'
import { $storage } from '@/common/storage'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { stack } from '@/platform/pages'
import { standOn, startTestApp, stored } from '@/testing'
import { globalData } from './globalData'
import { useLoggedIn } from './loggedIn'
import { useAppManageStore } from './modules/appManage'
import { useOperateEntityStore } from './modules/operateEntity'
import { useUserInfoStore } from './modules/userInfo'
import { useInfoStore } from './modules/info'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()

beforeEach(() => {
  vi.mocked($toast).mockClear()
  push.mockClear()
})

describe('what travels with a call', () => {
  it('sends the session, and the selections under the data of the caller', async () => {
    const calls = startTestApp({ '/list': {}, '/save': {} })
    $storage.set('token', 't1')
    $storage.set('appNo', '100')
    useAppManageStore().setSelectAppInfoFunc({ entityNo: '8', entityName: 'app' })
    useAppManageStore().setSelectShopInfoFunc({ entityNo: '6', entityName: 'shop' })

    await get('/list', { _selectShopNo: 'mine', tags: ['a&b', 'c'] })
    expect(calls[0]!.headers).toMatchObject({ Token: 't1', 'App-No': '100', 'Page-Version-Code': '1540' })
    expect(calls[0]!.data).toEqual({
      _selectAppNo: '8',
      _selectShopNo: 'mine',
      _selectRealEstateNo: '',
      tags: '["a&b","c"]',
    })

    $storage.setRecord('switchEntityInfo', {
      entityNo: '3',
      selectAppNo: '9',
      selectShopNo: '',
      selectRealEstateNo: '11',
    })
    await postJson('/save', { name: 'x' })
    expect(calls[1]!.data).toEqual({
      _selectSellerNo: '3',
      _selectAppNo: '9',
      _selectShopNo: '',
      _selectRealEstateNo: '11',
      name: 'x',
    })
  })

  it('can be sent whatever its headers tell', async () => {
    const calls = startTestApp({ '/list': {} })
    $storage.setRecord('deviceInfo', { uuid: '华为 P60' })
    await get('/list')
    expect(calls[0]!.headers['Terminal-UUID']).toBe('%E5%8D%8E%E4%B8%BA P60')
  })

  it('keeps the token from other hosts', async () => {
    const calls = startTestApp({ '/elsewhere': {} })
    $storage.set('token', 't1')
    await get('https://other.example.com/elsewhere')
    expect(calls[0]!.headers.Token).toBe('')
  })

  it('goes to the tenant that is being found, not to the one before', async () => {
    const calls = startTestApp({ '/goods': {}, '/save': {}, '/terminal/config': {} })
    $storage.set('appNo', 'old')
    let known = () => {}
    globalData.tenantAwaited = new Promise<void>((resolve) => (known = resolve))
    const waiting = [get('/goods'), post('/save')]
    await get('/terminal/config', {}, { early: true })
    expect(calls).toHaveLength(1)
    $storage.set('appNo', 'new')
    known()
    await Promise.all(waiting)
    expect(calls.slice(1).map(({ headers }) => headers['App-No'])).toEqual(['new', 'new'])
  })
})

describe('what becomes of an answer', () => {
  const OFFLINE = '网络异常，请下拉刷新或者重试'
  it.each([
    ['a refusal', { result: 0, message: '库存不足' }, ['库存不足']],
    ['the text "1" as result', { result: '1', message: 'no' }, ['no']],
    ['HTML', () => new Response('<html>'), [OFFLINE, 3000]],
    ['a server error', () => new Response('', { status: 500 }), [OFFLINE, 3000]],
    ['no connection', undefined, [OFFLINE, 3000]],
  ])('%s is shown and rejects', async (_, reply, toast) => {
    startTestApp(reply && { '/x': reply })
    await expect(get('/x')).rejects.toBeTruthy()
    expect($toast).toHaveBeenCalledExactlyOnceWith(...toast)
  })

  it('shows no failure of a call that nobody waits for', async () => {
    startTestApp({ '/refused': { result: 0, message: '记录失败' } })
    for (const path of ['/refused', '/offline'])
      await expect(post(path, {}, { background: true })).rejects.toBeTruthy()
    expect($toast).not.toHaveBeenCalled()
  })

  it('ends a session once, however many calls are told so, and never the one after it', async () => {
    const ended = { result: 0, frameworkResultType: 1, redirectPageType: 0 }
    let answerLate = () => {}
    const late = new Promise<void>((resolve) => (answerLate = resolve))
    startTestApp({ '/a': ended, '/b': ended, '/late': () => late.then(() => ended) })
    standOn('/packageCustomer1/cart/index')
    $storage.set('token', 'old')
    $storage.set('appNo', '100')
    useLoggedIn().loggedIn = true
    useInfoStore().setUserInfoForSeller({ nickname: '小满' })
    useUserInfoStore().setView(party.seller)
    useOperateEntityStore().setOperateEntityInfo({ operateEntityNo: '8' })

    const slow = get('/late').catch(() => {})
    await Promise.allSettled([get('/a'), get('/b')])
    expect(push).toHaveBeenCalledTimes(1)
    expect(push.mock.calls.map(([route]) => route)).toContain('packageCustomer1/login/index')
    expect([stored('token'), stored('appNo'), useLoggedIn().loggedIn]).toEqual(['', '100', false])
    expect([stored('userInfoForSeller'), useInfoStore().userInfoForSeller]).toEqual(['', {}])
    expect([useUserInfoStore().userView, useOperateEntityStore().operateEntityInfo]).toEqual(['0', {}])

    $storage.set('token', 'new')
    answerLate()
    await slow
    expect(stored('token')).toBe('new')
    expect(push).toHaveBeenCalledTimes(1)
  })

  it('sends a visitor to the login once for what a page loads, and whenever they tap', async () => {
    startTestApp({ '/x': { result: 0, frameworkResultType: 1, redirectPageType: 0 } })
    standOn('/packageCustomer1/home/shop')
    const load = () => get('/x').catch(() => {})
    await load()
    const login = standOn('/packageCustomer1/login/index')
    await load() // an answer that comes late
    stack.splice(stack.indexOf(login), 1)
    await load()
    expect(push).toHaveBeenCalledTimes(1)
    document.body.click()
    await load()
    expect(push).toHaveBeenCalledTimes(2)
  })

  it('leads into the registration and remembers the way back, but not from the pages on the way in', async () => {
    startTestApp({ '/x': { frameworkResultType: '2', redirectPageType: '3' } })
    standOn('/packageCustomer3/meet/login/index')
    await get('/x')
    expect(push).not.toHaveBeenCalled()
    standOn('/packageCustomer1/mine-info/agreement/userAgreement')
    await get('/x')
    expect(push).not.toHaveBeenCalled()
    expect(stored('backRoute')).toBe('')

    stack.length = 0
    standOn('/packageCustomer1/cart/index?tab=2')
    await get('/x')
    expect(push).toHaveBeenCalledWith('packageCustomer3/meet/register/regInfoTwo', null, 3)
    expect(stored('backRoute')).toEqual({ curRoute: 'packageCustomer1/cart/index', options: { tab: '2' } })
  })
})

it('keeps page configurations by type and number, and a slim copy for the next start', async () => {
  const config = { type: '2', pageNo: 77, title: '首页', body: ['…'], otherConfig: '{"needLoginFlag":1}' }
  startTestApp({ '/page/config': { mdata: config } })
  $storage.set('appNo', '100')
  await get('/page/config')
  const { byType, byNumber } = globalData.pagesConfig['100']!
  expect(byType['2']).toBe(byNumber['77'])
  expect(byType['2']).toMatchObject({ body: ['…'], otherConfigInfo: { needLoginFlag: 1 } })
  expect($storage.getRecord<typeof globalData.pagesConfig>('pagesConfigSimple')!['100']!.byType['2']).toEqual(
    {
      type: '2',
      pageNo: 77,
      title: '首页',
      otherConfigInfo: { needLoginFlag: 1 },
    },
  )
})
