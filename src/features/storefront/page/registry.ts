import { defineAsyncComponent, type Component } from 'vue'
import type { Query } from '@/platform/query'
import { type Block } from './records'

/** Loads the component that draws a block; see useBlockPage for what it is given and may offer. */
type Load = () => Promise<{ default: Component }>

interface BlockKind {
  load: Load
  /** Stands under the header and doesn't scroll; only the first such block does. */
  pinned?: (block: Block) => boolean
  /** A block that has nothing to show on this page. */
  needless?: (block: Block, query: Query) => boolean
}

/** Which component draws a type of block. A feature's `blocks.ts` exports the table of those it brings. */
export type BlockTable = Record<number, Load | BlockKind>

const tables = import.meta.glob<BlockTable>('../../*/blocks.ts', { eager: true, import: 'default' })
const kinds = new Map<string, BlockKind & { component: Component }>()
for (const [type, entry] of Object.values(tables).flatMap(Object.entries<Load | BlockKind>)) {
  const kind = typeof entry === 'function' ? { load: entry } : entry
  kinds.set(type, { ...kind, component: defineAsyncComponent(kind.load) })
}

export const kindOf = (block: Block) => kinds.get(String(block.templateType))

/** Fetches the code of blocks that will probably be drawn. */
export const preload = (types: string[]): void => types.forEach((type) => void kinds.get(type)?.load())
