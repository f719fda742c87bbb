/*
 * Builds a two-level tree of channels, two publishers and the contents filed under them. Most
 * contents are derived from the goods, one for each, with channels, publisher, pictures and time
 * chosen by the good's category and place in the list. One more content, for a good sold
 * elsewhere, is a copy of the first with its own fields laid over it.
 */
import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'
import { goods } from './goods'

/** A channel of the share feed; contents are filed under those of the second level. */
export interface Channel extends Row {
  name: string
  /** 1 hidden. */
  hiddenFlag: number
  priority: string
}

/**
 * The last digit of the number ranks a channel among its siblings: '12' gets priority '2' and '21'
 * gets '1'. This suits up to nine siblings under a parent.
 */
const channel = (number: string, name: string, parentNo?: string): Channel => ({
  number,
  name,
  parentNo,
  ownerNo: '800001',
  hiddenFlag: 0,
  priority: number.slice(-1),
})

export const channels: Channel[] = [
  channel('1', '每日好物'),
  channel('11', '茶', '1'),
  channel('12', '餐桌', '1'),
  channel('13', '家居', '1'),
  channel('14', '礼物', '1'),
  channel('2', '小集故事'),
  channel('21', '手艺人', '2'),
  channel('22', '时令', '2'),
]

/** In whose name contents are published. */
export interface Publisher extends Row {
  name: string
  avatarUrl: string
}

export const publishers: Publisher[] = [
  { number: '5601', name: '山外小集', avatarUrl: picture('logo.svg'), ownerNo: '800001' },
  { number: '5602', name: '阿苗的茶桌', avatarUrl: picture('avatar/3.svg'), ownerNo: '800001' },
]

export interface ShareMaterial {
  imgUrl: string
  useVideoFlag: number
  videoUrl: string
}

export interface ShareContent extends Row {
  /** Numbers of second-level channels. */
  channels: string[]
  publishEntityNo: string
  /** 0 one good, 1 pictures. */
  type: number
  name: string
  remark: string
  /** The good of a type 0, which an outside platform sells. */
  itemId?: string
  showTextType: number
  customText: string
  showMaterialType: number
  customMaterialList: ShareMaterial[]
  showMaterialQuantity: number
  commentTextHiddenFlag: number
  customCommentText: string
  expectPublishTimeStr: string
  createTime: string
  updateTime: string
  publishTime: string
  publishUserNickname: string
  shareQuantity: number
}

/** The channel of a good's category. */
const channelOf = (category: string) =>
  ({ 3101: '11', 3102: '11', 3103: '12', 3104: '12', 3105: '12', 3110: '14' })[category.slice(0, 4)] ?? '13'

/**
 * The place of a good decides what varies: even places are filed under '22' and odd ones under
 * '21', and every fourth, from the first, is published by '5602'. Reordering the goods thus
 * changes the contents, their numbers included.
 */
const ofTheShop: ShareContent[] = goods.map((good, index) => {
  // Three contents a day, newest first: places 0, 1 and 2 are of today at 18:30, 14:30 and 10:30,
  // and place 3 is of yesterday at 18:30.
  const time = daysAgo(Math.floor(index / 3), `${18 - (index % 3) * 4}:30`)
  return {
    number: `5400${index + 10}`,
    ownerNo: '800001',
    channels: [channelOf(good.category), index % 2 ? '21' : '22'],
    publishEntityNo: index % 4 ? '5601' : '5602',
    type: 1,
    name: good.title,
    remark: good.subtitle,
    showTextType: 0,
    customText: `${good.title}\n${good.story.join('\n')}`,
    showMaterialType: 0,
    customMaterialList: good.pictures.slice(0, [3, 1, 4, 2][index % 4]).map((imgUrl, at) => {
      // Only the first picture of the first content has a video; its image address stays set
      // beside it.
      const isFilmed = index === 0 && at === 0
      return {
        imgUrl,
        useVideoFlag: isFilmed ? 1 : 0,
        videoUrl: isFilmed ? picture('video/1.mp4') : '',
      }
    }),
    showMaterialQuantity: 9,
    commentTextHiddenFlag: 0,
    customCommentText: good.subtitle,
    expectPublishTimeStr: '',
    createTime: time,
    updateTime: time,
    publishTime: time,
    publishUserNickname: '周牧之',
    shareQuantity: 153 - index * 3,
  }
})

/**
 * The copy comes first in the list and needs at least one good to exist. What it doesn't override,
 * such as the publisher, the times and the share count of 153, equals that of content 540010.
 */
export const shareContents: ShareContent[] = [
  {
    ...ofTheShop[0]!,
    number: '540009',
    channels: ['13'],
    type: 0,
    itemId: '683920175542',
    name: '长绒棉四件套',
    remark: '换季了，换一床棉布',
    showTextType: 1,
    customText: '',
    showMaterialType: 1,
    customMaterialList: [],
    customCommentText: '',
  },
  ...ofTheShop,
]
