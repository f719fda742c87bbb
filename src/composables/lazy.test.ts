import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { inPage } from '@/components/testing'
import { bringUpToDate } from '@/platform/pages'
import { standOn, startTestApp } from '@/testing'
import { useAnswer } from './useRecord'

it('asks for nothing again that nobody has asked for', async () => {
  const calls = startTestApp({ '/options': { mdata: { a: 1 } } })
  const page = standOn('/list')
  const { load } = inPage(() => useAnswer('/options'))
  await bringUpToDate(page)
  expect(calls.length).toBe(0)
  await load()
  await bringUpToDate(page)
  await flushPromises()
  expect(calls.length).toBe(2)
})
