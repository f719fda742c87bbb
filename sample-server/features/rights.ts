/*
 * Manages reward plans with the records that hang on them. Certificates, goods and snapshots refer
 * to a plan by number, under `planNo`, `rightsPlanNo` and `dataNo`. Saving a plan also adds a
 * snapshot with a full copy of it. `told` and `shown` read the plan's name at the time of the
 * request, so a changed name shows at once in certificates and goods, while snapshots keep the old
 * one.
 */
import type { SampleFeature } from '..'
import { Refusal } from '../api'
import { Collection, sentFields, type Row } from '../collection'
import { allianceOrders } from '../data/business'
import { people } from '../data/people'
import { SYSTEM } from '../entities'
import { daysAgo, now } from '../time'
import { allianceGoods } from './alliance'

/**
 * Amounts, times and flags are strings throughout, like the fields of a form. `conditionList` is
 * the exception, so saving parses it separately.
 */
interface Plan extends Row {
  name: string
  type: string
  ownerEntityType: string
  ownerEntityInviteCode: string
  ownerEntityNoStr: string
  priority: string
  effectiveTimeStr: string
  expireTimeStr: string
  status: string
  baseStartPointStr: string
  ratioStr: string
  uplimitAmountStr: string
  certValidFlagAfterPlanStop: string
  certInvalidFlagAfterOrderInvalid: string
  certEffectiveTimeStr: string
  certValidPeriodStr: string
  conditionList: object[]
}

/**
 * `more` is spread last and so overrides any default. A negative number of days lies ahead: by
 * default a plan began 60 days ago and ends in 120 days.
 */
const plan = (number: string, name: string, type: string, more: Partial<Plan> = {}): Plan => ({
  number,
  name,
  type,
  ownerEntityType: '2',
  ownerEntityInviteCode: '',
  ownerEntityNoStr: SYSTEM,
  priority: '1',
  effectiveTimeStr: daysAgo(60, '00:00'),
  expireTimeStr: daysAgo(-120, '00:00'),
  status: '1',
  baseStartPointStr: '0',
  ratioStr: '10',
  uplimitAmountStr: '20',
  certValidFlagAfterPlanStop: '1',
  certInvalidFlagAfterOrderInvalid: '1',
  certEffectiveTimeStr: daysAgo(60, '00:00'),
  certValidPeriodStr: '30,0,0',
  conditionList: [],
  ...more,
})
/**
 * The order matters: the sample certificates and goods take turns with the first two plans, and
 * the third has neither.
 */
const plans = [
  plan('980001', '新人首单礼', '0', {
    conditionList: [
      { name: '第一次自购', entityType: 0, incomeEntityOfTeamRelation: 0, validSelfOrderAmount: 0 },
    ],
  }),
  plan('980002', '邀请好友奖励', '1', {
    priority: '2',
    conditionList: [
      { name: '好友下单', entityType: 0, incomeEntityOfTeamRelation: 1, commissionLowerLimit: 5 },
    ],
  }),
  plan('980003', '林小满的推广佣金', '2', {
    ownerEntityType: '1',
    ownerEntityInviteCode: 'B826601',
    ownerEntityNoStr: '500001',
    status: '0',
    priority: '3',
    ratioStr: '15',
    uplimitAmountStr: '50',
  }),
]

/**
 * `planNo` is the link to the plan. Whether a certificate is used and whether it is invalid are
 * independent flags, each `'0'` or `'1'` in the samples.
 */
interface Certificate extends Row {
  planNo: string
  ownerEntityNo: string
  useStatus: string
  invalidStatus: string
}
/**
 * With five people, numbers run from 981001 to 981005 and plans alternate, starting with 980001.
 * The first two certificates are used, and the fifth, at index 4, is invalid.
 */
const certificates = people.slice(0, 5).map(({ number }, index): Certificate => ({
  number: String(981001 + index),
  planNo: plans[index % 2]!.number,
  ownerEntityNo: number,
  useStatus: index < 2 ? '1' : '0',
  invalidStatus: index === 4 ? '1' : '0',
}))

interface Target extends Row {
  rightsPlanNo: string
  allianceType: string
  itemId: string
  createUserNoStr: string
}
/**
 * Takes the same turns as the certificates: 982001 and 982003 belong to plan 980001, 982002 to
 * 980002.
 */
const targets = allianceGoods.slice(0, 3).map(({ allianceType, itemId }, index): Target => ({
  number: String(982001 + index),
  rightsPlanNo: plans[index % 2]!.number,
  allianceType: String(allianceType),
  itemId,
  createUserNoStr: '400121',
}))

/**
 * `number` identifies the snapshot itself and `dataNo` the plan it was taken of, so several
 * snapshots can share one `dataNo`.
 */
interface Snapshot extends Row {
  dataNo: string
  hashCode: string
  createTime: string
  plan: Plan
}
/**
 * Starts at 7, multiplies by 31 and adds the code of each letter; `>>> 0` keeps the result an
 * unsigned 32-bit number. After the opening brace, code 123, the value is 7 * 31 + 123 = 340, or
 * `154` in hexadecimal. It depends on the order of the fields, since that determines the JSON
 * text.
 */
const hashOf = (plan: Plan) =>
  [...JSON.stringify(plan)].reduce((hash, letter) => (hash * 31 + letter.charCodeAt(0)) >>> 0, 7).toString(16)
/**
 * The copy has to be deep and made at once. Saving changes a plan in place, so a mere reference
 * would let older snapshots change along with it.
 */
const snapshotOf = (plan: Plan, createTime: string): Omit<Snapshot, 'number'> => ({
  dataNo: plan.number,
  hashCode: hashOf(plan),
  createTime,
  plan: structuredClone(plan),
})
/**
 * Each plan starts with one snapshot, the first taken 60 days ago and the following ones a day
 * later each.
 */
const snapshots = plans.map((plan, index): Snapshot => ({
  number: String(983001 + index),
  ...snapshotOf(plan, daysAgo(60 - index, '09:30')),
}))

/** What the platform rewards its users with: plans, their certificates, and the goods that they apply to. */
export default {
  serve(api, { entities, people }) {
    const allPlans = new Collection('权益计划', plans)
    const allCertificates = new Collection('权益凭证', certificates)
    const allTargets = new Collection('权益标的', targets)
    const allSnapshots = new Collection('数据快照', snapshots)

    /* ---- plans, of which each change leaves a snapshot ---- */

    api.get(
      '/systemBackground/getRightsPlanList',
      ['pageNo'],
      allPlans.list({ show: (plan) => ({ ...plan, numberStr: plan.number }) }),
    )
    api.get('/systemBackground/getRightsPlanDetail', ['number'], ({ text }) => ({
      mdata: { rightsPlanDto: allPlans.get(text('number')) },
    }))
    api.post(
      '/systemBackground/insertOrUpdateRightsPlan',
      ['executionType', 'rightsPlanType', 'baseStartPointStr', 'participateConditionStr'],
      (call) => {
        const { text, json } = call
        const isSystem = text('ownerEntityType') === '2'
        // Only owners of type `'1'` can be named by invite code. A plan of the system needs none,
        // and for others an unknown code is refused before anything is saved.
        const owner = entities.all.find(
          ({ type, inviteCode }) => type === '1' && inviteCode === text('ownerEntityInviteCode'),
        )
        if (!isSystem && !owner) throw new Refusal('归属主体邀请码不存在')
        // The sent fields come first so that the derived ones win: the owner's number is taken
        // from the lookup, not from the request. `owner` exists whenever it is read, because of
        // the refusal above.
        const changed = {
          ...sentFields(call),
          type: text('rightsPlanType'),
          ownerEntityType: text('ownerEntityType'),
          ownerEntityNoStr: isSystem ? SYSTEM : owner!.number,
          conditionList: json<object[]>('participateConditionStr') ?? [],
        }
        // With a number, the stored plan itself is changed and fields that were not sent keep
        // their values; without one, a plan is added.
        const saved = text('number')
          ? Object.assign(allPlans.get(text('number')), changed)
          : allPlans.add(changed)
        // Has to follow the saving, so that the snapshot holds the new values and, for an added
        // plan, has a number to refer to.
        allSnapshots.add(snapshotOf(saved, now()))
      },
    )

    // The list leaves out the copied plan, which only the detail below returns.
    api.get(
      '/systemBackground/getDataSnapshotList',
      ['pageNo'],
      allSnapshots.list({ same: ['dataNo'], show: ({ plan: _, ...snapshot }) => snapshot }),
    )
    api.get('/systemBackground/getDataSnapshotDetail', ['number'], ({ text }) => {
      // The snapshot's own time is put into the copied plan, since the answer has the shape of a
      // plan detail.
      const { plan, createTime } = allSnapshots.get(text('number'))
      return { mdata: { rightsPlanDto: { ...plan, createTime } } }
    })

    /* ---- certificates ---- */

    const told = ({ number, planNo, ownerEntityNo, useStatus, invalidStatus }: Certificate) => {
      const plan = allPlans.get(planNo)
      // Spreading `false` adds nothing, so amount, time and order are missing altogether from a
      // certificate that is not used.
      const isUsed = useStatus === '1'
      return {
        numberStr: number,
        ownerEntityType: 0,
        ownerEntityNo,
        useStatus,
        invalidStatus,
        rightsPlanName: plan.name,
        rightsPlanNoStr: planNo,
        rightsPlanSnapshotNoStr: allSnapshots.rows.filter(({ dataNo }) => dataNo === planNo).at(-1)?.number,
        provideEntityType: plan.ownerEntityType,
        provideEntityNo: plan.ownerEntityNoStr,
        provideEntityInviteCode: plan.ownerEntityInviteCode,
        createTimeStr: daysAgo(20, '08:12'),
        effectiveTimeStr: daysAgo(20, '08:12'),
        expireTimeStr: daysAgo(-10, '08:12'),
        ...(isUsed && {
          amountStr: '8.60',
          lastUsedTimeStr: daysAgo(6, '20:41'),
          lastUsedOrderNoSer: allianceOrders[0]!.number,
        }),
      }
    }
    api.get(
      '/systemBackground/getRightsCertList',
      ['pageNo'],
      allCertificates.list({
        search: { 0: 'planNo', 1: 'ownerEntityNo' },
        // Compares with the owner type of the plan behind the certificate, the value that `told`
        // returns as `provideEntityType`.
        where: ({ planNo }, { text }) =>
          !text('ownerEntityType') || allPlans.get(planNo).ownerEntityType === text('ownerEntityType'),
        show: told,
      }),
    )
    api.get('/systemBackground/getRightsCertDetail', ['number'], ({ text }) => ({
      mdata: { rightsCertDto: told(allCertificates.get(text('number'))) },
    }))
    api.post(
      '/systemBackground/updateRightsCertInvalidStatus',
      ['number', 'invalidStatus'],
      allCertificates.change((_, { text }) => ({ invalidStatus: text('invalidStatus') })),
    )

    /* ---- goods ---- */

    const shown = ({ number, rightsPlanNo, ...target }: Target) => ({
      ...target,
      numberStr: number,
      rightsPlanNoStr: rightsPlanNo,
      rightsPlanName: allPlans.find(rightsPlanNo)?.name,
    })
    // `shown` looks the plan up with `find`, so goods whose plan is not found are still listed,
    // just without a plan name.
    api.get(
      '/systemBackground/getRightsTargetList',
      ['pageNo'],
      allTargets.list({ search: { 0: 'rightsPlanNo', 1: 'createUserNoStr', 2: 'number' }, show: shown }),
    )
    api.get('/systemBackground/getRightsTargetDetail', ['number'], ({ text }) => ({
      mdata: { rightsTargetDto: shown(allTargets.get(text('number'))) },
    }))
    api.post(
      '/systemBackground/insertOrUpdateRightsTarget',
      ['executionType', 'allianceType', 'itemId', 'rightsPlanNo'],
      (call) => {
        // The result is dropped on purpose: the call is there to fail on an unknown plan before
        // the goods are saved.
        allPlans.get(call.text('rightsPlanNo'))
        // `save` returns a handler, which is run at once with the current call. The creator comes
        // after the sent fields, so it is the logged-in user even if the request names somebody
        // else.
        allTargets.save((call) => ({
          ...sentFields(call),
          createUserNoStr: people.loggedIn(call).number,
        }))(call)
      },
    )
    api.post('/systemBackground/deleteRightsTarget', ['number'], allTargets.delete())
  },
  examples: {
    'packageManager1/rights/add-rights-plan': { number: '980001' },
    'packageManager1/rights/rights-units-detail': { number: '981001' },
    'packageManager1/rights/goods-url': { number: '980001' },
    'packageManager1/rights/goods-params': { number: '982001' },
  },
} satisfies SampleFeature
