import { nextTick, ref } from 'vue'
import { expect, it } from 'vitest'
import { useOwned } from './useOwned'

it('forgets what is the former owner’s when another is chosen, not when a record comes', async () => {
  const draft = ref<{ owner?: { entityNo: string }; category: string }>({ category: 'any' })
  useOwned(
    draft,
    ({ owner }) => owner,
    (draft) => (draft.category = ''),
  )
  const own = async (entityNo: string) => {
    draft.value.owner = { entityNo }
    await nextTick()
    return draft.value.category
  }
  expect(await own('8')).toBe('any')
  expect(await own('8')).toBe('any')
  draft.value = { owner: { entityNo: '9' }, category: 'of 9' }
  await nextTick()
  expect(draft.value.category).toBe('of 9')
  expect(await own('8')).toBe('')
})
