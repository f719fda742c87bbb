import { expect, it } from 'vitest'
import { entityChain, entityLabel, entityRow } from './entityText'

const names = { entityNo: '1', inviteCode: '88', entityName: '山外', selfSetNickName: '小满' }

it.each([
  ['0', '用户88(小满)', '用户88(小满)', '用户88(山外)'],
  ['2', '系统', '系统', '系统88(山外)'],
  ['3', '商家88(山外)', '商家88(小满)', '商家88(山外)'],
  ['6', '店铺1(山外)', '店铺88(小满)', '店铺88(山外)'],
  ['8', '山外(1)', '应用88(小满)', '应用88(山外)'],
  ['11', '88(山外)', '楼盘88(小满)', '88(山外)'],
  ['99', '88(山外)', '88(小满)', '88(山外)'],
])('names an entity of type %s', (entityType, row, link, label) => {
  const entity = { ...names, entityType }
  expect([entityRow(entity), entityChain(entity), entityLabel(entity)]).toEqual([row, link, label])
})

it('does without a name and an invite code', () => {
  const entity = { entityType: '0', entityNo: '1' }
  expect([entityRow(entity), entityChain(entity), entityLabel(entity)]).toEqual([
    '用户(-)',
    '用户(-)',
    '用户1(-)',
  ])
})

it.each([
  [undefined, '用户(甲) <- 商家9(乙) <- 系统'],
  [2, '用户(甲) <- 商家9(乙)'],
])('joins an entity with those above it, up to %s', (level, chain) => {
  const seller = {
    entityType: '3',
    entityInviteCode: '9',
    entityName: '乙',
    parentEntityInfo: { entityType: '2' },
  }
  expect(entityChain({ entityType: '0', entityName: '甲', parentEntityInfo: seller }, level)).toBe(chain)
  expect(entityChain({})).toBe('')
})
