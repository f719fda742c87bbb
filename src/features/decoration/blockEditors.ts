import { isOneOf, sameCode, type Code } from '@/common/codes'
import { readJson } from '@/common/tools/utils'
import type { AppPageBlock } from './block'
import { videoChecks } from './editors/video'
import { saveChart } from './pc/chart'
import { newSideNavigation, newTopNavigation, withPictureNumbers } from './pc/navigation'
import type { BlockEditorTable } from './registry'

const colours =
  (first: string, second = first) =>
  () => ({ firstBackGroundColor: first, secondBackGroundColor: second })
const white = 'rgba(255,255,255,1)'
const blush = colours('rgba(250,155,166,1)', 'rgba(253,198,229,1)')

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
  10: { load: () => import('./editors/PageHeader.vue'), empty: colours(white) },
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
  17: { load: () => import('./editors/PrimeGoods.vue'), empty: blush },
  21: {
    load: () => import('./editors/MallCategory.vue'),
    check: ({ targetType, targetNo }: { targetType?: Code; targetNo?: string }) => [
      [sameCode(targetType, 0) && !targetNo, '请选择商城类目'],
    ],
  },
  22: () => import('./editors/MallCategory.vue'),
  27: {
    load: () => import('./editors/CustomerInfo.vue'),
    empty: colours('rgba(116,20,245,1)', 'rgba(255,18,96,1)'),
  },
  28: () => import('./editors/AssetList.vue'),
  32: () => import('./editors/PrimeGoods.vue'),
  36: { load: () => import('./editors/SharePopup.vue'), save: withoutUnusedShares },
  37: { load: () => import('./editors/VideoPopup.vue'), check: videoChecks },
  56: () => import('./editors/ShopInfo.vue'),
  58: () => import('./editors/ContentDetail.vue'),
  60: () => import('./editors/PostWall.vue'),
  61: () => import('./editors/PostPublishing.vue'),
  62: () => import('./editors/TalentInfo.vue'),
  64: () => import('./editors/TargetTabs.vue'),
  65: {
    load: () => import('./editors/TargetTabs.vue'),
    check: ({ configInfo }: { configInfo?: string }) => [
      [configInfo && !readJson(configInfo), '配置信息不是正确的json格式'],
    ],
  },
  66: () => import('./editors/TargetTabs.vue'),
  68: () => import('./editors/StandardSharePopup.vue'),
  69: {
    load: () => import('./editors/SwitchEntity.vue'),
    check: ({ enableEntityType }: { enableEntityType?: Code }) => [[!enableEntityType, '请选择主体类型']],
  },

  /* ---- of pages on computers ---- */
  10002: {
    load: () => import('./pc/TopNavigationEditor.vue'),
    empty: newTopNavigation,
    save: withPictureNumbers,
  },
  10003: { load: () => import('./pc/SideNavigationEditor.vue'), empty: newSideNavigation },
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
  10111: { load: () => import('./pc/TableEditor.vue'), save: saveChart },
  10112: { load: () => import('./pc/HistogramEditor.vue'), save: saveChart },
  10113: { load: () => import('./pc/PieEditor.vue'), save: saveChart },
  10114: { load: () => import('./pc/CardsEditor.vue'), save: saveChart },
  10115: { load: () => import('./pc/TextEditor.vue'), save: saveChart },
  10117: { load: () => import('./pc/TextEditor.vue'), save: saveChart },
  10118: () => import('./pc/TargetCardsEditor.vue'),
} satisfies BlockEditorTable
