/*
 * Answers two requests for the texts and pictures of a poster: one invites people in the name of
 * the logged-in user, the other asks for support for the author of one article, found by its
 * number.
 */
import type { SampleFeature } from '..'
import { shop } from '../data/entities'
import { picture } from '../pictures'

/**
 * Posts of this type get a fixed still as their poster image; others use the first of their media.
 */
const VIDEO = '2'

/** What members of the club share as posters. */
export default {
  serve(api, { people, articles, posts }) {
    // Taken once while the feature is set up, so both posters carry the same logo.
    const appLogoUrl = shop.logo

    api.get('/customerInfo/shareInfo', [], (call) => {
      const { nickname, avatarUrl } = people.loggedIn(call)
      return {
        mdata: {
          appLogoUrl,
          appName: '小集朋友',
          titlePhrase: '和聊得来的人，过好一个周末',
          nickName: nickname,
          avatarUrl,
          sharePhrase: '我在这里认识了几个爱喝茶的朋友，周末常常一起进山。你也来吧。',
          bottomPhrase: '朋友扫码加入，会记在你的名下',
        },
      }
    })
    api.post('/vostrelPopularity/share', ['contentNo'], ({ text }) => {
      const post = articles.get(text('contentNo'))
      return {
        mdata: {
          appLogoUrl,
          title: `${people.ofCustomer(post.customerNo ?? '')?.nickname}\n正在参加本周人气赛`,
          imgUrl: post.type === VIDEO ? picture('video/1.svg') : posts.mediaOf(post)[0],
          bottomInfo1: '扫码看看 TA 的动态，顺手点个赞',
          bottomInfo: '为 TA 助力',
          customerNo: post.customerNo,
        },
      }
    })
  },
  examples: {
    'packageCustomer1/customer/popularityApply/share-live': { number: '55010099' },
  },
} satisfies SampleFeature
