/*
 * Turns the photos and the video of a stored registration into a form's draft, checks that draft,
 * and turns it back into the numbers that are sent.
 */
import type { OwnFile } from '@/actions/uploadOwn'
import type { Checks } from '@/composables/checks'
import type { Registration } from './useStepForm'

/** What shows auditors that members are who they say. */
export interface Proof {
  photos: OwnFile[]
  video?: OwnFile
}

export const PHOTOS = 3

export function readProof({ customerInfo = {} }: Registration): Proof {
  const { photographList, videoNo: materialNo, videoUrl: url } = customerInfo
  const photos = (photographList ?? []).map(({ imgNo, imgUrl }) => ({ url: imgUrl, materialNo: imgNo }))
  // Photos beyond the third are dropped. A video counts only with both its address and its number,
  // else `video` is left out and the check refuses.
  return { photos: photos.slice(0, PHOTOS), ...(url && materialNo && { video: { url, materialNo } }) }
}

export const proofChecks = ({ photos, video }: Proof): Checks => [
  [photos.length < PHOTOS, '请上传三张照片', 'photos'],
  [!video, '请录制一段视频', 'video'],
]

export const proofFields = ({ photos, video }: Proof) => ({
  photographNoList: photos.map(({ materialNo }) => materialNo),
  videoNo: video?.materialNo ?? '',
})
