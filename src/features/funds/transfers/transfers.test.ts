import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import Adjust from '@/pages/packageManager1/fund/account/adjust.vue'
import Transfer from '@/pages/packageManager1/fund/account/transfer.vue'
import AddRecharge from '@/pages/packageManager1/fund/add-recharge.vue'
import ApplyOut from '@/pages/packageManager1/fund/operation/apply-out-of-substitutes.vue'
import { topPage } from '@/platform/pages'
import { actAs, choose, standOn, startTestApp, type SentCall } from '@/testing'

const ask = vi.mocked($toast.ask)
beforeEach(() => void vi.clearAllMocks())

const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
const system = {
  operateEntityNo: '-1',
  operateEntityType: '2',
  operatedEntityNo: '-1',
  operatedEntityType: '2',
}

async function open(page: object, url: string, replies: Parameters<typeof startTestApp>[0], kept = {}) {
  const calls = startTestApp(replies)
  actAs({ entity: system })
  actAs({ view: party.system })
  standOn('/before')
  Object.assign(standOn(`/packageManager1/fund/${url}`).kept, kept)
  const wrapper = mount(page)
  await flushPromises()
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  return { wrapper, sent }
}

const press = async (wrapper: VueWrapper, name: string) => {
  await tap(wrapper, name)
  await flushPromises()
}
const enter = (wrapper: VueWrapper, amount: string) => wrapper.get('.amount-field input').setValue(amount)
const submit = async (wrapper: VueWrapper) => {
  await wrapper.get('form').trigger('submit')
  await flushPromises()
}

/* ---- transfer ---- */

const TRANSFER = '/payment/transfer'
const sides = {
  '/payment/getTransferAccount': {
    mdata: {
      payAccountBalance: '100.00',
      collectEntityType: 0,
      collectEntityNo: '4',
      collectAccountTypeList: [{ code: 0, label: '基本账户' }],
    },
  },
}
const transferUrl = 'account/transfer?number=7&balanceTypeCode=2'

it.each([
  ['100', false],
  ['100.01', true],
])('transfers %s of 100 once, with a warning: %s', async (amount, warns) => {
  const { wrapper, sent } = await open(Transfer, transferUrl, { ...sides, [TRANSFER]: {} })
  await submit(wrapper)
  expect(lastToast()).toBe('请选择账户类型')
  await press(wrapper, '基本账户')
  await enter(wrapper, '0')
  await submit(wrapper)
  expect(lastToast()).toBe('请输入正确金额')
  await enter(wrapper, amount)
  await Promise.all([submit(wrapper), submit(wrapper)])
  const question = ask.mock.lastCall![0]
  expect(question).toContain(`转出账户：代收账户\n转入账户：基本账户\n转出金额：${amount}元`)
  expect(question.includes('当前金额超出当前账户余额')).toBe(warns)
  expect(sent(TRANSFER)).toMatchObject([
    {
      operateEntityType: '2',
      payAccountNo: '7',
      collectEntityType: '0',
      collectEntityNo: '4',
      collectAccountType: '0',
      amount,
      remark: '',
    },
  ])
})

it('leads to the transfers when no answer has come', async () => {
  const { wrapper } = await open(Transfer, transferUrl, sides)
  await press(wrapper, '基本账户')
  await enter(wrapper, '5')
  await submit(wrapper)
  expect(ask.mock.lastCall![0]).toContain('“转账管理”')
  expect(topPage()!.route).toBe('packageManager1/fund/transfer-money')
})

/* ---- adjustment ---- */

const ADJUST = '/payment/accountBalanceAdjust'
const adjusted = (entityType: string, typeComment = '积分账户') => ({
  '/payment/getBalanceAdjustAccount': { mdata: { entityType, typeComment, amount: '10' } },
  [ADJUST]: {},
})

it.each([
  {
    what: 'a new principal part',
    url: 'type=5',
    sends: { type: '5', subAccountType: '4010', expireTime: '-1', subAccountNo: '' },
  },
  {
    what: 'the part from whose page it was opened',
    url: 'balanceTypeCode=10&type=5&handleType=detailJump',
    kept: { subAccount: { number: '71' } },
    sends: { type: '5', subAccountNo: '71', principalSubAccountBalanceNo: '', expireTime: '-1' },
    without: 'subAccountType',
  },
  {
    what: 'less in the part from whose page it was opened',
    url: 'balanceTypeCode=10&type=6&handleType=detailJump',
    kept: { subAccount: { number: '71' } },
    sends: { type: '6', subAccountNo: '71' },
    without: 'expireTime',
  },
  {
    what: 'an account without parts',
    url: 'balanceTypeCode=1&type=5',
    owner: '1',
    account: '基本账户',
    sends: { subAccountNo: '', principalSubAccountBalanceNo: '', expireTime: '-1' },
    without: 'subAccountType',
  },
])('adjusts $what', async ({ url, kept, sends, without = '-', owner = '7', account }) => {
  const mocks = adjusted(owner, account)
  const { wrapper, sent } = await open(Adjust, `account/adjust?number=7&${url}`, mocks, kept)
  await enter(wrapper, '20')
  await submit(wrapper)
  expect(ask.mock.lastCall![0].includes('当前金额超出当前账户余额')).toBe(sends.type === '6')
  expect(sent(ADJUST)).toMatchObject([{ number: '7', amount: '20', ...sends }])
  expect(sent(ADJUST)[0]).not.toHaveProperty(without)
})

it('links a gift to the chosen principal, which stays with that choice', async () => {
  const { wrapper, sent } = await open(Adjust, 'account/adjust?number=7&balanceTypeCode=9', adjusted('7'))
  await enter(wrapper, '20')
  await submit(wrapper)
  expect(lastToast()).toBe('请选择操作类型')
  await press(wrapper, '加账')
  await press(wrapper, '创建赠送子账户')
  await submit(wrapper)
  expect(lastToast()).toBe('请选择关联本金子账户')
  await press(wrapper, '选择关联本金子账户')
  expect(topPage()!.query).toMatchObject({ number: '7', selectType: '1' })
  await choose({ number: '72' })
  await flushPromises()
  await press(wrapper, '选择已有子账户')
  await submit(wrapper)
  expect(lastToast()).toBe('请选择已有子账户')
  await press(wrapper, '创建赠送子账户')
  await submit(wrapper)
  expect(sent(ADJUST)).toMatchObject([
    { principalSubAccountBalanceNo: '72', subAccountNo: '', subAccountType: '4011' },
  ])
})

/* ---- recharge ---- */

const RECHARGE = '/payment/recharge'
const found = {
  '/systemBackground/getEntityInfo': ({ data: { inviteCode } }: SentCall) => ({
    mdata: { entityNo: `e${inviteCode}`, inviteCode, entityName: '林' },
  }),
  '/user/getCustomerInfo': ({ data: { userNo, sellerShopNo } }: SentCall) => ({
    mdata: { customerNo: userNo === 'e9' ? null : `${userNo}@${sellerShopNo}` },
  }),
  '/payment/getAccountBalance': ({ data: { entityNo } }: SentCall) => ({
    mdata: { accountBalanceNo: `account of ${entityNo}`, amountStr: '8.00' },
  }),
  [RECHARGE]: {},
}

async function lookUp(wrapper: VueWrapper, row: string, code: string) {
  const isRow = (one: { text: () => string }) => one.text().startsWith(row)
  await wrapper.findAll('.znb-row').find(isRow)!.trigger('click')
  await flushPromises()
  await wrapper
    .findAll('.znb-modal input')
    .find(({ element }) => !element.closest('[style*="display: none"]'))!
    .setValue(code)
  await press(wrapper, '预览')
  await press(wrapper, '确认')
}

it('recharges the customer that is shown, and forgets their account with them', async () => {
  const { wrapper, sent } = await open(AddRecharge, 'add-recharge', found)
  await press(wrapper, '客户主体')
  await lookUp(wrapper, '主体名称', '1')
  await press(wrapper, '客户基本账户')
  await lookUp(wrapper, '账户编号', '80')
  expect(wrapper.text()).toContain('account of e1@e80')
  await enter(wrapper, '12.345')

  await lookUp(wrapper, '主体名称', '2')
  expect(wrapper.text()).not.toContain('account of e1')
  await submit(wrapper)
  expect(lastToast()).toBe('请选择账户编号')

  await lookUp(wrapper, '账户编号', '80')
  await submit(wrapper)
  expect(ask.mock.lastCall![0]).toContain('账户编号：account of e2@e80\n充值金额：12.34')
  expect(sent(RECHARGE)).toMatchObject([
    {
      operatedEntityType: '7',
      operatedEntityNo: 'e2@e80',
      balanceTypeCode: '7',
      amountStr: '12.34',
      operateEntityNo: '-1',
      externalOrderId: '',
      payChannelType: '',
      remark: '',
    },
  ])
})

it('finds no account of somebody who is no customer of the shop', async () => {
  const { wrapper, sent } = await open(AddRecharge, 'add-recharge', found)
  await press(wrapper, '客户主体')
  await lookUp(wrapper, '主体名称', '9')
  await press(wrapper, '客户基本账户')
  await lookUp(wrapper, '账户编号', '80')
  expect(lastToast()).toBe('请预览')
  expect(sent('/payment/getAccountBalance')).toEqual([])
})

it('shows the balance of a seller at once, and never that of the one before', async () => {
  const slow: ((answer: object) => void)[] = []
  const { wrapper, sent } = await open(AddRecharge, 'add-recharge', {
    ...found,
    '/payment/getAccountBalance': () => new Promise<object>((resolve) => slow.push(resolve)),
  })
  await press(wrapper, '商家主体')
  await lookUp(wrapper, '主体名称', '1')
  await press(wrapper, '商家基本账户')
  await lookUp(wrapper, '主体名称', '2')
  slow[1]!({ mdata: { amountStr: '2.00' } })
  slow[0]!({ mdata: { amountStr: '1.00' } })
  await flushPromises()
  expect(wrapper.text()).toContain('¥2.00')
  await enter(wrapper, '5')
  await submit(wrapper)
  expect(sent(RECHARGE)).toMatchObject([{ operatedEntityType: '3', operatedEntityNo: 'e2' }])
  await press(wrapper, '客户主体')
  expect(wrapper.text()).toContain('¥0.00')
})

/* ---- from what was collected ---- */

const REQUEST = '/payment/collectionAccountToBaseAccountRequest'

it('asks for what was collected once, however much it is', async () => {
  const { wrapper, sent } = await open(ApplyOut, 'operation/apply-out-of-substitutes', {
    [REQUEST]: () => new Promise<object>(() => {}),
  })
  await submit(wrapper)
  expect(lastToast()).toBe('请输入正确的金额')
  await press(wrapper, '全部')
  await submit(wrapper)
  expect(lastToast()).toBe('提现金额不能小于或等于0.00')
  await enter(wrapper, '5')
  await submit(wrapper)
  await submit(wrapper)
  expect(lastToast()).toBe('申请已提交，请勿重读提交')
  expect(sent(REQUEST)).toMatchObject([{ amountStr: '5' }])
})
