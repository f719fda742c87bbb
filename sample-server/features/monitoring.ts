import type { SampleFeature } from '..'
import { Collection } from '../collection'
import { daysAgo } from '../time'

const event = (index: number) => ({
  number: `8200${index + 10}`,
  createTime: daysAgo(index, '09:12'),
  configMainNo: '83001',
  dataNo: `66801${index}`,
  type: (index % 3) + 1,
  beforeData: '库存：12',
  afterData: '库存：3',
  overview: ['青瓷侧把壶库存不足', '龙井价格有更新', '一件商品已下架'][index % 3],
  confirmStatus: index < 3 ? 0 : 1,
  comment: index < 3 ? '' : '已处理',
  confirmEntityInfo:
    index < 3 ? undefined : { entityName: '林小满', entityNo: '400001', inviteCode: '826601' },
})

/** What has changed in the shop without anybody's doing, and who has looked at it. */
export default {
  serve(api) {
    const events = new Collection(
      '提醒',
      Array.from({ length: 14 }, (_, index) => event(index)),
    )
    api.get(
      '/dataMonitor/getEventList',
      ['operatedEntityNo'],
      events.list({
        where: ({ confirmStatus }, { text }) => !text('status') || String(confirmStatus) === text('status'),
      }),
    )
    api.post('/dataMonitor/dealEvent', ['dealType', 'eventNo', 'operatedEntityNo'], ({ text }) => {
      const at = events.rows.indexOf(events.get(text('eventNo')))
      const dealt = text('dealType') === '1' ? events.rows.slice(at) : events.rows.slice(at, at + 1)
      for (const event of dealt) Object.assign(event, { confirmStatus: 1, comment: text('comment') })
    })
    api.get(
      '/dataMonitor/getNoticeList',
      ['operatedEntityNo'],
      events.list({
        where: ({ type }, { text }) => !text('type') || String(type - 1) === text('type'),
        show: ({ number, type, overview, createTime, configMainNo }) => ({
          type: type - 1,
          topic: '商品提醒',
          comment: overview,
          noticeTime: createTime,
          number,
          configMainNo,
        }),
      }),
    )
  },
} satisfies SampleFeature
