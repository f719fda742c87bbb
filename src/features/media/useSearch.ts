import { reactive, ref, type Ref } from 'vue'
import { getRows } from '@/common/api/base'
import type { ListStatus } from '@/composables/usePagedList'
import { FILE_LIST, inFolder } from './library'
import type { MaterialFile, MaterialFolder, MediaKind } from './material'

const PAGE = 100
const AT_ONCE = 4

async function allFilesIn(folder: MaterialFolder, kind: MediaKind): Promise<MaterialFile[]> {
  const files: MaterialFile[] = []
  for (let pageNo = 1; ; pageNo++) {
    const page = { ...inFolder(folder, kind), pageNo, pageSize: PAGE }
    const rows = await getRows<MaterialFile>(FILE_LIST, page)
    files.push(...rows)
    if (rows.length < PAGE) return files
  }
}

const withAllBelow = (folders: MaterialFolder[]): MaterialFolder[] =>
  folders.flatMap((folder) => [folder, ...withAllBelow(folder.subFolders ?? [])])

/** Finds materials by name. The server can't, so each folder is read once; what is found shows at once. */
export function useSearch(kind: MediaKind, folders: () => MaterialFolder[]) {
  const rows = ref([]) as Ref<MaterialFile[]>
  const status = ref<ListStatus>('more')
  const failed = ref(false)
  const known = new Map<string, MaterialFile[]>()
  let wanted = ''
  let turn = 0

  async function loadMore(): Promise<void> {
    const mine = ++turn
    const waiting = withAllBelow(folders())
    rows.value = []
    failed.value = false
    status.value = 'loading'
    async function look() {
      while (mine === turn && waiting.length) {
        const folder = waiting.shift()!
        const files = known.get(folder.number) ?? (await allFilesIn(folder, kind))
        if (mine !== turn) return
        known.set(folder.number, files)
        rows.value.push(...files.filter(({ name = '' }) => name.toLowerCase().includes(wanted)))
      }
    }
    try {
      await Promise.all(Array.from({ length: AT_ONCE }, look))
      if (mine === turn) status.value = rows.value.length ? 'noMore' : 'empty'
    } catch (error) {
      if (mine !== turn) return
      turn++
      status.value = 'more'
      failed.value = true
      throw error
    }
  }

  function find(text: string): Promise<void> {
    wanted = text.trim().toLowerCase()
    return loadMore()
  }

  /** The library has changed: everything is read anew. */
  const forget = () => known.clear()

  return reactive({ rows, status, failed, find, loadMore, forget })
}
