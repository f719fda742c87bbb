/*
 * Builds the sample QR codes and the record of their scans while the module loads. Small helpers
 * make the targets that a code can lead to, `flexible` spreads these over the four kinds of
 * scanner, and `code` fills in the rest. Numbers come from shared counters, so the order of the
 * calls decides which number a code gets. Codes that need attributes or sub-codes are made ahead
 * of the exported list, and the scans are drawn last, from the finished list.
 */
import { nextNumber } from '../api'
import type { Row } from '../collection'
import { picture } from '../pictures'
import { dice } from '../pictures/shapes'
import { daysAgo } from '../time'
import { goods } from './goods'

/** What a code does where it is scanned: "0" WeChat, "1" Alipay, "2" browsers and others, "3" the app. */
export interface Configuration {
  conditionType: string
  /**
   * Decides which further fields come along: "2" brings `webLink`, "8" a page title and text, "15"
   * the details of a product.
   */
  targetType: string
  /**
   * Open, since the fields differ from one `targetType` to the next.
   */
  [field: string]: unknown
}

export interface CodeAttribute {
  number: string
  attributeName: string
  attributeValue: string
  /** "0" written, "1" taken from a text by a pattern. */
  type: string
}

/** A QR code; with a `parentNo`, a sub-code, which does what its parent does. */
export interface Code extends Row {
  /** Stands in its address. */
  code: string
  /** "0" flexible, "1" with a fixed content. */
  type: string
  remark: string
  /**
   * "1" keeps a code in the list but takes it out of the sample scans.
   */
  recycleFlag: string
  /** The user who made it. */
  creatorNo: string
  /**
   * Four entries for a code made by `flexible`; empty for one with a fixed content and for a
   * sub-code.
   */
  configurationList: Configuration[]
  /** What stands in an ordinary one. */
  qrCodeContent?: string
  /**
   * Filled in by `ordinary`, with the content once more as separate fields.
   */
  contentDto?: Record<string, string>
  /** A printed code that it was bound to. */
  boundUrl?: string
  attributes: CodeAttribute[]
  /** What else it answers to, by how it begins. */
  contents: { number: string; content: string }[]
  createTime: string
  updateTime: string
}

/** Somebody has scanned a code. */
export interface Visit extends Row {
  /**
   * The `number` of the code, not the `code` that stands in its address.
   */
  qrCodeNo: string
  /** Empty for nobody in particular. */
  userNo: string
  /**
   * Given even where `userNo` is empty, so scans by an unknown person can still be told apart.
   */
  sessionId: string
  /** "0" WeChat, "1" Alipay, "2" the app, "3" browsers and others. */
  scanApp: string
  deviceType: string
  deviceName: string
  deviceModel: string
  osType: string
  terminalType: string
  brandType: string
  ip: string
  userAgent: string
  /** The WeChat ID or group that was shown. */
  qrCodeDisplayContentNo?: string
  createTime: string
}

const link = (webLink: string) => ({ targetType: '2', webLink })
const text = (pageTitle: string, pageTextContent: string) => ({ targetType: '8', pageTitle, pageTextContent })
const show = (showImgUrl: string, pageTitle = '') => ({
  targetType: '3',
  showImgUrl: picture(showImgUrl),
  pageTitle,
})
/**
 * Copies the product's title, price and first picture as they are now; a later change to `goods`
 * does not reach the code. An index beyond the end of `goods` throws while the module loads.
 */
const good = (index: number) => {
  const { number: sellerProductNo, title, price, pictures } = goods[index]!
  return {
    targetType: '15',
    sellerProductNo,
    sellerProductTitle: title,
    sellerProductAmount: price,
    sellerProductImgUrl: pictures[0],
    shopClientNo: '2000010',
    shopClientName: '山外小集',
  }
}
const account = {
  targetType: '0',
  accountNo: '970001',
  accountName: '山外小集',
  publicAccountName: '山外小集',
}

/**
 * The index signature of `Configuration` makes `Omit` lose the named fields, so `targetType` has
 * to be required again here. For the same reason a `conditionType` could still slip in, which is
 * why `flexible` writes its own one last.
 */
type Target = Omit<Configuration, 'conditionType'> & { targetType: string }

/** What a code begins with. */
export const newCode = (creatorNo: string) => ({
  code: `Q${nextNumber()}`,
  type: '0',
  remark: '',
  recycleFlag: '0',
  configurationList: [],
  attributes: [],
  contents: [],
  creatorNo,
})

/**
 * Raised before use, so the first code is 840001. Inserting a call to `code` shifts the numbers of
 * those made after it.
 */
let last = 840000
/**
 * `fields` is spread last and wins over whatever is set here, such as the owner, the creator or
 * `recycleFlag`. The address is derived from the counter and replaces the one that `newCode` made,
 * so it stays the same from run to run.
 */
function code(remark: string, days: number, fields: Partial<Code>): Code {
  const number = String(++last)
  // Varies the time of day with the counter, from 10 to 17 hours and 20 to 25 minutes. For 840001
  // both remainders are 1, which gives 11:21.
  const time = daysAgo(days, `1${last % 8}:2${last % 6}`)
  return {
    ...newCode('400102'),
    number,
    code: `Q${(last * 7919).toString(36).toUpperCase()}`,
    remark,
    ownerNo: '800001',
    createTime: time,
    updateTime: daysAgo(days >> 1, '11:30'),
    ...fields,
  }
}

/** For WeChat, Alipay, browsers and the app. */
const flexible = (remark: string, days: number, targets: Target[], fields: Partial<Code> = {}): Code =>
  code(remark, days, {
    configurationList: ['0', '1', '2', '3'].map((conditionType, index) => ({
      createType: 1,
      safetyVerificationFlag: '2',
      qrCodeActionDtoList: [],
      ...(targets[index] ?? targets.at(-1)!),
      conditionType,
    })),
    ...fields,
  })
/**
 * `fields` changes `contentDto` and not the code itself. The telephone sample thus keeps "tel:…"
 * as its `qrCodeContent`, while `text` becomes empty and `phone` holds the number.
 */
const ordinary = (days: number, type: string, qrCodeContent: string, fields: object = {}): Code =>
  code('', days, {
    type: '1',
    qrCodeContent,
    contentDto: {
      type,
      text: qrCodeContent,
      phone: '',
      name: '',
      organization: '',
      title: '',
      email: '',
      ...fields,
    },
  })

/**
 * A counter apart from that of the codes; the first attribute is 850001.
 */
let lastAttribute = 850000
const attribute = (attributeName: string, attributeValue: string, type = '0'): CodeAttribute => ({
  number: String(++lastAttribute),
  attributeName,
  attributeValue,
  type,
})
/**
 * Sub-codes take their owner from the parent and get one attribute named `of`, here the table or
 * the kind of parcel. Their `configurationList` stays empty, so what they do has to be looked up
 * through `parentNo`.
 */
const below = (parent: Code, names: string[], of: string): Code[] =>
  names.map((name) =>
    code(name, 38, { parentNo: parent.number, ownerNo: parent.ownerNo, attributes: [attribute(of, name)] }),
  )

/** Several things, one after the other, for whoever scans it in WeChat. */
const steps: Target = {
  targetType: '6',
  qrCodeActionDtoList: [
    {
      targetType: '16',
      pageTitle: '茶会签到',
      pageTextContent: '今天想喝哪一种？',
      singlePageOptionList: ['绿茶', '红茶', '乌龙'].map((optionName, index) => ({
        optionName,
        optionCode: `tea-${index + 1}`,
        fillColor: '#fff',
        borderColor: '#ebebeb',
        textColor: '#222',
      })),
    },
    {
      targetType: '8',
      pageTitle: '签到成功',
      pageTextContent: '请到靠窗的长桌就坐。',
      qrCodePreconditionList: [{ type: '1', variablesKey: 'option', variablesValue: 'tea-.*' }],
    },
    { targetType: '2', webLink: 'https://shanwai.example/m' },
  ].map((step, index) => ({ qrCodePreconditionList: [], actionNo: 1766000000001 + index, ...step })),
}
/** One after the other, as long as there is room. */
const helpers: Target = {
  targetType: '22',
  preventDuplicateAdd: '1',
  showInTurn: '1',
  accountList: [
    { number: '845001', name: '林小满', gender: '2' },
    { number: '845002', name: '周叙白', gender: '1' },
  ].map((one) => ({
    type: '0',
    qrCodeUrl: `https://u.wechat.example/${one.number}`,
    maxScanUserCount: '200',
    ...one,
  })),
}

/**
 * One object for several codes; `flexible` spreads it into new entries, so these do not share it.
 */
const shopPage = link('https://shanwai.example/m')
/**
 * Four targets, one for each scanner in the order "0" to "3": the account, the shop page, the
 * picture, the product.
 */
const poster = flexible('周末茶会海报', 64, [account, shopPage, show('poster/1.svg', '周末茶会'), good(0)])
poster.attributes = [attribute('投放地点', '满觉陇店门口'), attribute('活动', '周末茶会')]
poster.contents = [
  { number: '860001', content: 'https://shanwai.example/tea-party' },
  { number: '860002', content: 'shanwai-poster-2026-' },
]
/**
 * One target serves all four scanners, because `flexible` repeats the last one where the list is
 * too short. With two, the first is for "0" and the second for "1" to "3".
 */
const tables = flexible('满觉陇店桌号', 45, [
  text('欢迎来喝茶', '扫一扫，看今天有什么茶。\n要加水，请按桌边的铃。'),
])
tables.attributes = [attribute('门店', '满觉陇店')]
const parcels = flexible('随包裹寄出的泡茶卡', 40, [
  link('https://shanwai.example/how-to-brew?source=parcel&card=autumn-2026'),
  link('https://shanwai.example/how-to-brew'),
  show('poster/2.svg', '怎么泡'),
  text('怎么泡', '三克茶，八十五度的水，等三十秒。'),
])

/**
 * The order matters for the scans: `visitsOf` favours what stands near the front, so a code that
 * is moved up gets more of them.
 */
export const codes: Code[] = [
  poster,
  tables,
  parcels,
  flexible('茶壶吊牌', 33, [good(5)]),
  flexible('门口的立牌，背面朝街', 30, [account, shopPage]),
  ordinary(28, '3', 'https://shanwai.example/m'),
  ordinary(27, '1', 'tel:0571-00000816', { text: '', phone: '0571-00000816' }),
  flexible('', 24, [text('店里的 Wi-Fi', '名称：shanwai\n密码：写在吧台的小黑板上')]),
  flexible('旧茶器修补：寄来之前先看这里，有哪些能修、要多久、大概多少钱', 21, [
    link('https://shanwai.example/repair'),
  ]),
  flexible('秋茶品鉴会签到', 18, [text('签到', '请把这一页给门口的同事看。')]),
  flexible('花间店开业', 12, [show('poster/3.svg', '花间店')]),
  flexible('会员日', 6, [shopPage]),
  flexible('去年的年货清单', 300, [shopPage], { recycleFlag: '1' }),
  flexible('春茶预订', 270, [shopPage], { recycleFlag: '1' }),
  flexible('推广好友', 80, [shopPage], { ownerNo: '500001', creatorNo: '400001' }),
  flexible('平台服务', 120, [shopPage], { ownerNo: '-1', creatorNo: '400121' }),
  ...below(
    tables,
    Array.from({ length: 12 }, (_, index) => `${index + 1}号桌`),
    '桌号',
  ),
  ...below(parcels, ['龙井礼盒', '红茶罐', '茶点'], '包裹'),
  flexible('茶友会签到', 4, [steps, text('茶友会', '请用微信扫一扫。')]),
  flexible('加店员微信', 3, [helpers, text('加微信', '请用微信扫一扫。')]),
]

/* ---- who has scanned them ---- */

const phones = [
  { scanApp: '0', osType: '1', deviceName: 'HUAWEI', deviceModel: 'Mate 60', terminalType: '2' },
  { scanApp: '0', osType: '0', deviceName: 'iPhone', deviceModel: 'iPhone 15', terminalType: '1' },
  { scanApp: '2', osType: '1', deviceName: 'Xiaomi', deviceModel: '14', terminalType: '0' },
  { scanApp: '0', osType: '1', deviceName: 'OPPO', deviceModel: 'Find X7', terminalType: '2' },
  { scanApp: '1', osType: '0', deviceName: 'iPhone', deviceModel: 'iPhone 13', terminalType: '2' },
  { scanApp: '3', osType: '4', deviceName: 'Mac', deviceModel: '', terminalType: '2' },
]
/**
 * Runs parallel to `phones`: the entry at an index belongs to the phone at that index. A new phone
 * needs an entry here as well, or its `deviceType` is undefined.
 */
const deviceTypes = ['0', '0', '0', '0', '0', '2']

/** More in the last weeks than in the months before, and more for what hangs at the door than for the rest. */
function visitsOf(scanned: Code[]): Visit[] {
  // The draws below share this one generator, so adding, dropping or moving one changes the values
  // that follow it.
  const next = dice(11)
  const pick = (count: number) => Math.floor(next() * count)
  return Array.from({ length: 420 }, (_, index) => {
    const phone = pick(phones.length)
    const person = pick(16)
    // The first 240 scans fall 14 to a day on days 0 to 17; the other 180 are spread thinly up to
    // day 339. Index 100 gives day 7, and index 340 gives 17 + 180 = 197.
    const days = index < 240 ? Math.floor(index / 14) : 17 + Math.floor((index - 240) * 1.8)
    const at = `${String(9 + pick(12)).padStart(2, '0')}:${String(pick(60)).padStart(2, '0')}`
    // Squaring the draw pulls it to the front: with 29 codes, 0.5 becomes 0.25 and picks index 7.
    // Persons 12 to 15 have no user, 0 is the first buyer's 400001, and 1 to 11 become 400102 to
    // 400112. The session depends on the person and on whether the phone's index is even, so
    // person 3 has S4021 or S4022.
    return {
      number: String(8600000 + index),
      qrCodeNo: scanned[Math.floor(next() ** 2 * scanned.length)]!.number,
      userNo: person > 11 ? '' : person ? String(400101 + person) : '400001',
      sessionId: `S${4000 + person * 7 + (phone % 2)}`,
      ...phones[phone]!,
      deviceType: deviceTypes[phone]!,
      brandType: '0',
      ip: `10.20.${person}.${100 + phone}`,
      userAgent: phones[phone]!.scanApp === '0' ? 'MicroMessenger/8.0' : '',
      createTime: daysAgo(days, at),
    }
  }).sort((one, other) => (one.createTime < other.createTime ? 1 : -1))
}

/**
 * Sub-codes are of type "0" too, so they are scanned like their parents.
 */
export const visits: Visit[] = visitsOf(
  codes.filter(({ type, recycleFlag }) => type === '0' && recycleFlag === '0'),
)
