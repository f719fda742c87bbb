import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import Settings from '@/pages/packageManager1/log_register/index.vue'
import { asEntity } from '@/store/acting'
import { actAs, standOn, startTestApp } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

const EDIT = '/loginConfig/edit'
const method = (code: number, supportFlag: string, defaultFlag = '0') => ({ code, supportFlag, defaultFlag })

async function open(methods = [method(0, '1'), method(2, '1', '1'), method(3, '0')]) {
  const calls = startTestApp({
    '/loginConfig/detail': {
      mdata: {
        number: '1',
        entityInfo: { entityNo: '7', entityType: '8' },
        supportPlatformConfig: methods,
        bindMobilePhoneConfigType: '0',
        bindInviteCodeConfigType: '1',
        bindDataConfigList: [{ necessity: '0', more: 'kept' }, { necessity: '1' }],
      },
    },
    [EDIT]: {},
  })
  actAs({ entity: asEntity('7', '8') })
  standOn('/packageManager1/log_register/index?operateEntityNo=9')
  const page = mount(Settings)
  await flushPromises()
  const turn = (name: string) => page.get(`[aria-label="${name}"]`).trigger('click')
  const save = async () => {
    await page.get('form').trigger('submit')
    await flushPromises()
    return calls.filter(({ path }) => path === EDIT).map(({ data }) => data)
  }
  return { page, turn, save }
}

it('always leaves a way to log in, and says which ones end', async () => {
  const { page, turn, save } = await open()
  await turn('支持验证码登录') // the default stays
  await turn('默认验证码登录') // the next takes its place
  await turn('支持微信授权登录')
  await page.findAll('[role=group]')[1]!.findAll('button')[2]!.trigger('click')
  expect(await save()).toEqual([
    expect.objectContaining({
      supportPlatformConfig: { supportPlatformTypes: [2, 3], defaultPlatformType: '3' },
      bindMobilePhoneConfigType: '0',
      bindInviteCodeConfigType: '2',
      bindDataConfigList: [{ necessity: '0', more: 'kept' }, { necessity: '2' }],
      operateEntityType: '8',
      operateEntityNo: '7',
      ownerEntityType: '8',
      ownerEntityNo: '7',
      number: '1',
      executionType: '2',
      switchUserScope: '0',
    }),
  ])
  expect(vi.mocked($toast.ask).mock.lastCall?.[0]).toContain('微信授权登录')
})

it('isn’t saved without a default', async () => {
  const { turn, save } = await open([method(0, '1'), method(2, '0')])
  expect(await save()).toEqual([])
  expect($toast).toHaveBeenLastCalledWith('请设置默认的登录方式')
  await turn('默认验证码登录')
  expect(await save()).toHaveLength(1)
})
