import { sameCode } from '@/common/codes'
import { usages } from './article'
import {
  adminPhone,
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

const DEVELOPMENT = '登录微信小程序：开发-开发管理-开发设置'
const DOMAIN = '登录小程序：开发管理-开发设置-业务域名'

const purposes = { 0: '导购', 1: '独立店', 2: '其他' }

/** A mini program that is a shop by itself belongs to one. */
const OWN_SHOP = '1'

/** What a mini program needs, by its tracks. */
export const appletForms: TrackForms = {
  0: {
    empty: () => ({ name: '' }),
    secrets: ['adminMobilePhone'],
    fields: () => [text('name', '小程序名称', { tips: hints.name }), adminPhone('请输入管理员手机号码')],
  },

  1: {
    empty: emptyCompany,
    secrets: secretsOfCompany,
    fields: (record, { stored }) => [
      { type: 'heading', label: '账户信息登记' },
      text('email', '邮箱', { tips: hints.email }),
      secret('password', '密码', { tips: hints.characters }),
      !stored.password && secret('confirmPassword', '确认密码', { placeholder: '请再次输入密码' }),
      { type: 'heading', label: '主体类型登记' },
      applicantKind('企业包括：企业、分支机构、个体工商户、企业相关品牌'),
      ...applicantFields(record, {
        missing: '输入组织名称',
        tips: '信息审核通过后，信息名称不可修改',
      }),
      { type: 'heading', label: '对公账户登记' },
      ...bankFields(
        { missing: '请输入企业对公账户号码' },
        { placeholder: '请输入开户行地点', missing: '请输入开户行地点' },
      ),
      { type: 'heading', label: '管理员信息登记' },
      secret('adminName', '管理员身份证姓名', { shown: true, placeholder: '请输入姓名' }),
      secret('adminIDCard', '管理员身份证号码', {
        shown: true,
        maxlength: 18,
        placeholder: '请输入管理员身份证号码',
      }),
      adminPhone('请输入管理员手机号', {}, '管理员手机号'),
    ],
    check: ({ email }, { stored, typed: { password = '', confirmPassword = '' } }) => [
      [!email, '请输入邮箱'],
      [!password && !stored.password, '请输入密码'],
      [!!password && password.length < 8, '请输入8位或8位以上的密码'],
      [!stored.password && !confirmPassword, '请输入确认密码'],
      [!stored.password && password !== confirmPassword, '两次密码不一致'],
    ],
  },

  2: {
    empty: () => ({
      name: '',
      appId: '',
      originalId: '',
      domainVerifyFileName: '',
      domainVerifyFileContent: '',
      usageType: '0',
      collectionSchemeNo: '',
      purposeType: '0',
      sellerShopNo: '',
    }),
    secrets: ['appSecret', 'adminMobilePhone'],
    fields: ({ purposeType }) => [
      text('name', '小程序名称'),
      text('appId', '开发者ID(AppID)', {
        placeholder: '请输入AppID',
        missing: '请输入AppID',
        tips: DEVELOPMENT,
      }),
      secret('appSecret', '开发者密码(AppSecret)', {
        placeholder: '请输入AppSecret',
        missing: '请输入AppSecret',
        tips: DEVELOPMENT,
      }),
      text('originalId', '原始ID', { tips: '登录微信小程序：设置-基本设置-帐号信息-原始ID' }),
      adminPhone('请输入管理员手机号码'),
      text('domainVerifyFileName', '域名认证文件名', { required: false, tips: DOMAIN }),
      text('domainVerifyFileContent', '域名认证文件内容', { required: false, tips: DOMAIN }),
      {
        type: 'choice',
        name: 'usageType',
        label: '中转功能',
        options: usages,
        tips: '中转需要小程序中支持打开webview网页',
      },
      { type: 'slot', name: 'collectionSchemeNo', label: '收款方案' },
      {
        type: 'choice',
        name: 'purposeType',
        label: '用途设置',
        required: true,
        missing: '请选择用途',
        options: purposes,
        tips: '请选择小程序的用途',
      },
      sameCode(purposeType, OWN_SHOP) && { type: 'slot', name: 'sellerShopNo', label: '关联店铺' },
    ],
  },
}
