import type { Page } from 'playwright-core'
import type { RouteRows } from '../src/pages/routeRows'
import type { OpenOptions } from './phone'

/** All pages. */
export const routes = Object.keys(import.meta.glob('../src/pages/**/*.vue')).map((file) =>
  file.slice('../src/pages/'.length, -'.vue'.length),
)

/** Somebody who looks after a party of the platform: `openApp(path, SELLER)` */
const managerOf = (number: string, type: string, phone: string) => ({
  token: `sample-${phone}`,
  acting: [type, type, number, type, number].join('/'),
})

export const CUSTOMER: OpenOptions = {}
export const BUSINESS = managerOf('500001', '1', '13800000000')
export const SYSTEM = managerOf('-1', '2', '13600000000')
export const SELLER = managerOf('800001', '3', '13900000000')

/** Tops up the account of their seller. */
const TOP_UP: OpenOptions = {
  ...SELLER,
  kept: {
    topUp: { name: '基本账户', balanceNo: '700101', operateEntityType: '3', operateEntityNo: '800001' },
  },
}

/** Pays the service fee of a demand. */
const FEE: OpenOptions = {
  ...SELLER,
  kept: { demand: { number: '980005', type: 0, entityInfo: { entityName: '林小满', inviteCode: 'LXM001' } } },
}

/** Has switched to an estate where they live. */
export const RESIDENT: OpenOptions = {
  stored: {
    switchEntityInfo: JSON.stringify({
      selectRealEstateNo: '240001',
      selectAppNo: '100001',
      selectShopNo: '',
      entityNo: '800001',
      name: '云栖花园',
    }),
  },
}

const rows = import.meta.glob<RouteRows>('../src/pages/*/routes.ts', { eager: true, import: 'rows' })
const managers = { 1: BUSINESS, 2: SYSTEM, 3: SELLER }
/** Who see more there than the page's own managers. */
const others: [route: string, user: OpenOptions][] = [
  ['packageManager1/fund/recharge/index-new', TOP_UP],
  ['packageManager1/demand/add/add-recharge', FEE],
  ['packageManager1/fund/transfer', SYSTEM],
  ['packageManager1/fund/fund-detail/index', SYSTEM],
  ['packageCustomer3/building/matter-category/', SELLER],
  ['packageCustomer3/building/', RESIDENT],
]

/** Who opens a page, and on whose behalf, as its row in `routes.ts` says. */
export function userOf(route: string): OpenOptions {
  const [name, ...path] = route.split('/')
  const flags = rows[`../src/pages/${name}/routes.ts`]?.find((row) => row[0] === path.join('/'))?.[2]
  const role = /[123]/.exec(flags ?? '')?.[0] as unknown as keyof typeof managers | undefined
  const other = others.find(([beginning]) => route.startsWith(beginning))?.[1]
  return other ?? (role ? managers[role] : CUSTOMER)
}

/** What people tap on the page that they see. */
export function hands(page: Page) {
  const shown = page.locator('.page:visible')
  /** A dialog that is still fading away has buttons of the same names as the next one. */
  const settled = () => page.waitForFunction(() => !document.querySelector('[class*="-leave-active"]'))
  return {
    shown,
    tap: async (name: string) => {
      await settled()
      await shown.getByRole('button', { name, exact: true }).last().click()
    },
    /** To what a dialog asks. */
    agree: () => page.getByRole('dialog').getByRole('button', { name: '确定' }).click(),
    row: (text: string) => shown.locator('.znb-row', { hasText: text }).last(),
    /** Chooses on the wheel that a row opens. */
    pick: async (row: string, option: string) => {
      const wheel = page.locator('.van-popup:visible')
      await shown.locator('.znb-row', { hasText: row }).click()
      await wheel.getByText(option, { exact: true }).click()
      await wheel.getByText('确定', { exact: true }).click()
    },
    card: (text: string) => shown.locator('article', { hasText: text }).first(),
  }
}
