import type { ToastOptions as VantToast, ToastType } from 'vant'
import { nextTick } from 'vue'
import { later } from './later'
import { isOvertaken, isRefusal } from '../api/refusal'
import { isAbsoluteURL } from './utils'
import { cover, sending, topPage } from '@/platform/pages'

export interface ToastOptions {
  title?: string
  icon?: 'none' | 'success' | 'error' | 'fail' | 'loading'
  duration?: number
  image?: string
  position?: 'top' | 'center' | 'bottom'
}

export interface ModalOptions {
  confirmText?: string
  cancelText?: string
  confirmColor?: string
  showCancel?: boolean
  /**
   * What confirming does. The dialog stays, busy, until it has succeeded, the server has refused it, or the page shows that it
   * has happened although no answer came.
   */
  action?: () => unknown
  /** Once this has settled there is nothing left to ask: the dialog goes, and counts as declined. */
  until?: Promise<unknown>
}

const toasts = later(() =>
  Promise.all([import('vant/es/toast'), import('vant/es/toast/style/index')]).then(([vant]) => vant),
)
const dialogs = later(() =>
  Promise.all([import('vant/es/dialog'), import('vant/es/dialog/style/index')]).then(([vant]) => vant),
)

/** Counts what was asked for: a toast that arrives after a newer one, or after `clear`, is not shown. */
let latest = 0

const TYPES: Record<NonNullable<ToastOptions['icon']>, ToastType> = {
  none: 'text',
  success: 'success',
  error: 'fail',
  fail: 'fail',
  loading: 'loading',
}

/** What is loading belongs to the page on screen: it doesn't cover the next one. */
function clearWithPage(turn: number): void {
  const page = topPage()
  const hidden = () => {
    if (turn === latest && page === topPage()) return // the app went to the background
    page!.events.off('hide', hidden)
    if (turn === latest) clear()
  }
  page?.events.on('hide', hidden)
}

async function show(options: ToastOptions): Promise<void> {
  const turn = ++latest
  if (options.icon === 'loading') clearWithPage(turn)
  const vant = await toasts().catch(() => undefined)
  if (!vant || turn !== latest) return
  const position = options.position === 'center' ? 'middle' : options.position
  const toast: VantToast = {
    message: options.title,
    type: TYPES[options.icon ?? 'none'],
    duration: options.duration || (options.icon === 'loading' ? 0 : 2000),
    forbidClick: options.icon === 'loading',
    wordBreak: 'break-word',
    ...(position && { position }),
    ...(options.image && isAbsoluteURL(options.image) && { icon: options.image }),
  }
  vant.showToast(toast)
  // The widget calls itself a dialog.
  void nextTick(() => document.querySelector('.van-toast')?.setAttribute('role', 'status'))
}

function clear(): void {
  latest++
  toasts().then(
    ({ closeToast }) => closeToast(),
    () => {},
  )
}

function toast(message: string | number | ToastOptions | null | undefined, duration = 2000): void {
  if (!message) return
  void show({
    icon: 'none',
    duration,
    ...(typeof message === 'object' ? message : { title: String(message) }),
  })
}

/** There is one dialog on screen: the next takes the place of the last, whose question counts as declined. */
let replace = (): void => {}

async function showModal(title = '提示', content = '提示内容', options: ModalOptions = {}): Promise<void> {
  const { showDialog, closeDialog } = await dialogs()
  const { action, until } = options
  // Going back closes the dialog without an answer.
  let giveUp = (): void => {}
  const left = new Promise<never>((_, reject) => (giveUp = reject))
  replace()
  replace = giveUp
  addEventListener('popstate', giveUp)
  let isActing = false
  const act = async () => {
    isActing = true
    try {
      await sending(Promise.resolve(action!())) // who leaves meanwhile is told that it goes on
      return true
    } catch (error) {
      void Promise.reject(error) // the user knows, or it is reported
      if (isRefusal(error) || page !== topPage()) settled()
      else void isOvertaken(error).then((overtaken) => overtaken && !isActing && settled())
      return false
    } finally {
      isActing = false
    }
  }
  const page = topPage()
  const uncover = cover(page, () => (isActing ? false : giveUp()))
  let isOpen = true
  const settled = () => {
    if (!isOpen) return
    giveUp()
    closeDialog()
  }
  void until?.then(settled, settled)
  /** What is asked about a page goes with it, as when the server demands a login; what is under way ends first. */
  const covered = () => void (action && !isActing && page !== topPage() && settled())
  page?.events.on('hide', covered)
  try {
    const answer = showDialog({
      title,
      message: content,
      showCancelButton: options.showCancel ?? true,
      confirmButtonText: options.confirmText ?? '确定',
      ...(action && { beforeClose: (button: string) => button !== 'confirm' || act() }),
      cancelButtonText: options.cancelText ?? '取消',
      confirmButtonColor: options.confirmColor ?? '#ff8000',
    })
    // The widget names itself by an element that there isn't.
    void nextTick(() => document.querySelector('.van-dialog')?.setAttribute('aria-label', title))
    await Promise.race([answer, left])
  } catch {
    throw undefined
  } finally {
    isOpen = false
    uncover()
    page?.events.off('hide', covered)
    removeEventListener('popstate', giveUp)
  }
}

/** Tells the user something, or asks: `$toast('请输入名称')`, `$toast.confirm('是否确认删除？', remove)` */
export const $toast = Object.assign(toast, {
  clear,
  showNormalToast: (text: unknown = '', options: ToastOptions = {}) =>
    void show({ title: String(text), icon: 'none', ...options }),
  showSuccessToast: (text: unknown = '') => void show({ title: String(text), icon: 'success' }),
  /** Resolves when the user confirms, rejects without a value when they don't. See also `ask`. */
  showModal,
  showLoading: (text = '正在加载') => void show({ title: text, icon: 'loading' }),
  showModalHelp: ({ title = '温馨提示', content = '', confirmText = '我知道了', confirmColor = '#FF8000' }) =>
    showModal(title, content, { confirmText, confirmColor, showCancel: false }),
  /** The modal as a question: did the user confirm? */
  ask: (content: string, title = '提示', options?: ModalOptions): Promise<boolean> =>
    showModal(title, content, options).then(
      () => true,
      () => false,
    ),
  /**
   * Asks before something is done that can't be taken back, and stays open until it is done:
   * `$toast.confirm('是否确认删除？', async () => { await post('/order/delete', { number }); await list.reload() })`
   */
  confirm: (content: string, action: () => unknown, title?: string): Promise<boolean> =>
    $toast.ask(content, title, { action }),
})

/** Its `clear` leaves a message that has come since, such as why the loading failed. */
let loading = 0
export const $loading = Object.assign(
  (message?: string | ToastOptions): void => {
    void show({
      icon: 'loading',
      ...(typeof message === 'object' ? message : { title: message }),
    })
    loading = latest
  },
  { clear: () => void (loading === latest && clear()) },
)

interface Dialog {
  show: (request: { content: string; confirm: () => void; cancel: () => void }) => void
}

export interface DialogRequest {
  content: string
  /** The page's own dialog; the plain modal asks when there is none. */
  ref?: Dialog
}

/** Resolves when the user confirms, rejects when they don't. */
export function $dialog(request: string | DialogRequest): Promise<void> {
  const { content, ref = null } = typeof request === 'string' ? { content: request } : request
  if (!ref) return showModal('提示', content)
  return new Promise((resolve, reject) => ref.show({ content, confirm: resolve, cancel: () => reject() }))
}
