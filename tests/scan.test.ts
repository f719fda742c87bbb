import { readFile } from 'node:fs/promises'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { examples } from '../sample-server'
import { test } from './browser'

const wasm = new URL(import.meta.resolve('zxing-wasm/writer/zxing_writer.wasm'))
const ROUTE = 'packageManager1/order-manage/order-processing/deliver-goods'

test.concurrent.for(['Code128', 'QRCode'] as const)(
  "a parcel's number is read from a %s",
  async (format, { openApp, expect }) => {
    const wasmBinary = (await readFile(wasm)).buffer as ArrayBuffer
    await prepareZXingModule({ overrides: { wasmBinary }, fireImmediately: true })
    const { image } = await writeBarcode('SF1234567890123', { format, scale: 4, addQuietZones: true })

    const { page } = await openApp(`/${ROUTE}`, { query: examples[ROUTE] })
    await page.getByRole('dialog').getByRole('button', { name: '确定' }).click() // what she will get for it
    await page.getByRole('button', { name: '扫码' }).click()
    await page.getByRole('button', { name: '使用相机' }).click()
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '相册' }).click()
    const buffer = Buffer.from(await image!.arrayBuffer())
    await (await chooser).setFiles({ name: 'label.png', mimeType: 'image/png', buffer })
    await expect.poll(() => page.getByLabel('物流单号').inputValue()).toBe('SF1234567890123')
  },
)
