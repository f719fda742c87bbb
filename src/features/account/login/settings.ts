import { isOn, type Code, type Flag } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'

/** One way to log in, as its settings tell it. */
export interface LoginMethod {
  code: Code
  supportFlag: Flag
  /** Chosen already when the login page opens: one of them is. */
  defaultFlag: Flag
}

/** Whether a step of the registration has to be taken; see `necessities`. */
export interface RegistrationStep {
  necessity?: Code
}

export interface LoginConfig {
  number?: string
  entityInfo?: NamedEntity
  supportPlatformConfig: LoginMethod[]
  bindMobilePhoneConfigType?: Code
  bindInviteCodeConfigType?: Code
  bindDataConfigList: RegistrationStep[]
}

export const methodInfo = {
  0: '微信授权登录',
  1: '扫码登录',
  2: '验证码登录',
  3: '密码登录',
  4: '支付宝授权',
  5: '飞书登录',
}
export const stepInfo = [
  '绑定手机号',
  '绑定邀请码',
  '注册信息填写1',
  '注册信息填写2',
  '注册信息填写3',
  '属性标签',
  '真人视频认证',
]
export const necessities = { 0: '必填', 1: '选填', 2: '不填' }

/** Makes a login method the one default, which is offered. */
export function setDefault(methods: LoginMethod[], chosen: LoginMethod): void {
  for (const method of methods) method.defaultFlag = method === chosen ? '1' : '0'
  chosen.supportFlag = '1'
}

export function setNecessity(config: LoginConfig, step: number, necessity: Code): void {
  config.bindDataConfigList[step]!.necessity = necessity
  if (step === 0) config.bindMobilePhoneConfigType = necessity
  if (step === 1) config.bindInviteCodeConfigType = necessity
}

export const offeredMethods = ({ supportPlatformConfig = [] }: Partial<LoginConfig>): Code[] =>
  supportPlatformConfig.filter(({ supportFlag }) => isOn(supportFlag)).map(({ code }) => code)

/** The settings as they are sent, which isn't how they come. */
export function sentConfig(config: LoginConfig): object {
  const { number, entityInfo, bindMobilePhoneConfigType, bindInviteCodeConfigType, bindDataConfigList } =
    config
  const standard = config.supportPlatformConfig.find(({ defaultFlag }) => isOn(defaultFlag))
  return {
    number,
    bindMobilePhoneConfigType,
    bindInviteCodeConfigType,
    bindDataConfigList,
    supportPlatformConfig: {
      supportPlatformTypes: offeredMethods(config).map(Number),
      defaultPlatformType: String(standard?.code ?? ''),
    },
    switchUserScope: '0',
    executionType: '2',
    ownerEntityType: entityInfo?.entityType,
    ownerEntityNo: entityInfo?.entityNo,
  }
}
