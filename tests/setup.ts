import { existsSync, rmSync } from 'node:fs'

/** A build that was made with `--mode sample`. */
export const BUILD = process.env.APP_BUILD ?? 'dist'

export default function setup() {
  if (!existsSync(`${BUILD}/index.html`))
    throw new Error(`There is no build in ${BUILD}: use "npm run test:browser".`)
  rmSync('tests/output', { recursive: true, force: true })
}
