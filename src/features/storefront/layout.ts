import { $storage } from '@/common/storage'

/** The shape of a page when it was last seen: it stands there, empty, until the page has come again. */
export interface BlockShape {
  type: string
  height: number
}

const KEY = 'pagesLayout'
type Layouts = Record<string, BlockShape[]>

export const rememberedLayout = (page: string): BlockShape[] => $storage.getRecord<Layouts>(KEY)?.[page] ?? []

export function rememberLayout(page: string, blocks: BlockShape[]): void {
  $storage.setRecord(KEY, { ...$storage.getRecord<Layouts>(KEY), [page]: blocks })
}
