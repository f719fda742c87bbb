/*
 * Reads the labels on offer, matches a member's saved numbers with them for the draft, and gives
 * the numbers back for saving.
 */
import { ref } from 'vue'
import { getExistingRows } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import type { Label } from '../label'
import type { Registration } from './useStepForm'

/** What members are like: all labels that there are, and those that they have chosen. */
export function useLabels() {
  const labels = ref<Label[]>([])

  async function read({ customerInfo }: Registration): Promise<{ chosen: Label[] }> {
    // Has to come first, since `find` searches these labels.
    labels.value = await getExistingRows<Label>('/bindDataConfig/getLabelList')
    const saved = customerInfo?.labelNoList ?? []
    const find = (number: unknown) => labels.value.find((label) => sameCode(label.number, number))
    // A saved number without a label yields an empty array, which `flatMap` drops; the others keep
    // their saved order.
    return { chosen: saved.flatMap((number) => find(number) ?? []) }
  }

  const empty = (): { chosen: Label[] } => ({ chosen: [] })
  const fields = ({ chosen }: { chosen: Label[] }) => ({ labelNoList: chosen.map(({ number }) => number) })

  return { labels, empty, read, fields }
}
