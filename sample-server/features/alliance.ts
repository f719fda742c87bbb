import type { SampleFeature } from '..'
import { Refusal } from '../api'
import { picture } from '../pictures'

const platforms: Record<string, string> = { 0: 'taobao', 2: 'jd', 3: 'pdd', 5: 'meituan', 6: 'ele' }

interface Offer {
  itemId: string
  allianceType: 0 | 2 | 3
  title: string
  shopTitle: string
  originalPrice: string
  couponAmount?: string
  rebate: string
  monthlySales: number
  picture: string
}

const offers: Offer[] = [
  {
    itemId: '683920175542',
    allianceType: 0,
    title: '新疆长绒棉四件套 100支纯棉床单被套 1.8米床',
    shopTitle: '棉野家纺旗舰店',
    originalPrice: '399.00',
    couponAmount: '60',
    rebate: '15.26',
    monthlySales: 12860,
    picture: 'bedding',
  },
  {
    itemId: '100038004786',
    allianceType: 2,
    title: '家用静音加湿器 4L大容量 上加水 卧室婴儿孕妇可用',
    shopTitle: '沐山电器京东自营旗舰店',
    originalPrice: '169.00',
    couponAmount: '20',
    rebate: '4.47',
    monthlySales: 5320,
    picture: 'humidifier',
  },
  {
    itemId: '401287365509',
    allianceType: 3,
    title: '云南高原蓝莓 当季现摘 125g*6盒 顺丰空运',
    shopTitle: '滇果园生鲜',
    originalPrice: '89.90',
    couponAmount: '15',
    rebate: '2.99',
    monthlySales: 38400,
    picture: 'blueberries',
  },
  {
    itemId: '702648831190',
    allianceType: 0,
    title: '手冲咖啡壶套装 细口壶 云朵分享壶 礼盒装',
    shopTitle: '日咖夜话',
    originalPrice: '128.00',
    rebate: '6.40',
    monthlySales: 936,
    picture: 'coffee',
  },
]

/** Goods of outside platforms, with every field that lists, details and popups read. */
export const allianceGoods = offers.map(({ rebate, picture: name, couponAmount = '', ...offer }) => ({
  ...offer,
  couponAmount,
  type: '0',
  externalProductNo: offer.itemId,
  itemParam: `sample-${offer.itemId}`,
  discountPrice: (Number(offer.originalPrice) - Number(couponAmount)).toFixed(2),
  incomeAmount: rebate,
  redEnvelope: rebate,
  monthlySaleShowFlag: 1,
  pictUrl: picture(`goods/${name}.svg`),
  mainImageUrl: picture(`goods/${name}.svg`),
  itemUrl: `https://item.example/${offer.itemId}`,
  allianceLogoUrl: picture(`platform/${platforms[offer.allianceType]}.svg`),
  allianceTypeLogoUrl: picture(`platform/${platforms[offer.allianceType]}.svg`),
  couponShareUrl: offer.allianceType === 0 ? `//uland.taobao.example/coupon?id=${offer.itemId}` : '',
  priceComparisonFlag: offer.allianceType === 3 ? 1 : 0,
}))

/** Goods of outside platforms: buying, sharing, and finding them by what was copied. */
export default {
  serve(api, { people }) {
    const binding = (isBound: boolean) => ({
      bindPddPidStatus: isBound ? 1 : 0,
      schemaUrl: 'pinduoduo://com.xunmeng.pinduoduo/app.html?launch_url=bind',
      mobileUrl: 'https://mobile.pdd.example/bind',
    })

    api.get('/product/getPromoteUrl', ['allianceType'], (call) => {
      const platform = platforms[call.text('allianceType')]
      const itemId = call.text('itemId')
      const takeOut = ['5', '6'].includes(call.text('allianceType'))
      if (!platform) throw new Refusal('暂不支持该平台')
      if (!takeOut && !itemId) throw new Refusal('缺少参数：itemId')
      const h5PageUrl = `https://${platform}.example/${takeOut ? 'coupon' : `item/${itemId}`}`
      return {
        mdata: {
          ...(takeOut ? { linkUrl: h5PageUrl } : { forwardUrl: h5PageUrl }),
          h5PageUrl,
          ...(platform !== 'taobao' && {
            weAppOriginalId: `gh_${platform}0a1b2c3d`,
            weChatMiniProgramUrl: `pages/union/index?id=${itemId}`,
          }),
          ...(platform === 'taobao' && { tbPassword: '￥Xk3d2QpL9wT￥' }),
        },
      }
    })
    api.get('/product/getAllProductDetail', ['allianceType', 'itemId'], (call) => {
      const found = allianceGoods.find(({ itemId }) => itemId === call.text('itemId'))
      return { mdata: found ?? { invalidProductFlag: 1 } }
    })
    api.get('/product/share', ['allianceType', 'itemId'], (call) => ({
      mdata: {
        url: `https://m.shanwai.example/g/${call.text('allianceType')}/${call.text('itemId')}`,
      },
    }))
    api.get('/product/judgePddAuth', [], (call) => ({ mdata: binding(!!people.of(call)) }))
    api.post('/record/recordUserOperation', ['recordType', 'superRecordType'], () => {})

    api.post('/product/popup', ['content'], (call) => {
      const content = call.text('content')
      if (content === call.text('cacheContent')) return { mdata: { popupFlag: 0 } }
      const found = allianceGoods.find(
        ({ itemId, title }) => content.includes(itemId) || title.includes(content),
      )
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
