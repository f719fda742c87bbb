import type { Component } from 'vue'
import type { Params } from '@/common/tools/utils'

export interface MenuItem {
  label: string
  /** Of `@lucide/vue`; without one, the label's first character stands for it. */
  icon?: Component
  /** A number or word that asks for attention. */
  badge?: string | number | null
  /** At the end of a row. */
  value?: string | number | null
  /** What a tap opens, … */
  to?: string
  query?: Params
  /** … or does instead. */
  tap?: () => unknown
}
