/*
 * Walks one work order through its whole life in three openings of the same route. The resident
 * files it, the manager assigns it, and the worker carries out both the repair and the acceptance.
 * Each finds the order by its title, 楼道灯不亮, so the steps must run in this order and the three must
 * see the same stored data. At the end the resident's first page is reloaded to read the outcome.
 */
import { test } from './browser'
import { hands, SELLER } from './hands'

const route = '/packageCustomer3/building/matter-category/list'
const side = (viewType: number) => ({ query: { param: JSON.stringify({ title: '事项', viewType }) } })
const file = (name: string) => ({ name, mimeType: 'image/png', buffer: Buffer.from(name) })
const mayUseCamera = { permissionsList: JSON.stringify({ camera: { upload: { getFlag: true } } }) }

test('a resident reports a broken lamp, and sees it repaired, rejected, repaired again and accepted', async ({
  openApp,
  expect,
}) => {
  const resident = await openApp(route, { ...side(1), stored: mayUseCamera })
  const { shown, tap, row, card } = hands(resident.page)
  const type = (name: string, text: string) => shown.getByLabel(name, { exact: true }).fill(text)
  const pick = async (button: string, ...names: string[]) => {
    // Listening starts before the tap, as the event could otherwise pass unheard. Awaiting it here
    // would hang, because only the tap opens the chooser.
    const chooser = resident.page.waitForEvent('filechooser')
    await tap(button)
    await (await chooser).setFiles(names.map(file))
  }
  await tap('立即发起')
  await row('事项分类').click()
  await shown.getByText('设施报修', { exact: true }).click()
  await type('事项简述', '楼道灯不亮')
  await type('报修位置', '5 幢 3 楼')
  await pick('添加图片', 'lamp.png', 'stairs.png')
  await pick('上传文件', 'note.png')
  await shown.getByLabel('查看图片2').waitFor()
  await shown.getByText('note.png').waitFor()
  await tap('确定')
  await card('楼道灯不亮').waitFor()

  const manager = await openApp(route, { ...SELLER, ...side(0) })
  const hers = hands(manager.page)
  await hers.card('楼道灯不亮').getByText('分配').click()
  for (const who of ['实施方', '验收方']) {
    await hers.row(who).click()
    if (who === '实施方') await hers.shown.getByText('云栖物业', { exact: true }).click()
    await hers.shown.getByRole('radio', { name: '周牧之' }).click()
    await hers.tap('确认')
  }
  await hers.tap('确定')
  // The worker starts only once this label has left the manager's card.
  await hers.card('楼道灯不亮').getByText('待验收').waitFor({ state: 'detached' })

  const worker = await openApp(route, { ...SELLER, ...side(1) })
  const theirs = hands(worker.page)
  const order = theirs.card('楼道灯不亮')
  await order.getByText('实施接单').click()
  await theirs.tap('确定')
  await order.getByText('实施中').waitFor()
  // Without the exact match, 实施 would also match the label 实施中.
  await order.getByText('实施', { exact: true }).click()
  await theirs.shown.getByLabel('实施备注').waitFor()
  // No result is chosen yet, so the form can't be sent.
  expect(await theirs.shown.getByRole('button', { name: '确定' }).isDisabled()).toBe(true)
  await theirs.tap('实施成功')
  await theirs.shown.getByLabel('实施备注').fill('灯泡已更换')
  await theirs.tap('确定')
  await order.getByText('验收接单').click()
  await theirs.tap('确定')
  const decide = async (task: string, result: string) => {
    await order.getByText(task, { exact: true }).click()
    await theirs.tap(result)
    await theirs.tap('确定')
  }
  await decide('验收', '验收未过')
  await order.getByText('实施中').waitFor()
  // No remark is typed this time, so the one the resident reads below dates from the first repair.
  await decide('实施', '实施成功')
  await decide('验收', '验收通过')
  await order.getByText('验收通过').waitFor()

  await resident.page.reload()
  await card('楼道灯不亮').click()
  await row('实施备注').getByText('灯泡已更换').waitFor()
  await row('验收状态').getByText('验收通过').waitFor()
  // Two, for lamp.png and stairs.png; note.png went in through the other button.
  expect(
    await row('现场情况')
      .getByLabel(/查看图片/)
      .count(),
  ).toBe(2)
})
