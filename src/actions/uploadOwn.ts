import { uploadFile, type UploadWatch } from '@/common/api/files'
import { durationOf } from '@/common/tools/video'
import { reported } from '@/platform/reported'
import { $toast } from '@/common/tools/toast'

/** A file of the user's own, on the server: records name it by its number. */
export interface OwnFile {
  url: string
  materialNo: string
}

const fileTypes = { picture: 0, video: 1, any: 6 }

async function upload(kind: keyof typeof fileTypes, file: File, options?: UploadWatch & { limit?: number }) {
  const isVideo = kind === 'video'
  const { url = '', materialNo } = await uploadFile<Partial<OwnFile>>(file, {
    path: '/upload/userUploadFile',
    part: 'file',
    fields: { bizType: 0, fileType: fileTypes[kind], duration: isVideo ? await durationOf(file) : undefined },
    ...(kind !== 'picture' && { limit: Infinity }),
    ...options,
  })
  if (materialNo) return { url: url || URL.createObjectURL(file), materialNo }
  $toast('上传失败')
  throw reported(new Error('upload without a number'))
}

/**
 * Uploads what users show of themselves, and not for whom they act:
 * `<ZnbUpload v-model="draft.photos" :upload="uploadOwnPicture" />`
 */
export const uploadOwnPicture = (file: File, options?: UploadWatch & { limit?: number }): Promise<OwnFile> =>
  upload('picture', file, options)

/** Uploads a video that users show of themselves; the server also hears how long it is. */
export const uploadOwnVideo = (file: File, options?: UploadWatch): Promise<OwnFile> =>
  upload('video', file, options)

/** Uploads a file of any kind that users show of themselves. */
export const uploadOwnFile = (file: File, options?: UploadWatch): Promise<OwnFile> =>
  upload('any', file, options)
