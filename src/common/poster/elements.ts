/* What a poster consists of. All sizes and places are in the poster's own units. */

export interface Poster {
  width: number
  height: number
  /** Pixels per unit of the exported picture. */
  scale?: number
  /** In drawing order. */
  elements: PosterElement[]
}

export interface Box {
  x: number
  y: number
  width: number
  height: number
}

/** May depend on the element drawn just before, and on how wide a text is. */
export type Length = number | ((before: Box, widthOf: (text: TextStyle) => number) => number)

/** A colour, or a gradient from one point to another. */
export type Fill = string | { from: [x: number, y: number]; to: [x: number, y: number]; colors: string[] }

interface Placed {
  x: Length | 'center'
  y: Length
  /** 0 to 1. */
  opacity?: number
}

export interface Rectangle extends Placed {
  type: 'rectangle'
  width: Length
  height: Length
  /** One for all corners, or from the top left one clockwise. */
  radius?: number | number[]
  fill?: Fill
  border?: { color: string; width?: number }
  shadow?: { color: string; blur: number; y?: number }
}

export interface Picture extends Placed {
  type: 'picture'
  /** An address; a picture of another host needs its leave (CORS). */
  source: string
  width: Length
  height: Length
  /** `cut`: fills the box without distortion; `stretch`: as the box is. */
  fit?: 'cut' | 'stretch'
  /** Half the side and more makes a round picture. */
  radius?: number | number[]
  /** Left out when it can't be loaded; without this, there is no poster then. */
  optional?: boolean
}

export interface TextStyle {
  text: string
  /** Longer texts are broken. Without a width, `x` is the point that the text is aligned at. */
  width?: number
  align?: 'left' | 'center' | 'right'
  size: number
  /** A single line is drawn smaller, down to this size, before anything of it is cut off. */
  leastSize?: number
  weight?: number
  color?: Fill
  /** How many at most; the last one ends in "..." when there is more text. */
  lines?: number
  lineHeight?: number
  /** Where the first line begins, for something that stands before it. */
  indent?: number
  strike?: boolean
}

/** The first line stands on `y + size`. */
export interface Text extends Placed, TextStyle {
  type: 'text'
}

/** Texts under each other, in the middle of the height. */
export interface Column extends Placed {
  type: 'column'
  width: number
  height: number
  gap: number
  texts: TextStyle[]
}

export interface Line extends Omit<Placed, 'x' | 'y'> {
  type: 'line'
  points: [x: number, y: number][]
  color?: string
  width?: number
  /** Fills what the line encloses. */
  fill?: Fill
}

export interface QrCode extends Placed {
  type: 'qrCode'
  content: string
  size: number
  color?: string
  /** How much of it may be damaged or covered: about 7, 15, 25 or 30 %. */
  correction?: 'L' | 'M' | 'Q' | 'H'
}

export type PosterElement = Rectangle | Picture | Text | Column | Line | QrCode
