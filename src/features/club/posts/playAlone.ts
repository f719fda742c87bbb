let playing: HTMLVideoElement | undefined

/** Whatever else plays in a post stops. */
export function playAlone(video: HTMLVideoElement): void {
  if (playing !== video) playing?.pause()
  playing = video
}
