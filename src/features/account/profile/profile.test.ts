/*
 * Drives the page for further profile details through its form: what typing leaves in a field,
 * which question stops a save, and what is sent. Each test mounts the page by open, with a saved
 * profile as the server's reply, and mostly ends in save, which hands back the data of the update
 * request. The place gets the closest look, since it is saved, chosen, emptied or changed
 * elsewhere as a whole.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { $toast } from '@/common/tools/toast'
import ZnbDate from '@/components/znb-date/znb-date.vue'
import SetMore from '@/pages/packageCustomer1/mine-info/set-more.vue'
import { back } from '@/platform/pages'
import { choose, standOn, startTestApp } from '@/testing'

const customerInfo = {
  sex: 1,
  birthday: '1996-04-08',
  locationInfo: {
    provinceInfo: { number: '33', name: '浙江省' },
    cityInfo: { number: '3301', name: '杭州市' },
  },
  wechatId: 'lin',
  douyinId: 'lin_dy',
  height: 176,
  weight: '65.5',
  chestSize: '90',
  waistSize: '70',
  hipSize: '92',
}

async function open(saved: object = customerInfo) {
  const calls = startTestApp({
    '/bindDataConfig/detail': { mdata: { customerInfo: saved } },
    '/customerInfo/updateBasicInfo': {},
  })
  standOn('/packageCustomer1/mine-info/set-more')
  const wrapper = mount(SetMore)
  await flushPromises()
  // Gives the first update request of this page, or undefined when none was sent, which is how a
  // stopped save is recognised.
  const save = async () => {
    await wrapper.get('form').trigger('submit')
    await flushPromises()
    return calls.find(({ path }) => path.endsWith('updateBasicInfo'))?.data
  }
  return { wrapper, save }
}

// Some tests count toasts, so those of the test before must not remain.
beforeEach(() => void vi.mocked($toast).mockClear())

// A weight may have two decimals, and 62,5 is read with a point. 62.555 and 6.2.5 fit no reading
// and empty the field, whereas the other rules only strip characters: 1a7 becomes 17 and 0170
// loses its leading zero.
it.each([
  ['height', '0170', '170'],
  ['hipSize', '1a7', '17'],
  ['weight', '62.5', '62.5'],
  ['weight', '62,5', '62.5'],
  ['weight', '62.555', ''],
  ['weight', '6.2.5', ''],
  ['wechatId', 'wx-id 01中', 'wxid01'],
])('%s: %s becomes %s', async (name, typed, kept) => {
  const { wrapper } = await open()
  const input = wrapper.get<HTMLInputElement>(`input[name=${name}]`)
  await input.setValue(typed)
  expect(input.element.value).toBe(kept)
  // Only a value that was thrown away is explained; stripped characters go without a word.
  expect($toast).toHaveBeenCalledTimes(kept ? 0 : 1)
})

// Two things are missing in the first row, yet only the birthday is asked for: the first failing
// check speaks alone.
it.each([
  [{ birthday: '', douyinId: '' }, '请输入您的生日'],
  [{ weight: null }, '请输入您的体重'],
  [{ waistSize: '' }, '请输入您的三围'],
])('with %o it asks: %s', async (missing, question) => {
  const { save } = await open({ ...customerInfo, ...missing })
  expect(await save()).toBeUndefined()
  expect($toast).toHaveBeenCalledExactlyOnceWith(question)
})

it('keeps the saved place and its position until it is changed, and empties it as a whole', async () => {
  const { wrapper, save } = await open()
  expect(wrapper.text()).toContain('浙江省杭州市')
  const sent = await save()
  // The height was saved as the number 176 and is sent as text, as readTyped turns typed fields
  // into texts.
  expect(sent).toMatchObject({
    updateType: 2,
    birthday: '1996-04-08',
    height: '176',
    provinceNo: '33',
    cityNo: '3301',
  })
  // A saved place carries only its four division numbers. Sending an empty latitude here would
  // wipe a position that the member never touched.
  expect(sent).not.toHaveProperty('latitude')
  expect(sent).not.toHaveProperty('sex')

  const second = await open()
  await tap(second.wrapper, '删除')
  // Now the empty texts are wanted: placeOf without an address fills all seven fields with them,
  // so no part of the old place survives.
  expect(await second.save()).toMatchObject({ provinceNo: '', townNo: '', latitude: '', detailSite: '' })
})

it('takes over a place that was chosen, and keeps the old one when none was', async () => {
  const { wrapper, save } = await open()
  await tap(wrapper, '浙江省杭州市')
  await flushPromises()
  // Going back without a choice must leave the shown place as it was.
  await back()
  expect(wrapper.text()).toContain('浙江省杭州市')

  const place = { provinceNo: '31', cityNo: '3101', districtNo: '310101', townNo: '', detailSite: '外滩' }
  const address = { ...place, latitude: 31.2, longitude: 121.4, locationName: '上海市黄浦区', address: '' }
  await tap(wrapper, '浙江省杭州市')
  await flushPromises()
  await choose(address)
  expect(wrapper.text()).toContain('上海市黄浦区')
  expect(await save()).toMatchObject({ ...place, latitude: 31.2, longitude: 121.4 })
})

// The member picks district 330102 in a page loaded with 33 and 3301, while the server's record
// moves to 31 and 3101. Sending the district alone would mix the two.
it('never puts a place together from what two devices have chosen', async () => {
  const division = (number: string) => ({ number, name: number })
  const saved = (province: string, city: string, district: string) => ({
    ...customerInfo,
    locationInfo: {
      provinceInfo: division(province),
      cityInfo: division(city),
      districtInfo: division(district),
    },
  })
  const record = saved('33', '3301', '330106')
  const { wrapper, save } = await open(record)
  // Each division is named by its number here, so the shown place is 33, 3301 and 330106 in a row.
  await tap(wrapper, '333301330106')
  await flushPromises()
  const place = { provinceNo: '33', cityNo: '3301', districtNo: '330102' }
  await choose({ ...place, locationName: '上城区', address: '' })
  // Changes the very object that the canned reply holds, so a later request for the details sees
  // the other device's choice.
  Object.assign(record, saved('31', '3101', '310115'))
  // The first attempt sends nothing. The second sends the whole chosen place, province and city
  // included.
  expect(await save()).toBeUndefined()
  expect(await save()).toMatchObject(place)
})

// In 1996-04-04 month and day are the same text, so boxes told apart by their text alone would be
// confused; the change to 04-05 must still show three right ones.
it('shows a birthday in three boxes, also after one whose month and day were equal', async () => {
  const { wrapper } = await open({ ...customerInfo, birthday: '1996-04-04' })
  wrapper.getComponent(ZnbDate).vm.$emit('update:modelValue', '1997-04-05')
  await flushPromises()
  expect(wrapper.findAll('.profile-boxes span').map((box) => box.text())).toEqual(['1997', '04', '05'])
})
