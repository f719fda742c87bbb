/*
 * Finds the drawer for a picture's name and returns its SVG. Club art is asked first with the full
 * name; after that a name with a folder goes to that folder's drawer, and one without goes to the
 * single pictures.
 */
import { drawBlock } from './blocks'
import { drawCategory } from './categories'
import { drawClubArt } from './club'
import { drawContest } from './contest'
import { drawArticle, drawBanner, drawPoster, drawTakeOut, drawVideo } from './covers'
import { drawGood } from './goods'
import { iconsIn } from './icons'
import { drawCode, drawIdCard, drawIdCardBack, drawLogo, drawPlaceholder, drawPlatform } from './papers'
import { drawPortrait } from './portraits'

/** The address of a picture: "goods/longjing.svg". */
export const picture = (name: string): string => `/images/${name}`

/**
 * A drawer gets the name without folder and ".svg", and may answer at once or with a promise.
 * Undefined means that it doesn't know the name.
 */
const folders = new Map<string, (name: string) => string | undefined | Promise<string | undefined>>([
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
  ['icon', iconsIn('#333', '#ffd5e0', 3)],
  ['line', iconsIn('#555')],
  ['line-on', iconsIn('#ff1260', '#ffd5e0')],
  ['platform', drawPlatform],
])
const single = new Map([
  ['logo', drawLogo],
  ['id-card', drawIdCard],
  ['id-card-back', drawIdCardBack],
  ['qr', drawCode],
])

/** Draws a picture of the sample tenant; calm hills for a name that nobody knows. */
export async function drawPicture(name: string): Promise<string> {
  // "goods/longjing.svg" gives "goods" and "longjing"; parts after a second slash are dropped.
  const [folder = '', file] = name.replace(/\.svg$/, '').split('/')
  const drawn =
    drawClubArt(name) ?? (file === undefined ? single.get(folder)?.() : await folders.get(folder)?.(file))
  // Only a missing drawing is replaced; an error in a drawer still reaches the caller.
  return drawn ?? drawPlaceholder()
}
