import { uploadFile, type UploadWatch } from '@/common/api/files'
import { $toast } from '@/common/tools/toast'
import { durationOf } from '@/features/media/upload'
import { reported } from '@/platform/reported'

/** A file on the server. */
export interface Material {
  url: string
  materialNo: string
  fileName?: string
}

/** What is put with a work order, or with a step of it. */
export interface Annex {
  imageNoList: Material[]
  videoNoList: Material[]
  fileNoList: Material[]
}
export const newAnnex = (): Annex => ({ imageNoList: [], videoNoList: [], fileNoList: [] })

/** As the server wants it: the numbers of the materials. */
export const numbersOf = (annex: Annex): Record<keyof Annex, string[]> => {
  const numbers = (list: Material[]) => list.map(({ materialNo }) => materialNo)
  return {
    imageNoList: numbers(annex.imageNoList),
    videoNoList: numbers(annex.videoNoList),
    fileNoList: numbers(annex.fileNoList),
  }
}

/** As the server tells it. */
export interface ShownAnnex {
  imageInfo?: { url: string }[]
  videoInfo?: { url: string }[]
  fileInfo?: ShownFile[]
}
export interface ShownFile {
  name?: string
  url: string
}

const fileTypes = { picture: 0, video: 1, file: 6 }

const uploadAs =
  (type: keyof typeof fileTypes) =>
  async (file: File, watch?: UploadWatch): Promise<Material> => {
    const duration = type === 'video' ? await durationOf(file) : undefined
    const { url, materialNo } = await uploadFile<Material>(file, {
      path: '/upload/userUploadFile',
      part: 'file',
      fields: { bizType: 0, fileType: fileTypes[type], duration },
      ...(type !== 'picture' && { limit: Infinity }),
      ...watch,
    })
    if (materialNo) return { url, materialNo, ...(type === 'file' && { fileName: file.name }) }
    $toast('上传失败')
    throw reported(new Error('upload without a number'))
  }

export const uploadPicture = uploadAs('picture')
export const uploadVideo = uploadAs('video')
export const uploadAnyFile = uploadAs('file')
