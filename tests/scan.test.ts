/*
 * Feeds codes to the app's scanner without a camera. photograph draws a code with zxing and hands
 * it over through the album, as a picture file. One test reads a parcel number in two formats; the
 * other lets a seller change and delete a code while a customer scans it, with two pages open side
 * by side.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright-core'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { examples } from '../sample-server'
import { test } from './browser'
import { hands, SELLER } from './hands'

const wasm = new URL(import.meta.resolve('zxing-wasm/writer/zxing_writer.wasm'))
const ROUTE = 'packageManager1/order-manage/order-processing/deliver-goods'

/** Once a page has opened the camera: gives it a picture that holds a text. */
async function photograph(page: Page, text: string, format: 'Code128' | 'QRCode' = 'QRCode') {
  // The writer gets its wasm from the disk, so it needs no download.
  const wasmBinary = (await readFile(wasm)).buffer as ArrayBuffer
  await prepareZXingModule({ overrides: { wasmBinary }, fireImmediately: true })
  const { image } = await writeBarcode(text, { format, scale: 4, addQuietZones: true })
  await page.getByRole('button', { name: '使用相机' }).click()
  // The wait starts before the click, so the chooser's event can't slip by.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '相册' }).click()
  const buffer = Buffer.from(await image!.arrayBuffer())
  await (await chooser).setFiles({ name: 'photo.png', mimeType: 'image/png', buffer })
}

test.concurrent.for(['Code128', 'QRCode'] as const)(
  "a parcel's number is read from a %s",
  async (format, { openApp, expect }) => {
    const { page } = await openApp(`/${ROUTE}`, { ...SELLER, query: examples[ROUTE] })
    await hands(page).agree() // what she will get for it
    await page.getByRole('button', { name: '扫码' }).click()
    await photograph(page, 'SF1234567890123', format)
    await expect.poll(() => page.getByLabel('物流单号').inputValue()).toBe('SF1234567890123')
  },
)

test.concurrent('a code does what was saved last, until it is deleted', async ({ openApp }) => {
  const seller = await openApp('/packageManager1/qrcode/qrcode2', SELLER)
  const hers = hands(seller.page)
  // Matches the whole text, so a longer name that contains it is left alone.
  const choose = (name: string) => hers.shown.getByText(name, { exact: true }).click()
  await hers.tap('新增')
  await hers.shown.getByLabel('备注', { exact: true }).fill('书签')
  await choose('山外小集')
  await choose('打开链接(短链)')
  await hers.shown.getByLabel('输入链接').fill('https://old.example/')
  await hers.tap('保存')
  const code = hers.card('书签')
  await code.getByText('https://old.example/').waitFor()
  const address = await code.getByText('/api/q/').innerText()

  await code.locator('header').click()
  await seller.page.waitForURL('**/qrcode-detail**')
  await choose('山外小集')
  await choose('高级功能')
  await hers.shown.getByText('请添加').click()
  // Both steps have the same kind and label, so last() is what aims at the step just added.
  for (const [step, label, text] of [
    ['显示文字', '页面标题(选填)', '今天喝什么'],
    ['显示文字', '页面标题(选填)', '请稍等'],
  ] as const) {
    await hers.tap('添加动作')
    await choose(step)
    await hers.tap('确定')
    await hers.shown.getByLabel(label).last().fill(text)
  }
  await hers.tap('确认')
  await hers.tap('保存')
  await hers.agree()
  await seller.page.getByText('操作成功').waitFor()

  const { page } = await openApp('/shopPages/home/first')
  const shown = page.frameLocator('iframe')
  await page.getByRole('button', { name: '扫一扫' }).click()
  await hands(page).agree() // may it use the camera?
  await photograph(page, address)
  // The link that was saved first no longer counts: the customer sees the two texts, in the order
  // they were added.
  await shown.getByText('今天喝什么').waitFor()
  await shown.getByText('继续').click()
  await shown.getByText('请稍等').waitFor()

  await hers.tap('删除')
  await hers.agree()
  // This button belongs to the list where the test began, so reaching it shows that the deletion
  // has led back there before the customer reloads.
  await hers.tap('新增')
  await page.reload()
  await shown.getByText('二维码已失效').waitFor()
})
