import { PhoneError } from './types'

/** Opens the camera at the back, or the one that looks at the user. */
export async function openCamera(facingMode: 'environment' | 'user' = 'environment'): Promise<MediaStream> {
  if (!navigator.mediaDevices) throw new PhoneError('unsupported', '当前浏览器无法打开相机，请从相册选择')
  const video = { facingMode, width: { ideal: 1280 }, height: { ideal: 720 } }
  try {
    return await navigator.mediaDevices.getUserMedia({ video })
  } catch (error) {
    if ((error as Error).name === 'NotAllowedError') throw new PhoneError('refused', '请开启相机权限')
    throw new PhoneError('failed', '没有可用的相机，请从相册选择')
  }
}

export const closeCamera = (camera?: MediaStream): void =>
  camera?.getTracks().forEach((track) => track.stop())
