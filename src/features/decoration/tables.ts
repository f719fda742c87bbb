import type { Code, CodeRow } from '@/common/codes'
import { isEmpty } from '@/common/tools/utils'

/* The codes of configured pages and of what stands on them. Where a code occurs twice, its first name counts. */

const rows = (text: string): CodeRow[] =>
  text
    .trim()
    .split(/\s*\n\s*|\s{2,}/)
    .map((row) => {
      const [value = '', label = ''] = row.split(/\s(.*)/)
      return { value, label }
    })

export const pageTypeList: CodeRow[] = rows(`
  0 自定义  1 标准工具栏页面1  2 标准工具栏页面2  3 标准工具栏页面3  4 标准工具栏页面4  5 标准工具栏页面5
  6 商城全部类目  7 商城指定类目  8 (废弃)链接转换  9 平台内商品详情  10 消息页  11 购物车页  12 分享发圈
  25 导购详情  24 店铺首页  25 导购详情页  26 客户设置页  27 名片详情  28 登录页  29 达人主页  30 发布动态
  31 排行  32 报名  33 选择动态报名  34 线下社交邀约详情分享  35 客户动态分享海报页
  36 客户（首页）分享海报页  37 线下社交活动分享海报页  59 达人图墙
`).map((row) => (row.value === '8' ? { ...row, retired: true } : row))

export const pcPageTypeList: CodeRow[] = rows(`
  10001 首页  10002 自定义页面  10003 店铺首页  10004 标的管理  10005 交易账户  10006 策略编写  10007 策略创建
  10008 风控中心  10009 交易工具  10010 内容列表  10011 内容主体列表  10012 内容互动列表  10013 客户列表
  10015 策略运行  10016 登录  10017 三方账户列表  10018 三方账户使用者列表  10019 个人中心  10020 三方账户密码周期
  10021 三方账户消息列表  10022 三方账户日志列表  10023 三方账户部门成员  10024 三方账户离职交接
  10025 三方账户审批审核  10026 内容管理-内容编辑  10027 内容管理-主体编辑  10033 楼盘管理  10034 楼栋管理
  10035 单元管理  10036 楼层管理  10037 户室管理  10038 房间管理  10039 工位管理  10040 场地管理  10041 楼盘详情
  10042 楼栋详情  10043 单元详情  10044 楼层详情  10045 户室详情  10046 房间详情  10047 工位详情  10048 场地详情
  10049 场地新增  10082 合同列表  10083 合同详情  10084 设备类型列表  10085 设备类型详情  10086 设备列表
  10087 设备详情  10088 组织架构管理
`)

export const templateTypeList: CodeRow[] = rows(`
  1 灵活页  2 平台内商品详情  3 消息页  4 购物车页  5 分享发圈页  9 导购详情页  10 客户设置页  11 登录页
`)

export const pcTemplateTypeList: CodeRow[] = rows('8 灵活页')

export const platformTypeInfo = { 0: '智能', 1: '平台内', 2: '淘宝', 3: '京东', 4: '拼多多' }

export const openModeList: CodeRow[] = [
  { value: '0', label: '本窗口打开' },
  { value: '1', label: '新窗口打开' },
]

/** Most switches of a block. */
export const yesNo = { 0: '否', 1: '是' }

/** "25-导购详情", as consoles name a code. */
export const codeAndName = ({ value, label }: { value?: Code; label?: string }): string =>
  [value, label].filter((part) => !isEmpty(part)).join('-')

/** Choices that show their codes. */
export const withCodes = (table: CodeRow[]): CodeRow[] =>
  table.map((row) => ({ ...row, label: codeAndName(row) }))
