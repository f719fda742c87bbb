import { chromium, type Route } from 'playwright-core'
import { inject, test as plainTest } from 'vitest'
import { createPhone, type OpenOptions, type Phone, type PhoneOptions } from './phone'

interface AppOptions extends PhoneOptions, OpenOptions {
  /** Answers the API in place of the sample server. */
  api?: (route: Route) => unknown
  /** The test is about errors: they don't fail it. */
  faulty?: boolean
}

const browser = await chromium.connect(inject('browser'))
/** Phones that served a test before; a new one takes longer than most tests. */
const spare: Phone[] = []

/** A test whose `openApp` opens the app on a phone. It fails on any error that the app has meanwhile. */
export const test = plainTest
  .extend('opened', () => [] as { phone: Phone; options: AppOptions; own: boolean }[])
  .extend('openApp', ({ opened }) => async (path: string, options: AppOptions = {}): Promise<Phone> => {
    const own = !!(options.viewport || options.scale || options.api)
    const phone = (!own && spare.pop()) || (await createPhone(browser, inject('origin'), options))
    opened.push({ phone, options, own })
    if (options.api) await phone.page.route('**/api/**', options.api)
    await phone.open(path, options)
    return phone
  })

test.afterEach(async ({ opened, task }) => {
  const problems = opened.flatMap(({ phone, options }) => (options.faulty ? [] : phone.problems))
  const broken = task.result?.state === 'fail'
  const name = task.name.replace(/[^\p{L}\p{N}]+/gu, '-')
  for (const [index, { phone, own }] of opened.entries()) {
    if (broken || problems.length)
      await phone.page.screenshot({ path: `tests/output/${name}${index ? `-${index}` : ''}.png` })
    if (broken || own) await phone.close()
    else spare.push(phone)
  }
  // The place in this file would say nothing about the fault.
  if (problems.length) throw Object.assign(new Error(problems.join('\n')), { stack: '' })
})
