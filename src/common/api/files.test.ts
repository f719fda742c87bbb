import { expect, it, vi } from 'vitest'
import { topPage } from '@/platform/pages'
import { isReported } from '@/platform/reported'
import { $storage } from '@/common/storage'
import { $toast } from '@/common/tools/toast'
import { startTestApp } from '@/testing'
import { fetchFile, PICTURE_LIMIT, uploadFile } from './files'

const options = { path: '/upload', part: 'picFile', fields: { bizType: 0, entityNo: undefined } }
const picture = (size = 3) => new File([new Uint8Array(size)], 'a.png')

it('uploads a picture of just the allowed size, in the name of the user', async () => {
  const calls = startTestApp({ '/upload': { mdata: { ossUrl: 'https://f.cn/a.png' } } })
  $storage.set('token', 't1')
  await expect(uploadFile(picture(PICTURE_LIMIT), options)).resolves.toEqual({ ossUrl: 'https://f.cn/a.png' })
  expect(calls[0]!.headers.Token).toBe('t1')
  expect(Object.keys(calls[0]!.data)).toEqual(['bizType', 'picFile'])
})

it.each([
  ['one that is too large', PICTURE_LIMIT + 1, {}, ['图片大小不能超过10M', 3000]],
  ['a refusal', 3, { result: 0, message: '格式不支持' }, ['格式不支持']],
  ['an error page', 3, () => new Response('<html>', { status: 502 }), ['上传失败']],
])('says why %s is no upload', async (_, size, reply, toast) => {
  vi.mocked($toast).mockClear()
  startTestApp({ '/upload': reply })
  const failure = await uploadFile(picture(size), options).catch((error: unknown) => error)
  expect(isReported(failure)).toBe(true)
  expect($toast).toHaveBeenCalledExactlyOnceWith(...toast)
})

it('leads to the login when the answer asks for it', async () => {
  vi.mocked($toast).mockClear()
  startTestApp({ '/upload': { result: 0, frameworkResultType: 1, redirectPageType: 0 } })
  await uploadFile(picture(), options).catch(() => {})
  await vi.waitFor(() => expect(topPage()?.route).toBe('packageCustomer1/login/index'))
  expect($toast).not.toHaveBeenCalled()
})

it('takes an error page for no file', async () => {
  startTestApp({ '/a.png': () => new Response('gone', { status: 404 }) })
  await expect(fetchFile('https://f.cn/a.png')).rejects.toThrow('404')
})
