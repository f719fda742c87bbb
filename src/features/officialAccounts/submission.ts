import type { Operator } from '@/store/acting'
import { miniProgram, review, type AccountKind, type Track } from './account'
import type { TrackRecord } from './tracks'

/** What the button under a track does, by who taps it and how far its review is. */
export type Move = 'create' | 'update' | 'withdraw' | 'review'

export interface Situation {
  kind: AccountKind
  track: Track
  isNew: boolean
  /** Whoever decides on it, not the merchant. */
  office: boolean
  /** How far its review is, … */
  stored: string
  /** … and as what it is sent. */
  status: string
}

export function moveOf({ kind, track, isNew, office, stored, status }: Situation): Move {
  if (isNew) return 'create'
  if (!office) return stored === review.reviewed ? 'withdraw' : 'update'
  // Whoever decides nothing leaves a registration under review.
  return kind !== miniProgram && track === '2' && status === review.reviewed ? 'review' : 'update'
}

export const calls: Record<Move, string> = {
  create: 'insertPublicAccount',
  update: 'updatePublicAccount',
  withdraw: 'publicAccountAudit',
  review: 'publicAccountAudit',
}

/** `told` is the track, with what is saved beside it. */
export function bodyOf(
  situation: Situation,
  { publicAccountNo, registerType }: { publicAccountNo: string; registerType: string },
  told: TrackRecord,
  { operator, asRole }: Operator,
): object {
  const { kind, track, status } = situation
  const isApplet = kind === miniProgram
  const move = moveOf(situation)
  const about = {
    ...operator(),
    ...asRole('operateEntityType'),
    publicAccountNo,
    // A new account that is there already begins with its last track, and says no more.
    registerInfoType: move === 'create' && (isApplet || track === '2') ? undefined : track,
    auditStatus: move === 'withdraw' ? review.withdrawn : status,
  }
  if (isApplet && move === 'withdraw') return about
  const type = isApplet ? { publicAccountType: '4', entityType: 3 } : { publicAccountSystemType: kind }
  return { entityType: 3, ...told, registerType, ...type, ...about }
}
