import type { SampleFeature } from '..'
import { Refusal } from '../api'
import { banners, categories, shop } from '../data/catalogue'
import { picture } from '../pictures'

/* The pages of the sample tenant: every type of block stands on one of them. */

const PAGES = {
  materials: '900001',
  monitoring: '900002',
  code: '900003',
  people: '900004',
  stories: '900005',
  campus: '900006',
}

const icon = (name: string) => picture(`icon/${name}.svg`)

/** A target with an icon: what a tap on it means is told by its type. */
const target = (name: string, iconUrl: string, targetType: number, more: object = {}) => ({
  name,
  iconUrl,
  iconMode: '2',
  targetType: String(targetType),
  ...more,
})
const toPage = (name: string, iconUrl: string, pageNo: string) =>
  target(name, iconUrl, 0, { pageConfigType: '0', pageNo })
const toCategory = ({ name, picture: iconUrl, number }: (typeof categories)[number]) =>
  target(name, iconUrl, 1, { shopCategoryNo: number })
const more = (text: string, shopCategoryNo: string) => ({ text, targetType: '1', shopCategoryNo })

const grid = (title: string, columns: number, targets: object[], extra: object = {}) => ({
  templateType: '16',
  ...(title && { leftTitle: { main: title } }),
  categoryTargetConfig: { columns, nameShowFlag: 0, categoryTargets: [{ targets }] },
  ...extra,
})

const paper = { firstBackGroundColor: '#fff', secondBackGroundColor: '#fff' }
const blush = { firstBackGroundColor: '#ffe3ea', secondBackGroundColor: '#fff4ee' }
const plainHeader = { headerConfig: { ...paper, headingRowShowFlag: 0, whetherFixedHeader: 1 } }
const searchPlatforms = { defaultPlatformType: 1, platformTypes: [1, 2, 3, 4] }

const toolConfig = {
  textColor: '#666666',
  selectedTextColor: '#ff1260',
  firstBackGroundColor: '#ffffff',
  buttons: ['home 首页', 'category 分类', 'message 消息', 'cart 购物车', 'me 我的'].map((button, index) => {
    const [name, text] = button.split(' ')
    return {
      text,
      pageConfigType: String(index + 1),
      iconUrl: icon(`tab-${name}`),
      selectedIconUrl: icon(`tab-${name}-on`),
    }
  }),
}

const home = {
  title: shop.name,
  headerConfig: { ...blush, headingRowShowFlag: 0, whetherFixedHeader: 1 },
  toolConfig,
  popupConfigs: [{ templateType: '13', platformConfig: searchPlatforms }],
  bodyConfigs: [
    {
      templateType: '11',
      fixedFlag: 1,
      ...blush,
      searchContent: '龙井、青瓷、桂花糕',
      platformConfig: searchPlatforms,
      rightTargets: [target('扫一扫', icon('scan'), 67, { actionType: '0' })],
    },
    {
      templateType: '15',
      imgHeight: 160,
      imgTargets: banners.map(({ picture: imgUrl, title, category }) => ({
        imgUrl,
        name: title,
        targetType: '1',
        shopCategoryNo: category,
      })),
    },
    grid('', 5, categories.filter(({ parentNo }) => !parentNo).map(toCategory), paper),
    {
      templateType: '17',
      leftTitle: { main: '今日限时', sub: '每天零点更新' },
      countdownShowFlag: 1,
      rightTextTarget: more('更多', '310100'),
      bottomCategoryNo: '310100',
      productListShowType: 3,
      ...blush,
    },
    grid(
      '小集服务',
      4,
      [
        toPage('小集故事', icon('story'), PAGES.stories),
        toPage('分享素材', icon('gift'), PAGES.materials),
        target('推荐有礼', icon('group'), 20),
        target('联系客服', icon('service'), 11),
      ],
      { rightTextTarget: { text: '分享给好友', targetType: '46', popupBlockNo: '850001' } },
    ),
    {
      templateType: '21',
      categoryNo: '',
      specifyType: '0',
      showCurrentCategory: 1,
      sortBarType: 1,
      productListShowType: '2',
      showSales: 1,
    },
  ],
}

const mine = {
  title: '我的',
  backgroundType: '1',
  backgroundColorCss: '#f7f7f7',
  toolConfig,
  bodyConfigs: [
    {
      templateType: '27',
      firstBackGroundColor: '#ff5c8f',
      secondBackGroundColor: '#ff1260',
      displayedCondition: 1,
      configTarget: target('设置', icon('store'), 14),
    },
    {
      templateType: '28',
      assetsAccountList: [
        ['客户主体基本账户', '我的余额', '#fff1f4', '#fff', '去提现'],
        ['客户主体积分卡', '我的积分', '#fff7e8', '#fff', '去使用'],
        ['客户主体消费卡', '消费卡', '#eef7f1', '#fff', '查看'],
        ['客户主体权益包', '权益包', '#f0f3fb', '#fff', '查看'],
      ].map(([title, leftTitle, backgroundColor1, backgroundColor2, buttonText]) => ({
        title,
        leftTitle,
        backgroundColorType: '0',
        backgroundColor1,
        backgroundColor2,
        buttonText,
        buttonColor: '#ffd5e0',
      })),
    },
    grid('我的订单', 4, [
      target('待付款', icon('coupon'), 10, { status: '0' }),
      target('待发货', icon('store'), 10, { status: '1' }),
      target('待收货', icon('delivery'), 10, { status: '2' }),
      target('全部订单', icon('story'), 10),
    ]),
    grid('常用工具', 4, [
      target('我的名片', icon('member'), 75),
      target('实名认证', icon('new'), 200),
      target('推荐有礼', icon('group'), 20),
      target('转链工具', icon('coupon'), 13),
      toPage('监控提醒', icon('service'), PAGES.monitoring),
      toPage('做二维码', icon('points'), PAGES.code),
      toPage('小集朋友', icon('group'), PAGES.people),
      toPage('云栖园区', icon('store'), PAGES.campus),
    ]),
  ],
}

const text = (title: string, main: string, lines: string, ...below: object[]) => ({
  title,
  ...plainHeader,
  bodyConfigs: [{ templateType: '32', leftTitle: { main }, text: lines }, ...below],
})

const friends = {
  templateType: '21',
  specifyType: '0',
  categoryNo: 'friends',
  filterTypes: [2],
  productListShowType: '4',
  sortBarType: 0,
}
const stories = {
  templateType: '21',
  specifyType: '0',
  categoryNo: 'stories',
  filterTypes: [1],
  productListShowType: '1',
  sortBarType: 2,
}
const shelf = (main: string, sub: string, bottomCategoryNo: string) => ({
  templateType: '17',
  leftTitle: { main, sub },
  rightTextTarget: more('更多', bottomCategoryNo),
  bottomCategoryNo,
  productListShowType: 3,
  ...paper,
})

const pages: Record<string, object> = {
  /* The page of goods: what its readers may earn by sharing it. */
  9: { title: '详情', otherConfig: JSON.stringify({ showCommissionAmount: true }) },
  1: home,
  2: {
    title: '分类',
    ...plainHeader,
    toolConfig,
    bodyConfigs: [
      {
        templateType: '22',
        sortBarType: 1,
        categoryIconShowFlags: [2],
        productListShowType: '0',
        showSales: 1,
      },
    ],
  },
  3: { title: '消息', toolConfig, bodyConfigs: [{ templateType: '26' }] },
  4: { title: '购物车', ...plainHeader, toolConfig, bodyConfigs: [{ templateType: '25' }] },
  5: mine,
  7: {
    ...plainHeader,
    bodyConfigs: [
      {
        templateType: '21',
        specifyType: '1',
        showCurrentCategory: 1,
        sortBarType: 1,
        productListShowType: '2',
        showSales: 1,
      },
    ],
  },
  24: {
    title: '店铺',
    ...plainHeader,
    bodyConfigs: [
      { templateType: '56', sellerShopNo: shop.number },
      {
        templateType: '21',
        specifyType: '2',
        showCurrentCategory: 1,
        sortBarType: 1,
        productListShowType: '2',
      },
    ],
  },
  26: { title: '设置' },
  27: { title: '名片详情', ...plainHeader, bodyConfigs: [{ templateType: '57' }] },
  28: { title: '登录', loginPageStyle: 2 },
  29: text(
    '小集朋友',
    '关于 TA',
    '住在满觉陇，周末常在店里泡茶。\n喜欢绿茶，也收旧茶器。',
    shelf('TA 常喝的茶', '', '310100'),
    shelf('TA 的茶席', '', '310200'),
  ),
  30: text('发布动态', '小集动态', '把今天喝到的好茶、做好的饭，拍下来给大家看看。', stories),
  31: text('人气排行', '本周人气', '每周一早上八点更新。\n点赞、分享都会增加人气。', friends),
  32: text(
    '活动报名',
    '周末茶会',
    '每周六下午两点，满觉陇店二楼。\n每场十二人，报名后请准时到。',
    shelf('茶会上喝什么', '现场可以带走', '310100'),
    shelf('配茶的点心', '当天现做', '310400'),
  ),
  33: text('选择直播', '今晚八点', '直播还没有开始，先看看上几场聊过的。', stories),
  [PAGES.materials]: { title: '分享素材', ...plainHeader, bodyConfigs: [{ templateType: '30' }] },
  [PAGES.monitoring]: {
    title: '监控提醒',
    ...plainHeader,
    bodyConfigs: [{ templateType: '35' }, { templateType: '34' }],
  },
  [PAGES.code]: { title: '做二维码', ...plainHeader, bodyConfigs: [{ templateType: '33' }] },
  [PAGES.people]: {
    title: '小集朋友',
    ...plainHeader,
    bodyConfigs: [friends],
  },
  [PAGES.stories]: {
    title: '小集故事',
    ...plainHeader,
    bodyConfigs: [stories],
  },
  [PAGES.campus]: {
    title: '云栖园区',
    ...plainHeader,
    bodyConfigs: [
      { templateType: '69', enableEntityType: '11' },
      { templateType: '12', backgroundImageUrl: picture('article/3.svg'), platformConfig: searchPlatforms },
      {
        templateType: '16',
        categoryTargetConfig: {
          columns: 4,
          nameShowFlag: 1,
          categoryTargets: [
            {
              name: '生活缴费',
              targets: [
                target('电费', icon('points'), 225),
                target('水费', icon('new'), 226),
                target('租金', icon('store'), 227),
                target('押金', icon('coupon'), 228),
                target('物业费', icon('service'), 229),
                target('能耗费', icon('gift'), 230),
              ],
            },
            {
              name: '园区服务',
              targets: [
                target('事项', icon('story'), 223),
                target('住户信息', icon('group'), 224),
                target('用电分析', icon('points'), 231),
                target('用水分析', icon('new'), 232),
              ],
            },
          ],
        },
      },
    ],
  },
}

const configOf = (type: string, pageNo = '') => {
  const config = pages[pageNo || type]
  if (!config) throw new Refusal('页面尚未配置')
  return { type: pageNo ? '0' : type, pageNo, otherConfig: '', ...config }
}

/** Sent along when the app starts, so that its first page needs no request of its own. */
export const firstPages = () => [configOf('1')]

export default {
  serve(api) {
    api.get('/page/config', ['type|pageNo'], ({ text }) => ({
      mdata: configOf(text('type'), text('pageNo')),
    }))
    api.get('/appPageBlock/info', ['number'], () => ({
      mdata: {
        templateType: '36',
        weChatFriendDataType: '1',
        weChatFriendTitle: `${shop.name}：${shop.slogan}`,
        weChatFriendShareImg: shop.logo,
        weChatFriendDescription: shop.introduction,
      },
    }))
  },
  examples: {
    'packageCustomer1/home/user-defined': { pageNo: PAGES.materials },
    'packageCustomer1/home/shop': { sellerShopNo: shop.number },
  },
} satisfies SampleFeature
