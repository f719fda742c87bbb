import type { Component } from 'vue'
import { isOneOf, sameCode, type Code } from '@/common/codes'
import { overEmpty } from '@/common/tools/draft'
import type { AppPageBlock } from './block'
import { firstSettings, videoChecks } from './editors/video'
import { openChart, saveChart, type ChartBlock } from './pc/chart'
import { newSideNavigation, newTopNavigation, openSideNavigation, withPictureNumbers } from './pc/navigation'
import type { BlockEditorTable } from './registry'

const colours =
  (first: string, second = first) =>
  () => ({ firstBackGroundColor: first, secondBackGroundColor: second })
const white = 'rgba(255,255,255,1)'
const blush = colours('rgba(250,155,166,1)', 'rgba(253,198,229,1)')

/** What a block of the type never lacks. */
const filled =
  (usual: () => object) =>
  (block: AppPageBlock): AppPageBlock =>
    overEmpty<object>(usual(), block) as AppPageBlock
const goods = filled(() => ({ productListShowType: '3' }))
const category = filled(() => ({ productListShowType: '2', showSort: true }))
const tabs = filled(() => ({ targetList: [], screeningList: [], position: 1 }))

const chart = (load: () => Promise<{ default: Component }>) => ({
  load,
  open: (block: ChartBlock): ChartBlock => ({ ...block, chartBlock: openChart(block) }),
  save: saveChart,
})

/** A way of sharing that gets all from the page keeps nothing of its own. */
const withoutUnusedShares = (block: AppPageBlock): AppPageBlock => ({
  ...block,
  ...(sameCode(block.weChatFriendDataType, 0) && {
    weChatFriendShareMaterialNo: '',
    weChatFriendShareImg: '',
    weChatFriendTitle: '',
  }),
  ...(sameCode(block.weChatFriendCircleDataType, 0) && {
    weChatFriendCircleShareMaterialNo: '',
    weChatFriendCircleShareImg: '',
    weChatFriendCircleTitle: '',
  }),
  ...(sameCode(block.imgDataType, 0) && {
    imgShareMaterialNoList: [],
    imgShareImgList: [],
    imgTitle: '',
    imgTextList: ['', '', '', '', ''],
  }),
})

interface Button {
  text?: string
  iconMaterialNo?: string
  pageNo?: string
}

export default {
  9: {
    load: () => import('./editors/ToolBar.vue'),
    empty: colours(white),
    check: ({ buttons }: { buttons: Button[] }) =>
      buttons.flatMap(({ text, iconMaterialNo, pageNo }, index) => [
        [!text, `请输入按钮${index + 1}文字`],
        [!iconMaterialNo, `请选择按钮${index + 1}图标`, `icon ${index}`],
        [!pageNo, `请选择按钮${index + 1}页面`],
      ]),
  },
  10: {
    load: () => import('./editors/PageHeader.vue'),
    empty: colours(white),
    open: filled(() => ({ homeButtonShowFlag: '0' })),
  },
  11: { load: () => import('./editors/SearchBar.vue'), empty: blush },
  12: () => import('./editors/SearchBar.vue'),
  13: () => import('./editors/SearchPopup.vue'),
  15: {
    load: () => import('./editors/Carousel.vue'),
    empty: colours('rgba(255,255,255,.1)'),
    check: ({ imgHeight, imgTargets }: { imgHeight?: string; imgTargets: { imgMaterialNo?: string }[] }) => [
      [!imgHeight, '请输入正确的高度'],
      [imgTargets.some(({ imgMaterialNo }) => !imgMaterialNo), '请选择图片'],
    ],
  },
  16: {
    load: () => import('./editors/CategoryNavigation.vue'),
    empty: colours(white),
    check: ({ categoryTargetConfig }: { categoryTargetConfig: { columns?: string } }) => [
      [!/^[1-9]\d*$/.test(String(categoryTargetConfig.columns)), '请输入正确的列数'],
    ],
  },
  17: { load: () => import('./editors/PrimeGoods.vue'), empty: blush, open: goods },
  21: {
    load: () => import('./editors/MallCategory.vue'),
    open: category,
    check: ({ targetType, targetNo }: { targetType?: Code; targetNo?: string }) => [
      [sameCode(targetType, 0) && !targetNo, '请选择商城类目'],
    ],
  },
  22: { load: () => import('./editors/MallCategory.vue'), open: category },
  27: {
    load: () => import('./editors/CustomerInfo.vue'),
    empty: colours('rgba(116,20,245,1)', 'rgba(255,18,96,1)'),
  },
  28: { load: () => import('./editors/AssetList.vue'), open: filled(() => ({ assetsAccountList: [] })) },
  32: { load: () => import('./editors/PrimeGoods.vue'), open: goods },
  36: { load: () => import('./editors/SharePopup.vue'), save: withoutUnusedShares },
  37: {
    load: () => import('./editors/VideoPopup.vue'),
    open: filled(() => firstSettings),
    check: videoChecks,
  },
  56: () => import('./editors/ShopInfo.vue'),
  58: () => import('./editors/ContentDetail.vue'),
  60: { load: () => import('./editors/PostWall.vue'), open: filled(() => ({ screeningList: [] })) },
  61: () => import('./editors/PostPublishing.vue'),
  62: () => import('./editors/TalentInfo.vue'),
  64: { load: () => import('./editors/TargetTabs.vue'), open: tabs },
  65: { load: () => import('./editors/TargetTabs.vue'), open: tabs },
  66: { load: () => import('./editors/TargetTabs.vue'), open: tabs },
  68: () => import('./editors/StandardSharePopup.vue'),
  69: {
    load: () => import('./editors/SwitchEntity.vue'),
    check: ({ enableEntityType }: { enableEntityType?: Code }) => [[!enableEntityType, '请选择主体类型']],
  },

  /* ---- of pages on computers ---- */
  10002: {
    load: () => import('./pc/TopNavigationEditor.vue'),
    empty: newTopNavigation,
    open: filled(() => ({ topNavMenuList: [], topNavMenuCentralList: [], topNavMenuRightList: [] })),
    save: withPictureNumbers,
  },
  10003: {
    load: () => import('./pc/SideNavigationEditor.vue'),
    empty: newSideNavigation,
    open: openSideNavigation,
  },
  10020: {
    load: () => import('./pc/LoginEditor.vue'),
    empty: newSideNavigation,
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
    open: filled(() => ({ navigationTargetList: [] })),
  },
} satisfies BlockEditorTable
