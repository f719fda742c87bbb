import { nextTick } from 'vue'

/** What the user has just added comes into sight, with the cursor in its first field: `showAdded(() => rows.value?.at(-1))` */
export async function showAdded(find: () => Element | null | undefined): Promise<void> {
  await nextTick()
  const added = find()
  const field = added?.querySelector('input')
  added?.scrollIntoView({ block: 'nearest' })
  field?.focus({ preventScroll: true })
  field?.select()
}
