import { sameCode } from '@/common/codes'
import type { Checks } from '@/composables/checks'
import {
  adminPhone,
  accountTypes,
  applicantFields,
  applicantKind,
  bankFields,
  emptyCompany,
  hints,
  secretsOfCompany,
  secret,
  text,
  type TrackForms,
} from './tracks'

const EMAIL = /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/
const CREDENTIALS = '登录微信公众号：账号详情-开发-基础配置'

/** What an official account needs, by its tracks. */
export const officialForms: TrackForms = {
  0: {
    empty: () => ({ name: '' }),
    secrets: ['adminMobilePhone'],
    fields: () => [
      text('name', '名称', { maxlength: 30, placeholder: '请输入服务号名称' }),
      adminPhone('请输入手机号', { missing: '请输入手机号' }),
    ],
  },

  1: {
    empty: () => ({ ...emptyCompany(), publicAccountType: '0', name: '' }),
    secrets: secretsOfCompany,
    fields: (record) => [
      { type: 'choice', name: 'publicAccountType', label: '账号类型', options: accountTypes },
      { type: 'heading', label: '微信基本信息' },
      text('email', '邮箱', { tips: hints.email }),
      secret('password', '密码', { tips: hints.characters }),
      secret('passwordTwo', '确认密码', { required: false, placeholder: '请再次输入密码' }),
      applicantKind(),
      { type: 'heading', label: '主体信息登记' },
      ...applicantFields(record, { tips: '信息审核成功后，组织名称不可修改' }),
      { type: 'heading', label: '对公账号登记' },
      ...bankFields({}, { placeholder: '请选择开户行地点' }),
      { type: 'heading', label: '管理员信息登记' },
      secret('adminName', '管理员身份证姓名', { shown: true, placeholder: '请输入姓名' }),
      secret('adminIDCard', '管理员身份证号码', {
        shown: true,
        maxlength: 18,
        placeholder: '请输入身份证号码',
      }),
      adminPhone('请输入手机号码'),
      { type: 'heading', label: '公众号基本信息登记' },
      text('name', '账号名称', { tips: hints.name }),
      {
        type: 'textarea',
        name: 'description',
        label: '功能介绍',
        required: true,
        tips: '4-120个字，介绍此公众号账号功能与特色',
      },
    ],
    check: ({ email }, { stored, typed: { password = '', passwordTwo = '' } }) => [
      [!email, '请输入邮箱'],
      [!EMAIL.test(String(email)), '邮箱格式不正确，请重新输入'],
      // What is stored stays, as long as neither is touched.
      ...(stored.password && !password && !passwordTwo
        ? []
        : ([
            [password.length < 8, '密码长度最短为8位，请重新填写'],
            [passwordTwo.length < 8, '确认密码长度最短为8位，请重新填写'],
            [password !== passwordTwo, '密码和确认密码不同'],
          ] satisfies Checks)),
    ],
  },

  2: {
    empty: () => ({
      publicAccountType: '0',
      name: '',
      appId: '',
      originalId: '',
      domainVerifyFileName: '',
      qrCode: '',
    }),
    secrets: ['appSecret', 'adminMobilePhone', 'serverToken', 'encodingAESKey'],
    fields: ({ publicAccountType }) => [
      { type: 'choice', name: 'publicAccountType', label: '账号类型', options: accountTypes },
      text('name', '账号名称', {
        placeholder: `请输入微信${sameCode(publicAccountType, 1) ? '订阅号' : '服务号'}名称`,
      }),
      text('appId', '开发者ID（AppID）', {
        placeholder: '请输入AppID',
        missing: '请输入appId',
        tips: CREDENTIALS,
      }),
      secret('appSecret', '开发者密码（AppSecret）', {
        placeholder: '请输入AppSecret',
        missing: '请输入开发者密码',
        tips: CREDENTIALS,
      }),
      text('originalId', '原始ID', { missing: '请输入原始id', tips: '登录微信公众号：账号详情-原始ID' }),
      adminPhone('请输入手机号', { missing: '请输入手机号' }),
      text('domainVerifyFileName', '域名认证文件名', {
        placeholder: '请输入',
        tips: '公众号-设置与开发-公众号配置-功能设置-业务域名-设置',
      }),
      sameCode(publicAccountType, 1) && {
        type: 'textarea',
        name: 'qrCode',
        label: '公众号二维码',
        placeholder: '请使用右上角的二维码扫描功能获取二维码内容',
        scan: true,
      },
    ],
  },
}
