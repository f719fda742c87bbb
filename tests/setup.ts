import { existsSync, rmSync } from 'node:fs'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import type { TestProject } from 'vitest/node'
import { browserPath } from '../scripts/tools.mjs'

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the built app and the sample API are served. */
    origin: string
    /** Where the running browser can be reached. */
    browser: string
  }
}

/** Serves a build that was made with `--mode sample`, and starts one browser for all tests. */
export default async function setup({ provide }: TestProject) {
  const outDir = process.env.APP_BUILD ?? 'dist'
  if (!existsSync(`${outDir}/index.html`))
    throw new Error(`There is no build in ${outDir}: use "npm run test:browser".`)
  rmSync('tests/output', { recursive: true, force: true })
  const [host, browser] = await Promise.all([
    preview({
      logLevel: 'error',
      build: { outDir },
      preview: { host: '127.0.0.1', port: 0, strictPort: true },
    }),
    chromium.launchServer({
      executablePath: browserPath(),
      args: ['--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1'],
    }),
  ])
  provide('origin', new URL(host.resolvedUrls!.local[0]!).origin)
  provide('browser', browser.wsEndpoint())
  return async () => {
    await browser.close()
    await host.close()
  }
}
