import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { party } from '@/common/tables'
import { tap } from '@/components/testing'
import { openAs, operatorOf } from '@/store/acting'
import Switch from '@/pages/packageManager1/selectEntity/switch-seller.vue'
import Hub from '@/pages/packageManager1/system/index.vue'
import { $nRouter } from '@/common/tools/router'
import { back, pageDrawn, pageUrl, stack, topPage } from '@/platform/pages'
import { useAppManageStore } from '@/store/modules/appManage'
import { useInfoStore } from '@/store/modules/info'
import { startTestApp } from '@/testing'

/** For whom the page on screen acts. */
const { isRole, operator } = operatorOf()

/* ---- that of the system ---- */

it('works for the system there and on its pages, and for the user as before once they have left', async () => {
  startTestApp({ '/help/checkPermission': { mdata: { accessPermission: false } } })
  await $nRouter.push('/shopPages/home/fifth')
  pageDrawn(topPage()!)
  await openAs({ entity: {}, view: party.system }, () => $nRouter.push('/packageManager1/system/index'))
  const hub = mount(Hub)
  pageDrawn(topPage()!)
  await flushPromises()
  expect(hub.text()).not.toContain('代理登录')
  await tap(hub, '商品管理')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({ operateEntityNo: '-1', operateEntityType: '2' })
  expect([operator().operatedEntityNo, isRole(party.system)]).toEqual(['-1', true])
  await back(2)
  expect([operator().operateEntityNo, isRole(party.system)]).toEqual([undefined, false])
})

it('lets root alone act as others and look for faults', async () => {
  startTestApp({ '/help/checkPermission': { mdata: { accessPermission: true } } })
  await $nRouter.push('/packageManager1/system/index')
  const hub = mount(Hub)
  await flushPromises()
  expect(hub.text()).toContain('代理登录')
  await tap(hub, '打开调试')
  expect(hub.text()).toContain('关闭调试')
  await tap(hub, '关闭调试')
  expect(hub.text()).toContain('打开调试')
})

/* ---- those of sellers ---- */

const offices = [
  { entityNo: 'a', manageType: '0', ownerUserInfo: { inviteCode: '11', selfSetNickName: '阿周' } },
  { entityNo: 'b', manageType: '1', ownerUserInfo: { inviteCode: '22', entityName: '老方' } },
]

/** Somebody at work in the back office of a, who has opened the switch from a page. */
async function standInA(from: string, defaultInfo: object) {
  startTestApp({ '/sellerEntity/switchList': { ldata: offices }, '/sellerEntity/defaultInfo': defaultInfo })
  useInfoStore().setSellerUserInfo({ entityNo: 'a', entityType: '3' })
  useAppManageStore().setSelectAppInfoFunc({ entityNo: 'app of a', entityName: '' })
  await $nRouter.push(from)
  await $nRouter.push('/packageManager1/selectEntity/switch-seller')
  const page = mount(Switch)
  await flushPromises()
  await page.findAll('article')[1]!.trigger('click')
  await flushPromises()
  return page
}

it.each([
  ['/packageCustomer1/home/user-defined?pageNo=7', '/packageCustomer1/home/user-defined?pageNo=7', undefined],
  ['/packageManager1/goods/index#3/3/a/3/a', '/shopPages/home/first', undefined],
])('enters another back office with nothing of the former: from %s to %s', async (from, to, actsFor) => {
  const page = await standInA(from, { mdata: { shopInfo: { entityNo: 'shop of b', entityName: '' } } })
  expect(page.text()).toContain('管理后台22(老方)')
  expect(stack.map(pageUrl)).toEqual([to])
  expect([operator().operateEntityNo, useInfoStore().sellerUserInfo.entityNo]).toEqual([actsFor, 'b'])
  const { selectAppInfo, selectShopInfo } = useAppManageStore()
  expect([selectAppInfo.entityNo, selectShopInfo.entityNo]).toEqual(['', 'shop of b'])
})

it('stays where it is when the other back office can’t be entered', async () => {
  await standInA('/shopPages/home/fifth', { result: 0 })
  expect(topPage()!.route).toContain('switch-seller')
  expect(useInfoStore().sellerUserInfo.entityNo).toBe('a')
  expect(useAppManageStore().selectAppInfo.entityNo).toBe('app of a')
})
