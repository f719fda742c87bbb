import { defineAsyncComponent, type Component } from 'vue'
import type { Query } from '@/platform/query'
import { type Block } from './records'

/** Loads the component that draws a block; see useBlockPage for what it is given and may offer. */
type Load = () => Promise<{ default: Component }>

/** Code that comes when it is first drawn, or a component that is there. */
type Code = Load | Component

interface BlockKind {
  component: Code
  /** Stands under the header and doesn't scroll; only the first such block does. */
  pinned?: (block: Block) => boolean
  /** A block that has nothing to show on this page. */
  needless?: (block: Block, query: Query) => boolean
}

/** Which component draws a type of block. A feature's `blocks.ts` exports the table of those it brings. */
export type BlockTable = Record<number, Code | BlockKind>

const tables = import.meta.glob<BlockTable>('../../*/blocks.ts', { eager: true, import: 'default' })
const kinds = new Map<string, Omit<BlockKind, 'component'> & { component: Component; load?: Load }>()
const isKind = (entry: Code | BlockKind): entry is BlockKind => 'component' in entry
for (const [type, entry] of Object.values(tables).flatMap(Object.entries<Code | BlockKind>)) {
  const { component: code, ...kind } = isKind(entry) ? entry : { component: entry }
  const load = typeof code === 'function' ? (code as Load) : undefined
  kinds.set(type, { ...kind, load, component: load ? defineAsyncComponent(load) : code })
}

export const kindOf = (block: Block) => kinds.get(String(block.templateType))

/** Fetches the code of blocks that will probably be drawn. What doesn't come is told by the block that needs it. */
export function preload(types: string[]): void {
  for (const type of types) {
    const { load } = kinds.get(type) ?? {}
    load?.().catch(() => {})
  }
}
