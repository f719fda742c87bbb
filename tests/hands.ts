import type { Page } from 'playwright-core'
import type { OpenOptions } from './phone'

/** All pages. */
export const routes = Object.keys(import.meta.glob('../src/pages/**/*.vue')).map((file) =>
  file.slice('../src/pages/'.length, -'.vue'.length),
)

/** Somebody who looks after a party of the platform: `openApp(path, SELLER)` */
const managerOf = (number: string, type: string, view: string, phone: string) => ({
  token: `sample-${phone}`,
  stored: {
    userView: view,
    operateEntityInfo: JSON.stringify({
      operateEntityNo: number,
      operateEntityType: type,
      operatedEntityNo: number,
      operatedEntityType: type,
    }),
  },
})

export const CUSTOMER: OpenOptions = {}
export const BUSINESS = managerOf('500001', '1', '1', '13800000000')
export const SYSTEM = managerOf('-1', '2', '2', '13600000000')
export const SELLER = managerOf('800001', '3', '3', '13900000000')

/** Tops up the account of their seller. */
const TOP_UP: OpenOptions = {
  ...SELLER,
  kept: {
    topUp: { name: '基本账户', balanceNo: '700101', operateEntityType: '3', operateEntityNo: '800001' },
  },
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

/** Whose pages begin so. What comes first counts. */
const users: [route: string, user: OpenOptions][] = [
  ['packageManager1/system/', SYSTEM],
  ['packageManager1/rights/', SYSTEM],
  ['packageManager1/domain/', SYSTEM],
  ['packageManager1/app-manage/terminal-manage/', SYSTEM],
  ['packageManager1/equityPackage/listForSystem', SYSTEM],
  ['packageManager1/operation-log/', SYSTEM],
  ['packageManager1/fund/account-config', SYSTEM],
  ['packageManager1/fund/account/', SYSTEM],
  ['packageManager1/fund/collect-account/', SYSTEM],
  ['packageManager1/fund/fund-bill/', SYSTEM],
  ['packageManager1/fund/fund-flow/', SYSTEM],
  ['packageManager1/fund/pay-scheme/', SYSTEM],
  ['packageManager1/fund/recharge/index-new', TOP_UP],
  ['packageManager1/fund/transfer', SYSTEM],
  ['packageManager1/user-list/', SYSTEM],
  ['packageManager1/business-party/order/batch', SYSTEM],
  ['packageManager1/business', BUSINESS],
  ['packageManager9/preset-level/preset-level', BUSINESS],
  ['packageManager9/team/', BUSINESS],
  ['packageManager9/', SYSTEM],
  ['packageManager', SELLER],
  ['packageCustomer3/building/matter-category/', SELLER],
  ['packageCustomer3/building/', RESIDENT],
  ['packageCustomer1/audit/index', SELLER],
  ['packageCustomer1/audit/apply-detail', SELLER],
]

/** Who opens a page, and on whose behalf. */
export const userOf = (route: string): OpenOptions =>
  users.find(([beginning]) => route.startsWith(beginning))?.[1] ?? CUSTOMER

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
