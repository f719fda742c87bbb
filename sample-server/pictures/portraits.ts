/*
 * Builds head-and-shoulders portraits as SVG text from a fixed table of faces. An entry gives the
 * colours and names a hairstyle, which is a pair of functions that take the hair colour: one part
 * is painted before the shoulders, the other after the skin. drawPortrait picks the entry by its
 * one-based number and joins the pieces in painting order, since later SVG elements cover earlier
 * ones. Clothes and glasses share the coordinates of the head, so they fit only inside the group
 * that enlarges it.
 */
import { darker, lighter, mix } from './paint'
import { svg } from './scene'
import { dots, line, oval, shape } from './shapes'

type Draw = (hair: string) => string
/** What hangs behind the head, and what lies over the forehead. */
const hairstyles = {
  crop: [
    () => '',
    (c) =>
      shape(
        'M67 90C58 44 86 34 104 38C132 34 144 58 133 90C132 76 128 70 120 66C104 72 86 70 78 66C70 72 69 80 67 90Z',
        c,
      ),
  ],
  parted: [
    () => '',
    (c) =>
      shape(
        'M67 90C56 46 82 34 112 39C140 42 141 66 133 90C132 74 126 68 118 64C106 69 92 70 82 66C74 72 69 78 67 90Z',
        c,
      ),
  ],
  bob: [
    (c) => shape('M61 84C56 32 144 32 139 84L143 122Q140 134 124 130H76Q60 134 57 122Z', c),
    (c) => shape('M66 88C64 46 136 46 134 88C126 76 118 74 100 74C82 74 74 76 66 88Z', c),
  ],
  long: [
    (c) => shape('M62 80C58 32 142 32 138 80C140 120 148 140 152 164H48C52 140 60 120 62 80Z', c),
    (c) => shape('M66 94C60 48 96 42 106 50C130 46 140 68 134 94C130 80 114 74 106 60C96 76 76 78 66 94Z', c),
  ],
  bun: [
    (c) => oval(100, 44, 19, 17, c),
    (c) => shape('M66 88C62 42 138 42 134 88C128 68 114 60 100 60C86 60 72 68 66 88Z', c),
  ],
  tail: [
    (c) => shape('M112 50C156 36 170 84 146 132C132 128 142 92 126 76Z', c),
    (c) => shape('M66 90C60 40 140 40 134 90C131 76 122 66 108 61C94 76 76 74 66 90Z', c),
  ],
  curls: [
    (c) => dots([66, 78, 62, 98, 70, 116, 134, 78, 138, 98, 130, 116, 100, 44], 34, c),
    (c) => dots([72, 66, 84, 54, 100, 50, 116, 54, 128, 66], 27, c),
  ],
} satisfies Record<string, [behind: Draw, over: Draw]>

/**
 * `wears` holds finished markup that goes into the picture as it is, while `glasses` holds only a
 * colour, from which glassesOf makes the frame.
 */
interface Face {
  back: string
  skin: string
  hair: string
  style: keyof typeof hairstyles
  top: string
  /** Worn over the top. */
  wears?: string
  glasses?: string
}

/**
 * Two half arcs of radius 10 make each ring. The first starts at x 78 and so has its middle at 88,
 * the second at 112, the same x as the eyes in drawPortrait; move one and the other must follow.
 */
const glassesOf = (colour: string) =>
  line(
    'M78 91a10 10 0 1 0 20 0a10 10 0 1 0-20 0M102 91a10 10 0 1 0 20 0a10 10 0 1 0-20 0M98 90q2-2 4 0',
    colour,
    2.4,
  )
const apron = (colour: string) =>
  shape('M76 200V166Q100 176 124 166V200Z', colour) + line('M78 168 72 146M122 168 128 146', colour, 5)
const collar = (colour: string) =>
  shape('M86 143 100 160 82 168 74 150ZM114 143 100 160 118 168 126 150Z', colour)

const LIGHT = '#f8d9c0'
const WARM = '#f0c4a0'
const TAN = '#dfa67e'
const INK = '#3b2f2f'

/**
 * The position is the name: the first face answers to "1", the last to "12". Add new ones at the
 * end, as an insertion further up gives every later portrait another number.
 */
const faces: Face[] = [
  { back: '#cfdec8', skin: LIGHT, hair: INK, style: 'bob', top: '#d98a6c' },
  { back: '#f4d6c6', skin: WARM, hair: '#2f2a2d', style: 'crop', top: '#5f8371', wears: collar('#f6efe2') },
  { back: '#cddbe6', skin: LIGHT, hair: '#5b4036', style: 'long', top: '#f1e4cd' },
  { back: '#f3dfb4', skin: TAN, hair: '#2f2a2d', style: 'parted', top: '#40587a', glasses: '#3b2f2f' },
  { back: '#dcd6ea', skin: LIGHT, hair: '#3b2f2f', style: 'bun', top: '#a9c6b6', wears: apron('#5f8371') },
  { back: '#d9e3d3', skin: WARM, hair: '#b9b4b0', style: 'crop', top: '#8a5f45', glasses: '#8a6a4a' },
  { back: '#f7cfc4', skin: LIGHT, hair: '#6b4330', style: 'curls', top: '#e0a83a' },
  { back: '#cfdde0', skin: WARM, hair: INK, style: 'tail', top: '#c25a4a' },
  { back: '#efe0cc', skin: TAN, hair: '#3b2f2f', style: 'crop', top: '#d8b88c', wears: apron('#7a4a3a') },
  { back: '#d3e0ee', skin: WARM, hair: '#cfcac6', style: 'bun', top: '#7d6a8f', wears: collar('#efe4f2') },
  { back: '#f5ddbd', skin: LIGHT, hair: '#2f2a2d', style: 'long', top: '#5f8371', glasses: '#b8402f' },
  {
    back: '#dfe6cf',
    skin: LIGHT,
    hair: '#4a352c',
    style: 'parted',
    top: '#f1e9dc',
    wears: collar('#7d95aa'),
  },
]

export function drawPortrait(name: string): string | undefined {
  // "1" becomes index 0. With "0" the index is -1, with "13" it is 12 and with letters NaN; none
  // of them finds a face, so the result is undefined.
  const face = faces[Number(name) - 1]
  if (!face) return undefined
  // Without the empty default, a face that wears nothing would put the word "undefined" into the
  // markup.
  const { back, skin, hair, style, top, wears = '', glasses } = face
  const [behind, over] = hairstyles[style]
  const features = darker(skin, 0.78)
  // Scaling by 1.2 and moving by -20 and -14 keeps the point 100, 70 in place. The shoulders end
  // at 200 × 1.2 - 14 = 226, so the lower edge of the picture cuts them off and no gap shows.
  return svg(
    200,
    200,
    `<rect width="200" height="200" fill="${back}"/>` +
      oval(150, 40, 70, 70, lighter(back, 0.3)) +
      '<g transform="translate(-20 -14) scale(1.2)">' +
      behind(hair) +
      shape('M26 200C28 164 54 150 86 144H114C146 150 172 164 174 200Z', top) +
      shape('M87 112H113V144Q100 162 87 144Z', darker(skin, 0.12)) +
      wears +
      dots([68, 94, 132, 94], 13, darker(skin, 0.05)) +
      shape('M68 82C68 50 132 50 132 82C132 110 118 127 100 127C82 127 68 110 68 82Z', skin) +
      over(hair) +
      dots([80, 103, 120, 103], 12, mix(skin, '#f0907c', 0.35)) +
      dots([88, 92, 112, 92], 5.6, features) +
      line('M82 82q6-4 11-1M107 81q5-3 11 1', darker(hair, 0.1), 2.6) +
      line('M97 100q3 3 6 0', darker(skin, 0.22), 2) +
      line('M91 110q9 8 18 0', features, 2.6) +
      (glasses ? glassesOf(glasses) : '') +
      '</g>',
  )
}
