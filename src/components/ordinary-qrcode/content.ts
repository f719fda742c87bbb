import type { Checks } from '@/composables/checks'

/** What an ordinary QR code holds, as the server keeps it. */
export interface QrContent {
  /** 0 text, 1 phone, 2 business card, 3 web address, 4 short message, 5 mail. */
  type: string
  text: string
  phone: string
  name: string
  organization: string
  title: string
  email: string
}

export const emptyContent = (type = '0'): QrContent => ({
  type,
  text: '',
  phone: '',
  name: '',
  organization: '',
  title: '',
  email: '',
})

const line = (name: string, value: string): string => (value ? `${name}:${value}` : '')

const vCard = ({ name, phone, organization, title, email }: QrContent): string =>
  [
    'BEGIN:VCARD',
    'VERSION:3.0',
    `N:${name}`,
    `TEL;iPhone;VOICE:${phone}`,
    line('ORG', organization),
    line('TITLE', title),
    line('EMAIL', email),
    'END:VCARD',
  ].join('\n')

/** The text that stands in the code; empty while something needed is missing. */
export function codeText(content: QrContent): string {
  const { type, text, phone, name, email } = content
  const texts: Record<string, string> = {
    0: text,
    1: line('tel', phone),
    2: name && phone && vCard(content),
    3: text,
    4: phone && text && `smsto:${phone}:${text}`,
    5: line('mailto', email),
  }
  return texts[type] ?? ''
}

/** For the editor of the code that holds it. */
export function contentChecks({ type, text, phone, name, email }: QrContent): Checks {
  return [
    [['0', '3', '4'].includes(type) && !text, '请输入内容'],
    [['1', '2', '4'].includes(type) && !phone, '请输入电话号码'],
    [type === '2' && !name, '请输入姓名'],
    [type === '5' && !email, '请输入邮箱'],
  ]
}
