import type { Row } from '../collection'
import { minutesAgo } from '../time'

export interface Message {
  number: string
  /** The entity that says it, and the user who did so for it. */
  from: string
  operator?: string
  content: string
  time: string
}

export interface Room extends Row {
  /** Of a group; two call the room by each other's name. */
  name?: string
  isGroup?: boolean
  notice?: string
  /** Numbers of the entities that talk there, and of those who no longer do. */
  members: string[]
  left: string[]
  /** The latest is the last. */
  messages: Message[]
  /** By member: the last message that they have read, and the last that they have cleared away. */
  read: Record<string, string>
  cleared: Record<string, string>
  pinnedBy: string[]
  mutedBy: string[]
}

export const newRoom = () => ({
  messages: [],
  left: [],
  read: {},
  cleared: {},
  pinnedBy: [],
  mutedBy: [],
})

const SHOP = '800001'
const HOUR = 60

/** What members have said, in turn; the last of it so many minutes ago. The first of them has read it all. */
const room = (index: number, members: string[], minutes: number, ...words: string[]): Room => {
  const messages = words.map((content, at) => ({
    number: `82${index + 10}${at + 100}`,
    from: members[(words.length - 1 - at) % members.length]!,
    content,
    time: minutesAgo(minutes + (words.length - 1 - at) * 7),
  }))
  const [last, asked] = [messages.at(-1)!, messages.at(-2)]
  const read = Object.fromEntries(members.map((member) => [member, last.number]))
  if (index < 3) read[members[1]!] = asked?.number ?? ''
  return { ...newRoom(), number: `8100${index + 10}`, members, messages, read }
}

const smallTalk = [
  '周六下午两点，满觉陇见',
  '我带茶具',
  '要不要买点桂花糕？',
  '买两盒吧，人多',
  '地铁到动物园站，走过来一刻钟',
  '下雨怎么办？',
  '下雨就改到小河直街的茶室，店里给我们留了靠窗的长桌，能坐八个人',
  '好的',
]

const talkOf = (length: number) => Array.from({ length }, (_, index) => smallTalk[index % smallTalk.length]!)

/** Two friends who have talked a lot. */
export const longTalk = () => room(20, ['300103', '300001'], HOUR, ...talkOf(5500))

/** Between the first buyer and the shop, friends of hers, and the shop and others. */
export const rooms: Room[] = [
  {
    ...room(
      0,
      [SHOP, '300001'],
      12,
      '桂花糕今天还有吗？',
      '有的，下午三点出炉',
      '帮我留两盒，下班来拿',
      '好的，桂花糕给您留两盒',
    ),
    pinnedBy: ['300001'],
  },
  room(1, ['300103', '300001'], 95, '周六去满觉陇吗？', '茶会还有三个位置'),
  room(2, ['300001', '300105'], 3 * HOUR, '茶收到了吗？', '收到啦', '新茶，水别太烫'),
  {
    ...room(3, ['300107', '300001'], 26 * HOUR, '上次那只杯子在哪买的', '谢谢小满，茶很好喝'),
    mutedBy: ['300001'],
  },
  room(4, ['300102', '300001'], 50 * HOUR, '茶席的照片发我一张', '晚上整理好就发你'),
  room(5, ['300109', SHOP], 40, '您好，砂锅第一次用要怎么开锅？', '先煮一锅粥就好', '明白了，谢谢'),
  room(6, [SHOP, '300110'], 5 * HOUR, '我的包裹到哪里了？', '您的包裹已经到杭州转运中心了'),
  room(7, [SHOP, '300112'], 30 * HOUR, '可以开发票吗？', '可以，在订单详情里申请'),
  {
    ...room(8, ['300103', '300001', SHOP, '300105', '300110'], 2 * HOUR, ...talkOf(60)),
    name: '满觉陇茶会',
    isGroup: true,
    notice: '周六 14:00 满觉陇集合，茶具自带，茶点由小集准备。',
    left: ['300112'],
  },
  room(9, ['-1', SHOP], 8 * HOUR, '新的收款账户审核要多久？', '一个工作日内，通过后会通知您'),
]
