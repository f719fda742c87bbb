import { chromium, type Route } from 'playwright-core'
import { test as plainTest } from 'vitest'
import { browserPath } from '../scripts/tools.mjs'
import { origin, renewHost } from './host'
import { createPhone, type OpenOptions, type Phone, type PhoneOptions } from './phone'

declare module 'vitest' {
  interface TaskMeta {
    /** What never loaded on the first phone: the run names it. */
    reopened?: string
  }
}

interface AppOptions extends PhoneOptions, OpenOptions {
  /** Answers the API in place of the sample server. */
  api?: (route: Route) => unknown
  /** The test is about errors: they don't fail it. */
  faulty?: boolean
}

/* Files of tests run beside each other, in a few processes: each of these has a browser and a host of its own. */

const browser = await chromium.launch({
  executablePath: browserPath(),
  args: ['--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1'],
})
/** Phones that served a test before; a new one takes longer than most tests. */
const spare: Phone[] = []

interface Opened {
  phone: Phone
  options: AppOptions
  own: boolean
}

async function putAway(opened: Opened[], name: string, failed: boolean): Promise<void> {
  const problems = opened.flatMap(({ phone, options }) => (options.faulty ? [] : phone.problems))
  for (const [index, { phone, own }] of opened.entries()) {
    if (failed || problems.length)
      await phone.page.screenshot({ path: `tests/output/${name}${index ? `-${index}` : ''}.png` })
    if (failed || own) await phone.close()
    else spare.push(phone)
  }
  // The place in this file would say nothing about the fault.
  if (problems.length) throw Object.assign(new Error(problems.join('\n')), { stack: '' })
}

/** A test whose `openApp` opens the app on a phone. It fails on any error that the app has meanwhile. */
export const test = plainTest
  .extend('freshData', { scope: 'file', auto: true }, renewHost)
  .extend('openApp', async ({ task }, { onCleanup }) => {
    const opened: Opened[] = []
    const name = task.name.replace(/[^\p{L}\p{N}]+/gu, '-')
    onCleanup(() => putAway(opened, name, task.result?.state === 'fail'))

    async function openApp(path: string, options: AppOptions = {}, again = false): Promise<Phone> {
      const own = !!(options.viewport || options.scale || options.api)
      const phone = (!own && spare.pop()) || (await createPhone(browser, origin, options))
      if (options.api) await phone.page.route('**/api/**', options.api)
      try {
        await phone.open(path, options)
      } catch (error) {
        await phone.close()
        if (again) throw error
        task.meta.reopened = path
        return openApp(path, options, true)
      }
      opened.push({ phone, options, own })
      return phone
    }
    return (path: string, options?: AppOptions) => openApp(path, options)
  })
