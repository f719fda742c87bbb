/*
 * Drives the page that verifies a name by identity number and photo of the face. The helper open
 * gives the page its first details and a queue of verification replies; submit then returns the
 * last toast together with the number of verification requests so far. That pair shows whether a
 * tap was stopped on the page or reached the server.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import ZnbUpload from '@/components/znb-upload/znb-upload.vue'
import RealName from '@/pages/packageCustomer1/realName/index.vue'
import { standOn, startTestApp } from '@/testing'

const toast = () => vi.mocked($toast).mock.lastCall?.[0]

async function open(detail: object, verify: object[] = []) {
  // Shared by both replies: a verification replaces it, so details fetched afterwards agree with
  // the latest outcome.
  let found: { mdata?: object } = { mdata: detail }
  // Replies are used up in order. Once the queue is empty the server answers with status 502,
  // which stands for a failed network.
  const calls = startTestApp({
    '/faceVerify/detail': () => found,
    '/faceVerify/verify': () =>
      (found = verify.shift() ?? {}) && (found.mdata ? found : new Response('', { status: 502 })),
  })
  standOn('/packageCustomer1/realName/index')
  const wrapper = mount(RealName)
  await flushPromises()
  return {
    wrapper,
    type: (hint: string, text: string) => wrapper.get(`input[placeholder=${hint}]`).setValue(text),
    /** What a tap on the button leads to: what is said, and how often the server was asked. */
    async submit() {
      await wrapper.get('form').trigger('submit')
      await flushPromises()
      return [toast(), calls.filter(({ path }) => path === '/faceVerify/verify').length]
    },
    // Skips the upload itself and reports its result; another materialNo counts as another photo.
    async photograph(materialNo: string) {
      wrapper.getComponent(ZnbUpload).vm.$emit('update:modelValue', [{ url: '/face.jpg', materialNo }])
      await flushPromises()
    },
  }
}

// The first number has 17 characters and is refused, the one ending in X has 18. The request count
// stays 0 until name, number and photo are all there.
it('asks for what is missing, and after a refusal for a change', async () => {
  const refusal = { mdata: { passed: false }, message: '照片不清晰' }
  const { type, submit, photograph, wrapper } = await open({}, [refusal, { mdata: { passed: true } }])
  expect(await submit()).toEqual(['请输入姓名', 0])
  await type('请填写真实姓名', ' 林小满 ')
  await type('请填写身份证号', '33010619960408123')
  expect(await submit()).toEqual(['请输入合法的身份证号', 0])
  await type('请填写身份证号', '33010619960408123X')
  expect(await submit()).toEqual(['请上传人脸照片', 0])

  await photograph('1')
  expect(await submit()).toEqual(['认证失败 照片不清晰', 1])
  // Nothing has changed since the refusal, so the count stays at 1: the page itself asks for a
  // change.
  expect(await submit()).toEqual(['认证失败,请修改信息之后再次提交', 1])
  await photograph('2')
  expect(await submit()).toEqual(['认证成功', 2])
  expect(wrapper.text()).toContain('检验状态')
  expect(wrapper.find('button').exists()).toBe(false)
})

// A failure isn't a refusal. The same data may be sent again, so the count goes from 1 to 2.
it('can be tried again when the network failed', async () => {
  const { type, submit, photograph } = await open({})
  await type('请填写真实姓名', '林小满')
  await type('请填写身份证号', '33010619960408123X')
  await photograph('1')
  expect((await submit())[1]).toBe(1)
  expect((await submit())[1]).toBe(2)
})

it('shows who has passed, and no more', async () => {
  const { wrapper } = await open({ passed: true, certName: '林小满', certNo: '33010619960408123X' })
  const shown = wrapper.findAll('input').map(({ element }) => element.value)
  expect(shown).toEqual(['林小满', '33010619960408123X'])
  expect(wrapper.text()).toContain('已过')
  // Without the button there is no way to submit a verified name again.
  expect(wrapper.find('button').exists()).toBe(false)
})
