/*
 * Checks what resumeAuth does when the browser comes back from WeChat: a login, a second trip with
 * confirmation, or a quiet false. Each test goes through comeBack, which starts the app with
 * canned replies, sets the address and stores the marks of a trip with mark 42. The recorded
 * requests and the storage left behind are then compared. The marks have to be stored before
 * resumeAuth runs, because it reads and drops them at once.
 */
import { expect, it, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { standOn, startTestApp, stored } from '@/testing'
import { resumeAuth } from './webLogin'

/**
 * Stubbed so that leaving for WeChat is only recorded and the test document stays where it is.
 */
const leave = vi.spyOn(location, 'replace').mockReturnValue()

/** The login page as WeChat opens it again. */
function comeBack(query: string, replies: Parameters<typeof startTestApp>[0], minutes = 1) {
  const calls = startTestApp(replies)
  standOn(`/packageCustomer1/login/index?${query}`)
  $storage.set('isAuthing', 'true')
  $storage.set('alreadyAuth', { since: Date.now() - minutes * 60_000, mark: '42' })
  $storage.set('needAuthType', '0')
  return calls
}
/**
 * Dropped marks read as the empty text, so three empty texts mean that nothing of the trip is
 * left.
 */
const marks = () => ['isAuthing', 'alreadyAuth', 'needAuthType'].map(stored)

it('logs in with the code that WeChat sends along', async () => {
  const calls = comeBack('code=c1&authMark=42', { '/loginForAllPlatform': { mdata: { token: 't1' } } })
  const complete = vi.fn(() => Promise.resolve())
  expect(await resumeAuth(complete)).toBe(true)
  expect(calls[0]!.data).toMatchObject({
    authorizationCode: 'c1',
    authorizationType: '0',
    userLoginType: '2',
    registerSourceType: '1',
  })
  expect(complete).toHaveBeenCalledOnce()
  expect([stored('token'), ...marks()]).toEqual(['t1', '', '', ''])
})

it('goes to WeChat again when the user has to confirm', async () => {
  const calls = comeBack('code=c1&authMark=42&userNo=7', {
    '/loginForAllPlatform': { mdata: { token: 'not yet', noneSilentAuthFlag: true } },
    '/getWechatPublicAuthorizationUrl': { mdata: { authorizationUrl: 'https://wechat.example/ask' } },
  })
  const complete = vi.fn(() => Promise.resolve())
  expect(await resumeAuth(complete)).toBe(true)
  // The first call was the login with the code; the second asks for a confirming trip. Its query
  // keeps userNo but not the used code.
  expect(calls[1]!.data).toMatchObject({
    route: '/packageCustomer1/login/index',
    authorizationType: '1',
    extraParam: { userNo: '7' },
  })
  expect(leave).toHaveBeenCalledExactlyOnceWith('https://wechat.example/ask')
  expect(complete).not.toHaveBeenCalled()
  const { mark } = stored('alreadyAuth') as { mark: string }
  // The fresh mark replaces the 42 that came back in the query, because leaveForWeChat spreads the
  // query first and its own mark after it.
  expect(calls[1]!.data).toMatchObject({ extraParam: { authMark: mark } })
  // The token "not yet" isn't kept, since noneSilentAuthFlag was set with it.
  expect([stored('token'), stored('needAuthType')]).toEqual(['', '1'])
})

// Without a query there is no mark to match 42, so no login is tried. In the second case the login
// is tried, and its refusal is caught and turned into false.
it.each([
  ['was broken off', '', {}],
  ['is refused', 'code=c1&authMark=42', { '/loginForAllPlatform': { result: 0, message: '授权已过期' } }],
])('an authorisation that %s leaves the login page to its other ways', async (_, query, replies) => {
  comeBack(query, replies)
  expect(await resumeAuth(() => Promise.resolve())).toBe(false)
  expect(marks()).toEqual(['', '', ''])
})

// Each row breaks one condition: ten minutes exceed the five allowed, a missing mark differs from
// 42, and so does 7.
it.each([
  ['long after the user has given up', 'code=c1&authMark=42', 10],
  ['without the mark of the trip', 'code=c1', 1],
  ['from another trip', 'code=c1&authMark=7', 1],
])('never logs in by a code %s', async (_, query, minutes) => {
  const calls = comeBack(query, {}, minutes)
  expect(await resumeAuth(() => Promise.resolve())).toBe(false)
  // Being false isn't enough: the code must not even reach the server.
  expect(calls).toEqual([])
})
