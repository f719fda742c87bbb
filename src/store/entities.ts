/** A party of the platform, as selections and pickers hold it. */
export interface Entity {
  entityNo: string
  entityName: string
  entityType?: string
  inviteCode?: string
  [field: string]: unknown
}

/** On whose behalf a console page works. */
export interface OperateEntity {
  operateEntityNo?: string
  operateEntityType?: string
  operatedEntityNo?: string
  operatedEntityType?: string
  [field: string]: unknown
}

/** The chosen seller with its defaults. */
export interface SellerUser extends Entity, OperateEntity {
  name: string
  defaultAppInfo?: Entity
  defaultShopInfo?: Entity
  ownerUserInfo?: {
    inviteCode?: string
    selfSetNickName?: string
    entityName?: string
    [field: string]: unknown
  }
}

export interface BusinessInfo extends OperateEntity {
  entityNo?: string
  entityType?: string
  name?: string
  inviteCode?: string
}

/** The user as customer of the current shop. */
export interface ShopCustomer {
  customerNo?: string
  accountBalanceNo?: string
  inviteCode?: string
  nickname?: string
  avatarUrl?: string
  [field: string]: unknown
}
