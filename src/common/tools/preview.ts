import { cover, topPage } from '@/platform/pages'

/** Shows pictures over the whole screen, to be swiped and zoomed. */
export async function previewPictures(images: string[], startPosition = 0): Promise<void> {
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('vant/es/image-preview/style/index'),
  ])
  const preview = showImagePreview({
    images,
    startPosition,
    closeable: true,
    showIndex: images.length > 1,
    onClose: () => uncover(),
  })
  const uncover = cover(topPage(), () => preview?.close())
}
