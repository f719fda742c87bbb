import { later } from './later'

type Picture = HTMLVideoElement | ImageBitmap

interface Detector {
  detect: (picture: Picture) => Promise<{ rawValue: string }[]>
}

interface DetectorClass {
  new (): Detector
  getSupportedFormats: () => Promise<string[]>
}

async function findDetector(): Promise<Detector | undefined> {
  const Detector = (window as { BarcodeDetector?: DetectorClass }).BarcodeDetector
  const formats = (await Detector?.getSupportedFormats().catch(() => undefined)) ?? []
  return Detector && formats.includes('qr_code') ? new Detector() : undefined
}

let detector: Promise<Detector | undefined> | undefined
const canvas = document.createElement('canvas')

function pixels(picture: Picture, longestSide: number): ImageData {
  const [width, height] =
    picture instanceof HTMLVideoElement
      ? [picture.videoWidth, picture.videoHeight]
      : [picture.width, picture.height]
  const scale = Math.min(1, longestSide / Math.max(width, height))
  canvas.width = Math.max(1, width * scale)
  canvas.height = Math.max(1, height * scale)
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return context.getImageData(0, 0, canvas.width, canvas.height)
}

/** A small code in a large picture needs its pixels, a large one is found more surely without them. */
const SIDES = { video: [800], picture: [1600, 800, 400] }

/** What the code in a picture says. The browser's own reader also knows bar codes. */
export async function readCode(picture: Picture): Promise<string | undefined> {
  detector ??= findDetector()
  try {
    const found = await (await detector)?.detect(picture)
    if (found) return found[0]?.rawValue
  } catch {
    detector = Promise.resolve(undefined) // there, but without the system's service behind it
  }
  const { default: jsQR } = await later(import('jsqr'))
  for (const side of picture instanceof HTMLVideoElement ? SIDES.video : SIDES.picture) {
    const { data, width, height } = pixels(picture, side)
    const text = jsQR(data, width, height)?.data
    if (text) return text
  }
  return undefined
}
