/*
 * Turns goods of an outside platform into a poster of 375 by 713 units: a flat list of elements at
 * fixed coordinates, with backgrounds ahead of what stands on them. `goodsPoster` adds the shared
 * heading and the QR code itself and spreads in what the helpers return for title, price and
 * savings. The flag `recommends` switches ribbon, tip, amount, caption and savings panel together,
 * so that a poster without the app never quotes the rebate.
 */
import type { Poster, PosterElement } from '@/common/poster'
import { labelOf, isOn } from '@/common/codes'
import { settings } from '@/common/settings'
import { cents, sumOf } from '@/common/tools/money'
import { allianceTypeInfo } from '@/common/tables'
import { handleBigNum } from '@/common/tools/utils'
import type { AllianceGoods, Promotion } from '@/actions/allianceBuying'
import { box, BRAND, heading, text, type Recommendation } from './heading'

/** The tenant's link to goods, with all that a poster tells of them. */
export interface PromotedGoods extends AllianceGoods, Promotion {
  qrCodeUrl?: string
  smallImages?: string[]
  /** After the coupon alone; `discountPrice` is after the rebate, too. */
  discountPriceNoRebate?: string
  /** Words beside who shares it: with the app recommended, and without. */
  picRebateTipWord?: string
  picNotRebateTipWord?: string
}

interface GoodsPoster extends Recommendation {
  goods: PromotedGoods
  picture?: string
}

const PINK = '#ff1260'

/** The platform's name stands before the title, which runs around it. */
function title(platform: string, words = ''): PosterElement[] {
  const sign = { text: platform, size: 10, color: '#fff' }
  // Ten units for each character, as wide as the 10-unit sign is for full-width characters, and 14
  // for the margins. A name of two characters gives 34: the badge runs from 22 to 52, and the
  // title begins at 56. Without a name there is neither badge nor indent.
  const indent = platform ? platform.length * 10 + 14 : 0
  return [
    ...(platform
      ? ([box(22, 489, indent - 4, 15, 3, '#ff6a3d'), { type: 'text', x: 27, y: 490, ...sign }] as const)
      : []),
    text(22, 487, words, 15, { weight: 700, width: 335, lines: 2, lineHeight: 20, indent }),
  ]
}

function price(amount: string, listPrice?: unknown): PosterElement[] {
  return [
    text(22, 558, '￥', 16, { color: PINK }),
    text(37, 548, amount, 26, { weight: 700, color: PINK }),
    ...(listPrice
      ? [
          {
            ...text(0, 558, `￥${String(listPrice)}`, 16, { color: '#666', strike: true }),
            // Comes after the spread, so it replaces the 0 above. The amount varies in width, so
            // the place is worked out from measurements: an amount at 37 that is 80 wide puts the
            // list price at 127.
            x: (before: { x: number; width: number }) => before.x + before.width + 10,
          },
        ]
      : []),
  ]
}

function advantages({ redEnvelope, couponAmount }: PromotedGoods, recommends: boolean): PosterElement[] {
  // A coupon of 5 reads ￥5; one of nothing reads 无 instead of a zero amount.
  const coupon = cents(couponAmount) > 0 ? `￥${couponAmount}` : '无'
  const big = { weight: 700, color: PINK }
  if (!recommends)
    return [
      box(22, 584, 241, 101, 8, PINK),
      box(30, 592, 225, 85, 6, '#fff5f8'),
      text(44, 623, '隐藏优惠券', 17, { color: PINK }),
      text(240, 618, coupon, 26, { ...big, align: 'right' }),
    ]
  // The total in the top row adds the rebate to the coupon, and the two white boxes below split it
  // up again. The widths keep long amounts inside: 40 + 78 ends at 118, before the first box does
  // at 120.
  return [
    box(22, 584, 241, 105, 8, PINK),
    box(32, 620, 88, 60, 6, '#fff', 0.9),
    box(124, 620, 129, 60, 6, '#fff', 0.9),
    text(34, 600, '到手可省', 12, { color: '#fff' }),
    text(84, 595, `￥${sumOf([redEnvelope, couponAmount])}`, 18, { weight: 700, color: '#fff' }),
    text(42, 630, '下单约返', 14, { color: PINK }),
    text(40, 651, `￥${redEnvelope || '0.00'}`, 18, { ...big, width: 78, leastSize: 11, lines: 1 }),
    text(138, 630, '隐藏优惠券', 14, { color: PINK }),
    text(136, 651, coupon, 18, { ...big, width: 112, leastSize: 11, lines: 1 }),
  ]
}

/** Goods of an outside platform, and who recommends them; the code leads to them. */
export function goodsPoster({ goods, picture, sharer, link, recommends }: GoodsPoster): Poster {
  const platform = labelOf(allianceTypeInfo, goods.allianceType)
  // Has to match the caption above the price: after coupon and rebate with the app, after the
  // coupon alone without it. Where the server gives none, the poster shows 0.00.
  const amount = recommends ? goods.discountPrice : goods.discountPriceNoRebate
  return {
    width: 375,
    height: 713,
    elements: [
      box(0, 0, 375, 713, 0, '#fcdfe9'),
      box(12, 44, 351, 655, 16, '#fff'),
      ...heading({
        scale: 1,
        ribbon: recommends ? BRAND : `${platform}-隐藏优惠券`,
        sharer,
        tip: recommends ? goods.picRebateTipWord : goods.picNotRebateTipWord,
        top: 56,
      }),
      ...(picture
        ? ([{ type: 'picture', x: 12, y: 122, width: 351, height: 351, source: picture }] as const)
        : []),
      ...title(platform, goods.title),
      text(22, 530, recommends ? `${settings.brand}到手价约` : '券后到手价', 12, { color: '#999' }),
      ...price(String(amount || '0.00'), goods.originalPrice),
      ...(isOn(goods.monthlySaleShowFlag)
        ? [
            text(355, 530, `销量${handleBigNum(goods.monthlySales || 0)}`, 12, {
              color: '#666',
              align: 'right',
            }),
          ]
        : []),
      ...advantages(goods, recommends),
      { type: 'qrCode', x: 271, y: 588, size: 84, content: link },
      text(355, 676, '长按识别二维码', 12, { color: '#666', align: 'right' }),
    ],
  }
}
