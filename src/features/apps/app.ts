import { getExisting, postJson } from '@/common/api/base'
import { sameCode, type Code } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import type { OperateEntity } from '@/store/entities'

/** A tenant's app, as consoles keep it. */
export interface App {
  number: string
  name: string
  logoImgUrl: string
  /** The logo in the material library. */
  logoMaterialFileNo: string
  /** Who runs it: the privacy policy names them. */
  organizationName: string
  email: string
  userProtocolSupplement: string
  /** In days, from the approval of a refund until it is paid. */
  afterSalesOrderRefundedAfterAuditSuccess?: Code
}

export const readApp = (number: string, acting: OperateEntity) =>
  getExisting<App>('/app/detail', { ...acting, number })

/** Sellers keep their own apps, others say whose an app is. */
export const isSellers = ({ operateEntityType }: OperateEntity): boolean =>
  sameCode(operateEntityType, party.seller)

function parties(acting: OperateEntity, owner?: NamedEntity) {
  const { operateEntityType, operateEntityNo } = acting
  const [type, number] = isSellers(acting)
    ? [operateEntityType, operateEntityNo]
    : [owner?.entityType, owner?.entityNo]
  return {
    ...acting,
    ...(isSellers(acting) && { operatedEntityType: type, operatedEntityNo: number }),
    ownerEntityType: type,
    ownerEntityNo: number,
  }
}

/** Adds an app, or saves all of one. */
export const saveApp = (acting: OperateEntity, number: string, app: Partial<App>, owner?: NamedEntity) =>
  postJson('/app/edit', {
    executionType: number ? '2' : '1',
    number,
    name: app.name,
    logoMaterialFileNo: app.logoMaterialFileNo,
    organizationName: app.organizationName,
    email: app.email,
    userProtocolSupplement: app.userProtocolSupplement,
    afterSalesOrderRefundedAfterAuditSuccess: app.afterSalesOrderRefundedAfterAuditSuccess,
    ...parties(acting, owner),
  })
