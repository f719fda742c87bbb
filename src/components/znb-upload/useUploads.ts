import { onScopeDispose, reactive, shallowRef } from 'vue'
import { FileTooLarge, type UploadWatch } from '@/common/api/files'
import { joinForm } from '@/composables/formFields'

/** A file on its way to the server. */
export interface Job {
  file: File
  preview: string
  /** How much of it has been sent, from 0 to 1. */
  share: number
  failed: boolean
  stop: AbortController
}

/**
 * The files that a field is sending: `await start(files)` uploads them, and each joins the field's list by `take` when it
 * is on the server; `later` are those there that were picked after it, which took fewer tries. Until then the form around
 * it can't be sent.
 */
export function useUploads<Item>(
  upload: (file: File, watch: UploadWatch) => Promise<Item>,
  take: (item: Item, later: Item[]) => void,
) {
  const jobs = shallowRef<Job[]>([])
  /** All that were ever picked, in this order. */
  const picked: { job: Job; item?: Item }[] = []
  const placeOf = (job: Job) => picked.findIndex((one) => one.job === job)
  const laterThan = (job: Job): Item[] => picked.slice(placeOf(job) + 1).flatMap(({ item }) => item ?? [])
  joinForm(() =>
    jobs.value.some((job) => !job.failed)
      ? '文件上传中，请稍候'
      : jobs.value.length
        ? '有文件上传失败，请重试或移除'
        : undefined,
  )

  function start(files: File[]): Promise<void> {
    const added = files.map((file) =>
      reactive<Job>({
        file,
        preview: URL.createObjectURL(file),
        share: 0,
        failed: false,
        stop: new AbortController(),
      }),
    )
    jobs.value = [...jobs.value, ...added]
    picked.push(...added.map((job) => ({ job })))
    return send(added)
  }

  /** Side by side, but each in the place where it was picked. */
  async function send(added: Job[]): Promise<void> {
    const sent = added.map((job) => {
      const onProgress = (share: number) => void (job.share = share)
      Object.assign(job, { share: 0, failed: false })
      return upload(job.file, { onProgress, signal: job.stop.signal }).catch((error: unknown) => {
        if (error instanceof FileTooLarge) drop(job)
        else job.failed = true
      })
    })
    for (const [index, job] of added.entries()) {
      const item = await sent[index]
      if (!item || job.stop.signal.aborted) continue
      drop(job)
      picked[placeOf(job)]!.item = item
      take(item, laterThan(job))
    }
  }

  function drop(job: Job): void {
    jobs.value = jobs.value.filter((one) => one !== job)
    URL.revokeObjectURL(job.preview)
  }

  function giveUp(job: Job): void {
    job.stop.abort()
    drop(job)
  }
  onScopeDispose(() => jobs.value.forEach(giveUp))

  return { jobs, start, retry: (job: Job) => send([job]), giveUp, laterThan }
}
