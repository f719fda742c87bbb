import { expect } from 'vitest'
import { examples } from '../sample-server'
import { test } from './browser'

const routes = Object.keys(import.meta.glob('../src/pages/**/*.vue')).map((file) =>
  file.slice('../src/pages/'.length, -'.vue'.length),
)

test.concurrent.for(routes)('%s', async (route, { openApp }) => {
  const { visited, settled } = await openApp(`/${route}`, { query: examples[route] })
  await settled()
  // A page that cannot be opened leads home; one that opens may lead on.
  expect(visited[1], 'the page that opens').toBe(route)
})
