/*
 * Drives the page that binds or changes a phone, from the bound state that the server reports to
 * the final request. A change takes two rounds of confirm, one for the old phone and one for the
 * new; a first binding takes one. The requests, picked out by path in the order sent, show which
 * phone each code went to.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { tap } from '@/components/testing'
import { $nRouter } from '@/common/tools/router'
import SetPhone from '@/pages/packageCustomer1/mine-info/set-phone.vue'
import { standOn, startTestApp } from '@/testing'

async function open(bound: object) {
  const calls = startTestApp({
    '/user/getBindMobilePhoneStatus': { mdata: bound },
    '/user/getImageValidateCode': { mdata: { image: 'data:,', key: 'k' } },
    '/user/sendSmsValidateCode': {},
    '/user/checkSmsValidateCode': {},
    '/user/bindMobilePhone': {},
  })
  standOn('/packageCustomer1/mine-info/set-phone')
  const wrapper = mount(SetPhone)
  await flushPromises()
  const type = (hint: string, text: string) => wrapper.get(`input[placeholder=${hint}]`).setValue(text)
  return {
    wrapper,
    type,
    sent: (path: string) => calls.filter((call) => call.path === `/user/${path}`).map(({ data }) => data),
    // One whole round: ask for a code, type it, submit. The replies are awaited in between,
    // because the next step depends on them.
    async confirm(code: string) {
      await tap(wrapper, '发送验证码')
      await flushPromises()
      await type('请输入验证码', code)
      await wrapper.get('form').trigger('submit')
      await flushPromises()
    },
  }
}

it('changes the phone only after the old one has been proved', async () => {
  const { wrapper, type, sent, confirm } = await open({
    bindMobilePhoneStatus: true,
    phoneNumber: '138****0000',
  })
  // As long as a phone is bound, nothing can be typed before the member asks to change it.
  expect(wrapper.findAll('input')).toHaveLength(0)
  await tap(wrapper, '重新绑定')
  await confirm('1111')
  expect(sent('checkSmsValidateCode')).toMatchObject([
    { phoneNumber: '138****0000', verificationCode: '1111', contentType: '2' },
  ])

  // The waiting time of the first code doesn't hold up the second.
  await type('请输入手机号', '139 1111 2222')
  await confirm('2222')
  // The flag 0 sends the first code to the bound phone, 1 sends the second to the typed one. The
  // content types follow suit: 2 for the change, 3 for the binding.
  expect(sent('sendSmsValidateCode')).toMatchObject([
    { usePhoneNumberFlag: '0', contentType: '2' },
    { usePhoneNumberFlag: '1', contentType: '3', phoneNumber: '13911112222' },
  ])
  // The spaces typed into the number are gone, and type 1 marks a change; a first binding sends 0.
  expect(sent('bindMobilePhone')).toMatchObject([{ phoneNumber: '13911112222', type: '1' }])
  expect($nRouter.getCurrentPage()?.route).toBe('home')
})

it('binds a first phone at once', async () => {
  const { type, sent, confirm } = await open({ bindMobilePhoneStatus: false })
  await type('请输入手机号', '13911112222')
  await confirm('2222')
  expect(sent('bindMobilePhone')).toMatchObject([{ verificationCode: '2222', type: '0' }])
})

it('still waits for the code after a reload, for the phone that was typed', async () => {
  const { wrapper, type } = await open({ bindMobilePhoneStatus: false })
  await type('请输入手机号', '+86 139-1111-2222')
  await tap(wrapper, '发送验证码')
  await flushPromises()
  // Stands in for the reload: what the page wants to keep has to be stored by this event, since
  // the page mounted next starts afresh.
  dispatchEvent(new Event('beforeunload'))

  const anew = mount(SetPhone)
  await flushPromises()
  // Kept in its cleaned form, without +86 and hyphens.
  expect(anew.get<HTMLInputElement>('input').element.value).toBe('13911112222')
  // The end of the wait is kept as a point in time, so a second may have passed before the new
  // page counts on: 60 or 59.
  expect(anew.text()).toMatch(/(60|59)s重新发送/)
})
