/*
 * Tests a contest entry with pictures, and the show room where entries are watched. Both answer
 * some API calls themselves and pass the rest on with `fallback`: the first refuses one upload,
 * the second makes up each entry from the number asked for. The post then goes through publishing,
 * choosing and confirming until the contest page no longer offers to join. The show room is
 * scrolled one entry at a time while its pictures and films are counted.
 */
import { test } from './browser'
import { hands } from './hands'

/**
 * The content is just the name in bytes, enough for a handler to tell the uploads apart.
 */
const picture = (name: string) => ({ name, mimeType: 'image/png', buffer: Buffer.from(name) })

test('a post waits for its pictures, one of which needs another try, and takes part in the contest', async ({
  openApp,
  expect,
}) => {
  let refuses = true
  const { page } = await openApp('/packageCustomer1/customer/apply', {
    api: (route) => {
      const isSecond = route.request().postData()?.includes('second.png')
      if (!isSecond || !refuses) return route.fallback()
      // Only the first upload of second.png is refused; the next try passes.
      refuses = false
      return route.fulfill({ json: { result: 0, message: '网络繁忙' } })
    },
  })
  const { shown, tap } = hands(page)
  await tap('点击立即报名')
  await tap('点击前往发布>>')
  await tap('我知道了,继续')
  await tap('图文')
  await shown.getByPlaceholder('请输入正文').fill('第一次参加')
  // Listening starts before the taps that open the chooser, or the event could be missed.
  const chooser = page.waitForEvent('filechooser')
  await tap('添加图片')
  await tap('确定')
  await (await chooser).setFiles([picture('first.png'), picture('second.png')])

  await shown.getByText('上传失败').waitFor()
  await tap('发布')
  await page.getByText('有文件上传失败，请重试或移除').waitFor()
  await shown.getByText('上传失败').click()
  await expect.poll(() => shown.getByRole('button', { name: /^查看图片/ }).count()).toBe(2)
  await tap('发布')

  await page.waitForURL('**/chooseLive**')
  const post = shown.locator('article', { hasText: '第一次参加' })
  await post.getByRole('button', { name: '选TA' }).click()
  await tap('确认选中')
  await tap('确认')
  await tap('回到活动主页面')
  await page.waitForURL('**/customer/apply')
  await expect.poll(() => shown.getByText('点击立即报名').count()).toBe(0)
  await tap('去集赞')
  await shown.getByRole('heading', { name: '林小满' }).waitFor()
})

test('the show room draws no more after a hundred entries than at the start, and plays only what is seen', async ({
  openApp,
  expect,
}) => {
  // More than the hundred places visited below, so the loop never reaches the end of the feed.
  const total = 120
  // Text, because it is compared with a query parameter.
  const FILM = '3'
  const { page } = await openApp('/packageCustomer1/home/user-defined', {
    query: { pageNo: '900010' },
    stored: { publishShow: 1 },
    api: (route) => {
      const { pathname, searchParams } = new URL(route.request().url())
      if (!pathname.endsWith('/getShowRoom')) return route.fallback()
      const contentNo = searchParams.get('pageNo')!
      const media =
        contentNo === FILM
          ? { videoMaterialUrl: '/images/video/1.mp4' }
          : { imgMaterialUrlList: ['/images/goods/longjing.svg', '/images/goods/gaiwan.svg'] }
      const entry = {
        contentNo,
        customerNo: contentNo,
        nickName: `第${contentNo}位`,
        total,
        ...media,
      }
      return route.fulfill({ json: { result: 1, mdata: entry } })
    },
  })
  const { shown } = hands(page)
  const feed = shown.locator('.show__feed')
  const drawn = () => feed.evaluate((box) => box.querySelectorAll('img, video').length)
  const playing = () =>
    feed.evaluate((box) => [...box.querySelectorAll('video')].filter(({ paused }) => !paused).length)
  for (let place = 1; place <= 100; place++) {
    await shown.getByRole('heading', { name: `第${place}位` }).waitFor()
    // A picture entry brings two images, so twelve allows for six such entries at once.
    expect(await drawn()).toBeLessThanOrEqual(12)
    if (String(place) === FILM) {
      await shown.getByRole('button', { name: '播放视频' }).click()
      // Starts by hand on entry 3; at entry 4 the count must be back to 0, so scrolling away has
      // to stop the film.
      await expect.poll(playing).toBe(1)
    } else await expect.poll(playing).toBe(0)
    await feed.evaluate((box) => box.scrollBy(0, box.clientHeight))
  }
})
