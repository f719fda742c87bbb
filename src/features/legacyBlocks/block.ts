import { existing, getRecord, getRows, post, type Answer } from '@/common/api/base'
import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { isEmpty } from '@/common/tools/utils'
import { reported } from '@/platform/reported'

/** A block of the older console, as lists tell it. */
export interface BlockRow {
  numberStr: string
  name?: string
  description?: string
  /** The number of its template, which isn't the template's id. */
  pageBlockTemplateNoStr?: string
  pageBlockTemplateStr?: string
}

export interface BlockTemplate {
  id: Code
  number: string
  name?: string
  previewImageUrl?: string
}

/** By their ids, with the field that has the content of their blocks. Those without a page can't be edited here. */
const editors = {
  1: { name: '精选样式', page: 'featured', content: 'productList' },
  2: { name: '商品列表页', page: 'product-list', content: 'channelList' },
  3: { name: '外卖活动页', page: undefined },
  4: { name: '首页导航', page: 'home-nav', content: 'nodeList' },
  5: { name: '外卖组件', page: undefined },
  6: { name: 'h5容器', page: 'h5-container', content: 'linkAddress' },
  7: { name: '外卖分享图片', page: 'waimaiShare', content: 'takeOutSharePicPageContentParam' },
  8: { name: '首页Banner', page: 'carousel', content: 'bannerPageContentParamList' },
} as const

const editorOf = ({ id }: BlockTemplate) => editors[Number(id) as keyof typeof editors]

export async function getTemplates(): Promise<BlockTemplate[]> {
  const path = '/operationalResources/getPageBlockTemplateList'
  const templates = await getRows<BlockTemplate>(path, { pageNo: 1, pageSize: 50 })
  return templates.map((template) => ({ name: editorOf(template)?.name, ...template }))
}

export const templateText = ({ id, name }: BlockTemplate): string => [id, name].filter(Boolean).join('-')

/** Edits a block, or makes a new one of the template. */
export function openBlock(template?: BlockTemplate, block?: BlockRow): unknown {
  const page = template && editorOf(template)?.page
  if (!page) return $toast('暂不支持')
  return $nRouter.push(`/packageManager9/content-management/page-block-management/${page}`, {
    numberStr: block?.numberStr,
  })
}

/** For the editor of a template, by its id: saved from there, a block of another one would lose its content. */
export async function getBlock<Detail extends object>(number: string, template: number): Promise<Detail> {
  const path = '/pageBlock/getPageBlockDetail'
  const { pageBLockDetail: block } = await getRecord<{ pageBLockDetail?: Detail }>(path, { number })
  const filled = Object.entries(editors).filter(
    ([, editor]) => 'content' in editor && !isEmpty(block?.[editor.content as keyof Detail]),
  )
  const isOfAnother = filled.length > 0 && !filled.some(([id]) => sameCode(id, template))
  return existing(isOfAnother ? undefined : block)
}

/** What this console says of a text on the clipboard. */
export const COPIED = '内容已复制到剪切板'

/** What a tap can do, by the codes of this console. */
export const jumpTypes = {
  1: '查看节点集合',
  2: '跳转到内部APP页面-页块',
  3: '跳转到内部APP页面-平台落地页',
  4: '跳转到内部APP页面-商品详情页',
  5: '跳转到内部H5页面-多类型页面',
  6: '跳转到外部H5页面-频道落地页',
  7: '跳转到外部H5页面-商品详情页',
  8: '跳转到外部APP页面-频道落地页',
  9: '跳转到外部APP页面-商品详情页',
  10: '跳转到微信小程序-代跟踪商品详情页',
  11: '跳转到微信小程序-代跟踪频道落地页',
  13: '跳转到微信小程序-公众号消息授权',
}

/** Answers of this console can say that nothing has come of it. */
export const hasSucceeded = async (
  answer: Promise<Answer<{ mdata: { successFlag?: Flag } }>>,
): Promise<boolean> => isOn((await answer).mdata?.successFlag)

/** Saves, or fails after telling the user. */
export async function store(path: string, fields: object, failed = '保存失败'): Promise<void> {
  if (await hasSucceeded(post(path, fields))) return
  $toast(failed)
  throw reported(new Error('nothing was saved'))
}

interface Sorted {
  sort?: Code
}
const hasPriority = ({ sort = '' }: Sorted) => sort !== ''
/** Rows with a typed priority, in its order; they stand before all `others`. */
export const prior = <Row extends Sorted>(rows: Row[]): Row[] =>
  rows.filter(hasPriority).sort((one, other) => Number(one.sort) - Number(other.sort))
export const others = <Row extends Sorted>(rows: Row[]): Row[] => rows.filter((row) => !hasPriority(row))
