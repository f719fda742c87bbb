import { isOneOf, sameCode } from '@/common/codes'
import { party } from '@/common/tables'
import { asEntity, useOperator } from '@/store/acting'

/** What the library can list. */
export const subTypes = { folder: '0', other: '1', picture: '2', video: '3' } as const

/** A picture or a video of the material library, or a folder among them. */
export interface MaterialFile {
  number: string
  name?: string
  url: string
  subType: string
  /** Whether the user may change it. */
  editFlag?: boolean
  [field: string]: unknown
}

export interface MaterialFolder {
  number: string
  name: string
  editFlag?: boolean
  subFolders?: MaterialFolder[]
}

export type MediaKind = 'picture' | 'video' | 'any'

/** As the pages of the library are told it. */
export const materialTypes: Record<MediaKind, string> = { picture: '2', video: '3', any: '' }
export const kindOf = (materialType?: string): MediaKind =>
  materialType === '2' ? 'picture' : materialType === '3' ? 'video' : 'any'
export const kindNames: Record<MediaKind, string> = { picture: '图片', video: '视频', any: '素材' }

export const isFolder = ({ subType }: MaterialFile): boolean => sameCode(subType, subTypes.folder)

export const isVideo = (file: object): boolean =>
  sameCode((file as { subType?: unknown }).subType, subTypes.video)

/** What editors can use. */
export const isMedia = (file: MaterialFile): boolean =>
  isVideo(file) || sameCode(file.subType, subTypes.picture)

/** Whose library it is: that of the system or seller who acts, whomever they act for. */
export function useMaterialOwner(): () => MaterialOwner {
  const { operator } = useOperator()
  return () => {
    const { operateEntityType: type, operateEntityNo: no } = operator()
    if (!isOneOf(type, [party.system, party.seller])) return {}
    return { ...asEntity(no, type), ownerEntityType: type, ownerEntityNo: no }
  }
}
export type MaterialOwner = Record<string, unknown>
