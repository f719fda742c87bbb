import type { Code } from '@/common/codes'

/** A QR code that leads to an official account and tells it where it was scanned. */
export interface ParameterCode {
  number: string
  sceneStrParam?: string
  agingType?: Code
  expireTime?: string
  usageType?: Code
  remark?: string
  qrCodeContent?: string
  createTime?: string
}

export const agingInfo = { 0: '临时', 1: '永久' }
export const usageInfo = { 0: '无', 1: '中转(微信打开链接)' }
export const PERMANENT = '1'
