import type { Entity } from '@/store/entities'

/** An electronic business card. */
export interface BusinessCard {
  number?: string
  usageType: string
  priority: string | number
  /** There is one only. */
  style: number
  name: string
  mobilePhone: string
  address: string
  avatarUrl: string
  weChatId: string
  email: string
  companyName: string
  rankTitle: string
  /** Whose card it is. */
  entityInfo?: Entity
  createTime?: string
  updateTime?: string
}

export const usageTypes = { 0: '通用', 1: '销售顾问' }

export const emptyCard = (): BusinessCard => ({
  usageType: '0',
  priority: 100,
  style: 1,
  name: '',
  mobilePhone: '',
  address: '',
  avatarUrl: '',
  weChatId: '',
  email: '',
  companyName: '',
  rankTitle: '',
})
