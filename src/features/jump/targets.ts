import { openChat } from '@/actions/openChat'
import { get, getRecord } from '@/common/api/base'
import { isRefusal } from '@/common/api/refusal'
import { sameCode } from '@/common/codes'
import { party, pathInfo, type Role } from '@/common/tables'
import { makePhoneCall } from '@/common/tools/call'
import type { Routes } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import type { Params } from '@/common/tools/utils'
import { buyGoods } from '@/components/znb-buy-and-share/buying'
import {
  type Acting,
  asApp,
  asCustomer,
  asNamed,
  asSeller,
  asShop,
  asUser,
  currentSeller,
  ofSeller,
} from '@/store/acting'
import { overlay } from '@/platform/overlay'
import type { Entity, OperateEntity } from '@/store/entities'
import { openBrowser, openInside } from './links'
import { openNamedCode, scan } from './scan'
import {
  copyText,
  NOTHING_TO_SHARE,
  savePicture,
  sendMiniProgram,
  sendPage,
  sendPicture,
  sendText,
  type SharedItem,
} from './send'
import { showRoom } from './showRoom'
import type { Target } from './target'

/** How a page is opened; what is missing is as for every target. */
export interface Opening extends Partial<Acting> {
  /** In place of the usual query. */
  query?: Params
  /** Beside it. */
  extra?: Params
}

type Route = `/${keyof Routes}` | ((target: Target) => string | undefined | Promise<string | undefined>)

export interface TargetType {
  value: string
  label: string
  path?: Route
  /** Nothing, when it has told the user why the page can't open. */
  opening?: (target: Target, item?: SharedItem) => Opening | void
  /** For types that open no page. */
  act?: (target: Target, item?: SharedItem) => unknown
}

const page = (value: number, label: string, path: Route, opening?: TargetType['opening']): TargetType => ({
  value: String(value),
  label,
  path,
  opening,
})

const action = (value: number, label: string, act: TargetType['act']): TargetType => ({
  value: String(value),
  label,
  act,
})

/* ---- what several types have in common ---- */

const asSellerFor = ({ entityNo, entityType }: Partial<Entity> = {}): OperateEntity => ({
  ...asSeller(),
  ...(entityNo && { operatedEntityNo: entityNo, operatedEntityType: entityType }),
})
const asSellerForDefaultApp = () => asSellerFor(currentSeller().defaultAppInfo)

/** For what the user runs in that role. */
const ofRole = (view: Role) => (): Opening => ({ entity: {}, view })

/** The consoles of a seller and its apps. */
const openConsole = ({ appNo }: Target): Opening => ({
  entity: asSellerFor({ entityNo: appNo, entityType: party.app }),
  view: party.seller,
  query: ofSeller(),
})
const consoleWith = (extra: Params) => (target: Target) => ({ ...openConsole(target), extra })
const newCode = (type: number) => consoleWith({ executionType: 1, type })

/** What users earn by selling. */
const sales = (): Opening => ({ entity: asUser(), view: party.seller, query: { isUserType: true } })

/** Demands, tasks and dossiers: the page tells by the type whose they are. */
const work =
  (whose: () => OperateEntity, extra: Params = {}) =>
  ({ targetType }: Target): Opening => ({
    entity: whose(),
    extra: { targetType: Number(targetType), handleTypeView: Number(targetType), ...extra },
  })

/** Pages that draw what the host has to share. */
const sharedItem = (_: Target, item?: SharedItem): Opening | void =>
  item?.number ? { extra: { number: item.number } } : $toast(NOTHING_TO_SHARE)

/* ---- what one type needs ---- */

function ownOrders({ status, orderType, orderStatus, afterSaleStatus, sceneType = 0 }: Target): Opening {
  return { ...sales(), query: { status, orderType, orderStatus, afterSaleStatus, sceneType } }
}

/** Its name tells whether they are bookings of the club. */
function ordersOfTarget(target: Target): Opening {
  const { name, entityNo, sellerEntityNo, customerNo } = target
  return {
    entity: asNamed(target),
    view: party.seller,
    query: { name, entityNo, sellerEntityNo, customerNo },
  }
}

function ownCards(): Opening {
  const entity = asCustomer()
  return { entity, query: { ...entity, type: 'user' } }
}

/** Talents see their application; who has none yet, or has to send it again, does so. */
async function talentPage(): Promise<string> {
  const audit = await get<{ mdata: { status: unknown } }>('/talentAuthAudit/realPersonaAuthdetail').catch(
    (error: unknown) => {
      if (!isRefusal(error)) throw error
    },
  )
  const isDue = !audit || sameCode(audit.mdata?.status, 1)
  return `/packageCustomer1/audit/${isDue ? 'master-auth' : 'user-detail'}`
}

async function openPopupBlock({ popupBlockNo }: Target): Promise<void> {
  const answer = await getRecord<{ templateType?: string }>('/appPageBlock/info', {
    number: popupBlockNo,
  })
  if (sameCode(answer.templateType, 36)) {
    const share = await overlay(() => import('@/components/shop-share/shop-share.vue'))
    await share.open({ ...answer }, 'shareTarget')
  }
  if (sameCode(answer.templateType, 37)) {
    const video = await overlay(() => import('@/components/znb-video-popup/znb-video-popup.vue'))
    video.open(answer)
  }
}

const call = ({ phoneNumber }: Target) =>
  phoneNumber ? makePhoneCall({ phoneNumber }) : $toast('尚未设置联系方式')

/** Every type of target: the page it opens, and how, or what it does. */
export const skipList: readonly TargetType[] = [
  page(0, '跳转到内部页面-指定页面', ({ pageConfigType }) => pathInfo[Number(pageConfigType)]),
  page(
    1,
    '跳转到内部页面-商城指定类目页面',
    '/packageCustomer1/home/appoint-category',
    ({ shopCategoryNo }) => ({ query: { categoryNo: shopCategoryNo } }),
  ),
  page(
    2,
    '跳转到内部页面-平台内商品详情页面',
    '/packageCustomer1/goods/pldProductDetail',
    ({ productNo, skuNo }) => ({ query: { productNo, skuNo } }),
  ),
  action(4, '跳转到内部浏览器-指定网址页面', ({ url }) => openInside(url)),
  action(5, '跳转到外部浏览器-指定网址页面', ({ url }) => openBrowser(url)),
  page(10, '跳转到内部页面-平台内商品订单列表页面', '/packageCustomer2/order-manage/index', ownOrders),
  action(11, '跳转到内部页面-聊天会话页面', () => openChat()),
  page(12, '跳转到内部页面-聊天会话列表页面', '/packageCustomer1/chat/list'),
  page(13, '跳转到内部页面-转链工具页面', '/packageCustomer1/mine-info/change-url'),
  page(14, '跳转到内部页面-设置页面', '/packageCustomer1/mine-info/setting'),
  page(15, '跳转到内部页面-销售收益记录页面', '/packageCustomer2/sale/earnings-record/list', sales),
  page(16, '跳转到内部页面-销售团队列表页面', '/packageManager1/sale/node-list/index', sales),
  page(
    17,
    '跳转到内部页面-销售团队架构页面',
    '/packageCustomer2/sale/organizational-structure/index',
    ({ param }) => ({ ...sales(), extra: { param } }),
  ),
  action(18, '跳转到外部APP-美团外卖领券页面', () => buyGoods({ allianceType: 5 })),
  action(19, '跳转到外部APP-饿了么天天领红包页面', () => buyGoods({ allianceType: 6 })),
  page(20, '推荐邀请页面', '/packageCustomer1/share/invitation'),
  page(21, '业务后台', '/packageManager1/business/index', ofRole(party.business)),
  page(22, '系统后台', '/packageManager1/system/index', ofRole(party.system)),
  page(23, '跳转到内部页面-商品管理页面', '/packageManager1/goods/index', openConsole),
  page(24, '跳转到内部页面-商品类目页面', '/packageManager1/goods/category', openConsole),
  page(25, '跳转到内部页面-店铺管理页面', '/packageManager1/shop/index', openConsole),
  page(26, '跳转到内部页面-物流模板页面', '/packageManager1/freight/freight-list', openConsole),
  page(27, '跳转到内部页面-客户管理页面', '/packageManager1/customer-manage/index', openConsole),
  page(28, '跳转到内部页面-订单管理页面', '/packageManager1/order-manage/index', openConsole),
  page(29, '跳转到内部页面-会员卡管理页面', '/packageManager1/member-card/index', openConsole),
  page(30, '跳转到内部页面-销售管理页面', '/packageManager1/sale/index', openConsole),
  page(31, '跳转到内部页面-素材管理页面', '/packageManager1/material-manage/index', openConsole),
  page(32, '跳转到内部页面-应用装修页面', '/packageManager1/app-decoration/index', openConsole),
  page(33, '跳转到内部页面-分享发布页面', '/packageManager1/share-publish/index', openConsole),
  page(34, '跳转到内部页面-二维码管理页面', '/packageManager1/qrcode/qrcode2', openConsole),
  page(35, '跳转到内部页面-创建灵活码页面', '/packageManager1/qrcode/qrcode-detail', newCode(0)),
  page(36, '跳转到内部页面-创建普通码页面', '/packageManager1/qrcode/qrcode-detail', newCode(1)),
  page(
    37,
    '跳转到内部页面-访问记录页面',
    '/packageManager1/qrcode/scan-code/scan-record',
    consoleWith({ inviteCode: '' }),
  ),
  page(38, '跳转到内部页面-访问统计页面', '/packageManager1/qrcode/scan-record-statistics', openConsole),
  page(39, '跳转到内部页面-公众号管理页面', '/packageManager1/official/list', openConsole),
  page(40, '跳转到内部页面-小程序管理页面', '/packageManager1/wechat-applet/wechat-applet', openConsole),
  page(41, '跳转到内部页面-域名管理页面', '/packageManager1/domain/list', openConsole),
  page(43, '跳转到内部页面-数据监控', '/packageManager1/data-monitoring/index', openConsole),
  page(44, '跳转到内部页面-应用管理', '/packageManager1/app-manage/index', (target) => ({
    ...openConsole(target),
    entity: asSeller(),
  })),
  page(45, '跳转到内部页面-商城类目', '/packageManager1/product-category/index', openConsole),
  action(46, '分享弹窗', openPopupBlock),
  page(47, '跳转到内部页面-登录注册页面', '/packageManager1/log_register/index', openConsole),
  page(48, '跳转到内部页面-权限管理', '/packageManager1/Rights_Mgt/index', openConsole),
  page(61, '跳转到内部页面-切换后台', '/packageManager1/selectEntity/switch-seller', openConsole),
  page(64, '跳转到内部页面-聊天设置', '/packageManager1/chat/chat-setting', openConsole),
  page(65, '跳转到内部页面-资金管理', '/packageManager1/fund/fund-manage', openConsole),
  page(66, '跳转到内部页面-切换用户', '/packageCustomer1/mine-info/change-user'),
  action(67, '扫描二维码', scan),
  action(68, '打开固定二维码', openNamedCode),
  page(72, '跳转到内部页面-订单管理页面', '/packageManager1/order-manage/index', ordersOfTarget),
  page(73, '跳转到内部页面-名片列表(商家视角)', '/packageCustomer1/name-card/list', () => ({
    entity: asSellerForDefaultApp(),
    query: asSellerForDefaultApp(),
  })),
  page(75, '跳转到内部页面-名片列表(客户视角)', '/packageCustomer1/name-card/list', ownCards),
  page(76, '跳转到内部页面-内容管理（商家视角）', '/packageManager1/content/content', () => ({
    entity: asSeller(),
    query: {},
  })),
  page(77, '跳转到内部页面-内容管理（应用视角）', '/packageManager1/content/content'),
  page(
    78,
    '跳转到内部页面-后台类目管理（商家视角）',
    '/packageManager1/content-category/content-category',
    () => ({ entity: asSeller(), query: {} }),
  ),
  page(79, '跳转到内部页面-后台类目管理（应用视角）', '/packageManager1/content-category/content-category'),
  page(80, '跳转到内部页面-文章详情页', '/packageCustomer1/article/article-info', ({ contentNo }) => ({
    query: { number: contentNo },
  })),
  action(81, '拨打电话', call),
  page(83, '跳转到内部页面-服务商管理', '/packageManager1/serve-manage/index', () => ({
    entity: asSeller(),
  })),
  page(84, '跳转到内部页面-申请成为服务商', '/packageManager1/apply-to-serve/index', () => ({
    entity: asSeller(),
  })),
  page(85, '跳转到内部页面-申请店铺', '/packageManager1/shop/shop-window', () => ({
    entity: asSeller(),
  })),
  page(
    86,
    '发布典当需求',
    '/packageManager1/demand/add/add-pawn',
    work(asCustomer, { type: 0, handleTypeView: 89 }),
  ),
  page(
    87,
    '发布垫资需求',
    '/packageManager1/demand/add/add-pawn',
    work(asCustomer, { type: 1, handleTypeView: 89 }),
  ),
  page(
    88,
    '发布贷款需求',
    '/packageManager1/demand/add/add-pawn',
    work(asCustomer, { type: 2, handleTypeView: 89 }),
  ),
  page(89, '跳转到内部页面-需求管理', '/packageManager1/demand/list/need-list', work(asCustomer)),
  page(90, '跳转到内部页面-需求管理', '/packageManager1/demand/list/need-list', work(asCustomer)),
  page(91, '跳转到内部页面-需求管理', '/packageManager1/demand/list/need-list', work(asApp)),
  page(92, '跳转到内部页面-需求管理', '/packageManager1/demand/list/need-list', work(asSeller)),
  page(93, '跳转到内部页面-任务单管理', '/packageManager1/demand/list/task-list', work(asCustomer)),
  page(94, '跳转到内部页面-任务单管理', '/packageManager1/demand/list/task-list', work(asShop)),
  page(95, '跳转到内部页面-任务单管理', '/packageManager1/demand/list/task-list', work(asApp)),
  page(96, '跳转到内部页面-任务单管理', '/packageManager1/demand/list/task-list', work(asSeller)),
  page(97, '跳转到内部页面-进件审核', '/packageManager1/demand/list/delivery-list', work(asSeller)),
  page(98, '跳转到内部页面-进件审核', '/packageManager1/demand/list/delivery-list', work(asApp)),
  page(99, '跳转到内部页面-进件审核', '/packageManager1/demand/list/delivery-list', work(asCustomer)),
  page(100, '跳转到内部页面-分发员管理', '/packageManager1/demand-management/index', () => ({
    entity: asApp(),
    query: { operateEntityInfo: asApp(), type: '0' },
  })),
  page(103, '跳转到内部页面-审核员管理', '/packageManager1/demand-management/index', () => ({
    entity: asApp(),
    query: { operateEntityInfo: asApp(), type: '1' },
  })),
  page(109, '跳转到内部页面-店铺类目', '/packageManager1/demand/list/category-list', work(asShop)),
  page(110, '跳转到内部页面-分享邀请', '/packageCustomer3/meet/person/share-invite'),
  page(111, '跳转到内部页面-达人认证', talentPage),
  page(112, '跳转到内部页面-我的动态墙', '/packageCustomer3/meet/person/live-wallpapers'),
  page(113, '跳转到内部页面-一键报警', '/packageCustomer3/meet/person/police'),
  page(114, '跳转到内部页面-邀约我的', '/packageCustomer3/meet/person/invite-me'),
  page(115, '跳转到内部页面-紧急联系人', '/packageCustomer3/meet/person/emergency-contact'),
  page(116, '跳转到内部页面-能力标签', '/packageCustomer3/meet/person/capacity'),
  page(117, '跳转到内部页面-达人审核后台', '/packageCustomer1/audit/index', openConsole),
  page(119, '跳转到内部页面-属性标签', '/packageCustomer3/meet/person/set-label'),
  page(200, '跳转到内部页面-实名认证', '/packageCustomer1/realName/index'),
  page(201, '跳转到内部页面-邀约广场', '/packageCustomer1/customer/Invitation/square'),
  page(202, '跳转到内部页面-我的邀约', '/packageCustomer1/customer/Invitation/inv-list'),
  page(203, '跳转到内部页面-活动报名', '/packageCustomer1/customer/apply'),
  page(204, '跳转到内部页面-排行', '/packageCustomer1/customer/ranking'),
  page(
    206,
    '跳转到内部页面-秀场',
    () => showRoom.route,
    () => ({ query: showRoom.query }),
  ),
  page(207, '跳转到内部页面-接单管理', '/packageCustomer3/meet/person/label-time'),
  page(208, '跳转到内部页面-个人资料', '/packageCustomer1/mine-info/set-more'),
  page(209, '跳转到内部页面-邀约列表', '/packageCustomer1/customer/Invitation/meet-square', () => ({
    entity: asSeller(),
  })),
  action(210, '发送文本到本机剪切板', copyText),
  action(211, '发送图片到本机存储', savePicture),
  action(212, '发送文本到微信好友', sendText('chat')),
  action(213, '发送图片到微信好友', sendPicture('chat')),
  action(214, '发送网页到微信好友', sendPage('chat')),
  action(215, '发送小程序到微信好友', sendMiniProgram('chat')),
  action(216, '发送文本到朋友圈', sendText('moments')),
  action(217, '发送图片到朋友圈', sendPicture('moments')),
  action(218, '发送网页到朋友圈', sendPage('moments')),
  action(219, '发送小程序到朋友圈', sendMiniProgram('moments')),
  page(220, '邀约海报', '/packageCustomer1/customer/Invitation/share-poster', sharedItem),
  page(221, '分享图片', '/packageCustomer1/customer/popularityApply/share-live', sharedItem),
  page(222, '推送任务列表', '/packageManager1/push/list', openConsole),
  page(223, '事项列表', '/packageCustomer3/building/matter-category/list', () => ({
    entity: asSellerForDefaultApp(),
  })),
  page(224, '住户信息', '/packageCustomer3/building/household/list'),
  page(225, '电费', '/packageCustomer1/bill/list', () => ({ extra: { param: { billingType: 4 } } })),
  page(226, '水费', '/packageCustomer1/bill/list', () => ({ extra: { param: { billingType: 3 } } })),
  page(227, '承租租金', '/packageCustomer1/bill/list', () => ({ extra: { param: { billingType: 2 } } })),
  page(228, '承租押金', '/packageCustomer1/bill/list', () => ({ extra: { param: { billingType: 1 } } })),
  page(229, '物业管理费', '/packageCustomer1/bill/list', () => ({ extra: { param: { billingType: 5 } } })),
  page(230, '物业能耗费', '/packageCustomer1/bill/list', () => ({ extra: { param: { billingType: 6 } } })),
  page(231, '用电分析', '/packageCustomer3/building/energyAnalysis/index', () => ({
    query: { billingType: 4 },
  })),
  page(232, '用水分析', '/packageCustomer3/building/energyAnalysis/index', () => ({
    query: { billingType: 3 },
  })),
]
