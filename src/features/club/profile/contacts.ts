import { getExistingRows, getRows, postJson } from '@/common/api/base'

/** Whom the platform tells when the alarm of a booking goes off by itself. */
export interface Contact {
  name: string
  realPhone: string
  /** As the server shows it; a new contact has none yet. */
  phone?: string
  /** Tells contacts apart: two may have the same name. Counted from 1. */
  order: number
}

export const MOST_CONTACTS = 3
export const TOO_MANY_CONTACTS = '最多添加三位紧急联系人'

const SOURCE = '/customerInfo/getEmergencyContact'
const inOrder = (contacts: Contact[]): Contact[] =>
  contacts.map((contact, index) => ({ ...contact, order: index + 1 }))

export const getContacts = async (): Promise<Contact[]> => inOrder(await getRows<Contact>(SOURCE))

/** To be changed and saved: the server takes the list whole. */
export const getExistingContacts = async (): Promise<Contact[]> =>
  inOrder(await getExistingRows<Contact>(SOURCE))

export const saveContacts = (emergencyContactList: Contact[]) =>
  postJson('/customerInfo/saveEmergencyContact', { emergencyContactList })

export const ASK_REMOVAL = '确认删除此联系人？'
export const removeContact = (contacts: Contact[], order: number) =>
  saveContacts(contacts.filter((contact) => contact.order !== order))

export const isContactPhone = (text: string): boolean => /^((\+|00)86)?1[3-9]\d{9}$/.test(text)
