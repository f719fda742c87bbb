import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { createSampleServer } from '.'
import { drawPicture } from './pictures'
import { videoFile } from './pictures/videos'
import { webPage } from './webPage'

/** How to buy what is cheaper elsewhere, and still get the refund. */
const HELP = {
  title: '如何拿到全部返利',
  text: `平台认为你在比价时，自购可能没有返利。

方法1：把商品分享到微信，隔一小时再从分享的链接下单。

方法2：把商品分享给你的其他微信号，用那个号下单。`,
}

/** The sample API at /api, the pictures of the sample tenant at /images and its help at /h5, for a real port. */
export function createSampleHost(): Hono {
  const host = new Hono()
  host.use(async (context, next) => {
    await next()
    context.header('content-security-policy', "frame-ancestors 'self'; object-src 'none'; base-uri 'none'")
    context.header('x-content-type-options', 'nosniff')
  })
  host.route('/api', createSampleServer())
  host.get('/h5/instructions/*', (context) => context.html(webPage(HELP)))
  host.get('/images/*', async (context) => {
    const name = decodeURIComponent(new URL(context.req.url).pathname.slice('/images/'.length))
    const video = videoFile(name)
    return context.body(video ? new Uint8Array(video) : await drawPicture(name), 200, {
      'content-type': video ? 'video/mp4' : 'image/svg+xml',
      'cache-control': 'max-age=3600',
      'access-control-allow-origin': '*',
    })
  })
  return host
}

/** The sample host with a build of the app, as a real host serves it: compressed, and what never changes is kept for ever. */
export function createAppHost(folder: string): Hono {
  const host = createSampleHost()
  const files = serveStatic({
    root: folder,
    precompressed: true,
    rewriteRequestPath: (path) => path.replace('/mweb', ''),
  })
  host.use('/mweb/*', async (context, next) => {
    await next()
    const staysSame = context.res.ok && context.req.path.startsWith('/mweb/assets/')
    context.header('cache-control', staysSame ? 'max-age=31536000, immutable' : 'no-cache')
  })
  host.get('/mweb/assets/*', files, (context) => context.notFound())
  host.get('/mweb/*', files, serveStatic({ root: folder, path: 'index.html', precompressed: true }))
  return host
}
