/*
 * Follows shops, categories and blocks from the seller's forms to where they are shown. The tests
 * fill in forms through the helpers of hands(page), save, and then open the place again to read
 * the result. Two of them use a second page for another user: an applicant and the seller, or the
 * seller and a customer. A change must be saved before the other page looks, so the order of the
 * waits matters.
 */
import { test } from './browser'
import { hands, SELLER } from './hands'

test.concurrent(
  'a seller settles what their shop promises, and looks at it as customers do',
  async ({ openApp, expect }) => {
    const { page } = await openApp('/packageManager1/shop/index', SELLER)
    const { shown, tap, card, row } = hands(page)
    const sheet = shown.locator('.van-popup:visible')
    const confirm = () => sheet.getByText('确认', { exact: true }).click()

    await card('山外小集·茶室').click()
    await tap('编辑')
    await shown.getByLabel('店铺名称').fill('山外小集·夜茶')
    await row('结算模式').click()
    await sheet.getByRole('button', { name: '需要结算' }).click()
    const ratio = sheet.locator('.znb-row', { hasText: '货品服务费率' }).getByRole('textbox')
    // 5 lies outside 0 to 1, so the sheet stays open with a message; 0.05 is accepted and closes
    // it.
    await ratio.fill('5')
    await confirm()
    await page.getByText('货品服务费率范围 0 - 1').waitFor()
    await ratio.fill('0.05')
    await confirm()
    await sheet.waitFor({ state: 'hidden' })
    await row('权益保证').click()
    await sheet.getByRole('checkbox', { name: '七天退换' }).click()
    await confirm()
    await tap('保存')
    await shown.getByRole('heading', { name: '山外小集·夜茶' }).waitFor()

    await tap('编辑')
    await row('权益保证').getByText('七天退换').waitFor()
    await row('结算模式').click()
    expect(await ratio.inputValue()).toBe('0.05')
    // The first step back closes the sheet, the second leaves the form.
    await page.goBack()
    await sheet.waitFor({ state: 'hidden' })
    await page.goBack()
    await tap('预览')
    await sheet.getByText('网页网站').click()
    await confirm()
    await sheet.getByText('浏览器打开').waitFor()
  },
)

test.concurrent(
  'who applies for a shop brings papers, which stay off the phone, and has a console once they are seen',
  async ({ openApp, expect }) => {
    const { page, open } = await openApp('/packageManager1/shop/shop-window', {
      token: 'sample-13800000000',
    })
    const { shown, tap, row, card } = hands(page)
    const type = (name: string, text: string) => shown.getByLabel(name, { exact: true }).last().fill(text)
    // Takes the last button that still offers to add a picture, then a folder and a picture in it,
    // and returns once the field shows a picture that can be replaced.
    const pick = async (field: ReturnType<typeof row>, picture: string, folder = '我的证件') => {
      await field
        .getByRole('button', { name: /^(添加|上传)/ })
        .last()
        .click()
      for (const name of [folder, picture]) await tap(name)
      await field.getByLabel('更换图片1').first().waitFor()
    }
    // Gathers places where the page could leave traces on the phone: address, history state and
    // both storages, as one string to search.
    const remembered = () =>
      page.evaluate(() =>
        JSON.stringify([location.href, history.state, { ...localStorage }, { ...sessionStorage }]),
      )

    await shown.getByText('典当行').click()
    await tap('下一步')
    await row('平台店铺基本信息').click()
    await type('店铺名称', '青瓦典当')
    await type('归属地', '杭州')
    await pick(row('店铺图片'), '店铺门头', '我的店铺')
    await tap('保存')
    await row('青瓦典当').waitFor()
    await row('实名认证').click()
    await type('名称', '青瓦典当有限公司')
    await type('统一社会信用代码', '91330100MA27X')
    await type('真实姓名', '林小满')
    await type('身份证号', '11010519491231002X')
    await pick(row('营业执照照片'), '身份证正面')
    // The card has two pictures: last() fills the hind place first, with the back, and then the
    // one that is left, with the front.
    await pick(row('法人身份证照片'), '身份证反面')
    await pick(row('法人身份证照片'), '身份证正面')
    // Looks for the middle of the number typed above and for the picture of the card's back, here
    // while the form is open, and again after saving and after the application.
    expect(await remembered()).not.toMatch(/19491231|id-card-back/)
    await tap('保存')
    await row('青瓦典当有限公司').waitFor()
    expect(await remembered()).not.toMatch(/19491231|id-card-back/)
    await row('门店信息').click()
    await type('门店名称', '青瓦湖滨店')
    await type('门店电话', '0571-87654321')
    await type('门店地址', '湖滨路1号')
    await row('门店图片').getByLabel('添加图片').click()
    // One of at most three pictures is chosen, so the button counts 1/3.
    for (const step of ['我的证件', '身份证正面', '确认（1/3）']) await tap(step)
    await pick(row('门店证件'), '身份证正面')
    await tap('保存')
    await row('青瓦湖滨店').waitFor()
    await tap('提交申请')
    await page.getByText('恭喜您提交成功').waitFor()
    expect(await remembered()).not.toMatch(/19491231|id-card-back/)

    const seller = await openApp('/packageManager1/shop/index', SELLER)
    const her = hands(seller.page)
    await her.card('青瓦典当').click()
    await her.tap('编辑')
    await her.shown.getByText('青瓦典当有限公司').click()
    // The number kept off the applicant's phone has still reached the seller in full.
    expect(await her.shown.getByLabel('身份证号').inputValue()).toBe('11010519491231002X')
    await seller.page.goBack()
    await her.row('店主').getByText('林小满').waitFor()
    await her.tap('保存')
    await her.shown.getByRole('heading', { name: '青瓦典当' }).waitFor()

    await open('/shopPages/home/fifth')
    await shown.getByText('店铺', { exact: true }).click()
    await card('青瓦典当').click()
    await shown.getByText('待结账户').waitFor()
  },
)

test.concurrent('a category of the mall shows its goods until it is deleted', async ({ openApp, expect }) => {
  const { page } = await openApp('/packageManager1/product-category/index', SELLER)
  const { shown, tap, agree } = hands(page)
  const dialog = shown.locator('.van-popup:visible')
  const node = (name: string) => shown.getByRole('listitem').filter({ hasText: name })
  const customer = await openApp('/shopPages/home/second')
  const his = hands(customer.page)
  // Loads the customer's page afresh and waits until it has settled, so that a count of 0 means
  // the name is gone and not that it is yet to come.
  const look = async () => {
    await customer.open('/shopPages/home/second')
    await customer.settled()
  }

  await tap('新增')
  await shown.getByLabel('类目名称').fill('春茶上新')
  await shown.getByLabel('添加', { exact: true }).click()
  await dialog.getByText('请点击选择').click()
  // Two popups are open now, and last() is the picker on top.
  await dialog.last().getByText('茶叶').click()
  await dialog.last().getByText('红茶').click()
  await dialog.last().getByText('确认', { exact: true }).click()
  await dialog.getByText('茶叶/红茶').waitFor()
  await dialog.getByText('确定', { exact: true }).click()
  await tap('保存')
  await node('春茶上新').waitFor()
  await look()
  await his.shown.getByText('春茶上新').click()
  await his.shown.getByText('九曲红梅').first().waitFor()

  await node('春茶上新').getByRole('button', { name: '编辑' }).click()
  await shown.getByLabel('类目名称').fill('早春红茶')
  await tap('保存')
  await node('早春红茶').waitFor()
  await look()
  await his.shown.getByText('早春红茶').waitFor()

  await node('早春红茶').getByRole('button', { name: '删除' }).click()
  await agree()
  await node('早春红茶').waitFor({ state: 'detached' })
  await look()
  expect(await his.shown.getByText('早春红茶').count()).toBe(0)
})

test.concurrent('a block gets a category of the shop, and stays in its list', async ({ openApp }) => {
  const { page } = await openApp('/packageManager1/app-decoration/page-block-manage/index', SELLER)
  const { tap, card, row } = hands(page)
  const edit = () => card('小集故事').getByRole('button', { name: '编辑' }).click()
  await edit()
  await row('商城类目').click()
  await page.getByText('茶席').click()
  await tap('确认')
  // The row must show the choice before it is saved; the second edit() then reads what was stored.
  await row('商城类目').getByText('茶席').waitFor()
  await tap('保存')
  await edit()
  await row('商城类目').getByText('茶席').waitFor()
})
