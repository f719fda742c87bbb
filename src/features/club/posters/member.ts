/*
 * Puts together the poster with which a member invites others, and what is shared along with it.
 * The record and the customer are fetched at once, since both decide the result: the record
 * supplies words and pictures, the customer the invite code without which nothing is drawn. The
 * code on the poster has the same link to the home page as the item.
 */
import { getExisting } from '@/common/api/base'
import type { Poster } from '@/common/poster'
import { defaultAvatar } from '@/features/share/invitationArt'
import { currentCustomer } from '@/store/session'
import { sharedPage } from '../sharedPage'
import { code, heading, picture, posterOf, shade, text } from './parts'
import type { PosterToShare, SharedRecord } from './shared'

interface SharedMember extends SharedRecord {
  appName?: string
  titlePhrase?: string
  avatarUrl?: string
  nickName?: string
  sharePhrase?: string
  /** On the badge. */
  tipsSmallTxt?: string
  bottomPhrase?: string
}

function drawn(member: SharedMember, link: string): Poster {
  const { appLogoUrl, appName, titlePhrase, avatarUrl, nickName, sharePhrase, tipsSmallTxt } = member
  // The default picture lies beneath the avatar, which is optional, so it shows where the avatar
  // is missing or fails to load.
  return posterOf(
    picture([0, 0, 375, 400], defaultAvatar),
    ...(avatarUrl ? [{ ...picture([0, 0, 375, 400], avatarUrl), optional: true }] : []),
    ...heading(appLogoUrl, appName, titlePhrase),
    {
      type: 'line',
      points: [
        [0, 375],
        [375, 399],
        [375, 401],
        [0, 401],
      ],
      fill: '#262519',
    },
    shade([0, 400, 375, 120], '#262519', '#000'),
    text(15, 412, 245, 18, nickName, { weight: 600 }),
    text(15, ({ y, height }) => y + height + 5, 245, 13, sharePhrase, { lines: 2 }),
    {
      type: 'rectangle',
      x: 15,
      // Counted from the phrase before it, which takes one line or two. The words of the badge
      // count from the badge in turn, so nothing may be put between these elements.
      y: ({ y, height }) => y + height + 8,
      width: 120,
      height: 20,
      radius: 3,
      fill: { from: [15, 0], to: [135, 0], colors: ['#686868', '#545444'] },
    },
    text(20, ({ y }) => y + 2.5, 110, 12, tipsSmallTxt || '邀请制俱乐部', {
      color: '#fde57e',
      align: 'center',
      leastSize: 9,
    }),
    ...code(416, link),
  )
}

/** The user, as they invite others to join the club. */
export async function memberPoster(): Promise<PosterToShare> {
  const [member, { inviteCode: sourceInviteCode }] = await Promise.all([
    getExisting<SharedMember>('/customerInfo/shareInfo'),
    currentCustomer(),
  ])
  const { appLogoUrl: imageUrl, titlePhrase: title, cacheImg, qrErrMsg } = member
  const home = sharedPage('shopPages/home/first')
  // `refusal` is filled even when there is a poster, so whether there is one must be read from
  // `poster`.
  return {
    cacheImg,
    poster: sourceInviteCode ? drawn(member, home.shareUrl) : undefined,
    refusal: qrErrMsg || '邀请码异常，请返回重新进入本页面。',
    item: { ...home, title, imageUrl },
    note: member.bottomPhrase,
  }
}
