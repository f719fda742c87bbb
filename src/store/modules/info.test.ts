/*
 * Checks how the tenant's app number is chosen from what is stored, what a link asks for and what
 * the server says, and that the choice ends up in storage. Further tests cover the cleaning of
 * invitation codes and what happens when the server can't be reached.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { startTestApp, stored, type Reply } from '@/testing'
import { useInfoStore } from './info'

const [A, B, C] = ['1', '2', '3'] as const
/**
 * Only A and C have a record. B has none and is still chosen where the configuration names it, so
 * the server's own choice doesn't depend on this answer.
 */
const known: Reply = ({ data }) => ({
  mdata: [A, C].includes(data.number as never) ? { name: 'shop' } : undefined,
})

// The columns are the case, the server's configuration, the stored number, the number in the link
// and the expected one. With A stored and C in the link, the switch set to 1 gives C, and set to
// '0' it leaves A.
it.each([
  ['the server insists', { finalAppNo: B, forceCloudSet: '1' }, A, C, B],
  ['a link may switch', { finalAppNo: B, enableSwitchAppByQueryParam: 1 }, A, C, C],
  ['a link may not switch', { finalAppNo: B, enableSwitchAppByQueryParam: '0' }, A, C, A],
  ['only the link knows one', {}, '', C, C],
  ['a first start', { finalAppNo: B }, '', '', B],
  ['nobody knows', {}, '', '', null],
  ['words behind a link are part of it', { enableSwitchAppByQueryParam: 1 }, A, `${C}，快来看看`, C],
  ['words were stored with it', {}, `${A}，快来看看`, '', A],
  ['a link has no number', { enableSwitchAppByQueryParam: 1 }, A, 'constructor', A],
  ['no number was stored', { finalAppNo: B }, '__proto__', '', B],
  ['the server writes it as a number', { finalAppNo: 2, forceCloudSet: 1 }, A, '', B],
  ['an unknown number is stored', { finalAppNo: B }, '404', '', B],
  ['a link has an unknown number', { finalAppNo: B, enableSwitchAppByQueryParam: 1 }, '', '404', B],
])('chooses the tenant when %s', async (_, mdata, inStorage, asked, chosen) => {
  startTestApp({ '/terminal/config': { mdata }, '/app/info': known })
  const log = vi.spyOn(console, 'info').mockImplementation(() => {}) // says which tenant isn't allowed
  onTestFinished(() => log.mockRestore())
  // An empty string stands for a first start, so nothing is written then.
  if (inStorage) $storage.set('appNo', inStorage)
  const info = useInfoStore()
  const { appNo } = await info.setAppNoFromCloudWhenEmpty({ queryAppNo: asked, forceCloudCheck: true })
  expect(appNo).toBe(chosen)
  // Without a tenant the result is `null`, while storage reads as an empty string.
  expect(stored('appNo')).toBe(chosen ?? '')
})

it('takes the invitation code alone, also of what was stored with the words behind it', () => {
  startTestApp()
  $storage.set('sourceInviteCode', '826601，快来看看')
  const info = useInfoStore()
  // Making the store has also rewritten the stored value, not just cleaned its own copy.
  expect([info.sourceInviteCode, stored('sourceInviteCode')]).toEqual(['826601', '826601'])
  info.setSourceInviteCode('826602。')
  expect(stored('sourceInviteCode')).toBe('826602')
  info.setSourceInviteCode('a'.repeat(8000)) // it would go with each request, until the server refuses them
  // The oversized code isn't shortened but ignored, and the one before it stays.
  expect(stored('sourceInviteCode')).toBe('826602')
})

// `/app/info` has no reply here, so the check of A fails instead of finding nothing. A stays
// although the server offers B; the unknown '404' above, which did get an answer, gives way to B.
it('stays with its tenant while nobody can say whether there is one', async () => {
  startTestApp({ '/terminal/config': { mdata: { finalAppNo: B } } })
  $storage.set('appNo', A)
  const { appNo } = await useInfoStore().setAppNoFromCloudWhenEmpty({ forceCloudCheck: true })
  expect(appNo).toBe(A)
})

// The link asks for the stored number and no check is forced, so not a single request goes out.
it('asks nobody for a tenant that it knows', async () => {
  const calls = startTestApp()
  $storage.set('appNo', A)
  await useInfoStore().setAppNoFromCloudWhenEmpty({ queryAppNo: A })
  expect(calls).toEqual([])
})

// With nothing stored or asked for, the server has to be asked. Its failure comes back as
// `networkError` beside a `null` number and isn't thrown.
it('says so when there is no network', async () => {
  startTestApp()
  const { appNo, networkError } = await useInfoStore().setAppNoFromCloudWhenEmpty()
  expect(appNo).toBeNull()
  expect(networkError).toMatchObject({ code: -1 })
})
