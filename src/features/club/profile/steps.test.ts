/*
 * Runs the pages of the registration steps, the label page and the renewed application against a
 * test server, and compares what they send. `send` mounts a page over a stored profile, lets the
 * test change something, submits the form and picks out the saving request. Where a check refuses
 * the form there is no such request, and the tests look at the toast instead.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import Resubmit from '@/pages/packageCustomer1/audit/master-auth.vue'
import SetLabel from '@/pages/packageCustomer3/meet/person/set-label.vue'
import Basics from '@/pages/packageCustomer3/meet/register/index.vue'
import Body from '@/pages/packageCustomer3/meet/register/regInfoTwo.vue'
import Avatar from '@/pages/packageCustomer3/meet/register/regInfoTh.vue'
import Capture from '@/pages/packageCustomer3/meet/register/realmen.vue'
import { topPage } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { useAppPermissionsStore } from '@/store/modules/appPermissions'
import { standOn, startTestApp } from '@/testing'

const photo = (index: number) => ({ imgNo: `p${index}`, imgUrl: `/${index}.jpg` })
/**
 * Codes come as numbers and as strings, there is one photo too many, and label 9 isn't in the list
 * that the test server gives.
 */
const told = {
  nickName: '小满',
  birthday: '1996-05-21',
  douyinId: 'lin',
  height: 176,
  weight: '65.5',
  provinceInfo: { number: '33', name: '浙江省' },
  labelNoList: ['2', 9, 1],
  photographList: [1, 2, 3, 4].map(photo),
  videoNo: 'v',
  videoUrl: '/v.mp4',
}

/** Sends the page's form, and gives what the server has got by it. */
async function send(page: object, customerInfo: object, query = '', fill?: (page: VueWrapper) => unknown) {
  // An upload is answered with a refusal, which the avatar test relies on.
  const calls = startTestApp({
    '/upload/userUploadFile': { result: 0, message: '图片违规' },
    '/bindDataConfig/detail': { mdata: { type: 2, customerInfo } },
    '/bindDataConfig/getLabelList': { ldata: [1, 2, 3].map((number) => ({ number, name: `标签${number}` })) },
    '/bindDataConfig/getBindConfigType': { ldata: [2, 3, 6] },
    '/loginConfig/config': { mdata: {} },
    '/bindDataConfig/save': { mdata: {} },
    '/customerInfo/updateBasicInfo': {},
    '/talentAuthAudit/editRealPersonaAuth': {},
    '/talentAuthAudit/realPersonaAuthdetail': { mdata: { message: '照片太暗' } },
  })
  standOn(`/packageCustomer3/meet/page?${query}`)
  const wrapper = mount(page)
  await flushPromises()
  // Changes are made after the profile has loaded and before the form is submitted.
  await fill?.(wrapper)
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  // Takes the first request that saves something; without one, `path` and `data` are undefined.
  const { path, data } = calls.find((call) => /save|update|edit/.test(call.path)) ?? {}
  return { wrapper, path, data: data as Record<string, unknown> | undefined }
}

beforeEach(() => void vi.mocked($toast).mockClear())

it('sends a saved place again as long as nobody chooses another', async () => {
  const { data } = await send(Basics, told)
  expect(data).toMatchObject({ type: 2 })
  // Only the province is stored, so the lower levels go out as empty strings.
  const place = { provinceNo: '33', cityNo: '', districtNo: '', townNo: '' }
  expect(data!.customerInfo).toEqual({ nickName: '小满', birthday: '1996-05-21', sex: 0, ...place })
})

// Weights go out with one decimal, halves rounded up. 48.15 is held in binary as slightly less
// than that, so a plain `toFixed(1)` would give 48.1.
it.each([
  ['60', '60.0'],
  ['60.', '60.0'],
  ['48.75', '48.8'],
  ['48.15', '48.2'],
])('sends a weight of %s as %s', async (weight, sent) => {
  const { data } = await send(Body, { ...told, weight, sex: '1' })
  expect(data!.customerInfo).toMatchObject({ weight: sent, height: '176', chestSize: '', wechatId: '' })
})

it('asks women for their sizes, and not men', async () => {
  // The stored profile has no sizes; with sex 0 that stops the form, while the weights above pass
  // with sex 1.
  const { data } = await send(Body, { ...told, sex: 0 })
  expect(data).toBeUndefined()
  expect($toast).toHaveBeenCalledExactlyOnceWith('请输入您的三围')
})

it('doesn’t go back to the first step with what is written, unless the user says so', async () => {
  // The user's answer is no, so the page has to stay where it is.
  const ask = vi.spyOn($toast, 'ask').mockResolvedValueOnce(false)
  const { data } = await send(Body, told, '', async (page) => {
    document.dispatchEvent(new Event('pointerdown'))
    await page.get('[name=height]').setValue('180')
    await tap(page, '上一步')
  })
  expect(ask).toHaveBeenCalledOnce()
  expect(topPage()!.route).toBe('packageCustomer3/meet/page')
  expect(data).toBeUndefined() // her sizes are missing still
})

it('keeps the avatar when another one is refused', async () => {
  usePhone({ choosePictures: async () => [new File(['1'], 'a.png')] })
  const { data } = await send(Avatar, { avatarNo: 'a1', avatarUrl: '/a.jpg' }, '', async (page) => {
    // Given beforehand, so that the tap on the avatar goes on to choosing a picture.
    const agreed = { permissionType: 'camera', usage: 'upload', keyword: 'getFlag', value: true } as const
    useAppPermissionsStore().setPermissionsList(agreed)
    await page.get('[aria-label=上传头像]').trigger('click')
    await flushPromises()
    await tap(page, '移除')
    // Removing the refused picture brings the saved one back into view, and its number `a1` is
    // what gets sent.
    expect(page.get('img').attributes('src')).toBe('/a.jpg')
  })
  expect(data).toMatchObject({ type: 4, customerInfo: { avatarNo: 'a1' } })
})

// Four photos are stored; `p4` is left out.
it('sends the first three photos in their order', async () => {
  const { data } = await send(Capture, told)
  expect(data).toMatchObject({
    type: 6,
    customerInfo: { photographNoList: ['p1', 'p2', 'p3'], videoNo: 'v' },
  })
})

// Each case lacks one half: the first has a video but a single photo, the second has enough photos
// but no video.
it.each([
  [Capture, { ...told, photographList: [photo(1)] }, '请上传三张照片'],
  [Resubmit, { ...told, videoNo: null, videoUrl: null }, '请录制一段视频'],
])('sends no half proof', async (page, customerInfo, refusal) => {
  const { data } = await send(page, customerInfo)
  expect(data).toBeUndefined()
  expect($toast).toHaveBeenCalledExactlyOnceWith(refusal)
})

// With a number in the query the existing application is edited; without one the proof is saved as
// step 6 of the registration.
it.each([
  ['number=A7', '/talentAuthAudit/editRealPersonaAuth', { number: 'A7' }],
  ['', '/bindDataConfig/save', { type: 6 }],
])('submits an application anew (%s) by %s', async (query, expected, fields) => {
  const { wrapper, path, data } = await send(Resubmit, told, query)
  expect(wrapper.text()).toContain('照片太暗')
  expect(path).toBe(expected)
  expect(data).toMatchObject({ ...fields, customerInfo: { videoNo: 'v' } })
})

it('keeps the chosen labels in their order, without those that are gone', async () => {
  const { wrapper, data } = await send(SetLabel, told)
  // The stored '2', 9, 1 become 2, 1: '2' matches the label numbered 2 and is sent as the list
  // writes it, and 9 finds none.
  expect(data).toMatchObject({ updateType: 3, labelNoList: [2, 1] })
  await tap(wrapper, '删除标签2')
  expect(wrapper.find('[aria-label=删除标签2]').exists()).toBe(false)
})
