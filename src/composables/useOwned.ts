import { watch, type Ref } from 'vue'
import { sameCode } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { isEmpty } from '@/common/tools/utils'

/**
 * What a form has from its owner (a category, an account, goods) doesn't go along to another one. It is told once, beside
 * the draft: `useOwned(draft, ({ owner }) => owner, (draft) => (draft.category = undefined))`.
 */
export function useOwned<Draft extends object>(
  draft: Ref<Draft>,
  ownerOf: (draft: Draft) => NamedEntity | undefined,
  forget: (draft: Draft) => unknown,
): void {
  watch(
    () => ({ draft: draft.value, owner: ownerOf(draft.value)?.entityNo }),
    (now, former) => {
      const isAnother = !isEmpty(former.owner) && !sameCode(now.owner, former.owner)
      // A record that has come has an owner of its own, and what is theirs.
      if (isAnother && now.draft === former.draft) forget(now.draft)
    },
  )
}
