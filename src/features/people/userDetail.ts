import { isOn, labelOf, sameCode, type Code, type Flag } from '@/common/codes'
import { levelInfo, party } from '@/common/tables'
import { bracketed } from '@/common/tools/entityText'
import { $nRouter, type Routes } from '@/common/tools/router'
import { isEmpty, type Params } from '@/common/tools/utils'
import type { Operator } from '@/store/acting'
import { useUserInfoStore } from '@/store/modules/userInfo'
import type { HubRow } from './HubRows.vue'
import { openActions, openRegistration, type User } from './user'

type Amount = string | number

/** A user with all that managers see of them. */
export interface UserDetail extends User {
  selfSetNickname?: string
  /** The level that they have reached. */
  distributionRole?: Code
  totalIncome?: Amount
  balance?: Amount
  todayPredictReceipt?: Amount
  yesterdayPredictReceipt?: Amount
  lastMonthPredictReceipt?: Amount
  currentMonthPredictReceipt?: Amount
  businessEntityNo?: string
  registerBrandTypeComment?: string
  registerContainerTypeComment?: string
  lastActiveBrandTypeComment?: string
  lastActiveContainerTypeComment?: string
  /** How many senior captains they may name. */
  preSetAmount?: Amount
  teamPersonTotal?: Amount
  seeTeamFlag?: Flag
  sellerEntityInviteCode?: string
}

/** What is left to do for the next level. */
export interface LevelTask {
  title: string
  nowAmount: Amount
  needAmount: Amount
  unit: string
}

export const TOP_LEVEL = 2

/** Levels are for managers, and for users who have reached the top themselves. */
export const seesLevels = ({ isRole }: Operator): boolean =>
  !isRole(party.user) || sameCode(useUserInfoStore().userInfo.validDistRole, TOP_LEVEL)

/** The higher one of the level reached and that given in advance. */
export const shownLevel = ({ preSetRole, distributionRole }: UserDetail): number =>
  Math.max(Number(preSetRole || 0), Number(distributionRole || 0))

const device = (...parts: (string | undefined)[]) => parts.filter(Boolean).join('-')

/** All that a user's page tells of them, and the pages that it leads to. */
export function rowsOf(user: UserDetail, caller: Operator): (HubRow | false)[][] {
  const { isRole } = caller
  const { userNo, inviteCode = '', registerOperationRecordNo, sellerEntityInviteCode } = user
  const isSystem = isRole(party.system)
  const showsLevels = seesLevels(caller)
  const opens = (route: `/${keyof Routes}`, query: Params) => () => $nRouter.push(route, query)
  const mayPreset = isRole(party.business) && shownLevel(user) < TOP_LEVEL
  return [
    [
      isSystem && {
        label: '业务方',
        value: bracketed(user.bizInviteCode, user.businessEntityName) || '-',
        open: user.businessEntityNo
          ? opens('/packageManager9/business-view/business-detail', { businessNumber: user.businessEntityNo })
          : undefined,
      },
      {
        label: '注册时间',
        value: user.registerTime ?? '',
        note: device(user.registerBrandTypeComment, user.registerContainerTypeComment),
        open: registerOperationRecordNo ? () => openRegistration(registerOperationRecordNo) : undefined,
      },
      { label: '加入时间', value: user.joinTime || '-' },
      {
        label: '最近活跃',
        value: user.lastActiveTime ?? '',
        note: device(user.lastActiveBrandTypeComment, user.lastActiveContainerTypeComment),
      },
      isSystem && { label: '操作日志', open: () => openActions(inviteCode) },
    ],
    [
      {
        label: '他的订单',
        open: opens('/packageCustomer9/order/order-view', { searchNoType: 1, inviteCode, billType: 3 }),
      },
      isSystem && {
        label: '资金账户',
        open: opens('/packageManager1/fund/cash-account', { entityType: party.user, inviteCode }),
      },
      isSystem && {
        label: '他的账单',
        open: opens('/packageManager1/business-party/order/user-bill', {
          inviteCode,
          entityType: party.user,
          billType: 3,
        }),
      },
      isSystem && {
        label: '资金订单',
        open: opens('/packageManager1/fund/fund-order-management', { inviteCode }),
      },
    ],
    [
      showsLevels && { label: '真实级别', value: labelOf(levelInfo, user.distributionRole) },
      showsLevels && {
        label: '预设级别',
        value: isEmpty(user.preSetRole) ? '--' : labelOf(levelInfo, user.preSetRole),
        open: mayPreset
          ? opens('/packageManager9/preset-level/preset-level', { type: party.business, userNo })
          : undefined,
      },
      showsLevels && { label: '预设高级队长额度', value: `${user.preSetAmount ?? 0}人` },
      {
        label: '拥有的团队',
        value: `${user.teamPersonTotal ?? 0}人`,
        open: isOn(user.seeTeamFlag) ? opens('/packageManager9/team/index', { userNo }) : undefined,
      },
      !isRole(party.user) && {
        label: '归属的团队',
        open: opens('/packageManager9/team/relation', { userNo }),
      },
    ],
    isSystem
      ? [
          {
            label: '登录记录',
            open: opens('/packageCustomer1/mine-info/device-management', { inviteCode }),
          },
          { label: '代理登录', open: opens('/packageCustomer1/mine-info/switch-user', { inviteCode }) },
          { label: '关联用户', open: opens('/packageCustomer1/mine-info/change-user', { userNo }) },
          { label: '商家邀请码', value: sellerEntityInviteCode || '-', copyable: !!sellerEntityInviteCode },
          { label: '用户画像', open: opens('/packageManager1/personas/index', { userNo }) },
        ]
      : [],
  ]
}
