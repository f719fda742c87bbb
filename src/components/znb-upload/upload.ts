import { storeFile, uploadFile, type Upload, type UploadWatch } from '@/common/api/files'
import { useOperator } from '@/store/acting'

export interface Picture {
  url: string
  /** Of the material that it is on the server. */
  number?: string
}

/** Uploads a picture for whom the page acts. */
export function usePictureUpload() {
  const { operator } = useOperator()
  return async (file: File, watch?: UploadWatch): Promise<Picture> => {
    const { url, materialNo } = await uploadFile<{ url: string; materialNo: string }>(file, {
      path: '/upload/userUploadFile',
      part: 'file',
      fields: { bizType: 0, ...operator(), fileType: 0 },
      ...watch,
    })
    return { url, number: materialNo }
  }
}

/** Uploads a picture that strangers will see behind a QR code or a message: the server makes no material of it. */
export const uploadPublicPicture = (file: File, options?: Partial<Upload>): Promise<Picture> =>
  storeFile(file, { path: '/upload/getQRCodeShowImgUrl', part: 'picFile', ...options })
