import { Hono } from 'hono'
import { createSampleServer } from '.'
import { drawPicture } from './pictures'
import { videoFile } from './pictures/videos'

/** The sample API at /api and the pictures of the sample tenant at /images, for a real port. */
export function createSampleHost(): Hono {
  const host = new Hono()
  host.route('/api', createSampleServer())
  host.get('/images/*', (context) => {
    const name = decodeURIComponent(new URL(context.req.url).pathname.slice('/images/'.length))
    const video = videoFile(name)
    return context.body(video ? new Uint8Array(video) : drawPicture(name), 200, {
      'content-type': video ? 'video/mp4' : 'image/svg+xml',
      'cache-control': 'max-age=3600',
      'access-control-allow-origin': '*',
    })
  })
  return host
}
