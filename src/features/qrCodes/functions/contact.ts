import dayjs from 'dayjs'
import type { FormFields } from '@/components/znb-fields/fields'
import { line, lines, picture } from '@/features/replies/destinations'
import type { Contact } from '../code'

export const newContact = (): Contact => ({ qrCodeUrl: '', name: '', type: '', maxScanUserCount: '' })

const format = 'YYYY-MM-DD HH:mm:ss'

/** Of a group, or else of somebody's WeChat ID. */
export function contactFields(isGroup: boolean): FormFields<Contact> {
  const [what, name] = isGroup ? ['微信群', '群名'] : ['微信号', '昵称']
  return [
    { type: 'status', name: 'number', label: '编号', copyable: true },
    lines('qrCodeUrl', `${what}二维码`, {
      placeholder: '请使用右上角的二维码扫描功能获取二维码内容',
      scan: true,
      required: true,
      missing: `请输入${what}二维码链接`,
    }),
    line('name', name, { required: true }),
    {
      type: 'choice',
      name: 'type',
      label: `${what}类型`,
      required: true,
      options: { 0: what, 1: `企业${what}` },
    },
    {
      type: 'number',
      name: 'maxScanUserCount',
      label: '扫码人数上限',
      placeholder: '请输入数字',
      required: true,
    },
    isGroup && {
      type: 'date',
      name: 'expireTime',
      label: '过期时间',
      required: true,
      format,
      min: dayjs().format(format),
    },
    picture('avatarUrl', '头像(选填)'),
    !isGroup && {
      type: 'choice',
      name: 'gender',
      label: '性别(选填)',
      options: { 0: '未知', 1: '男', 2: '女' },
    },
    { type: 'slot', name: 'contactMap', label: '联系方式(选填)' },
    lines('pageTitle', '页面标题(选填)', { maxlength: 50 }),
    lines('pageTextContent', '页面文案(选填)', { maxlength: 50 }),
  ]
}
