/*
 * Makes the poster for a post in the contest from its picture, its title and, where given, two
 * texts at the foot. It asks for the post and the customer at once, and builds the link to the
 * show room from the post's owner, not from its number.
 */
import { existing, postJson } from '@/common/api/base'
import type { Poster, PosterElement } from '@/common/poster'
import { showRoom } from '@/features/jump/showRoom'
import { currentCustomer } from '@/store/session'
import { showRoomShare } from '../posts/share'
import { sharedPage } from '../sharedPage'
import { art, code, heading, picture, posterOf, text } from './parts'
import type { PosterToShare, SharedRecord } from './shared'

interface SharedPost extends SharedRecord {
  /** Two lines. */
  title?: string
  imgUrl?: string
  bottomInfo1?: string
  bottomInfo?: string
  /** Whose post it is. */
  customerNo?: string
}

/**
 * The words run from 20 to 134 inside a frame from 15 to 139, which leaves 5 on either side.
 * Frame, words and icon come as one list, so that a post without `bottomInfo` leaves out all
 * three.
 */
const framed = (words: string): PosterElement[] => [
  { type: 'rectangle', x: 15, y: 468, width: 124, height: 30, radius: 2, border: { color: '#fff' } },
  text(20, 473, 114, 16, words, { align: 'center', leastSize: 10 }),
  art([150, 471, 24, 24], 'arcoDesign'),
]

function drawn(post: SharedPost, imgUrl: string, link: string): Poster {
  const { appLogoUrl, title = '', bottomInfo1, bottomInfo } = post
  const [name, line] = title.split('\n')
  return posterOf(
    picture([0, 0, 375, 520], imgUrl),
    { type: 'rectangle', x: 0, y: 400, width: 375, height: 120, fill: 'rgb(0 0 0 / 75%)' },
    ...heading(appLogoUrl, name, line),
    text(15, 412, 245, 16, bottomInfo1, { lines: 2, lineHeight: 22 }),
    ...(bottomInfo ? framed(bottomInfo) : []),
    ...code(416, link),
  )
}

/** A post in the contest, as it asks for votes. The code leads to all posts of its owner. */
export async function postPoster(contentNo = ''): Promise<PosterToShare> {
  const [{ mdata }] = await Promise.all([
    postJson<{ mdata: SharedPost }>('/vostrelPopularity/share', { contentNo }),
    currentCustomer(),
  ])
  const post = existing(mdata)
  const { imgUrl, cacheImg, customerNo: livenumber = '' } = post
  // `livenumber` stands after the spread, so the owner replaces whatever the show room's query has
  // there.
  const page = sharedPage(showRoom.route, { ...showRoom.query, livenumber })
  // The picture is the ground of the whole poster, so without `imgUrl` none is drawn; the item is
  // returned all the same.
  return {
    cacheImg,
    poster: imgUrl ? drawn(post, imgUrl, page.shareUrl) : undefined,
    item: { ...page, ...showRoomShare, path: '' },
  }
}
