import { getExistingRows, getRows, postJson } from '@/common/api/base'

/** Whom the platform tells when the alarm of a booking goes off by itself. */
export interface Contact {
  name: string
  realPhone: string
  /** As the server shows it; a new contact has none yet. */
  phone?: string
  /** Counted from 1. It changes with each save, which puts one of them first. */
  order: number
}

export type Person = Pick<Contact, 'name' | 'realPhone'>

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
/** Contacts have no number, and two may have the same name. */
export const contactsBeside = (contacts: Contact[], ...known: (Person | undefined)[]): Contact[] =>
  contacts.filter(
    ({ name, realPhone }) => !known.some((one) => one?.name === name && one.realPhone === realPhone),
  )
export const removeContact = async (...known: Person[]) =>
  saveContacts(contactsBeside(await getExistingContacts(), ...known))

export const isContactPhone = (text: string): boolean => /^((\+|00)86)?1[3-9]\d{9}$/.test(text)
