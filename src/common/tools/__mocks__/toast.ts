import { vi } from 'vitest'
import type * as tools from '../toast'

/*
 * In unit tests, nothing covers the screen, and users agree to whatever they are asked:
 * `expect($toast).toHaveBeenLastCalledWith('请输入名称')`, `vi.mocked($toast.ask).mockResolvedValueOnce(false)`.
 */

type Tools = typeof tools

export const $toast: Tools['$toast'] = Object.assign(vi.fn(), {
  clear: vi.fn(),
  showNormalToast: vi.fn(),
  showSuccessToast: vi.fn(),
  showLoading: vi.fn(),
  showModal: vi.fn(async () => {}),
  showModalHelp: vi.fn(async () => {}),
  ask: vi.fn(async () => true),
  confirm: vi.fn(async (_question: string, action: () => unknown) => {
    await action()
    return true
  }),
})

export const $loading: Tools['$loading'] = Object.assign(vi.fn(), { clear: vi.fn() })
export const $dialog: Tools['$dialog'] = vi.fn(async () => {})

/** Forgets what was said, and what a test has let users answer. */
export const forgetToasts = (): void =>
  [$toast, ...Object.values($toast), $loading, $loading.clear, $dialog]
    .filter(vi.isMockFunction)
    .forEach((part) => part.mockReset())
