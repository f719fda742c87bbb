import { getRows } from '@/common/api/base'
import { storeFile, type UploadWatch } from '@/common/api/files'
import { isOn, isOneOf, type Code, type Flag } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import type { OperateEntity } from '@/store/entities'
import type { Channel } from '@/features/storefront/materials/material'

/** A channel as managers get it. Contents are filed under those of the second level. */
export interface PublishCategory extends Channel {
  priority?: Code
  /** Whether a channel of the first level may be deleted. */
  deleteMarker?: Flag
  childNodeList?: PublishCategory[]
  entityInfo?: NamedEntity
}

/** In whose name contents are published. */
export interface PublishEntity {
  number: string
  name?: string
  avatarUrl?: string
  entityInfo?: NamedEntity
}

export const getChannels = (acting: OperateEntity) =>
  getRows<PublishCategory>('/publish/getCategoryList', { type: 1, ...acting })

export const getPublishers = (acting: OperateEntity) =>
  getRows<PublishEntity>('/publish/getPublishEntityList', {
    searchType: '',
    searchContent: '',
    ...acting,
  })

/** A channel of the first level with those below it, which are the same party's. */
export const channelRows = (top: PublishCategory) => [
  { channel: top, superCategoryNo: '', canDelete: isOn(top.deleteMarker) },
  ...(top.childNodeList ?? []).map((channel) => ({
    channel: { ...channel, entityInfo: channel.entityInfo ?? top.entityInfo },
    superCategoryNo: top.number,
    canDelete: true,
  })),
]

/* ---- to whom a record belongs ---- */

/** Sellers see whose record it is, and whoever acts for one says so. */
export const showsOwner = ({ operateEntityType, operatedEntityType }: OperateEntity): boolean =>
  isOneOf(party.seller, [operateEntityType, operatedEntityType])

/** For whom the user acts, and whose the record is: its owner's, or that of the party that it is made for. */
export function parties(acting: OperateEntity, owner?: NamedEntity): OperateEntity {
  const { operatedEntityType: entityType, operatedEntityNo: entityNo } = acting
  const whose = owner?.entityNo ? owner : { entityType, entityNo }
  return { ...acting, ownerEntityType: whose.entityType, ownerEntityNo: whose.entityNo }
}

/* ---- files ---- */

const uploadTo = (path: string, part: string) => (file: File, watch?: UploadWatch) =>
  storeFile(file, { path, part, limit: Infinity, ...watch })

export const uploadAvatar = uploadTo('/upload/getPromotionUrl', 'picFile')
export const uploadPicture = uploadTo('/upload/getShareContentImgUrl', 'picFile')
export const uploadVideo = uploadTo('/upload/getVideoUrl', 'videoFile')
