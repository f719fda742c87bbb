import { defineAsyncComponent, type Component } from 'vue'
import { isOneOf, sameCode, type Code, type CodeRow } from '@/common/codes'
import { overEmpty } from '@/common/tools/draft'
import { deepClone } from '@/common/tools/utils'
import type { Checks } from '@/composables/checks'
import { emptyBlock, readBlock, type AppPageBlock } from './block'
import { firstSettings, videoChecks } from './editors/video'
import { openChart, saveChart, type ChartBlock } from './pc/chart'
import { openSideNavigation, withPictureNumbers } from './pc/navigation'

/**
 * A type of block. Its editor has the block as its model, and changes its fields in place:
 * `const block = defineModel<SearchBlock>({ required: true })`. See useDecoration for what else it can know.
 */
interface BlockKind<Block extends AppPageBlock = AppPageBlock> {
  /** The server names those of PC pages. */
  name?: string
  /** A bar, a popup, or what covers all of its place: nothing of a background would be seen behind it. */
  covers?: boolean
  /** Without an editor, it has only what all blocks have. */
  load?: () => Promise<{ default: Component }>
  /** What a new one begins with, in place of or beside what all begin with. */
  empty?: object
  /** What none lacks, new or stored: what its editor goes through, and what readers take for granted. */
  filled?: object
  /** As its editor needs it, new or stored. */
  open?: (block: Block) => Block
  check?: (block: Block) => Checks
  /** What is saved, where that isn't the block as it stands. */
  save?: (block: Block) => Block
}

const colours = (first: string, second = first) => ({
  firstBackGroundColor: first,
  secondBackGroundColor: second,
})
const white = 'rgba(255,255,255,1)'
const blush = colours('rgba(250,155,166,1)', 'rgba(253,198,229,1)')
const grey = 'rgba(94,94,94,1)'
const texts = { textColor: grey, selectedTextColor: 'rgba(244,85,142,1)' }

const titled = { leftTitle: {}, rightTextTarget: {} }
const titleLook = {
  ...titled,
  textColor: grey,
  titleTextColor: 'rgba(240,162,178,1)',
  titleBoxColor: 'rgba(153,153,153,1)',
  shadowBoxFlag: '1',
  subTitleTextColor: grey,
}
const goodsBelow = { bottomCategoryNo: '', bottomCategoryName: '' }
const tabs = { targetList: [], screeningList: [], position: 1 }

const search = { searchContent: '', leftTargets: [], rightTargets: [] }
const platforms = {
  platformConfigs: ['1', '2', '3', '4'].map((type) => ({
    type,
    supportFlag: '1',
    defaultFlag: type === '1' ? '1' : '0',
  })),
}

const category = { sortBarType: '0', showSales: false, productListShowType: '0' }
const categoryFilled = { productListShowType: '2', showSort: true }

const button = {
  text: '',
  iconMaterialNo: '',
  iconMaterialUrl: '',
  selectedIconMaterialNo: '',
  selectedIconMaterialUrl: '',
  pageNo: '',
  pageType: '',
  pageRemark: '',
  enableFlag: 1,
}
type Button = Partial<typeof button>

const noFriendShare = { weChatFriendShareMaterialNo: '', weChatFriendShareImg: '', weChatFriendTitle: '' }
const noCircleShare = {
  weChatFriendCircleShareMaterialNo: '',
  weChatFriendCircleShareImg: '',
  weChatFriendCircleTitle: '',
}
const noPictures = {
  imgShareMaterialNoList: [],
  imgShareImgList: [],
  imgTitle: '',
  imgTextList: ['', '', '', '', ''],
}
/** A way of sharing that gets all from the page keeps nothing of its own. */
const withoutUnusedShares = (block: AppPageBlock): AppPageBlock => ({
  ...block,
  ...(sameCode(block.weChatFriendDataType, 0) && noFriendShare),
  ...(sameCode(block.weChatFriendCircleDataType, 0) && noCircleShare),
  ...(sameCode(block.imgDataType, 0) && noPictures),
})

const chart = (load: BlockKind['load']) => ({
  load,
  open: (block: ChartBlock): ChartBlock => ({ ...block, chartBlock: openChart(block) }),
  save: saveChart,
})

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each editor knows its own fields
const kinds: Record<number, BlockKind<any>> = {
  9: {
    name: '标准工具栏',
    covers: true,
    load: () => import('./editors/ToolBar.vue'),
    empty: { ...colours(white), ...texts, backColor: '#0000FF' },
    filled: { buttons: Array.from({ length: 5 }, () => button) },
    check: ({ buttons }: { buttons: Button[] }) =>
      buttons.flatMap(({ text, iconMaterialNo, pageNo }, index) => [
        [!text, `请输入按钮${index + 1}文字`],
        [!iconMaterialNo, `请选择按钮${index + 1}图标`, `icon ${index}`],
        [!pageNo, `请选择按钮${index + 1}页面`],
      ]),
  },
  10: {
    name: '标准页头',
    covers: true,
    load: () => import('./editors/PageHeader.vue'),
    empty: colours(white),
    filled: { homeButtonShowFlag: '0' },
  },
  11: {
    name: '标准搜索栏',
    covers: true,
    load: () => import('./editors/SearchBar.vue'),
    empty: { ...blush, ...search },
    filled: platforms,
  },
  12: {
    name: '嵌入图片搜索栏',
    covers: true,
    load: () => import('./editors/SearchBar.vue'),
    empty: search,
    filled: platforms,
  },
  13: {
    name: '搜索弹窗',
    covers: true,
    load: () => import('./editors/SearchPopup.vue'),
    filled: platforms,
  },
  15: {
    name: '轮播横幅',
    covers: true,
    load: () => import('./editors/Carousel.vue'),
    empty: { ...colours('rgba(255,255,255,.1)'), imgHeight: '300' },
    filled: { imgTargets: [] },
    check: ({ imgHeight, imgTargets }: { imgHeight?: string; imgTargets: { imgMaterialNo?: string }[] }) => [
      [!imgHeight, '请输入正确的高度'],
      [imgTargets.some(({ imgMaterialNo }) => !imgMaterialNo), '请选择图片'],
    ],
  },
  16: {
    name: '分类导航',
    load: () => import('./editors/CategoryNavigation.vue'),
    empty: {
      ...colours(white),
      ...titleLook,
      refreshTimeValue: '1',
      refreshTimeType: '4',
      targetDisplayScale: '1',
      targetDisplayColorType: '0',
      targetDisplayColor1: white,
      targetDisplayColor2: white,
    },
    filled: {
      categoryTargetConfig: {
        columns: '4',
        nameShowFlag: '0',
        categoryTargets: [{ name: '分类1', targets: [] }],
      },
    },
    check: ({ categoryTargetConfig }: { categoryTargetConfig: { columns?: string } }) => [
      [!/^[1-9]\d*$/.test(String(categoryTargetConfig.columns)), '请输入正确的列数'],
    ],
  },
  17: {
    name: '标准商品精选',
    load: () => import('./editors/PrimeGoods.vue'),
    empty: { ...blush, ...titled, ...goodsBelow, countdownShowFlag: '0', productListShowType: '0' },
    filled: { productListShowType: '3' },
  },
  21: {
    name: '商城指定类目',
    load: () => import('./editors/MallCategory.vue'),
    empty: {
      ...category,
      targetType: '1',
      targetNo: '',
      showCurrentTarget: false,
      filterEnableStatus: '1',
      filterTypes: [],
    },
    filled: categoryFilled,
    check: ({ targetType, targetNo }: { targetType?: Code; targetNo?: string }) => [
      [sameCode(targetType, 0) && !targetNo, '请选择商城类目'],
    ],
  },
  22: {
    name: '商城全部类目',
    load: () => import('./editors/MallCategory.vue'),
    empty: category,
    filled: categoryFilled,
  },
  25: { name: '购物车' },
  26: { name: '消息', covers: true },
  27: {
    name: '客户基本信息',
    covers: true,
    load: () => import('./editors/CustomerInfo.vue'),
    empty: colours('rgba(116,20,245,1)', 'rgba(255,18,96,1)'),
  },
  28: {
    name: '资产',
    load: () => import('./editors/AssetList.vue'),
    empty: { showBalance: true, showIntegralCard: true, showConsumeCard: true, showResourcePackage: true },
    filled: { assetsAccountList: [] },
  },
  30: { name: '分享发圈' },
  32: { name: '标准多行文字说明', load: () => import('./editors/PrimeGoods.vue'), empty: titled },
  33: { name: '二维码' },
  34: { name: '数据监控通知列表' },
  35: { name: '数据监控事件列表' },
  36: {
    name: '分享弹窗',
    covers: true,
    load: () => import('./editors/SharePopup.vue'),
    empty: {
      ...noFriendShare,
      ...noCircleShare,
      weChatFriendDescription: '',
      weChatFriendDataType: '0',
      weChatFriendCircleDataType: '0',
      imgDataType: '0',
    },
    filled: noPictures,
    save: withoutUnusedShares,
  },
  37: {
    name: '视频弹窗',
    covers: true,
    load: () => import('./editors/VideoPopup.vue'),
    filled: firstSettings,
    check: videoChecks,
  },
  56: {
    name: '店铺信息',
    covers: true,
    load: () => import('./editors/ShopInfo.vue'),
    empty: { shopDesignatedType: '1', sellerShopNo: '' },
  },
  57: { name: '名片' },
  58: {
    name: '内容详情',
    load: () => import('./editors/ContentDetail.vue'),
    empty: { contentNo: '', showTitle: '1' },
  },
  59: { name: '达人图墙' },
  60: { name: '动态墙', load: () => import('./editors/PostWall.vue'), filled: { screeningList: [] } },
  61: { name: '发布动态墙', load: () => import('./editors/PostPublishing.vue') },
  62: { name: '达人信息', load: () => import('./editors/TalentInfo.vue') },
  63: { name: '邀约广场' },
  64: {
    name: '多目标图片页块',
    covers: true,
    load: () => import('./editors/TargetTabs.vue'),
    empty: goodsBelow,
    filled: tabs,
  },
  65: {
    name: '排行',
    covers: true,
    load: () => import('./editors/TargetTabs.vue'),
    empty: goodsBelow,
    filled: tabs,
  },
  66: {
    name: '秀场',
    covers: true,
    load: () => import('./editors/TargetTabs.vue'),
    empty: goodsBelow,
    filled: tabs,
  },
  68: { name: '标准分享弹窗', covers: true, load: () => import('./editors/StandardSharePopup.vue') },
  69: {
    name: '切换主体',
    load: () => import('./editors/SwitchEntity.vue'),
    check: ({ enableEntityType }: { enableEntityType?: Code }) => [[!enableEntityType, '请选择主体类型']],
  },

  /* ---- of pages on computers ---- */
  10002: {
    load: () => import('./pc/TopNavigationEditor.vue'),
    empty: { ...texts, defaultHeaderFlag: '', leftLogoMaterialFileList: [], topNavPosition: '' },
    filled: { topNavMenuList: [], topNavMenuCentralList: [], topNavMenuRightList: [] },
    save: withPictureNumbers,
  },
  10003: {
    load: () => import('./pc/SideNavigationEditor.vue'),
    empty: { ...texts, defaultNavigation: '', leftLogoMaterialFileList: [] },
    open: openSideNavigation,
  },
  10020: {
    load: () => import('./pc/LoginEditor.vue'),
    empty: { ...texts, defaultNavigation: '', leftLogoMaterialFileList: [], leftNavMenuList: [] },
    save: withPictureNumbers,
  },
  10110: {
    load: () => import('./pc/ScopeSwitchEditor.vue'),
    check: ({ enableAreaType }: { enableAreaType?: Code }) => [
      [!isOneOf(enableAreaType, [0, 1]), '请选择影响范围'],
    ],
  },
  10111: chart(() => import('./pc/TableEditor.vue')),
  10112: chart(() => import('./pc/HistogramEditor.vue')),
  10113: chart(() => import('./pc/PieEditor.vue')),
  10114: chart(() => import('./pc/CardsEditor.vue')),
  10115: chart(() => import('./pc/TextEditor.vue')),
  10117: chart(() => import('./pc/TextEditor.vue')),
  10118: {
    load: () => import('./pc/TargetCardsEditor.vue'),
    empty: titleLook,
    filled: { navigationTargetList: [] },
  },
}

const known = new Map(
  Object.entries(kinds).map(([type, { load, ...kind }]) => [
    type,
    { ...kind, component: load && defineAsyncComponent(load) },
  ]),
)
export const editorOf = (type: unknown) => known.get(String(type))

/** Types of blocks on phone pages. Those of PC pages come from the server: `pageBlockTempList`. */
export const typeList: CodeRow[] = Object.entries(kinds).flatMap(([value, { name }]) =>
  name ? { value, label: name } : [],
)

function opened(block: AppPageBlock): AppPageBlock {
  const { filled = {}, open } = editorOf(block.templateType) ?? {}
  const whole = overEmpty<object>(deepClone(filled), block) as AppPageBlock
  return open?.(whole) ?? whole
}

export const newBlock = (own: Pick<AppPageBlock, 'templateType' | 'templateNo' | 'templateName'>) =>
  opened({
    ...emptyBlock(),
    templateText: '',
    residentInfoShowFlag: 0,
    ...colours('rgba(255,18,96,1)', 'rgba(116,20,245,1)'),
    ...deepClone(editorOf(own.templateType)?.empty),
    ...own,
  })

/** A stored block for its editor. What it doesn't say isn't set: looks that only new ones begin with aren't its own. */
export const openBlock = (block: Partial<AppPageBlock>): AppPageBlock => opened(readBlock(block))
