/*
 * Tests the chat from both ends and under strain. Two phones talk to each other and must end up
 * with the same messages; a refused message must outlast a reload; a very long room must scroll
 * without jumps; leaving a group must lead home. Texts are read from the page on show and polled
 * where they have to travel from one phone to the other.
 */
import { test } from './browser'
import { hands, SELLER } from './hands'
import type { Phone } from './phone'

const messages = ({ page }: Phone) => page.locator('.page:visible li p').allInnerTexts()
const say = async ({ page }: Phone, text: string) => {
  await page.locator('.page:visible textarea').fill(text)
  await hands(page).tap('发送')
}

test.concurrent('a buyer and a shop talk, each from their own side', async ({ openApp, expect }) => {
  const [buyer, shop] = [
    await openApp('/packageCustomer1/chat/list'),
    await openApp('/packageManager1/chat/list', {
      ...SELLER,
      query: { entityType: '3', entityNo: '800001' },
    }),
  ]
  await hands(buyer.page).shown.locator('.room', { hasText: '山外小集' }).click()
  await say(buyer, '还有桂花糕吗')
  const row = hands(shop.page).shown.locator('.room', { hasText: '还有桂花糕吗' })
  await expect.poll(() => row.locator('i').innerText()).toBe('1')

  await row.click()
  await shop.settled()
  for (const number of [1, 2, 3]) {
    await say(shop, `答${number}`)
    await say(buyer, `问${number}`)
  }
  // Seven messages are sent here, the question and three pairs, so four of the eleven stood in the
  // room before.
  await expect.poll(async () => (await messages(buyer)).length).toBe(11)
  await expect.poll(() => messages(shop)).toEqual(await messages(buyer))
})

test.concurrent(
  'what was refused is there after a reload, and can be sent again',
  async ({ openApp, expect }) => {
    let isRefusing = true
    const phone = await openApp('/packageCustomer1/chat/content', {
      query: { chatRoomNo: '810011', entityType: '7', entityNo: '300001' },
      // Refuses nothing but sending, and only while the flag is up; other calls go on to the
      // server.
      api: (route) =>
        isRefusing && route.request().url().endsWith('/sendChatMessage')
          ? route.fulfill({ json: { result: 0, message: '发送太快，请稍后再试' } })
          : route.continue(),
    })
    await say(phone, '还在吗')
    const again = phone.page.getByRole('button', { name: '未发出，点击重发' })
    await again.waitFor()
    await phone.page.reload()
    // Lowered after the reload, so the message has to come back as unsent before it can get
    // through.
    isRefusing = false
    await again.click()
    await again.waitFor({ state: 'detached' })
    await phone.settled()
    expect((await messages(phone)).slice(-2)).toEqual(['茶会还有三个位置', '还在吗'])
  },
)

test.concurrent('of 5,000 messages, those near the screen are there', async ({ openApp, expect }) => {
  const { page, settled } = await openApp('/packageCustomer1/chat/content', {
    query: { chatRoomNo: 'many', entityType: '7', entityNo: '300001' },
  })
  await settled()
  const moved = await page.evaluate(async () => {
    const pane = document.querySelector('.messages > div')!
    const drawn = () => [...pane.querySelectorAll('li')]
    const topOf = (element?: Element) => element?.getBoundingClientRect().top ?? NaN
    const frame = () => new Promise(requestAnimationFrame)
    let most = 0
    let worst = 0
    // 120 steps of 150 pixels scroll 18,000 pixels upwards, far enough for rows to be added and
    // dropped on the way.
    for (let step = 0; step < 120; step++) {
      const seen = drawn().find((row) => topOf(row) > 300)
      // Scrolling up by 150 should move a row down by 150: one at 320 belongs at 470, and any
      // difference is a jump. Without a row the result is NaN, which `Math.max` keeps to the end,
      // so the test fails.
      const expected = topOf(seen) + 150
      pane.scrollBy(0, -150)
      // Two frames, because a callback runs before its frame is painted; the second one comes
      // after rows drawn in the first.
      await frame()
      await frame()
      worst = Math.max(worst, Math.abs(topOf(seen) - expected))
      most = Math.max(most, drawn().length)
    }
    return { worst: Math.round(worst), isShort: most < 200 }
  })
  expect(moved).toEqual({ worst: 0, isShort: true })
})

test.concurrent('who leaves a group opened by a link comes home', async ({ openApp }) => {
  const { page } = await openApp('/packageCustomer1/chat/content', {
    query: { chatRoomNo: '810018', entityType: '7', entityNo: '300001' },
  })
  const { tap } = hands(page)
  await tap('聊天信息')
  await tap('退出并返回')
  await page.getByRole('button', { name: '确定' }).last().click()
  await page.waitForURL('**/home/first')
})
