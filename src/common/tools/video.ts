/** How long a video is, in seconds; nothing, where the browser can't tell. */
export const durationOf = (file: File) =>
  new Promise<number | undefined>((resolve) => {
    const video = document.createElement('video')
    const url = URL.createObjectURL(file)
    const end = () => {
      URL.revokeObjectURL(url)
      resolve(Number.isFinite(video.duration) ? Math.round(video.duration) : undefined)
    }
    video.onerror = end
    video.onloadedmetadata = () => {
      if (video.duration !== Infinity) return end()
      // What a browser has recorded doesn't say it: the end has to be looked for.
      video.ondurationchange = end
      video.currentTime = Number.MAX_SAFE_INTEGER
    }
    setTimeout(end, 5000)
    Object.assign(video, { preload: 'metadata', src: url })
  })
