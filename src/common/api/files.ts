import { $storage } from '../storage'
import { $toast } from '../tools/toast'
import { apiUrl, follow, judge, parseAnswer, tenantKnown, type Answer } from './base'
import { request } from '@/platform/http'
import { reported } from '@/platform/reported'

const TIMEOUT = 60_000
export const PICTURE_LIMIT = 10 * 1024 * 1024

/** No other try will help. */
export class FileTooLarge extends Error {}

/** Lets the caller follow an upload, and give it up. */
export interface UploadWatch {
  /** Hears how much has been sent, from 0 to 1. */
  onProgress?: (share: number) => void
  signal?: AbortSignal
}

export interface Upload extends UploadWatch {
  path: string
  /** Name of the form field that carries the file. */
  part: string
  fields?: Record<string, unknown>
  /** In bytes. */
  limit?: number
}

/** Uploads one file and resolves with the answer. A failure has been told to the user; see also `isUnanswered`. */
export const sendFile = <Content extends object>(file: File, options: Upload): Promise<Answer<Content>> =>
  follow(options.path, send<Content>(file, options))

async function send<Content extends object>(file: File, options: Upload): Promise<Answer<Content>> {
  const { path, part, fields = {}, limit = PICTURE_LIMIT, onProgress, signal } = options
  if (file.size > limit) {
    const megabytes = Math.floor(limit / 1024 / 1024)
    $toast(`图片大小不能超过${megabytes}M`, 3000)
    throw reported(new FileTooLarge())
  }
  const body = new FormData()
  for (const [name, value] of Object.entries(fields))
    if (value !== undefined) body.append(name, String(value))
  body.append(part, file, file.name)
  await tenantKnown()
  const headers = { Token: $storage.get('token') || '', 'App-No': $storage.get('appNo') || '' }
  const call = {
    url: apiUrl(path),
    method: 'POST' as const,
    headers,
    body,
    timeout: TIMEOUT,
    onProgress,
    signal,
  }
  const { status, body: text } = await request(call).catch(() => ({ status: 0, body: '' }))
  const answer = status === 200 ? parseAnswer<Content>(text) : undefined
  if (answer) return judge(answer, headers.Token, { tell: (message) => $toast(message || '上传失败') })
  if (!signal?.aborted) $toast('上传失败')
  throw reported(Object.assign(new Error('upload failed'), { code: -1 }))
}

/** Uploads one file to a path that answers a record, and resolves with it; without one, the upload has failed. */
export async function uploadFile<Mdata extends object>(file: File, options: Upload): Promise<Mdata> {
  const { mdata, message } = await sendFile<{ mdata: Mdata }>(file, options)
  if (mdata) return mdata
  $toast(message || '上传失败')
  throw reported(new Error('upload failed'))
}

/** Uploads one file to a path that answers its address as `ossUrl`; without one, the upload has failed. */
export async function storeFile(file: File, options: Upload): Promise<{ url: string; size?: number }> {
  const { ossUrl, size } = await uploadFile<{ ossUrl?: string; size?: number }>(file, options)
  if (ossUrl) return { url: ossUrl, size }
  $toast('上传失败')
  throw reported(new Error('upload without an address'))
}

/** Fetches a file; an error page is a failure, not a file. */
export async function fetchFile(url: string): Promise<Blob> {
  const { status, body } = await request({ url, timeout: TIMEOUT }, (answer) => answer.blob())
  if (status !== 200) throw new Error(`download:fail ${status}`)
  return body
}
