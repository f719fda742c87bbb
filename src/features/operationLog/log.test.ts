import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { tap } from '@/components/testing'
import OperationLog from '@/pages/packageManager1/operation-log/index.vue'
import { topPage } from '@/platform/pages'
import { standOn, startTestApp } from '@/testing'

const levelList = [1, 2, 3].map((code) => ({ code, name: `${code}级`, comment: '' }))

async function openLog(query: Record<string, string> = {}, rows: object[] = [], replies = {}) {
  const calls = startTestApp({
    '/payment/initOperationRecordFilterPageData': { mdata: { levelList } },
    '/payment/getOperationRecord': ({ data }) => ({ ldata: data.pageNo === '1' ? rows : [] }),
    ...replies,
  })
  standOn(`/packageManager1/operation-log/index?${new URLSearchParams(query)}`)
  const page = mount(OperationLog)
  await flushPromises()
  const asked = () => calls.filter(({ path }) => path.endsWith('OperationRecord')).at(-1)!.data
  return { page, asked }
}

it.each([
  [{}, '2,3'],
  [{ selectLevel: '1', isCheckedMoreLevel: 'true' }, '1,2,3'],
  [{ selectLevel: '1', isCheckedMoreLevel: 'false' }, '1'],
])('asks %j for the levels %s', async (query, levels) => {
  const { asked } = await openLog(query)
  expect(asked()).toMatchObject({ levelList: levels, pageNo: '1', pageSize: '5' })
})

it('shows what its opener wants to see, until the user asks for something else', async () => {
  const filterInfo = JSON.stringify({ searchNumberType: 3, searchNumber: '8266' })
  const { page, asked } = await openLog({ filterInfo })
  expect(asked()).toMatchObject({ searchNumberType: '3', searchNumber: '8266', operateType: '' })
  await tap(page, '筛选')
  await tap(page, '重置')
  await tap(page, '确认')
  await flushPromises()
  expect(asked()).toMatchObject({ searchNumberType: '', searchNumber: '', levelList: '' })
})

it('ends with an empty page only, and opens who did it and in which login', async () => {
  const entry = { numberStr: '9', operateUserNoStr: '7', operatorInviteCode: '8266', userTokenNo: '71' }
  const { page, asked } = await openLog({}, [entry])
  topPage()!.events.emit('reachBottom')
  await flushPromises()
  expect(asked()).toMatchObject({ pageNo: '2' })
  expect(page.text()).toContain('没有更多数据了')
  await tap(page, '71')
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: 'packageCustomer1/mine-info/login-detail',
    query: { numberStr: '71' },
  })
})

it('is there without what its filter offers', async () => {
  const { page, asked } = await openLog({}, [{ numberStr: '9' }], {
    '/payment/initOperationRecordFilterPageData': () => new Response('', { status: 500 }),
  })
  expect(asked()).toMatchObject({ levelList: '' })
  expect(page.findAll('article')).toHaveLength(1)
})
