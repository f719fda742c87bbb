import type { SampleFeature } from '..'
import { picture } from '../pictures'
import { firstPages } from './storefront'

export const APP_NO = '100001'
export const SHOP_NO = '200001'

const shop = {
  number: SHOP_NO,
  name: '山外小集',
  avatarUrl: picture('logo.svg'),
  sellerEntityNo: '800001',
  supportedRights: {
    sevenDaysRights: [{ name: '七天无理由退货', description: '签收七天内，商品完好可无理由退货' }],
    deliveryRights: [{ name: '48小时发货', description: '付款后48小时内发出，节假日顺延' }],
    afterSalesRights: [
      { name: '破损包赔', description: '瓷器、玻璃运输破损，拍照即赔' },
      { name: '极速退款', description: '退货寄出后即刻退款' },
    ],
  },
}

/** The tenant, its shop, and who is logged in. */
export default {
  serve(api, { people }) {
    api.get('/terminal/config', [], () => ({
      mdata: { finalAppNo: APP_NO, enableSwitchAppByQueryParam: '1', pagesConfig: firstPages() },
    }))
    api.get('/app/info', ['number'], () => ({
      mdata: {
        number: APP_NO,
        name: '山外小集',
        logoImgUrl: picture('logo.svg'),
        organizationName: '杭州山外文化创意有限公司',
        email: 'hello@shanwai.example',
      },
    }))
    api.get('/tool/getDomain', [], () => ({ mdata: { domain: 'https://m.shanwai.example/mweb/' } }))
    api.get('/tool/getEnv', [], () => ({ mdata: { env: '0' } }))
    api.post('/session/reportInteract', [], () => ({ mdata: {} }))
    api.post('/frontEndError/mweb', ['errorMsg'], () => {})
    api.get('/version/versionUpdateStatus', [], () => ({ mdata: { updateType: 3, isValid: 0 } }))

    api.get('/sellerShop/getDefaultSellerShopInfo', [], () => ({ mdata: shop }))
    api.get('/sellerShop/getSellerShopInfo', ['sellerShopNo'], () => ({ mdata: shop }))
    api.get('/sellerEntity/switchList', [], () => ({
      ldata: [
        {
          entityNo: '800001',
          entityName: '山外小集',
          inviteCode: '8001',
          ownerUserInfo: { inviteCode: '826601', nickname: '林小满', selfSetNickName: '林小满' },
        },
      ],
    }))
    api.get('/sellerEntity/defaultInfo', ['sellerEntityNo'], () => ({
      mdata: {
        appInfo: { entityNo: APP_NO, entityName: '山外小集', entityType: '8' },
        shopInfo: { entityNo: SHOP_NO, entityName: '山外小集', entityType: '6' },
      },
    }))

    api.get('/getLoginStatus', [], (call) => ({ mdata: { loginStatus: people.of(call) ? 1 : 0 } }))
    api.get('/user/getSellerShopUserInfo', [], (call) => {
      const person = people.loggedIn(call)
      return { mdata: { ...person, password: person.password && '已设置' } }
    })
    api.get('/user/getInformation', [], (call) => {
      const { password: _, ...user } = people.loggedIn(call)
      return { mdata: { user: { ...user, selfSetNickname: '', validDistRole: '1' } } }
    })
    api.get('/user/getAgreementAndPolicy', [], () => {})
    api.get('/businessEntity/getBusinessBalance', [], () => ({
      mdata: { businessEntityNo: '500001', businessEntityName: '林小满的推广', code: 'B826601' },
    }))
  },
} satisfies SampleFeature
