import { overlay } from '@/platform/overlay'

/** Plays a video over the whole screen. */
export async function playVideo(videoUrl: string): Promise<void> {
  const popup = await overlay(() => import('./znb-video-popup.vue'))
  popup.open({ videoUrl, autoPlay: 1, operateButton: 1, closeVideoButton: 1, fullScreen: 1 })
}
