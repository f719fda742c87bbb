import { beforeEach, expect, it } from 'vitest'
import { party } from '@/common/tables'
import { $nRouter, Mode } from '@/common/tools/router'
import { inPage } from '@/components/testing'
import { back, pageDrawn, pageUrl, stack, topPage } from '@/platform/pages'
import { useAppManageStore } from '@/store/modules/appManage'
import { useInfoStore } from '@/store/modules/info'
import { standOn, startTestApp } from '@/testing'
import {
  asCustomer,
  asEntity,
  asSeller,
  openAs,
  operatorOf,
  startActing,
  themselves,
  useActing,
  useOperator,
  type Acting,
} from './acting'

/** For whom the page on screen acts. */
const { asRoleFor, asOperatorFor, operator } = operatorOf()

const acting = () => [operator().operateEntityNo, String(operatorOf().role())]
/** Any address will do here. */
const open = (route: string) => $nRouter.push(route)
const relaunch: typeof $nRouter.push<string> = $nRouter.push
const seller = { entity: { operateEntityNo: 'seller' }, view: party.seller }
const shop = { entity: { operateEntityNo: 'shop', operateEntityType: party.shop } }

beforeEach(async () => {
  startTestApp()
  await open('console')
})

it('lets each page act for whom it was opened for, whatever the pages above have done', async () => {
  for (const [route, who] of Object.entries({ orders: seller, order: shop })) {
    pageDrawn(topPage()!)
    await openAs(who, () => open(route))
  }
  expect(acting()).toEqual(['shop', '3'])
  await back()
  expect(acting()).toEqual(['seller', '3'])
  await back()
  expect(acting()).toEqual([undefined, '0'])
})

it('changes nothing for the page on screen while the next one is on its way, whose place the one tapped later takes', async () => {
  const orders = openAs(seller, () => open('orders'))
  const sameRoute = openAs(shop, () => open('orders'))
  expect(acting()).toEqual([undefined, '0'])
  await expect(orders).rejects.toThrow()
  await sameRoute
  expect([acting(), stack.length]).toEqual([['shop', '0'], 2])
})

it('goes on as before when the page does not open', async () => {
  await expect(openAs(seller, () => open(''))).rejects.toThrow()
  await open('settings')
  expect(acting()).toEqual([undefined, '0'])
})

it('stays in a console on the pages that open from it, until they act for somebody else', async () => {
  const within = { app: { entityNo: '8', entityType: party.app } }
  const inside = () => (topPage()!.kept.acting as Acting).within
  await openAs({ ...seller, within }, () => open('console'))
  await openAs({ entity: asOperatorFor('8', party.app) }, () => open('goods'))
  await open('edit')
  expect(inside()).toEqual(within)
  await openAs(shop, () => open('shop'))
  expect(inside()).toBeUndefined()
  await back()
  expect(useAppManageStore().selectAppInfo.entityNo).toBe('8')
})

it('acts on what opens from a console for the party that it shows, and on the console for whoever opened it', async () => {
  await openAs(seller, () => open('console'))
  const shows = asOperatorFor('8', party.app)
  inPage(() => useActing(() => ({ shows })))
  expect(operator()).toEqual(seller.entity)
  await open('goods')
  await open('edit')
  expect(operator()).toMatchObject({ operateEntityNo: 'seller', operatedEntityNo: '8' })
})

it('shows what is the user’s own to themselves, from a console too, and begins so where a page opens alone', async () => {
  useInfoStore().setUserInfoForSeller({ number: '4', customerNo: '7' })
  const own = { operateEntityNo: '4', operatedEntityNo: '7' }
  await openAs(seller, () => open('console'))
  const page = standOn('orders')
  Object.assign(page, { kept: { ...stack.at(-2)!.kept }, record: { ...page.record, own: true } })
  startActing(page)
  expect([operator(), acting()[1]]).toMatchObject([own, '0'])
  await openAs(seller, () => open('console'))
  await relaunch('home', null, Mode.relaunch)
  expect([operator(), acting()[1]]).toMatchObject([own, '0'])
})

it('tells only what is known of whom it acts for, and all of that', () => {
  const asked = { operateEntityType: '1', operatedEntityNo: '5' }
  expect({ ...asked, ...operator() }).toEqual(asked)
  topPage()!.kept.acting = { entity: { operateEntityType: '2', customerNo: '7' }, view: party.system }
  expect({ ...asked, ...operator() }).toEqual({ ...asked, operateEntityType: '2', customerNo: '7' })
})

it('asks in the role of the user for one, and in that of the system for all', () => {
  topPage()!.kept.acting = seller
  expect(asRoleFor('9')).toMatchObject({ operateEntityNo: '9', operatedEntityType: '3' })
  topPage()!.kept.acting = { ...seller, view: party.system }
  expect(asRoleFor('9')).toMatchObject({ operateEntityNo: '-1', operatedEntityType: '2' })
})

it('opens a console by its address for whom that says, else for the seller whom its user runs', async () => {
  useInfoStore().setUserInfoForSeller({ number: '4', customerNo: '7' })
  useInfoStore().setSellerUserInfo({ entityNo: '80', entityType: party.seller })
  const fund = '/packageManager1/fund/account/index'
  await openAs({ entity: asEntity('5', party.business), view: party.business }, () => open(fund))
  await relaunch(fund, null, Mode.relaunch)
  expect(acting()).toEqual(['80', '3'])
  const ofBusiness = `${fund}?operateEntityNo=5&operateEntityType=1`
  await open(ofBusiness)
  await relaunch(pageUrl(topPage()!), null, Mode.relaunch)
  expect(acting()).toEqual(['80', '3'])
  await relaunch(ofBusiness, null, Mode.relaunch)
  expect(acting()).toEqual(['5', '1'])

  const opened: [Partial<Acting>, string][] = [
    [{ entity: { ...asSeller(), operatedEntityNo: '8', operatedEntityType: party.app } }, '#3/3/80/8/8'],
    [{ entity: asEntity(-1, party.system), view: party.system }, '#2/2/-1/2/-1'],
    [{ entity: asEntity('9', party.customer) }, '#3/7/9/7/9'],
    [{ entity: asCustomer(), view: party.user }, '#0/7//7'],
    [themselves, '#0'],
  ]
  for (const [who, mark] of opened) {
    await relaunch(fund, null, Mode.relaunch)
    await openAs(who, () => open(fund))
    const { role, operator } = operatorOf()
    const before = [role(), operator().operateEntityNo]
    const address = pageUrl(topPage()!)
    expect(address).toBe(fund + mark)
    await relaunch(address, null, Mode.relaunch) // as in a new window
    expect([role(), operator().operateEntityNo]).toEqual(before)
  }
})

it('opens what a link leads to for the user, whatever console it was tapped in', async () => {
  await openAs(seller, () => open('console'))
  await openAs(undefined, () => open('orders'))
  expect(acting()).toEqual([undefined, '0'])
})

it('speaks for whom its own page was opened for, also when the user has gone on to another', async () => {
  await openAs(seller, () => open('goods'))
  const { operator, isRole } = inPage(useOperator)
  await openAs({ ...shop, view: party.user }, () => open('shop'))
  expect([operator(), isRole(party.seller)]).toEqual([seller.entity, true])
})
