import { beforeEach, expect, it } from 'vitest'
import { startTestApp } from '@/testing'
import { $replaceText, type Substitution } from './replaceText'
import { useInfoStore } from './modules/info'

const SELLER = '${choosenSellerUserNameAuto}'

beforeEach(() => void startTestApp())

it.each<[string, Substitution | undefined, string]>([
  ['', {}, ''],
  [SELLER, {}, '未登录或未选择'],
  ['你好${query.customerName}', { query: { customerName: '$&小满' } }, '你好$&小满'],
  ['你好${query.customerName}', { query: '{"customerName":"小满"}' }, '你好小满'],
  ['${a}/${b}', { undefinedSpecifyVarToValue: { b: '2' }, undefinedVarToValue: '--' }, '--/2'],
  ['${a}/${b}', { undefinedVarToValue: '--' }, '--/${b}'],
  ['12.345', { digitalNum: '1' }, '12.3'],
  ['3.6折', { digitalNum: '' }, '3.6折'],
])('%j with %j is %j', (text, options, expected) =>
  expect($replaceText.replace(text, options)).toBe(expected),
)

it('names the owner of the chosen seller', () => {
  useInfoStore().setSellerUserInfo({ ownerUserInfo: { inviteCode: '8266', entityName: '林小满' } })
  expect($replaceText.replace(`推荐人${SELLER}`)).toBe('推荐人8266(林小满)')
})
