import type { SampleFeature } from '..'
import { shop } from '../data/entities'
import { picture } from '../pictures'
import { daysAgo } from '../time'

const hangzhou = {
  provinceInfo: { number: '330000', name: '浙江省' },
  cityInfo: { number: '330100', name: '杭州市' },
  districtInfo: { number: '330106', name: '西湖区' },
  townInfo: { number: '330106003', name: '西湖街道' },
}

/** What members of the club share as posters. */
export default {
  serve(api, { people }) {
    const appLogoUrl = shop.logo

    api.post('/inviteAppointment/shareInviteInfo', ['number'], (call) => ({
      mdata: {
        appLogoUrl,
        title: `${people.loggedIn(call).nickname}的邀约\n周末有空的话，一起出来坐坐`,
        labelNameList: ['喝茶', '散步', '拍照'],
        unitPrice: '88',
        invitedTime: `${daysAgo(-3, '19:00').slice(0, 16)} · 2小时`,
        expirationTime: daysAgo(-2, '20:00').slice(0, 16),
        locationInfo: { ...hangzhou, detailSite: '满觉陇路 18 号，山外小集二楼' },
      },
    }))
    api.get('/customerInfo/shareInfo', [], (call) => {
      const { nickname, avatarUrl } = people.loggedIn(call)
      return {
        mdata: {
          appLogoUrl,
          ...{ appName: '小集朋友', titlePhrase: '和聊得来的人，过好一个周末' },
          ...{ nickName: nickname, avatarUrl },
          sharePhrase: '我在这里认识了几个爱喝茶的朋友，周末常常一起进山。你也来吧。',
          bottomPhrase: '朋友扫码加入，会记在你的名下',
        },
      }
    })
    api.post('/vostrelPopularity/share', ['contentNo'], (call) => {
      const { nickname, customerNo } = people.loggedIn(call)
      return {
        mdata: {
          appLogoUrl,
          title: `${nickname}\n正在参加本周人气赛`,
          imgUrl: picture('goods/noodle-bowl.svg'),
          bottomInfo1: '扫码看看我的动态，顺手点个赞',
          bottomInfo: '为我助力',
          customerNo,
        },
      }
    })
  },
  examples: {
    'packageCustomer1/customer/Invitation/share-poster': { number: '740001' },
    'packageCustomer1/customer/popularityApply/share-live': { number: '750001' },
  },
} satisfies SampleFeature
