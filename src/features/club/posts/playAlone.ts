let playing: HTMLVideoElement | undefined

/** What plays in a post stops: something else comes over it. */
export const stopPlaying = (): void => playing?.pause()

/** Whatever else plays in a post stops. */
export function playAlone(video: HTMLVideoElement): void {
  if (playing !== video) stopPlaying()
  playing = video
}
