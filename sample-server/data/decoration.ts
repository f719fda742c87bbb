/*
 * Builds the pages, blocks and targets of the sample app while the module loads. Helpers add a
 * record to one of three exported arrays: `target` and `block` derive its number from the length
 * of the array, `page` from the page's type. Pages hold the numbers of their blocks, whereas
 * blocks hold copies of their targets. Calls therefore have to run in the order written, and a
 * call put in between shifts the numbers after it. A few numbers are written out by hand, because
 * something refers to a record before it is made.
 */
import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'
import { SAVING_GUIDE } from './articles'
import { isBuilt } from './built'
import { banners, categories, STORIES, WHOLE_SHOP } from './catalogue'
import { templates } from './decorationCodes'
import { shop } from './entities'
import { materials } from './media'
import { POSTS } from './posts'

/* The pages of the sample tenant, as consoles edit them: every type of block stands on one of them. */

/** One criterion that a viewer meets or not; see `viewer.ts`. */
export interface ConditionRow {
  secondType: string | number
  /** "0" one of the selected options, "1" none of them, "2" the regular expression. */
  judgeType: string | number
  /**
   * Goes with `judgeType` "2"; the other two judge by `selectedList`.
   */
  regex?: string
  selectedList?: (string | number)[]
}

/** To whom something is shown. */
export interface Condition {
  /**
   * "0" comes with an empty list, as in `always`; "1" says that `conditions` count, as in
   * `whoMay`.
   */
  useConditionFlag: string | number
  /**
   * Rows in groups. `whoMay` makes one group with one row.
   */
  conditions: ConditionRow[][]
}

export interface PageRecord extends Row {
  remark: string
  title: string
  /**
   * Tells what the page is for, and usually gives its number. Pages made by `own` share the type
   * "0", so the type does not single one of those out.
   */
  type: string
  templateType: string
  /** 0 on phones, 1 on computers. */
  style: number
  /**
   * Here and below, a field ending in `No` holds the number of one block and one ending in
   * `NoList` those of several. A block may stand on many pages, as the tool bar does.
   */
  headerBlockNo?: string
  toolBlockNo?: string
  bodyBlockNoList?: string[]
  popupBlockNoList?: string[]
  pcHeaderBlockNo?: string
  topToolBlockNo?: string
  rightBodyBlockNoList?: string[]
  leftNavMenuBlockNo?: string
  backgroundMaterialNo?: string
  /** The one kind of terminal that gets this page: "0" Android, "1" iOS, "2" web, "3" and "4" mini programs. */
  terminalType?: string
  /** What the page wants to see: types of entities. */
  viewEntityTypeList?: string[]
  /**
   * JSON text, so it has to be parsed before use.
   */
  otherConfig?: string
  [field: string]: unknown
}

export interface BlockRecord extends Row {
  name: string
  description: string
  templateType: string
  /**
   * Both conditions start out as `always()`. A block that is meant for some viewers replaces this
   * one through its `fields`.
   */
  condition: Condition
  innerCondition: Condition
  [field: string]: unknown
}

export interface TargetRecord extends Row {
  name: string
  description: string
  /**
   * The kind of action, as a string although `target` is called with a number. It decides what
   * `targetParam` holds: a `pageNo` for "0", a `status` for orders, and so on.
   */
  targetType: string
  /** JSON text. */
  targetParam: string
  openMode: string
  [field: string]: unknown
}

const APP_NO = '100001'
const white = 'rgba(255,255,255,1)'
/**
 * A function and not a constant, so that each record gets an object of its own and changing the
 * condition of one leaves the others alone.
 */
const always = (): Condition => ({ useConditionFlag: '0', conditions: [] })
/** Who has the rights to a back office: "0" that of the system, "1" a business party's, "2" this app's. */
const whoMay = (...selectedList: string[]): Condition => ({
  useConditionFlag: '1',
  conditions: [[{ secondType: '2', judgeType: '0', selectedList }]],
})
/**
 * Creation lies 60 days before the last change: for 5 these are 65 and 5 days ago.
 */
const dates = (days: number) => ({ createTime: daysAgo(days + 60), updateTime: daysAgo(days, '16:20') })

/** The number of a picture in the material library. */
const fileOf = (address: string) => materials.find(({ url }) => url === address)?.number ?? '550000'
const icon = (name: string) => picture(`icon/${name}.svg`)

/* ---- targets: a record of its own, and a copy wherever a block has it ---- */

export const targets: TargetRecord[] = []

/**
 * Records a target and returns a copy for the block that shows it. The first gets 860001 and the
 * 21st 860021; the age in days starts over at 0 after twenty. Calling it has a lasting effect: the
 * record stays in `targets` even when the copy is thrown away, as `offered` may do.
 */
function target(name: string, iconUrl: string, targetType: number, param?: object) {
  const record: TargetRecord = {
    number: String(860001 + targets.length),
    ownerNo: APP_NO,
    name,
    description: '',
    nameColor: 'rgba(34,34,34,1)',
    iconMode: '0',
    iconUrl,
    iconMaterialFileNo: fileOf(iconUrl),
    iconText: { text: '', textColor: '#ffffff', backColor: 'random' },
    targetType: String(targetType),
    targetParam: param ? JSON.stringify(param) : '',
    openMode: '0',
    refreshInterval: '0',
    ...dates(targets.length % 20),
  }
  // Comes after the record is complete, since its number and dates are taken from the length
  // before the addition.
  targets.push(record)
  // The condition belongs to the place where the target is shown, so it is on the copy and not on
  // the record. The copy is shallow: `iconText` is still the same object in both.
  return { ...record, condition: always() }
}

/**
 * Numbers of the pages that `own` makes further down. They are fixed here because targets on
 * earlier pages lead to them before they exist.
 */
const PAGES = {
  materials: '900001',
  monitoring: '900002',
  code: '900003',
  people: '900004',
  stories: '900005',
  campus: '900006',
  meetings: '900007',
  showRoom: '900010',
  rankingRules: '900008',
  wall: '900009',
}
/**
 * The number that the first call of `block` gives out. It holds as long as the sharing block stays
 * the first one made.
 */
const SHARE_POPUP = '850001'

const toPage = (name: string, iconUrl: string, pageNo: string) => target(name, iconUrl, 0, { pageNo })
/**
 * One target for each category without a parent, found by the category's number. Keys that are
 * whole numbers, such as "310100", are listed in ascending order by `Object.values`, whatever
 * their order in `categories`; the home page shows them that way.
 */
const toCategory = Object.fromEntries(
  categories
    .filter(({ parentNo }) => !parentNo)
    .map(({ number, name, picture: iconUrl }) => [
      number,
      target(name, iconUrl, 1, { pageNo: Number(number) }),
    ]),
)
/**
 * Reuses the target of a top category and adds the words of the link. For a number that is not in
 * `toCategory` the spread adds nothing, and only `text` is left.
 */
const more = (text: string, categoryNo: string) => ({ ...toCategory[categoryNo], text })
/**
 * Made once and shown in two grids, so that both copies carry the same number.
 */
const invite = target('推荐有礼', icon('gift'), 20)

/* ---- blocks ---- */

export const blocks: BlockRecord[] = []

/** Adds a block, and gives its number. */
function block(templateType: number, name: string, fields: object = {}): string {
  // The template has to be in `templates`; for an unknown type `template` is undefined, and
  // reading its `type` throws while the module loads.
  const template = templates.find(({ type }) => type === String(templateType))!
  // Counted before the push, so the first block is 850001 and the next 850002. `fields` is spread
  // last below and can replace any of the defaults.
  const number = String(850001 + blocks.length)
  blocks.push({
    number,
    ownerNo: APP_NO,
    name,
    description: '',
    templateType: template.type,
    templateNo: template.number,
    templateName: template.name,
    condition: always(),
    innerCondition: always(),
    ...dates(blocks.length % 20),
    ...fields,
  })
  // Callers keep just the number: a page refers to its blocks and does not contain them.
  return number
}

const paper = { firstBackGroundColor: white, secondBackGroundColor: white }
const blush = { firstBackGroundColor: 'rgba(255,227,234,1)', secondBackGroundColor: 'rgba(255,244,238,1)' }
/**
 * Four platforms, of which the first is the default one. The same array is handed to several
 * blocks, so changing it in place would change them all.
 */
const platformConfigs = ['1', '2', '3', '4'].map((type) => ({
  type,
  supportFlag: '1',
  defaultFlag: type === '1' ? '1' : '0',
}))

/**
 * Settings common to the blocks of icons, with an empty link at the right of the title. A grid
 * that wants such a link gives it in `extra`, which is spread later.
 */
const plainIcons = {
  rightTextTarget: {},
  refreshTimeValue: '1',
  refreshTimeType: '4',
  targetDisplayScale: '1',
  targetDisplayColorType: '0',
  targetDisplayColor1: white,
  targetDisplayColor2: white,
}
/**
 * Puts all entries into one group whose name is not shown, as opposed to `tools`, which shows
 * several groups by name. `extra` comes last and so can replace the colours or the link beside the
 * title.
 */
const grid = (name: string, title: string, columns: number, entries: object[], extra: object = {}) =>
  block(16, name, {
    leftTitle: title ? { main: title } : {},
    ...plainIcons,
    categoryTargetConfig: {
      columns: String(columns),
      nameShowFlag: '0',
      categoryTargets: [{ name: '分类1', targets: entries }],
    },
    ...paper,
    ...extra,
  })
/**
 * Keeps the targets whose type `isBuilt` accepts. Since the arguments are made first, those left
 * out are in `targets` nonetheless and have used up a number.
 */
const offered = <T extends { targetType: string }>(...entries: T[]): T[] =>
  entries.filter(({ targetType }) => isBuilt(targetType))
/** What one can do, by subject: "store 23 商品" is a sign, the type of target, its name, and maybe what it is to show. */
const tools = (title: string, subjects: Record<string, string>, condition = always()) =>
  block(16, title, {
    leftTitle: {},
    ...plainIcons,
    categoryTargetConfig: {
      columns: '4',
      nameShowFlag: '1',
      categoryTargets: Object.entries(subjects)
        .map(([name, rows]) => ({
          name,
          targets: offered(
            ...rows
              .trim()
              .split(/\s{2,}/)
              .map((row) => {
                // Rows are parted by two or more blanks, line breaks included, and the parts of a
                // row by one. Neither a label nor the JSON may therefore contain a blank: the JSON
                // would be cut off at it and fail to parse. "package 23 商品" gives the icon
                // `package`, type 23 and no parameter.
                const [sign, type, label, param] = row.split(' ') as [string, string, string, string?]
                // The parameter is parsed here and turned into text again by `target`, so broken
                // JSON shows up while the module loads. Without one, `targetParam` is empty.
                return target(label, icon(sign), Number(type), param ? JSON.parse(param) : undefined)
              }),
          ),
        }))
        .filter(({ targets }) => targets.length),
    },
    ...paper,
    condition,
  })
/**
 * The link "更多" and the goods belong to the same category. `extra` may replace what is set before
 * it; today's offers switch on the countdown and take the pink background that way.
 */
const shelf = (main: string, sub: string, bottomCategoryNo: string, extra: object = {}) =>
  block(17, main, {
    leftTitle: { main, sub },
    countdownShowFlag: '0',
    rightTextTarget: more('更多', bottomCategoryNo),
    bottomCategoryNo,
    bottomCategoryName: categories.find(({ number }) => number === bottomCategoryNo)?.name,
    productListShowType: '3',
    ...paper,
    ...extra,
  })
/** `targetType`: "0" the category `targetNo`, "1" that of the page's query, "2" all of the shop. */
const goodsOf = (name: string, targetType: string, extra: object = {}) =>
  block(21, name, {
    targetType,
    targetNo: '',
    showCurrentTarget: true,
    sortBarType: '1',
    productListShowType: '2',
    showSales: true,
    filterEnableStatus: '1',
    filterTypes: [],
    ...extra,
  })

// Has to remain the first block: its number is 850001, which `SHARE_POPUP` repeats for the target
// on the home page that opens it. Any block made earlier would take that number.
block(36, '分享小集', {
  weChatFriendDataType: '1',
  weChatFriendTitle: `${shop.name}：${shop.slogan}`,
  weChatFriendShareImg: shop.logo,
  weChatFriendShareMaterialNo: fileOf(shop.logo),
  weChatFriendDescription: shop.introduction,
  weChatFriendCircleDataType: '0',
  weChatFriendCircleShareMaterialNo: '',
  weChatFriendCircleShareImg: '',
  weChatFriendCircleTitle: '',
  imgDataType: '0',
  imgShareMaterialNoList: [],
  imgShareImgList: [],
  imgTitle: '',
  imgTextList: ['', '', '', '', ''],
})

/**
 * One header for many pages. They hold its number, so a change here shows on all of them.
 */
const header = block(10, '白色页头', { headingRowShowFlag: '0', whetherFixedHeader: '1', ...paper })
const tabBar = block(9, '底部工具栏', {
  textColor: 'rgba(102,102,102,1)',
  selectedTextColor: 'rgba(255,18,96,1)',
  ...paper,
  buttons: [
    'house 首页',
    'layout-grid 分类',
    'message-circle 消息',
    'shopping-cart 购物车',
    'user-round 我的',
  ].map((button, index) => {
    // The word before the blank names two pictures: "house" stands for `line/house.svg` and, when
    // selected, `line-on/house.svg`.
    const [name, text] = button.split(' ')
    const [iconMaterialUrl, selectedIconMaterialUrl] = [`line/${name}.svg`, `line-on/${name}.svg`].map(
      picture,
    )
    // The place in the list decides where a button leads: index 0 goes to page 910001 of type "1",
    // index 4 to 910005 of type "5". Changing the order of the buttons without the types of the
    // pages would send them to the wrong ones.
    return {
      text,
      iconMaterialNo: fileOf(iconMaterialUrl),
      iconMaterialUrl,
      selectedIconMaterialNo: fileOf(selectedIconMaterialUrl),
      selectedIconMaterialUrl,
      pageNo: String(910001 + index),
      pageType: String(index + 1),
      pageRemark: text,
      enableFlag: '1',
    }
  }),
})

/**
 * This block and the next are made here, and placed on their pages by `own` near the end. Moving
 * them there would change the numbers of the blocks in between.
 */
const friends = block(21, '小集朋友', {
  targetType: '0',
  targetNo: 'friends',
  targetName: '小集朋友',
  showCurrentTarget: false,
  filterEnableStatus: '1',
  filterTypes: [2],
  productListShowType: '4',
  sortBarType: '0',
})
const stories = block(21, '小集故事', {
  targetType: '0',
  targetNo: STORIES,
  targetName: '小集故事',
  showCurrentTarget: false,
  filterEnableStatus: '1',
  filterTypes: [1],
  productListShowType: '1',
  sortBarType: '2',
})

/* ---- pages ---- */

export const pages: PageRecord[] = []

/**
 * The number follows from the type, so "24" becomes 910024; `fields` can set another, as pages of
 * type "0" must, since they would all be 910000. Each page was changed one day earlier than the
 * one before it. Blocks and targets in the arguments are made before the page itself is added.
 */
const page = (type: string, remark: string, title: string, fields: Partial<PageRecord> = {}) =>
  pages.push({
    number: String(910000 + Number(type)),
    ownerNo: APP_NO,
    remark,
    title,
    type,
    templateType: '1',
    style: 0,
    backgroundType: '0',
    backgroundImgTile: 0,
    firstBackGroundColor: white,
    secondBackGroundColor: white,
    loginPageStyle: 0,
    ...dates(pages.length),
    ...fields,
  })

// Banners reuse the targets of the categories and only replace the name and the picture, so they
// add nothing to `targets`. Today's offers and the category grid depend on `toCategory` as well.
page('1', '首页', shop.name, {
  headerBlockNo: block(10, '首页页头', { headingRowShowFlag: '0', whetherFixedHeader: '1', ...blush }),
  toolBlockNo: tabBar,
  popupBlockNoList: [block(13, '剪切板商品', { platformConfigs })],
  bodyBlockNoList: [
    block(11, '首页搜索', {
      fixedFlag: 1,
      ...blush,
      searchContent: '龙井、青瓷、桂花糕',
      platformConfigs,
      leftTargets: [],
      rightTargets: [target('扫一扫', picture('line/scan-line.svg'), 67, { actionType: '0' })],
    }),
    block(15, '首页横幅', {
      imgHeight: '160',
      ...paper,
      imgTargets: banners.map(({ picture: imgUrl, title, category }) => ({
        ...toCategory[category],
        name: title,
        imgUrl,
        imgMaterialNo: fileOf(imgUrl),
      })),
    }),
    grid('首页类目', '', 5, Object.values(toCategory)),
    shelf('今日限时', '每天零点更新', '310100', { countdownShowFlag: '1', ...blush }),
    grid(
      '小集服务',
      '小集服务',
      4,
      [
        toPage('小集故事', icon('book-open'), PAGES.stories),
        toPage('分享素材', icon('images'), PAGES.materials),
        invite,
        target('联系客服', icon('headset'), 11),
      ],
      {
        rightTextTarget: {
          ...target('分享小集', icon('share-2'), 46, { popupBlockNo: SHARE_POPUP }),
          text: '分享给好友',
        },
      },
    ),
    // No category of its own: all there are.
    goodsOf('全部商品', '0', { targetNo: WHOLE_SHOP, targetName: '全部商品' }),
  ],
})
// Reached from the tool bar as 910002, which its type "2" provides.
page('2', '分类', '分类', {
  headerBlockNo: header,
  toolBlockNo: tabBar,
  bodyBlockNoList: [
    block(22, '全部类目', {
      sortBarType: '1',
      categoryIconShowFlags: [2],
      productListShowType: '0',
      showSales: true,
    }),
  ],
})
page('3', '消息', '消息', { toolBlockNo: tabBar, bodyBlockNoList: [block(26, '消息')] })
page('4', '购物车', '购物车', {
  headerBlockNo: header,
  toolBlockNo: tabBar,
  bodyBlockNoList: [block(25, '购物车')],
})
// What a viewer sees here depends on conditions at two levels: the block "店铺管理" as a whole is for
// those with rights to this app, while single targets in "常用工具" have their `condition` replaced
// after the copy is made. The three order targets with a `status` and the one without it share the
// type 10.
page('5', '我的', '我的', {
  backgroundType: '1',
  backgroundColorCss: '#f7f7f7',
  toolBlockNo: tabBar,
  bodyBlockNoList: [
    block(27, '我的信息', {
      firstBackGroundColor: 'rgba(255,92,143,1)',
      secondBackGroundColor: 'rgba(255,18,96,1)',
      displayedCondition: '1',
      configTarget: target('设置', icon('settings'), 14),
    }),
    tools(
      '店铺管理',
      {
        经营: `
          package 23 商品  receipt-text 28 订单  users 27 客户  wallet 65 资金  store 25 店铺  truck 26 物流模板
          boxes 24 商品类目  layout-grid 45 商城类目`,
        内容: `
          newspaper 76 内容  folder-tree 78 内容类目  image 31 素材  share-2 33 分享发布  contact 73 名片
          send 222 推送  headset 64 聊天设置  messages-square 12 消息`,
        推广: `
          credit-card 29 会员卡  trending-up 30 销售  qr-code 34 二维码  scan-qr-code 35 创建灵活码
          circle-plus 36 创建普通码  footprints 37 访问记录  chart-line 38 访问统计  bell 39 公众号
          app-window 40 小程序`,
        服务: `
          handshake 83 服务商  hand-helping 84 申请服务商  megaphone 92 需求  forward 90 分发需求
          clipboard-list 96 任务单  file-search 97 进件审核  waypoints 100 分发员  clipboard-check 103 审核员
          badge-check 117 达人审核  wrench 223 报修分配 {"title":"报修分配","viewType":0}
          calendar-heart 209 邀约 {"isAdmin":true}`,
        设置: `
          palette 32 应用装修  smartphone 44 应用  log-in 47 登录注册  shield-check 48 权限  globe 41 域名
          monitor-check 43 数据监控  arrow-left-right 61 切换后台`,
      },
      whoMay('2'),
    ),
    grid('我的订单', '我的订单', 4, [
      target('待付款', icon('wallet-cards'), 10, { status: '0' }),
      target('待发货', icon('package-open'), 10, { status: '1' }),
      target('待收货', icon('truck'), 10, { status: '2' }),
      target('全部订单', icon('receipt-text'), 10),
    ]),
    block(28, '我的资产', {
      assetsAccountList: [
        ['客户主体基本账户', '我的余额', 'rgba(255,241,244,1)', '去提现'],
        ['客户主体积分卡', '我的积分', 'rgba(255,247,232,1)', '去使用'],
        ['客户主体消费卡', '消费卡', 'rgba(238,247,241,1)', '查看'],
        ['客户主体权益包', '权益包', 'rgba(240,243,251,1)', '查看'],
      ].map(([title, leftTitle, backgroundColor1, buttonText]) => ({
        title,
        leftTitle,
        textColor: 'rgba(34,34,34,1)',
        backgroundColorType: '0',
        backgroundColor1,
        backgroundColor2: white,
        buttonText,
        buttonColor: 'rgba(255,213,224,1)',
        specifiedMode1: [],
        specifiedMode2: [],
      })),
    }),
    grid('常用工具', '常用工具', 4, [
      { ...target('业务后台', icon('briefcase-business'), 21), condition: whoMay('1') },
      ...offered({ ...target('系统后台', icon('server-cog'), 22), condition: whoMay('0') }),
      target('我的名片', icon('contact'), 75),
      target('实名认证', icon('id-card'), 200),
      invite,
      target('转链工具', icon('link'), 13),
      target('切换用户', icon('user-cog'), 66),
      { ...toPage('监控提醒', icon('bell-ring'), PAGES.monitoring), condition: whoMay('2') },
      toPage('做二维码', icon('qr-code'), PAGES.code),
      toPage('小集朋友', icon('users-round'), PAGES.people),
      target('省钱攻略', icon('piggy-bank'), 80, { contentNo: SAVING_GUIDE }),
      toPage('云栖园区', icon('building-2'), PAGES.campus),
    ]),
    tools('更多服务', {
      约见: `
        coffee 0 约茶友 {"pageNo":"${PAGES.meetings}"}  camera 0 动态广场 {"pageNo":"${PAGES.wall}"}
        map-pinned 201 邀约广场  calendar-heart 202 我的邀约  sparkles 206 秀场  ticket 203 活动报名
        trophy 204 人气排行  user-plus 110 分享邀请  badge-check 111 达人认证  calendar-clock 207 接单管理
        receipt-text 72 Quessa我的  user-round-pen 208 个人资料  tags 116 能力标签  tag 119 属性标签
        phone-call 115 紧急联系人  siren 113 一键报警`,
      推广: `
        hand-coins 15 收益记录  users 16 销售团队  network 17 团队架构  bike 18 美团外卖
        ticket-percent 19 饿了么红包`,
      周转: `
        gem 86 发布典当  banknote 87 发布垫资  landmark 88 发布贷款  megaphone 89 我的需求
        clipboard-list 93 我的任务  store 85 申请店铺  handshake 84 申请服务商`,
    }),
  ],
})

// Has no title and no category of its own: the block takes the category from the query of the
// page.
page('7', '类目商品', '', { headerBlockNo: header, bodyBlockNoList: [goodsOf('类目商品', '1')] })
/* What readers may earn by sharing goods. */
page('9', '商品详情', '详情', {
  templateType: '2',
  otherConfig: JSON.stringify({ showCommissionAmount: true }),
})
// The goods here are all of the shop, chosen by "2", and `showSales` is switched off over the
// default of `goodsOf`.
page('24', '店铺首页', '店铺', {
  headerBlockNo: header,
  bodyBlockNoList: [
    block(56, '店铺信息', { shopDesignatedType: '0', sellerShopNo: shop.number }),
    goodsOf('店铺商品', '2', { showSales: false }),
  ],
})
// Has the same `otherConfig` as the page of goods, and no blocks of its own.
page('25', '导购详情', '详情', {
  templateType: '2',
  otherConfig: JSON.stringify({ showCommissionAmount: true }),
})
page('26', '客户设置', '设置', { templateType: '10' })
page('27', '名片详情', '名片详情', { headerBlockNo: header, bodyBlockNoList: [block(57, '名片')] })
page('28', '登录页', '登录', { templateType: '11' })

/* Posts of the club, and the contest: the three tabs over it lead to the show room, the ranking and the way in. */
const posts = { specifiedCategoryNo: POSTS, specifiedCategoryName: '会员动态' }
/**
 * Shared by the ranking, the registration and the show room, so their tabs carry the same three
 * targets with the same numbers.
 */
const contest = {
  ...posts,
  targetList: [
    { name: '秀场', target: target('秀场', icon('sparkles'), 206) },
    { name: '排行', target: target('人气排行', icon('trophy'), 204) },
    { name: '报名', target: target('活动报名', icon('ticket'), 203) },
  ],
}
/** `markNoType`: 0 the viewer's own, 1 those of the member of the page, 2 everybody's. */
const screening = (names: Record<string, number>) =>
  Object.entries(names).map(([name, markNoType]) => ({ name, conditTypes: [], markNoType }))

// Shows the posts of the member whose page it is, hence `markNoType` 1.
page('29', '小集朋友', '小集朋友', {
  headerBlockNo: header,
  bodyBlockNoList: [
    block(62, '达人信息', { showOrderButton: '1' }),
    block(60, 'TA的动态', { ...posts, screeningList: screening({ TA的动态: 1 }) }),
  ],
})
// The rules to accept before posting are in `otherConfig`, as JSON text and not as a block.
page('30', '发布动态', '发布动态', {
  headerBlockNo: header,
  bodyBlockNoList: [block(61, '发布动态', posts)],
  otherConfig: JSON.stringify({
    popupTitle: '发布须知',
    popupItemList: [
      '请发布自己拍摄的图片和视频，尊重他人的肖像和作品。',
      '请不要公开电话、住址等个人信息。',
      '广告、虚假和不友善的内容会被移除。',
    ],
  }),
})
page('31', '人气排行', '人气排行', {
  headerBlockNo: header,
  bodyBlockNoList: [block(65, '人气排行', contest)],
})
page('32', '活动报名', '活动报名', {
  headerBlockNo: header,
  bodyBlockNoList: [block(64, '活动报名', contest)],
})
// The same type of block as on a member's page, but limited by `markNoType` 0 to the viewer's own
// posts, from which one is chosen.
page('33', '选择动态报名', '选择动态', {
  headerBlockNo: header,
  bodyBlockNoList: [block(60, '我的动态', { ...posts, screeningList: screening({ 我的动态: 0 }) })],
})

/** What stands on the sheet that shares something of the club. */
const shareSheet = (name: string, ...configTargetList: object[]) => [block(68, name, { configTargetList })]
/**
 * Three ways to pass on a finished picture. The targets are made once; the three sheets below are
 * blocks of their own that hold these same objects.
 */
const sendPoster = [
  target('保存图片', icon('download'), 211),
  target('微信好友', picture('platform/wechat.svg'), 213),
  target('朋友圈', icon('aperture'), 217),
]
// Uses other types than `sendPoster` for the same two platforms: 214 and 218 here, 213 and 217
// there. They are not interchangeable just because the names agree.
page('34', '邀约详情分享', '邀约详情', {
  popupBlockNoList: shareSheet(
    '分享邀约',
    target('微信好友', picture('platform/wechat.svg'), 214),
    target('朋友圈', icon('aperture'), 218),
    target('复制链接', icon('copy'), 210),
    target('邀约海报', icon('image'), 220),
  ),
})
page('35', '动态海报', '分享图片', { popupBlockNoList: shareSheet('分享动态', ...sendPoster) })
page('36', '邀请海报', '分享邀请', { popupBlockNoList: shareSheet('分享邀请', ...sendPoster) })
page('37', '邀约海报', '邀约海报', { popupBlockNoList: shareSheet('分享邀约海报', ...sendPoster) })

// Adds the sheet to the page of type "4" after that page was made, so it has to stay below it. If
// no page had this type, the assignment would throw.
pages.find(({ type }) => type === '4')!.popupBlockNoList = shareSheet(
  '分享秀场',
  target('微信好友', picture('platform/wechat.svg'), 214),
  target('朋友圈', icon('aperture'), 218),
  target('复制链接', icon('copy'), 210),
  target('动态海报', icon('image'), 221),
)

/**
 * Makes a page with a fixed number from `PAGES`, the common header and the blocks given. The title
 * serves as the remark too. It takes no other fields, so further ones have to be set afterwards.
 */
const own = (number: string, title: string, ...bodyBlockNoList: string[]) =>
  page('0', title, title, { number, headerBlockNo: header, bodyBlockNoList })
own(PAGES.materials, '分享素材', block(30, '分享发圈'))
own(PAGES.monitoring, '监控提醒', block(35, '监控事件'), block(34, '监控通知'))
// Looked up by number, since the type "0" is shared by all pages that `own` makes.
pages.find(({ number }) => number === PAGES.monitoring)!.otherConfig = JSON.stringify({ needLoginFlag: 1 })
own(PAGES.code, '做二维码', block(33, '二维码'))
own(PAGES.people, '小集朋友', friends)
own(PAGES.stories, '小集故事', stories)
own(PAGES.meetings, '约茶友', block(63, '邀约广场'))
// Two tabs over the posts: everybody's (2) and the viewer's own (0).
own(
  PAGES.wall,
  '小集动态',
  block(60, '小集动态', { ...posts, screeningList: screening({ 推荐: 2, 我的: 0 }) }),
)
// The shared tabs of the contest plus a choice between everybody's posts and one's own.
own(PAGES.showRoom, '秀场', block(66, '秀场', { ...contest, screeningList: screening({ 全部: 2, 我的: 0 }) }))
own(
  PAGES.rankingRules,
  '排行说明',
  block(32, '排行说明', {
    leftTitle: { main: '人气怎么算' },
    rightTextTarget: {},
    text: '收到一个点赞，人气值加一。\n邀请一位新朋友完成注册，人气值加二十。\n人气值相同时，先达到的人排在前面。',
  }),
)
// The two tabs of services depend on `offered`: a subject none of whose types is built disappears.
// The three entries for repairs share the type 223 and differ in `viewType`, which their
// parameters carry.
own(
  PAGES.campus,
  '云栖园区',
  block(69, '切换楼盘', { enableEntityType: 11 }),
  block(12, '园区搜索', {
    backgroundImageUrl: picture('article/3.svg'),
    backgroundImageMaterialFileNo: fileOf(picture('article/3.svg')),
    searchContent: '',
    platformConfigs,
    leftTargets: [],
    rightTargets: [],
  }),
  tools('园区服务', {
    生活缴费:
      'zap 225 电费  droplets 226 水费  key-round 227 租金  lock 228 押金  building 229 物业费  gauge 230 能耗费',
    园区服务: 'users 224 住户信息  plug-zap 231 用电分析  waves 232 用水分析',
  }),
  grid('报事报修', '报事报修', 4, [
    target('报事报修', icon('wrench'), 223, { title: '报事报修', viewType: 1 }),
    target('待我实施', icon('hammer'), 223, { title: '待我实施', viewType: 3 }),
    target('待我验收', icon('clipboard-check'), 223, { title: '待我验收', viewType: 2, executeStatus: 4 }),
  ]),
)

/* ---- on computers ---- */

const toHome = target('电脑端首页', icon('house'), 10001, { pageNo: '920001' })
/**
 * This target and the one above name their pages by fixed numbers, because the menus that need
 * them are made before the pages.
 */
const toToday = target('今日概况', icon('chart-line'), 10001, { pageNo: '920002' })
/**
 * The menu that `pcPage` puts on a page unless told otherwise.
 */
const topMenu = block(10002, '顶部导航', {
  defaultHeaderFlag: '1',
  topNavPosition: '0',
  ...paper,
  textColor: 'rgba(0,0,0,1)',
  selectedTextColor: 'rgba(255,18,96,1)',
  leftLogoMaterialFileList: [{ number: fileOf(shop.logo), url: shop.logo }],
  leftLogoMaterialFileNoList: [fileOf(shop.logo)],
  topNavMenuCentralList: [
    { name: '首页', target: toHome, children: [] },
    {
      name: '今日概况',
      target: toToday,
      children: [],
    },
  ],
  topNavMenuRightList: [],
})
const dark = 'rgba(34,34,34,1)'
/**
 * Where a chart stands, as the corners of a rectangle: `chart(9, 0, 12, 1)` begins at column 9 of
 * row 0 and ends at column 12 of row 1. The numbers become strings. Without a title the spread
 * adds nothing, so the fields for the title box are missing altogether.
 */
const chart = (left: number, top: number, right: number, bottom: number, title?: string) => ({
  abscissaTopLeft: String(left),
  ordinateTopLeft: String(top),
  abscissaBottomRight: String(right),
  ordinateBottomRight: String(bottom),
  fontColor: dark,
  ...(title && {
    title,
    subtitle: '',
    titleFontColor: dark,
    subTitleFontColor: 'rgba(153,153,153,1)',
    titleBoxBackShadow: '0',
    titleBoxBackColor: 'rgba(255,241,244,1)',
  }),
})
/**
 * `dataDefine` is the name by which the data are asked for, so it has to match one that the server
 * knows.
 */
const source = (dataDefine: string) => ({
  dataSourceType: 1,
  dataDefine,
  dataRowMax: '10',
  refreshInterval: 60000,
})
/**
 * `param` names the field of a data row that is shown. `type` says what part it plays: 1 a column
 * of a table, 2 the abscissa, 3 a value, 4 the name of a value, 5 an icon, 6 a text, 7 a unit.
 * Columns with an order get their `sequence` from the caller.
 */
const column = (type: number, name: string, param: string, title?: string) => ({
  name,
  type,
  param,
  title,
  sourceType: 1,
  displayType: '2',
  FileList: [],
  imageList: [],
})
/**
 * Numbers are given in full here, and agree with what `page` would derive: 910000 + 10001 =
 * 920001. `fields` comes last and may take the menu away again.
 */
const pcPage = (number: string, type: string, title: string, fields: Partial<PageRecord>) =>
  page(type, title, title, {
    number,
    templateType: '8',
    style: 1,
    enableEntityTypeList: ['3', '8'],
    viewEntityTypeList: ['8'],
    pcHeaderBlockNo: topMenu,
    ...fields,
  })

// The four entries at the left all lead to today's figures; they differ in nothing but their
// names.
pcPage('920001', '10001', '首页', {
  topToolBlockNo: block(10110, '切换应用', { enableAreaLabel: '当前应用', enableAreaType: '1' }),
  leftNavMenuBlockNo: block(10003, '左侧导航', {
    defaultNavigation: '1',
    ...paper,
    textColor: 'rgba(0,0,0,1)',
    selectedTextColor: 'rgba(255,18,96,1)',
    leftNavMenuList: ['今日概况', '商品', '订单', '客户'].map((name) => ({
      name,
      logo: '',
      logoMaterialUrl: icon('store'),
      logoMaterialFileNo: '',
      children: [],
      rightTextTarget: { ...toToday, text: ' ' },
    })),
  }),
  rightBodyBlockNoList: [
    block(10118, '常用入口', {
      cardStyle: '1',
      leftTitle: { main: '常用入口' },
      titleTextColor: dark,
      subTitleTextColor: dark,
      titleBoxColor: 'rgba(255,241,244,1)',
      shadowBoxFlag: '0',
      rightTextTarget: {},
      navigationTargetList: [
        {
          subTitle: '查看今天的订单和客户',
          target: toToday,
        },
        { subTitle: '回到首页', target: toHome },
      ],
    }),
  ],
})
// The six rectangles fill a width of 12 without overlapping: a greeting and the date in row 0 to
// 1, the figures in 1 to 4, two charts side by side in 4 to 9, parted at column 7, and the table
// in 9 to 14. Making one larger means moving its neighbours.
pcPage('920002', '10002', '今日概况', {
  rightBodyBlockNoList: [
    block(10115, '欢迎词', { chartBlock: { ...chart(0, 0, 9, 1), content: '早上好，今天也好好喝茶' } }),
    block(10117, '日期', { chartBlock: chart(9, 0, 12, 1) }),
    block(10114, '今日数字', {
      chartBlock: {
        ...chart(0, 1, 12, 4, '今日'),
        style: '1',
        rowCount: '1',
        columnCount: '4',
        dataSource: source('今日统计'),
        dataColumn: [
          column(5, '图标', 'icon'),
          column(6, '文案', 'name'),
          { ...column(3, '数值', 'value'), sequence: 1 },
          column(7, '单位', 'unit'),
        ],
      },
    }),
    block(10112, '一周订单', {
      chartBlock: {
        ...chart(0, 4, 7, 9, '一周订单'),
        dataSourceList: [
          {
            ...source('每日订单'),
            dataName: '订单',
            sequence: 0,
            dataColumn: [
              column(2, '横坐标', 'day', '日期'),
              { ...column(3, '数值1', 'count', '订单数'), sequence: 1 },
            ],
          },
        ],
      },
    }),
    block(10113, '品类占比', {
      chartBlock: {
        ...chart(7, 4, 12, 9, '品类占比'),
        style: '2',
        dataSource: source('品类销售'),
        dataColumn: [
          column(4, '数值名', 'category', '品类'),
          { ...column(3, '数值', 'amount', '金额'), sequence: 1 },
        ],
      },
    }),
    block(10111, '热卖商品', {
      chartBlock: {
        ...chart(0, 9, 12, 14, '热卖商品'),
        rollingFlag: '1',
        rowCount: '5',
        rollInterval: 2000,
        dataSource: source('商品销量'),
        dataColumn: ['商品', '销量', '金额'].map((title, sequence) => ({
          ...column(1, `第${sequence + 1}列`, ['name', 'count', 'amount'][sequence]!, title),
          width: '',
          sequence,
        })),
      },
    }),
  ],
})
// The explicit `undefined` removes the menu that `pcPage` sets by default; leaving the field out
// would keep it.
pcPage('920016', '10016', '登录', {
  pcHeaderBlockNo: undefined,
  rightBodyBlockNoList: [
    block(10020, '登录', {
      ...paper,
      leftLogoMaterialFileList: [{ number: fileOf(shop.logo), url: shop.logo }],
    }),
  ],
})
