/*
 * Builds sample contents: categories that form a tree through `parentNo`, and articles and posts
 * filed under them by `categoryNo`. Both lists are computed once while the module loads, so the
 * helper constants have to stand above them. `article` derives the number, picture, material and
 * views from one small index. Entries that borrow an index already in use spread its result and
 * then replace the number, and posts replace the type and content as well.
 */
import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'

/** A category of contents, as managers file them. */
export interface ContentCategory extends Row {
  name: string
  /** "1" for what can be neither edited nor deleted. */
  rootFlag?: string
  /**
   * Carried here by "-1" alone, together with `rootFlag`.
   */
  defaultFlag?: string
}

/**
 * Without `parentNo` the category is at the top. Depth comes from following the links upwards:
 * "5111" names "511", which names "510".
 */
const category = (number: string, name: string, parentNo?: string): ContentCategory => ({
  number,
  name,
  parentNo,
  ownerNo: '100001',
})

/**
 * Articles refer to these by number, and so do the relations of `STORIES` in catalogue.ts, to 510,
 * 520, 530 and 540. Changing a number here means changing it there.
 */
export const contentCategories: ContentCategory[] = [
  { ...category('-1', '默认类目'), rootFlag: '1', defaultFlag: '1' },
  category('510', '器物志'),
  category('511', '茶器', '510'),
  category('5111', '紫砂', '511'),
  category('5112', '青瓷', '511'),
  category('512', '布与木', '510'),
  category('520', '食单'),
  category('521', '四时点心', '520'),
  category('522', '一人食', '520'),
  category('530', '喝茶'),
  category('540', '山中来信'),
  category('550', '会员动态'),
]

/** An article ("0"), or a post with pictures ("1") or a video ("2"). */
export interface Article extends Row {
  type: string
  title: string
  subTitle: string
  /**
   * Has to name the material whose address is `mainImgUrl`; catalogue.test.ts compares the two.
   */
  mainImgMaterialNo: string
  mainImgUrl: string
  categoryNo: string
  /** HTML. */
  content: string
  /** The numbers of the materials that `content` shows, by address. */
  contentMaterialMap: Record<string, string>
  /**
   * The words of a post, whose `content` is empty here. Plain articles leave it undefined.
   */
  textContent?: string
  imgMaterialNoList?: string[]
  videoMaterialNo?: string
  /** "1" in the recycle bin. */
  deleteFlag: string
  views: number
  createTime: string
  updateTime: string
}

/**
 * Index 3 gives "550503". Entries with the same index share one material.
 */
const materialNo = (index: number) => `55050${index}`

/**
 * The index should stay a single digit: 6 gives "52010006", but 10 would give "520100010", one
 * digit too long. A repeated index repeats the number, which the caller then has to replace.
 */
const article = (
  index: number,
  title: string,
  subTitle: string,
  categoryNo: string,
  days: number,
  content: string,
): Article => {
  // One address serves as main picture, as source of the image in the content and as key of the
  // material map, so the three cannot drift apart.
  const mainImgUrl = picture(`article/${index}.svg`)
  // Line breaks and the indentation after them are cut from the content, so text wrapped inside a
  // paragraph would be joined without a space. Views fall as the index rises: 1 gives 14,046, 6
  // gives 8,126, and from 13 on they would be negative. An article of 12 days ago was updated 11
  // days ago.
  return {
    number: `5201000${index}`,
    ownerNo: '100001',
    type: '0',
    title,
    subTitle,
    mainImgMaterialNo: materialNo(index),
    mainImgUrl,
    categoryNo,
    content: `<p><img src="${mainImgUrl}" alt="${title}"></p>${content.replace(/\n\s*/g, '')}`,
    contentMaterialMap: { [mainImgUrl]: materialNo(index) },
    deleteFlag: '0',
    views: 15_230 - index * 1_184,
    createTime: daysAgo(days, '09:30'),
    updateTime: daysAgo(days - 1, '16:05'),
  }
}

/**
 * Common start of the guide's links. Where two of them share a page, `allianceType` in the query
 * tells them apart.
 */
const SHOPPING = '/mweb/packageCustomer2/shopping'
/** Leads to all that can be bought elsewhere. */
export const SAVING_GUIDE = '52010010'
/** The rules of the club's contest; build/sampleServer.ts names it, too. */
const CONTEST_RULES = '52010011'

/**
 * The last four borrow the indexes 4, 6, 2 and 1. Their own number has to follow the spread, or
 * the guide would keep "52010004" and clash with the recipe. Posts empty `content` explicitly,
 * because the helper puts the main picture there even when given no text.
 */
export const articles: Article[] = [
  article(
    1,
    '一杯龙井，八十五度就好',
    '不用洗茶，不用盖杯盖。水凉一凉，味道就出来了。',
    '530',
    12,
    `<p>每年三月底，店里问得最多的一句话是：新茶到了没有？第二句是：怎么泡才不苦？</p>
    <h2>水温</h2>
    <p>龙井嫩，怕烫。水烧开以后揭开壶盖，等两三分钟，大约<strong>八十五度</strong>。先倒三分之一杯水，把茶叶投进去，轻轻摇几下，闻到豆香，再把水加满。</p>
    <h2>一个上午的量</h2>
    <table><tbody>
      <tr><th>泡数</th><th>水温</th><th>时间</th></tr>
      <tr><td>第一泡</td><td>85℃</td><td>40秒</td></tr>
      <tr><td>第二泡</td><td>85℃</td><td>60秒</td></tr>
      <tr><td>第三泡</td><td>90℃</td><td>90秒</td></tr>
    </tbody></table>
    <p>喝到还剩三分之一时续水，这样第二杯、第三杯都有味道。</p>
    <blockquote>没喝完的茶叶封好放冰箱冷藏，别和榴莲做邻居。</blockquote>`,
  ),
  article(
    2,
    '满觉陇的桂花，只等一场不下雨的夜',
    '从树上到罐子里，桂花要走过整整七天。',
    '521',
    76,
    `<p>桂花开得急，谢得也急。前后不过十来天，中间若下一场大雨，这一年就算过去了。</p>
    <p>我们在树下铺白布，拿竹竿轻轻敲，落下来的才是熟透的花。</p>
    <h2>七天</h2>
    <ol>
      <li>拣去花梗和叶子，用盐渍一夜，把涩味带走。</li>
      <li>一层花、一层蜜，装罐，压紧。</li>
      <li>避光放七天，香味才会站稳。</li>
    </ol>
    <p>舀一勺化在温水里，或者浇在刚蒸好的桂花糕上，秋天就还在。</p>`,
  ),
  article(
    3,
    '去龙泉看一窑青瓷',
    '师傅说，釉色是火给的，人只能等。',
    '5112',
    41,
    `<p>从杭州开车四个小时到龙泉，山一层比一层绿。烧窑的陈师傅在门口等，手上还沾着泥。</p>
    <p>一把壶要拉坯、晾干、修坯、素烧、上三遍釉，最后进窑烧到一千三百度。升温快了釉会起泡，慢了颜色发灰。一窑六十把，能留下的不到四十把。</p>
    <p><img src="${picture('goods/celadon-pot.svg')}" alt="青瓷侧把壶"></p>
    <p>所以你收到的那把，和图片上的颜色也许差一点点。<em>那一点点，就是那天的火。</em></p>`,
  ),
  article(
    4,
    '冬天的第一锅：萝卜牛腩煲',
    '一口砂锅，一瓶好酱油，剩下的交给时间。',
    '522',
    20,
    `<h2>用料</h2>
    <ul><li>牛腩一斤半，切大块</li><li>白萝卜一根</li><li>头道酱油两勺，冰糖一小块</li><li>姜片、葱结、山茶油</li></ul>
    <h2>做法</h2>
    <p>牛腩冷水下锅焯透。砂锅里放少许山茶油，姜片、葱结煸香，下牛腩翻两分钟。</p>
    <p>加酱油、冰糖，倒热水没过肉，小火炖一个半小时。白萝卜滚刀切块，放进去再炖二十分钟。</p>
    <p>关火以后别急着揭盖。砂锅会自己再沸三分钟，萝卜就是在这三分钟里入味的。</p>`,
  ),
  article(
    5,
    '亚麻和羊毛，怎么洗才不变形',
    '把洗衣机的转速调低，是最省钱的保养。',
    '512',
    98,
    `<h2>亚麻</h2>
    <p>亚麻不怕水，怕拧。放进洗衣袋，冷水，轻柔档，趁半干时用手抻平，挂起来就好。它本来就该有一点褶子。</p>
    <h2>羊毛</h2>
    <p>羊毛怕热，也怕挂。冷水加一点中性洗衣液，按压五分钟，漂清，用大毛巾卷起来吸掉水，再平铺晾干。</p>
    <p>收进柜子之前，放一小块雪松木，比樟脑丸好闻得多。</p>`,
  ),
  article(
    6,
    '给家里留一个安静的角落',
    '一盏灯，一张凳子，二十分钟。',
    '540',
    5,
    `<p>不需要多出一个房间。沙发旁边、窗台底下，有一平方米就可以。</p>
    <p>光要低，要暖。纸灯放在地上或矮凳上，光从下面漫上来，墙就软了。再点一支线香，它烧完的时候，刚好二十分钟。</p>
    <p>这二十分钟里不看手机。喝茶，或者什么都不做。</p>`,
  ),
  {
    ...article(
      4,
      '在别处买东西，也能省一点',
      '领券、比价、点外卖，入口都在这里。',
      '540',
      8,
      `<p>小集里没有的东西，也可以从这里去买：先领券，下单后还有返利。</p>
      <h2>逛一逛</h2>
      <ul>
        <li><a href="${SHOPPING}/page-block?allianceType=870001">今日高佣好物</a></li>
        <li><a href="${SHOPPING}/shop?allianceType=0&name=淘宝好物">淘宝好物</a></li>
        <li><a href="${SHOPPING}/taobao-jd-pdd?allianceType=2">京东领券</a></li>
        <li><a href="${SHOPPING}/taobao-jd-pdd?allianceType=3">拼多多领券</a>，下单前先看<a href="${SHOPPING}/pdd-compare-price-description">比价订单是什么</a></li>
      </ul>
      <h2>点外卖</h2>
      <ul>
        <li><a href="${SHOPPING}/meituan-ele?allianceType=5">美团外卖红包</a></li>
        <li><a href="${SHOPPING}/meituan-ele?allianceType=6">饿了么红包</a></li>
      </ul>`,
    ),
    number: SAVING_GUIDE,
  },
  {
    ...article(
      6,
      '人气活动规则',
      '怎么参加，人气值怎么算，奖品什么时候寄出。',
      '540',
      9,
      `<h2>怎么参加</h2>
      <ol><li>发布一条图文或视频动态。</li><li>在活动页点击报名，选中它作为您的秀场作品。</li></ol>
      <h2>人气值</h2>
      <ul><li>收到一个点赞，人气值加一。</li><li>邀请一位新朋友完成注册，人气值加二十。</li></ul>
      <h2>奖品</h2>
      <p>结榜后三天内公布名单，前三名的奖品从杭州寄出。</p>`,
    ),
    number: CONTEST_RULES,
  },
  {
    ...article(2, '小集动态', '今天的桂花糕出炉了', '540', 2, ''),
    number: '53010001',
    type: '1',
    content: '',
    textContent: '今天的桂花糕出炉了，三点以后来店里，还是热的。',
    imgMaterialNoList: [materialNo(2), materialNo(4)],
  },
  {
    ...article(1, '三十秒学会高冲低斟', '水要高，茶要低', '530', 3, ''),
    number: '53010002',
    type: '2',
    content: '',
    textContent: '高冲是为了让茶叶翻起来，低斟是为了不让香气跑掉。',
    videoMaterialNo: '550701',
  },
]
