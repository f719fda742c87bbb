import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import ConfigEditor from '@/pages/packageManager1/data-monitoring/configList-detail.vue'
import NoticeEditor from '@/pages/packageManager1/data-monitoring/notice-edit.vue'
import { topPage } from '@/platform/pages'
import { choose, standOn, startTestApp } from '@/testing'
import { newNotice, newRule, noticeLines } from './config'

const submit = async (page: VueWrapper) => {
  await page.get('form').trigger('submit')
  await flushPromises()
}

it('puts an edited rule in its place, and keeps what the server has beside it', async () => {
  const rule = (overview: string) => ({ ...newRule(), type: 1, overview })
  const config = {
    status: 2,
    entityInfo: { entityNo: '9', entityType: '8', entityName: '山外小集' },
    configInfo: { dataSourceType: 1 },
    eventConfig: ['一', '二'].map((name) => ({ number: name, configInfo: rule(name) })),
    noticeConfig: [{ number: 'n', status: 1, configInfo: newNotice() }],
  }
  const calls = startTestApp({
    '/dataMonitor/getConfigDetail': { mdata: { config } },
    '/dataMonitor/addOrUpdateMonitorConfig': {},
  })
  standOn('/config?number=83')
  const page = mount(ConfigEditor)
  await flushPromises()
  const edit = (index: number) =>
    page.findAll('article button.main')[index]!.trigger('click').then(flushPromises)
  await edit(0)
  expect(topPage()!.kept.part).toEqual(rule('一'))
  await choose(rule('新一'))
  await tap(page, '添加事件配置')
  await flushPromises()
  await choose(rule('三'))
  await edit(3)
  await choose({ ...newNotice(), topic: '库存' })
  await submit(page)
  expect(calls.at(-1)!.data).toMatchObject({
    number: '83',
    ownerEntityNo: '9',
    status: 2,
    configInfo: { dataSourceType: 1 },
    eventConfig: [
      { number: '一', configInfo: rule('新一') },
      { number: '二', configInfo: rule('二') },
      { configInfo: rule('三') },
    ],
    noticeConfig: [{ number: 'n', status: 1, configInfo: { topic: '库存' } }],
  })
})

it('tells everybody once, and asks how often only for the ways that are used', async () => {
  startTestApp()
  standOn('/config')
  const notice = standOn('/notice')
  notice.kept.part = { ...newNotice(), topic: '库存' }
  const page = mount(NoticeEditor)
  await submit(page)
  expect($toast).toHaveBeenLastCalledWith('请填写完整通知通知')
  for (const way of page.findAll('[role=switch]')) await way.trigger('click')

  const people = [
    { number: '1', name: '林小满' },
    { number: '2', name: '周牧之' },
  ]
  for (const chosen of [[people[0]], people]) {
    await tap(page, '添加人员')
    await flushPromises()
    await choose(chosen)
  }
  expect(page.findAll('.entry p').map((name) => name.text())).toEqual(['林小满', '周牧之'])
  await submit(page)
  expect(topPage()!.route).toBe('config')
})

it('describes a notice as it was stored, with units that are no longer offered', () => {
  const window = {
    status: '2',
    dateBegin: '2026-01-01',
    dateEnd: '2026-01-31',
    timeBegin: '09:00',
    timeEnd: '18:00',
  }
  expect(
    noticeLines({
      message: { status: '2', interval: '30', unit: 13, repeat: '2' },
      timeRange: [
        { ...window, type: 2, dateList: [1, '3'] },
        { ...window, type: '1', dateList: ['1'] },
      ],
    }).map(([, text]) => text),
  ).toEqual([
    '',
    '时间间隔：30秒，无变化重复次数：2次',
    '-',
    '-',
    '周一，周三 09:00至18:00',
    '2026-01-01至2026-01-31 09:00至18:00',
  ])
})
