/*
 * Loads the operators' pictures for take-out coupons and lays a sharer's details over one of them.
 * `getTakeOutPictures` flattens the server's blocks into pictures; one of these goes to
 * `takeOutPoster` with the share and the link, and `envelope` writes the amounts onto it. The
 * canvas is 750 wide, twice the 375 that the shared heading counts in, hence its scale of 2.
 */
import type { Poster, PosterElement } from '@/common/poster'
import { getRows } from '@/common/api/base'
import { box, BRAND, heading, text, type Recommendation } from './heading'

/** What a customer's own take-out coupons are promoted with. */
export interface TakeOutShare {
  qrCodeUrl?: string
  picRebateTipWord?: string
  picNotRebateTipWord?: string
  takeOutTipWord?: string
}

interface Envelope {
  amountStr?: string
  remarks?: string
}

interface TakeOutPicture {
  /** The platforms it is meant for. */
  title: string
  url: string
  /** None where their amounts aren't to be shown. */
  envelopes: Envelope[]
}

interface PictureBlock {
  title?: string
  takeOutSharePicPageContentParam?: {
    backgroundPicUrl?: string
    /**
     * Hides the amounts when it is false; a block that leaves the flag out still shows them.
     */
    redEnvelopesShowFlag?: boolean
    redEnvelopeList?: Envelope[]
  }
}

/** The pictures that the platform's operators have made for this. */
export async function getTakeOutPictures(): Promise<TakeOutPicture[]> {
  const blocks = await getRows<PictureBlock>('/pageBlock/getTakeOutSharePicPageBlock', {
    pageSize: 10,
    pageNo: 1,
  })
  // A block without content still yields a picture, with an empty address and no envelopes, so the
  // result has as many entries as the server sent blocks.
  return blocks.map(({ title = '', takeOutSharePicPageContentParam: content = {} }) => ({
    title,
    url: content.backgroundPicUrl ?? '',
    envelopes: content.redEnvelopesShowFlag === false ? [] : (content.redEnvelopeList ?? []),
  }))
}

export const takeOutComment = (link: string): string => `点击领取外卖红包：${link}`

/** Where the pictures have coupons for the amounts: two columns of two. */
const places = [
  { x: 122, y: 715 },
  { x: 122, y: 845 },
  { x: 465, y: 715 },
  { x: 465, y: 845 },
]

/**
 * Envelopes take the places in order, down the left column and then down the right; a fifth one is
 * dropped.
 */
function envelope(
  { amountStr, remarks = '' }: Envelope,
  { x, y }: { x: number; y: number },
): PosterElement[] {
  const red = { color: '#ea3a0a', lines: 1 }
  // The width leaves a gap of four before the currency sign. At the first place the remark takes
  // 122 to 278, the sign stands at 282 and the amount has 300 to 366.
  const remark = text(x, y, remarks, 20, { ...red, weight: 700, width: 156 })
  // Without an amount the sign would stand alone, so the remark is all that is drawn.
  if (!amountStr) return [remark]
  return [
    remark,
    text(x + 160, y - 17, '¥', 26, red),
    text(x + 178, y - 31, amountStr, 40, { ...red, weight: 700, width: 66, leastSize: 18 }),
  ]
}

interface TakeOutPoster extends Recommendation {
  share: TakeOutShare
  picture: TakeOutPicture
}

/** Coupons for take-out food: the code leads to them. */
export function takeOutPoster({ share, picture, sharer, link, recommends }: TakeOutPoster): Poster {
  // False, missing and empty all leave out both the strip and its words further down.
  const tip = recommends && share.takeOutTipWord
  const tipStyle = { weight: 700, color: '#8f550b', align: 'center', leastSize: 16, lines: 1 } as const
  return {
    width: 750,
    height: 1300,
    scale: 1.5,
    elements: [
      box(0, 0, 750, 1300, 0, '#ffc0cb'),
      box(24, 110, 700, 168, [30, 30, 0, 0], '#fff'),
      ...heading({
        scale: 2,
        ribbon: recommends ? BRAND : picture.title,
        sharer,
        tip: recommends ? share.picRebateTipWord : share.picNotRebateTipWord,
        top: 70,
      }),
      {
        type: 'picture',
        x: 24,
        y: 278,
        width: 700,
        height: 990,
        radius: [0, 0, 30, 30],
        source: picture.url,
      },
      ...picture.envelopes.slice(0, places.length).flatMap((one, index) => envelope(one, places[index]!)),
      ...(tip
        ? [box(120, 922, 500, 48, 24, '#fff', 0.8), text(130, 929, tip, 28, { ...tipStyle, width: 480 })]
        : []),
      box(275, 992, 200, 200, 12, '#fff'),
      { type: 'qrCode', x: 285, y: 1002, size: 180, content: link },
      text(375, 1206, '长按识别二维码领券', 28, { color: '#fff', align: 'center' }),
    ],
  }
}
