/*
 * Holds the goods of outside platforms and answers for them one at a time. Rows of text are parsed
 * into offers and then widened into allianceGoods, both once at load; the handlers look goods up
 * in that array and don't change it. Promotion links, share links and the popup are built per
 * request, and some of them depend on who is calling.
 */
import type { SampleFeature } from '..'
import { Refusal, type Call } from '../api'
import type { People } from '../people'
import { picture } from '../pictures'

/**
 * Keyed by allianceType; a number and its text reach the same entry. The names serve both as logo
 * files and as hosts in getPromoteUrl, which refuses a code that isn't listed.
 */
const platforms: Record<string, string> = { 0: 'taobao', 2: 'jd', 3: 'pdd', 5: 'meituan', 6: 'ele' }

interface Offer {
  itemId: string
  allianceType: 0 | 2 | 3
  /** By what the platform sorts its goods. */
  kind: string
  title: string
  shopTitle: string
  originalPrice: string
  /**
   * Empty when there is no coupon. Prices stay text, as written in the row.
   */
  couponAmount: string
  rebate: string
  monthlySales: number
  /**
   * The bare name of a picture, such as 'bedding', without folder or ending.
   */
  picture: string
}

/**
 * One good per line, in the order of the destructuring below. Single spaces part the fields, so a
 * shop's name can't contain one; the title may, as it comes last. A '-' stands for no coupon.
 */
const offers = `
  683920175542 0 居家 bedding 399.00 60 15.26 12860 棉野家纺旗舰店 新疆长绒棉四件套 100支纯棉床单被套 1.8米床
  100038004786 2 电器 humidifier 169.00 20 4.47 5320 沐山电器京东自营旗舰店 家用静音加湿器 4L大容量 上加水 卧室婴儿孕妇可用
  401287365509 3 生鲜 blueberries 89.90 15 2.99 38400 滇果园生鲜 云南高原蓝莓 当季现摘 125g*6盒 顺丰空运
  702648831190 0 厨房 coffee 128.00 - 6.40 936 日咖夜话 手冲咖啡壶套装 细口壶 云朵分享壶 礼盒装
  702648830027 0 厨房 clay-casserole 159.00 30 5.16 8420 陶煮旗舰店 耐高温砂锅 家用燃气炖锅 煲汤煮粥陶瓷锅 3.5L
  683920176618 0 居家 throw 189.00 40 7.45 3106 棉野家纺旗舰店 羊毛混纺盖毯 午睡沙发毯 办公室披肩 130*170cm
  683920178804 0 居家 storage-box 59.00 10 1.96 21700 木集收纳 桌面收纳盒 带盖杂物储物箱 三件套
  715520093316 0 食品 osmanthus-cake 39.90 5 1.75 15230 江南糕团 桂花糕 手工糯米糕点 独立包装 240g*2盒
  715520094471 0 食品 walnut-cookies 29.90 - 1.20 6890 老灶房食品 核桃酥 传统中式糕点 早餐零食 500g
  100041207735 2 电器 lamp 239.00 40 6.97 2210 拾光照明京东自营旗舰店 纸灯台灯 床头灯 无极调光 卧室氛围灯
  100041207990 2 电器 kettle 199.00 30 5.07 9830 沐山电器京东自营旗舰店 电热水壶 316不锈钢 恒温煮茶 1.2L
  100025518842 2 粮油 rice 79.90 10 2.10 45600 京东自营粮油 东北五常大米 稻花香 真空装 5kg
  401287366021 3 生鲜 honey 69.00 20 1.47 27300 滇果园生鲜 云南野生百花蜜 无添加 500g*2瓶
  401299104458 3 百货 tote 25.80 5 0.62 103800 布里百货 帆布包 大容量单肩手提袋 通勤上课
  401299105716 3 百货 basket 45.00 8 1.11 8760 布里百货 手编藤篮 野餐篮 水果收纳筐`
  .trim()
  .split(/\n\s*/)
  .map((row): Offer => {
    // The first nine pieces are fields and the rest belongs to the title, which is joined again
    // below.
    const [itemId, type, kind, picture, originalPrice, coupon, rebate, sales, shopTitle, ...title] =
      row.split(' ') as [string, string, string, string, string, string, string, string, string, string]
    const allianceType = Number(type) as Offer['allianceType']
    const [couponAmount, monthlySales] = [coupon === '-' ? '' : coupon, Number(sales)]
    const facts = { itemId, allianceType, kind, picture, originalPrice, couponAmount }
    return { ...facts, rebate, monthlySales, shopTitle, title: title.join(' ') }
  })

/** Goods of outside platforms, with every field that lists, details and popups read. */
export const allianceGoods = offers.map(({ rebate, picture: name, ...offer }) => {
  // The picture field was renamed to name in the parameters, since it would otherwise hide the
  // picture function called here.
  const { allianceType, itemId, originalPrice, couponAmount, title } = offer
  // An empty coupon counts as 0. For the bedding this is 399.00 - 60 = 339.00, and its rebate of
  // 15.26 brings discountPrice to 323.74. For the walnut cookies it stays 29.90, and 28.70 after
  // rebate.
  const afterCoupon = Number(originalPrice) - Number(couponAmount)
  const main = picture(`goods/${name}.svg`)
  const logo = picture(`platform/${platforms[allianceType]}.svg`)
  return {
    ...offer,
    type: '0',
    url: `https://item.example/${itemId}`,
    itemUrl: `https://item.example/${itemId}`,
    externalProductNo: itemId,
    itemParam: `sample-${itemId}`,
    shortTitle: title.split(' ')[0],
    discountPriceNoRebate: afterCoupon.toFixed(2),
    discountPrice: (afterCoupon - Number(rebate)).toFixed(2),
    incomeAmount: rebate,
    redEnvelope: rebate,
    monthlySaleShowFlag: 1,
    pictUrl: main,
    mainImageUrl: main,
    smallImages: ['', '-2', '-3', '-4'].map((detail) => picture(`goods/${name}${detail}.svg`)),
    allianceLogoUrl: logo,
    allianceTypeLogoUrl: logo,
    externalUrl: `//item.example/${itemId}`,
    couponShareUrl: allianceType === 0 ? `//uland.taobao.example/coupon?id=${itemId}` : '',
    priceComparisonFlag: allianceType === 3 ? 1 : 0,
  }
})

/**
 * Follows the mapping above, so a field added or dropped there changes this type too.
 */
export type SampleAllianceGoods = (typeof allianceGoods)[number]

/** To the app's own page of such a good. */
export const linkToGoods = (people: People, call: Call, allianceType: unknown, itemId: string): string =>
  people.linkTo(call, 'packageCustomer2/shopping/goods-detail', {
    allianceType: String(allianceType),
    itemId,
  })

/** Goods of outside platforms: buying, sharing, and finding them by what was copied. */
export default {
  serve(api, { people }) {
    // Both addresses are sent whether bound or not; the status alone differs. Being logged in
    // counts as bound for both callers.
    const binding = (isBound: boolean) => ({
      bindPddPidStatus: isBound ? 1 : 0,
      schemaUrl: 'pinduoduo://com.xunmeng.pinduoduo/app.html?launch_url=bind',
      mobileUrl: 'https://mobile.pdd.example/bind',
    })

    // Goes by itemId alone and ignores the allianceType sent. An unknown number gives undefined,
    // which callers deal with in their own ways.
    const goodsOf = (call: Call) => allianceGoods.find(({ itemId }) => itemId === call.text('itemId'))
    // Built from what was sent, not from a good that was found, so it also works for an itemId
    // that isn't in the table.
    const linkOf = (call: Call) => linkToGoods(people, call, call.text('allianceType'), call.text('itemId'))

    api.get('/product/getPromoteUrl', ['allianceType'], (call) => {
      const platform = platforms[call.text('allianceType')]
      const itemId = call.text('itemId')
      // Take-out platforms promote a coupon page instead of a good, so they need no itemId.
      const takeOut = ['5', '6'].includes(call.text('allianceType'))
      if (!platform) throw new Refusal('暂不支持该平台')
      if (!takeOut && !itemId) throw new Refusal('商品不存在')
      // Type '2' with itemId 100041207990 leads to item/100041207990 on the jd host, type '5' to
      // coupon on the meituan host.
      const h5PageUrl = `https://${platform}.example/${takeOut ? 'coupon' : `item/${itemId}`}`
      // Take-out gets its address as linkUrl, goods as forwardUrl. Taobao has a password to copy
      // where the others have a mini program. Spreading goodsOf adds nothing for an unknown good,
      // and what follows it would win over fields of the same name.
      return {
        mdata: {
          ...(takeOut ? { linkUrl: h5PageUrl } : { forwardUrl: h5PageUrl }),
          h5PageUrl,
          ...(platform !== 'taobao' && {
            weAppOriginalId: `gh_${platform}0a1b2c3d`,
            weChatMiniProgramUrl: `pages/union/index?id=${itemId}`,
          }),
          ...(platform === 'taobao' && { tbPassword: '￥Xk3d2QpL9wT￥' }),
          ...goodsOf(call),
          ...(itemId && { qrCodeUrl: linkOf(call) }),
          picRebateTipWord: '下载APP注册，自购省钱，分享赚钱',
          picNotRebateTipWord: '这张优惠券藏得深，分享给你',
        },
      }
    })
    api.get('/product/detail', ['allianceType', 'itemId'], (call) => ({ mdata: goodsOf(call) }))
    // Unlike detail above, which leaves mdata undefined, an unknown good is answered here with a
    // flag.
    api.get('/product/getAllProductDetail', ['allianceType', 'itemId'], (call) => ({
      mdata: goodsOf(call) ?? { invalidProductFlag: 1 },
    }))
    api.get('/product/share', ['allianceType', 'itemId'], (call) => ({
      mdata: { url: linkOf(call) },
    }))
    api.get('/product/judgePddAuth', [], (call) => ({ mdata: binding(!!people.of(call)) }))
    api.post('/record/recordUserOperation', ['superRecordType'], () => {})

    api.post('/product/popup', ['content'], (call) => {
      const content = call.text('content')
      // The same text as last time doesn't open the popup again.
      if (content === call.text('cacheContent')) return { mdata: { popupFlag: 0 } }
      // Copied text matches when it contains an item number, or when it is itself part of a title:
      // 帆布包 finds the tote. The first match in table order wins.
      const found = allianceGoods.find(
        ({ itemId, title }) => content.includes(itemId) || title.includes(content),
      )
      // Goods of type 3 need a login. Without one the popup still opens, but with successFlag 0,
      // no good, and the status that asks for binding.
      const hidden = found?.allianceType === 3 && !people.of(call)
      return {
        mdata: {
          popupFlag: 1,
          successFlag: found && !hidden ? 1 : 0,
          productDto: hidden ? undefined : found,
          ...binding(!hidden),
        },
      }
    })
  },
} satisfies SampleFeature
