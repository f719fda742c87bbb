/*
 * Lets members like posts, enter one in the contest, and look at the ranking and the show room.
 * The handlers find out who is calling and pass the customer number on to posts, which holds the
 * state. Texts for popups are fixed here and picked by the type sent.
 */
import type { SampleFeature } from '..'
import { POSTS } from '../data/posts'
import { picture } from '../pictures'
import { daysAgo } from '../time'

/**
 * Keyed by the type that the popup asks for; a type outside 0 to 4 gets no mdata.
 */
const texts: Record<string, object> = {
  0: {
    title: '确认报名',
    data: '报名后，您选中的动态会在秀场展示，其他人可以为它点赞。\n活动期间可以更换作品，已有的人气值会保留。',
  },
  1: { title: '报名成功', data: '您的作品已经进入秀场。\n邀请好友来点赞，点赞数+1，人气值+1。' },
  2: { title: '您还没有报名', data: '报名参加活动以后，就可以集赞、分享，让人气值涨起来。' },
  3: { url: picture('contest/welcome.svg') },
  4: {
    data1: '虚位以待',
    data2: '等你来',
    data3: '还差一点',
    backgroundImgUrl: picture('contest/vacant.svg'),
  },
}

/** What members of the club post, and the contest that they take part in with it. */
export default {
  serve(api, { posts, people }) {
    // Members like what they see: the app that it names as owner needn't be theirs.
    api.post('/interactiveRecord/interaction', ['type', 'relatedNo'], (call) =>
      posts.toggleLike(call.text('relatedNo'), people.loggedIn(call).customerNo),
    )
    // Asks with people.of and not loggedIn, so a visitor whom nobody knows gets an answer too.
    api.get('/vostrelPopularity/getApplyInfo', [], (call) => ({
      mdata: posts.applicationOf(people.of(call)?.customerNo),
    }))
    api.get('/vostrelPopularity/popupInfo', ['type'], ({ text }) => ({ mdata: texts[text('type')] }))
    api.post('/vostrelPopularity/apply', ['contentNo'], (call) =>
      posts.apply(people.loggedIn(call).customerNo, call.text('contentNo')),
    )
    // Minus twelve days ago lies twelve days ahead, reckoned from the day of the request. It is
    // spread last and replaces any endTime from the ranking.
    api.get('/vostrelPopularity/getRanking', ['pageNo', 'pageSize'], (call) => ({
      mdata: { ...posts.ranking(call), endTime: daysAgo(-12, '20:00') },
    }))
    api.get('/vostrelPopularity/getShowRoom', ['pageNo'], (call) => ({
      mdata: posts.show(call),
    }))
  },
  examples: {
    'packageCustomer1/customer/chooseLive': { choose: 'baomin', categoryNo: POSTS },
  },
} satisfies SampleFeature
