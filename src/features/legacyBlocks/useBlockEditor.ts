import type { Stored } from '@/common/tools/draft'
import { ref } from 'vue'
import { sameCode } from '@/common/codes'
import { useEditor, type EditorOptions } from '@/composables/useEditor'
import { usePage } from '@/platform/usePage'
import { getBlock, getTemplates, store, templateText, type BlockTemplate } from './block'
import { fieldsIn } from '@/common/tools/utils'

/** What blocks of all templates have. An editor sends those that its draft has. */
export const newBlock = () => ({
  numberStr: '',
  name: '',
  description: '',
  resourceZoneMainTitle: '',
  targetTypeStr: '',
  targetParam: '',
})
type BlockFields = Partial<ReturnType<typeof newBlock>>
const FIELDS = Object.keys(newBlock())

interface Options<Draft extends object, Detail extends object> extends Omit<
  EditorOptions<Draft>,
  'load' | 'save'
> {
  /** Its id. */
  template: number
  /** The content in the draft, out of the block as it was loaded. */
  read: (block: Detail) => Partial<Draft>
  /** What the template makes of the draft: one field, as which the server knows it. */
  content: (draft: Draft) => object
}

/** The editor of one block, whose number is in the address if it exists. `<BlockEditor :editor="editor">` draws it. */
export function useBlockEditor<Draft extends BlockFields, Detail extends object = Draft>(
  options: Options<Draft, Detail>,
) {
  const { numberStr = '' } = usePage<{ numberStr: string }>().query
  const template = ref<BlockTemplate>()

  async function load(): Promise<Stored<Draft>> {
    const [templates, block] = await Promise.all([
      getTemplates(),
      numberStr ? getBlock<Detail>(numberStr, options.template) : undefined,
    ])
    template.value = templates.find(({ id }) => sameCode(id, options.template))
    if (!block) return {} as Stored<Draft>
    const draft = options.empty()
    const common = FIELDS.filter((name) => name in draft)
    return { ...fieldsIn(block, common), ...options.read(block) } as Stored<Draft>
  }

  const editor = useEditor<Draft>({
    ...options,
    load,
    makes: !numberStr,
    check: (draft) => [
      [!template.value?.number, '页块模板不存在，无法保存'],
      ...(options.check?.(draft) ?? []),
    ],
    save: (draft) =>
      store(numberStr ? '/pageBlock/updatePageBlock' : '/pageBlock/insertPageBlock', {
        ...fieldsIn(draft, FIELDS),
        ...(numberStr && { numberStr }),
        pageBlockTemplateNoStr: template.value?.number,
        pageContentParam: options.content(draft),
      }),
  })
  return { ...editor, numberStr, templateText: () => (template.value ? templateText(template.value) : '') }
}
