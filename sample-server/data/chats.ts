import type { Row } from '../collection'
import { minutesAgo } from '../time'

export interface Message {
  number: string
  /** The entity that says it. */
  from: string
  content: string
  time: string
}

export interface Room extends Row {
  /** Numbers of the entities that talk there. */
  members: string[]
  /** The latest is the last. */
  messages: Message[]
  /** The number of the last message that a member has read. */
  read: Record<string, string>
  pinnedBy: string[]
  mutedBy: string[]
}

const SHOP = '800001'
const HOUR = 60

/** What two have said, in turn; the last of it so many minutes ago. */
const room = (index: number, members: [string, string], minutes: number, ...words: string[]): Room => {
  const messages = words.map((content, at) => ({
    number: `82${index + 10}${at + 10}`,
    from: members[(words.length - 1 - at) % 2]!,
    content,
    time: minutesAgo(minutes + (words.length - 1 - at) * 7),
  }))
  const [last, asked] = [messages.at(-1)!, messages.at(-2)]
  const read = { [members[0]]: last.number, [members[1]]: (index < 3 ? asked : last)?.number ?? '' }
  return { number: `8100${index + 10}`, members, messages, read, pinnedBy: [], mutedBy: [] }
}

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
  room(4, ['300102', '300001'], 50 * HOUR, '茶席的照片发我一张', '[图片]'),
  room(5, ['300109', SHOP], 40, '您好，砂锅第一次用要怎么开锅？', '先煮一锅粥就好', '明白了，谢谢'),
  room(6, [SHOP, '300110'], 5 * HOUR, '我的包裹到哪里了？', '您的包裹已经到杭州转运中心了'),
  room(7, [SHOP, '300112'], 30 * HOUR, '可以开发票吗？', '可以，在订单详情里申请'),
]
