import { getRecord } from '@/common/api/base'
import { $loading } from '@/common/tools/toast'
import type { Params } from '@/common/tools/utils'
import { overlay } from '@/platform/overlay'
import { topPage } from '@/platform/pages'
import type { Notice } from './ClubNotice.vue'

/** Shows a text with one button over the page; only that, or the icon under it, closes it. */
export async function showNotice(notice: Notice): Promise<void> {
  ;(await overlay(() => import('./ClubNotice.vue'))).open(notice)
}

/**
 * Shows a notice that the server words anew each time, such as what applying costs:
 * `showServerNotice('/inviteAppointment/popupInfo', { type: 0 }, { button: '确定报名', action: apply })`
 */
export async function showServerNotice(path: string, query: Params, notice: Notice = {}): Promise<void> {
  const page = topPage()
  if (notice.action) $loading()
  const answer = getRecord<{ title: string; data: string }>(path, query, { background: notice.success })
  const { title, data: text } = await answer
    .catch((error: unknown) => {
      if (!notice.success) throw error
      return { title: '', data: '' } // what has worked is told without the tenant's words
    })
    .finally($loading.clear)
  if (page !== topPage()) return
  const said = { title, text, ...notice }
  if (said.title || said.text) await showNotice(said)
  // The tenant has written nothing: a question is asked all the same.
  else if (notice.action) await showNotice({ title: `${notice.button}？`, ...notice })
  else if (notice.success) await showNotice({ title: '操作成功', ...notice })
}
