import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import { others, prior } from './block'
import { asEntry, entryOf, isSameGoods, type Goods, type GoodsEntry } from './goods'

/** Goods of a channel. A priority decides where they stand; it isn't kept. */
interface ChannelGoods extends GoodsEntry {
  sort?: Code
}
interface AddedGoods extends ChannelGoods {
  goods: Goods
}

/** A part of a list of goods: those that the manager has picked, or whatever a platform has under a number. */
export interface Channel {
  channelName: string
  channelNameShowFlag: boolean
  /** Of those that are on the server. */
  channelNo?: Code
  /** The platform's number for its goods, and the platform. */
  channelId?: string
  channelAllianceType?: Code
  productList: ChannelGoods[]
  /** Since the page was opened, the newest first. */
  added: AddedGoods[]
  /** What was taken out since then. */
  removed: GoodsEntry[]
}

export type SavedChannel = Partial<Pick<Channel, 'channelName' | 'channelNo' | 'channelId'>> & {
  channelNameShowFlag?: Flag
  channelAllianceType?: Code
  productList?: GoodsEntry[]
}

export const platforms = [
  { value: '0', label: '淘宝' },
  { value: '2', label: '京东' },
  { value: '3', label: '拼多多' },
]

export const newChannel = (fields: Partial<Channel>): Channel => ({
  channelName: '',
  channelNameShowFlag: true,
  productList: [],
  added: [],
  removed: [],
  ...fields,
})

export const readChannel = ({ channelNameShowFlag, productList = [], ...fields }: SavedChannel): Channel =>
  newChannel({ ...fields, channelNameShowFlag: isOn(channelNameShowFlag), productList: [...productList] })

/** A channel as it is saved, with its goods in their order. */
export const writeChannel = ({ productList, added, ...channel }: Channel) => ({
  channelName: channel.channelName,
  channelId: channel.channelId ?? '',
  channelAllianceType: sameCode(channel.channelAllianceType, 0) ? '0' : (channel.channelAllianceType ?? ''),
  channelNameShowFlag: channel.channelNameShowFlag,
  productList: [...prior([...productList, ...added]), ...others([...added, ...productList])].map(asEntry),
})

export const addGoods = (channel: Channel, goods: Goods[]): void =>
  void channel.added.unshift(...goods.map((one) => ({ ...entryOf(one), goods: one })))

export function removeGoods(channel: Channel, entry: GoodsEntry): void {
  const isIt = (one: GoodsEntry) => isSameGoods(one, entry)
  channel.added = channel.added.filter((one) => !isIt(one))
  channel.removed.push(...channel.productList.filter(isIt))
  channel.productList = channel.productList.filter((one) => !isIt(one))
}
