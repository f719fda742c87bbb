/*
 * Checks for whom a page acts, and in which role, as pages open above each other and are left
 * again. `open` puts a page on the stack and has its acting remembered, while `acting` reads from
 * the stores what is in force.
 */
import { beforeEach, expect, it } from 'vitest'
import { stack } from '@/platform/pages'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { standOn, startTestApp } from '@/testing'
import { openAs, operator, rememberActing, restoreActing } from './acting'

const open = (url: string) => rememberActing(standOn(url))
const acting = () => [
  useOperateEntityStore().operateEntityInfo.operateEntityNo,
  String(useUserInfoStore().userView),
]

beforeEach(() => void startTestApp())

it('lets each page act for whom it was opened for, whatever the pages above have done', async () => {
  open('console')
  await openAs({ entity: { operateEntityNo: 'seller' }, view: 3 }, async () => open('orders'))
  // No view is given here, so the role 3 of the page below carries over. The callback opens its
  // page without awaiting anything, since `openAs` forgets what it was told as soon as the
  // callback returns.
  await openAs({ entity: { operateEntityNo: 'shop' } }, async () => open('order'))
  expect(acting()).toEqual(['shop', '3'])
  for (const expected of [
    ['seller', '3'],
    [undefined, '0'],
  ]) {
    stack.pop()
    restoreActing(stack.at(-1)!)
    expect(acting()).toEqual(expected)
  }
})

it('goes on as before when the page does not open', async () => {
  open('console')
  const opening = openAs({ entity: { operateEntityNo: 'seller' }, view: 3 }, () =>
    Promise.reject(new Error('gone')),
  )
  await expect(opening).rejects.toThrow('gone')
  expect(acting()).toEqual([undefined, '0'])
})

it('tells only what is known of whom it acts for', () => {
  // These stand before the spread of `operator()`. It leaves out unknown fields, as an undefined
  // `operatedEntityNo` would overwrite the '5'; only the type changes, from '1' to '2'.
  const asked = { operateEntityType: '1', operatedEntityNo: '5' }
  expect({ ...asked, ...operator() }).toEqual(asked)
  useOperateEntityStore().setOperateEntityInfo({ operateEntityType: '2', name: '小满' })
  expect({ ...asked, ...operator() }).toEqual({ ...asked, operateEntityType: '2' })
})
