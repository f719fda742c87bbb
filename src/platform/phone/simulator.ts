import { appEvents } from '../events'
import { browserPhone } from './browser'
import { usePhone } from './index'
import { askAbove } from './layer'
import { readAddress } from './links'
import ChoiceSheet from './ChoiceSheet.vue'
import { parseQuery } from '../query'
import { PhoneError, type Phone, type Place, type Position } from './types'

interface Question<Value> {
  title: string
  facts?: Record<string, unknown>
  input?: string
  choices: { text: string; note?: string; value: Value }[]
}

const ask = <Value>(question: Question<Value>): Promise<{ value: Value; text: string }> =>
  askAbove(ChoiceSheet, { ...question })

/** Says what would happen, and lets the user decide how it ends. */
async function play(what: string, detail: string, facts?: Record<string, unknown>): Promise<void> {
  const { value: success } = await ask({
    title: `模拟${what}：${detail}`,
    facts,
    choices: [
      { text: '成功', value: true },
      { text: '失败', value: false },
    ],
  })
  if (!success) throw new PhoneError('failed', `${what}失败`)
}

/** All in Hangzhou. */
const PLACES: Place[] = [
  { name: '西湖文化广场', address: '杭州市拱墅区中山北路', latitude: 30.2773, longitude: 120.1637 },
  { name: '杭州东站', address: '杭州市上城区天城路1号', latitude: 30.2908, longitude: 120.2129 },
  { name: '杭州市民中心', address: '杭州市上城区解放东路18号', latitude: 30.2459, longitude: 120.2102 },
  { name: '黄龙体育中心', address: '杭州市西湖区黄龙路1号', latitude: 30.2682, longitude: 120.1307 },
]

/** The browser's own place where it may be asked for without a question: pages do so as they open. */
async function position(system?: 'gcj02' | 'wgs84'): Promise<Position> {
  const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  const { latitude, longitude } = PLACES[0]!
  const fixed = { latitude, longitude }
  return permission?.state === 'granted' ? browserPhone.position(system).catch(() => fixed) : fixed
}

const simulated: Partial<Phone> = {
  async pay(provider, order) {
    const facts = typeof order === 'string' ? parseQuery(order) : { ...(order as Record<string, string>) }
    const { value: end } = await ask({
      title: `模拟支付：${provider === 'alipay' ? '支付宝' : '微信支付'}`,
      facts: { 订单号: facts.out_trade_no, 金额: facts.total_amount },
      choices: [
        { text: '支付成功', value: 'paid' },
        { text: '支付成功，但没有返回结果', value: 'silent' },
        { text: '支付失败', value: 'failed' },
        { text: '取消支付', value: 'cancelled' },
      ],
    })
    if (end === 'failed' || end === 'cancelled') throw new PhoneError(end, '支付失败')
    // As the real ones do, it tells the server by itself.
    if (facts.notify_url) await fetch(facts.notify_url, { method: 'POST' })
    if (end === 'silent') {
      appEvents.emit('app-show')
      await new Promise(() => {})
    }
  },

  async weChatLogin() {
    await play('登录', '微信')
    return `simulated-${Date.now()}`
  },

  weChatShare: ({ scene, title, summary, href, imageUrl, miniProgram }) =>
    play('分享', scene === 'chat' ? '微信好友' : '朋友圈', {
      标题: title,
      摘要: summary,
      链接: href,
      图片: imageUrl,
      小程序: miniProgram?.path ?? miniProgram?.id,
    }),

  openMiniProgram: ({ id, path, type = 0 }) =>
    play('打开', '微信小程序', { 小程序: id, 页面: path, 版本: ['正式版', '开发版', '体验版'][type] }),

  isInstalled: () => Promise.resolve(true),
  requestPermission: () => Promise.resolve(true),

  async openUrl(url) {
    const { href, web } = readAddress(url)
    await (web ? browserPhone.openUrl(url) : play('打开', '其他应用', { 链接: href }))
  },

  async scanCode() {
    const { value: camera, text } = await ask({
      title: '模拟扫码',
      input: '二维码的内容',
      choices: [
        { text: '确定', value: false },
        { text: '使用相机', value: true },
      ],
    })
    return camera ? browserPhone.scanCode() : text
  },

  position,

  async choosePoint() {
    const choices = PLACES.map((place) => ({ text: place.name, note: place.address, value: place }))
    return (await ask({ title: '模拟选择位置', choices })).value
  },

  call: (phoneNumber) => play('拨打电话', phoneNumber),
}

/** Lets the user decide how each service ends that a browser doesn't have. */
export const simulatePhone = (): void => usePhone(simulated)
