/*
 * Checks the title and number of lines a bill gets for each platform, and that amounts the bill
 * leaves blank or out read ¥0.00.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ZnbAllianceInfo from './znb-alliance-info.vue'

const bill = { finishPredictFeeStr: '9.10', amountStr: '8.00', taxAmountFeeStr: '' }

it.each([
  [0, '淘宝', 9, '冻结金额¥0.00'],
  ['2', '京东', 8, '京东联盟服务费¥0.00'],
  [3, '拼多多', 9, '月结金额¥8.00'],
  [5, '美团', 6, 'CPS佣金金额¥0.00'],
  [4, '', 3, '结算预估收入¥9.10'],
])('breaks down a bill of platform %s (%s) in %i lines', (allianceType, title, count, line) => {
  const info = mount(ZnbAllianceInfo, { props: { detailBill: [bill, bill], allianceType } })
  const lines = info.findAll('dl > div').map((one) => one.text())
  // Two bills are shown, so titles and lines come twice; an empty title gives no heading.
  expect(info.findAll('h2').map((one) => one.text())).toEqual(title ? [title, title] : [])
  expect(lines).toHaveLength(2 * count)
  expect(lines).toContain(line)
})
