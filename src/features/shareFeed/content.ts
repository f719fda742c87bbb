import { askJson, getExisting, getRecord } from '@/common/api/base'
import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import { overEmpty, type Stored } from '@/common/tools/draft'
import type { NamedEntity } from '@/common/tools/entityText'
import type { Operator } from '@/store/acting'
import {
  isFromPinduoduo,
  linkOf,
  promotesGoods,
  type GoodsWords,
  type Material,
  type PromotedGoods,
} from '@/features/storefront/materials/material'
import { parties, type PublishCategory } from './feed'
import type { OperateEntity } from '@/store/entities'

export const publishTypes = { 0: '单品推荐', 1: '多图推荐' }

/** Goods that a content promotes. */
export interface PublishGoods extends PromotedGoods {
  itemIdForShow?: string
  shortTitle?: string
  shopTitle?: string
}

/** Words and pictures that come with the goods. */
export type ShareMessage = GoodsWords &
  Pick<PromotedGoods, 'commonShowWords' | 'recommendationReason' | 'smallImages'>

export interface ShareMaterial {
  imgUrl: string
  /** Customers who tap the picture get the video. */
  useVideoFlag: Flag
  videoUrl: string
}

/** A content as the server tells it to managers. */
export interface ShareContent extends Omit<Material, 'shareProductDto'> {
  categoryList?: { categoryNumberStr: Code; childrenNumberStrList?: string[] }[]
  publishEntityNoStr?: string
  name?: string
  remark?: string
  showMaterialQuantity?: Code
  expectPublishTimeStr?: string
  shareProductDto?: PublishGoods & ShareMessage
  createTimeStr?: string
  updateTimeStr?: string
  publishUserNickname?: string
  shareQuantity?: Code
  entityInfo?: NamedEntity
}

/** A row of the form: a channel, and which of those below it the content stands in. */
export interface ChannelChoice {
  category: Code
  secondCategory: Code[]
}

export const noChannel = (): ChannelChoice => ({ category: '', secondCategory: [] })

/** What the form edits. Custom texts and pictures stay while those of the goods are shown in their place. */
export const emptyContent = () => ({
  channels: [noChannel()],
  publishEntityNo: '',
  type: '0' as Code,
  name: '',
  remark: '',
  publishGoodsInfo: undefined as PublishGoods | undefined,
  /** Stays, with the words and pictures, when the goods are taken away. */
  previewGoodsUrl: '',
  productShareMsg: undefined as ShareMessage | undefined,
  showTextType: '0' as Code,
  customText: '',
  showMaterialType: '0' as Code,
  /** `url` is for the control that shows them. */
  pictures: [] as SharePicture[],
  showMaterialQuantity: 9 as Code,
  showsComment: true,
  customCommentText: '',
  expectPublishTimeStr: '',
  entityInfo: undefined as NamedEntity | undefined,
})

export type ContentDraft = ReturnType<typeof emptyContent>
export interface SharePicture extends Omit<ShareMaterial, 'imgUrl'> {
  url: string
}

export const plainPicture = (url: string): SharePicture => ({ url, useVideoFlag: 0, videoUrl: '' })

const isAutomatic = (choice: Code): boolean => sameCode(choice, 1)

/* ---- what is shown ---- */

export function shownText({ showTextType, customText, productShareMsg }: ContentDraft): string {
  if (!isAutomatic(showTextType)) return customText
  const { commonShowWords = '', recommendationReason = '' } = productShareMsg ?? {}
  return commonShowWords + recommendationReason
}

export const shownPictures = ({
  showMaterialType,
  pictures,
  productShareMsg,
}: ContentDraft): SharePicture[] =>
  isAutomatic(showMaterialType) ? (productShareMsg?.smallImages ?? []).map(plainPicture) : pictures

/** The last two words of the goods go into the comments. */
export const shownComments = ({ productShareMsg }: ContentDraft): string[] =>
  (productShareMsg?.commentWordList ?? []).slice(-2)

/* ---- between form and server ---- */

export const getContent = (number: string, acting: OperateEntity) =>
  getExisting<ShareContent>('/shareContent/getShareContentDetail', { number, ...acting })

export function draftOf(content: Partial<ShareContent>, channels: PublishCategory[]): Stored<ContentDraft> {
  const { shareProductDto, customMaterialList = [], categoryList = [] } = content
  const goods = promotesGoods(content) ? shareProductDto : undefined
  const { showTextType = '0', showMaterialType = '0' } = content
  const rows = categoryList.map(({ categoryNumberStr, childrenNumberStrList = [] }) => {
    const channel = channels.find(({ number }) => sameCode(number, categoryNumberStr))
    return channel ? { category: channel.number, secondCategory: childrenNumberStrList } : noChannel()
  })
  return {
    channels: rows.length ? rows : [noChannel()],
    publishEntityNo: content.publishEntityNoStr,
    type: content.type,
    name: content.name,
    remark: content.remark,
    publishGoodsInfo: goods,
    previewGoodsUrl: goods?.url,
    productShareMsg: goods,
    showTextType,
    customText: isAutomatic(showTextType) ? '' : content.customText,
    showMaterialType,
    pictures: isAutomatic(showMaterialType)
      ? []
      : customMaterialList.map(({ imgUrl = '', useVideoFlag, videoUrl = '' }) => ({
          url: imgUrl,
          useVideoFlag,
          videoUrl,
        })),
    showMaterialQuantity: content.showMaterialQuantity,
    showsComment: !isOn(content.commentTextHiddenFlag),
    customCommentText: content.customCommentText,
    expectPublishTimeStr: content.expectPublishTimeStr,
    entityInfo: content.entityInfo,
  }
}

/** The draft as it is sent, with every field. */
export function writtenContent(
  changed: ContentDraft,
  acting: OperateEntity,
  number = '',
): Record<string, unknown> {
  const draft = overEmpty<ContentDraft>(emptyContent(), changed)
  const { publishGoodsInfo: goods } = draft
  const pictures = shownPictures(draft).map(({ url: imgUrl, useVideoFlag, videoUrl }) => ({
    imgUrl,
    useVideoFlag: isOn(useVideoFlag) ? 1 : 0,
    videoUrl,
  }))
  return {
    executionType: number ? 2 : 1,
    number,
    categoryListStr: [...new Set(draft.channels.flatMap((row) => row.secondCategory.map(String)))].join(','),
    publishEntityNo: draft.publishEntityNo,
    type: Number(draft.type),
    name: draft.name,
    remark: draft.remark,
    itemAllianceType: goods?.allianceType ?? '',
    itemId: goods?.itemId ?? '',
    ...(goods && isFromPinduoduo(goods) && { itemIdForShow: goods.itemIdForShow ?? '' }),
    itemOriginalUrl: draft.previewGoodsUrl,
    showTextType: draft.showTextType,
    customText: shownText(draft),
    showMaterialType: draft.showMaterialType,
    customMaterialListStr: pictures.length ? JSON.stringify(pictures) : '',
    showMaterialQuantity: draft.showMaterialQuantity,
    commentTextHiddenFlag: draft.showsComment ? 0 : 1,
    customCommentText: draft.customCommentText,
    expectPublishTimeStr: draft.expectPublishTimeStr,
    ...parties(acting, draft.entityInfo),
  }
}

/* ---- goods ---- */

/** In whose name goods are looked up. */
const inquirer = ({ asRole }: Operator) => ({ entityType: '', entityNo: '', ...asRole() })

/** The goods behind a link of an outside platform, if there are any. */
export async function findGoods(link: string, caller: Operator): Promise<PublishGoods | undefined> {
  const { accurateProductDto } = await getRecord<{ accurateProductDto: PublishGoods }>(
    '/marketingProductScheme/productPreview',
    { query: link, ...inquirer(caller) },
  )
  return accurateProductDto?.itemId ? accurateProductDto : undefined
}

export const getShareMessage = (goods: PublishGoods) =>
  getRecord<ShareMessage>('/product/getProductShareMsg', {
    productUrl: linkOf(goods),
    allianceType: goods.allianceType,
  })

/** Copies pictures of goods, so that they stay when the goods are gone. */
export async function copyPictures(urls: string[], caller: Operator): Promise<string[]> {
  const { mdata } = await askJson<{ mdata: { imgUrlList?: string[] } }>('/upload/getShareContentImgUrlList', {
    imgUrlList: urls,
    ...inquirer(caller),
  })
  return mdata?.imgUrlList ?? []
}
