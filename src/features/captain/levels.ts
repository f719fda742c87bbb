/* The captains of the distribution scheme: what each level may do, and what the next one offers. */

export interface Privilege {
  title: string
  tips: string
  icon: 'coupon' | 'invite' | 'share' | 'tools' | 'team' | 'more'
}

const coupons: Privilege = { title: '海量优惠券', tips: '各平台大额隐藏优惠券免费领', icon: 'coupon' }
const tools: Privilege = { title: '选品工具', tips: '强大选品工具免费用高效挑选热卖好物', icon: 'tools' }
const more: Privilege = { title: '更多特权', tips: '敬请期待', icon: 'more' }

const gold: Privilege[] = [
  coupons,
  { title: '分享返佣再升级', tips: '返佣比例大幅提升60%', icon: 'share' },
  { title: '邀请奖励升级', tips: '邀请奖励大幅提升300%～700%', icon: 'invite' },
  { title: '团队津贴再升级', tips: '享受队长和高级队长培养津贴，超额收益上不封顶', icon: 'team' },
  tools,
  more,
]

const senior: Privilege[] = [
  coupons,
  { title: '分享返利升级', tips: '返利比例额外新增45%', icon: 'share' },
  { title: '邀请收益升级', tips: '邀请收益大幅提升233%～500%', icon: 'invite' },
  { title: '团队奖励', tips: '享受队长培养奖励，多劳多得，轻松倍增', icon: 'team' },
  tools,
  more,
]

const captain: Privilege[] = [
  coupons,
  { title: '自购/分享返利', tips: '下单或者分享下单可返利', icon: 'share' },
  { title: '邀请有收益', tips: '直接或间接邀请队长均可享受额外收益', icon: 'invite' },
  tools,
]

export interface Level {
  current: string
  next: string
  privileges: { current: Privilege[]; next: Privilege[] }
  /** Who counts as a captain of the current level. */
  note: string
}

/** By the `distributionRole` of a user: 1 is a senior captain. */
export function levelOf(distributionRole: unknown): Level {
  if (parseInt(String(distributionRole), 10) === 1) {
    return {
      current: '高级队长',
      next: '金牌队长',
      privileges: { current: senior, next: gold },
      note: '近30天结算预估收益为800元',
    }
  }
  return {
    current: '队长',
    next: '高级队长',
    privileges: { current: captain, next: senior },
    note: '因为自购或分享或cpa推广等任何行为，产生一笔归属自己的订单，且通过该订单的收益不低于1分，即为有效队长，有效队长必须为真实且不重复的用户。',
  }
}
