import { isOn, type Code, type Flag } from '@/common/codes'
import { $nRouter } from '@/common/tools/router'

/** A code, as lists tell it. */
export interface ListedCode {
  numberStr: string
  /** Its short number. */
  code?: string
  /** What its picture holds. */
  qrCodeUrl?: string
  /** Of `codeKinds`. */
  type?: Code
  typeComment?: string
  /** A sub-code. */
  qrCodeFlag?: Flag
  remark?: string
  latestRecordTime?: string
  recordCount?: number

  entityType?: Code
  entityNo?: string
  entityInviteCode?: string
  entityNickname?: string
  ownerEntityType?: Code
  ownerEntityNo?: string
  ownerEntityInviteCode?: string
  ownerEntityNickname?: string

  /* What it does in WeChat; all that an ordinary code holds is `listInfo`. */
  targetType?: Code
  targetTypeComment?: string
  listInfo?: string
  alipayType?: Code
  alipayTypeComment?: string
  alipayListInfo?: string
  /* In this app. */
  pldType?: Code
  pldTypeComment?: string
  pldListInfo?: string
  otherPlatformType?: Code
  otherPlatformTypeComment?: string
  otherPlatformListInfo?: string
}

/** What a code does in each app, in the order of `places`. */
export const deedsOf = (code: ListedCode) => [
  { place: '0', type: code.targetType, label: code.targetTypeComment, summary: code.listInfo },
  { place: '1', type: code.alipayType, label: code.alipayTypeComment, summary: code.alipayListInfo },
  { place: '3', type: code.pldType, label: code.pldTypeComment, summary: code.pldListInfo },
  {
    place: '2',
    type: code.otherPlatformType,
    label: code.otherPlatformTypeComment,
    summary: code.otherPlatformListInfo,
  },
]

/** Opens the editor of a code or sub-code; `owner` is the entity for which it is edited. */
export function editCode(code: ListedCode, owner: { entityType?: Code; entityNo?: string } = code) {
  const { numberStr, type } = code
  if (isOn(code.qrCodeFlag)) return openSubcode(numberStr)
  const { entityType, entityNo } = owner
  return $nRouter.push('/packageManager1/qrcode/qrcode-detail', {
    number: numberStr,
    type,
    entityType,
    entityNo,
  })
}

export const openSubcode = (qrCodeNo: string): Promise<void> =>
  $nRouter.push('/packageManager1/qrcode/subcode/subcode-detail', { qrCodeNo })

/** Who has scanned a code. */
export const openVisits = (qrCodeNo: string, entityNo?: string): Promise<void> =>
  $nRouter.push('/packageManager1/qrcode/scan-code/scan-record', { qrCodeNo, entityNo })

/** "最近访问2026-12-22 10:00:00 累计12次" */
export const visitsText = ({
  latestRecordTime,
  recordCount,
}: Pick<ListedCode, 'latestRecordTime' | 'recordCount'>) =>
  `最近访问${latestRecordTime || '-'} 累计${recordCount ?? 0}次`
