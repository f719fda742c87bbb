/** A paragraph, a table whose first row is its head, or an address to open. */
export type Block = string | { table: string[][] } | { link: string }

export interface Section {
  title: string
  /** What the list of contents says in its place. */
  listed?: string
  text?: Block[]
  parts?: Section[]
}

/** The tenant's app, as the agreements name it. All of it may be missing. */
export interface AgreementApp {
  name?: string
  organizationName?: string
  email?: string
  appSetting?: { data?: { info?: string } | null } | null
}
