/*
 * Drives the wall of posts, the publisher, the ranking and the show room as a user would, and
 * checks the requests sent and the text shown. `start` has to come before a block is drawn: it
 * sets replies, app number and address, and puts the recorded requests into `calls`, from which
 * `sent` picks those of one path. The user is logged in unless `guest` is among the replies.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import ZnbUpload from '@/components/znb-upload/znb-upload.vue'
import { drawBlock } from '@/features/storefront/testing'
import { useInfoStore } from '@/store/modules/info'
import { standOn, startTestApp, type SentCall } from '@/testing'
import ContestRanking from './ContestRanking.vue'
import PostPublisher from './PostPublisher.vue'
import PostWall from './PostWall.vue'
import ShowRoom from './ShowRoom.vue'

const push = vi.spyOn($nRouter, 'push')
const opened = () => push.mock.calls.map(([route]) => String(route).replace(/^\//, ''))

let calls: SentCall[]
/**
 * The three underscored fields are taken out, so that `toEqual` compares just what matters to
 * these tests.
 */
const sent = (path: string) =>
  calls
    .filter((call) => call.path === path)
    .map(({ data: { _selectRealEstateNo, _currentPageType, _currentPageNo, ...data } }) => data)

const refused = () => ({ result: 0, message: '活动已结束' })
const guest = { '/getLoginStatus': { mdata: { loginStatus: 0 } } }
/**
 * `replies` are spread last, so a test can override the login, as `guest` does.
 */
const start = (replies: Parameters<typeof startTestApp>[0] = {}) => {
  calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': { mdata: { customerNo: 'me', inviteCode: 'i' } },
    ...replies,
  })
  useInfoStore().setAppNo('7')
  standOn('/packageCustomer1/customer/any')
}
// Calls are forgotten, but implementations stay. `void` keeps the hook from returning a value,
// which Vitest would call as clean-up if it were a function.
beforeEach(() => void vi.clearAllMocks())

/* ---- the wall ---- */

const posts = [
  {
    number: '1',
    contentType: 1,
    imgUrlList: ['a.jpg'],
    interactiveMap: { 1: { interacted: false, count: '1' } },
  },
  { number: '2', contentType: 1, textContent: '只有文字' },
]
/**
 * `markNoType` tells whose posts a tab has: 2 everybody's, 1 those of the member in the page's
 * `number`, 0 the user's own. `conditTypes` are sent joined by commas as `filterTypes`.
 */
const wall = {
  specifiedCategoryNo: 'c',
  screeningList: [
    { name: '推荐', conditTypes: ['3', '4'], markNoType: 2 },
    { name: 'TA的', conditTypes: [], markNoType: 1 },
    { name: '我的', conditTypes: [], markNoType: 0 },
  ],
}
const SEARCH = '/product/portal/search'

it('asks for everybody’s posts, those of the page’s member, or the user’s own', async () => {
  start({ [SEARCH]: { ldata: posts } })
  const block = await drawBlock(PostWall, wall, { number: 'her' })
  // The first tab loads by itself when the block is drawn, so its search is the first of the
  // three.
  for (const tab of [1, 2]) {
    await block.findAll('[role=tab]')[tab]!.trigger('click')
    await flushPromises()
  }
  expect(sent(SEARCH)).toMatchObject([
    { categoryNo: 'c', sortStrategy: '3', sortType: '1', filterTypes: '3,4', pageNo: '1', pageSize: '10' },
    { filterTypes: '', customerNo: 'her' },
    { filterTypes: '', customerNo: 'me' },
  ])
  // `toMatchObject` would let an extra field pass, so its absence needs a check of its own.
  expect(sent(SEARCH)[0]).not.toHaveProperty('customerNo')
})

it('shows nobody’s posts as their own to who isn’t logged in', async () => {
  start({ ...guest, [SEARCH]: { ldata: posts } })
  const block = await drawBlock(PostWall, { ...wall, screeningList: wall.screeningList.slice(2) })
  expect(sent(SEARCH)).toEqual([])
  expect(block.text()).toContain('请先')
})

it('counts a like once, however often it is tapped, and only if the server took it', async () => {
  // Read anew at each request, so assigning it later changes what the server says from then on.
  let answer: object = {}
  start({ [SEARCH]: { ldata: posts }, '/interactiveRecord/interaction': () => answer })
  const block = await drawBlock(PostWall, { specifiedCategoryNo: 'c' })
  const heart = block.get('[aria-label^=点赞]')
  // The second tap comes before the first is answered and must not send a request, which would
  // take the like back.
  await Promise.all([heart.trigger('click'), heart.trigger('click')])
  await flushPromises()
  expect(sent('/interactiveRecord/interaction')).toEqual([
    {
      operateEntityType: 7,
      operateEntityNo: 'me',
      ownerEntityType: 8,
      ownerEntityNo: '7',
      type: 1,
      relatedType: 0,
      relatedNo: '1',
    },
  ])
  expect([heart.text(), heart.attributes('aria-pressed')]).toEqual(['2', 'true'])

  answer = refused()
  await heart.trigger('click')
  await flushPromises()
  expect(heart.text()).toBe('1') // as the server has it
})

it('applies for the contest with the chosen post, also once it was refused', async () => {
  let answer: object = refused()
  start({
    [SEARCH]: { ldata: posts },
    '/vostrelPopularity/getApplyInfo': { mdata: { isCanApply: true } },
    '/vostrelPopularity/popupInfo': ({ data }) => ({ mdata: { title: `标题${String(data.type)}` } }),
    '/vostrelPopularity/apply': () => answer,
  })
  // The category in the page's query, d, is the one applied for, not the wall's c.
  const block = await drawBlock(PostWall, { specifiedCategoryNo: 'c' }, { choose: 'baomin', categoryNo: 'd' })
  await tap(block, '确认选中')
  expect($toast).toHaveBeenCalledWith('未选择动态')
  expect(sent('/vostrelPopularity/popupInfo')).toEqual([])
  // Two posts are shown but one can be chosen: number 1, as the applications below tell.
  expect(block.findAll('[aria-pressed]').filter((button) => button.text() === '选TA')).toHaveLength(1)

  await tap(block, '选TA')
  // The loop assigns the outer `answer`: the first round is refused, the second accepted. The post
  // isn't chosen again in between, so the choice has to survive the refusal.
  for (answer of [refused(), {}]) {
    await tap(block, '确认选中')
    await flushPromises()
    await tap(block, '确认')
    await flushPromises()
  }
  expect(sent('/vostrelPopularity/apply')).toEqual(Array(2).fill({ categoryNo: 'd', contentNo: '1' }))
  expect(block.text()).toContain('标题1')
  await tap(block, '前往秀场')
  expect(push).toHaveBeenLastCalledWith('shopPages/home/fourth', { scenindex: 1 }, 5)
})

it('knows in the show room what the user has liked elsewhere, so that a tap doesn’t turn it round', async () => {
  // The same post as number 1 on the wall, not yet liked and with one like, so the like given
  // there must raise it to 2 here.
  const entry = { contentNo: '1', customerNo: 'her', isLiked: false, likeCount: 1, total: 1 }
  start({
    [SEARCH]: { ldata: posts },
    '/vostrelPopularity/getShowRoom': { mdata: entry },
    '/page/config': {},
    '/interactiveRecord/interaction': {},
  })
  const room = await drawBlock(ShowRoom, { specifiedCategoryNo: 'c' })
  const block = await drawBlock(PostWall, { specifiedCategoryNo: 'c' })
  await block.get('[aria-label^=点赞]').trigger('click')
  await flushPromises()
  const heart = room.get('[aria-label^=点赞]')
  expect([heart.text(), heart.attributes('aria-pressed')]).toEqual(['2', 'true'])
})

/* ---- publishing ---- */

const file = (materialNo: string) => ({ url: `${materialNo}.jpg`, materialNo })
// The last row chooses video but has no file, and is expected to go out as type 1, with no
// material.
it.each([
  ['图文', [file('1'), file('2')], { type: 1, imgMaterialNoList: ['1', '2'] }],
  ['视频', [file('3')], { type: 2, videoMaterialNo: '3' }],
  ['视频', [], { type: 1 }],
])('publishes %s with its files: %j', async (kind, files, fields) => {
  start({ '/content/edit': {} })
  const block = await drawBlock(PostPublisher, { specifiedCategoryNo: 'c' })
  await tap(block, kind)
  await flushPromises()
  await tap(block, '发布')
  expect($toast).toHaveBeenLastCalledWith('未填写动态')

  await block.get('textarea').setValue('早上好')
  block.getComponent(ZnbUpload).vm.$emit('update:modelValue', files)
  await tap(block, '发布')
  // This tap may fail, for instance when its button is gone; what matters is that one request was
  // sent.
  await tap(block, '发布').catch(() => {})
  await flushPromises()
  expect(sent('/content/edit')).toEqual([
    { title: 'Vostrel动态', textContent: '早上好', executionType: 1, categoryNo: 'c', ...fields },
  ])
})

it('lets only members publish', async () => {
  start(guest)
  await tap(await drawBlock(PostPublisher), '图文')
  await flushPromises()
  expect(opened()).toEqual(['packageCustomer1/login/index'])
})

/* ---- the contest ---- */

it('puts the first three places on the podium, and lists whoever isn’t there', async () => {
  // Just the date and intervals are faked, so that other timers, and whatever waits for them, go
  // on running. The end is 1 day, 2 hours, 3 minutes and 4 seconds away, which the clock shows as
  // 01 02 03 04.
  vi.useFakeTimers({ now: new Date('2026/12/20 20:00:00'), toFake: ['Date', 'setInterval', 'clearInterval'] })
  const row = (ranking: number, nickName: string) => ({ ranking, nickName })
  start({
    '/vostrelPopularity/popupInfo': { mdata: { data1: '虚位以待', data2: '等你来', data3: '还差一点' } },
    '/vostrelPopularity/getRanking': {
      mdata: {
        rankingList: [row(1, '小满'), row(1, '清禾'), row(3, '苗苗'), row(4, '卷卷')],
        ranking: { nickName: '我' },
        endTime: '2026-12-21 22:03:04',
      },
    },
  })
  const block = await drawBlock(ContestRanking, { specifiedCategoryNo: 'c' })
  const texts = (list: string) => block.findAll(`${list} li`).map((row) => row.text())
  // Two share rank 1: the first of them takes the podium, the other leads the list below. Nobody
  // has rank 2, so its step shows `data2`.
  expect(texts('.ranking__podium')).toEqual(['1小满', '2等你来', '3苗苗'])
  expect(texts('.ranking__others')).toEqual(['1清禾', '4卷卷'])
  expect(block.get('.ranking__own').text()).toBe('-我')
  const clock = () => block.findAll('.ranking__end b').map((part) => part.text())
  expect(clock()).toEqual(['01', '02', '03', '04'])
  await vi.advanceTimersByTimeAsync(5000)
  expect(clock()).toEqual(['01', '02', '02', '59'])
  vi.useRealTimers()
})

it('shows first whose link was followed, then all others from the beginning, each once', async () => {
  const all = ['a', 'b', 'c', 'd', 'e']
  start({
    '/vostrelPopularity/getShowRoom': ({ data }) => {
      // With `customerNo` the stub finds just that member's post, without it all five. `pageNo`
      // counts from 1, with one post a page, and past the end the reply is empty.
      const found = all.filter((name) => !data.customerNo || data.customerNo === name)
      const name = found[Number(data.pageNo) - 1]
      return { mdata: name ? { contentNo: name, customerNo: name, nickName: name, total: found.length } : {} }
    },
    '/page/config': {},
  })
  const block = await drawBlock(ShowRoom, { specifiedCategoryNo: 'x' }, { livenumber: 'b' })
  const feed = block.get('.show__feed').element
  // Without layout the height would be 0; at 100, a `scrollTop` of 200 means the third slide.
  Object.defineProperty(feed, 'clientHeight', { value: 100 })
  const seen: string[] = []
  for (let slide = 0; slide <= all.length; slide++) {
    feed.scrollTop = slide * 100
    await block.get('.show__feed').trigger('scroll')
    await flushPromises()
    seen.push(block.get('.show__about h2').text())
    // Few slides have their media in the page at a time, however far the user has scrolled.
    expect(block.findAll('.show-media').length).toBeLessThan(5)
  }
  // The post of the link comes first, then a, c, d and e with b passed over, and after the last
  // one b again. That takes six requests: one for b alone, five for the whole list.
  expect(seen.join('')).toBe('bacdeb')
  expect(sent('/vostrelPopularity/getShowRoom')).toEqual([
    { categoryNo: 'x', pageNo: '1', customerNo: 'b' },
    ...all.map((_, index) => ({ categoryNo: 'x', pageNo: String(index + 1) })),
  ])
})
