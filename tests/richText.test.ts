/*
 * Tests how articles are shown and written. The first test answers the content API itself with
 * hostile markup, and looks at the article page, the editor and the text that the editor sends to
 * be saved. The next two work in the editor with toolbar, keyboard and dialogs, and compare the
 * resulting markup or lines. The last one follows a half-written title through going back and a
 * reload.
 */
import { test } from './browser'

const acting = '3/3/800001/8/100001'
const editor = '/packageManager1/content/edit-article'

const hostile = `<p style="width: 677px">网页上的文字</p><p onclick="hit=1">文字<img src="/images/blank.png" onload="hit=1"><a href="javascript:hit=1">链接</a></p>
<script>hit=1</script><style>* { display: none }</style><iframe srcdoc="<script>parent.hit=1</script>"></iframe><iframe src="https://evil.example/login"></iframe>
<form action="https://evil.example"><input name="password"></form><custom-tag>留下</custom-tag>`
const harmful = /on\w+=|javascript:|<(script|style|iframe|form|input)/

test('nothing in an article runs or is wider than the phone, on its page, in the editor or after saving', async ({
  openApp,
  expect,
}) => {
  let saved = ''
  const phone = await openApp('/packageCustomer1/article/article-info', {
    query: { number: '1' },
    api: (route) => {
      // Saves pass through here too: their content is kept for the checks below, and they get the
      // same answer as a read. Calls outside /content/ fall back to the other handlers.
      const path = new URL(route.request().url()).pathname
      if (path.endsWith('/content/edit'))
        saved = (route.request().postDataJSON() as { content: string }).content
      if (!path.includes('/content/')) return route.fallback()
      return route.fulfill({ json: { result: 1, mdata: { number: '1', categoryNo: '5', content: hostile } } })
    },
  })
  const { page } = phone
  // The scripts in the sample set hit=1, which would make a property of the window, so its
  // presence tells that something ran.
  const hit = () => page.evaluate(() => 'hit' in window)
  // What the text leaves of the screen's width: 677 px of text on a screen of 320 px would give
  // -357.
  const room = () => page.locator('.rich-text').evaluate((text) => innerWidth - text.scrollWidth)
  await page.getByText('文字').first().waitFor()
  expect(await page.locator('.rich-text').innerHTML()).not.toMatch(harmful)
  expect(await hit()).toBe(false)
  expect(await room()).toBeGreaterThanOrEqual(0)

  await phone.open(editor, {
    query: { executionType: '2', number: '1' },
    acting,
  })
  await page.getByText('文字').first().waitFor()
  expect(await room()).toBeGreaterThanOrEqual(0)
  await page.getByRole('textbox', { name: '正文' }).focus()
  await page.keyboard.type('新')
  await page.getByRole('button', { name: '保存' }).tap()
  // saved starts empty and would pass the next check as it is, so the test first waits for the
  // text of the unknown tag, which has to survive.
  await expect.poll(() => saved).toContain('留下')
  expect(saved).not.toMatch(harmful)
  expect(await hit()).toBe(false)
})

test('an article is written with headings, lists, tables and links', async ({ openApp, expect }) => {
  const { page } = await openApp(editor, {
    query: { executionType: '1' },
    acting,
  })
  const tool = (name: string) => page.getByRole('toolbar').getByRole('button', { name, exact: true }).tap()
  const choose = (name: string) => page.locator('.van-action-sheet__item', { hasText: name }).tap()
  // A capital letter followed by more word characters is taken for a key name, such as End or
  // Enter, and pressed; other text is typed.
  const type = async (...texts: string[]) => {
    for (const text of texts)
      if (/^[A-Z]\w+$/.test(text)) await page.keyboard.press(text)
      else await page.keyboard.type(text)
  }
  const text = page.getByRole('textbox', { name: '正文' })
  const written = async () => (await text.innerHTML()).replace(/ style="[^"]*"/g, '')

  await text.tap()
  await type('泡茶')
  await tool('标题')
  await choose('大标题')
  await expect.poll(written).toBe('<h1>泡茶</h1>')

  await type('End', 'Enter')
  await tool('加粗')
  await type('热')
  await tool('加粗')
  await type('Enter', '水')
  await tool('项目列表')
  // The first Enter starts a second item. Of the last two, one opens an empty item and the next
  // leaves the list, so the table lands behind it.
  await type('Enter', '茶', 'Enter', 'Enter')
  await tool('表格')
  await page.getByRole('button', { name: '确定', exact: true }).tap()
  await expect.poll(written).toContain('<table>')
  await type('上', 'Enter', '下')
  await tool('表格')
  await choose('右侧加一列')
  await expect.poll(written).toContain('</td><td>')
  // Deleting at the edge of a cell leaves the cells apart.
  await type('Backspace', '右')
  await expect
    .poll(written)
    .toBe(
      '<h1>泡茶</h1><p><b>热</b></p><ul><li>水</li><li>茶</li></ul>' +
        '<table><tbody><tr><td><p>上</p><p>下</p></td><td>右</td></tr></tbody></table><p><br></p>',
    )

  await text.locator('> p').last().tap()
  await tool('链接')
  await page.getByRole('textbox', { name: '链接地址' }).fill('shop.example/a?b=1&c=2')
  await page.getByLabel('显示的文字').fill('看这里')
  await page.getByRole('button', { name: '确定', exact: true }).tap()
  await expect.poll(written).toContain('<a href="https://shop.example/a?b=1&amp;c=2">看这里</a>')
})

test('pictures of the library go where the cursor was', async ({ openApp, expect }) => {
  const { page } = await openApp(editor, {
    query: { executionType: '1' },
    token: 'sample-13900000000',
    acting,
  })
  const text = page.getByRole('textbox', { name: '正文' })
  await text.tap()
  await page.keyboard.type('前')
  await page.keyboard.press('Enter')
  await page.keyboard.type('后')
  // Puts the cursor back in the first line, so the pictures have to land between the two words and
  // not at the end.
  await text.getByText('前').tap()
  await page.getByRole('toolbar').getByRole('button', { name: '图片' }).tap()
  await page.getByText('文章配图').tap()
  await page.getByText('一杯龙井').tap()
  await page.getByText('龙泉窑口').tap()
  await page.getByRole('button', { name: /确认/ }).tap()
  // A picture's line gives its alt text, even an empty one, because ?? passes over null and
  // undefined alone; other lines give their text.
  const lines = () =>
    text.evaluate((root) =>
      [...root.children].map((line) => line.querySelector('img')?.alt ?? line.textContent),
    )
  await expect.poll(lines).toEqual(['前', '', '', '后'])
})

test('what was written is not lost by going back, unless the user says so', async ({ openApp, expect }) => {
  const { page, idle } = await openApp('/packageManager1/content/content', {
    token: 'sample-13900000000',
    acting,
  })
  const title = page.getByPlaceholder('请输入标题')
  const answer = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true }).tap()
  await page.getByRole('button', { name: '编辑' }).first().tap()
  await title.fill('写了一半')
  await page.goBack()
  await answer('继续编辑')
  // The reload throws away what the page held in memory, so the title has to come back from
  // something stored.
  await page.reload()
  await expect.poll(() => title.inputValue()).toBe('写了一半')
  await idle()
  await page.goBack()
  await answer('离开')
  await page.getByText('回收站').waitFor()
})
