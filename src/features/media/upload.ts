import { storeFile, type UploadWatch } from '@/common/api/files'
import { durationOf } from '@/common/tools/video'
import { subTypes, useMaterialOwner } from './material'

/** A file on the server that is to become a material. */
export interface UploadedFile {
  url: string
  subType: string
  name?: string
  size?: number
  /** Of a video, in seconds. */
  duration?: number
}

export function useMaterialUpload() {
  const owner = useMaterialOwner()
  return async (file: File, watch: UploadWatch): Promise<UploadedFile> => {
    const isVideo = file.type.startsWith('video/')
    const duration = isVideo ? durationOf(file) : undefined
    const { url, size = file.size } = await storeFile(file, {
      path: '/upload/uploadFile',
      part: 'file',
      fields: { bizType: 0, ...owner() },
      limit: Infinity,
      ...watch,
    })
    const subType = isVideo ? subTypes.video : subTypes.picture
    return { url, subType, name: file.name, size, duration: await duration }
  }
}
