/*
 * Mounts the console, the editor and the settings of an app against canned server answers, then
 * checks the tiles, toasts, routes and save requests that follow. `open` prepares the acting
 * entity and the page stack before it mounts a page, and `saved` picks the save requests out of
 * the recorded calls. What a page sends is compared with `app`, the record that the detail request
 * returns.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import { operatorOf } from '@/store/acting'
import Console from '@/pages/packageManager1/app-manage/detail.vue'
import Editor from '@/pages/packageManager1/app-manage/app-name.vue'
import Settings from '@/pages/packageManager1/app-manage/app-set.vue'
import { back, topPage } from '@/platform/pages'
import type { OperateEntity } from '@/store/entities'
import { useInfoStore } from '@/store/modules/info'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'

/** For whom the page on screen acts. */
const { operator } = operatorOf()

// Several tests look at the last toast; without this, one left over from an earlier test could
// satisfy them.
beforeEach(() => void vi.clearAllMocks())

const DETAIL = '/app/detail'
const SAVE = '/app/edit'
const TILES = '/appRenovationTarget/appManageTarget'
const app = {
  number: '1',
  name: '小集',
  logoImgUrl: '/logo.png',
  logoMaterialFileNo: '9',
  organizationName: '山外文化',
  email: 'a@b.c',
  userProtocolSupplement: '补充',
  afterSalesOrderRefundedAfterAuditSuccess: '3',
}

/**
 * An acting entity that already operates on app 1, so a test can tell whether a page replaces that
 * number or keeps it.
 */
const by = (number: string, type: string): OperateEntity => ({
  operateEntityNo: number,
  operateEntityType: type,
  operatedEntityNo: '1',
  operatedEntityType: '8',
})
const saved = (calls: SentCall[]) => calls.filter(({ path }) => path === SAVE).map(({ data }) => data)

async function open(
  page: typeof Editor | typeof Settings | typeof Console,
  route: string,
  caller = by('3', '3'),
) {
  actAs({ entity: caller })
  // Lies beneath the page under test, so that there is an index to return to after saving.
  standOn('/packageManager1/app-manage/index')
  standOn(`/packageManager1/app-manage/${route}`)
  const wrapper = mount(page)
  await flushPromises()
  return wrapper
}

/* ---- the console ---- */

const tilesOf = (page: Awaited<ReturnType<typeof open>>) =>
  page.findAll('.tiles button').map((tile) => tile.text())

it('offers what the server names for an app, and always its providers', async () => {
  // The codes come as strings and as a number, and both kinds must yield tiles. These three give
  // the first three tiles; the last two appear without a code.
  startTestApp({ [DETAIL]: { mdata: app }, [TILES]: { ldata: ['50', 54, '82'] } })
  const page = await open(Console, 'detail?number=1')
  expect(tilesOf(page)).toEqual(['商品类目', '订单管理', '优惠计划', '服务商管理', '申请服务'])
  await tap(page, '优惠计划')
  expect($toast).toHaveBeenLastCalledWith('请联系客服')
  expect(topPage()!.route).toContain('app-manage/detail')
})

it('opens the pages that look after an app on behalf of it', async () => {
  startTestApp({ [DETAIL]: { mdata: app }, [TILES]: { ldata: ['49'] } })
  const page = await open(Console, 'detail?number=7')
  await tap(page, '商品管理')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({ goodsType: '1', operateEntityNo: '7', handleTypeView: '49' })
  // Asked after the navigation, so it tells for whom the newly opened page acts: the caller is
  // unchanged, but the operated number has gone from 1 to the 7 of the address.
  expect(operator()).toEqual({ ...by('3', '3'), operatedEntityNo: '7' })
})

it('tells a provider why they can’t apply again', async () => {
  startTestApp({ [DETAIL]: { mdata: app }, [TILES]: { ldata: [] } })
  useInfoStore().setUserInfoForSeller({ owningServiceProvider: true })
  const page = await open(Console, 'detail?number=1')
  await tap(page, '申请服务')
  expect($toast).toHaveBeenLastCalledWith('您已经是服务商了')
  expect(topPage()!.route).toContain('app-manage/detail')
})

/* ---- its record ---- */

it.each([
  ['a seller, whose it is', by('3', '3'), '3', '3'],
  ['the system, which leaves it to its owner', by('-1', '2'), '1', undefined],
])('changes an app on behalf of %s', async (_, caller, operatedEntityNo, owner) => {
  const calls = startTestApp({ [DETAIL]: { mdata: app }, [SAVE]: {} })
  const page = await open(Editor, 'app-name?number=1', caller)
  // The field for the owner is there just for callers who aren't the seller; a seller's app is
  // their own.
  expect(page.text().includes('归属主体')).toBe(!owner)
  await page.get('input[aria-label="应用名称"]').setValue('大集')
  await page.get('form').trigger('submit')
  await flushPromises()
  // The address of the logo is for display and isn't part of what `saveApp` sends; the logo
  // travels as its material number.
  const { logoImgUrl: _url, ...fields } = app
  expect(saved(calls)).toMatchObject([{ ...fields, name: '大集', executionType: '2', operatedEntityNo }])
  expect(saved(calls)[0]!.ownerEntityNo).toBe(owner)
})

it('keeps what its other page has changed meanwhile', async () => {
  // Plays the server's memory: each save is merged into it, and the next detail request returns
  // the result.
  let now = { ...app }
  const calls = startTestApp({
    [DETAIL]: () => ({ mdata: now }),
    [SAVE]: ({ data }) => ((now = { ...now, ...data }), {}),
  })
  // Both pages load the record while the period is still 3. A save sends the whole record, so an
  // editor that posted what it first loaded would put 3 back over the 7 saved in between.
  const editor = await open(Editor, 'app-name?number=1')
  const settings = await open(Settings, 'app-set?number=1')
  await settings.get('input').setValue('')
  await settings.get('form').trigger('submit')
  expect($toast).toHaveBeenLastCalledWith('请输入')
  await settings.get('input').setValue('7')
  await settings.get('form').trigger('submit')
  await vi.waitFor(() => expect(topPage()!.route).toContain('index'))
  await back()
  await editor.get('form').trigger('submit')
  await flushPromises()
  // One save from each page; the attempt with the empty field has sent none.
  expect(saved(calls)).toHaveLength(2)
  expect(now).toMatchObject({ ...app, afterSalesOrderRefundedAfterAuditSuccess: '7' })
})

it('saves nothing over an app that did not load', async () => {
  // The detail request fails here, so the form has no values of the app, and submitting it would
  // overwrite the record with blanks.
  const calls = startTestApp({ [DETAIL]: { result: 0 }, [SAVE]: {} })
  const page = await open(Editor, 'app-name?number=1')
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(saved(calls)).toEqual([])
})
