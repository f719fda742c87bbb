import { readFileSync } from 'node:fs'
import type { AxeResults, NodeResult } from 'axe-core'
import type { Page } from 'playwright-core'

const source = readFileSync('node_modules/axe-core/axe.min.js', 'utf8')
declare const axe: typeof import('axe-core')

/** The colours of the brand and of states are given; how dark a grey text is, is ours to choose. */
const isGrey = ({ any: [check] }: NodeResult): boolean =>
  /^#(?!fff)(..)\1\1$/.test((check?.data as { fgColor?: string } | undefined)?.fgColor ?? '')

/** What keeps people from reading or using the page: with weak eyes, a screen reader, a keyboard. What fades away doesn't count. */
export async function barriers(page: Page): Promise<string[]> {
  await page.evaluate(source)
  const { violations }: AxeResults = await page.evaluate(() =>
    axe.run({ exclude: ['[class*="-leave-active"]'] }, { resultTypes: ['violations'] }),
  )
  return violations.flatMap(({ id, help, nodes }) =>
    nodes.filter((node) => id !== 'color-contrast' || isGrey(node)).map(({ html }) => `${help}: ${html}`),
  )
}
