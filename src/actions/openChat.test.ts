import { expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { useInfoStore } from '@/store/selfShop/info'
import { standOn, startTestApp } from '@/testing'
import { openChat, openConsoleChat } from './openChat'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()

it('opens one conversation for many taps, and none over a page opened since', async () => {
  const refused = vi.fn(() => ({ result: 0 }))
  startTestApp({ '/chat/createChatRoom': refused })
  await openChat()

  const calls = startTestApp({ '/chat/createChatRoom': { mdata: { chatRoomNo: 'r1' } } })
  standOn('/shop')
  useInfoStore().setUserInfoForSeller({ customerNo: '7' })
  await Promise.all([openChat({ type: 0, sellerShopNo: '3' }), openChat()])
  expect(calls.map(({ data }) => data)).toEqual([
    expect.objectContaining({ operateEntityType: '7', type: 0, sellerShopNo: '3' }),
  ])
  const query = { chatRoomNo: 'r1', entityType: '7', entityNo: '7' }
  expect(push).toHaveBeenCalledExactlyOnceWith('/packageCustomer1/chat/content', query)

  const slow = openChat()
  standOn('/elsewhere')
  await slow
  expect(push).toHaveBeenCalledOnce()
})

it('speaks in the console for whom the user acts', async () => {
  const calls = startTestApp({ '/chat/createChatRoom': { mdata: { chatRoomNo: 'r2' } } })
  useUserInfoStore().setView(party.business)
  useUserInfoStore().setBusiness({ businessEntityNo: 'b1' })
  await openConsoleChat()
  expect(calls[0]!.data).toMatchObject({ operateEntityType: '1', entityNo: 'b1' })
  expect(push).toHaveBeenLastCalledWith('/packageManager1/chat/content', {
    chatRoomNo: 'r2',
    entityType: '1',
    entityNo: 'b1',
  })
})
