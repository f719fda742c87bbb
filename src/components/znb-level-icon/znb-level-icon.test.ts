import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ZnbLevelIcon from './znb-level-icon.vue'

it.each([
  [{}, '队长'],
  [{ userRole: '2' }, '金牌队长'],
  [{ userRole: 3 }, ''],
  [{ userRole: 1, isShowDefault: false }, ''],
])('%o is "%s"', (props, text) => {
  expect(mount(ZnbLevelIcon, { props }).text()).toBe(text)
})
