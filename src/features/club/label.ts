import type { Code } from '@/common/codes'

export interface Label {
  number: Code
  name?: string
  /** Of its chip. */
  color?: string
}
