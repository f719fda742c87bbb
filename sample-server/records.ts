/*
 * Builds the state of the sample server in memory and hands it out as one object. Most collections
 * are made by `owned`, which ties them to `entities`, the judge of who may see and change a row.
 * `entities` in turn needs some of these collections to know shops, providers and other parties,
 * so its tables are filled in after they exist. Orders, ledger and trade follow, then the history
 * is played on them, and what nothing else here depends on is built in the returned object itself.
 */
import type { Call } from './api'
import { AfterSalesRequests } from './afterSales'
import { Chats } from './chats'
import { Codes } from './codes'
import { Collection, type Owners, type Row, type Rules } from './collection'
import * as data from './data/catalogue'
import * as decoration from './data/decoration'
import { officialAccounts } from './data/officialAccounts'
import { resourcePackages } from './data/resourcePackages'
import { Entities, SYSTEM } from './entities'
import { Freight } from './freight'
import { Goods } from './goods'
import { playHistory } from './history'
import { logins } from './logins'
import { Operations } from './operations'
import { Orders } from './orders'
import { People } from './people'
import { Ledger } from './ledger'
import { SalePlans } from './plans'
import { Posts } from './posts'
import { Trade } from './trade'

export interface CartLine {
  number: string
  skuNo: string
  quantity: number
}

/** What more than one feature knows. A record is in one place only: changed here, it is changed everywhere. */
export function createRecords() {
  // People and entities need each other: entities are made from people, and the logins of people
  // are a collection that needs entities. That is why `logins` is set afterwards.
  const people = new People()
  const entities = new Entities(people)

  /** Records that belong to somebody, who alone sees and changes them unless the rules say else. */
  const owned = <R extends Row>(name: string, rows: R[], rules?: Rules<R>) =>
    new Collection<R>(name, rows, entities, rules)
  /** Everybody sees it, and its owner changes it. */
  const shown = { seenBy: () => true }
  /** What the platform has is there for everybody. */
  const ofPlatform = { seenBy: ({ ownerNo }: Row) => ownerNo === SYSTEM }

  // A login can go from status 1 to 0 and not back, so a device taken offline needs a new login.
  people.logins = owned('登录记录', logins, { parties: ['entityNo'], steps: { status: { 1: [0] } } })
  const sellers = new Collection('商家', data.sellers)
  const apps = owned('应用', data.apps, shown)
  // A shop belongs to somebody through any of three fields; its own number is one of them, so that
  // a call in the name of the shop itself matches too.
  const shops = owned('店铺', data.shops, {
    ...shown,
    parties: ['ownerNo', 'customerNo', 'number'],
    askedFor: true,
  })
  const businesses = owned('业务方', data.businesses, shown)
  const estates = owned('楼盘', data.estates, shown)
  const households = new Collection('住户', data.households)
  // A provider is seen by those who act for it, not by everybody as shops are.
  const providers = owned('服务商', data.providers, {
    seenBy: ({ number }, call) => entities.of(call).includes(number),
  })
  // The keys are the party types that calls send, such as 3 for a seller or 6 for a shop. The
  // table is filled in place, as the collections above already hold `entities`.
  Object.assign(entities.parties, {
    1: businesses,
    2: new Collection('系统', [data.system]),
    3: sellers,
    6: shops,
    8: apps,
    10: providers,
    11: estates,
    12: households,
  })

  // Articles and posts share one collection, so both are found, changed and deleted by the same
  // rules. `Posts` below works on it as well.
  const articles = owned('内容', [...data.articles, ...data.posts], {
    ...shown,
    parties: ['ownerNo', 'customerNo'],
  })
  const materials = owned('素材', data.materials, ofPlatform)
  /** What users have uploaded, by its number. */
  const files = new Map<string, File>()
  /** Where a picture lies: one of the library, or one that was uploaded. */
  const urlOf = (number: string): string | undefined =>
    materials.find(number)?.url ?? (files.has(number) ? `/api/upload/file/${number}` : undefined)
  const demandHandlers = owned('人员', data.demandHandlers, {
    parties: ['relatedServiceProviderNo'],
    // Decided by the call alone: the row itself doesn't matter.
    changedBy: (_, call) => entities.runs(call),
  })
  // Deleted shops and providers are left out, so whoever kept them no longer acts for them.
  const keepersOf = (parties: data.Party[]) =>
    parties.filter(({ deleted }) => !deleted).map(({ customerNo, number: party }) => ({ customerNo, party }))
  const handlers = (ofType: string) =>
    demandHandlers.rows
      .filter(({ type }) => type === ofType)
      .map((one) => ({ customerNo: one.relatedCustomerNo, party: one.relatedServiceProviderNo }))
  // Functions and not lists, so the rows are read when asked: somebody named as the owner of a
  // shop while the server runs counts from then on.
  Object.assign(entities.kinds, {
    0: () => keepersOf(shops.rows),
    5: () => keepersOf(providers.rows),
    6: () => handlers('0'),
    7: () => handlers('1'),
  })
  /** Who runs something, hands demands out or audits them works on those of others. */
  const helps = (_: Row, call: Call) =>
    entities.runs(call) ||
    demandHandlers.rows.some(({ relatedCustomerNo }) => entities.theirs(call).includes(relatedCustomerNo))

  /** What a seller has made for all its apps is there for each of them. */
  const decorators: Owners = {
    ...entities,
    // The number sent as `operateEntityNo` counts besides what the call stands for otherwise.
    // Pages, blocks and targets are built with this; the other collections keep to `entities`.
    of: (call) => [...entities.of(call), call.text('operateEntityNo')],
  }

  const orders = new Orders(entities)
  const freight = new Freight(entities)
  // As if they were ordered now.
  for (const order of orders.rows)
    if (order.status === '0') Object.assign(order, freight.sentTo(order, order.receiveAddress))
  const afterSales = new AfterSalesRequests(entities)
  const settlementBills = owned('账单', data.settlementBills, { listedBy: 'businessEntityNo' })
  const saleUnits = owned('节点', data.saleUnits, { listedBy: 'entityNo' })
  const saleSchemes = owned('收益算法', data.saleSchemes)
  const ledger = new Ledger(entities, people)
  const categories = owned('类目', data.categories, shown)
  const plans = new SalePlans(entities, categories)
  const trade = new Trade(ledger, saleUnits, saleSchemes, people, plans)
  // Comes after trade and what trade works with, and before the records are handed out, so no call
  // meets them without their history.
  playHistory({ ledger, trade, orders: orders.rows, requests: afterSales.rows, bills: settlementBills.rows })

  // In `steps`, a state names the states that may follow it. The `incomingStatus` of a demand goes
  // from 0 to 1 and from 1 to 2, but not from 0 to 2 at once; a task in status 2 or 5 has nothing
  // after it. Fields named in `fixed` are left alone when a record is saved.
  return {
    people,
    entities,
    owned,
    sellers,
    apps,
    shops,
    businesses,
    estates,
    households,
    schemes: entities.schemes,
    resourcePackages: new Collection('权益包', resourcePackages),
    terminals: owned('终端', data.terminals),
    officialAccounts: owned('账号', officialAccounts),
    domains: owned('域名', data.domains, ofPlatform),
    goods: new Goods(entities),
    freight,
    categories,
    plans,
    shopCategories: owned('类目', data.shopCategories, shown),
    contentCategories: owned('类目', data.contentCategories, shown),
    articles,
    materials,
    posts: new Posts(articles, people, materials),
    tagCategories: owned('标签类目', data.tagCategories),
    tags: owned('标签', data.tags),
    taggedEntities: new Collection('主体', data.taggedEntities),
    channels: owned('频道', data.channels, shown),
    publishers: owned('发布主体', data.publishers, shown),
    shareContents: owned('分享内容', data.shareContents, shown),
    providers,
    demandHandlers,
    demands: owned('需求', data.demands, {
      parties: ['customerNo'],
      changedBy: helps,
      fixed: ['customerNo', ...(Object.keys(data.waiting) as (keyof typeof data.waiting)[])],
      steps: {
        orderReceiveStatus: { 0: [1] },
        distributeStatus: { 0: [1, 2], 1: [0, 1], 2: [1] },
        incomingStatus: { 0: [1], 1: [1, 2], 2: [1, 3, 4], 3: [2], 4: [2] },
        serviceChargeStatus: { 0: [1] },
      },
    }),
    demandTasks: owned('任务单', data.demandTasks, {
      parties: ['sellerShopNo'],
      changedBy: helps,
      steps: { status: { 0: [2, 5], 1: [2, 3, 5], 3: [1] } },
    }),
    invitations: owned('邀约', data.invitations, {
      parties: ['creatorNo'],
      // Customers other than its creator have to find an invitation to apply for it.
      seenBy: () => true,
      // Who runs something may change an invitation that somebody else has made.
      changedBy: (_, call) => entities.runs(call),
      steps: { status: { 0: [1] } },
    }),
    files,
    urlOf,
    chats: new Chats(),
    codes: new Codes(entities),
    /** What customers have put into their carts, by the user's number. */
    carts: new Map<string, CartLine[]>(),
    orders,
    /** Orders on outside platforms. */
    allianceOrders: new Collection('订单', data.allianceOrders),
    /** What business parties earn and owe, by month. */
    settlementBills,
    afterSales,
    addresses: owned('地址', data.addresses),
    payeeAccounts: owned('收款账户', data.payeeAccounts),
    ledger,
    trade,
    operations: new Operations(people),
    /* As consoles edit them; `storefront.ts` makes of them what the app draws. */
    pages: new Collection('页面', decoration.pages, decorators),
    blocks: new Collection('页块', decoration.blocks, decorators),
    targets: new Collection('目标', decoration.targets, decorators),
    saleUnits,
    saleSchemes,
    saleLevels: owned('节点级别', data.saleLevels),
    collectionAccounts: new Collection('收款账户', data.collectionAccounts),
    collectionSchemes: new Collection('收款方案', data.collectionSchemes),
  }
}

/**
 * Taken from the function itself, so what is added to the returned object is known wherever this
 * type is used.
 */
export type Records = ReturnType<typeof createRecords>
