import { $storage } from '../storage'
import { $toast } from '../tools/toast'
import { apiUrl, parseAnswer, tenantKnown } from './base'
import { request } from '@/platform/http'
import { reported } from '@/platform/reported'

const TIMEOUT = 60_000
export const PICTURE_LIMIT = 10 * 1024 * 1024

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

/** Uploads one file and resolves with the record of the answer. A failure has been told to the user. */
export async function uploadFile<Mdata extends object>(file: File, options: Upload): Promise<Mdata> {
  const { path, part, fields = {}, limit = PICTURE_LIMIT, onProgress, signal } = options
  if (file.size > limit) {
    const megabytes = Math.floor(limit / 1024 / 1024)
    $toast(`图片大小不能超过${megabytes}M`, 3000)
    throw reported(new Error('file too large'))
  }
  const body = new FormData()
  for (const [name, value] of Object.entries(fields))
    if (value !== undefined) body.append(name, String(value))
  body.append(part, file, file.name)
  await tenantKnown()
  const headers = { Token: $storage.get('token') || '', 'App-No': $storage.get('appNo') || '' }
  try {
    const url = apiUrl(path)
    const answer = await request({
      url,
      method: 'POST',
      headers,
      body,
      timeout: TIMEOUT,
      onProgress,
      signal,
    })
    const { result, mdata, message } = parseAnswer<{ mdata: Mdata }>(answer.body) ?? {}
    if (answer.status === 200 && result === 1 && mdata) return mdata
    $toast(message || '上传失败')
  } catch {
    if (!signal?.aborted) $toast('上传失败')
  }
  throw reported(new Error('upload failed'))
}

/** The same for paths whose answer names the file's address as `ossUrl`; without one, the upload has failed. */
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
