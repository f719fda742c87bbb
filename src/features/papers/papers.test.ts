import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import Organization from '@/pages/packageManager1/serve-manage/infoRegis.vue'
import Store from '@/pages/packageManager1/serve-manage/infoOutlet.vue'
import Editor from '@/pages/packageManager1/shop/shop-main-info.vue'
import { topPage } from '@/platform/pages'
import { choose, standOn, startTestApp } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

const SAVE = '/sellerShop/v2/createOrUpdate'
const organization = {
  name: '山外文化',
  uniformCreditCode: '9133',
  realName: '林小满',
  idNumber: '11010519491231002x',
  businessLicenseImgNo: '1',
  businessLicenseImgUrl: '/1.png',
  portraitImgNo: '2',
  portraitImgUrl: '/2.png',
  nationalEmblemImgNo: '3',
  nationalEmblemImgUrl: '/3.png',
  auditNo: '77',
}
const store = {
  name: '老店',
  mobilePhone: '0571-86816000',
  address: '满觉陇路16号',
  imgNoList: ['1', '2', '3'],
  imgUrlList: ['/1.png', '/2.png', '/3.png'],
  certificateNo: '4',
  certificateUrl: '/4.png',
}

/** A shop's editor, with one of its forms on top. */
async function openForm(form: typeof Organization | typeof Store, row: string, papers: object) {
  const basicInfo = { number: '6', name: '小集', logo: '/logo.png' }
  const calls = startTestApp({ '/sellerShop/v2/detail': { mdata: { basicInfo, ...papers } }, [SAVE]: {} })
  standOn('/packageManager1/shop/shop-detail')
  standOn('/packageManager1/shop/shop-main-info?type=update&number=6')
  const editor = mount(Editor)
  await flushPromises()
  await editor
    .findAll('.znb-row')
    .find((one) => one.text().includes(row))!
    .trigger('click')
  await flushPromises()
  const page = mount(form)
  await flushPromises()
  async function giveBack() {
    await page.get('form').trigger('submit')
    await vi.waitFor(() => expect(topPage()?.route).toContain('shop-main-info'))
  }
  const sent = () => calls.find(({ path }) => path === SAVE)?.data
  async function save() {
    await giveBack()
    await editor.get('form').trigger('submit')
    await flushPromises()
    return sent()!
  }
  return { editor, page, sent, giveBack, save }
}

it('changes the papers of a shop, and leaves nothing of them in the browser', async () => {
  const { page, save } = await openForm(Organization, '信息登记', { orgInfoRegister: organization })
  document.dispatchEvent(new Event('pointerdown'))
  await page.get('input[aria-label="名称"]').setValue('山外文创')
  topPage()!.events.emit('pick')
  topPage()!.events.emit('hide')
  expect(topPage()!.hasUnsaved!()).toBe(true)
  const { kept, query } = topPage()!
  expect(JSON.stringify({ kept, query })).not.toMatch(/山外|1101/)
  expect((await save()).orgInfoRegister).toEqual({ ...organization, name: '山外文创' })
})

it('asks before papers are lost that the shop has just been given', async () => {
  const { page, giveBack } = await openForm(Organization, '信息登记', { orgInfoRegister: organization })
  document.dispatchEvent(new Event('pointerdown'))
  await page.get('input[aria-label="名称"]').setValue('山外文创')
  await giveBack()
  expect(topPage()!.hasUnsaved!()).toBe(true)
})

it('wants papers again that a reload has taken, and saves nothing without them', async () => {
  const { giveBack, editor, sent } = await openForm(Organization, '信息登记', {
    orgInfoRegister: organization,
  })
  document.dispatchEvent(new Event('pointerdown'))
  await giveBack()
  dispatchEvent(new Event('beforeunload'))
  editor.unmount()

  const again = mount(Editor)
  await flushPromises()
  expect($toast).toHaveBeenLastCalledWith('证件信息不会留在手机上，请重新填写')
  await again.get('form').trigger('submit')
  expect($toast).toHaveBeenLastCalledWith('请重新填写机构信息')
  expect(sent()).toBeUndefined()
  await again.get('.znb-row--required .znb-row__empty').trigger('click')
  await flushPromises()
  await choose(() => organization)
  await again.get('form').trigger('submit')
  await flushPromises()
  expect(sent()).toMatchObject({ orgInfoRegister: organization })
})

it.each([
  [{ idNumber: '110105491231002' }, '身份证不合法'],
  [{ idNumber: '110105194912310021' }, '身份证不合法'],
  [{ businessLicenseImgNo: '' }, '请上传营业执照'],
  [{ nationalEmblemImgNo: '' }, '请上传身份证信息'],
  [{ name: '', realName: '' }, '请输入机构名称'],
])('keeps an organisation with %o from being saved', async (fault, message) => {
  const { page } = await openForm(Organization, '信息登记', {
    orgInfoRegister: { ...organization, ...fault },
  })
  await page.get('form').trigger('submit')
  await flushPromises()
  expect($toast).toHaveBeenLastCalledWith(message)
  expect(topPage()!.route).toContain('infoRegis')
})

it('removes a picture of a store with its number, and takes another in its place', async () => {
  const { page, save } = await openForm(Store, '门店信息', { storeInfo: store })
  expect(page.findAll('[aria-label="添加图片"]')).toEqual([])
  await page.findAll('[aria-label="删除"]')[1]!.trigger('click')
  await flushPromises()
  await page.get('[aria-label="添加图片"]').trigger('click')
  await flushPromises()
  await choose([{ number: '9', url: '/9.png' }])
  expect((await save()).storeInfo).toEqual({
    ...store,
    imgNoList: ['1', '3', '9'],
    imgUrlList: ['/1.png', '/3.png', '/9.png'],
  })
})

it('leaves a form that a reload has emptied', async () => {
  startTestApp()
  standOn('/packageManager1/shop/shop-main-info')
  standOn('/packageManager1/serve-manage/infoRegis').kept = {
    pickFor: { name: 'organization', about: undefined },
  }
  mount(Organization)
  await vi.waitFor(() => expect(topPage()?.route).toContain('shop-main-info'))
})
