import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useAddressPick, type ChosenAddress } from '@/components/znb-area-choose/chooseAddress'
import { tap } from '@/components/testing'
import { PhoneError, usePhone } from '@/platform/phone'
import { standOn, startTestApp } from '@/testing'
import ChooseAddress from './index.vue'

const district = (number: string, name: string) => ({ number, name, level: 3 })
const divisions = [
  {
    number: '33',
    name: '浙江省',
    level: 1,
    childList: [
      {
        number: '3301',
        name: '杭州市',
        level: 2,
        childList: [district('330105', '拱墅区'), district('330106', '西湖区')],
      },
    ],
  },
]
const streets = [{ number: '9', name: '文新街道', level: 4, latitude: 30.2, longitude: 120.1 }]
const here = { latitude: 30.3, longitude: 120.2 }

async function openPage() {
  startTestApp({
    '/administrativeDivision/getAddress': { ldata: divisions },
    '/administrativeDivision/getByQueryParam': { ldata: streets },
    '/administrativeDivision/getByCoordinate': {
      mdata: {
        provinceInfo: { number: '33', name: '浙江省' },
        cityInfo: { number: '3301', name: '杭州市' },
        districtInfo: { number: '330105', name: '拱墅区' },
      },
    },
  })
  usePhone({ position: async () => here })
  standOn('/profile')
  const answer = new Promise<ChosenAddress>((resolve) => {
    const setup = () => {
      void useAddressPick(resolve)()
      return () => null
    }
    mount({ setup })
  })
  await flushPromises()
  const page = mount(ChooseAddress, { attachTo: document.body })
  await flushPromises()
  const tapAll = async (...names: string[]) => {
    for (const name of names) {
      const tab = page.findAll('[role=tab]').find((tab) => tab.text() === name)
      await (tab ? tab.trigger('click') : tap(page, name))
      await flushPromises()
    }
  }
  return { page, answer, tapAll }
}

const nowhere = { latitude: '', longitude: '' }

it.each([
  { taps: ['浙江省', '杭州市', '西湖区', '暂不选择'], districtNo: '330106', townNo: '', ...nowhere },
  { taps: ['浙江省', '杭州市', '西湖区', '文新街道'], townNo: '9', latitude: 30.2, longitude: 120.1 },
  { taps: ['自动定位', '暂不选择'], districtNo: '330105', townNo: '', ...here },
  { taps: ['自动定位', '拱墅区', '西湖区', '暂不选择'], districtNo: '330106', ...nowhere },
])('hands back what $taps come to', async ({ taps, ...expected }) => {
  const { page, answer, tapAll } = await openPage()
  await tapAll(...taps)
  await page.get('textarea').setValue('1号\n')
  await page.get('form').trigger('submit')
  expect(await answer).toMatchObject({ ...expected, provinceNo: '33', cityNo: '3301', detailSite: '1号' })
})

it('takes a place on the map as it is', async () => {
  const { answer, tapAll } = await openPage()
  usePhone({ choosePoint: async () => ({ name: '东站', address: '天城路1号', ...here }) })
  await tapAll('在地图上选点')
  expect(await answer).toEqual({
    detailSite: '东站',
    address: '天城路1号',
    ...here,
    provinceNo: '33',
    cityNo: '3301',
    districtNo: '330105',
    townNo: '',
    locationName: '浙江省杭州市拱墅区',
  })
})

it('no longer offers what the phone does not have', async () => {
  const { page, tapAll } = await openPage()
  usePhone({ choosePoint: () => Promise.reject(new PhoneError('unsupported', '暂不支持地图选点')) })
  await tapAll('在地图上选点')
  expect(page.text()).not.toContain('在地图上选点')
})
