import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import ZnbStepper from './znb-stepper.vue'

it('takes another number in place of the one that was cleared', async () => {
  const amount = ref(5)
  const told: number[] = []
  const page = mount({
    components: { ZnbStepper },
    setup: () => ({ amount, told }),
    template: '<ZnbStepper v-model="amount" :max="20" @update:model-value="told.push($event)" />',
  })
  await vi.dynamicImportSettled()
  const input = page.get<HTMLInputElement>('input')
  for (const text of ['', '1', '12']) {
    await input.setValue(text)
    await nextTick()
    expect(input.element.value).toBe(text)
  }
  await input.setValue('120')
  await input.trigger('blur')
  await nextTick()
  expect(told).toEqual([1, 12, 20])
})
