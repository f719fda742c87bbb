/*
 * Composes larger pictures from goods, vessels and lettering: banners, article covers, posters,
 * take-out posters and video covers, with one lookup function for each kind. Banners and take-out
 * posters are found by key, the others by a number that counts from 1; a name without an entry
 * gives undefined. Entries keep their drawings as functions, so goods are fetched and painted on
 * request. Take-out posters fill a ground of their own, while for the rest studio supplies the
 * background and the definitions it needs.
 */
import { goodOf } from './goods'
import { lying, upright } from './paint'
import { type Tone, studio, svg } from './scene'
import { SHADE, SANS, column, d, group, leaves, line, oval, rect, seal, shape, twig } from './shapes'
import { bowl, pot, tin } from './vessels'

/** A good with the middle of its foot at x, y. */
const put = (name: string, x: number, y: number, scale: number) =>
  group(d`translate(${x - 400 * scale} ${y - 680 * scale}) scale(${scale})`, goodOf(name)!.draw())

const text = (words: string, x: number, y: number, size: number, colour: string, more = '') =>
  `<text x="${x}" y="${y}" font-family="${SANS}" font-size="${size}" fill="${colour}"${more && ` ${more}`}>${words}</text>`

/**
 * Opacity sits on the group rather than on the leaves, so that overlapping leaves fade as one and
 * don't darken where they cross.
 */
const branch = (x: number, y: number, scale: number, colour = SHADE, opacity = 0.1) =>
  `<g transform="translate(${x} ${y}) scale(${scale})" opacity="${opacity}">${twig(
    [380, 0, 290, 90, 200, 140, 100, 160, 0, 200],
    160,
    colour,
    6,
  )}</g>`

interface Banner {
  /**
   * A banner brings its own pair of colours where the other covers name a Tone; studio takes
   * either.
   */
  tone: [wall: string, table: string]
  ink: string
  title: string
  words: string
  draw: () => string
}
/**
 * The satisfies clause at the end checks the entries and keeps tone a pair instead of a plain
 * array of strings.
 */
const banners = new Map<string, Banner>(
  Object.entries({
    spring: {
      tone: ['#dbe6cf', '#bfd1b0'],
      ink: '#2f4a35',
      title: '明前新茶到店',
      words: '狮峰山头采，当日炒制当日发',
      draw: () =>
        branch(480, -30, 0.8, '#4d6b45', 0.22) +
        tin(520, 276, 70, 204, '#5f7f5d', '龙井') +
        bowl(650, 284, 44, 48, '#f7f3ea', '#cdbb57') +
        leaves(604, 296, 34, '#8b9a48', { count: 40, size: 16 }),
    },
    table: {
      tone: ['#f8dccd', '#eec0ab'],
      ink: '#6b3526',
      title: '好好吃一顿饭',
      words: '碗碟杯筷，任选三件八五折',
      // put moves a good's foot from 400, 680 to the given point: at scale 0.3 the mug is shifted
      // by 668 - 120 = 548 and 262 - 204 = 58. It expects goodOf to know the name, and a wrong one
      // fails when the banner is drawn, not on loading.
      draw: () => put('mug', 668, 262, 0.3) + put('noodle-bowl', 530, 296, 0.37),
    },
    evening: {
      tone: ['#465c72', '#32445a'],
      ink: '#fdf0d5',
      title: '把灯调暗一点',
      words: '灯与香，陪你过完这一天',
      draw: () => put('lamp', 520, 280, 0.34) + put('candle', 660, 288, 0.24),
    },
    gift: {
      tone: ['#f4e3c5', '#e6cb9d'],
      ink: '#6b3526',
      title: '送一份像样的礼',
      words: '包袱布礼盒，附手写贺卡',
      draw: () => put('gift-wrap', 530, 282, 0.38) + tin(676, 286, 38, 112, '#5f7f5d', '茶'),
    },
    osmanthus: {
      tone: ['#fbe6b6', '#f3cf86'],
      ink: '#6a4415',
      title: '满陇桂雨',
      words: '新糖桂花、桂花糕，现做现寄',
      draw: () => put('honey', 486, 270, 0.34) + put('osmanthus-cake', 622, 286, 0.32),
    },
  } satisfies Record<string, Banner>),
)

export function drawBanner(name: string): string | undefined {
  const banner = banners.get(name)
  if (!banner) return undefined
  const { tone, ink, title, words, draw } = banner
  const [back, defs] = studio(tone, 'table', 750, 320, 214)
  // The button's corner radius is half its height, which makes its ends round. Its words take the
  // wall colour, since the button itself is filled with the ink.
  const content =
    text(title, 48, 138, 44, ink, 'font-weight="600" letter-spacing="2"') +
    text(words, 50, 182, 22, ink, 'opacity=".8"') +
    `<rect x="50" y="214" width="124" height="42" rx="21" fill="${ink}"/>` +
    text('去看看', 82, 242, 20, tone[0])
  return svg(750, 320, back + draw() + content, defs)
}

/**
 * The arch springs 0.7 r above its foot and rises another r: with foot 262 and r 150 the sides end
 * at 157 and the top is at 7.
 */
const niche = (x: number, foot: number, r: number) =>
  shape(d`M${x - r} ${foot}V${foot - r * 0.7}a${r} ${r} 0 0 1 ${2 * r} 0V${foot}Z`, '#fff', 'opacity=".45"')

/**
 * The position is the public name: "1" finds the first entry. Add new ones at the end, or existing
 * names will show other pictures.
 */
const articles: [Tone, () => string][] = [
  [
    'sage',
    () =>
      niche(410, 262, 150) +
      tin(330, 360, 72, 204, '#5f7f5d', '龙井') +
      pot(520, 350, 74, 92, '#f7f3ea') +
      bowl(436, 388, 38, 42, '#f7f3ea', '#cdbb57'),
  ],
  ['oat', () => niche(330, 262, 150) + put('honey', 310, 356, 0.4) + put('osmanthus-cake', 540, 372, 0.32)],
  [
    'mist',
    () =>
      niche(480, 262, 150) +
      put('vase', 500, 356, 0.42) +
      pot(270, 350, 88, 112, '#a9c6b6') +
      bowl(400, 384, 40, 44, '#a9c6b6', '#dcb95e'),
  ],
  [
    'blush',
    () => niche(310, 262, 160) + put('clay-casserole', 320, 362, 0.42) + put('soy-sauce', 580, 362, 0.34),
  ],
  ['sage', () => niche(400, 262, 160) + put('throw', 330, 362, 0.42) + put('vase', 580, 366, 0.32)],
  ['oat', () => niche(260, 262, 150) + put('lamp', 260, 350, 0.38) + put('stool', 520, 372, 0.36)],
]
export function drawArticle(name: string): string | undefined {
  // "0" leads to index -1 and a word to NaN; both find nothing, and the empty array then leaves
  // tone and draw undefined.
  const [tone, draw] = articles[Number(name) - 1] ?? []
  if (!tone || !draw) return undefined
  const [back, defs] = studio(tone, 'table', 750, 420, 262)
  return svg(750, 420, back + branch(470, -20, 0.8) + draw(), defs)
}

/**
 * Found by position, as the articles are. After the tone come the ink, the upright title, the line
 * of words and the drawing.
 */
const posters: [Tone, ink: string, string, string, () => string][] = [
  ['sage', '#2f4a35', '山外有茶', '一盏春天，寄到你手上', () => put('longjing', 420, 930, 0.94)],
  ['blush', '#6b3526', '四时有礼', '把惦记包好，再慢慢送到', () => put('gift-wrap', 375, 930, 0.9)],
  ['oat', '#6a4415', '家中有光', '晚一点睡，也没关系', () => put('lamp', 375, 930, 0.8)],
]
/** The lower part stays free for the code and the name of who shares it. */
export function drawPoster(name: string): string | undefined {
  const [tone, ink, title, words, draw] = posters[Number(name) - 1] ?? []
  // The fallback array makes the five parts possibly undefined for the compiler; this check
  // narrows them together, so an empty title would also count as no poster.
  if (!tone || !ink || !title || !words || !draw) return undefined
  const [back, defs] = studio(tone, 'table', 750, 1334, 760)
  return svg(
    750,
    1334,
    back +
      branch(300, 20, 1.2) +
      seal(92, 96, 56) +
      text('山外小集', 136, 106, 30, ink, 'font-weight="600" letter-spacing="4"') +
      column(title, 660, 130, 72, ink, 1.16) +
      text(words, 64, 190, 26, ink, 'opacity=".75"') +
      draw(),
    defs,
  )
}

const takeOut: Record<string, [colour: string, ink: string, title: string, draw: () => string]> = {
  both: ['#f4694c', '#fff3e0', '天天领外卖红包', () => put('noodle-bowl', 350, 340, 0.42)],
  meituan: ['#f2a51f', '#5c2c06', '美团红包 每日可领', () => put('rice-bowls', 350, 340, 0.42)],
  ele: ['#3f93dc', '#f3fbff', '饿了么红包 每日可领', () => put('clay-casserole', 350, 340, 0.42)],
}
/** A poster's picture: amounts are written on its coupons, and the code stands below them. */
export function drawTakeOut(name: string): string | undefined {
  const [colour, ink, title, draw] = takeOut[name] ?? []
  if (!colour || !ink || !title || !draw) return undefined
  // Two columns by two rows. Coupons 301 wide at 28 and 371 end at 329 and 672, which leaves 28
  // free at both sides of the 700 and 42 between them.
  const coupons = [28, 371].flatMap((x) =>
    [374, 504].map((y) => rect(x, y, 301, 104, '#fff8ec', 16) + oval(x + 36, y + 52, 18, 18, lying(colour))),
  )
  // The ele poster goes without coupons; the others get them last, over the dish.
  return svg(
    700,
    990,
    rect(0, 0, 700, 990, upright(colour)) +
      oval(350, 300, 300, 130, '#fff', 'opacity=".16"') +
      text(title, 350, 96, 52, ink, 'font-weight="700" text-anchor="middle" letter-spacing="4"') +
      draw() +
      (name === 'ele' ? '' : coupons.join('')),
  )
}

/**
 * Two wisps, the second 60 to the right and 10 lower. The t command mirrors the bend before it,
 * which gives the S shape; from y 250 they rise to 110 and 130.
 */
const steam = (x: number, y: number) =>
  line(d`M${x} ${y}q-24-40 0-70t0-70M${x + 60} ${y + 10}q-24-40 0-70t0-60`, '#fff', 12, 'opacity=".6"')
/**
 * Numbered by position too. In the first, the stream of tea is painted before the bowl and the
 * tilted pot, so they cover it where they meet.
 */
const videos: [Tone, () => string][] = [
  [
    'mist',
    () =>
      line('M508 214Q530 230 530 330', '#dcb95e', 11, 'opacity=".85"') +
      bowl(530, 380, 66, 72, '#f7f3ea', '#dcb95e') +
      `<g transform="rotate(24 300 200)">${pot(300, 250, 104, 130, '#a9c6b6', { lifted: true })}</g>` +
      steam(510, 250),
  ],
  ['blush', () => put('clay-casserole', 375, 392, 0.56) + steam(340, 130)],
]
export function drawVideo(name: string): string | undefined {
  const [tone, draw] = videos[Number(name) - 1] ?? []
  if (!tone || !draw) return undefined
  const [back, defs] = studio(tone, 'table', 750, 422, 262)
  // The branch lies between background and objects, so it never crosses a good.
  return svg(750, 422, back + branch(470, -20, 0.8) + draw(), defs)
}
