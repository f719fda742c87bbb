/*
 * Turns the configured colours, size and style text of an icon into a style object for Vue. The
 * style text is spread in last, after the separate fields, and only the listed properties of it
 * get through.
 */
import type { CSSProperties } from 'vue'
import type { IconText } from './target'

const RANDOM = [
  ...[
    '#1abc9c',
    '#2ecc71',
    '#3498db',
    '#9b59b6',
    '#34495e',
    '#16a085',
    '#27ae60',
    '#2980b9',
    '#8e44ad',
    '#2c3e50',
  ],
  ...[
    '#f1c40f',
    '#e67e22',
    '#e74c3c',
    '#eca0f1',
    '#95a5a6',
    '#f39c12',
    '#d35400',
    '#c0392b',
    '#bdc3c7',
    '#7f8c8d',
  ],
]

/** What a configured style may change: text and colours, nothing that moves, covers or loads anything. */
const HARMLESS =
  /^(color|background-color|font-(size|weight|style|family)|text-(align|decoration|shadow)|line-height|letter-spacing|border-radius|opacity)$/

/**
 * "color: red; top: 0" gives { color: 'red' }. The empty piece after a last ";" has no listed name
 * and drops out.
 */
function harmlessStyle(text = ''): CSSProperties {
  const pairs = text.split(';').map((rule) => rule.split(':').map((part) => part.trim()))
  return Object.fromEntries(
    pairs.filter(([name, value]) => HARMLESS.test(name!) && value && !/url\(/i.test(value)),
  )
}

/** An icon that is a text on a colour. */
export function iconTextStyle({ backColor, textColor, textSize, style }: IconText): CSSProperties {
  // A bare number becomes pixels, "12" to "12px"; a size with a unit, such as "2em", stays as it
  // is.
  return {
    backgroundColor:
      backColor === 'random' ? RANDOM[Math.floor(Math.random() * RANDOM.length)] : backColor || undefined,
    color: textColor || '#000',
    fontSize: textSize ? (Number(textSize) ? `${textSize}px` : String(textSize)) : undefined,
    ...harmlessStyle(style),
  }
}
