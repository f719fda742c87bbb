import { inject, type InjectionKey, type Ref } from 'vue'
import type { Query } from '@/platform/query'

/** What a configured page tells its blocks, and hears from them. */
export interface BlockPage {
  pageType: string
  query: Query
  /** The free options of the page as the server sent them. */
  otherConfig: Readonly<Ref<string>>
  headerTitle: Ref<string>
  /** Whether that title stands above the blocks. */
  titled: Readonly<Ref<boolean>>
  /** A business card has loaded; the page may share it. */
  cardLoaded: (card: Record<string, unknown>) => void
}

export const BLOCK_PAGE: InjectionKey<BlockPage> = Symbol('configured page')

/**
 * For the component of a block. It gets its record as the prop `info`, begins anew when that changes or the page is pulled
 * down, and loads itself: by `useAnswer`, or a list with `onOutdated`, or `keepFresh` for what others change. It may expose
 * `loadMore`, called at the bottom of the page on the first block of its type. What has to stop while the page is hidden
 * uses usePolling or usePage.
 */
export const useBlockPage = (): BlockPage => inject(BLOCK_PAGE)!
