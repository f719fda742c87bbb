/*
 * Mounts the chooser with three labels and room for two, and feeds each update back into its
 * props, as a parent with `v-model` would.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import type { Label } from './label'
import LabelChooser from './LabelChooser.vue'

const labels = ['爱笑', '会做饭', '夜猫子'].map((name, index) => ({ number: index + 1, name }))

function open(chosen: Label[]) {
  const chooser = mount(LabelChooser as typeof LabelChooser<Label>, {
    props: {
      labels,
      hint: '点击下方标签选择属性哦',
      max: 2,
      modelValue: chosen,
      'onUpdate:modelValue': (modelValue: Label[]) => void chooser.setProps({ modelValue }),
    },
  })
  return { chooser, names: () => chooser.props('modelValue').map(({ name }) => name) }
}

it('adds labels at the end, each once, and no more than there may be', async () => {
  // The chosen label has the text '2' as its number and the offered one the number 2; they must
  // count as the same.
  const { chooser, names } = open([{ number: '2', name: '会做饭' }])
  await tap(chooser, '会做饭')
  expect(names()).toEqual(['会做饭'])
  await tap(chooser, '爱笑')
  await tap(chooser, '夜猫子')
  expect(names()).toEqual(['会做饭', '爱笑'])
  // Two are chosen by then, so the third is refused with a single message.
  expect($toast).toHaveBeenCalledExactlyOnceWith('个人属性标签最多只能选2个哦')

  await tap(chooser, '删除会做饭')
  await tap(chooser, '夜猫子')
  expect(names()).toEqual(['爱笑', '夜猫子'])
})
