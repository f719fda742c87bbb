import { examples } from '../sample-server'
import { barriers } from './barriers'
import { test } from './browser'
import { routes, userOf } from './hands'

test.concurrent.for(routes)('%s', async (route, { openApp, expect }) => {
  const query = examples[route]
  const phone = await openApp(`/${route}`, { ...userOf(route), query })
  const { page, visited, idle, settled, openSpoilt, problems, refusals } = phone
  await settled()
  // A page that cannot be opened leads home; one that opens may lead on.
  expect(visited[1], 'the page that opens').toBe(route)
  expect([...problems, ...refusals]).toEqual([])
  expect(await page.locator('.page:visible').innerText()).not.toMatch(/加载失败|重新加载/)
  expect(await barriers(page), 'what keeps people from using it').toEqual([])

  for (const answers of ['refused', 'empty', 'hollow'] as const) {
    await openSpoilt(`/${route}`, query, answers)
    // Records without a value may leave nothing to show.
    await (answers === 'hollow' ? idle() : settled())
    expect(problems, `with ${answers} answers`).toEqual([])
    const text = await page.locator('.page:visible').innerText()
    expect(text, `what is missing in ${answers} answers`).not.toMatch(/undefined|NaN|\[object/)
  }
})
