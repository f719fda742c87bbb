import type { Page } from 'playwright-core'

/** Opens a console as the manager of the sample tenant's seller. */
export const SELLER = {
  token: 'sample-13900000000',
  stored: {
    userView: '3',
    operateEntityInfo: JSON.stringify({
      ...{ operateEntityNo: '100001', operateEntityType: '3' },
      ...{ operatedEntityNo: '100001', operatedEntityType: '3' },
    }),
  },
}

/** What people tap on the page that they see. */
export function hands(page: Page) {
  const shown = page.locator('.page:visible')
  return {
    shown,
    tap: (name: string) => shown.getByRole('button', { name, exact: true }).last().click(),
    row: (text: string) => shown.locator('.znb-row', { hasText: text }).last(),
    card: (text: string) => shown.locator('article', { hasText: text }).first(),
  }
}
