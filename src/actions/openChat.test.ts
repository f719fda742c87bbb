import { expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import { asEntity, operatorOf } from '@/store/acting'
import { openChat, openConsoleChat } from './openChat'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()

it('opens one conversation for many taps, and none over a page opened since', async () => {
  const known = {
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': { mdata: { customerNo: '7' } },
  }
  startTestApp({ ...known, '/chat/createChatRoom': { result: 0 } })
  await openChat()

  const create = vi.fn((_: SentCall) => ({ mdata: { chatRoomNo: 'r1' } }))
  startTestApp({ ...known, '/chat/createChatRoom': create })
  standOn('/shop')
  await Promise.all([openChat({ type: 0, sellerShopNo: '3' }), openChat()])
  expect(create.mock.calls.map(([{ data }]) => data)).toEqual([
    expect.objectContaining({ operateEntityType: '7', type: 0, sellerShopNo: '3' }),
  ])
  const query = { chatRoomNo: 'r1', entityType: '7', entityNo: '7' }
  expect(push).toHaveBeenCalledExactlyOnceWith('/packageCustomer1/chat/content', query)

  const slow = openChat()
  standOn('/elsewhere')
  await slow
  expect(push).toHaveBeenCalledOnce()
})

it('speaks in the console for whom its page acts', async () => {
  const calls = startTestApp({
    '/chat/createChatRoom': { mdata: { chatRoomNo: 'r2' } },
  })
  actAs({ entity: asEntity('b1', party.business), view: party.business })
  standOn('/console')
  await openConsoleChat(operatorOf())
  expect(calls.at(-1)!.data).toMatchObject({ operateEntityType: '1', entityNo: 'b1' })
  expect(push).toHaveBeenLastCalledWith('/packageManager1/chat/content', {
    chatRoomNo: 'r2',
    entityType: '1',
    entityNo: 'b1',
  })
})
