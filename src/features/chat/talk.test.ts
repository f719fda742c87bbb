/*
 * Drives a talk against a simulated room whose answers are late, lost or refused, with the clock
 * faked so that minutes pass at once. Each seed fixes both the network's behaviour and the user's
 * acts, so a failing run can be repeated. After sixty random steps everything is left to settle,
 * and the talk is compared with `said`, the server's own list.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { standOn, startTestApp } from '@/testing'
import { talkIn, type Message } from './talk'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** The same numbers for the same seed. */
function random(seed: number) {
  let state = seed
  return (below: number) => {
    // The product stays below 2^53, so it is exact. A seed of 0 would give nothing but 0; the
    // seeds here begin at 1.
    state = (state * 48_271) % 2_147_483_647
    return state % below
  }
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const SIZE = 5

/** A room on a bad network: answers take up to three seconds, and of those to what is sent some are lost or say no. */
function enterRoom(seed: number) {
  const below = random(seed)
  const said: Message[] = []
  // Two neighbours share a time (900 and 901 have 0, 902 and 903 have 1), so their order rests on
  // the ids.
  const say = (ownerFlag = false, content = '好') =>
    said.push({ idStr: String(900 + said.length), content, ownerFlag, timeStamp: said.length >> 1 })
  for (let count = below(40); count; count--) say(!below(3))
  const indexOf = (id: unknown) => said.findIndex(({ idStr }) => idStr === id)
  const late =
    <Call>(answer: (call: Call) => object | Response) =>
    async (call: Call) => {
      // The answer is made between two waits, so it can be outdated when it comes, and a later
      // request can overtake it.
      await wait(below(1500))
      const found = answer(call)
      await wait(below(1500))
      return found
    }
  startTestApp({
    '/chat/getHistoryChatMessageList': late(({ data }: { data: { endId?: string } }) => ({
      ldata: (data.endId ? said.slice(0, indexOf(data.endId)) : said).slice(-SIZE).reverse(),
    })),
    // Some servers begin with the oldest of the new ones, and some with the latest.
    '/chat/getNewestChatMessageList': late(({ data }: { data: { beginId?: string } }) => {
      const newer = said.slice(indexOf(data.beginId) + 1)
      return { ldata: seed % 2 ? newer.slice(0, SIZE) : newer.slice(-SIZE) }
    }),
    '/chat/sendChatMessage': late(() => {
      // 0 is a refusal, 1 is lost before it is stored, 2 is stored though the answer fails, and 3
      // to 5 succeed.
      const luck = below(6)
      if (luck === 0) return { result: 0, message: '太快了' }
      if (luck > 1) say(true)
      return luck < 3 ? new Response('', { status: 502 }) : {}
    }),
  })
  standOn('/packageCustomer1/chat/content')
  // Talks are kept by room for as long as the module lives, so each seed needs a room of its own.
  return { below, said, say, talk: talkIn({ chatRoomNo: `bad network ${seed}` }) }
}

it.each(Array.from({ length: 30 }, (_, index) => index + 1))(
  'loses and doubles nothing, in whatever order the answers come (%i)',
  async (seed) => {
    const { below, said, say, talk: room } = enterRoom(seed)
    const ownBefore = said.filter(({ ownerFlag }) => ownerFlag).length
    let written = 0
    const quietly = (task: Promise<void>) => void task.catch(() => {})
    const acts = [
      () => quietly(room.update()),
      () => quietly(room.loadOlder()),
      () => room.open(SIZE),
      () => void Array.from({ length: below(12) }, () => say()),
      () => {
        written++
        room.send('好')
      },
      () => room.talk.outgoing.forEach(room.sendAgain),
    ]
    room.open(SIZE)
    for (let step = 0; step < 60; step++) {
      acts[below(acts.length)]!()
      await vi.advanceTimersByTimeAsync(below(1200))
    }
    await vi.advanceTimersByTimeAsync(600_000)
    quietly(room.update())
    await vi.advanceTimersByTimeAsync(60_000)

    const { messages, outgoing } = room.talk
    const ids = (list: Message[]) => list.map(({ idStr }) => idStr)
    expect(messages.length).toBeGreaterThanOrEqual(Math.min(SIZE, said.length))
    // An unbroken end of the server's list: a gap, a double or a wrong order would each show here.
    expect(ids(messages)).toEqual(ids(said).slice(-messages.length))
    const arrived = said.filter(({ ownerFlag }) => ownerFlag).length - ownBefore
    // A message that arrived but is still listed as failed would be counted twice, and a lost one
    // not at all.
    expect([outgoing.every(({ state }) => state === 'failed'), arrived + outgoing.length]).toEqual([
      true,
      written,
    ])
  },
)
