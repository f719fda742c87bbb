import { onUnmounted, ref, watch } from 'vue'
import { drawPoster, type Poster } from '@/common/poster'
import { previewPictures } from '@/common/tools/preview'

/**
 * The poster on screen is the very picture that is saved and sent: `<img :src="url" />`. It is drawn again when
 * anything has changed that `describe` reads; while that gives nothing, there is no poster.
 */
export function usePoster(describe: () => Poster | undefined) {
  const url = ref('')
  const failed = ref(false)
  let latest: Promise<Blob | undefined>

  function show(file?: Blob): void {
    URL.revokeObjectURL(url.value)
    url.value = file ? URL.createObjectURL(file) : ''
  }

  async function draw(poster: Poster | undefined): Promise<void> {
    const drawing = poster ? drawPoster(poster) : Promise.resolve(undefined)
    latest = drawing
    const file = await drawing.catch((error) => console.warn(error))
    if (drawing !== latest) return
    failed.value = !!poster && !file
    show(file ?? undefined)
  }

  watch(describe, draw, { immediate: true })
  onUnmounted(() => {
    latest = Promise.resolve(undefined)
    show()
  })

  return {
    url,
    failed,
    retry: () => draw(describe()),
    enlarge: () => url.value && previewPictures([url.value]),
    /** The picture as it is wanted now, also when it is still being drawn. Nothing when it can't be. */
    file: () => latest.catch(() => undefined),
  }
}
