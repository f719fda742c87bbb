/*
 * Builds an entity that acts for itself, with one number and type on both sides; a null or
 * undefined number becomes the empty text.
 */
import type { OperateEntity } from '@/store/entities'

/** Somebody who acts for themselves. */
export function ownEntity(number: unknown, type: string): OperateEntity {
  const entityNo = String(number ?? '')
  return {
    operateEntityNo: entityNo,
    operateEntityType: type,
    operatedEntityNo: entityNo,
    operatedEntityType: type,
  }
}
