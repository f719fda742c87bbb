import type { CodeTable } from '@/common/codes'
import type { ConditionGroup, ConditionRow } from './conditions'

interface Criterion {
  value: string
  label: string
  options: CodeTable
}

/** What viewers can be told apart by: of whom or what, by which criterion, with which answers. */
export const criteria: { value: string; label: string; children: Criterion[] }[] = [
  {
    value: '0',
    label: '客户',
    children: [
      { value: '0', label: '销售级别', options: { 0: '销售队员', 1: '销售团队', 2: '管理团队' } },
      { value: '5', label: '选择楼盘状态', options: { 0: '未选楼盘', 1: '已选楼盘' } },
    ],
  },
  {
    value: '1',
    label: '终端',
    children: [
      {
        value: '1',
        label: '容器类型',
        options: { 0: '微信小程序', 1: '微信浏览器', 2: '安卓系统原生容器', 3: 'IOS系统原生容器' },
      },
    ],
  },
  {
    value: '2',
    label: '用户',
    children: [
      {
        value: '2',
        label: '权限类型',
        options: { 0: '系统后台权限', 1: '业务后台权限', 2: '当前应用管理权限' },
      },
      { value: '3', label: '拥有', options: { 0: '选中的商家后台' } },
      { value: '4', label: '登录状态', options: { 0: '已登录', 1: '未登录' } },
    ],
  },
  {
    value: '3',
    label: '页面',
    children: [
      {
        value: '6',
        label: '想看的主体类型包含',
        options: { 3: '后台', 8: '应用', 11: '楼盘', 12: '住户' },
      },
    ],
  },
]

export const judgeTypes = { 0: '指定选项', 1: '排除选项', 2: '正则表达式' }
export const REGEX = '2'

export const newRow = (firstType = 0, secondType = firstType): ConditionRow => ({
  firstType,
  secondType,
  judgeType: 0,
  regex: '',
  number: '',
})
export const firstGroup = (): ConditionGroup => [newRow(0), newRow(1), newRow(2)]
export const newGroup = (): ConditionGroup =>
  [newRow(0), newRow(1)].map((row) => ({ ...row, selectedList: [] }))
