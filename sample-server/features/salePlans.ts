/*
 * Serves the sale plans to operators: a list, a detail, saving, a status change and a switch that
 * deletes or restores. What a plan applies to stands in its `relations`, from which the helpers
 * pick numbers by `relatedType`; the list turns them into names, while the detail hands out the
 * numbers grouped by kind. Deleting only flips `deleteFlag`, by which the list filters, so a
 * deleted plan can come back.
 */
import type { SampleFeature } from '..'
import { operator, owner, Refusal } from '../api'
import { sentFields } from '../collection'
import type { SalePlan } from '../data/plans'

/** Plans for commissions, and for what cards get and save by purchases. */
export default {
  serve(api, { plans, goods, categories }) {
    const { runningStatus } = plans
    const ofType = ({ relations }: SalePlan, type: string) =>
      relations.flatMap(({ relatedType, relatedNo }) => (relatedType === type ? relatedNo : []))
    // The first good that has a SKU among the type '3' numbers stands for the whole plan, even if
    // its SKUs belong to several goods. Without such relations this is undefined.
    const productOf = (plan: SalePlan) =>
      goods.rows.find(({ skus }) => skus.some(({ number }) => ofType(plan, '3').includes(number)))
    const listed = (plan: SalePlan) => ({
      ...plan,
      runningStatus: runningStatus(plan),
      productTitle: productOf(plan)?.title,
      productSpecList: productOf(plan)?.skus.map(({ values }) => ({ ...values })),
      rightsTargetNames: [
        ...ofType(plan, '2').map(() => '全部商品'),
        ...ofType(plan, '0').flatMap((number) => categories.find(number)?.name ?? []),
        ...ofType(plan, '1').flatMap((number) => goods.find(number)?.title ?? []),
      ],
    })
    const detailed = (plan: SalePlan) => ({
      ...plan,
      runningStatus: runningStatus(plan),
      relatedProductNo: productOf(plan)?.number,
      relations: {
        allProduct: ofType(plan, '2'),
        sellerProduct: ofType(plan, '1'),
        sellerProductCategory: ofType(plan, '0'),
      },
      relationExtraInfoMap: {
        sku: Object.fromEntries(
          plan.relations.flatMap(({ relatedNo, extraInfo }) =>
            extraInfo ? [[relatedNo, JSON.parse(extraInfo) as object]] : [],
          ),
        ),
      },
    })

    plans.serve(api, {
      list: '/commissionPlan/list',
      detail: '/commissionPlan/detail',
      needs: operator,
      same: ['type', 'bizType', 'status'],
      search: { 0: 'number', 1: 'ownerNo' },
      // Without a `deleteFlag` in the call only plans with '0' are listed. The running status is
      // turned into text because the call sends text.
      where: (plan, { text }) =>
        plan.deleteFlag === (text('deleteFlag') || '0') &&
        (!text('effectiveStatus') || text('effectiveStatus') === String(runningStatus(plan))),
      show: listed,
      showDetail: detailed,
    })
    api.post('/commissionPlan/edit', ['priority', 'relations', ...operator, ...owner], (call) => {
      const sent = sentFields(call) as SalePlan & { extraConfig?: string }
      // A ratio of '0.15' passes and '15' is refused. Text that is not a number becomes NaN, which
      // fails both comparisons and is refused too; a plan without ratios passes.
      const ratios = Object.values(sent.serviceFeeRatioConfig ?? {}).map(Number)
      if (!ratios.every((ratio) => ratio >= 0 && ratio <= 1)) throw new Refusal('佣金比例应在0到1之间')
      // Parsed before `save` runs, so malformed JSON throws while nothing is stored yet.
      const extraConfig = sent.extraConfig && (JSON.parse(sent.extraConfig) as object)
      return plans.save(() => ({ ...sent, extraConfig }), 'number', { type: '3', deleteFlag: '0' })(call)
    })
    api.post(
      '/commissionPlan/editStatus',
      ['number', 'status', ...operator],
      plans.change((plan, { text }) => {
        // Refuses a repeated change, as from a page that still shows the old status.
        if (plan.status === text('status')) throw new Refusal('计划状态已变化，请刷新后查看')
        return { status: text('status') }
      }),
    )
    api.get(
      '/commissionPlan/deleteOrRecover',
      ['number', ...operator],
      plans.change(({ deleteFlag }) => ({ deleteFlag: deleteFlag === '1' ? '0' : '1' })),
    )
  },
  examples: {
    'packageManager1/sale/commission-plan/detail': { number: '790002' },
    'packageManager1/member-card/index': { entityType: '3', entityNo: '800001' },
    'packageManager1/member-card/shopping-rewards/index': { type: '4', bizType: '2' },
    'packageManager1/member-card/shopping-rewards/edit': { type: '5', bizType: '2', number: '790200' },
  },
} satisfies SampleFeature
