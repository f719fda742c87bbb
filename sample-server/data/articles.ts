import type { Row } from '../collection'
import { picture } from '../pictures'

export interface Article extends Row {
  title: string
  summary: string
  cover: string
  author: string
  publishedAt: string
  views: number
  likes: number
  paragraphs: string[]
  /** Numbers of the goods that it is about. */
  goods: string[]
}

export const articles: Article[] = [
  {
    number: '52010001',
    title: '一杯龙井，八十五度就好',
    summary: '不用洗茶，不用盖杯盖。水凉一凉，味道就出来了。',
    cover: picture('article/1.svg'),
    author: '阿苗',
    publishedAt: '2025-03-28 09:30:00',
    views: 12860,
    likes: 936,
    paragraphs: [
      '每年三月底，店里问得最多的一句话是：新茶到了没有？第二句是：怎么泡才不苦？',
      '龙井嫩，怕烫。水烧开以后揭开壶盖，等两三分钟，大约八十五度。先倒三分之一杯水，把茶叶投进去，轻轻摇几下，闻到豆香，再把水加满。',
      '喝到还剩三分之一时续水，这样第二杯、第三杯都有味道。三克茶，一只玻璃杯，一个上午。',
      '没喝完的茶叶封好放冰箱冷藏，别和榴莲做邻居。',
    ],
    goods: ['668012024030100100', '668012024030101100'],
  },
  {
    number: '52010002',
    title: '满觉陇的桂花，只等一场不下雨的夜',
    summary: '从树上到罐子里，桂花要走过整整七天。',
    cover: picture('article/2.svg'),
    author: '周叔',
    publishedAt: '2024-10-08 16:00:00',
    views: 9472,
    likes: 715,
    paragraphs: [
      '桂花开得急，谢得也急。前后不过十来天，中间若下一场大雨，这一年就算过去了。',
      '我们在树下铺白布，拿竹竿轻轻敲，落下来的才是熟透的花。拣去花梗和叶子，用盐渍一夜，把涩味带走，再一层花一层蜜地装罐。',
      '七天以后开罐，香味才会站稳。舀一勺化在温水里，或者浇在刚蒸好的桂花糕上，秋天就还在。',
    ],
    goods: ['668012024030102900', '668012024030102200', '668012024030100600'],
  },
  {
    number: '52010003',
    title: '去龙泉看一窑青瓷',
    summary: '师傅说，釉色是火给的，人只能等。',
    cover: picture('article/3.svg'),
    author: '阿苗',
    publishedAt: '2025-05-16 10:20:00',
    views: 7318,
    likes: 542,
    paragraphs: [
      '从杭州开车四个小时到龙泉，山一层比一层绿。烧窑的陈师傅在门口等，手上还沾着泥。',
      '一把壶要拉坯、晾干、修坯、素烧、上三遍釉，最后进窑烧到一千三百度。升温快了釉会起泡，慢了颜色发灰。一窑六十把，能留下的不到四十把。',
      '所以你收到的那把，和图片上的颜色也许差一点点。那一点点，就是那天的火。',
    ],
    goods: ['668012024030100800', '668012024030103300'],
  },
  {
    number: '52010004',
    title: '冬天的第一锅：萝卜牛腩煲',
    summary: '一口砂锅，一瓶好酱油，剩下的交给时间。',
    cover: picture('article/4.svg'),
    author: '小厨房',
    publishedAt: '2024-12-03 17:45:00',
    views: 15230,
    likes: 1284,
    paragraphs: [
      '牛腩一斤半切大块，冷水下锅焯透。砂锅里放少许山茶油，姜片、葱结煸香，下牛腩翻两分钟。',
      '加两勺头道酱油、一小块冰糖，倒热水没过肉，小火炖一个半小时。白萝卜滚刀切块，放进去再炖二十分钟。',
      '关火以后别急着揭盖。砂锅会自己再沸三分钟，萝卜就是在这三分钟里入味的。',
    ],
    goods: ['668012024030102100', '668012024030103100', '668012024030103000'],
  },
  {
    number: '52010005',
    title: '亚麻和羊毛，怎么洗才不变形',
    summary: '把洗衣机的转速调低，是最省钱的保养。',
    cover: picture('article/5.svg'),
    author: '阿苗',
    publishedAt: '2025-01-12 11:00:00',
    views: 6105,
    likes: 388,
    paragraphs: [
      '亚麻不怕水，怕拧。放进洗衣袋，冷水，轻柔档，趁半干时用手抻平，挂起来就好。它本来就该有一点褶子。',
      '羊毛怕热，也怕挂。冷水加一点中性洗衣液，按压五分钟，漂清，用大毛巾卷起来吸掉水，再平铺晾干。',
      '收进柜子之前，放一小块雪松木，比樟脑丸好闻得多。',
    ],
    goods: ['668012024030103700', '668012024030104000'],
  },
  {
    number: '52010006',
    title: '给家里留一个安静的角落',
    summary: '一盏灯，一张凳子，二十分钟。',
    cover: picture('article/6.svg'),
    author: '周叔',
    publishedAt: '2025-06-20 20:30:00',
    views: 8246,
    likes: 657,
    paragraphs: [
      '不需要多出一个房间。沙发旁边、窗台底下，有一平方米就可以。',
      '光要低，要暖。纸灯放在地上或矮凳上，光从下面漫上来，墙就软了。再点一支线香，它烧完的时候，刚好二十分钟。',
      '这二十分钟里不看手机。喝茶，或者什么都不做。',
    ],
    goods: ['668012024030104500', '668012024030104400', '668012024030103600'],
  },
]

export const videos = [
  {
    number: '53010001',
    title: '三十秒学会高冲低斟',
    cover: picture('video/1.svg'),
    seconds: 32,
    views: 23810,
    likes: 1906,
  },
  {
    number: '53010002',
    title: '新砂锅第一次用，先煮一锅粥',
    cover: picture('video/2.svg'),
    seconds: 58,
    views: 18460,
    likes: 1322,
  },
]
