import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, onTestFinished } from 'vitest'
import { createAppHost } from './host'

it.each([
  ['assets/app-1.js', 200, 'max-age=31536000, immutable'],
  ['assets/app-0.js', 404, 'no-cache'],
  ['shopPages/home/first', 200, 'no-cache'],
])('answers %s with %d, to be kept: %s', async (path, status, kept) => {
  const build = mkdtempSync(join(tmpdir(), 'host-'))
  onTestFinished(() => rmSync(build, { recursive: true }))
  mkdirSync(join(build, 'assets'))
  for (const file of ['index.html', 'assets/app-1.js']) writeFileSync(join(build, file), file)
  const answer = await createAppHost(build).request(`/mweb/${path}`)
  expect([answer.status, answer.headers.get('cache-control')]).toEqual([status, kept])
})
