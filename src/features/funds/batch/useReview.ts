import { settle } from '@/actions/settle'
import { existing, type Answer } from '@/common/api/base'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { isEmpty } from '@/common/tools/utils'
import { useEditor, type Checks } from '@/composables/useEditor'
import { usePage } from '@/platform/usePage'
import {
  begin,
  countText,
  isPartial,
  reasonChecks,
  refused,
  type Counts,
  type ReasonLabels,
  type Reasons,
  type Reviewed,
} from './batch'

export interface ReviewOptions<Row> {
  /** Why the batch is refused goes along with the question for its rows. */
  load: (reason: string) => Promise<Row[]>
  save: (rows: Row[]) => Promise<Answer<{ mdata: Counts }>>
  check?: (rows: Row[]) => Checks
  reasonLabels?: ReasonLabels
  /** The list from which the page was opened, by name. */
  place: string
}

/**
 * The second page of a batch, which lists its orders, and the page of a single one (`aim=detail`): each can be changed,
 * and all are saved at once. `<ReviewPage>` draws it.
 */
export function useReview<Row extends Reviewed>(options: ReviewOptions<Row>) {
  const { load, save, check, place, reasonLabels = { [refused]: '审核驳回原因' } } = options
  const { page, query, leave } = usePage()
  const isDetail = query.aim === 'detail'
  const reasons: Reasons = { remark: '', reason: '', ...(page.kept.reasons as Partial<Reasons> | undefined) }

  const goToList = () => {
    page.hasUnsaved = undefined
    return $nRouter.back(isDetail ? 1 : 2)
  }

  let counts: Counts = {}
  async function tellCounts() {
    const isCounted = Object.values(counts).some((count) => !isEmpty(count))
    if (isCounted && (!isDetail || isPartial(counts)))
      await $toast.ask(countText(counts), '处理结果', { showCancel: false, confirmText: '返回列表' })
    else $toast('操作成功')
  }

  const editor = useEditor<{ rows: Row[] }>({
    empty: () => ({ rows: [] }),
    load: async () => ({
      rows: existing(await load(reasons.reason)).map((row) => begin(row, reasons, reasonLabels)),
    }),
    check: ({ rows }) => [...reasonChecks(rows, reasonLabels), ...(check?.(rows) ?? [])],
    ask: '是否保存本次编辑？',
    save: async ({ rows }) => {
      counts = (await settle(save(rows), place, () => leave(goToList))).mdata ?? {}
    },
    ...{ saved: '', delay: 0, secret: true },
    leave: async () => {
      await tellCounts()
      await leave(goToList)
    },
  })

  return { editor, isDetail, reasons, reasonLabels }
}

export type Review<Row extends Reviewed> = ReturnType<typeof useReview<Row>>
