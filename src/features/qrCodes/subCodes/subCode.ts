import type { Configuration } from '@/features/qrCodes/code'

/** A code of its own that does what its parent does. */
export interface SubCode extends Pick<
  Configuration,
  | 'code'
  | 'qrCodeUrl'
  | 'qrCodeImageUrl'
  | 'entityNo'
  | 'entityType'
  | 'remark'
  | 'createTimeStr'
  | 'updateTimeStr'
  | 'createUserInviteCode'
  | 'createUserNickname'
> {
  number: string
  parentQRCodeNo?: string
  latestRecordTime?: string
  recordCount?: number
  /** Its attributes in one line, … */
  attributeInfo?: string
  /** … and one by one. */
  attributeList?: { key: string; value: string }[]
}
