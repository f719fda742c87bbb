import type { Box } from './elements'

export interface LineRules {
  width: number
  lines?: number
  indent?: number
}

export type Measure = (text: string) => number

const graphemes = new Intl.Segmenter('zh', { granularity: 'grapheme' })
const lettersOf = (text: string): string[] => [...graphemes.segment(text)].map(({ segment }) => segment)

const OF_A_WORD = /^[\w.,%'’-]$/
const NEVER_FIRST = /^[，。、；：！？）》】」”’…]$/

/** What stays together: a word of Latin letters or a number, a sign with the mark that follows it. */
function piecesOf(text: string): string[] {
  const pieces: string[] = []
  let last = ''
  for (const letter of lettersOf(text)) {
    const joins = NEVER_FIRST.test(letter) || (OF_A_WORD.test(letter) && OF_A_WORD.test(last))
    if (pieces.length && last !== '\n' && joins) pieces[pieces.length - 1] += letter
    else pieces.push(letter)
    last = letter
  }
  return pieces
}

function shorten(text: string, room: number, measure: Measure): string {
  const letters = lettersOf(text)
  while (letters.length && measure(`${letters.join('').trimEnd()}...`) > room) letters.pop()
  return `${letters.join('').trimEnd()}...`
}

/** The lines of a text in a given width. What is more than they may hold ends in "...". */
export function breakLines(
  text: string,
  { width, lines = Infinity, indent = 0 }: LineRules,
  measure: Measure,
): string[] {
  const rows = ['']
  const roomOf = (index: number) => width - (index ? 0 : indent)
  const pieces = piecesOf(text).flatMap((piece) => (measure(piece) > width ? lettersOf(piece) : piece))
  for (const piece of pieces) {
    const last = rows.length - 1
    const row = rows[last]!
    if (piece === '\n') rows.push('')
    else if (measure(row + piece) <= roomOf(last) || (!row && (last || !indent))) rows[last] += piece
    else rows.push(piece.trimStart())
  }
  if (rows.length <= lines) return rows
  const kept = rows.slice(0, lines)
  kept[lines - 1] = shorten(kept[lines - 1]!, roomOf(lines - 1), measure)
  return kept
}

/** Where a whole picture lies if its middle is to fill the box without distortion. */
export function cutToFit(picture: { width: number; height: number }, box: Box): Box {
  const scale = Math.max(box.width / picture.width, box.height / picture.height)
  const width = picture.width * scale
  const height = picture.height * scale
  return { x: box.x + (box.width - width) / 2, y: box.y + (box.height - height) / 2, width, height }
}
