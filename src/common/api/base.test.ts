import { expect, it } from 'vitest'
import { startTestApp } from '@/testing'
import { latestOnly } from '../tools/latest'
import { getExisting, getExistingRows, getRecord, getRows } from './base'

it('takes null for what is missing, at any depth, and keeps the places of a list', async () => {
  startTestApp({
    '/shop': {
      mdata: { name: null, goods: [{ price: null, tags: ['茶', null] }, null], open: 0 },
      ldata: null,
    },
    '/nobody': { mdata: null },
  })
  const shop = await getRecord<{ name: string; goods: unknown[] }>('/shop')
  const { name = '小店', goods } = shop
  expect([name, goods]).toEqual(['小店', [{ tags: ['茶', undefined] }, undefined]])
  expect(Object.keys(shop)).toEqual(['goods', 'open'])
  expect([await getRecord('/nobody'), await getRows('/shop')]).toEqual([{}, []])
})

it('gives editors nothing that would wipe out what the server has', async () => {
  startTestApp({
    '/none': {},
    '/hollow': { mdata: { name: null }, ldata: [{ name: null }] },
    '/new': { ldata: [] },
  })
  for (const path of ['/none', '/hollow']) {
    await expect(getExisting(path)).rejects.toThrow()
    await expect(getExistingRows(path)).rejects.toThrow()
  }
  expect(await getExistingRows('/new')).toEqual([])
})

it('goes on with the answer to the last question alone', async () => {
  const latest = latestOnly()
  const seen: string[] = []
  const ask = async (text: string, delay: number) => {
    seen.push(await latest(new Promise<string>((resolve) => setTimeout(() => resolve(text), delay))))
  }
  void ask('first', 10)
  await ask('second', 1)
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(seen).toEqual(['second'])
})
