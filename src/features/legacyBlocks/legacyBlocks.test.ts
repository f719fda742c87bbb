import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import AreaEditor from '@/pages/packageManager9/content-management/area-management/add-area.vue'
import NodeEditor from '@/pages/packageManager9/content-management/node-management/add-node.vue'
import Carousel from '@/pages/packageManager9/content-management/page-block-management/carousel.vue'
import Featured from '@/pages/packageManager9/content-management/page-block-management/featured.vue'
import HomeNav from '@/pages/packageManager9/content-management/page-block-management/home-nav.vue'
import WebPage from '@/pages/packageManager9/content-management/page-block-management/h5-container.vue'
import Blocks from '@/pages/packageManager9/content-management/page-block-management/index.vue'
import GoodsList from '@/pages/packageManager9/content-management/page-block-management/product-list.vue'
import TakeOut from '@/pages/packageManager9/content-management/page-block-management/waimaiShare.vue'
import { topPage } from '@/platform/pages'
import { standOn, startTestApp, type SentCall } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

const INSERT = '/pageBlock/insertPageBlock'
const UPDATE = '/pageBlock/updatePageBlock'
const REMOVE_NODE = '/navNode/removeNavNode'
const done = { mdata: { successFlag: true } }
const refused = { mdata: { successFlag: false } }
const templates = {
  ldata: [1, 2, 4, 6, 7, 8, 9].map((id) => ({ id: String(id), number: `T${id}`, name: `模板${id}` })),
}
type Replies = Parameters<typeof startTestApp>[0]

async function open(page: object, url: string, replies: Replies = {}) {
  const calls = startTestApp({
    '/operationalResources/getPageBlockTemplateList': templates,
    [INSERT]: done,
    [UPDATE]: done,
    ...replies,
  })
  standOn('/opener')
  standOn(url)
  const wrapper = mount(page, { global: { config: { errorHandler: () => {} } } })
  await flushPromises()
  const save = async () => {
    await wrapper.get('form').trigger('submit')
    await flushPromises()
  }
  const press = async (name: string) => {
    await tap(wrapper, name)
    await flushPromises()
  }
  return { wrapper, save, press, sent: (path: string) => sentTo(calls, path) }
}
const sentTo = (calls: SentCall[], path: string) =>
  calls
    .filter((call) => call.path === path)
    .map(({ data: { pageContentParam, ...data } }) => ({
      ...data,
      ...(pageContentParam !== undefined && { content: JSON.parse(String(pageContentParam)) as unknown }),
    }))
const detail = (block: object) => ({
  '/pageBlock/getPageBlockDetail': { mdata: { pageBLockDetail: block } },
})

/* ---- what the editors of blocks have in common ---- */

const texts = { description: '说明', resourceZoneMainTitle: '标题', targetTypeStr: '2', targetParam: '7' }
const banner = { url: '/1.png', targetType: 99, showFlag: true, width: 3 }
const poster = { type: 1, redEnvelopesShowFlag: false, redEnvelopeList: [], backgroundPicUrl: '/2.png' }

it.each<[string, object, object, object]>([
  ['goods of its own choice', Featured, { productList: [] }, { featuredTemplateProductList: [] }],
  ['nodes', HomeNav, { nodeList: [{ number: '5' }] }, { nodeNoListStr: '' }],
  ['a web page', WebPage, { linkAddress: 'https://a.example' }, { linkAddress: 'https://a.example' }],
  ['no web page yet', WebPage, { linkAddress: '' }, { linkAddress: '' }],
  ['banners', Carousel, { bannerPageContentParamList: [banner] }, { bannerPageContentParam: [banner] }],
  [
    'a poster',
    TakeOut,
    { takeOutSharePicPageContentParam: poster },
    { takeOutSharePicPageContentParam: poster },
  ],
])('saves a block with %s as it was loaded', async (_, page, stored, content) => {
  const block = { name: '旧名', ...texts, ...stored }
  const { save, sent, wrapper } = await open(page, '/block?numberStr=9', detail(block))
  await wrapper.get('input[aria-label="名称"]').setValue('新名')
  await save()
  const [saved] = sent(UPDATE)
  expect(saved).toMatchObject({ numberStr: '9', name: '新名', content })
  for (const [name, text] of Object.entries(texts)) expect([undefined, text]).toContain(saved![name as never])
  expect(sent(INSERT)).toEqual([])
})

it('leaves a block of another template alone, whatever its address says', async () => {
  const { save, sent } = await open(
    WebPage,
    '/block?numberStr=9&pageBlockTemplateNoStr=T6',
    detail({ name: '轮播图', nodeList: [], bannerPageContentParamList: [banner] }),
  )
  await save()
  expect(sent(UPDATE)).toEqual([])
})

it('makes a new block of the template, and stays when the server has stored nothing', async () => {
  const { save, sent, wrapper } = await open(WebPage, '/block', { [INSERT]: refused })
  await wrapper.get('textarea[aria-label="链接地址"]').setValue('https://b.example')
  await save()
  expect(sent(INSERT)).toMatchObject([
    { numberStr: '', pageBlockTemplateNoStr: 'T6', content: { linkAddress: 'https://b.example' } },
  ])
  expect($toast).toHaveBeenLastCalledWith('保存失败')
  expect(topPage()!.route).toBe('block')
})

it('sends no block whose template is unknown', async () => {
  const list = '/operationalResources/getPageBlockTemplateList'
  const { save, sent } = await open(WebPage, '/block', { [list]: { ldata: [{ id: 1, number: 'T1' }] } })
  await save()
  expect(sent(INSERT)).toEqual([])
})

it('asks for the amounts of a poster only if it shows them', async () => {
  const { wrapper, save, sent } = await open(
    TakeOut,
    '/block?numberStr=9&pageBlockTemplateNoStr=T7',
    detail({ name: '红包', takeOutSharePicPageContentParam: { backgroundPicUrl: '/1.png' } }),
  )
  await save()
  expect($toast).toHaveBeenLastCalledWith('请输入金额')
  await wrapper.get('[role=switch]').trigger('click')
  await save()
  expect(sent(UPDATE)).toHaveLength(1)
})

/* ---- goods ---- */

const goods = (itemId: string, allianceType: number) => ({ itemId, allianceType, title: `商品${itemId}` })
const entry = (productId: string, allianceType: number) => ({ productId, allianceType })
const FIND = '/pageBlock/getAddPageBlockProductList'

it('puts new goods before those of a block, each once', async () => {
  const found = [goods('1', 0), goods('1', 2), { ...goods('3', 3), itemIdForShow: '33' }]
  const { wrapper, press, save, sent } = await open(Featured, '/block?numberStr=9', {
    ...detail({ name: '精选', productList: [{ ...goods('1', 0), description: '好' }] }),
    [FIND]: { ldata: found },
  })
  await press('添加商品')
  await wrapper.get('textarea[aria-label="商品链接"]').setValue('https://a.example/1')
  await press('确认')
  expect($toast).toHaveBeenLastCalledWith('已过滤重复数据1条')
  await save()
  expect(sent(UPDATE)[0]!.content).toEqual({
    featuredTemplateProductList: [
      { ...entry('1', 2), description: '' },
      { ...entry('3', 3), itemIdForShow: '33', description: '' },
      { ...entry('1', 0), description: '好' },
    ],
  })
})

it('orders the goods of a channel by their priorities, and keeps out what was removed', async () => {
  const { wrapper, press, save, sent } = await open(GoodsList, '/block?numberStr=9', {
    ...detail({
      productSourceType: 1,
      channelList: [
        {
          channelNo: 5,
          channelName: '甲',
          channelNameShowFlag: true,
          productList: ['1', '2', '3'].map((id) => entry(id, 0)),
        },
        { channelNo: 6, channelName: '乙', productList: [entry('8', 0)] },
      ],
    }),
    '/pageBlock/getProductListPage': ({ data }) => ({
      ldata: data.channelIndex === '5' ? ['1', '2', '3'].map((id) => goods(id, 0)) : [goods('8', 0)],
    }),
    [FIND]: { ldata: [goods('4', 0), goods('5', 0)] },
  })
  const cards = () => wrapper.findAll('.znb-card')
  await cards()[0]!.findAll('button')[1]!.trigger('click') // removes 1
  await flushPromises()
  await press('添加商品')
  await wrapper.get('textarea[aria-label="商品链接"]').setValue('4 5')
  await press('确认')
  expect(cards().map((card) => card.get('h2').text())).toEqual(['商品4', '商品5', '商品2', '商品3'])
  await cards()[1]!.get('input').setValue('2')
  await cards()[3]!.get('input').setValue('10')
  await press('上移') // the second channel
  await save()
  const { channelList } = (
    sent(UPDATE)[0]!.content as { productListPageContentParam: { channelList: unknown[] } }
  ).productListPageContentParam
  expect(channelList).toMatchObject([
    { channelName: '乙', channelNameShowFlag: false, productList: [entry('8', 0)] },
    { channelName: '甲', productList: ['5', '3', '4', '2'].map((id) => entry(id, 0)) },
  ])
})

it('sends the channels of the chosen source only', async () => {
  const { wrapper, press, save, sent } = await open(GoodsList, '/block')
  await press('自选商品')
  await press('添加频道')
  await wrapper.get('input[aria-label="频道名称"]').setValue('甲')
  await press('确认')
  await press('外部物料商品')
  await press('添加频道')
  await wrapper.get('input[aria-label="频道名称"]').setValue('乙')
  await press('确认')
  expect($toast).toHaveBeenLastCalledWith('请输入频道ID')
  await wrapper.get('input[aria-label="频道ID"]').setValue('77')
  await press('淘宝')
  await press('确认')
  await save()
  const channel = { channelName: '乙', channelId: '77', channelAllianceType: '0', channelNameShowFlag: true }
  expect(sent(INSERT)[0]!.content).toEqual({
    productListPageContentParam: { productSourceType: '0', channelList: [{ ...channel, productList: [] }] },
  })
})

/* ---- nodes ---- */

const nodes = ['1', '2', '3', '4'].map((number) => ({ number, name: `节点${number}`, targetType: 2 }))

it('adds nodes to a block when it is saved, and takes them out at once', async () => {
  let answer = refused
  const { wrapper, press, save, sent } = await open(HomeNav, '/block?numberStr=9', {
    ...detail({ name: '导航', nodeList: [nodes[0]] }),
    '/navNode/getHomeNavNodeList': { mdata: { navNodeList: nodes } },
    [REMOVE_NODE]: () => answer,
  })
  const names = () => wrapper.findAll('.znb-card h2').map((name) => name.text())
  await press('移除')
  expect($toast).toHaveBeenLastCalledWith('删除失败')
  expect(names()).toEqual(['节点1'])
  answer = done
  await press('移除')
  expect(sent(REMOVE_NODE)[1]).toMatchObject({ nodeNo: '9', childNodeNo: '1', operationResourceType: '1' })
  expect(names()).toEqual([])

  await press('添加节点')
  await press('节点3')
  await press('节点2')
  await press('节点4')
  await press('确定')
  await press('移除') // the last one: it isn't on the server yet
  expect(sent(REMOVE_NODE)).toHaveLength(2)
  await save()
  expect(sent(UPDATE)[0]!.content).toEqual({ nodeNoListStr: '3,2' })
})

it('adds a node once, also when no answer has come at first', async () => {
  const block = { name: '导航', nodeList: [nodes[0]] }
  let isLost = true
  const { wrapper, press, save, sent } = await open(HomeNav, '/block?numberStr=9', {
    ...detail(block),
    '/navNode/getHomeNavNodeList': { mdata: { navNodeList: nodes } },
    [UPDATE]: () => {
      block.nodeList = [nodes[0], nodes[1]]
      return isLost ? new Response('', { status: 504 }) : done
    },
  })
  await press('添加节点')
  await press('节点2')
  await press('确定')
  await save()
  isLost = false
  await save()
  expect(sent(UPDATE).map(({ content }) => content)).toEqual([{ nodeNoListStr: '2' }, { nodeNoListStr: '' }])
  expect(wrapper.findAll('.znb-card')).toHaveLength(2)
})

it('shows nothing but web pages', async () => {
  const { save, sent } = await open(
    WebPage,
    '/block?numberStr=9',
    detail({ linkAddress: 'javascript:alert(1)' }),
  )
  await save()
  expect($toast).toHaveBeenLastCalledWith('请输入正确的链接地址')
  expect(sent(UPDATE)).toEqual([])
})

it('orders what stands below a node by priority, the rest after it', async () => {
  const SAVE = '/navNode/createOrUpdateNavNode'
  const { wrapper, save, sent } = await open(NodeEditor, '/node?number=7', {
    '/navNode/getNavNodeList': { ldata: nodes },
    '/navNode/getNavNodeDetail': {
      mdata: { navNodeDto: { number: '7', name: '集合', targetType: '1', childNodeList: nodes } },
    },
    [SAVE]: done,
  })
  const priorities = wrapper.findAll('input[placeholder="请输入数字"]')
  await priorities[0]!.setValue('10')
  await priorities[2]!.setValue('9')
  await save()
  expect(sent(SAVE)).toMatchObject([{ type: '2', number: '7', childNavNodeList: '3,1,2,4' }])
})

/* ---- lists and areas ---- */

it('keeps the block of an area that it cannot name, until the user takes it out', async () => {
  const SAVE = '/operationalResources/saveShowAreaDetail'
  const { press, save, sent } = await open(AreaEditor, '/area?areaSequence=1', {
    '/operationalResources/getShowAreaDetail': {
      mdata: { showAreaDto: { number: '3', name: '首页', pageBlockNo: '201' } },
    },
    '/pageBlock/getPageBlockList': { ldata: [] },
    [SAVE]: refused,
  })
  await save()
  await press('删除')
  await save()
  expect(sent(SAVE)).toMatchObject([{ number: '3', pageBlockNo: '201' }, { pageBlockNo: '' }])
  expect($toast).toHaveBeenLastCalledWith('失败')
})

it('opens a block in the editor of its template, if there is one', async () => {
  const row = (number: number) => ({
    numberStr: `${number}`,
    name: '块',
    pageBlockTemplateNoStr: `T${number}`,
  })
  const { wrapper } = await open(Blocks, '/blocks', {
    '/pageBlock/getPageBlockList': { ldata: [row(9), row(8)] },
  })
  const [unknown, carousel] = wrapper.findAll('.znb-card')
  await unknown!.trigger('click')
  await flushPromises()
  expect($toast).toHaveBeenLastCalledWith('暂不支持')
  await carousel!.trigger('click')
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: expect.stringMatching(/carousel$/),
    query: { numberStr: '8' },
  })
})

it('shows the blocks as they are when one could not be deleted', async () => {
  let blocks = [{ numberStr: '8', name: '块' }]
  const { wrapper, press } = await open(Blocks, '/blocks', {
    '/pageBlock/getPageBlockList': () => ({ ldata: blocks }),
    '/pageBlock/deletePageBlock': () => {
      blocks = [] // somebody else was quicker
      return { result: 0, message: '页块不存在' }
    },
  })
  await press('删除')
  expect(wrapper.find('.znb-card').exists()).toBe(false)
})
