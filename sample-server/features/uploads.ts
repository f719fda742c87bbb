import QrCode from 'qrcode'
import type { SampleFeature } from '..'
import { nextNumber, Refusal, type Call } from '../api'

const MEGABYTE = 1024 * 1024

/** Files that users upload, kept as long as the server runs; and QR codes, drawn as they are asked for. */
export default {
  serve(api, { people, files }) {
    function keep(call: Call, part: string): { url: string; materialNo: string } {
      people.loggedIn(call)
      const file = call.sent[part]
      if (!(file instanceof File) || !file.size) throw new Refusal('文件为空')
      const limit = file.type.startsWith('video/') ? 200 : 10
      if (file.size > limit * MEGABYTE) throw new Refusal('文件过大')
      const materialNo = nextNumber()
      files.set(materialNo, file)
      return { url: `/api/upload/file/${materialNo}`, materialNo }
    }

    api.post('/upload/userUploadFile', ['file', 'bizType', 'fileType'], (call) => ({
      mdata: keep(call, 'file'),
    }))
    api.post('/upload/uploadFile', ['file', 'bizType'], (call) => {
      const { url, materialNo } = keep(call, 'file')
      return { mdata: { ossUrl: url, materialNo, size: (call.sent.file as File).size } }
    })
    for (const path of [
      'getQRCodeShowImgUrl',
      'getPromotionUrl',
      'getShareContentImgUrl',
      'uploadShareTakeOutPic',
    ])
      api.post(`/upload/${path}`, ['picFile'], (call) => ({ mdata: { ossUrl: keep(call, 'picFile').url } }))
    api.post('/upload/uploadPageBlockFile', ['file'], (call) => ({
      mdata: { ossUrl: keep(call, 'file').url },
    }))
    api.post('/upload/getVideoUrl', ['videoFile'], (call) => ({
      mdata: { ossUrl: keep(call, 'videoFile').url },
    }))
    api.post('/weChatAccount/uploadMediaForPublicAccount', ['file'], (call) => {
      const { url, materialNo: mediaId } = keep(call, 'file')
      return { mdata: { url, mediaId } }
    })
    api.app.get('/upload/file/:number', async (context) => {
      const file = files.get(context.req.param('number'))
      if (!file) return context.notFound()
      return context.body(await file.arrayBuffer(), 200, { 'content-type': file.type })
    })

    api.app.get('/qrCode/image/create', async (context) => {
      const content = context.req.query('content')
      if (!content) return context.json({ result: 0, message: '请填写内容' })
      return context.body(await QrCode.toString(content, { type: 'svg', margin: 1 }), 200, {
        'content-type': 'image/svg+xml',
      })
    })
  },
} satisfies SampleFeature
