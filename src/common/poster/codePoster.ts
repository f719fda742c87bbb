import type { Poster } from './elements'

/** A QR code as a picture of its own, with the white edge that scanners need. */
export const codePoster = (content: string, size = 1000): Poster => ({
  width: size,
  height: size,
  elements: [
    { type: 'rectangle', x: 0, y: 0, width: size, height: size, fill: '#fff' },
    { type: 'qrCode', x: size / 10, y: size / 10, size: size * 0.8, content },
  ],
})
