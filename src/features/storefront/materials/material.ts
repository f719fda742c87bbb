import { get } from '@/common/api/base'
import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import { PINDUODUO } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { copy } from '@/actions/copy'
import { saveToAlbum } from '@/actions/saveToAlbum'
import { useBusy } from '@/composables/useBusy'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { askLogin, ownInviteCode } from '@/store/session'

export interface Channel {
  number: string
  name: string
  hiddenFlag?: Flag
  childNodeList?: Channel[]
}

/** Goods of an outside platform that a material promotes. */
export interface PromotedGoods {
  allianceType?: Code
  itemId?: string
  url?: string
  title?: string
  pictUrl?: string
  allianceTypeLogoUrl?: string
  discountPrice?: Code
  /** "无" when there is none. */
  couponAmount?: Code
  redEnvelope?: Code
  commonShowWords?: string
  recommendationReason?: string
  smallImages?: string[]
}

/** Something ready to be shared: a text, pictures or videos, and words for the comments. */
export interface Material {
  numberStr: string
  /** 1 shown. */
  statusStr?: Code
  /** 0 promotes goods. */
  type?: Code
  publishAvatarUrl?: string
  publishEntityName?: string
  publishTimeStr?: string
  shareQuantityStr?: Code
  /** 0 its own text, else the words of the goods. */
  showTextType?: Code
  customText?: string
  /** 0 its own pictures, 1 those of the goods. */
  showMaterialType?: Code
  customMaterialList?: { imgUrl?: string; useVideoFlag?: Flag; videoUrl?: string }[]
  commentTextHiddenFlag?: Flag
  customCommentText?: string
  downloadCommentWord?: string
  shareProductDto?: PromotedGoods
}

/** Words of the tenant's link to promoted goods. */
export interface GoodsWords {
  allianceType?: Code
  bindPddPidStatus?: Code
  commentWordList?: string[]
}

export const promotesGoods = (material: Pick<Material, 'type'>): boolean => sameCode(material.type ?? 0, 0)

export function textOf({ showTextType, customText = '', shareProductDto }: Material): string {
  if (sameCode(showTextType ?? 0, 0)) return customText
  const { commonShowWords, recommendationReason } = shareProductDto ?? {}
  return [commonShowWords, recommendationReason].filter(Boolean).join('\n')
}

export interface Medium {
  picture: string
  video?: string
  isVideo: boolean
}

export const mediaOf = (material: Material): Medium[] =>
  sameCode(material.showMaterialType, 1)
    ? (material.shareProductDto?.smallImages ?? []).map((picture) => ({ picture, isVideo: false }))
    : (material.customMaterialList ?? []).map(({ imgUrl = '', videoUrl, useVideoFlag }) => ({
        picture: imgUrl,
        video: videoUrl,
        isVideo: isOn(useVideoFlag),
      }))

/* ---- words of the goods ---- */

export const isFromPinduoduo = ({ allianceType }: PromotedGoods): boolean => sameCode(allianceType, PINDUODUO)

/** By what the server finds goods of outside platforms. */
export const linkOf = (goods: PromotedGoods): string =>
  (isFromPinduoduo(goods) ? goods.itemId : goods.url) ?? ''

const words = new Map<string, GoodsWords>()

/** Many materials may promote the same goods: asked for once, and again for another promoter. */
export async function wordsOf({ shareProductDto: goods }: Material): Promise<GoodsWords> {
  if (!goods) return {}
  const query = {
    productUrl: linkOf(goods),
    allianceType: goods.allianceType,
    inviteCode: await ownInviteCode(),
  }
  const key = JSON.stringify(query)
  const known = words.get(key)
  if (known) return known
  const { mdata } = await get<{ mdata: GoodsWords }>('/product/getProductShareMsg', query)
  if (mdata && !needsBinding(mdata)) words.set(key, mdata)
  return mdata ?? {}
}

const needsBinding = ({ allianceType, bindPddPidStatus }: GoodsWords): boolean =>
  sameCode(allianceType, PINDUODUO) && sameCode(bindPddPidStatus, 0)

/** The last two words go into the comments; the very last is all there is for who isn't bound to the tenant. */
export const commentsOf = (known: GoodsWords): string[] =>
  (known.commentWordList ?? []).slice(needsBinding(known) ? -1 : -2)

/* ---- what a customer does with a material ---- */

export async function copyText(
  text: string,
  { shareProductDto: goods }: Partial<Material> = {},
): Promise<void> {
  if (!(await copy(text)) || !goods) return
  const operation = {
    superRecordType: 0,
    allianceType: goods.allianceType || 0,
    externalItemId: goods.itemId,
  }
  void useUserInfoStore().recordHandle(operation)
}

/** The text by which the promoted goods are bought. */
export async function copyBuyingText(material: Material): Promise<void> {
  const { allianceType, itemId } = material.shareProductDto ?? {}
  if (!sameCode(allianceType, PINDUODUO)) {
    const { mdata } = await get<{ mdata: { tbPassword?: string } }>('/product/getPromoteUrl', {
      itemId,
      allianceType,
    })
    return mdata?.tbPassword ? copyText(mdata.tbPassword) : $toast('该商品暂无下单链接')
  }
  if (!(await askLogin())) return
  const known = await wordsOf(material)
  if (needsBinding(known)) return useUserInfoStore().goPddAuth()
  const [first] = commentsOf(known)
  return first ? copyText(first) : $toast('该商品暂无下单链接')
}

const saving = useBusy()

/** Saves all pictures and videos to the album. */
export async function saveMedia(material: Material): Promise<void> {
  const files = mediaOf(material).flatMap(({ picture, video }) => [picture, video ?? ''])
  await saving.run(() => saveToAlbum(...files.filter(Boolean)))
}
