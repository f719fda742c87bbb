import { defineStore } from 'pinia'
import { computed } from 'vue'
import { getRows } from '@/common/api/base'
import type { CodeRow } from '@/common/codes'
import { latestOnly } from '@/common/tools/latest'
import { field } from '../state'

/** Which pages the decoration console works on, and the block templates there are for them. */
export const useAppDecorationStore = defineStore('appDecoration', () => {
  /** 0 phone pages, 1 PC pages. */
  const [decorationType, setDecorationType] = field(0)
  const [pageBlockTempList, setPageBlockTempList] = field<CodeRow[]>([])
  const latest = latestOnly()
  const isPC = computed(() => Number(decorationType.value) === 1)

  const style = computed(() => (isPC.value ? 1 : 0))
  /** Of which pages the templates are. */
  let listed: number | undefined

  async function fetchPageBlockTempList(): Promise<void> {
    const query = { style: style.value }
    const rows = await latest(
      getRows<{ name: string; type: string }>('/appPageBlock/selectTemplateList', query),
    )
    setPageBlockTempList(rows.map(({ name, type }) => ({ label: name, value: type })))
    listed = query.style
  }
  /** Unless they are there. */
  const needPageBlockTempList = async (): Promise<void> =>
    listed === style.value ? undefined : fetchPageBlockTempList()

  return {
    decorationType,
    pageBlockTempList,
    isPC,
    setDecorationType,
    fetchPageBlockTempList,
    needPageBlockTempList,

    /* For others. */
    setPageBlockTempList,
  }
})
