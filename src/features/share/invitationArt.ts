/* The pictures of the invitation posters, 375 x 667, with room for a headline above and a card below. */

const stops = (...colors: string[]): string =>
  colors
    .map((color, index) => `<stop offset="${index / (colors.length - 1)}" stop-color="${color}"/>`)
    .join('')

/**
 * A gradient from top to bottom under the given id. `stops` spreads the colours evenly, so three
 * of them sit at 0, 0.5 and 1. It takes at least two: a single one would divide zero by zero and
 * give no valid offset.
 */
const lying = (id: string, ...colors: string[]): string =>
  `<linearGradient id="${id}" x2="0" y2="1">${stops(...colors)}</linearGradient>`

/**
 * Drawn for a radius of 20 and scaled from there, so a radius of 12 gives a factor of 0.6. Moving
 * comes first in the transform, so `turn` rotates the coin about its own centre. Its face needs
 * the gradient `coin`, which `draw` defines.
 */
const coin = (x: number, y: number, radius: number, turn = 0): string => `
  <g transform="translate(${x} ${y}) rotate(${turn}) scale(${radius / 20})">
    <ellipse cx="2.5" cy="1.5" rx="19" ry="20" fill="#d98209"/>
    <ellipse rx="19" ry="20" fill="url(#coin)"/>
    <ellipse rx="14" ry="15" fill="none" stroke="#fff3c4" stroke-width="1.6" opacity=".8"/>
    <path d="M-6-8 0-1 6-8M-6 1H6M-6 5.5H6M0-1V10" fill="none" stroke="#c46f00" stroke-width="2.6" stroke-linecap="round"/>
  </g>`

/**
 * `size` is a factor, not a length: the points reach 10 units from the centre, so 0.9 makes them 9
 * long.
 */
const spark = (x: number, y: number, size: number, color = '#fff'): string =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M0-10Q1-1 10 0 1 1 0 10-1 1-10 0-1-1 0-10Z" fill="${color}"/>`

/**
 * The rectangle lies around the origin, from -4 to 4 and from -7 to 7, so that it turns about its
 * middle and `x` and `y` name that middle.
 */
const paper = (x: number, y: number, turn: number, color: string): string =>
  `<rect x="-4" y="-7" width="8" height="14" rx="2" fill="${color}" transform="translate(${x} ${y}) rotate(${turn})"/>`

/**
 * Box, lid and ribbon share the middle x = 188, so they have to be moved together. Later shapes
 * cover earlier ones. The gradients `box` and `lid` must come from the theme, `gold` and `coin`
 * from `draw`.
 */
const gift = `
  <ellipse cx="188" cy="412" rx="112" ry="13" fill="#7d002c" opacity=".25"/>
  <rect x="116" y="306" width="144" height="104" rx="10" fill="url(#box)"/>
  <rect x="116" y="306" width="144" height="16" fill="#e88aa8" opacity=".45"/>
  <rect x="174" y="300" width="28" height="110" fill="url(#gold)"/>
  <rect x="104" y="274" width="168" height="38" rx="10" fill="url(#lid)"/>
  <rect x="174" y="274" width="28" height="38" fill="url(#gold)"/>
  <path d="M188 274c-14-34-62-46-66-20-3 18 34 24 66 20Z" fill="url(#gold)"/>
  <path d="M188 274c14-34 62-46 66-20 3 18-34 24-66 20Z" fill="url(#gold)"/>
  <path d="M180 270c-14-16-38-24-42-14-2 8 18 14 42 14ZM196 270c14-16 38-24 42-14 2 8-18 14-42 14Z" fill="#d98209" opacity=".55"/>
  <rect x="176" y="260" width="24" height="20" rx="7" fill="#ffd75e"/>
  ${coin(78, 300, 20, -18)}${coin(304, 330, 17, 16)}${coin(292, 232, 12, 24)}
  ${paper(90, 234, 30, '#ffe27a')}${paper(126, 206, -24, '#fff')}${paper(244, 210, 40, '#ffe27a')}${paper(320, 268, -30, '#fff')}${paper(56, 352, 16, '#fff')}
  ${spark(66, 256, 0.9)}${spark(334, 214, 1.1)}${spark(318, 388, 0.7)}`

/**
 * The handle comes before the body, which covers its ends: they reach down to y = 276, while the
 * body starts at 268. Needs `box` and `heart` from the theme.
 */
const bag = `
  <ellipse cx="188" cy="412" rx="108" ry="13" fill="#1d0a5c" opacity=".3"/>
  <path d="M152 276v-20a36 36 0 0 1 72 0v20" fill="none" stroke="#ffd75e" stroke-width="9" stroke-linecap="round"/>
  <path d="M112 268H264L278 396a14 14 0 0 1-14 14H112a14 14 0 0 1-14-14Z" fill="url(#box)"/>
  <path d="M112 268H264L267 292H109Z" fill="#8d6bd6" opacity=".3"/>
  <circle cx="152" cy="290" r="5" fill="#6a45c9"/><circle cx="224" cy="290" r="5" fill="#6a45c9"/>
  <path d="M188 378c-30-20-42-34-38-50 4-15 26-18 38-1 12-17 34-14 38 1 4 16-8 30-38 50Z" fill="url(#heart)"/>
  <path d="M162 330c2-7 9-9 14-6" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".8"/>
  ${coin(66, 330, 18, -14)}${coin(312, 300, 20, 18)}${coin(90, 238, 12, -28)}
  ${spark(60, 274, 0.8)}${spark(296, 238, 1.3, '#ffe27a')}${spark(328, 362, 0.8)}${spark(126, 214, 0.7, '#ffe27a')}${spark(250, 206, 0.6)}`

/**
 * The letter is painted before the envelope and sticks out of it by 34 units, from y = 222 to 256.
 * The flap is drawn twice, first dark and 4 units lower as its shadow. All within the group leans
 * by 9 degrees, the seal included. Needs `red` and `flap` from the theme.
 */
const envelope = `
  <ellipse cx="188" cy="414" rx="104" ry="13" fill="#7a2100" opacity=".28"/>
  <g transform="rotate(-9 188 330)">
    <rect x="142" y="222" width="92" height="80" rx="8" fill="#fff8e8"/>
    <path d="M158 242h60M158 256h40" stroke="#ffc46b" stroke-width="6" stroke-linecap="round"/>
    <rect x="122" y="256" width="132" height="150" rx="14" fill="url(#red)"/>
    <path d="M122 270a14 14 0 0 1 14-14H240a14 14 0 0 1 14 14v20c-38 34-94 34-132 0Z" fill="#8f120b" opacity=".35" transform="translate(0 4)"/>
    <path d="M122 270a14 14 0 0 1 14-14H240a14 14 0 0 1 14 14v20c-38 34-94 34-132 0Z" fill="url(#flap)"/>
    <circle cx="188" cy="318" r="25" fill="#b3170f" opacity=".35"/>
    ${coin(188, 315, 24)}
  </g>
  ${coin(76, 318, 19, -20)}${coin(306, 284, 16, 18)}${coin(300, 372, 20, 10)}${coin(104, 240, 12, 20)}
  ${spark(64, 264, 1)}${spark(268, 222, 0.9)}${spark(336, 326, 0.8)}${spark(82, 380, 0.7)}`

/**
 * `defs` has to define the gradients that `art` refers to, except for `ground`, `gold`, `coin` and
 * `glow`, which `draw` adds itself. A shape whose gradient is missing would be left without its
 * fill.
 */
interface Theme {
  ground: string[]
  glow: string
  art: string
  defs: string
}

/**
 * The picture is twice as large as its drawing area, so it stays sharp on dense screens while the
 * shapes keep to poster units. The ground, circles and glow come first and `art` last, on top. Ids
 * need to be unique only within one picture, as each becomes an image of its own; that is why two
 * themes can both have a `box`.
 */
const draw = ({ ground, glow, art, defs }: Theme): string => `
<svg xmlns="http://www.w3.org/2000/svg" width="750" height="1334" viewBox="0 0 375 667">
  <defs>
    ${lying('ground', ...ground)}${lying('gold', '#ffe27a', '#ffac1f')}${lying('coin', '#ffe88f', '#ffb72b')}${defs}
    <radialGradient id="glow">
      <stop stop-color="${glow}" stop-opacity=".75"/><stop offset="1" stop-color="${glow}" stop-opacity="0"/>
    </radialGradient>
  </defs>
  <rect width="375" height="667" fill="url(#ground)"/>
  <circle cx="350" cy="40" r="120" fill="#fff" opacity=".07"/>
  <circle cx="350" cy="40" r="72" fill="#fff" opacity=".07"/>
  <circle cx="10" cy="560" r="140" fill="#fff" opacity=".06"/>
  <circle cx="188" cy="320" r="190" fill="url(#glow)"/>
  <ellipse cx="188" cy="414" rx="168" ry="26" fill="#fff" opacity=".14"/>
  ${art}
</svg>`

/**
 * Encoding is needed because of the `#` in colours and in `url(#…)`: left as it is, it would end
 * the address and begin a fragment.
 */
const address = (svg: string): string => `data:image/svg+xml,${encodeURIComponent(svg)}`

/**
 * `invitationPoster` writes the two parts of the headline as separate lines, and uses `accent` for
 * the invite code and the circles of the steps.
 */
export interface InvitationDesign {
  art: string
  headline: [string, string]
  accent: string
}

/**
 * The addresses are built once, when the module is loaded. A new design has to keep the headline
 * short and leave the lower part of its picture plain, since the card covers it from y = 440 to
 * 645.
 */
export const invitationDesigns: InvitationDesign[] = [
  {
    headline: ['好东西', '和你一起分享'],
    accent: '#f0105a',
    art: address(
      draw({
        ground: ['#ff7aa2', '#ff2e6d', '#e8004f'],
        glow: '#ffc2d4',
        art: gift,
        defs: lying('box', '#fff', '#ffc9da') + lying('lid', '#fff', '#ffe1ea'),
      }),
    ),
  },
  {
    headline: ['邀你一起', '逛心仪的好店'],
    accent: '#5a33db',
    art: address(
      draw({
        ground: ['#9a7bff', '#6d47f0', '#4a25c4'],
        glow: '#d9ccff',
        art: bag,
        defs: lying('box', '#fff', '#d8cbff') + lying('heart', '#ff7aa2', '#ff2e6d'),
      }),
    ),
  },
  {
    headline: ['会省会赚', '生活更有滋味'],
    accent: '#ee5a0a',
    art: address(
      draw({
        ground: ['#ffc24d', '#ff9326', '#f56a12'],
        glow: '#fff0c2',
        art: envelope,
        defs: lying('red', '#ff5546', '#d92318') + lying('flap', '#ff8672', '#ff5a48'),
      }),
    ),
  },
]

/**
 * Does not go through `draw`, so it defines its own `ground`. The picture is square and the
 * shoulders run to its lower edge; the poster rounds it off to a circle.
 */
export const defaultAvatar = address(`
<svg xmlns="http://www.w3.org/2000/svg" width="108" height="108" viewBox="0 0 54 54">
  <defs>${lying('ground', '#eef0f5', '#dfe3ec')}</defs>
  <rect width="54" height="54" fill="url(#ground)"/>
  <circle cx="27" cy="21" r="9.5" fill="#a9b1c2"/>
  <path d="M7 54c0-13 9-20 20-20s20 7 20 20Z" fill="#a9b1c2"/>
</svg>`)
