import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import StepsPage from '@/pages/packageManager1/qrcode/action.vue'
import { firstFault } from '@/composables/checks'
import { topPage } from '@/platform/pages'
import { choose, standOn, startTestApp } from '@/testing'
import type { Deed, Step } from '../code'
import { newContact } from './contact'
import { changeTarget, deedCheck, newStep } from './functions'

const app = { appName: '小集', buttonText: '打开', androidDownloadType: '1', iosDownloadType: 0 }
const transit = { webLink: 'https://a.example/', transferMiniProgramNo: '2' }
const INCOMPLETE = '请完成必填项操作'

it.each<[problem: string | undefined, ofStep: string | undefined, deed: Deed, place?: string]>([
  ['请选择公众号', INCOMPLETE, { targetType: '0', registerUserType: '2' }],
  [undefined, INCOMPLETE, { targetType: '1' }],
  ['请输入链接', INCOMPLETE, { targetType: '21', webLink: '' }],
  ['输入链接不是正确的网址', '输入链接不是正确的网址', { targetType: '2', webLink: 'javascript:alert(1)' }],
  ['输入链接不是正确的网址', '输入链接不是正确的网址', { targetType: '2', webLink: 'alipays://platformapi' }],
  [undefined, undefined, { targetType: '21', webLink: 'alipays://platformapi' }],
  [undefined, undefined, { targetType: '2', webLink: '${_p1}' }],
  ['设置图片不是正确的网址', '设置图片不是正确的网址', { targetType: '3', showImgUrl: '不是网址' }],
  [undefined, undefined, { targetType: '3', showImgUrl: '/images/a.png' }],
  [undefined, undefined, { targetType: '3', showImgUrl: '${_p1}' }],
  ['请添加动作', undefined, { targetType: '6', qrCodeActionDtoList: [] }],
  ['请输入小程序名称', INCOMPLETE, { targetType: '7', weChatMiniProgramOriginalId: 'gh_1' }],
  [undefined, undefined, { targetType: '8' }],
  ['请输入Android下载链接', INCOMPLETE, { targetType: '11', ...app, androidSearchKeyword: '小集' }],
  [
    '请输入IOS AppStore搜索关键词',
    INCOMPLETE,
    { targetType: '11', ...app, androidDownloadLink: 'https://a.example/a.apk' },
  ],
  ['请选择显示店铺端', undefined, { targetType: '15', sellerProductNo: '1' }],
  [undefined, undefined, { targetType: '17', configType: '0' }],
  ['请选择中转文章', INCOMPLETE, { targetType: '20', ...transit, transferMode: '0' }, '3'],
  [undefined, undefined, { targetType: '20', ...transit, transferMode: '1' }, '2'],
  ['请选择展示模式', INCOMPLETE, { targetType: '22', preventDuplicateAdd: '0' }],
  [undefined, undefined, { targetType: '23', preventDuplicateAdd: '0', showInTurn: '0' }],
])('finds "%s" in a code, "%s" in a step: %o', (problem, ofStep, deed, place = '0') => {
  const said = [false, true].map((step) => firstFault([deedCheck(deed, place, step)])?.text)
  expect(said).toEqual([problem, ofStep])
})

it('keeps WeChat IDs while groups are chosen, and the link', () => {
  const person = { qrCodeUrl: 'x', name: '林小满', type: '0', maxScanUserCount: '9' }
  const deed: Deed = { targetType: '22', accountList: [person], webLink: '/', pageTitle: '茶会' }
  changeTarget(deed, '23', '0')
  expect(deed).toMatchObject({ accountList: [], webLink: '/', pageTitle: '' })
  changeTarget(deed, '2', '0')
  changeTarget(deed, '22', '0')
  expect(deed.accountList).toEqual([person])
})

const goods = (number: string, title: string) => ({ number, title, price: '88', attributeList: ['红'] })
const stepOf = (actionNo: number, more: Partial<Step>): Step => ({
  ...newStep('15', '0'),
  sellerProductNo: '1',
  shopClientNo: '5',
  shopClientName: '网页 ',
  ...more,
  actionNo,
})

/** `confirm` resolves with what the editor of the code gets. */
async function openSteps(steps: Step[], kept = {}, replies = {}) {
  startTestApp(replies)
  vi.mocked($toast).mockClear()
  const opener = standOn('/edit')
  const page = standOn('/steps?conditionType=0&executionType=2')
  Object.assign(page.kept, { part: steps, pickFor: { name: 'steps' }, ...kept })
  const wrapper = mount(StepsPage)
  await flushPromises()
  return {
    wrapper,
    async confirm() {
      await wrapper.find('form').trigger('submit')
      await flushPromises()
      await new Promise((resolve) => setTimeout(resolve, 10))
      return (opener.kept['choice steps'] as { choice: Step[] } | undefined)?.choice
    },
  }
}

it('gives chosen goods to the step that asked, wherever it goes then', async () => {
  const { wrapper, confirm } = await openSteps([stepOf(11, {}), stepOf(12, {}), stepOf(13, {})])
  await wrapper
    .findAll('button')
    .filter((one) => one.text() === '选择商品' || one.classes('chosen'))[1]!
    .trigger('click')
  await flushPromises()
  expect(topPage()!.route).toBe('packageManager1/goods/index')
  await choose(goods('2', '茶壶'))
  await wrapper
    .findAll('button')
    .find((one) => one.text() === '删除')!
    .trigger('click')
  await wrapper
    .findAll('button')
    .find((one) => one.text() === '下移')!
    .trigger('click')
  expect(await confirm()).toEqual([
    stepOf(13, {}),
    stepOf(12, {
      sellerProductNo: '2',
      sellerProductTitle: '茶壶',
      sellerProductAmount: '88',
      sellerProductSkuCommentList: ['红'],
      sellerProductSkuNo: '',
      sellerProductImgUrl: '',
      shopClientNo: '',
      shopClientName: '', // others may sell it
    }),
  ])
})

it('names an account as it is called now', async () => {
  const account = { targetType: '12', accountNo: '7', accountName: '小集' }
  const accounts = { ldata: [{ numberStr: '7', name: '山外小集' }] }
  const replies = { '/qrCode/getQRCodeTargetAccountList': accounts }
  const { wrapper, confirm } = await openSteps([stepOf(11, account)], {}, replies)
  expect(wrapper.text()).toContain('山外小集')
  expect(await confirm()).toMatchObject([{ accountNo: '7', accountName: '山外小集' }])
})

it('leaves a step with steps of its own as it is, unseen', async () => {
  const nested = stepOf(11, { targetType: '6' })
  const { wrapper, confirm } = await openSteps([nested, stepOf(12, {})])
  expect(wrapper.findAll('h2').map((title) => title.text())).toEqual([expect.stringContaining('2. 打开商品')])
  expect(await confirm()).toEqual([nested, stepOf(12, {})])
})

it('deletes a group from each of its lists', async () => {
  const groups = ['1', '2'].map((number) => ({ ...newContact(), number }))
  const settings = { preventDuplicateAdd: '0', showInTurn: '0' }
  const { wrapper, confirm } = await openSteps([
    stepOf(11, { ...settings, targetType: '23', accountList: groups, accountListForGroup: groups }),
  ])
  await wrapper
    .findAll('li button')
    .find((one) => one.text() === '删除')!
    .trigger('click')
  expect(await confirm()).toMatchObject([{ accountList: [groups[1]], accountListForGroup: [groups[1]] }])
})

it('finds them after a reload, too', async () => {
  const made = { choice: goods('2', '茶壶') }
  const { confirm } = await openSteps([stepOf(11, {}), stepOf(12, {})], { 'choice goods 0 12': made })
  expect((await confirm())!.map((step) => step.sellerProductNo)).toEqual(['1', '2'])
})

it('adds a step with a condition, and refuses it while something is missing', async () => {
  const { wrapper, confirm } = await openSteps([])
  await tap(wrapper, '添加动作')
  await flushPromises()
  await tap(wrapper, '调用第三方')
  await tap(wrapper, '确定')
  await flushPromises()
  await tap(wrapper, '新增前置条件')
  await wrapper.get('[aria-label=变量名称]').setValue('option')
  await confirm()
  expect($toast).toHaveBeenLastCalledWith(INCOMPLETE)
  await wrapper.get('[aria-label=网址URL]').setValue('https://a.example/')
  expect(await confirm()).toEqual([
    expect.objectContaining({
      targetType: '14',
      thirdPartyToken: expect.stringMatching(/^\d{18}$/),
      thirdPartyUrl: 'https://a.example/',
      qrCodePreconditionList: [{ type: '1', variablesKey: 'option', variablesValue: '' }],
    }),
  ])
})

it('has the link to WeChat in the reply of the account as well', async () => {
  const link = { transferMode: '0', transferMiniProgramNo: '2', transferArticleNo: '3', accountNo: '4' }
  const step = { ...newStep('20', '3'), ...link, webLink: 'https://old.example/' }
  const { wrapper, confirm } = await openSteps([step])
  const reply = (webLink: string) => ({
    status: 1,
    eventType: 1,
    replyMessageType: '1',
    smartTextMsgList: [{ type: '2', content: '点击打开', webLink }],
  })
  await wrapper.get('.znb-row__arrow[aria-label=更多设置]').trigger('click')
  await flushPromises()
  await choose({ replyAfterScanQRCode: reply('https://of-the-reply.example/') })
  const field = wrapper.get<HTMLTextAreaElement>('[aria-label=输入链接]')
  expect(field.element.value).toBe('https://of-the-reply.example/')
  await field.setValue('https://new.example/')
  expect((await confirm())![0]).toMatchObject({
    webLink: 'https://new.example/',
    autoReplyDtoList: [reply('https://new.example/')],
  })
})
