/*
 * Loads a certificate and describes how its details are shown. getCertificate settles the kind of
 * the plan's owner before the record goes out, because the field for it has labels for just two
 * kinds. The field list then shows the record as it is, apart from the void status, which is a
 * choice.
 */
import { existing, getRecord } from '@/common/api/base'
import { sameCode, type Code } from '@/common/codes'
import { entityTypeInfo, party, useInfo } from '@/common/tables'
import type { FormField } from '@/components/znb-fields/fields'
import { ownerTypes } from './plan'

/** What a plan gives to somebody, who uses it with an order. */
export interface Certificate {
  numberStr: string
  rightsPlanName?: string
  rightsPlanNoStr?: string
  rightsPlanSnapshotNoStr?: string
  /** Who owns the plan. */
  provideEntityType?: Code
  provideEntityNo?: string
  provideEntityInviteCode?: string
  /** Who got the certificate. */
  ownerEntityType?: Code
  ownerEntityNo?: string
  createTimeStr?: string
  effectiveTimeStr?: string
  expireTimeStr?: string
  useStatus?: Code
  invalidStatus?: Code
  amountStr?: string
  lastUsedTimeStr?: string
  lastUsedOrderNoSer?: string
}

/** What business parties don't give comes from the system. */
export async function getCertificate(number: string): Promise<Certificate> {
  const path = '/systemBackground/getRightsCertDetail'
  // The record goes through existing before anything is read from it, so the lines below can rely
  // on its fields.
  const certificate = existing(
    (await getRecord<{ rightsCertDto: Certificate }>(path, { number })).rightsCertDto,
  )
  // Any code but that of a business counts as the system, a missing one included: 99 and undefined
  // both end up as party.system. Without this, ownerTypes would have no label for them.
  const isBusiness = sameCode(certificate.provideEntityType, party.business)
  return { ...certificate, provideEntityType: isBusiness ? party.business : party.system }
}

export const voidStatus = { 0: '未作废', 1: '已作废' }

/**
 * Adds 主体 to each label of the shared table and keeps its codes, so a type added there shows up
 * here, too.
 */
const ofEntity = Object.fromEntries(
  Object.entries(entityTypeInfo).map(([type, label]) => [type, `${label}主体`]),
)

/**
 * The names must be keys of Certificate, and the order here is the order of the form. Statuses are
 * for reading, with options turning a code into its label; invalidStatus at the end is the one
 * that can be chosen, and it is required.
 */
export const certificateFields: FormField<Certificate>[] = [
  { type: 'status', name: 'numberStr', label: '权益凭证编号', copyable: true },
  { type: 'status', name: 'rightsPlanName', label: '权益计划名称' },
  { type: 'status', name: 'rightsPlanNoStr', label: '权益计划编号', copyable: true },
  { type: 'status', name: 'rightsPlanSnapshotNoStr', label: '权益计划快照编号', copyable: true },
  { type: 'heading', label: '主体' },
  { type: 'status', name: 'provideEntityType', label: '归属主体类型', options: ownerTypes },
  { type: 'status', name: 'provideEntityInviteCode', label: '归属主体邀请码', copyable: true },
  { type: 'status', name: 'ownerEntityType', label: '领取主体类型', options: ofEntity },
  { type: 'status', name: 'ownerEntityNo', label: '领取主体编号', copyable: true },
  { type: 'heading', label: '使用' },
  { type: 'status', name: 'createTimeStr', label: '创建时间' },
  { type: 'status', name: 'effectiveTimeStr', label: '生效时间' },
  { type: 'status', name: 'expireTimeStr', label: '失效时间' },
  { type: 'status', name: 'useStatus', label: '使用状态', options: useInfo },
  { type: 'status', name: 'amountStr', label: '使用金额' },
  { type: 'status', name: 'lastUsedTimeStr', label: '最后使用时间' },
  { type: 'status', name: 'lastUsedOrderNoSer', label: '最后使用订单编号', copyable: true },
  { type: 'choice', name: 'invalidStatus', label: '作废状态', options: voidStatus, required: true },
]
