import type { SampleFeature } from '..'
import { operator } from '../api'
import { goods } from '../data/goods'
import { picture } from '../pictures'
import { daysAgo } from '../time'
import { APP_NO } from './app'

const CONFIG_NO = '830001'
const confirmer = { entityName: '周牧之', entityNo: '400102', entityType: '0', inviteCode: '826602' }

const changes = [
  { good: 8, what: '库存不足', beforeData: '库存：26', afterData: '库存：24' },
  { good: 0, what: '价格有更新', beforeData: '价格：388.00', afterData: '价格：398.00' },
  { good: 4, what: '标题有更新', beforeData: '标题：武夷岩茶', afterData: '标题：武夷岩茶 肉桂' },
]
const event = (index: number) => {
  const { good, what, ...change } = changes[index % changes.length]!
  const { number: dataNo, title } = goods[good]!
  return {
    ...change,
    type: 2, // changed
    number: `8200${index + 10}`,
    ownerNo: APP_NO,
    customerNo: '300102', // is told of it
    createTime: daysAgo(index, '09:12'),
    configMainNo: CONFIG_NO,
    dataNo,
    overview: `${title}${what}`,
    confirmStatus: index < 3 ? 0 : 1,
    comment: index < 3 ? '' : '已处理',
    confirmEntityInfo: index < 3 ? undefined : confirmer,
  }
}

const everyHours = (interval: string, status = '1') => ({ status, interval, unit: '10', repeat: '3' })
const recipient = (customerNo: string, entityName: string, mobilePhone: string, avatar: number) => ({
  number: customerNo,
  name: entityName,
  avatarUrl: picture(`avatar/${avatar}.svg`),
  mobilePhone,
  entityNo: customerNo,
  entityType: '7',
  entityName,
})
const stockWatch = {
  number: CONFIG_NO,
  ownerNo: APP_NO,
  status: 1,
  configInfo: { dataSourceType: 1, storageLimit: '500' },
  eventConfig: [
    { type: 2, condition: [{ key: 'stockAmount', content: '^[0-5]$' }], overview: '库存不足，请尽快补货' },
    { type: 3, condition: [{ key: 'productNo', content: '.+' }], overview: '有商品被删除' },
  ].map((configInfo) => ({ configInfo })),
  noticeConfig: [
    {
      status: '1',
      configInfo: {
        topic: '库存提醒',
        topicName: '',
        noticeEntity: [
          recipient('300103', '沈清禾', '15800003316', 3),
          recipient('300102', '周牧之', '13900000000', 2),
        ],
        message: everyHours('2'),
        voice: everyHours('', '2'),
        sms: everyHours('12'),
        timeRange: [
          { type: '2', status: '1', dateList: [1, 2, 3, 4, 5], timeBegin: '09:00', timeEnd: '18:00' },
          {
            type: '1',
            status: '2',
            dateBegin: daysAgo(-10).slice(0, 10),
            dateEnd: daysAgo(-17).slice(0, 10),
            timeBegin: '08:00',
            timeEnd: '22:00',
          },
        ],
      },
    },
  ],
}
const priceWatch = {
  ...stockWatch,
  number: '830002',
  status: 2,
  configInfo: { dataSourceType: 1, storageLimit: '' },
  eventConfig: [
    { configInfo: { type: 2, condition: [{ key: 'price', content: '.*' }], overview: '价格有更新' } },
  ],
}

/** What has changed in the shop without anybody's doing, and who has looked at it. */
export default {
  serve(api, { owned, entities, people }) {
    const configs = owned('监控配置', [stockWatch, priceWatch]).serve(api, {
      list: '/dataMonitor/getConfigList',
      save: '/dataMonitor/addOrUpdateMonitorConfig',
      needs: operator,
      required: ['eventConfig', 'noticeConfig'],
      same: ['status'],
    })
    api.get('/dataMonitor/getConfigDetail', ['number', 'backgroundType', ...operator], (call) => ({
      mdata: { config: configs.detail()(call).mdata },
    }))

    const events = owned(
      '提醒',
      Array.from({ length: 14 }, (_, index) => event(index)),
    )
    api.get(
      '/dataMonitor/getEventList',
      ['operatedEntityNo'],
      events.list({
        where: ({ confirmStatus }, { text }) => !text('status') || String(confirmStatus) === text('status'),
        show: (event) => ({ ...event, entityInfo: entities.infoOf(APP_NO) }),
      }),
    )
    api.post('/dataMonitor/dealEvent', ['dealType', 'eventNo', 'operatedEntityNo'], (call) => {
      const { text } = call
      const confirmEntityInfo = entities.infoOf(people.loggedIn(call).number) as typeof confirmer
      const at = events.rows.indexOf(events.own(call, 'eventNo'))
      const dealt = text('dealType') === '1' ? events.rows.slice(at) : events.rows.slice(at, at + 1)
      for (const event of dealt)
        events.set(event, { confirmStatus: 1, comment: text('comment'), confirmEntityInfo })
    })
    /* By message, SMS and phone in turn; what came up last still has to be sent. */
    const noticeOf = ({ number, overview, createTime, configMainNo }: ReturnType<typeof event>) => {
      const isSent = number !== events.rows[0]!.number
      return {
        type: Number(number) % 3,
        status: Number(isSent),
        createTime,
        entityInfo: entities.infoOf(APP_NO),
        noticeEntityInfo: confirmer,
        topic: '商品提醒',
        comment: overview,
        noticeTime: isSent ? createTime : '',
        number,
        configMainNo,
      }
    }
    api.get(
      '/dataMonitor/getNoticeList',
      ['operatedEntityNo'],
      events.list({
        where: (event, { text }) =>
          (['type', 'status'] as const).every((name) =>
            ['', String(noticeOf(event)[name])].includes(text(name)),
          ),
        show: noticeOf,
      }),
    )
  },
  examples: { 'packageManager1/data-monitoring/configList-detail': { number: CONFIG_NO } },
} satisfies SampleFeature
