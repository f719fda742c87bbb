import type { Poster } from '@/common/poster'
import type { SharedItem } from '@/features/jump/send'

/** What the server tells of anything that members share as a poster. */
export interface SharedRecord {
  appLogoUrl?: string
  /** "screenshot": the user is to take the picture themselves. */
  cacheImg?: string
  /** Why there is no code. */
  qrErrMsg?: string
}

/** What a poster page shows and shares. */
export interface PosterToShare extends Pick<SharedRecord, 'cacheImg'> {
  /** Nothing when there can't be one; `refusal` tells why. */
  poster?: Poster
  refusal?: string
  item: SharedItem
  /** Stands under the poster, and isn't part of it. */
  note?: string
}
