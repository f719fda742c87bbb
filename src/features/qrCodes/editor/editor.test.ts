import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party, type Role } from '@/common/tables'
import { forgetToasts } from '@/common/tools/__mocks__/toast'
import { $toast } from '@/common/tools/toast'
import RecordRow from '@/components/record-row/record-row.vue'
import { tap } from '@/components/testing'
import Attributes from '@/pages/packageManager1/qrcode/property.vue'
import CodeEditor from '@/pages/packageManager1/qrcode/qrcode-detail.vue'
import SubCodeEditor from '@/pages/packageManager1/qrcode/subcode/subcode-detail.vue'
import { usePhone } from '@/platform/phone'
import { topPage, type Kept } from '@/platform/pages'
import { useInfoStore } from '@/store/modules/info'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import type { PickedGoods } from '@/features/goods/list/pickGoods'
import type { Configuration, Deed } from '../code'
import { copyTo, newDraft, placesFor } from './draft'
import OwnerRow from './OwnerRow.vue'

beforeEach(forgetToasts)

const SAVE = '/qrCode/editQRCode'
let calls: SentCall[]
const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)

async function open(
  page: object,
  address: string,
  replies: Parameters<typeof startTestApp>[0] = {},
  view: Role = party.seller,
  kept: Partial<Kept> = {},
) {
  calls = startTestApp({ [SAVE]: {}, ...replies })
  actAs({ view })
  useInfoStore().setSellerUserInfo({ entityNo: '8', entityType: party.seller })
  standOn('/list')
  Object.assign(standOn(address).kept, kept)
  const wrapper = mount(page, { global: { config: { errorHandler: () => {} } } })
  await flushPromises()
  return {
    wrapper,
    async save() {
      await wrapper.get('form').trigger('submit')
      await flushPromises()
    },
  }
}

const deeds = (body?: Record<string, unknown>) =>
  (body!.configurationList as Configuration[]).map(({ conditionType, targetType }) => [
    conditionType,
    targetType,
  ])

it('makes a code for the seller, whatever owner the address names', async () => {
  const { wrapper, save } = await open(
    CodeEditor,
    '/edit?type=0&entityType=3&entityNo=9&inviteCode=x&targetType=2&recycleFlag=1',
  )
  await save()
  expect($toast).toHaveBeenLastCalledWith('微信：请输入链接')
  await wrapper.get('[aria-label=输入链接]').setValue('https://a.example/')
  await wrapper.get('[aria-label=备注]').setValue('门口')
  await save()
  const [body] = sent(SAVE)
  expect(body).toMatchObject({ type: '0', executionType: '1', createType: 1, visitType: '3', remark: '门口' })
  expect(body).toMatchObject({ entityType: '3', entityNo: '8' })
  expect(body).not.toHaveProperty('inviteCode')
  expect(body).not.toHaveProperty('recycleFlag')
  expect(deeds(body)).toEqual([
    ['0', '2'],
    ['1', '8'],
    ['2', '8'],
    ['3', '8'],
  ])
  expect(body!.configurationList).toContainEqual(
    expect.objectContaining({
      conditionType: '0',
      webLink: 'https://a.example/',
      entityNo: '8',
      remark: '门口',
    }),
  )
})

it('takes over a printed code that the server lets it, until the user wants a new number', async () => {
  const judge = vi.fn((): object => ({ result: 0, message: '已被绑定' }))
  const path = '/qrCode/judgeQRCodeBindStatus'
  const { wrapper, save } = await open(CodeEditor, '/edit?type=0&entityNo=8', { [path]: judge })
  usePhone({ scanCode: async () => 'https://print.example/7' })
  const isBound = () => wrapper.text().includes('已绑定')
  await tap(wrapper, '扫码绑定')
  await flushPromises()
  expect(isBound()).toBe(false)

  judge.mockReturnValue({ mdata: { code: 'P7' } })
  await tap(wrapper, '扫码绑定')
  await flushPromises()
  expect(isBound()).toBe(true)
  await save()
  expect(sent(SAVE)).toMatchObject([{ createType: 2, qrCodeUrl: 'https://print.example/7' }])
})

const link: Deed = { targetType: '2', webLink: 'https://a.example/', qrCodeActionDtoList: [{} as never] }
const detail = (ldata: object[], more = {}) => ({
  mdata: {
    qrCodeBaseInfo: { entityNo: '8', entityInviteCode: 'i', recycleFlag: '0', recordCount: 3, ...more },
  },
  ldata,
})

it('adds what a stored code lacks, asks before it changes it, and goes on with what the server has kept', async () => {
  let stored = detail([{ ...link, conditionType: 1, numberStr: '5' }])
  const { wrapper, save } = await open(CodeEditor, '/edit?type=0&number=5', {
    '/qrCode/getQRCodeDetail': () => stored,
    [SAVE]: () => {
      stored = detail([{ targetType: 8, pageTitle: '欢迎', conditionType: '0' }])
      return {}
    },
  })
  vi.mocked($toast.ask).mockResolvedValueOnce(false).mockResolvedValue(true)
  await save()
  expect(sent(SAVE)).toEqual([])
  await save()
  const [body] = sent(SAVE)
  expect(body).toMatchObject({ number: '5', executionType: '2', recycleFlag: '0', recordCount: 3 })
  expect(body).not.toHaveProperty('createType')
  expect(deeds(body)).toEqual([
    ['0', '8'],
    ['1', '2'],
    ['2', '8'],
    ['3', '8'],
  ])
  expect((body!.configurationList as Configuration[])[1]!.qrCodeActionDtoList).toEqual([])
  await vi.waitFor(() =>
    expect(wrapper.get<HTMLInputElement>('[aria-label*=页面标题]').element.value).toBe('欢迎'),
  )
  expect(topPage()!.route).toBe('edit')
})

it('says nothing that neither the code nor the user has said, though it is being scanned meanwhile', async () => {
  let visits = 0
  const contact = {
    number: '7',
    qrCodeUrl: 'https://u.example/7',
    name: '林小满',
    type: '0',
    maxScanUserCount: '9',
  }
  const chosen = { preventDuplicateAdd: '0', showInTurn: '0' }
  const { wrapper, save } = await open(CodeEditor, '/edit?type=0&number=5', {
    '/qrCode/getQRCodeDetail': () => {
      visits++
      const accountList = [
        { ...contact, scanQRCodeRecordCount: visits },
        { ...contact, number: '8' },
      ]
      const ofPeople = { conditionType: '0', targetType: '22', ...chosen, accountList, recordCount: visits }
      return detail([ofPeople, { conditionType: '3', targetType: '8' }], { recordCount: visits })
    },
  })
  await wrapper
    .findAll('li button')
    .find((one) => one.text() === '删除')!
    .trigger('click')
  await save()
  const [body] = sent(SAVE)
  const [weChat, , , app] = body!.configurationList as Configuration[]
  expect(weChat!.accountList).toMatchObject([{ number: '8' }])
  expect(weChat).not.toHaveProperty('safetyVerificationFlag')
  expect(app).toEqual({
    conditionType: '3',
    targetType: '8',
    entityNo: '8',
    inviteCode: 'i',
    qrCodeActionDtoList: [],
  })
})

it('leads elsewhere in one app, and in the others where a colleague has led it meanwhile', async () => {
  let sellerProductNo = '1'
  const { wrapper, save } = await open(CodeEditor, '/edit?number=5', {
    '/qrCode/getQRCodeDetail': () =>
      detail([
        { conditionType: '0', targetType: '0', accountNo: '1' },
        { conditionType: '1', targetType: '15', shopClientNo: '5', sellerProductNo },
      ]),
  })
  wrapper.getComponent(RecordRow).vm.$emit('choose', { numberStr: '2', name: '小集' })
  sellerProductNo = '2'
  await save()
  expect(sent(SAVE)).toMatchObject([
    { configurationList: [{ accountNo: '2' }, { sellerProductNo: '2' }, {}, {}] },
  ])
})

it('shows the app where something is missing, whatever is on screen', async () => {
  const empty = { ...link, webLink: '' }
  const ldata = [
    { ...empty, conditionType: '3' },
    { ...empty, conditionType: '1' },
  ]
  const { wrapper, save } = await open(CodeEditor, '/edit?type=0&number=5', {
    '/qrCode/getQRCodeDetail': detail(ldata),
  })
  await save()
  expect($toast).toHaveBeenLastCalledWith('支付宝：请输入链接')
  expect(wrapper.get('[aria-selected=true]').text()).toContain('支付宝')
})

it.each([party.seller, party.system])('makes a code for goods for their owner, as %s', async (view) => {
  const entityInfo = { entityNo: '7', inviteCode: '8007' }
  const { save } = await open(CodeEditor, '/edit?entityNo=9', {}, view, {
    pickedGoods: { number: '2', entityInfo } as PickedGoods,
  })
  await save()
  expect(sent(SAVE)).toMatchObject([
    { entityType: '3', ...entityInfo, configurationList: [{ sellerProductNo: '2' }, {}, {}, {}] },
  ])
})

it('needs an owner from whoever makes codes for others, whatever the address names', async () => {
  const { save } = await open(CodeEditor, '/edit?entityType=3&entityNo=9&inviteCode=x', {}, party.system)
  await save()
  expect($toast).toHaveBeenLastCalledWith('请选择归属主体')
})

it('takes nothing from its former owner to another one', async () => {
  const deed = {
    accountNo: '1',
    accountName: '小集',
    sellerProductNo: '2',
    shopClientNo: '3',
    webLink: 'https://a',
  }
  const step = { ...deed, targetType: '15', actionNo: 0 }
  const stored = [{ ...deed, conditionType: '0', targetType: '6', qrCodeActionDtoList: [step] }]
  const owner = { entityType: '3', entityNo: '80', inviteCode: '8001' }
  const replies = { '/qrCode/getQRCodeDetail': detail(stored, owner) }
  const { wrapper, save } = await open(CodeEditor, '/edit?type=0&number=5', replies, party.system)
  wrapper
    .getComponent(OwnerRow)
    .vm.$emit('update:modelValue', { ...owner, entityNo: '81', inviteCode: '8002' })
  await flushPromises()
  await save()
  const none = { accountNo: '', accountName: '', sellerProductNo: '', shopClientNo: '', webLink: 'https://a' }
  expect(sent(SAVE)).toMatchObject([
    { entityNo: '81', configurationList: [{ ...none, qrCodeActionDtoList: [none] }, {}, {}, {}] },
  ])
})

it('saves an ordinary code, whatever the flexible one lacks', async () => {
  const scanned = encodeURIComponent('https://a.example/?b=1')
  const { save } = await open(CodeEditor, `/edit?type=1&entityNo=8&targetType=2&qrCodeContent=${scanned}`)
  await save()
  const [body] = sent(SAVE)
  expect(body).toMatchObject({
    type: '1',
    qrCodeContent: 'https://a.example/?b=1',
    contentDto: { type: '3' },
  })
  expect(body).not.toHaveProperty('configurationList')
})

it('edits an ordinary code of which the server tells all in one record', async () => {
  const contentDto = { type: '0', text: '旧' }
  const { wrapper, save } = await open(CodeEditor, '/edit?number=5', {
    '/qrCode/getQRCodeDetail': { ldata: [{ entityNo: '8', recycleFlag: '0', contentDto }] },
  })
  await wrapper.get('textarea').setValue('新')
  await save()
  expect(sent(SAVE)).toMatchObject([{ number: '5', entityNo: '8', contentDto: { type: '0', text: '新' } }])
})

it('puts a code into the recycle bin, and takes it out again', async () => {
  const recycle = { '/qrCode/updateRecycleFlag': {} }
  const replies = (flag: string) => ({
    ...recycle,
    '/qrCode/getQRCodeDetail': detail([], { recycleFlag: flag }),
  })
  const live = await open(CodeEditor, '/edit?type=0&number=5', replies('0'))
  await tap(live.wrapper, '删除')
  await flushPromises()
  expect(sent('/qrCode/updateRecycleFlag')).toMatchObject([
    { number: '5', recycleFlag: '1', backgroundType: '3' },
  ])
  await vi.waitFor(() => expect(topPage()!.route).toBe('list'))

  const deleted = await open(CodeEditor, '/edit?type=0&number=5', replies('1'))
  await deleted.save()
  expect(sent('/qrCode/updateRecycleFlag')).toMatchObject([{ recycleFlag: '0' }])
  expect(sent(SAVE)).toEqual([])
})

const steps = (...types: string[]): Partial<Deed> => ({
  targetType: '6',
  qrCodeActionDtoList: types.map((targetType, actionNo) => ({ targetType, actionNo })),
})
it.each<[Partial<Deed>, from: string, to: string[]]>([
  [{ targetType: '2' }, '0', ['1', '3', '2']],
  [{ targetType: '17' }, '1', ['3']],
  [{ targetType: '22' }, '0', []],
  [{ targetType: '20' }, '3', []],
  [steps(), '0', ['1', '3', '2']],
  [steps('2', '7'), '0', ['3']],
  [steps('14'), '0', []],
])('copies %o from %s to %o', (deed, conditionType, to) => {
  const from = { ...deed, conditionType } as Configuration
  expect(placesFor(from).map(({ value }) => value)).toEqual(to)
})

it('copies all that a function needs, and leaves each its own', () => {
  const { configurations } = newDraft({})
  const from = configurations[0]!
  Object.assign(from, { ...steps('2'), createType: 2 })
  copyTo(['2'], from, configurations)
  from.qrCodeActionDtoList!.push({ targetType: '3', actionNo: 9 })
  expect(Object.values(configurations).map(({ targetType }) => targetType)).toEqual(['6', '8', '6', '8'])
  expect(configurations[2]).toMatchObject({ ...steps('2'), conditionType: '2', createType: 1 })
})

it('brings links into WeChat from browsers the only way there is', () => {
  const { configurations } = newDraft({})
  const { 2: browser, 3: app } = configurations
  const step = { targetType: '20', actionNo: 1, transferMode: '0' }
  Object.assign(app!, { targetType: '6', qrCodeActionDtoList: [step] })
  copyTo(['2'], app!, configurations)
  expect([browser!.transferMode, browser!.qrCodeActionDtoList![0]!.transferMode]).toEqual(['1', '1'])
  expect(app!.qrCodeActionDtoList).toEqual([step])
})

it('saves a sub-code with the attributes that it has by now', async () => {
  let attributeList = [{ key: '1', value: '旧' }]
  const { wrapper, save } = await open(SubCodeEditor, '/edit?qrCodeNo=7', {
    '/qrCode/getChildQRCodeDetail': () => ({
      mdata: { childQRCodeResponseDto: { number: '7', remark: '一号桌', attributeList } },
    }),
    '/qrCode/insertOrUpdateChildQRCode': {},
  })
  await wrapper.get('[aria-label=备注]').setValue('二号桌')
  attributeList = [{ key: '1', value: '新' }]
  topPage()!.events.emit('hide')
  topPage()!.events.emit('show')
  await flushPromises()
  await save()
  expect(sent('/qrCode/insertOrUpdateChildQRCode')).toMatchObject([
    {
      number: '7',
      qrCodeNo: '7',
      remark: '二号桌',
      attributeList,
      executionType: 2,
      createType: '1',
      visitType: '3',
      entityType: 3,
    },
  ])
})

it('sends the order of attributes as it is on screen', async () => {
  const ldata = ['1', '2', '3'].map((number) => ({ number, attributeName: `第${number}个`, type: '0' }))
  const { wrapper, save } = await open(Attributes, '/edit?qrCodeNo=7', {
    '/qrCode/getQRCodeAttributeList': { ldata, mdata: { qrCodeUpdateTime: 't' } },
    '/qrCode/sortQRCodeAttribute': {},
  })
  await wrapper
    .findAll('button')
    .filter((one) => one.text() === '上移')[2]!
    .trigger('click')
  await save()
  expect(sent('/qrCode/sortQRCodeAttribute')).toMatchObject([
    { attributeNoListDtr: '["1","3","2"]', qrCodeUpdateTime: 't', qrCodeNo: '7', backgroundType: '3' },
  ])
})
