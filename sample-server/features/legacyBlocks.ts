/*
 * Serves an older console in which page blocks, navigation nodes and display areas are managed,
 * and the pages that customers see of the blocks. These refer to each other by number: an area to
 * one block, a block to nodes, a node to child nodes, and the handlers look up what an answer
 * needs. The pages for customers tell blocks apart by which part of the content is there, not by
 * the number of the template. Goods in a block are kept as an id with a type and are looked up in
 * allianceGoods on reading.
 */
import type { SampleFeature } from '..'
import { page, Refusal, type Answer, type Call } from '../api'
import { Collection, type Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo, now } from '../time'
import { allianceGoods } from './alliance'

/**
 * A reference to goods, not a copy. It takes productId and allianceType together to find them
 * again.
 */
interface GoodsEntry {
  productId: string
  allianceType: string | number
  itemIdForShow?: string
  description?: string
}
/**
 * productList matters when the goods of a block are picked one by one. When they come from a
 * platform, channelAllianceType chooses them and the list isn't read for customers.
 */
interface Channel {
  channelName: string
  channelId: string
  channelAllianceType: string | number
  channelNameShowFlag: boolean
  productList: GoodsEntry[]
}
/** One field of it, by the template of the block. */
interface Content {
  featuredTemplateProductList?: GoodsEntry[]
  /**
   * With productSourceType '0' customers get the goods that match a channel's type; with any other
   * value they get the channel's own list.
   */
  productListPageContentParam?: { productSourceType: string; channelList: Channel[] }
  nodeNoListStr?: string
  linkAddress?: string
  takeOutSharePicPageContentParam?: {
    type: string
    redEnvelopesShowFlag: boolean
    redEnvelopeList: { amountStr: string; remarks: string }[]
    backgroundPicUrl: string
  }
  bannerPageContentParam?: object[]
}
interface Block extends Row {
  templateNo: string
  name: string
  description?: string
  resourceZoneMainTitle?: string
  targetTypeStr?: string
  targetParam?: string
  content: Content
}
interface NavNode extends Row {
  id: string
  name: string
  iconUrl: string
  description: string
  targetType: number
  targetParam: string
  children: string[]
}

/**
 * The number is 862000 plus the id, so the home navigation with id 4 is '862004'. block() relies
 * on the same sum.
 */
const templates = (
  [
    [1, '精选样式', 17],
    [2, '商品列表页', 21],
    [3, '外卖活动页', 59],
    [4, '首页导航', 16],
    [5, '外卖组件', 63],
    [6, 'h5容器', 58],
    [7, '外卖分享图片', 33],
    [8, '轮播图', 15],
  ] as const
).map(([id, name, sketch]) => ({
  id,
  number: String(862000 + id),
  name,
  previewImageUrl: picture(`block/${sketch}.svg`),
}))

const entryOf = ({ itemId, allianceType }: { itemId: string; allianceType: number }): GoodsEntry => ({
  productId: itemId,
  allianceType,
  ...(allianceType === 3 && { itemIdForShow: itemId }),
})
/**
 * The type is compared as text because it may be a number from entryOf or a string from JSON. The
 * result is a list so that flatMap drops entries whose goods aren't found.
 */
const goodsOf = ({ productId, allianceType, description }: GoodsEntry) =>
  allianceGoods
    .filter((goods) => goods.itemId === productId && String(goods.allianceType) === String(allianceType))
    .map((goods) => ({
      ...goods,
      description,
      ...(goods.allianceType === 3 && { itemIdForShow: productId }),
    }))

/**
 * Takes in all goods of the kind as they are at the start; goods added to allianceGoods later are
 * not picked up.
 */
const ownChannel = (kind: string): Channel => ({
  channelName: kind,
  channelId: '',
  channelAllianceType: '',
  channelNameShowFlag: true,
  productList: allianceGoods.filter((goods) => goods.kind === kind).map(entryOf),
})
const outsideChannel = (channelName: string, channelAllianceType: string, channelId: string): Channel => ({
  channelName,
  channelId,
  channelAllianceType,
  channelNameShowFlag: true,
  productList: [],
})
/**
 * The keys of envelopes are the remarks and the values the amounts. With none the show flag is
 * false, as for block 870009.
 */
const takeOut = (type: string, file: string, envelopes: Record<string, string>): Content => ({
  takeOutSharePicPageContentParam: {
    type,
    redEnvelopesShowFlag: Object.keys(envelopes).length > 0,
    redEnvelopeList: Object.entries(envelopes).map(([remarks, amountStr]) => ({ amountStr, remarks })),
    backgroundPicUrl: picture(`take-out/${file}.svg`),
  },
})
const banner = (file: string, targetType: number, targetParam: string, showFlag = true) => ({
  url: picture(`banner/${file}.svg`),
  targetType,
  targetParam,
  showFlag,
})

/**
 * Takes the short id of the template: 2 becomes '862002'. Fields that only some blocks have, such
 * as a main title, are added by spreading the result.
 */
const block = (
  number: number,
  template: number,
  name: string,
  description: string,
  content: Content,
): Block => ({
  number: String(number),
  templateNo: String(862000 + template),
  name,
  description,
  content,
})
/**
 * Other data refers to these numbers: areas and some nodes hold them, the examples open blocks by
 * them, and block 870003 points to 870001. A number changed here has to be changed in all these
 * places.
 */
const blocks: Block[] = [
  block(870001, 2, '今日高佣好物', '每日更新，佣金高的先推', {
    productListPageContentParam: {
      productSourceType: '1',
      channelList: ['居家', '厨房', '食品', '电器', '生鲜'].map(ownChannel),
    },
  }),
  block(870002, 2, '平台热卖榜', '各平台的实时热卖', {
    productListPageContentParam: {
      productSourceType: '0',
      channelList: [
        outsideChannel('淘宝热卖', '0', '28026'),
        outsideChannel('京东热卖', '2', '22'),
        outsideChannel('拼多多热卖', '3', '1'),
      ],
    },
  }),
  {
    ...block(870003, 1, '好物精选', '首页的三件好物', {
      featuredTemplateProductList: ['生活美学编辑推荐', '冬天的一壶热水', '当季现摘'].map(
        (description, at) => ({
          ...entryOf(allianceGoods[[3, 10, 2][at]!]!),
          description,
        }),
      ),
    }),
    resourceZoneMainTitle: '今日好物',
    targetTypeStr: '2',
    targetParam: '870001',
  },
  block(870004, 4, '首页导航', '', { nodeNoListStr: '863001,863002' }),
  block(870005, 8, '首页轮播', '大促期间置顶', {
    bannerPageContentParam: [banner('spring', 2, '870001'), banner('table', 5, '{"type":"activity"}', false)],
  }),
  {
    ...block(870006, 6, '新人攻略', '新用户第一次打开时看到', {
      linkAddress: 'https://m.shanwai.example/guide',
    }),
    resourceZoneMainTitle: '新人攻略',
  },
  block(
    870007,
    7,
    '外卖红包海报',
    '',
    takeOut('0', 'both', { 美团外卖: '56', 美团买菜: '20', 饿了么: '66', 饿了么超市: '15' }),
  ),
  block(
    870008,
    7,
    '美团红包海报',
    '',
    takeOut('1', 'meituan', { 外卖红包: '56', 买菜红包: '20', 早餐红包: '12', 夜宵红包: '8' }),
  ),
  block(870009, 7, '饿了么海报', '', takeOut('2', 'ele', {})),
]
const takeOutTypes: Record<string, string> = { 0: '美团/饿了么', 1: '美团', 2: '饿了么' }

/**
 * children are given as short ids and stored as numbers: 4, 5 and 6 become '863004', '863005' and
 * '863006'.
 */
const node = (
  id: number,
  [name, icon, description]: [string, string, string],
  targetType: number,
  targetParam: string,
  children: number[] = [],
): NavNode => ({
  number: String(863000 + id),
  id: String(id),
  name,
  description,
  targetType,
  targetParam,
  iconUrl: picture(`icon/${icon}.svg`),
  children: children.map((child) => String(863000 + child)),
})
const nodes = [
  node(1, ['省钱频道', 'piggy-bank', '各平台的优惠入口'], 1, '', [4, 5, 6]),
  node(2, ['本地生活', 'bike', '外卖与到店'], 1, '', [7]),
  node(3, ['会员服务', 'crown', ''], 1, ''),
  node(4, ['高佣好物', 'gift', '佣金最高的一批'], 2, '870001'),
  node(5, ['平台热卖', 'flame', ''], 2, '870002'),
  node(6, ['积分商城', 'star', '积分换好礼'], 3, 'points'),
  node(7, ['外卖红包', 'ticket-percent', '每天都能领'], 11, '{"appId":"takeout"}'),
  node(8, ['联系客服', 'headset', '9:00–21:00 在线'], 5, 'service'),
]

/**
 * An empty pageBlockNo means that the area has no block.
 */
const area = (sequence: number, name: string, description: string, pageBlockNo = '') => ({
  number: String(864000 + sequence),
  areaSequence: String(sequence),
  name,
  description,
  pageBlockNo,
})
const areas = [
  area(1, '首页顶部', '打开应用最先看到的位置', '870005'),
  area(2, '首页导航区', '轮播图下方的图标', '870004'),
  area(3, '好物精选区', '首页中部的三件商品', '870003'),
  area(4, '活动落地区', '从消息与海报进入'),
]

/**
 * One object shared by several handlers, so none of them may change it.
 */
const saved = { mdata: { successFlag: true } }

/** The older console, and what customers see of its blocks. */
export default {
  serve(api, { people }) {
    const blockList = new Collection('页块', blocks)
    const nodeList = new Collection('节点', nodes)
    const areaList = new Collection('区域', areas)

    /* ---- templates and areas ---- */

    const templateOf = ({ templateNo }: Block) => templates.find(({ number }) => number === templateNo)
    api.get('/operationalResources/getPageBlockTemplateList', ['pageNo', 'pageSize'], (call) => ({
      ldata: page(call, templates),
    }))
    api.get(
      '/operationalResources/getShowAreaList',
      ['pageNo', 'pageSize'],
      areaList.list({
        show: (one) => {
          // For an area without a block nothing is found; it is still listed, just without the
          // name and picture of a block.
          const shown = blockList.find(one.pageBlockNo)
          return {
            ...one,
            pageBlockName: shown?.name,
            pageBlockTemplateUrl: shown && templateOf(shown)?.previewImageUrl,
          }
        },
      }),
    )
    api.get('/operationalResources/getShowAreaDetail', ['areaSequence'], ({ text }) => ({
      mdata: { showAreaDto: areaList.rows.find((one) => one.areaSequence === text('areaSequence')) },
    }))
    api.post('/operationalResources/saveShowAreaDetail', ['number'], (call) => {
      areaList.save()(call)
      return saved
    })

    /* ---- nodes ---- */

    const nodesOf = (numbers: string[]) => numbers.flatMap((number) => nodeList.find(number) ?? [])
    // Splitting an empty text gives one empty entry, which the filter removes, so '' means no
    // nodes.
    const numbersIn = (list: string) => list.split(',').filter(Boolean)
    api.get('/navNode/getNavNodeList', [], () => ({ ldata: nodeList.rows }))
    api.get('/navNode/getHomeNavNodeList', [], () => ({
      mdata: { navNodeList: nodeList.rows.filter(({ targetType }) => targetType === 1) },
    }))
    api.get('/navNode/getNavNodeDetail', ['nodeNo'], ({ text }) => {
      const found = nodeList.get(text('nodeNo'))
      // Defaults for nodes without these fields: found is spread after them, so the time and
      // operator set by a save win.
      const facts = { createTime: daysAgo(40, '10:24'), updateTime: daysAgo(3, '16:08'), operator: '周牧之' }
      return { mdata: { navNodeDto: { ...facts, ...found, childNodeList: nodesOf(found.children) } } }
    })
    api.post('/navNode/createOrUpdateNavNode', ['type'], (call) => {
      const { text } = call
      // children replaces the whole former list, so the client has to send all that are to stay,
      // unlike the nodes of a block.
      const fields = {
        name: text('name'),
        iconUrl: text('iconUrl'),
        description: text('description'),
        targetType: Number(text('targetType')),
        targetParam: text('targetParam'),
        children: numbersIn(text('childNavNodeList')),
        updateTime: now(),
        operator: people.loggedIn(call).nickname,
      }
      // '2' changes a node, anything else adds one, whose id is one above the count of rows: with
      // eight nodes it is '9'.
      if (text('type') === '2') Object.assign(nodeList.get(text('number')), fields)
      else nodeList.add({ ...fields, id: String(nodeList.rows.length + 1) })
      return saved
    })
    api.get(
      '/navNode/removeNavNode',
      ['nodeNo', 'childNodeNo', 'operationResourceType'],
      ({ text }): Answer => {
        const without = (numbers: string[]) => numbers.filter((number) => number !== text('childNodeNo'))
        // With '0' nodeNo is a parent node, otherwise a block. Either way only the link is
        // removed, and the child node itself stays in the list.
        if (text('operationResourceType') === '0') {
          const parent = nodeList.get(text('nodeNo'))
          parent.children = without(parent.children)
        } else {
          const { content } = blockList.get(text('nodeNo'))
          // Taking '863001' out of '863001,863002' leaves '863002'; taking out the last one leaves
          // an empty text.
          content.nodeNoListStr = without(numbersIn(content.nodeNoListStr ?? '')).join(',')
        }
        return saved
      },
    )

    /* ---- blocks ---- */

    api.get(
      '/pageBlock/getPageBlockList',
      ['pageNo', 'pageSize'],
      blockList.list({
        show: (one) => ({
          numberStr: one.number,
          name: one.name,
          description: one.description,
          pageBlockTemplateNoStr: one.templateNo,
          pageBlockTemplateStr: templateOf(one)?.name,
        }),
      }),
    )
    api.get('/pageBlock/getPageBlockDetail', ['number'], ({ text }) => {
      // Takes templateNo out and renames number, so that the rest can be spread as it is.
      const { content, number: numberStr, templateNo: _, ...fields } = blockList.get(text('number'))
      const { productSourceType, channelList } = content.productListPageContentParam ?? {}
      // channelNo is the place of the channel in the list, the same index that getProductListPage
      // takes as channelIndex.
      return {
        mdata: {
          pageBLockDetail: {
            ...fields,
            numberStr,
            productSourceType,
            productList: content.featuredTemplateProductList?.flatMap(goodsOf),
            channelList: channelList?.map((channel, at) => ({ ...channel, channelNo: String(at) })),
            nodeList: nodesOf(numbersIn(content.nodeNoListStr ?? '')),
            linkAddress: content.linkAddress,
            takeOutSharePicPageContentParam: content.takeOutSharePicPageContentParam,
            bannerPageContentParamList: content.bannerPageContentParam,
          },
        },
      }
    })

    // Only names that are in the request are taken. On an update a field left out keeps its value,
    // while one sent empty is cleared.
    const fieldsOf = ({ sent }: Call): object =>
      Object.fromEntries(
        ['name', 'description', 'resourceZoneMainTitle', 'targetTypeStr', 'targetParam']
          .filter((name) => name in sent)
          .map((name) => [name, sent[name]]),
      )
    api.post('/pageBlock/insertPageBlock', ['pageBlockTemplateNoStr', 'pageContentParam'], (call) => {
      const templateNo = call.text('pageBlockTemplateNoStr')
      blockList.add({ ...fieldsOf(call), templateNo, content: call.json<Content>('pageContentParam') })
      return saved
    })
    api.post('/pageBlock/updatePageBlock', ['numberStr', 'pageContentParam'], (call) => {
      const changed = blockList.get(call.text('numberStr'))
      const content = call.json<Content>('pageContentParam')!
      // Read before the content is replaced below. With '863001,863002' stored and '863003' sent,
      // the result is '863001,863002,863003'. The client has to send just the new ones, as a
      // repeated number would be listed twice. All other content is replaced by what was sent.
      const { nodeNoListStr } = changed.content
      // Nodes are only added.
      if (nodeNoListStr)
        content.nodeNoListStr = [nodeNoListStr, content.nodeNoListStr].filter(Boolean).join(',')
      Object.assign(changed, fieldsOf(call), { content })
      return saved
    })
    api.post('/pageBlock/deletePageBlock', ['pageBlockNo'], (call) => {
      blockList.delete('pageBlockNo')(call)
      return saved
    })
    api.post('/pageBlock/getAddPageBlockProductList', ['allianceType', 'productIdListStr'], ({ text }) => ({
      ldata: allianceGoods
        .filter(({ itemId }) => text('productIdListStr').includes(itemId))
        .flatMap((goods) => goodsOf(entryOf(goods))),
    }))

    /* ---- as customers see them ---- */

    const goodsBlock = ({ text }: Call) => {
      // Blocks without a product list are refused here, so both callers can count on channels.
      const { name, content } = blockList.get(text('pageBlockNo'))
      if (!content.productListPageContentParam) throw new Refusal('页块不存在')
      return { name, ...content.productListPageContentParam }
    }
    api.get('/pageBlock/getProductListPageMsg', ['pageBlockNo'], (call) => {
      const { name: title, channelList } = goodsBlock(call)
      // A hidden name is sent as an empty text and not left out, as the place of a channel in the
      // list is the index by which its goods are asked for.
      const ldata = channelList.map((one) => ({ name: one.channelNameShowFlag ? one.channelName : '' }))
      return { mdata: { title }, ldata }
    })
    api.get(
      '/pageBlock/getProductListPage',
      ['pageBlockNo', 'channelIndex', 'pageNo', 'pageSize'],
      (call) => {
        const { productSourceType, channelList } = goodsBlock(call)
        // An index out of range gives undefined. Then no type matches, or there is no list, and
        // the page is empty instead of failing.
        const channel = channelList[Number(call.text('channelIndex'))]
        // A channel's type can be text such as '2' while that of goods is a number, so both are
        // compared as text.
        const isOfPlatform = ({ allianceType }: { allianceType: number }) =>
          String(allianceType) === String(channel?.channelAllianceType)
        const goods =
          productSourceType === '0'
            ? allianceGoods.filter(isOfPlatform)
            : channel?.productList.flatMap(goodsOf)
        return { ldata: page(call, goods ?? []) }
      },
    )
    // Each block with such content gives one entry, and the empty list drops the others. The title
    // goes by type, and a type that takeOutTypes doesn't have gives undefined.
    api.get('/pageBlock/getTakeOutSharePicPageBlock', ['pageNo', 'pageSize'], (call) => ({
      ldata: page(
        call,
        blockList.rows.flatMap(({ content: { takeOutSharePicPageContentParam: content } }) =>
          content ? { title: takeOutTypes[content.type], takeOutSharePicPageContentParam: content } : [],
        ),
      ),
    }))
  },
  examples: {
    'packageManager9/content-management/page-block-management/featured': { numberStr: '870003' },
    'packageManager9/content-management/page-block-management/product-list': { numberStr: '870001' },
    'packageManager9/content-management/page-block-management/home-nav': { numberStr: '870004' },
    'packageManager9/content-management/page-block-management/h5-container': { numberStr: '870006' },
    'packageManager9/content-management/page-block-management/waimaiShare': { numberStr: '870007' },
    'packageManager9/content-management/page-block-management/carousel': { numberStr: '870005' },
    'packageManager9/content-management/node-management/add-node': { number: '863001' },
    'packageManager9/content-management/area-management/add-area': { areaSequence: '1' },
  },
} satisfies SampleFeature
