/*
 * Draws the flat pictures: the logo, the placeholder, both sides of a sample identity card, a mock
 * code and the platform badges. The two card sides hand their content to one frame, which adds the
 * background and the mark across it. Each drawer returns a whole SVG, except that an unknown
 * platform gives undefined.
 */
import { lighter, lying, round } from './paint'
import { svg } from './scene'
import { SANS, dice, oval, rect, seal, shape } from './shapes'

export const drawLogo = (): string => svg(200, 200, seal(100, 100, 200))

/** Calm hills for whatever has no picture. */
export const drawPlaceholder = (): string =>
  svg(
    800,
    800,
    `<rect width="800" height="800" fill="#f1f0ec"/>` +
      shape('M180 540 330 340l90 110 70-80 130 170Z', '#dddbd3') +
      oval(540, 300, 38, 38, '#dddbd3'),
  )

/**
 * The extra attributes follow the fill directly, so more has to start with a space.
 */
const value = (words: string, x: number, y: number, size = 30, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="#2f3a40"${more}>${words}</text>`
const label = (words: string, x: number, y: number) =>
  `<text x="${x}" y="${y}" font-size="26" fill="#5b87a6">${words}</text>`

/**
 * The large pale word comes after the content, so it lies over both sides of the card. The group
 * sets the font for all the text inside.
 */
const idCard = (content: string) =>
  svg(
    856,
    540,
    rect(0, 0, 856, 540, lying('#e3eef2'), 36) +
      `<path d="M0 400Q200 300 420 390T856 340M0 440Q200 340 420 430T856 380M0 360Q200 260 420 350T856 300" fill="none" stroke="#c3dbe4" stroke-width="3"/>` +
      `<g font-family="${SANS}">${content}<text x="428" y="310" font-size="150" font-weight="600" fill="#d2694e" fill-opacity=".16" text-anchor="middle" letter-spacing="60" transform="rotate(-18 428 270)">样例</text></g>`,
  )

export const drawIdCard = (): string =>
  idCard(
    label('姓名', 60, 90) +
      value('林小满', 150, 92, 36) +
      label('性别', 60, 156) +
      value('女', 150, 156) +
      label('民族', 250, 156) +
      value('汉', 330, 156) +
      label('出生', 60, 220) +
      value('1992 年 5 月 21 日', 150, 220) +
      label('住址', 60, 284) +
      value('浙江省杭州市西湖区', 150, 284) +
      value('龙井路 1 号', 150, 326) +
      label('公民身份号码', 60, 470) +
      value('330106199205210000', 260, 472, 38) +
      oval(670, 190, 62, 72, '#f0d0b8') +
      shape('M606 196C590 90 750 90 734 196C726 150 700 140 670 140S614 150 606 196Z', '#3b2f2f') +
      shape('M560 370C564 300 620 280 670 280S776 300 780 370Z', round('#7d95aa')),
  )

export const drawIdCardBack = (): string =>
  idCard(
    oval(130, 140, 72, 72, '#c9503f') +
      seal(130, 140, 84, '#c9503f') +
      value('居民身份证', 270, 168, 76, ' letter-spacing="14"') +
      label('签发机关', 200, 400) +
      value('杭州市公安局西湖分局', 350, 400) +
      label('有效期限', 200, 460) +
      value('2020.06.01-2040.06.01', 350, 460),
  )

/** Looks like a code from afar; nothing can read it. */
export function drawCode(): string {
  // Values are drawn only for cells outside the corners and the middle, so resizing those areas
  // also changes the pattern of the cells that follow.
  const next = dice(5)
  // Squares of 7, 5 and 3 inside each other; the even-odd fill leaves the second one empty, which
  // makes a ring around a solid core.
  const corner = (x: number, y: number) =>
    `M${x} ${y}h7v7h-7ZM${x + 1} ${y + 1}v5h5v-5ZM${x + 2} ${y + 2}h3v3h-3Z`
  let cells = ''
  for (let y = 0; y < 25; y++) {
    for (let x = 0; x < 25; x++) {
      // Eight cells are kept free for each marker: its seven and a gap of one. The bottom right
      // has no marker.
      const inCorner = (x < 8 && (y < 8 || y > 16)) || (x > 16 && y < 8)
      // Leaves out cells 9 to 15 both ways, which is 110 to 180 in the picture, around the seal at
      // 145.
      const inMiddle = Math.abs(x - 12) < 4 && Math.abs(y - 12) < 4
      // The offset of 2 is the white border: 25 cells and 2 on either side make 29, times 10 is
      // the size of 290.
      if (!inCorner && !inMiddle && next() < 0.48) cells += `M${x + 2} ${y + 2}h1v1h-1Z`
    }
  }
  return svg(
    290,
    290,
    `<rect width="290" height="290" fill="#fff"/><path transform="scale(10)" fill="#2c2a28" fill-rule="evenodd" d="${cells}${corner(2, 2)}${corner(20, 2)}${corner(2, 20)}"/>` +
      seal(145, 145, 58),
  )
}

const platforms = new Map(
  Object.entries({
    taobao: ['淘', '#ee7a35'],
    jd: ['京', '#d9483f'],
    pdd: ['拼', '#cf5468'],
    meituan: ['美', '#e0a72c'],
    ele: ['饿', '#4b91c9'],
    alipay: ['支', '#1677ff'],
    wechat: ['微', '#07b050'],
  }),
)
export function drawPlatform(name: string): string | undefined {
  const [sign, colour] = platforms.get(name) ?? []
  // An unknown name leaves both empty; drawPicture then shows the placeholder.
  if (!sign || !colour) return undefined
  return svg(
    64,
    64,
    rect(0, 0, 64, 64, lying(lighter(colour, 0.05)), 16) +
      `<text x="32" y="45" font-family="${SANS}" font-size="36" font-weight="600" fill="#fff" text-anchor="middle">${sign}</text>`,
  )
}
