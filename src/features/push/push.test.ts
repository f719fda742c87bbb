/*
 * Checks how receivers of a push task are entered, looked up and saved. The first test goes
 * through the whole editor, from the loaded task to the request that saves it; the others mount
 * `Receivers` alone and watch the `update:modelValue` events by which it hands its list to the
 * parent. In all of them the reply to `getUserEntity` decides which invitation codes count as
 * known.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { tap } from '@/components/testing'
import Editor from '@/pages/packageManager1/push/add.vue'
import { standOn, startTestApp } from '@/testing'
import Receivers from './Receivers.vue'

it('saves what was emptied, too, and leaves out blank receivers', async () => {
  // Receivers are grouped by type: 0 holds invitation codes, 1 phone numbers.
  const task = {
    number: '7',
    ownerEntityNo: '100001',
    ownerEntity: '山外小集',
    sceneType: 0,
    name: '到货提醒',
    type: 1,
    channelNo: 'SMS-01',
    template: 'T1',
    sender: '小集',
    startTime: '2026-12-24 10:00:00',
    content: '到货了',
    receivers: [
      { type: 0, receiverList: ['8266'] },
      { type: 1, receiverList: ['13800000000'] },
    ],
  }
  const calls = startTestApp({
    '/pushTask/getSceneTypeList': { mdata: { 0: '定时推送' } },
    '/pushTask/detail': { mdata: task },
    '/pushTask/getUserEntity': { ldata: ['林小满'] },
    '/pushTask/save': {},
  })
  standOn('/packageManager1/push/list')
  standOn('/packageManager1/push/add?number=7')
  const page = mount(Editor)
  await flushPromises()
  expect(page.text()).toContain('林小满')
  expect(page.text()).toContain('归属主体*山外小集')

  // An emptied field has to be sent as an empty string, as leaving it out wouldn't tell the server
  // to clear it.
  await page.get('[aria-label=发送者]').setValue('')
  await tap(page, '删除')
  await tap(page, '新增')
  await tap(page, '手机号')
  // Split at the semicolons this gives four parts, of which one is a space and one is empty; only
  // the two numbers may remain.
  await page.get('textarea[aria-label=接收者]').setValue('13900000000; ;13700000000;')
  await page
    .findAll('button')
    .find((button) => button.classes('znb-modal__confirm'))!
    .trigger('click')
  await flushPromises()
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(calls.at(-1)).toMatchObject({
    path: '/pushTask/save',
    data: {
      number: '7',
      sender: '',
      receivers: [
        { type: 0, receiverList: ['8266'] },
        { type: 1, receiverList: ['13900000000', '13700000000'] },
      ],
    },
  })
})

it('takes no receiver whom the server doesn’t know', async () => {
  startTestApp({
    '/pushTask/getUserEntity': ({ data }) => ({ ldata: data.inviteCode === '1' ? ['林小满'] : [] }),
  })
  // The channel is the string '0' here and the number 0 in the next test; both must lead to
  // receivers of type 0.
  const page = mount(Receivers, { props: { channel: '0', modelValue: [] } })
  await tap(page, '新增')
  const add = async (code: string) => {
    await page.get('textarea').setValue(code)
    await tap(page, '确定')
    await flushPromises()
    return page.emitted('update:modelValue')
  }
  // An unknown code emits nothing and leaves the dialog open, which is why `add` can type the next
  // code without tapping '新增' again.
  expect(await add('404')).toBeUndefined()
  // The outer list holds the events, the next one the arguments of an event, and the innermost the
  // receivers.
  expect(await add('1')).toEqual([[[{ type: 0, receiverList: ['1'] }]]])
})

it('adds nobody while one of the invitation codes is unknown', async () => {
  // Answers with the known codes only: for '8266;404' one entry comes back for two codes, which is
  // how the unknown one can be noticed.
  startTestApp({
    '/pushTask/getUserEntity': ({ data }) => ({
      ldata: String(data.inviteCode)
        .split(';')
        .filter((code) => code !== '404'),
    }),
  })
  standOn('/packageManager1/push/add')
  const page = mount(Receivers, { props: { channel: 0, modelValue: [] } })
  const add = async (codes: string) => {
    await tap(page, '新增')
    await page.get('textarea').setValue(codes)
    await page.get('.znb-modal__confirm').trigger('click')
    await flushPromises()
    return page.emitted('update:modelValue')?.at(-1)
  }
  // One unknown code holds back the whole entry, including the valid 8266.
  expect(await add('8266;404')).toBeUndefined()
  // The repeated 8266 is kept once, in its first place, so three codes become two.
  expect(await add('8266;8267;8266')).toEqual([[{ type: 0, receiverList: ['8266', '8267'] }]])
})
