import QRCode from 'qrcode'
import type { SampleFeature } from '..'
import { nextNumber } from '../api'
import { picture } from '../pictures'
import { APP_NO } from './app'

const drawCode = (content: string): Promise<string> => QRCode.toString(content, { type: 'svg', margin: 1 })

/** Shared links, their codes, and the invitation of new users. */
export default {
  serve(api, { people }) {
    const paths = new Map([['600001', `shopPages/home/first?appNo=${APP_NO}&sourceInviteCode=826601`]])

    api.get('/param/convert', ['content'], (call) => {
      const number = nextNumber()
      paths.set(number, call.text('content'))
      return { mdata: { number } }
    })
    api.get('/param/info', ['number'], (call) => ({ mdata: { param: paths.get(call.text('number')) } }))

    api.post('/weChat/getMiniProgramQRCode', ['path', 'param'], async (call) => {
      const code = await drawCode(`${call.text('path')}?${call.text('param')}`)
      return { mdata: { image: `data:image/svg+xml,${encodeURIComponent(code)}` } }
    })
    api.app.get('/qrCode/image/create', async (context) =>
      context.body(await drawCode(context.req.query('content') || ' '), 200, {
        'content-type': 'image/svg+xml',
        'access-control-allow-origin': '*',
      }),
    )

    api.get('/customer/recommendInvitation', [], (call) => {
      const code = people.of(call)?.inviteCode ?? ''
      const url = `https://m.shanwai.example/mweb/shopPages/home/first?sourceInviteCode=${code}`
      return {
        mdata: { url, copyText: `我在山外小集淘到不少好东西，送你一张新人券，注册时填邀请码 ${code}：${url}` },
      }
    })
  },
  examples: {
    'packageCustomer1/share/share-image': {
      imgTitle: '山外小集',
      imgList: JSON.stringify([1, 2, 3, 4].map((number) => picture(`goods/celadon-${number}.svg`))),
      currentRouter: 'packageCustomer1/goods/pldProductDetail',
      currentParams: JSON.stringify({ productNo: '900001', appNo: APP_NO, sourceInviteCode: '826601' }),
      domain: 'https://m.shanwai.example/mweb/',
      copywriting1: '嗨！给你推荐了一个好物，快来看看吧！',
      copywriting2: '龙泉青瓷盖碗茶具套装 手工冰裂釉 一壶六杯礼盒装',
      copywriting3: '￥268.00',
      copywriting4: '已售 1286 件',
      copywriting5: '长按识别二维码查看详情>>',
    },
    'packageCustomer1/share/middle-page': { convertParams: '600001' },
  },
} satisfies SampleFeature
