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
  const found = violations.flatMap(({ id, help, nodes }) =>
    nodes.filter((node) => id !== 'color-contrast' || isGrey(node)).map(({ html }) => `${help}: ${html}`),
  )
  return [...found, ...(await page.evaluate(offSide))]
}

/** What sticks out at a side of the app, and can't be scrolled or swiped to: nobody sees the rest of it. */
export function offSide(): string[] {
  const app = document.body.getBoundingClientRect()
  const isOff = (element: Element) => {
    const { left, right } = element.getBoundingClientRect()
    return left < app.left - 1 || right > app.right + 1
  }
  const moves = (element: Element | null): boolean =>
    !!element &&
    (element.matches('.van-swipe__track, .carousel') ||
      /auto|scroll/.test(getComputedStyle(element).overflowX) ||
      moves(element.parentElement))
  return [...document.querySelectorAll('.page *')]
    .filter(
      (element) => isOff(element) && getComputedStyle(element).visibility === 'visible' && !moves(element),
    )
    .map((element) => `off the side: ${element.outerHTML.slice(0, 200)}`)
}
