const SHORT_SIDE = 720

/** A photo in the size in which faces are compared: what a camera takes is larger than the server accepts. */
export async function shrinkPhoto(file: File): Promise<File> {
  const photo = await createImageBitmap(file)
  const scale = Math.min(SHORT_SIDE / Math.min(photo.width, photo.height), 1)
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(photo.width * scale)
  canvas.height = Math.round(photo.height * scale)
  canvas.getContext('2d')!.drawImage(photo, 0, 0, canvas.width, canvas.height)
  const smaller = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.92))
  return smaller ? new File([smaller], 'face.jpg', { type: smaller.type }) : file
}
