/*
 * Follows one request for money between two phones, the customer's and that of the distributor,
 * who also handles the shop's side. Each step unlocks the next: distribution, acceptance, fee,
 * papers, approval, payout. The title finds the request in every list, and the customer's phone is
 * reloaded whenever the other side has moved it on.
 */
import { test } from './browser'
import { hands } from './hands'

const me = '/shopPages/home/fifth'
const CUSTOMER = { token: 'sample-13800000000' }
const SELLER = { token: 'sample-13900000000' }
const mayUseCamera = { permissionsList: JSON.stringify({ camera: { upload: { getFlag: true } } }) }

test('a customer asks for money, a distributor finds a shop for it, and the papers pass', async ({
  openApp,
  expect,
}) => {
  const title = '汝窑天青釉洗'
  const { page: phone } = await openApp(me, { ...CUSTOMER, stored: mayUseCamera })
  const hers = hands(phone)
  // A locator is looked up anew at each use, so this one still works after the reloads.
  const demand = hers.card(title)
  await hers.shown.getByRole('tab', { name: '周转' }).click()
  await hers.tap('发布典当')
  await hers.shown.getByLabel('标题').fill(title)
  await hers.shown.getByLabel('内容').fill('有证书')
  await hers.row('期望金额').locator('input').fill('50000')
  await hers.shown.getByLabel('联系电话').fill('13800000000')
  await hers.tap('发布')
  await demand.getByText('未接单').waitFor()

  const { page } = await openApp(me, SELLER)
  const { shown, tap, row, card } = hands(page)
  const confirm = () => page.getByRole('button', { name: '确定' }).last().click()
  const open = async (name: string) => {
    await shown.getByText('服务', { exact: true }).first().click()
    await tap(name)
  }
  await open('分发需求')
  await card(title).getByText('分发', { exact: true }).click()
  await row('金额').locator('input').fill('45000')
  await tap('确认，下一步')
  const shop = shown.getByRole('checkbox', { name: '山外小集·茶室' })
  await shop.waitFor()
  // The choice of a shop must survive a reload, and going back must still show the 45000 typed
  // before; only then does the test go forward again.
  await page.reload()
  await shop.waitFor()
  await page.goBack()
  await shown.getByText('确认，下一步').waitFor()
  expect(await row('金额').locator('input').inputValue()).toBe('45000')
  await tap('确认，下一步')
  await shop.click()
  await tap('确认分发，生成任务单')
  await card(title).getByText('已分发').waitFor()
  await page.goBack()

  await open('任务单')
  await card(title).getByText('接单', { exact: true }).click()
  await card(title).getByText('进件设置').click()
  await tap('房产证')
  await tap('保存并开放客户进件')
  await card(title).getByText('待进件').waitFor()

  await phone.reload()
  await demand.getByText('支持服务费').click()
  await hers.tap('去支付')
  // Paying makes the fee disappear from the card; the form for the papers is opened after that.
  await demand.getByText('支持服务费').waitFor({ state: 'detached' })
  await demand.getByText('填写进件单').click()
  await hers.shown.getByLabel('姓名').fill('林小满')
  await hers.shown.getByLabel('手机号码').fill('13800000000')
  // 借款人身份证 comes twice because its row takes two pictures; the number is the place of the picture
  // within its row.
  for (const [papers, index] of [
    ['车辆证件', 0],
    ['借款人身份证', 0],
    ['借款人身份证', 1],
  ] as const) {
    const chooser = phone.waitForEvent('filechooser')
    await hers
      .row(papers)
      .getByRole('button', { name: /^(添加|上传)/ })
      .last()
      .click()
    await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: Buffer.from(papers) })
    // Waits for this very picture: with index 1 the one already there doesn't count, so the next
    // upload or the submission can't come too early.
    await hers.row(papers).getByLabel('查看图片').nth(index).waitFor()
  }
  await hers.tap('提交审核')
  await demand.getByText('已进件').waitFor()

  await page.goBack()
  await open('进件审核')
  await card(title).getByText('审核', { exact: true }).click()
  await confirm()
  await card(title).getByText('审核已过').waitFor()
  await page.goBack()
  await open('任务单')
  await card(title).getByText('修改放款状态').click()
  await tap('已放款')
  await confirm()
  await card(title).getByText('已放款').waitFor()

  await phone.reload()
  await demand.getByText('已放款').waitFor()
})
