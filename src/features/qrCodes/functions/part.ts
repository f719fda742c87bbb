import type { ValueField } from '@/components/znb-fields/fields'
import type { Deed } from '../code'

/** The code that does it: its owner decides which accounts and goods there are. */
export interface CodeScope {
  number?: string
  entityType?: string
  entityNo?: string
  inviteCode?: string
  /** "1" while it is being made. */
  executionType?: string
}

/** What the fields have that are components of their own. */
export interface PartProps {
  field: ValueField<Deed>
  place: string
  step: boolean
  code: CodeScope
  /** Tells the choices for this deed from those for others on the page. */
  id: string
}
