import type { SampleFeature } from '..'

const APP_NO = '100001'

/** The tenant, its shop, and who is logged in. */
export default {
  serve(api) {
    api.get('/terminal/config', [], () => ({
      mdata: { finalAppNo: APP_NO, enableSwitchAppByQueryParam: '1' },
    }))
    api.get('/app/info', ['number'], () => ({ mdata: { number: APP_NO, name: '示例应用' } }))
    api.get('/getLoginStatus', [], ({ token }) => ({
      mdata: { loginStatus: token.startsWith('sample-') ? 1 : 0 },
    }))
    api.get('/sellerShop/getDefaultSellerShopInfo', [], () => ({
      mdata: { number: '200001', name: '示例店铺' },
    }))
    api.get('/sellerShop/getSellerShopInfo', ['sellerShopNo'], () => ({
      mdata: { number: '200001', name: '示例店铺' },
    }))
    api.get('/tool/getDomain', [], () => ({ mdata: { domain: 'https://shop.example.com' } }))
    api.post('/session/reportInteract', [], () => ({ mdata: {} }))
    api.post('/frontEndError/mweb', ['errorMsg'], () => {})
    api.get('/user/getSellerShopUserInfo', [], () => ({
      mdata: { customerNo: '300001', inviteCode: 'A8K2' },
    }))
    api.get('/user/getInformation', [], () => ({ mdata: { user: { number: '400001', inviteCode: 'A8K2' } } }))
    api.get('/businessEntity/getBusinessBalance', [], () => ({
      mdata: { businessEntityNo: '500001', code: 'B1' },
    }))
    api.get('/sellerEntity/switchList', [], () => ({ ldata: [] }))
  },
} satisfies SampleFeature
