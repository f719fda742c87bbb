/*
 * Turns an invitation into what its poster page needs: the elements to draw, the item to share and
 * a note. The record and the customer are awaited together; then a single link, made from the
 * number, serves both the code on the poster and the shared item, so the two agree.
 */
import { askJson, existing } from '@/common/api/base'
import type { Poster } from '@/common/poster'
import { currentCustomer } from '@/store/session'
import { regionOf, type Invitation } from '../invitations/invitation'
import { sharedPage } from '../sharedPage'
import { art, code, heading, posterOf, shade, text } from './parts'
import type { PosterToShare, SharedRecord } from './shared'

/** Its title has two lines. */
type SharedInvitation = Invitation & SharedRecord & { title?: string }

function drawn(invitation: SharedInvitation, link: string): Poster {
  const { appLogoUrl, title = '', labelNameList = [], unitPrice, invitedTime, expirationTime } = invitation
  // Without a line break `line` is undefined, and `heading` then sets the name at 28 instead of
  // 17.
  const [name, line] = title.split('\n')
  // Measured in the size and weight it is drawn in. Wider than 345 it starts at 281 with two lines
  // of 28, else at 309 with one, so it ends at 337 either way, just above the time at 341.
  const labels = { text: labelNameList.join('、'), size: 20, weight: 600 }
  return posterOf(
    shade([0, 0, 375, 400], '#22345c', '#8b5a7c'),
    art([0, 0, 375, 400], 'newUI/Group45'),
    shade([0, 250, 375, 150], 'rgb(0 0 0 / 0%)', 'rgb(0 0 0 / 65%)'),
    shade([0, 400, 375, 120], '#fff', '#fff'),
    art([0, 400, 375, 120], 'newUI/poster'),
    ...heading(appLogoUrl, name, line),
    text(15, (_, widthOf) => (widthOf(labels) > 345 ? 281 : 309), 345, 20, labels.text, {
      weight: 600,
      lines: 2,
      lineHeight: 28,
    }),
    text(15, 341, 240, 12, invitedTime),
    // Where exactly is no business of whoever comes across the poster.
    text(15, 364, 240, 12, regionOf(invitation)),
    text(260, 352, 100, 24, `¥${unitPrice ?? ''}`, { weight: 600, align: 'right', leastSize: 12 }),
    art([15, 440, 12, 12], 'newUI/naozhong'),
    text(35, 439, 200, 12, '报名截止：', { color: '#093856' }),
    text(15, 466, 225, 14, expirationTime, { color: '#333', lines: 2 }),
    art([253, 420, 12, 80], 'newUI/saoma'),
    ...code(416, link),
  )
}

/** An invitation, for those who may want to come along. */
export async function invitationPoster(number = ''): Promise<PosterToShare> {
  // The customer isn't read here, but must be known before the link is made, which carries their
  // invite code.
  const [{ mdata }] = await Promise.all([
    askJson<{ mdata: SharedInvitation }>('/inviteAppointment/shareInviteInfo', { number }),
    currentCustomer(),
  ])
  const invitation = existing(mdata)
  const { appLogoUrl: imageUrl, cacheImg, locationInfo } = invitation
  const page = sharedPage('packageCustomer1/customer/Invitation/detail', { number })
  return {
    cacheImg,
    poster: drawn(invitation, page.shareUrl),
    item: { ...page, number, title: '快来和TA一起 美食 酒吧', imageUrl, path: '' },
    note: locationInfo?.detailSite,
  }
}
