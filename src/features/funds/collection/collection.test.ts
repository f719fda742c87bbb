import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { party, type Role } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import OwnerField from '@/components/owner-field/owner-field.vue'
import { tap } from '@/components/testing'
import AccountForm from '@/pages/packageManager1/fund/collect-account/add-collect-account.vue'
import AccountList from '@/pages/packageManager1/fund/collect-account/index.vue'
import SchemeForm from '@/pages/packageManager1/fund/pay-scheme/add-update-pay-scheme.vue'
import { topPage } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import { ownerText } from './owner'

beforeEach(() => void vi.clearAllMocks())

const seller = { entityType: '3', entityNo: '80', inviteCode: '8001', entityName: '小集' }
let calls: SentCall[]
const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)

async function open(form: Component, query: string, replies: object, view: Role = party.system) {
  calls = startTestApp(replies as Parameters<typeof startTestApp>[0])
  actAs({ view })
  standOn('list')
  standOn(`/edit?${query}`)
  const page = mount(form)
  await flushPromises()
  return page
}
const save = async (page: VueWrapper) => {
  await page.get('form').trigger('submit')
  await flushPromises()
}
const setOwner = async (page: VueWrapper, owner: object) => {
  page.getComponent(OwnerField).vm.$emit('update:modelValue', owner)
  await flushPromises()
}
const type = (page: VueWrapper, label: string, text: string) =>
  page.get(`[aria-label=${label}]`).setValue(text)

/* ---- accounts ---- */

const SAVE = '/systemBackground/editCollectionAccount'
const account = (stored: object = {}) => ({
  '/systemBackground/getCollectionAccountDetail': { mdata: { number: '7', ...seller, ...stored } },
  [SAVE]: {},
})

it.each([
  [[], '请输入appid'],
  [['转账'], '请输入收款户名'],
  [['微信'], '请输入子商户appid'],
  [['微信', '转账'], '请上传二维码'],
  [['银行'], '请选择收款机构名称'],
  [['微信', '银行', '第三方机构'], '请输入子商户appid'],
])('a new account after %j wants: %s', async (taps, message) => {
  const page = await open(AccountForm, 'executionType=1', account())
  for (const name of taps) await tap(page, name)
  await save(page)
  expect($toast).toHaveBeenLastCalledWith('请选择归属主体')
  await setOwner(page, seller)
  await save(page)
  expect($toast).toHaveBeenLastCalledWith(message)
  expect(sent(SAVE)).toEqual([])
})

it.each([
  ['系统内资金户', { accountChannelType: '6', paymentType: '0' }],
  ['现金', { accountChannelType: '7', paymentType: '3' }],
])('asks for no payee: %s', async (name, codes) => {
  const page = await open(AccountForm, 'executionType=1', account())
  await setOwner(page, { ...seller, number: '1', status: '9' })
  await tap(page, name)
  await save(page)
  expect(sent(SAVE)).toMatchObject([{ ...codes, entityNo: '80', status: '1', executionType: '1' }])
  expect(sent(SAVE)[0]).not.toHaveProperty('number')
})

it('saves what was entered for the chosen kind, and keeps the rest while the page is open', async () => {
  const stored = {
    baseAccountChannelType: 1,
    accountChannelType: 3,
    paymentType: 1,
    qrCode: '/old.png',
    personName: '林小满',
    accountNo: '138',
    remark: '旧',
  }
  const page = await open(AccountForm, 'executionType=2&number=7', account(stored))
  await tap(page, '支付宝')
  await type(page, '收款户名', '叶')
  await tap(page, '微信')
  expect(page.get<HTMLInputElement>('[aria-label=收款户名]').element.value).toBe('林小满')
  await type(page, '收款手机号', ' 139 ')
  await save(page)
  expect(sent(SAVE)).toMatchObject([
    { ...stored, accountChannelType: '3', number: '7', accountNo: '139', executionType: '2' },
  ])
})

it('gives up the upload of a kind that is no longer chosen', async () => {
  usePhone({ choosePictures: async () => [new File(['png'], 'qr.png')] })
  const never = { '/upload/getQRCodeShowImgUrl': () => new Promise<object>(() => {}) }
  const page = await open(AccountForm, 'executionType=1', { ...account(), ...never })
  await setOwner(page, seller)
  await tap(page, '微信')
  await tap(page, '转账')
  await tap(page, '添加图片')
  await flushPromises()
  await save(page)
  expect($toast).toHaveBeenLastCalledWith('文件上传中，请稍候')
  await tap(page, '现金')
  await save(page)
  expect(sent(SAVE)).toHaveLength(1)
})

it('saves a stored private key as it was, but never shows or keeps it', async () => {
  const online = { baseAccountChannelType: '1', accountChannelType: '2', paymentType: '0' }
  const stored = { ...online, appId: '2026', aliPayPublicKey: 'PUBLIC', appPrivateKey: 'STORED' }
  const page = await open(AccountForm, 'executionType=2&number=7', account(stored))
  await save(page)
  expect(sent(SAVE)).toMatchObject([{ appId: '2026', aliPayPublicKey: 'PUBLIC', appPrivateKey: 'STORED' }])

  document.dispatchEvent(new Event('pointerdown'))
  await type(page, 'appid', '2027')
  await type(page, '应用密钥', 'TYPED')
  dispatchEvent(new Event('beforeunload'))
  const remembered = JSON.stringify(topPage()!.kept)
  expect(remembered).toContain('2027')
  expect(remembered).not.toMatch(/TYPED|STORED/)
  expect(page.html()).not.toContain('STORED')
})

it('asks before a typed private key is lost, until it is saved', async () => {
  const online = { baseAccountChannelType: 1, accountChannelType: 2, paymentType: 0 }
  const stored = { ...online, appId: '2026', aliPayPublicKey: 'P', appPrivateKey: 'STORED' }
  const page = await open(AccountForm, 'executionType=2&number=7', account(stored))
  const hasUnsaved = topPage()!.hasUnsaved!
  document.dispatchEvent(new Event('pointerdown'))
  expect(hasUnsaved()).toBe(false)
  await type(page, '应用密钥', 'TYPED')
  expect(hasUnsaved()).toBe(true)
  await save(page)
  expect(sent(SAVE)).toMatchObject([{ appPrivateKey: 'TYPED' }])
  expect(hasUnsaved()).toBe(false)
})

it('searches no channel of another institution, and nothing by an empty text', async () => {
  const LIST = '/systemBackground/getCollectionAccountList'
  const page = await open(AccountList, '', { [LIST]: {} })
  await tap(page, '筛选')
  await flushPromises()
  for (const name of ['支付宝', '银行', '商家', '确认']) await tap(page, name)
  await flushPromises()
  expect(sent(LIST).at(-1)).toMatchObject({
    searchType: '',
    searchContent: '',
    entityType: '3',
    baseAccountChannelType: '0',
    accountChannelType: '',
  })
})

it.each([
  [{ entityType: 0, selfSetNickName: '满满', entityName: '林小满' }, '用户9(满满)'],
  [{ entityType: 3, selfSetNickName: '满满', entityName: '小集' }, '商家9(小集)'],
  [{ entityType: 4 }, '配置80(-)'],
  [{ entityType: 11, entityName: '云栖' }, '楼盘9(云栖)'],
  [{ entityType: 2, entityName: '平台' }, '系统'],
  [{ entityType: '' }, ''],
])('names the owner %j', (owner, text) => {
  expect(ownerText({ entityNo: '80', inviteCode: '9', ...owner })).toBe(text)
})

/* ---- schemes ---- */

const MANAGE = '/collectionScheme/manage'
const detail = {
  number: '5',
  title: '商城',
  defaultFlag: 0,
  showEntityInfoDto: seller,
  relatedTerminalNo: '3',
  relatedTerminalName: '官网',
  relatedTerminalType: 2,
  detailList: [
    { type: 1, accountNo: '71', accountInfo: '支付宝71' },
    { type: 6, accountNo: '76', accountInfo: '银行76' },
  ],
}
const receivers = (count: number, from = 0) => ({
  ldata: Array.from({ length: count }, (_, index) => ({
    accountNo: `${from + index}`,
    accountInfo: `账户${from + index}`,
  })),
})
const scheme = (stored: object = {}) => ({
  '/collectionScheme/getDetail': { mdata: { detail: { ...detail, ...stored } } },
  '/collectionScheme/getAccountListForScheme': ({ data }: SentCall) =>
    data.pageNo === '1' ? receivers(10) : receivers(0),
  '/terminal/selectList': { ldata: [{ number: '3', type: 2, name: '官网' }] },
  [MANAGE]: {},
})
const tapRow = async (page: VueWrapper, label: string) => {
  await page
    .findAll('.znb-row')
    .find((row) => row.text().startsWith(label))!
    .trigger('click')
  await flushPromises()
}

it('sends an emptied method as empty, and leaves out what never had an account', async () => {
  const page = await open(SchemeForm, 'executionType=2&schemeNo=5', scheme())
  expect(page.text()).toContain('网页网站-官网-3')
  await tapRow(page, '支付宝在线')
  await tap(page, '点击加载更多')
  await flushPromises()
  expect(page.text()).toContain('没有更多数据了')
  await tap(page, '账户4')
  await tap(page, '账户4')
  await tap(page, '确定')
  await save(page)
  const [query] = sent(MANAGE)
  expect(query).toMatchObject({
    schemeNo: '5',
    executionType: '2',
    deleteFlag: '0',
    belongEntityNo: '80',
    relatedTerminalNo: '3',
    alipayOnlineNo: '',
    bankTransferNo: '76',
  })
  expect(query).not.toHaveProperty('wechatOnlineNo')
})

it.each([
  ['银行卡转账', '银行76'],
  ['关联终端', '网页网站-官网-3'],
])('keeps what was chosen as %s, although it is not among those offered', async (label, chosen) => {
  const others = { '/terminal/selectList': { ldata: [{ number: '4', type: 0, name: '新' }] } }
  const page = await open(SchemeForm, 'executionType=2&schemeNo=5', { ...scheme(), ...others })
  await tapRow(page, label)
  await tap(page, '确定')
  expect(page.text()).toContain(chosen)
})

it('wants an owner, a name and an account, and forgets the accounts of another owner', async () => {
  const page = await open(SchemeForm, 'executionType=1', scheme())
  await tapRow(page, '微信转账')
  await tapRow(page, '关联终端')
  expect(vi.mocked($toast).mock.calls).toEqual([['请选择归属主体'], ['请选择归属主体']])
  await setOwner(page, seller)
  await save(page)
  expect($toast).toHaveBeenLastCalledWith('请输入方案名称')
  await type(page, '方案名称', '门店')
  await tapRow(page, '微信转账')
  await tap(page, '账户2')
  await tap(page, '确定')
  await setOwner(page, { ...seller, entityNo: '81' })
  await save(page)
  expect($toast).toHaveBeenLastCalledWith('请选择收款账户')
  expect(sent(MANAGE)).toEqual([])
})

it('deletes a scheme after a question, without its accounts', async () => {
  const page = await open(SchemeForm, 'executionType=2&schemeNo=5', scheme())
  await tap(page, '删除')
  await flushPromises()
  expect($toast.ask).toHaveBeenCalledOnce()
  expect(sent(MANAGE)).toMatchObject([{ schemeNo: '5', deleteFlag: '1' }])
  expect(sent(MANAGE)[0]).not.toHaveProperty('alipayOnlineNo')
})

it.each([
  ['the system', { entityType: 2, entityNo: '-1' }, 0],
  ['their own', seller, 1],
])('sellers change schemes of %s: %s', async (_, showEntityInfoDto, buttons) => {
  const query = 'executionType=2&schemeNo=5&entityType=3&entityNo=80'
  const page = await open(SchemeForm, query, scheme({ showEntityInfoDto }), party.seller)
  expect(page.text()).toContain('支付宝71')
  expect(page.findAll('[type=submit]')).toHaveLength(buttons)
  expect(page.findAll('input')).toHaveLength(buttons)
  expect(page.findComponent(OwnerField).exists()).toBe(false)
})
