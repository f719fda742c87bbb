/*
 * Mounts the pages for managing service providers and for applying to become one, and checks what
 * they send to the server. The console and the editor are opened through `open`, where a seller
 * acts on an app of theirs; the application page goes through `apply`, where the owner is the
 * customer who is logged in. The provider below has owner 6 while the seller acts on 8, so a
 * mix-up of the two shows in the saved data.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import { operatorOf } from '@/store/acting'
import Apply from '@/pages/packageManager1/apply-to-serve/index.vue'
import Editor from '@/pages/packageManager1/serve-manage/add.vue'
import Console from '@/pages/packageManager1/serve-manage/detail.vue'
import { topPage } from '@/platform/pages'
import { actAs, choose, standOn, startTestApp, type SentCall } from '@/testing'

/** For whom the page on screen acts. */
const { operator } = operatorOf()

// The tests check the latest toast, which must not be one left from the test before.
beforeEach(() => void vi.clearAllMocks())

const DETAIL = '/serviceProvider/getEditDetail'
const SAVE = '/serviceProvider/save'
const sent = (calls: SentCall[], path: string) =>
  calls.filter((call) => call.path === path).map(({ data }) => data)

/**
 * Papers are read under one name and saved under another: `orgInfoRegister` becomes
 * `orgInfoRegisterSaveRo`, and `storeInfo` becomes `storeInfoSaveRo`, with the content unchanged.
 */
const papers = { orgInfoRegister: { name: '湖畔鉴定', idNumber: '110' }, storeInfo: { name: '老店' } }
const savedPapers = { orgInfoRegisterSaveRo: papers.orgInfoRegister, storeInfoSaveRo: papers.storeInfo }
const profile = { name: '湖畔', logoNo: '9', logoUrl: '/9.png', placeOfAttri: '杭州' }
const owner = { ownerEntityNo: '6', ownerEntityType: '8' }
/**
 * It has no `entityInfo`, so the editor can show its owner only by number.
 */
const provider = { ...profile, ...papers, ...owner, number: '10', customerNo: '70', status: 1 }

/* The seller looks after an app of theirs. */
const caller = {
  operateEntityNo: '3',
  operateEntityType: '3',
  operatedEntityNo: '8',
  operatedEntityType: '8',
}

/**
 * The list page is put beneath the page under test, and `actAs` comes first because the page reads
 * the acting entity as it starts.
 */
async function open(page: typeof Editor | typeof Console, route: string) {
  actAs({ entity: caller })
  standOn('/packageManager1/serve-manage/index')
  standOn(`/packageManager1/serve-manage/${route}`)
  const wrapper = mount(page)
  await flushPromises()
  return wrapper
}

it('opens the people of a provider on its behalf', async () => {
  const calls = startTestApp({
    [DETAIL]: { mdata: provider },
    '/appRenovationTarget/serviceProviderManageTarget': { ldata: ['105'] },
  })
  const page = await open(Console, 'detail?number=10')
  // The provider itself is still fetched in the seller's name; the switch comes only on entering
  // its people.
  expect(sent(calls, DETAIL)[0]).toMatchObject({ number: '10', operateEntityNo: '3', operateEntityType: '3' })
  // Just one tile is expected for the single target that the server names.
  expect(page.findAll('.tiles button').map((tile) => tile.text())).toEqual(['审核员管理'])
  await tap(page, '审核员管理')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({ type: '1' })
  // `operator` is asked after the tap, when the provider has taken the seller's place: number 10
  // now acts, and on itself.
  expect(operator()).toMatchObject({ operateEntityNo: '10', operateEntityType: '10', operatedEntityNo: '10' })
})

it('changes a provider, whose owner and papers stay', async () => {
  const calls = startTestApp({ [DETAIL]: { mdata: provider }, [SAVE]: {} })
  const page = await open(Editor, 'add?type=edit&number=10')
  // The 6 is the number of the owner, shown in place of a name.
  expect(page.text()).toContain('归属主体*6')
  await page.get('input[aria-label="服务商名称"]').setValue('')
  await page.get('form').trigger('submit')
  // An emptied name is refused, and the list of one save below confirms that nothing was sent for
  // it.
  expect($toast).toHaveBeenLastCalledWith('请填写相关信息')
  await page.get('input[aria-label="服务商名称"]').setValue('湖心')
  await page.get('form').trigger('submit')
  await flushPromises()
  // The owner stays 6 and the status 1; the entity that the seller acts on, 8, must not replace
  // them.
  expect(sent(calls, SAVE)).toMatchObject([
    { number: '10', name: '湖心', ...owner, customerNo: '70', status: 1, ...savedPapers },
  ])
})

it('adds a provider to whom the list is about, with the customer whose it is', async () => {
  const calls = startTestApp({ [SAVE]: {} })
  const page = await open(Editor, 'add')
  await page.get('input[aria-label="服务商名称"]').setValue('湖心')
  await page.get('[aria-label="添加图片"]').trigger('click')
  await flushPromises()
  // The chosen image's `number` becomes `logoNo`.
  await choose([{ number: '9', url: '/9.png' }])
  await page
    .findAll('.znb-row')
    .find((row) => row.text().includes('服务商拥有者'))!
    .trigger('click')
  await flushPromises()
  // Here the `number` becomes `customerNo`, while the page shows the customer's name.
  await choose([{ number: '70', relatedUserName: '林小满' }])
  expect(page.text()).toContain('林小满')
  await page.get('form').trigger('submit')
  await flushPromises()
  // A new provider has an empty number and takes its owner from the entity acted upon, 8 of type
  // 8. Its status is 2, where editing keeps the one it had.
  expect(sent(calls, SAVE)).toMatchObject([
    { number: '', logoNo: '9', ownerEntityNo: '8', ownerEntityType: '8', customerNo: '70', status: 2 },
  ])
})

/* ---- applying ---- */

async function apply(customer: object, answer: () => object) {
  // `customer` is spread over the default user, and `answer` is called for each save, so a test
  // can change the outcome between two submissions.
  const calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': { mdata: { customerNo: '7', ...customer } },
    '/user/getBindMobilePhoneStatus': { mdata: { bindMobilePhoneStatus: false } },
    [DETAIL]: { mdata: provider },
    [SAVE]: answer,
  })
  standOn('/packageManager1/apply-to-serve/index')
  const page = mount(Apply)
  await flushPromises()
  const submit = async () => {
    await page.get('form').trigger('submit')
    await flushPromises()
  }
  return { page, calls, submit }
}

it('takes an application without a phone or papers, once, and again after a refusal', async () => {
  // The reply reads this variable when a save arrives: 0 refuses, 1 accepts.
  let result = 0
  const { page, calls, submit } = await apply({}, () => ({ result }))
  expect(page.text()).toMatch(/待提交.*去绑定手机号/)
  // Missing papers and a missing phone don't stop the application, but the basic information is
  // required.
  await submit()
  expect($toast).toHaveBeenLastCalledWith('请填写平台服务商基本信息')
  await page
    .findAll('.znb-row')
    .find((row) => row.text().includes('基本信息'))!
    .trigger('click')
  await flushPromises()
  await choose(profile)
  await submit()
  result = 1
  // Not awaited, so the next submission arrives while this one is still under way.
  void page.get('form').trigger('submit')
  await submit()
  // Three submissions had the basic information: the refused one and the double one. Two saves
  // mean that a refusal allows another attempt, while a submission under way blocks a second.
  expect(sent(calls, SAVE)).toHaveLength(2)
  expect(sent(calls, SAVE)[1]).toMatchObject({
    operateEntityNo: '7',
    operateEntityType: 7,
    ownerEntityNo: '7',
    ownerEntityType: 7,
    name: '湖畔',
    logoNo: '9',
    placeOfAttri: '杭州',
  })
  expect(page.text()).toContain('已提交')
  expect(page.find('button[type=submit]').exists()).toBe(false)
})

// The user already owns provider 10, so the page loads its details and starts as submitted.
it('shows a provider what they have said, and changes that in place of a second one', async () => {
  const { page, calls, submit } = await apply(
    { owningServiceProvider: true, serviceProviderNo: '10' },
    () => ({}),
  )
  expect(page.text()).toMatch(/已提交.*老店.*湖畔.*湖畔鉴定/)
  await submit()
  // The number 10 makes this a change of the existing provider. Owner 6 and customer 70 come from
  // the stored record, not from customer 7, who is logged in.
  expect(sent(calls, SAVE)).toMatchObject([{ number: '10', ...owner, customerNo: '70', ...savedPapers }])
})
