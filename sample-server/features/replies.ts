/*
 * Keeps the automatic replies of each official account in memory and lets them be read and
 * changed. Reading and updating both go through `repliesOf`, which hands out the stored object
 * itself, so an update made in place shows in the next read. The remaining text length is computed
 * from the request alone.
 */
import type { SampleFeature } from '..'
import type { Call } from '../api'
import { picture } from '../pictures'

const welcome = {
  number: '760001',
  status: '1',
  delayTime: 0,
  type: '1',
  smartTextMsgList: [
    { type: '10', content: '欢迎来到山外器物！新到的茶器在这里：' },
    { type: '2', content: '看看新品', webLink: 'https://m.shanwai.example/mweb/' },
    { type: '10', content: '，有问题请' },
    { type: '9', content: '找客服', autoReplyContent: '客服' },
  ],
}
const hours = {
  number: '760002',
  status: '1',
  delayTime: '5',
  type: '0',
  keywords: ['营业时间', '几点开门', '客服'],
  textContent: '门店每天10:00至21:00营业，客服在线时间相同。',
}
const arrivals = {
  number: '760003',
  status: '0',
  delayTime: 0,
  type: '2',
  keywords: ['新品'],
  graphicTextMessageList: [
    {
      title: '春天的第一窑',
      description: '二十只手拉坯青瓷杯，每一只都不一样',
      imgUrl: picture('article/3.svg'),
      type: '2',
      webLink: 'https://m.shanwai.example/mweb/',
    },
  ],
}

/**
 * Always spread into a new object, so accounts do not write into each other's replies. The empty
 * arrays themselves are shared, so replace them rather than push to them.
 */
const none = {
  replyMsgListAfterScanQRCode: [],
  replyMsgListAfterSubscribe: [],
  replyMsgListAfterKeywords: [],
}

/** What each account answers by itself: both kinds of replies. */
export default {
  serve(api, { officialAccounts }) {
    const accounts = new Map<string, Record<string, object | undefined>>([
      [
        '970001',
        { ...none, replyMsgListAfterSubscribe: [welcome], replyMsgListAfterKeywords: [hours, arrivals] },
      ],
    ])
    // An account without an entry gets an empty set on first use, and storing it at once is what
    // makes later changes to the returned object last.
    const repliesOf = (call: Call) => {
      const { number } = officialAccounts.own(call, 'publicAccountNo')
      const known = accounts.get(number) ?? { ...none }
      accounts.set(number, known)
      return known
    }

    api.get(
      '/weChatAccount/getPublicAccountReplyMessageDetail',
      ['publicAccountNo', 'operateEntityType'],
      (call) => ({
        mdata: repliesOf(call),
      }),
    )
    api.post('/weChatAccount/updatePublicAccountReplyMessage', ['publicAccountNo', 'visitType'], (call) => {
      const replies = repliesOf(call)
      // Replaces whole lists by key: those that are not sent stay as they are, and without a
      // configuration nothing changes.
      Object.assign(replies, call.json('replyMsgConfig'))
      // A nonzero `eventType` is stored as the reply to a scan, 0 as the one to a subscription. If
      // two entries have the same kind, the later one wins.
      for (const reply of call.json<{ eventType: number }[]>('autoReplyDtoList') ?? [])
        replies[reply.eventType ? 'replyAfterScanQRCode' : 'replyAfterSubscribe'] = reply
    })
    api.post('/weChatAccount/getPublicReplySmartTextRemainCount', ['operateEntityType'], (call) => {
      const text = (call.json<{ content?: string }[]>('textList') ?? []).map(({ content = '' }) => content)
      // Texts of 2 and 3 characters leave 595. An entry without content counts as 0, and
      // characters outside the basic Unicode plane, such as most emoji, count as 2.
      return { mdata: { remainingCount: 600 - text.join('').length } }
    })
  },
} satisfies SampleFeature
