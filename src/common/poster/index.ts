import type { QRCode } from 'qrcode'
import type {
  Box,
  Column,
  Fill,
  Length,
  Line,
  Picture,
  Poster,
  PosterElement,
  QrCode,
  Rectangle,
  Text,
  TextStyle,
} from './elements'
import { breakLines, cutToFit } from './layout'
import { loadPicture } from './pictures'

export type * from './elements'

/** What an element needs and can't draw by itself. Nothing for a picture that isn't there and needn't be. */
type Material = HTMLImageElement | QRCode | undefined

async function materialOf(element: PosterElement): Promise<Material> {
  if (element.type === 'picture') {
    const picture = loadPicture(element.source)
    return element.optional ? picture.catch(() => undefined) : picture
  }
  if (element.type === 'qrCode') {
    const { create } = await import('qrcode')
    return create(element.content, { errorCorrectionLevel: element.correction ?? 'M' })
  }
  return undefined
}

class Painter {
  private readonly font = getComputedStyle(document.body).fontFamily
  private before: Box = { x: 0, y: 0, width: 0, height: 0 }

  constructor(
    private readonly pen: CanvasRenderingContext2D,
    private readonly poster: Poster,
    private readonly scale: number,
  ) {}

  paint(element: PosterElement, material: Material): void {
    this.pen.save()
    this.pen.globalAlpha = element.opacity ?? 1
    this.before = this.draw(element, material)
    this.pen.restore()
  }

  private draw(element: PosterElement, material: Material): Box {
    switch (element.type) {
      case 'rectangle':
        return this.drawRectangle(element)
      case 'picture':
        return this.drawPicture(element, material as HTMLImageElement | undefined)
      case 'text':
        return this.drawText(element)
      case 'column':
        return this.drawColumn(element)
      case 'line':
        return this.drawLine(element)
      case 'qrCode':
        return this.drawQrCode(element, material as QRCode)
    }
  }

  private length(length: Length): number {
    return typeof length === 'number' ? length : length(this.before, (text) => this.lay(text).width)
  }

  private box(element: { x: Length | 'center'; y: Length; width: Length; height: Length }): Box {
    const width = this.length(element.width)
    const x = element.x === 'center' ? (this.poster.width - width) / 2 : this.length(element.x)
    return { x, y: this.length(element.y), width, height: this.length(element.height) }
  }

  private paintOf(fill: Fill): string | CanvasGradient {
    if (typeof fill === 'string') return fill
    const gradient = this.pen.createLinearGradient(...fill.from, ...fill.to)
    const last = fill.colors.length - 1
    fill.colors.forEach((color, index) => gradient.addColorStop(index / last, color))
    return gradient
  }

  private outline({ x, y, width, height }: Box, radius: number | number[] = 0): void {
    const { pen } = this
    const [right, bottom] = [x + width, y + height]
    const radii = typeof radius === 'number' ? [radius, radius, radius, radius] : radius
    const [first, second, third, fourth] = radii.map((one) => Math.min(one, width / 2, height / 2))
    pen.beginPath()
    pen.moveTo(x + width / 2, y)
    pen.arcTo(right, y, right, bottom, second!)
    pen.arcTo(right, bottom, x, bottom, third!)
    pen.arcTo(x, bottom, x, y, fourth!)
    pen.arcTo(x, y, right, y, first!)
    pen.closePath()
  }

  private drawRectangle(element: Rectangle): Box {
    const { pen } = this
    const { radius, fill, border, shadow } = element
    const box = this.box(element)
    this.outline(box, radius)
    if (shadow) {
      // Shadows know nothing of the scale.
      pen.shadowColor = shadow.color
      pen.shadowBlur = shadow.blur * this.scale
      pen.shadowOffsetY = (shadow.y ?? 0) * this.scale
    }
    if (fill) {
      pen.fillStyle = this.paintOf(fill)
      pen.fill()
    }
    pen.shadowColor = 'transparent'
    if (border) {
      pen.strokeStyle = border.color
      pen.lineWidth = border.width ?? 1
      pen.stroke()
    }
    return box
  }

  private drawPicture(element: Picture, picture?: HTMLImageElement): Box {
    const box = this.box(element)
    if (!picture) return box
    const { naturalWidth, naturalHeight } = picture
    const whole =
      element.fit === 'stretch' ? box : cutToFit({ width: naturalWidth, height: naturalHeight }, box)
    this.outline(box, element.radius)
    this.pen.clip()
    this.pen.drawImage(picture, whole.x, whole.y, whole.width, whole.height)
    return box
  }

  /** Breaks a text into rows, and leaves its font set. */
  private lay({ text, weight = 400, width, lines, indent = 0, ...style }: TextStyle) {
    const measure = (row: string) => this.pen.measureText(row).width
    const useSize = (size: number) => void (this.pen.font = `${weight} ${size}px ${this.font}`)
    let { size } = style
    useSize(size)
    if (style.leastSize && width && measure(text) > width) {
      size = Math.max(style.leastSize, (size * width) / measure(text))
      useSize(size)
    }
    const { lineHeight = size * 1.4 } = style
    const rows = width ? breakLines(text, { width, lines, indent }, measure) : [text]
    const widths = rows.map((row, index) => measure(row) + (index ? 0 : indent))
    const height = (rows.length - 1) * lineHeight + size * 1.24
    return { rows, widths, width: Math.max(...widths), height, size, lineHeight, indent }
  }

  private drawRows(style: TextStyle, x: number, y: number): Box {
    const { pen } = this
    const { rows, widths, width, height, size, lineHeight, indent } = this.lay(style)
    const share = { left: 0, center: 0.5, right: 1 }[style.align ?? 'left']
    const room = style.width ?? 0
    pen.fillStyle = this.paintOf(style.color ?? '#222')
    rows.forEach((row, index) => {
      const left = x + (room - widths[index]!) * share
      const line = y + size + index * lineHeight
      pen.fillText(row, left + (index ? 0 : indent), line)
      if (style.strike) pen.fillRect(left - 2, line - size * 0.36, widths[index]! + 4, size / 14)
    })
    return { x: x + (room - width) * share, y, width, height }
  }

  private drawText(text: Text): Box {
    const x = text.x === 'center' ? (this.poster.width - this.lay(text).width) / 2 : this.length(text.x)
    return this.drawRows(text.x === 'center' ? { ...text, align: 'left' } : text, x, this.length(text.y))
  }

  private drawColumn(column: Column): Box {
    const box = this.box(column)
    const texts = column.texts.map((text) => ({ width: box.width, ...text }))
    const heights = texts.map((text) => this.lay(text).height)
    const total = heights.reduce((sum, height) => sum + height + column.gap, -column.gap)
    let y = box.y + (box.height - total) / 2
    texts.forEach((text, index) => {
      this.drawRows(text, box.x, y)
      y += heights[index]! + column.gap
    })
    return box
  }

  private drawLine({ points, color, width = 1, fill }: Line): Box {
    const { pen } = this
    pen.beginPath()
    for (const point of points) pen.lineTo(...point)
    if (color) {
      pen.strokeStyle = color
      pen.lineWidth = width
      pen.stroke()
    }
    if (fill) {
      pen.fillStyle = this.paintOf(fill)
      pen.fill()
    }
    const xs = points.map(([x]) => x)
    const ys = points.map(([, y]) => y)
    const [x, y] = [Math.min(...xs), Math.min(...ys)]
    return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y }
  }

  private drawQrCode(element: QrCode, { modules }: QRCode): Box {
    const box = this.box({ ...element, width: element.size, height: element.size })
    const cell = element.size / modules.size
    // Cells end between pixels otherwise, and show seams.
    const edge = (start: number, index: number) =>
      Math.round((start + index * cell) * this.scale) / this.scale
    this.pen.fillStyle = element.color ?? '#000'
    for (let row = 0; row < modules.size; row++)
      for (let column = 0; column < modules.size; column++) {
        if (!modules.get(row, column)) continue
        const [x, y] = [edge(box.x, column), edge(box.y, row)]
        this.pen.fillRect(x, y, edge(box.x, column + 1) - x, edge(box.y, row + 1) - y)
      }
    return box
  }
}

async function draw(poster: Poster): Promise<Blob> {
  const { width, height, scale = 2, elements } = poster
  const materials = await Promise.all(elements.map(materialOf))
  const canvas = Object.assign(document.createElement('canvas'), {
    width: Math.round(width * scale),
    height: Math.round(height * scale),
  })
  const pen = canvas.getContext('2d')!
  pen.scale(scale, scale)
  const painter = new Painter(pen, poster, scale)
  elements.forEach((element, index) => painter.paint(element, materials[index]))
  // `toBlob` waits until the browser has nothing else to do, which can take it seconds.
  const file = await fetch(canvas.toDataURL('image/png')).then((answer) => answer.blob())
  if (!file.size) throw new Error('poster:fail too large')
  return file
}

let turn: Promise<unknown> = Promise.resolve()

/**
 * Draws a poster and gives it as a PNG picture. One after another: a phone hasn't the memory for many at once. A
 * picture that can't be loaded rejects.
 */
export function drawPoster(poster: Poster): Promise<Blob> {
  const drawn = turn.then(() => draw(poster))
  turn = drawn.catch(() => {})
  return drawn
}
