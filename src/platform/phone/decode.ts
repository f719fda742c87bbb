/*
 * Reads a code with the browser's own detector if that knows all wanted formats, and otherwise
 * with a WebAssembly reader loaded on first need. Both are kept as promises across calls, so the
 * search and the download happen once, and calls that overlap share them.
 */
import readerFile from 'zxing-wasm/reader/zxing_reader.wasm?url'
import { fetched } from './fetched'

type Picture = HTMLVideoElement | ImageBitmap

interface Detector {
  detect: (picture: Picture) => Promise<{ rawValue: string }[]>
}

interface DetectorClass {
  new (): Detector
  getSupportedFormats: () => Promise<string[]>
}

const WANTED = ['qr_code', 'code_128', 'code_39', 'ean_13']

async function findDetector(): Promise<Detector | undefined> {
  const Detector = (window as { BarcodeDetector?: DetectorClass }).BarcodeDetector
  // No such class, or one whose query fails, counts as knowing no formats.
  const formats = (await Detector?.getSupportedFormats().catch(() => undefined)) ?? []
  return Detector && WANTED.every((format) => formats.includes(format)) ? new Detector() : undefined
}

let detector: Promise<Detector | undefined> | undefined
const canvas = document.createElement('canvas')

/** Larger pictures only take longer. */
const LONGEST_SIDE = 1600

function pixels(picture: Picture): ImageData {
  const [width, height] =
    picture instanceof HTMLVideoElement
      ? [picture.videoWidth, picture.videoHeight]
      : [picture.width, picture.height]
  // Shrinks but never enlarges: 4000 × 3000 gives 0.4 and so 1600 × 1200, while 800 × 600 keeps
  // its size.
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  // A video without a frame yet measures 0 × 0, and `getImageData` throws on an empty area.
  canvas.width = Math.max(1, width * scale)
  canvas.height = Math.max(1, height * scale)
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return context.getImageData(0, 0, canvas.width, canvas.height)
}

async function loadReader() {
  const { prepareZXingModule, readBarcodes } = await import('zxing-wasm/reader')
  await prepareZXingModule({ overrides: { locateFile: () => readerFile }, fireImmediately: true })
  return readBarcodes
}

let reader: ReturnType<typeof loadReader> | undefined

/** What the QR or bar code in a picture says. */
export async function readCode(picture: Picture): Promise<string | undefined> {
  detector ??= findDetector()
  try {
    const found = await (await detector)?.detect(picture)
    // An empty list is an answer too: no code in the picture, so the reader isn't tried. Only a
    // missing detector leaves `found` undefined.
    if (found) return found[0]?.rawValue
  } catch {
    detector = Promise.resolve(undefined) // there, but without the system's service behind it
  }
  reader ??= loadReader()
  const read = await fetched(reader).catch((failure) => {
    // A failed load is forgotten, or every later call would get the same rejection.
    reader = undefined
    throw failure
  })
  const [code] = await read(pixels(picture), { maxNumberOfSymbols: 1 })
  return code?.text
}
