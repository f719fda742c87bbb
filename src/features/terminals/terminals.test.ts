import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import { asEntity } from '@/store/acting'
import Editor from '@/pages/packageManager1/app-manage/terminal-manage/detail.vue'
import { stack } from '@/platform/pages'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  return () => vi.useRealTimers()
})
/** A page is busy until it has told that it's done. */
async function settle() {
  await flushPromises()
  await vi.runAllTimersAsync()
}

const DETAIL = '/terminal/detail'
const SAVE = '/terminal/edit'
const system = asEntity(-1, 2)
const owner = { entityNo: '100001', entityType: '8', entityName: '山外小集' }
const terminal = {
  number: '1',
  name: '安卓端',
  type: '0',
  entityInfo: owner,
  appNativePackageName: 'example.shanwai',
  payConfigSource: '0',
  redirectFlag: '1',
  redirectVersionRegex: '1120',
  redirectAppNo: '100002',
  publicTerminalForSystem: '1',
}
const saved = (calls: SentCall[]) => calls.filter(({ path }) => path === SAVE).map(({ data }) => data)

async function open(record: object = terminal) {
  const calls = startTestApp({ [DETAIL]: { mdata: record }, [SAVE]: {}, '/terminal/delete': {} })
  actAs({ entity: system })
  standOn('/packageManager1/app-manage/terminal-manage/list')
  standOn('/packageManager1/app-manage/terminal-manage/detail?number=1')
  const page = mount(Editor)
  await flushPromises()
  const save = async () => {
    await page.get('form').trigger('submit')
    await settle()
  }
  return { page, calls, save }
}

it('sends what the terminal is known by, and the redirection while it is on', async () => {
  const { page, calls, save } = await open()
  await save()
  expect(saved(calls)[0]).toMatchObject({
    ...terminal,
    ...system,
    executionType: '2',
    ownerEntityNo: '100001',
    ownerEntityType: '8',
  })
  expect(stack).toHaveLength(2)

  await tap(page, '网页网站')
  await page.get('[aria-label="重定向启停"]').trigger('click')
  await save()
  expect($toast).toHaveBeenLastCalledWith('请设置页面域名')
  await page.get('input[aria-label="页面域名"]').setValue('m.shanwai.example')
  await save()
  const sent = saved(calls)[1]!
  expect(sent).toMatchObject({ type: '2', pageLocationHost: 'm.shanwai.example', redirectFlag: '0' })
  for (const name of ['appNativePackageName', 'miniProgramAppId', 'redirectVersionRegex', 'redirectAppNo'])
    expect(sent).not.toHaveProperty(name)
})

it('deletes any terminal but the one in use', async () => {
  const { page } = await open()
  await tap(page, '删除')
  await settle()
  expect(stack).toHaveLength(1)

  const { page: own } = await open({ ...terminal, type: '2', pageLocationHost: location.host })
  await own.get('input[placeholder*=域名]').setValue('other.example') // not saved yet
  await expect(tap(own, '删除')).rejects.toThrow()
})
