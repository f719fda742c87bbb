import type { Code, Flag } from '@/common/codes'
import { $nRouter } from '@/common/tools/router'
import type { FilterField } from '@/components/znb-filter/fields'

/** A user, as lists of users tell it. Which fields there are depends on the list. */
export interface User {
  userNo: string
  avatarUrl?: string
  nickName?: string
  mobilePhone?: string
  /** The level that was given in advance; some lists only say that there is one. */
  preSetRole?: Code
  preSetFlag?: Flag
  inviteCode?: string
  /** Who invited them. */
  inviteUserNo?: string
  inviteUser?: string
  beInvitedCode?: string
  bizInviteCode?: string
  businessEntityName?: string
  registerTime?: string
  registerOperationRecordNo?: string
  joinTime?: string
  /** Counts as a member. */
  validFlag?: Flag
  beValidCaptainTime?: string
  lastActiveTime?: string
}

/** All that managers see of a user. */
export const openUser = (userNo: string): Promise<void> =>
  $nRouter.push('/packageManager1/user-list/detail', { userNo })

const openLog = (searchNumberType: string, searchNumber: string, selectLevel: string): Promise<void> =>
  $nRouter.push('/packageManager1/operation-log/index', {
    filterInfo: { searchNumberType, searchNumber },
    isCheckedMoreLevel: true,
    selectLevel,
  })

/** What happened when somebody registered. */
export const openRegistration = (recordNo: string): Promise<void> => openLog('1', recordNo, '1')
/** Opens what somebody has done since they registered. */
export const openActions = (inviteCode: string): Promise<void> => openLog('3', inviteCode, '2')

/* ---- the filter of lists of users ---- */

/** What lists of users are filtered by, in rows of `userFields`: `[userFields.search, userFields.joined]` */
export const noUserFilter = () => ({
  inviteCode: '',
  nickName: '',
  mobilePhone: '',
  registerStartTime: '',
  registerEndTime: '',
  joinStartTime: '',
  joinEndTime: '',
  beValidCaptainStartTime: '',
  beValidCaptainEndTime: '',
})

type Field = FilterField<ReturnType<typeof noUserFilter>>
const range = (name: 'register' | 'join' | 'beValidCaptain', label: string): Field => ({
  type: 'range',
  name: `${name}StartTime`,
  endName: `${name}EndTime`,
  label,
  format: 'YYYY-MM-DD HH:mm:ss',
})

/** Each list takes those that its server knows. */
export const userFields = {
  search: {
    type: 'search',
    name: 'inviteCode',
    kinds: { inviteCode: '邀请码', nickName: '昵称', mobilePhone: '手机号' },
  },
  registered: range('register', '注册时间'),
  joined: range('join', '加入时间'),
  becameValid: range('beValidCaptain', '成为有效队长时间'),
} satisfies Record<string, Field>
