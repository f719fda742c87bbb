import { $storage } from '@/common/storage'
import type { ConfiguredPage } from './records'

export interface BlockShape {
  type: string
  height: number
}

/** A page as it was last seen: it stands there at once, its blocks empty, until the page has come again. */
export interface RememberedPage {
  /** Everything around the blocks: title, header, tab bar, background. */
  frame?: ConfiguredPage
  blocks: BlockShape[]
}

const KEY = 'pagesLayout'
const MOST = 30
type Pages = Record<string, RememberedPage>

export const rememberedPage = (name: string): RememberedPage =>
  $storage.getRecord<Pages>(KEY)?.[name] ?? { blocks: [] }

export function rememberPage(name: string, page: RememberedPage): void {
  const { [name]: _, ...others } = $storage.getRecord<Pages>(KEY) ?? {}
  const latest = Object.entries(others).slice(1 - MOST)
  $storage.setRecord(KEY, Object.fromEntries([...latest, [name, page]]))
}
