import { defineAsyncComponent, type Component } from 'vue'
import type { Checks } from '@/composables/checks'
import type { AppPageBlock } from './block'

/**
 * How a type of block is edited. Its component has the block as its model, and changes its fields in place:
 * `const block = defineModel<SearchBlock>({ required: true })`. See useDecoration for what else it can know.
 */
interface BlockEditor<Block extends AppPageBlock = AppPageBlock> {
  load: () => Promise<{ default: Component }>
  /** What a new block of this type begins with, in place of or beside what all begin with. */
  empty?: () => Partial<Block>
  /** As its editor needs it, with what loading fills in. New blocks go through it, too. */
  open?: (block: Block) => Block
  check?: (block: Block) => Checks
  /** What is saved, where that isn't the block as it stands. */
  save?: (block: Block) => Block
}

/** A feature that draws blocks has a `blockEditors.ts` for them, which exports such a table. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each editor knows its own fields
export type BlockEditorTable = Record<number, BlockEditor<any> | BlockEditor['load']>

const tables = import.meta.glob<BlockEditorTable>('../*/blockEditors.ts', { eager: true, import: 'default' })
const editors = new Map<string, BlockEditor & { component: Component }>()
for (const [type, entry] of Object.values(tables).flatMap((table) => Object.entries(table))) {
  const editor = (typeof entry === 'function' ? { load: entry } : entry) as BlockEditor
  editors.set(type, { ...editor, component: defineAsyncComponent(editor.load) })
}

/** Types without an editor have only what all blocks have. */
export const editorOf = (type: unknown) => editors.get(String(type))
