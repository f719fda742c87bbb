import { ref } from 'vue'
import { sameCode, type Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { useConsole } from '@/composables/acting'
import { useKept } from '@/composables/useKept'

interface Owned {
  entityInfo?: NamedEntity | null
  ownerEntityNo?: string
  ownerEntityType?: Code
}

/**
 * Whose a page, block or target is: `owner` is what the row of the form shows. An existing record keeps its owner until
 * the user chooses another, though the row proposes one to sellers.
 */
export function useOwner(isNew: boolean) {
  const owner = ref<NamedEntity>()
  owner.value = useKept<NamedEntity>('owner', () => owner.value)
  let isKnown = isNew
  const own = useConsole()

  function read({ entityInfo, ownerEntityNo, ownerEntityType }: Owned): void {
    const stored =
      entityInfo ?? (ownerEntityNo ? { entityNo: ownerEntityNo, entityType: ownerEntityType } : undefined)
    isKnown = !!stored
    owner.value ??= stored
  }

  /** As it is saved. */
  function fields() {
    const { entityNo, entityType } = owner.value ?? {}
    const isProposed = !isKnown && sameCode(entityNo, (own.app ?? own.proposed.value)?.entityNo)
    return entityNo && !isProposed ? { ownerEntityNo: entityNo, ownerEntityType: entityType } : {}
  }

  return { owner, read, fields }
}
