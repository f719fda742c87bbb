import { drawBlock } from './blocks'
import { drawCategory } from './categories'
import { drawClubArt } from './club'
import { drawContest } from './contest'
import { drawArticle, drawBanner, drawPoster, drawTakeOut, drawVideo } from './covers'
import { drawGood } from './goods'
import { drawIcon } from './icons'
import { drawCode, drawIdCard, drawIdCardBack, drawLogo, drawPlaceholder, drawPlatform } from './papers'
import { drawPortrait } from './portraits'

/** The address of a picture: "goods/longjing.svg". */
export const picture = (name: string): string => `/images/${name}`

const folders = new Map<string, (name: string) => string | undefined>([
  ['goods', drawGood],
  ['block', drawBlock],
  ['category', drawCategory],
  ['banner', drawBanner],
  ['article', drawArticle],
  ['poster', drawPoster],
  ['take-out', drawTakeOut],
  ['video', drawVideo],
  ['contest', drawContest],
  ['avatar', drawPortrait],
  ['icon', drawIcon],
  ['platform', drawPlatform],
])
const single = new Map([
  ['logo', drawLogo],
  ['id-card', drawIdCard],
  ['id-card-back', drawIdCardBack],
  ['qr', drawCode],
])

/** Draws a picture of the sample tenant; calm hills for a name that nobody knows. */
export function drawPicture(name: string): string {
  const [folder = '', file] = name.replace(/\.svg$/, '').split('/')
  const drawn =
    drawClubArt(name) ?? (file === undefined ? single.get(folder)?.() : folders.get(folder)?.(file))
  return drawn ?? drawPlaceholder()
}
