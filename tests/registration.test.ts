/*
 * Walks a new member through the registration in a browser, from login to the audit notice. The
 * club's settings are posted first with the seller's token, since they decide which steps may be
 * skipped. The test waits for a step's address before it touches that step's form, and its last
 * lines read back what was stored.
 */
import { test } from './browser'
import { hands, SELLER } from './hands'

/** By step: phone, code, who, how, avatar, labels, photos. 0 required, 1 optional. */
const ASKED = ['1', '1', '0', '0', '1', '1', '0']
const PICTURE =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

test('a new member tells the club who they are, step by step, and waits for the audit', async ({
  openApp,
  expect,
}) => {
  const { page } = await openApp('/packageCustomer3/meet/login/index', { token: '' })
  const { shown, tap, agree } = hands(page)
  const arrive = (step: string) => page.waitForURL(`**/meet/${step}`)

  // Steps marked 1 in ASKED may be skipped: the test does so with phone, code and avatar, but
  // fills in the labels, which are optional too.
  const settings = {
    number: '1',
    executionType: '2',
    ownerEntityType: '8',
    ownerEntityNo: '100001',
    supportPlatformConfig: { supportPlatformTypes: [0, 2], defaultPlatformType: '0' },
    bindDataConfigList: ASKED.map((necessity) => ({ necessity })),
  }
  const { origin } = new URL(page.url())
  await page.request.post(`${origin}/api/loginConfig/edit`, {
    data: settings,
    headers: { token: SELLER.token! },
  })

  // The page was opened before the settings were posted, so it has to load anew to work with them.
  await page.reload()
  await shown.getByText('我已阅读并同意').click()
  await tap('微信一键登录')
  await page.getByRole('dialog').getByRole('button', { name: '成功' }).click()
  await arrive('login/bind-phone')
  await tap('跳过')
  await arrive('login/bind-code')
  await tap('跳过')

  await arrive('register/index')
  await shown.getByPlaceholder('请输入').fill('阿木')
  await shown.getByText('yyyy').click()
  await tap('确定')
  await tap('男性')
  await tap('确认')

  await arrive('register/regInfoTwo')
  for (const [name, text] of Object.entries({ douyinId: 'a-mu', height: '0180', weight: '70.25' }))
    await shown.locator(`[name=${name}]`).fill(text)
  await tap('确认')

  await arrive('register/regInfoTh')
  await tap('上一步')
  await arrive('register/regInfoTwo')
  // Going back shows what the step kept: 70.25 was typed, and the field now holds it rounded to
  // one decimal, 70.3.
  await expect.poll(() => shown.locator('[name=weight]').inputValue()).toBe('70.3')
  await tap('确认')
  await arrive('register/regInfoTh')
  await tap('跳过')

  await arrive('register/propty')
  await tap('手巧')
  await tap('爱笑')
  await tap('确认')

  await arrive('register/realmen')
  const buffer = Buffer.from(PICTURE.split(',')[1]!, 'base64')
  // Listening starts before the tap, as the chooser may open while agree() is still running and
  // its event would be missed.
  const photos = page.waitForEvent('filechooser')
  await tap('上传图片')
  await agree()
  // One buffer serves as three files that differ in name; the button for picture 3 shows that the
  // last has arrived too.
  await (await photos).setFiles([1, 2, 3].map((at) => ({ name: `${at}.png`, mimeType: 'image/png', buffer })))
  await shown.getByRole('button', { name: '查看图片3' }).waitFor()
  await tap('去打开摄像头录制')
  const video = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '选择视频' }).click() // this phone has no camera
  await (await video).setFiles('sample-server/pictures/videos/1.mp4')
  await shown.getByRole('button', { name: '重新录制' }).waitFor()
  await shown.getByText('加载视频中').waitFor({ state: 'detached' })
  await tap('确认')

  await page.waitForURL('**/shopPages/home/first')
  await page.goto(`${origin}/mweb/packageCustomer1/audit/user-detail`)
  await shown.getByText('已提交待审核').waitFor()
  await page.goto(`${origin}/mweb/packageCustomer3/meet/person/set-label`)
  const labels = shown.getByLabel('已选标签').getByRole('button')
  await expect.poll(() => labels.allInnerTexts()).toEqual(['手巧', '爱笑'])
})
