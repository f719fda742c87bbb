/*
 * Mounts the editors of accounts, media and positions on canned records, changes a choice where
 * the test needs it, submits the form and looks at the last request. This shows which fields
 * survive an edit and which choices have to be made again. All three editors get their records
 * from the same replies, set up anew before each test.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { $toast } from '@/common/tools/toast'
import SellerSelectEntity from '@/components/seller-select-entity/seller-select-entity.vue'
import { tap } from '@/components/testing'
import MediumEditor from '@/pages/packageManager1/union-account-manage/media/detail.vue'
import PositionEditor from '@/pages/packageManager1/union-account-manage/promotion-bits/detail.vue'
import AccountEditor from '@/pages/packageManager1/union-account-manage/union-account/detail.vue'
import { standOn, startTestApp, type SentCall } from '@/testing'

const owner = { entityNo: '8', entityType: '8', entityName: '山外小集' }
const taobao = { number: '1', name: '淘', allianceType: '0', promoPlatQualificationType: '0' }
/**
 * Type 5 with qualification 1 is shown as programme 9, 美团分销联盟; the pair has to be restored on
 * saving.
 */
const takeOut = { number: '2', name: '外卖', allianceType: '5', promoPlatQualificationType: '1' }
const medium = { name: '手机端', mediaId: '7', appKey: 'k', appSecret: 's' }

let calls: SentCall[]
beforeEach(() => {
  const place = { entityInfo: owner, accountInfo: taobao }
  calls = startTestApp({
    '/alliance/account/detail': { mdata: { ...takeOut, unionId: 'u', token: 't', entityInfo: owner } },
    '/alliance/media/detail': { mdata: { number: '3', ...medium, ...place } },
    '/alliance/ADZone/detail': {
      mdata: { number: '4', name: '首页', pid: 'p', mediaInfo: { number: '3' }, ...place },
    },
    '/alliance/account/selectList': { ldata: [taobao, takeOut] },
    '/alliance/account/edit': {},
    '/alliance/media/edit': {},
    '/alliance/ADZone/edit': {},
  })
  standOn('/detail?number=9')
})

/**
 * The name is the full option text, programme-name-number, such as 美团分销联盟-外卖-2. The choice counts
 * only after 确定.
 */
async function chooseAccount(page: VueWrapper, name: string) {
  await page
    .findAll('.znb-row')
    .find((row) => row.text().startsWith('联盟账号'))!
    .trigger('click')
  await flushPromises()
  await tap(page, name)
  await tap(page, '确定')
}
/**
 * Returns the last request of all. When the form refuses to submit, that is an earlier one, so its
 * path tells whether anything was saved.
 */
async function save(page: VueWrapper) {
  await page.get('form').trigger('submit')
  await flushPromises()
  return calls.at(-1)!
}

// The token is not among the declared fields of an account, yet it must come back unchanged with
// the rest of the record.
it('saves the type of a distribution account, and its token, as they were', async () => {
  const page = mount(AccountEditor)
  await flushPromises()
  expect(page.text()).toContain('美团分销联盟')
  expect(await save(page)).toMatchObject({
    path: '/alliance/account/edit',
    data: { allianceType: '5', promoPlatQualificationType: '1', token: 't', ownerEntityNo: '8' },
  })
})

it('gives a medium the platform of its new account', async () => {
  const page = mount(MediumEditor)
  await flushPromises()
  await chooseAccount(page, '美团分销联盟-外卖-2')
  // The qualification is sent as 0 although the chosen account has 1, because savedUnder fixes it
  // for whatever hangs below an account.
  expect(await save(page)).toMatchObject({
    path: '/alliance/media/edit',
    data: { accountNo: '2', allianceType: '5', promoPlatQualificationType: '0', appSecret: 's' },
  })
})

// A position depends on its medium, the medium on the account, and the account on the owner.
// Another account therefore empties the medium, and another owner empties the account, which is
// the first thing the form then asks for. Choosing the same account again empties nothing.
it.each([
  { change: 'the same account', missing: undefined },
  { change: 'another account', missing: '请选择媒体' },
  { change: 'another owner', missing: '请选择联盟账号' },
])('keeps of a position what still fits: $change', async ({ change, missing }) => {
  const page = mount(PositionEditor)
  await flushPromises()
  if (change === 'another owner')
    page.getComponent(SellerSelectEntity).vm.$emit('update:entity', { ...owner, entityNo: '88' })
  else await chooseAccount(page, change === 'the same account' ? '淘宝联盟-淘-1' : '美团分销联盟-外卖-2')
  const { path } = await save(page)
  if (missing) expect($toast).toHaveBeenLastCalledWith(missing)
  expect(path === '/alliance/ADZone/edit').toBe(!missing)
})
