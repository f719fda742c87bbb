import { existing, type Answer } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { fieldsIn, isEmpty } from '@/common/tools/utils'
import type { Checks } from '@/composables/checks'
import { useForm } from '@/composables/useForm'
import { usePage } from '@/platform/usePage'
import {
  begin,
  countText,
  inParts,
  isPartial,
  reasonChecks,
  refused,
  type Counts,
  type ReasonLabels,
  type Reasons,
  type Reviewed,
} from './batch'

export interface ReviewOptions<Row> {
  /** The field that has the number of an order. */
  key: keyof Row
  /** Why the batch is refused goes along with the question for its rows, which `asked` describes. */
  load: (reason: string, asked: Readonly<Record<string, string | undefined>>) => Promise<Row[]>
  save: (rows: Row[]) => Promise<Answer<{ mdata: Counts }>>
  /** What decides on an order beside its state: amounts, and who is paid. */
  about: (keyof Row)[]
  check?: (rows: Row[]) => Checks
  reasonLabels?: ReasonLabels
}

const isUndecided = ({ status, originalStatus }: Reviewed) => sameCode(status, originalStatus)

/**
 * The second page of a batch, which lists its orders, and the page of a single one (`aim=detail`): each can be changed,
 * and all are saved at once. `<ReviewPage>` draws it.
 */
export function useReview<Row extends Reviewed>(options: ReviewOptions<Row>) {
  const { key, load, save, about, check, reasonLabels = { [refused]: '审核驳回原因' } } = options
  const { page, query, leave } = usePage()
  const isDetail = query.aim === 'detail'
  const { changedStatus } = page.kept
  const reasons: Reasons = { remark: '', reason: '', ...page.kept.reasons }
  /** Which orders it is about: once some are shown, those, so that nobody decides what comes in meanwhile. */
  let numbers = [query.numbers || query.numberListStr || '']

  /** Tells it on whatever page the user is by then. */
  async function tellCounts(counts: Counts) {
    const isCounted = Object.values(counts).some((count) => !isEmpty(count))
    if (isCounted && (!isDetail || isPartial(counts)))
      await $toast.ask(countText(counts), '处理结果', { showCancel: false, confirmText: '返回列表' })
    else $toast('操作成功')
  }

  const editor = useForm<{ orders: Row[] }, Answer<{ mdata: Counts }>>({
    secret: true,
    empty: () => ({ orders: [] }),
    load: async () => {
      const ask = (numberListStr: string) => load(reasons.reason, { ...query, changedStatus, numberListStr })
      const rows = (await Promise.all(numbers.map(ask))).flat()
      const found = existing(rows.length || !numbers[0] ? rows : undefined, '状态已改变，请返回列表查看')
      if (rows.length) numbers = inParts(rows.map((row) => row[key]))
      return { orders: found.map((row) => begin(row, reasons, reasonLabels)) }
    },
    // Others may decide an order meanwhile: it goes, and what the user says of the rest stays.
    rowsBy: { orders: String(key) },
    check: ({ orders }) => [
      [!isDetail && !changedStatus && orders.every(isUndecided), '请选择处理方式'],
      ...reasonChecks(orders, reasonLabels),
      ...(check?.(orders) ?? []),
    ],
    about: ({ orders }) => orders.map((row) => fieldsIn(row, [key, 'originalStatus', ...about] as string[])),
    ask: '是否保存本次编辑？',
    send: ({ orders }) => save(orders),
    sent: async ({ mdata }) => {
      await tellCounts(mdata ?? {})
      await leave(() => $nRouter.back(isDetail ? 1 : 2))
    },
  })

  return { editor, key, isDetail, reasons, reasonLabels }
}

export type Review<Row extends Reviewed> = ReturnType<typeof useReview<Row>>
