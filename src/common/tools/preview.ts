/** Shows pictures over the whole screen, to be swiped and zoomed. */
export async function previewPictures(images: string[], startPosition = 0): Promise<void> {
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('vant/es/image-preview/style/index'),
  ])
  showImagePreview({ images, startPosition, closeable: true })
}
