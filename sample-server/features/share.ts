/*
 * Turns the contents of shared links into short numbers and back, and makes the texts and code
 * images by which users invite others. The numbers live in a map in memory, filled by one route
 * and read by another, so they last only as long as this run of the server.
 */
import type { SampleFeature } from '..'
import { nextNumber } from '../api'
import { picture } from '../pictures'
import { APP_NO } from './app'

/** Shared links, their codes, and the invitation of new users. */
export default {
  serve(api, { people }) {
    // One number is there from the start, because the example for the middle page below opens it.
    const paths = new Map([['600001', `shopPages/home/first?appNo=${APP_NO}&sourceInviteCode=826601`]])

    api.get('/param/convert', ['content'], (call) => {
      const number = nextNumber()
      paths.set(number, call.text('content'))
      return { mdata: { number } }
    })
    // An unknown number is no error; `param` is then undefined.
    api.get('/param/info', ['number'], (call) => ({ mdata: { param: paths.get(call.text('number')) } }))
    api.post('/weChat/getMiniProgramQRCode', ['path', 'param'], (call) => {
      // Path and parameters are encoded as one value, otherwise their own `?` and `&` would mix
      // with the query of the image address: 'a/b?x=1&y=2' becomes 'a%2Fb%3Fx%3D1%26y%3D2'.
      const content = encodeURIComponent(`${call.text('path')}?${call.text('param')}`)
      return { mdata: { image: `/api/qrCode/image/create?content=${content}` } }
    })
    api.get('/customer/recommendInvitation', [], (call) => {
      const code = people.loggedIn(call).inviteCode
      const url = people.linkTo(call, 'shopPages/home/first')
      return {
        mdata: {
          url,
          copyText: `我在山外小集淘到不少好东西，注册时填我的邀请码 ${code}，我们都有礼：${url}`,
        },
      }
    })
  },
  examples: {
    'packageCustomer1/share/share-image': {
      imgTitle: '山外小集',
      imgList: JSON.stringify(
        ['celadon-pot', 'celadon-pot-2', 'celadon-pot-3'].map((name) => picture(`goods/${name}.svg`)),
      ),
      currentRouter: 'packageCustomer1/goods/pldProductDetail',
      currentParams: JSON.stringify({ productNo: '900001', appNo: APP_NO, sourceInviteCode: '826601' }),
      copywriting1: '嗨！给你推荐了一个好物，快来看看吧！',
      copywriting2: '龙泉青瓷茶壶，手工拉坯，梅子青釉，出水利落',
      copywriting3: '￥268.00',
      copywriting4: '已售1286件',
      copywriting5: '长按识别二维码查看详情>>',
    },
    'packageCustomer1/share/middle-page': { convertParams: '600001' },
  },
} satisfies SampleFeature
