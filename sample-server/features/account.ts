import type { SampleFeature } from '..'
import { nextNumber, page, Refusal } from '../api'
import { picture } from '../pictures'

const login = (index: number, more: object) => ({
  numberStr: `71000${index}`,
  sessionNo: `9020${index}`,
  status: 1,
  currentDeviceFlag: false,
  entityType: 0,
  entityNo: '400001',
  inviteCode: '826601',
  nickname: '林小满',
  brandType: 0,
  deviceType: 0,
  terminalType: 2,
  osType: 0,
  container: 'Safari',
  ip: `115.198.${index}.26`,
  userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X)',
  loginActionRecordNo: '',
  createTimeStr: `2026-12-${22 - index} 0${index}:16:42`,
  expireTimeStr: `2027-01-${22 - index} 0${index}:16:42`,
  offlineTimeStr: '',
  ...more,
})

const bill = (dateStr: string, pay: string, settled: string, statusStr: string) => ({
  dateStr,
  payPredictFeeStr: pay,
  finishPredictFeeStr: settled,
  amountStr: statusStr === '账单未结算' ? '' : settled,
  statusStr,
  isShowDetail: statusStr !== '账单未结算',
  dtoList: [{ finishPredictFeeStr: settled, amountStr: settled, taxAmountFeeStr: '0.00' }],
})

/** Logins, business cards, and what the older pages of captains show. */
export default {
  serve(api, { people }) {
    Object.assign(people.find('13800000000')!, {
      displayNickname: '林小满',
      sourceInviteCodeUpdateTime: '2025-03-08 10:26',
      wechatNumber: 'linxiaoman',
      alipayNumber: '13800000000',
    })
    const logins = [
      login(1, { currentDeviceFlag: true, deviceModel: 'iPhone 16 Pro', deviceName: '小满的 iPhone' }),
      login(2, { deviceType: 1, deviceModel: 'iPad Air', container: '微信' }),
      login(3, { deviceType: 3, osType: 3, deviceModel: 'MacBook Air', container: 'Chrome' }),
      login(4, { status: 0, osType: 1, container: '微信', offlineTimeStr: '2026-12-20 21:08:11' }),
    ]
    api.get('/systemBackground/loginDeviceManagement', ['visitType'], (call) => {
      const found = logins.filter(({ status, inviteCode, sessionNo }) =>
        Object.entries({ status: String(status), inviteCode, sessionNo }).every(
          ([name, value]) => !call.text(name) || call.text(name) === value,
        ),
      )
      return { ldata: page(call, found) }
    })
    const loginOf = (number: string) => {
      const found = logins.find(({ numberStr }) => numberStr === number)
      if (!found) throw new Refusal('登录记录不存在')
      return found
    }
    api.get('/systemBackground/getLoginDeviceDetail', ['number'], ({ text }) => ({
      mdata: { loginDeviceDto: loginOf(text('number')) },
    }))
    api.post('/systemBackground/loginDeviceOffline', ['number'], ({ text }) => {
      Object.assign(loginOf(text('number')), { status: 0, offlineTimeStr: '2026-12-22 10:00:00' })
    })

    const owner = { entityType: '7', entityNo: '300001', entityName: '林小满', inviteCode: '826601' }
    let cards: Record<string, unknown>[] = [
      {
        number: '730001',
        usageType: '0',
        priority: 100,
        style: 1,
        name: '林小满',
        rankTitle: '首席品茶师',
        mobilePhone: '13800000000',
        weChatId: 'linxiaoman',
        email: 'xiaoman@shanwai.example',
        companyName: '杭州山外文化创意有限公司',
        address: '浙江省杭州市西湖区龙井路18号',
        avatarUrl: picture('avatar/1.svg'),
        entityInfo: owner,
        createTime: '2026-11-02 10:12:00',
        updateTime: '2026-12-18 09:30:00',
      },
    ]
    const cardOf = (number: string) => {
      const card = cards.find((one) => one.number === number)
      if (!card) throw new Refusal('名片不存在')
      return { mdata: card }
    }
    api.get('/businessCard/list', [], (call) => ({
      ldata: page(
        call,
        cards.filter((card) => !call.text('usageType') || card.usageType === call.text('usageType')),
      ),
    }))
    api.get('/businessCard/info', ['number'], ({ text }) => cardOf(text('number')))
    api.get('/businessCard/detail', ['number', 'operateEntityType', 'operateEntityNo'], ({ text }) =>
      cardOf(text('number')),
    )
    api.post('/businessCard/delete', ['number', 'operateEntityType', 'operateEntityNo'], ({ text }) => {
      cards = cards.filter(({ number }) => number !== text('number'))
    })
    api.post(
      '/businessCard/edit',
      ['executionType', 'name', 'mobilePhone', 'address', 'ownerEntityType', 'ownerEntityNo'],
      ({ sent, text }) => {
        const known = cards.find(({ number }) => number === text('number'))
        if (known) Object.assign(known, sent)
        else
          cards.unshift({
            ...sent,
            number: nextNumber(),
            entityInfo: owner,
            createTime: '2026-12-22 10:00:00',
            updateTime: '2026-12-22 10:00:00',
          })
      },
    )

    api.get('/productOrder/getNotice', [], () => ({
      mdata: { notice: '订单在付款后约15分钟同步，预估收入以各平台最终结算为准。' },
    }))
    api.get('/productOrder/getAllianceList', [], () => ({
      ldata: [
        { code: 0, label: '淘宝' },
        { code: 2, label: '京东' },
        { code: 3, label: '拼多多' },
      ],
    }))
    api.get('/user/getPredictReceipt', ['allianceType'], () => ({
      mdata: {
        todayPredictReceipt: '12.60',
        yesterdayPredictReceipt: '35.18',
        currentMonthPredictReceipt: '486.32',
        lastMonthPredictReceipt: '612.05',
      },
    }))
    api.get('/user/getDistributorBill', ['allianceType'], (call) => ({
      ldata: page(call, [
        bill('2026-12', '486.32', '402.10', '账单未结算'),
        bill('2026-11', '612.05', '598.40', '已结算'),
        bill('2026-10', '530.77', '512.90', '已结算'),
      ]),
    }))
    api.get('/user/getUserAmount', [], (call) => ({
      mdata: { amount: people.of(call)?.accountBalanceAmount ?? '0.00', withdrawableFlag: 1 },
    }))
    api.get('/accountBalanceRecord/list', ['balanceTypeCode', 'directionCode'], (call) => {
      const record = (index: number, sign: number) => ({
        orderType: sign > 0 ? '推广佣金' : '提现',
        prefix: sign > 0 ? '订单号' : '提现单号',
        orderNo: `8026${index}`,
        finishTime: `2026-12-${22 - index} 18:20`,
        amount: sign > 0 ? `+${(index * 7.35).toFixed(2)}` : '-200.00',
        colour: sign > 0 ? '#ff1260' : '#222222',
        amountUpdated: (1286.5 - index * 7.35).toFixed(2),
        showFlag: 1,
        showDetailFlag: sign < 0 ? 1 : 0,
      })
      const records = [1, 2, 3, 4, 5, 6, 7, 8].map((index) => record(index, index % 4 ? 1 : -1))
      const direction = Number(call.text('directionCode'))
      const wanted = records.filter(
        ({ amount }) => !direction || amount.startsWith(direction > 0 ? '+' : '-'),
      )
      return { ldata: page(call, wanted) }
    })
    api.get('/user/tutorApplication', [], () => ({
      ldata: [
        {
          title: '直属有效队长',
          needAmount: 10,
          nowAmount: 6,
          unit: '人',
          buttonText: '去邀请',
          path: '/shopPages/home/fifth',
        },
        {
          title: '团队有效队长',
          needAmount: 50,
          nowAmount: 21,
          unit: '人',
          buttonText: '去邀请',
          path: '/shopPages/home/fifth',
        },
      ],
    }))
  },
  examples: {
    'packageCustomer1/mine-info/login-detail': { numberStr: '710002' },
    'packageCustomer1/name-card/detail': { cardNo: '730001' },
    'packageCustomer1/name-card/list': {
      operateEntityType: '7',
      operateEntityNo: '300001',
      operatedEntityType: '7',
      operatedEntityNo: '300001',
      type: 'user',
    },
    'packageCustomer1/name-card/add': { type: 'user', entityType: '7', entityNo: '300001' },
  },
} satisfies SampleFeature
