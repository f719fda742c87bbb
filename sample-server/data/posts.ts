/*
 * Turns a short list of members' words into full articles when the module loads. Each entry of
 * `written` goes through `post`, which derives the number, author, date and views from the
 * member's digits and the entry's place, while `fileNo` swaps file names for material numbers. The
 * order of the list is therefore data: moving an entry changes its number and date.
 */
import { picture } from '../pictures'
import { daysAgo } from '../time'
import type { Article } from './articles'
import { materials } from './media'

/** The category of contents that members of the club post into. */
export const POSTS = '550'

/**
 * The name has to lead to exactly the URL of a material. Without a match, reading `number` of
 * undefined throws and the module fails to load.
 */
const fileNo = (name: string) => materials.find(({ url }) => url === picture(name))!.number

interface Words {
  text: string
  pictures?: string[]
  /**
   * A path with folder and extension, unlike the bare names of `pictures`. If an entry has both,
   * only the video is kept.
   */
  video?: string
}
/** By the last two digits of the member's number, the latest first. */
const written: [member: string, words: Words][] = [
  [
    '03',
    {
      text: '周末在满觉陇做了一场小茶会。来了六个人，喝掉三泡龙井、一泡九曲红梅。',
      pictures: ['longjing', 'celadon-pot', 'gaiwan'],
    },
  ],
  ['01', { text: '新到的砂锅，第一顿煮了白粥。', pictures: ['clay-casserole'] }],
  ['07', { text: '学了一个月，终于能把水冲得又高又稳。', video: 'video/1.mp4' }],
  ['05', { text: '今天的桌子。', pictures: ['deep-plate', 'mug', 'rice-bowls', 'wooden-spoons'] }],
  ['02', { text: '上山看茶园，云从脚下过去。下次带大家一起去。', pictures: ['longjing-2', 'red-tea'] }],
  ['11', { text: '下雨天，适合什么都不做。' }],
  [
    '08',
    {
      text: '收了半年的旧茶器，今天一起拿出来晒晒太阳。',
      pictures: ['celadon-pot', 'celadon-pot-2', 'gaiwan', 'kettle', 'mug'],
    },
  ],
  ['01', { text: '给朋友录的开锅教程，一口新砂锅要先煮一锅粥。', video: 'video/2.mp4' }],
  ['13', { text: '九曲红梅配桂花糕，是这个月最好吃的下午。', pictures: ['red-tea'] }],
  ['12', { text: '夜里十点的煮茶壶。', pictures: ['kettle', 'mug'] }],
  [
    '17',
    {
      text: '搬家以后第一次请客，碗不够用，向隔壁借了两个。',
      pictures: ['rice-bowls', 'deep-plate', 'wooden-spoons', 'clay-casserole', 'mug', 'gaiwan'],
    },
  ],
  ['14', { text: '有没有人周六一起去龙井村走走？十公里，不赶路。' }],
  ['19', { text: '茶汤的颜色，一天里每个钟头都不一样。', pictures: ['longjing-2'] }],
]

/**
 * Place 0 gets number 55010099, today's date and 1200 views; place 2 gets 55010097, the day before
 * yesterday and 1054 views. Member '03' becomes customer 300103, but '01' is 300001. Text alone is
 * of type "1" too, with an empty list of pictures.
 */
const post = ([member, { text, pictures = [], video }]: (typeof written)[0], index: number): Article => ({
  number: String(55_010_099 - index),
  ownerNo: '100001',
  customerNo: member === '01' ? '300001' : `3001${member}`,
  type: video ? '2' : '1',
  title: 'Vostrel动态',
  subTitle: '',
  mainImgMaterialNo: '',
  mainImgUrl: '',
  categoryNo: POSTS,
  content: '',
  contentMaterialMap: {},
  textContent: text,
  ...(video
    ? { videoMaterialNo: fileNo(video) }
    : { imgMaterialNoList: pictures.map((name) => fileNo(`goods/${name}.svg`)) }),
  deleteFlag: '0',
  views: 1200 - index * 73,
  createTime: daysAgo(index, '18:42'),
  updateTime: daysAgo(index, '18:42'),
})

export const posts = written.map(post)
