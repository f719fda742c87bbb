import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { party, type Role } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import AppletForm from '@/pages/packageManager1/wechat-applet/applet-add.vue'
import ApplicationPage from '@/pages/packageManager1/official/register-info.vue'
import RegistrationPage from '@/pages/packageManager1/official/register.vue'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import DomainRow from './DomainRow.vue'
import OwnerRows from './OwnerRows.vue'
import SchemeRow from './SchemeRow.vue'
import ShopRow from './ShopRow.vue'

const PATH = '/weChatAccount'
let calls: SentCall[]
let page: ReturnType<typeof mount>
afterEach(() => page?.unmount())

const credentials = {
  publicAccountType: '0',
  name: '山外小集',
  appId: 'wx1',
  appSecret: '******',
  originalId: 'gh',
  adminMobilePhone: '139****0000',
  domainVerifyFileName: 'a.txt',
}

interface Shown {
  view?: Role
  flags?: object
  tracks?: Record<string, object>
}

/** Opens a form of account 7, or of a new one, as a merchant unless said otherwise. */
async function open(form: object, url: string, { view = party.seller, flags = {}, tracks = {} }: Shown = {}) {
  calls = startTestApp({
    [`${PATH}/getPublicAccountStatus`]: { mdata: { publicAccountListDto: { number: '7', ...flags } } },
    [`${PATH}/getPublicAccountDetail`]: ({ data }: SentCall) => ({
      mdata: tracks[String(data.registerInfoType)],
    }),
    [`${PATH}/insertPublicAccount`]: {},
    [`${PATH}/updatePublicAccount`]: {},
    [`${PATH}/publicAccountAudit`]: {},
  })
  actAs({ view, entity: { operateEntityNo: '8', operateEntityType: String(view) } })
  vi.spyOn($toast, 'ask').mockResolvedValue(true)
  standOn('before')
  standOn(url)
  page = mount(form)
  await flushPromises()
}
const button = () => page.find('button[type=submit]')
async function submit() {
  await page.get('form').trigger('submit')
  await flushPromises()
}
const sent = () => calls.filter(({ path }) => /insert|update|Audit$/.test(path))

it.each([
  { view: party.seller, status: '', says: '提交', call: 'updatePublicAccount', auditStatus: '' },
  { view: party.seller, status: '1', says: '撤回申请', call: 'publicAccountAudit', auditStatus: '2' },
  { view: party.seller, status: '2', says: '重新提交', call: 'updatePublicAccount', auditStatus: '2' },
  { view: party.seller, status: '4', says: '重新提交', call: 'updatePublicAccount', auditStatus: '4' },
  { view: party.system, status: '1', says: '确认并保存', call: 'publicAccountAudit', auditStatus: '1' },
  { view: party.system, status: '3', says: '确认并保存', call: 'updatePublicAccount', auditStatus: '3' },
])(
  'a registration in state "$status" is sent by view $view with $says',
  async ({ view, status, says, ...to }) => {
    const owner = { entityNo: '8', entityType: '3', inviteCode: '8001' }
    const record = {
      ...credentials,
      accountInfoAuditStatus: status,
      weChatJSDomain: [{ number: '5' }],
      entityList: [owner],
    }
    await open(RegistrationPage, 'register?publicAccountNo=7', {
      view,
      flags: { showAccountInfoAuditStatusFlag: 1 },
      tracks: { 2: record },
    })
    expect(button().text()).toBe(says)
    await submit()
    expect(sent()).toMatchObject([
      {
        path: `${PATH}/${to.call}`,
        data: { registerInfoType: '2', auditStatus: to.auditStatus, weChatJSDomain: '["5"]' },
      },
    ])
    // What the server has shown in part stays as it has it.
    expect(sent()[0]!.data).not.toHaveProperty('appSecret')
    expect(sent()[0]!.data).not.toHaveProperty('adminMobilePhone')
  },
)

it('has domains, shops and schemes of the chosen owner only', async () => {
  const owner = { entityNo: '8', entityType: '3', inviteCode: '8001' }
  const stored = {
    ...credentials,
    entityList: [owner],
    weChatJSDomain: [{ number: '5' }],
    showServerConfigFlag: 1,
    sellerShopNo: '2',
    collectionSchemeNo: '4',
    purposeType: '1',
  }
  const flags = { showAccountInfoAuditStatusFlag: '1' }
  const shown = { view: party.system, flags, tracks: { 2: stored } }
  const change = () => {
    page
      .getComponent(OwnerRows)
      .vm.$emit('update:modelValue', [{ ...owner, entityNo: '9', inviteCode: '8002' }])
    return flushPromises()
  }
  await open(RegistrationPage, '/register?publicAccountNo=7', shown)
  await change()
  expect(page.getComponent(DomainRow).props()).toMatchObject({ modelValue: [], owner: { entityNo: '9' } })

  await open(AppletForm, '/applet?publicAccountNo=7&switchTabsType=2', shown)
  await change()
  expect(page.getComponent(ShopRow).props()).toMatchObject({ number: '', sellerNo: '9' })
  expect(page.getComponent(SchemeRow).props()).toMatchObject({
    number: '',
    conditions: { belongEntityNo: '9' },
  })
})

it('replaces a masked value once something is typed', async () => {
  await open(RegistrationPage, 'register?publicAccountNo=7', {
    flags: { showAccountInfoAuditStatusFlag: 1 },
    tracks: { 2: credentials },
  })
  await page.get('[aria-label="开发者密码（AppSecret）"]').setValue('new')
  await submit()
  expect(sent()).toMatchObject([{ data: { appSecret: 'new' } }])
})

it('asks for the rest only when the name is approved, and then for a password twice', async () => {
  const flags = { showBasicInfoAuditStatusFlag: 1 }
  const basic = { name: '山外', adminMobilePhone: '139', basicInfoAuditStatus: '1' }
  await open(ApplicationPage, 'info?publicAccountNo=7', { flags, tracks: { 0: basic } })
  const openDetails = () => page.findAll('.van-tab')[1]!.trigger('click')
  await openDetails()
  expect(page.text()).not.toContain('对公账号登记')
  expect(page.get('.van-tab--active').text()).toBe('基本信息')

  page.unmount()
  await open(ApplicationPage, 'info?publicAccountNo=7', {
    flags,
    tracks: { 0: { ...basic, adminMobilePhone: '139****0000', basicInfoAuditStatus: '3' } },
  })
  expect(button().exists()).toBe(false)
  await openDetails()
  await flushPromises()
  expect(page.get<HTMLInputElement>('[aria-label=管理员手机号码]').element.placeholder).toBe('139****0000')
  expect(page.get<HTMLInputElement>('[aria-label=账号名称]').element.value).toBe('山外')
  await submit()
  expect(sent()).toEqual([])
})

it('registers a mini program that is there already with its last track alone', async () => {
  await open(AppletForm, 'add?pageType=0')
  const texts = {
    小程序名称: '山外',
    '开发者ID(AppID)': 'wx',
    '开发者密码(AppSecret)': 's',
    原始ID: 'gh',
    管理员手机号码: '139',
  }
  for (const [label, text] of Object.entries(texts)) await page.get(`[aria-label="${label}"]`).setValue(text)
  await submit()
  expect(sent()).toMatchObject([
    {
      path: `${PATH}/insertPublicAccount`,
      data: { publicAccountType: '4', registerType: '0', appSecret: 's', entityType: '3' },
    },
  ])
  expect(sent()[0]!.data).not.toHaveProperty('registerInfoType')
})

const applied = { showBasicInfoAuditStatusFlag: 1 }
const approvedName = { name: '山外', basicInfoAuditStatus: '3', publicAccountNo: '7' }

it('lets an applied mini program keep its administrator', async () => {
  await open(AppletForm, 'add?publicAccountNo=7', {
    flags: applied,
    tracks: { 0: { ...approvedName, adminMobilePhone: '139****0000' } },
  })
  expect(page.get('fieldset').attributes()).toHaveProperty('disabled')
  expect(page.text()).toContain('编号')
  await page.findAll('.van-tab')[1]!.trigger('click')
  await flushPromises()
  expect(page.get<HTMLInputElement>('[aria-label=管理员手机号]').element.placeholder).toBe('139****0000')
  await submit()
  expect($toast).toHaveBeenLastCalledWith('请输入邮箱')
})

it('lets the office decide on an application whose merchant left the known phone as it was', async () => {
  const owner = { entityNo: '8', entityType: '3', inviteCode: '8001' }
  await open(ApplicationPage, 'info?publicAccountNo=7', {
    view: party.system,
    flags: { showBasicInfoAuditStatusFlag: 1, showDetailInfoAuditStatusFlag: 1 },
    tracks: {
      0: { ...approvedName, adminMobilePhone: '139****0000', entityList: [owner] },
      1: {
        name: '山外',
        description: '茶',
        email: 'tea@shanwai.example',
        password: '******',
        registerEntityType: '0',
        enterpriseName: '山外',
        businessLicenseNumber: '1',
        bankAccountName: '山外',
        bankAccountRegisterLocation: '杭州',
        bankAccountNumber: '6222****0000',
        adminName: '林*',
        adminIDCard: '330****0000',
        detailInfoAuditStatus: '4',
      },
    },
  })
  await page.findAll('.van-tab')[1]!.trigger('click')
  await submit()
  expect(sent()).toMatchObject([{ data: { registerInfoType: '1', auditStatus: '4' } }])
  expect(sent()[0]!.data).not.toHaveProperty('adminMobilePhone')
})

it('sends the track that was on screen at the tap', async () => {
  const owner = { entityNo: '8', entityType: '3', inviteCode: '8001' }
  await open(ApplicationPage, 'info?publicAccountNo=7', {
    view: party.system,
    flags: applied,
    tracks: { 0: { ...approvedName, adminMobilePhone: '139****0000', entityList: [owner] } },
  })
  const sending = submit()
  await page.findAll('.van-tab')[1]!.trigger('click')
  await sending
  expect(sent()).toMatchObject([{ data: { registerInfoType: '0', name: '山外' } }])
})

it('drops what the office has decided once the merchant has taken the application back', async () => {
  const owner = { entityNo: '8', entityType: '3', inviteCode: '8001' }
  const track = { ...credentials, accountInfoAuditStatus: '1', entityList: [owner] }
  await open(RegistrationPage, 'register?publicAccountNo=7', {
    view: party.system,
    flags: { showAccountInfoAuditStatusFlag: 1 },
    tracks: { 2: track },
  })
  page
    .findAllComponents({ name: 'znb-wheel' })
    .find((wheel) => wheel.props('title') === '审核状态')!
    .vm.$emit('update:modelValue', '3')
  track.accountInfoAuditStatus = '2'
  await submit()
  expect(sent()).toEqual([])
  expect(page.text()).toContain('撤销申请')
  expect(page.text()).not.toContain('在别处也有修改')
  await submit()
  expect(sent()).toMatchObject([{ data: { auditStatus: '2', accountInfoAuditStatus: '2' } }])
})

it('takes a mini program back although something is missing, and keeps how it was made', async () => {
  const basic = { name: '', basicInfoAuditStatus: '1', passwordTwo: 'secret' }
  await open(AppletForm, 'add?publicAccountNo=7', { flags: applied, tracks: { 0: basic } })
  await submit()
  expect(sent()).toMatchObject([
    { path: `${PATH}/publicAccountAudit`, data: { registerInfoType: '0', auditStatus: '2' } },
  ])
  await open(AppletForm, 'add?publicAccountNo=7', {
    view: '2',
    flags: applied,
    tracks: {
      0: {
        ...basic,
        name: '山外',
        organizationName: '茶社',
        adminMobilePhone: '139',
        entityList: [{ entityNo: '8', entityType: '2' }],
      },
    },
  })
  await submit()
  expect(sent()).toMatchObject([{ path: `${PATH}/updatePublicAccount`, data: { registerType: '1' } }])
  for (const name of ['organizationName', 'passwordTwo']) expect(sent()[0]!.data).not.toHaveProperty(name)
})
