import { svg } from './scene'
import { line, oval, rect, shape } from './shapes'

/* Sketches of what a block looks like: grey where its content will stand, pink for what catches the eye. */

const PINK = '#ff1260'
const BLUSH = '#ffd3de'
const GREY = '#e4e4e9'
const DARK = '#b9b9c2'
const PAPER = '#ffffff'
const INK = '#55555f'

const box = (x: number, y: number, w: number, h: number, fill = GREY, r = 6) => rect(x, y, w, h, fill, r)
const dot = (x: number, y: number, r: number, fill = GREY) => oval(x, y, r, r, fill)
const word = (x: number, y: number, w: number, fill = DARK) => box(x, y, w, 7, fill, 3.5)
const button = (x: number, y: number, w = 52) =>
  box(x, y, w, 20, PINK, 10) + word(x + w / 4, y + 7, w / 2, PAPER)
const photo = (x: number, y: number, w: number, h: number) => {
  const [foot, size] = [y + h - 4, Math.min(w, h)]
  const hill = (at: number, high: number) => `M${at - high} ${foot}l${high} ${-high} ${high} ${high}Z`
  return (
    box(x, y, w, h) +
    shape(hill(x + w * 0.42, size * 0.4) + hill(x + w * 0.64, size * 0.26), '#cfcfd7') +
    dot(x + w * 0.74, y + h * 0.28, size * 0.08, PAPER)
  )
}
const goods = (x: number, y: number, w: number, h: number) =>
  photo(x, y, w, h) + word(x, y + h + 7, w * 0.9) + word(x, y + h + 19, w * 0.45, PINK)

/** The same thing again and again, from left to right and then below. */
function times(columns: number, rows: number, draw: (column: number, row: number) => string): string {
  const cells = Array.from({ length: columns * rows }, (_, at) =>
    draw(at % columns, Math.floor(at / columns)),
  )
  return cells.join('')
}
const tabs = (count = 4) =>
  times(count, 1, (at) => word(28 + at * (304 / count), 22, 44, at ? DARK : PINK)) +
  box(28, 36, 44, 3, PINK, 1.5)
const entries = (
  mark: (x: number, y: number, row: number) => string,
  end: (y: number) => string = () => '',
) =>
  times(1, 3, (_, row) => {
    const y = 22 + row * 62
    return mark(28, y, row) + word(92, y + 10, 120) + word(92, y + 28, 170, GREY) + end(y)
  })
const heading = word(28, 22, 90, '#77777f') + word(296, 22, 36)
const icons = (columns: number, rows: number, top: number) =>
  times(columns, rows, (column, row) => {
    const x = 28 + (304 / columns) * (column + 0.5)
    return (
      dot(x, top + row * 74, 20, (column + row) % 3 ? GREY : BLUSH) + word(x - 16, top + 28 + row * 74, 32)
    )
  })
const field = (x: number, y: number, w: number) =>
  box(x, y, w, 32, PAPER, 16) +
  line(`M${x + 24} ${y + 20}l5 5M${x + 26} ${y + 15}a6 6 0 1 1-.1-1`, DARK, 2.5) +
  word(x + 42, y + 13, w / 3, GREY)
const veil = box(0, 0, 360, 220, INK, 0)
const finder = (x: number, y: number) =>
  box(x, y, 45, 45, PAPER, 0) +
  box(x, y, 40, 40, INK, 4) +
  box(x + 7, y + 7, 26, 26, PAPER, 2) +
  box(x + 13, y + 13, 14, 14, INK, 2)
const sheet = (content: string) => veil + box(0, 96, 360, 140, PAPER, 18) + content
const play = (x: number, y: number) => dot(x, y, 22, PAPER) + shape(`M${x - 6} ${y - 10}l17 10-17 10Z`, PINK)
const chevron = (x: number, y: number) => line(`M${x} ${y}l7 7 7-7`, DARK, 3)
const choice = (y: number) => dot(52, y, 22, BLUSH) + word(88, y - 4, 120, '#77777f') + chevron(216, y - 3)
const menu = (top: number) => times(1, 5, (_, row) => word(28, top + row * 30, 52, row ? DARK : PINK))
const axes = line('M40 30V186H330', DARK, 2)

const sketches: Record<string, () => string> = {
  9: () =>
    box(0, 150, 360, 70, PAPER, 0) +
    times(
      5,
      1,
      (at) => dot(36 + at * 72, 176, 12, at ? DARK : PINK) + word(22 + at * 72, 196, 28, at ? GREY : BLUSH),
    ),
  10: () =>
    box(0, 0, 360, 64, BLUSH, 0) + line('M34 22l-10 10 10 10', '#77777f', 4) + word(130, 28, 100, '#77777f'),
  11: () => box(0, 0, 360, 72, BLUSH, 0) + field(24, 20, 268) + box(308, 24, 24, 24, PINK),
  12: () => photo(0, 0, 360, 220) + field(40, 94, 280),
  13: () =>
    veil + box(80, 22, 200, 176, PAPER, 14) + goods(130, 38, 100, 76) + button(106, 166) + button(202, 166),
  15: () => photo(16, 24, 328, 172) + times(4, 1, (at) => dot(150 + at * 20, 180, 4, at ? PAPER : PINK)),
  16: () => heading + icons(4, 2, 68),
  17: () => heading + times(3, 1, (at) => goods(28 + at * 106, 50, 92, 92)),
  21: () => tabs() + times(2, 1, (at) => goods(28 + at * 158, 56, 146, 116)),
  22: () =>
    box(0, 0, 92, 220, GREY, 0) +
    menu(28) +
    times(
      1,
      3,
      (_, row) =>
        photo(110, 18 + row * 66, 54, 54) +
        word(178, 26 + row * 66, 120) +
        word(178, 50 + row * 66, 44, PINK),
    ),
  25: () =>
    times(1, 2, (_, row) => {
      const y = 18 + row * 74
      return (
        dot(36, y + 29, 8, row ? GREY : PINK) +
        photo(58, y, 58, 58) +
        word(130, y + 10, 150) +
        word(130, y + 40, 50, PINK)
      )
    }) +
    word(28, 186, 80) +
    button(262, 178, 70),
  26: () => entries((x, y, row) => dot(x + 22, y + 22, 22) + (row ? '' : dot(x + 42, y + 4, 7, PINK))),
  27: () =>
    box(16, 30, 328, 120, PINK, 16) +
    dot(72, 90, 30, PAPER) +
    word(120, 72, 100, PAPER) +
    word(120, 98, 150, BLUSH),
  28: () =>
    times(2, 2, (column, row) => {
      const [x, y] = [20 + column * 164, 18 + row * 96]
      return (
        box(x, y, 156, 86, row === column ? BLUSH : GREY, 12) +
        word(x + 16, y + 20, 50, PAPER) +
        box(x + 16, y + 46, 80, 14, PINK, 7)
      )
    }),
  30: () =>
    dot(44, 36, 16) +
    word(72, 32, 90) +
    word(28, 66, 280, GREY) +
    times(3, 1, (at) => photo(28 + at * 104, 86, 94, 84)) +
    button(262, 184, 70),
  32: () =>
    word(28, 26, 110, '#77777f') +
    times(1, 5, (_, row) => word(28, 62 + row * 28, row === 4 ? 150 : 304, GREY)),
  33: () =>
    box(104, 34, 152, 152, PAPER, 12) +
    times(8, 8, (column, row) =>
      (column * 5 + row * 3 + column * row) % 4 < 2
        ? box(120 + column * 15, 50 + row * 15, 15, 15, INK, 0)
        : '',
    ) +
    finder(120, 50) +
    finder(195, 50) +
    finder(120, 125),
  34: () =>
    entries(
      (x, y) =>
        box(x + 4, y, 40, 40, BLUSH, 12) + line(`M${x + 24} ${y + 11}v12M${x + 24} ${y + 30}v.1`, PINK, 4),
    ),
  35: () =>
    entries(
      (x, y) =>
        shape(`M${x + 24} ${y}l24 42h-48Z`, BLUSH) +
        line(`M${x + 24} ${y + 16}v10M${x + 24} ${y + 34}v.1`, PINK, 4),
    ),
  36: () =>
    sheet(
      photo(24, 112, 90, 90) +
        word(130, 122, 180) +
        times(3, 1, (at) => dot(150 + at * 64, 172, 20, at ? BLUSH : PINK)),
    ),
  37: () => veil + photo(50, 34, 260, 152) + play(180, 110),
  56: () =>
    dot(60, 64, 30, BLUSH) +
    word(106, 48, 120, '#77777f') +
    word(106, 74, 80) +
    times(3, 1, (at) => dot(36 + at * 104, 138, 7, PINK) + word(52 + at * 104, 134, 56)),
  57: () =>
    box(30, 26, 300, 168, PAPER, 14) +
    word(54, 56, 90, '#77777f') +
    word(54, 80, 60, PINK) +
    times(1, 3, (_, row) => word(54, 122 + row * 20, 140, GREY)) +
    photo(232, 52, 74, 74),
  58: () =>
    word(28, 24, 220, '#77777f') +
    photo(28, 48, 304, 96) +
    times(1, 3, (_, row) => word(28, 160 + row * 18, 304 - row * 60, GREY)),
  59: () =>
    photo(16, 16, 104, 120) +
    photo(128, 16, 104, 80) +
    photo(240, 16, 104, 120) +
    photo(16, 144, 104, 60) +
    photo(128, 104, 104, 100) +
    photo(240, 144, 104, 60),
  60: () =>
    tabs(3) +
    times(
      2,
      1,
      (at) =>
        photo(28 + at * 158, 52, 146, 112) +
        dot(40 + at * 158, 188, 11, BLUSH) +
        word(60 + at * 158, 184, 80),
    ),
  61: () =>
    box(28, 24, 304, 80, PAPER, 10) +
    word(44, 42, 160, GREY) +
    photo(28, 118, 70, 70) +
    box(108, 118, 70, 70) +
    line('M143 140v26M130 153h26', PAPER, 5) +
    button(252, 142, 80),
  62: () =>
    photo(0, 0, 360, 124) +
    word(28, 142, 100, '#77777f') +
    times(3, 1, (at) => box(28 + at * 62, 166, 52, 20, BLUSH, 10)) +
    button(262, 154, 70),
  63: () =>
    entries(
      (x, y) => photo(x, y, 50, 50),
      (y) => button(286, y + 16, 46),
    ),
  64: () => tabs(3) + photo(28, 52, 304, 72) + photo(28, 132, 304, 72),
  65: () =>
    times(
      3,
      1,
      (at) =>
        dot(90 + at * 90, at === 1 ? 44 : 62, 22, at === 1 ? PINK : BLUSH) +
        box(60 + at * 90, at === 1 ? 76 : 94, 60, at === 1 ? 50 : 32),
    ) + times(1, 2, (_, row) => word(40, 150 + row * 32, 200) + word(290, 150 + row * 32, 36, PINK)),
  66: () =>
    tabs(3) + times(3, 1, (at) => photo(28 + at * 104, 54, 96, 148) + word(40 + at * 104, 184, 50, PAPER)),
  68: () =>
    sheet(
      word(140, 116, 80) +
        times(4, 1, (at) => dot(63 + at * 78, 160, 22, at ? BLUSH : PINK) + word(47 + at * 78, 192, 32)),
    ),
  69: () => box(16, 70, 328, 80, PAPER, 14) + choice(110),

  10002: () =>
    box(0, 0, 360, 46, PAPER, 0) +
    dot(30, 23, 12, PINK) +
    times(4, 1, (at) => word(80 + at * 56, 20, 36, at ? DARK : PINK)) +
    dot(334, 23, 10),
  10003: () => box(0, 0, 108, 220, PAPER, 0) + menu(36) + chevron(86, 36),
  10020: () =>
    photo(0, 0, 170, 220) +
    word(200, 44, 90, '#77777f') +
    box(200, 72, 132, 28, PAPER) +
    box(200, 110, 132, 28, PAPER) +
    box(200, 154, 132, 28, PINK, 14),
  10064: () =>
    entries(
      (x, y) => dot(x + 22, y + 22, 22, BLUSH),
      (y) => word(296, y + 20, 36, PINK),
    ),
  10110: () =>
    box(0, 0, 360, 60, PAPER, 0) + word(24, 27, 60) + box(100, 14, 180, 32, GREY) + chevron(252, 26),
  10111: () =>
    box(20, 24, 320, 32, BLUSH, 4) +
    times(4, 5, (column, row) => word(36 + column * 78, 37 + row * 34, 46, row ? GREY : PINK)),
  10112: () =>
    axes +
    times(6, 1, (at) =>
      box(
        58 + at * 44,
        186 - [60, 96, 74, 128, 104, 140][at]!,
        26,
        [60, 96, 74, 128, 104, 140][at]!,
        at % 2 ? BLUSH : PINK,
        3,
      ),
    ),
  10113: () =>
    dot(120, 110, 74, GREY) +
    shape('M120 110V36a74 74 0 0 1 52 126Z', PINK) +
    shape('M120 110l52 52a74 74 0 0 1-104 0Z', BLUSH) +
    times(
      1,
      3,
      (_, row) => dot(232, 72 + row * 36, 7, [PINK, BLUSH, GREY][row]) + word(250, 68 + row * 36, 70),
    ),
  10114: () =>
    times(
      3,
      2,
      (column, row) =>
        box(20 + column * 110, 20 + row * 94, 100, 84, PAPER, 10) +
        word(36 + column * 110, 40 + row * 94, 44) +
        box(36 + column * 110, 64 + row * 94, 64, 14, PINK, 7),
    ),
  10115: () => word(60, 92, 240, '#77777f') + word(110, 120, 140),
  10117: () =>
    box(110, 40, 140, 140, PAPER, 14) +
    box(110, 40, 140, 36, PINK, 14) +
    times(5, 3, (column, row) =>
      dot(132 + column * 24, 98 + row * 28, 6, column === 2 && row === 1 ? PINK : GREY),
    ),
  10118: () => heading + icons(5, 2, 68),
}

export function drawBlock(type: string): string | undefined {
  const sketch = sketches[type]
  return sketch && svg(360, 220, `<rect width="360" height="220" fill="#f6f6f8"/>${sketch()}`)
}
