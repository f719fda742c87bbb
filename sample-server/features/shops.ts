import type { SampleFeature } from '..'
import { operator, Refusal, type Call } from '../api'
import { Collection, type Row } from '../collection'
import type { Shop } from '../data/entities'
import { picture } from '../pictures'
import { daysAgo } from '../time'
import { APP_NO, SHOP_NO } from './app'

interface Item {
  number: string
  infoType: number
  code: number
  enable: number
  attribute?: object
}

interface ShopType extends Row {
  typeNo: string
  name: string
  status: number
  defaultFlag: number
  infoList: Item[]
}

const item = (infoType: number, code: number, enable: number, attribute?: object): Item => ({
  number: `91${infoType}${code}`,
  infoType,
  code,
  enable,
  ...(attribute && { attribute }),
})
const paid = { shopToPlatformBasic: '5', shopToPlatformRatio: '0.02', applicantToShopBasic: 0 }
const fees = [
  item(1, 0, 1, paid),
  item(1, 1, 0, { shopToPlatform: '0' }),
  item(1, 2, 1, paid),
  item(1, 3, 1, { shopToBuyer: '20', shopToBuyerRateType: 1, shopToPlatformRateType: 0 }),
  item(1, 4, 0, { buyerToShopBasic: '0', buyerToShopRatio: '0.05' }),
]

/** `asked` is what an applicant has to bring, by the codes of the items. */
const shopType = (typeNo: string, name: string, asked: number[], more: Partial<ShopType> = {}): ShopType => ({
  number: typeNo,
  typeNo,
  ownerNo: '800001',
  name,
  status: 0,
  defaultFlag: 0,
  infoList: [0, 1, 2, 3, 4].map((code) => item(0, code, Number(asked.includes(code)))),
  ...more,
})

const shopTypes = [
  shopType('910001', '零售店铺', [0, 3], { defaultFlag: 1 }),
  shopType('910002', '线下门店', [0, 3, 4]),
  shopType('910003', '典当行', [0, 2, 3, 4]),
]
shopTypes[2]!.infoList.push(...fees)

/** Until its seller says more. */
const NEW_SHOP = { slogan: '', introduction: '' }

/** What only the seller's side knows of a shop. */
const kept: Record<string, Record<string, unknown>> = {
  [SHOP_NO]: {
    defaultFlag: '1',
    supportedRights: ['10002', '20001', '20007'],
    settledMethod: '1',
    serviceContentNo: '910001',
    serviceProviderNo: '940001',
    chatEntityType: '6',
  },
}

const BASIC = [
  'name',
  'logo',
  'supportedRights',
  'settledMethod',
  'settledConfig',
  'serviceContentNo',
  'serviceProviderInviteCode',
  'placeOfAttri',
  'orgInfoRegister',
  'storeInfo',
  'serviceProviderNo',
]
const SEARCHED: Record<string, string> = { 1: 'number', 2: 'entityNo', 3: 'inviteCode' }

/** Shops as those who run them see them. Customers see the same shops. */
export default {
  serve(api, { shops, estates, providers, entities, people, ledger, chats, goods, orders }) {
    const types = new Collection('店铺类型', shopTypes)
    const settings = structuredClone(kept)
    const settingsOf = (number: string) => (settings[number] ??= {})
    const typeOf = (call: Call) => types.get(call.text('typeNo'))

    /** Sellers run apps, and apps have shops: a shop is its seller's. */
    const ownerOf = ({ number, ownerNo = '' }: Shop) => entities.above(number, '3') ?? entities.find(ownerNo)!
    const entityList = (shop: Shop) => {
      const { number, type, name, inviteCode } = ownerOf(shop)
      return [{ entityNo: number, entityType: type, entityName: name, entityInviteCode: inviteCode }]
    }
    /** Who may act for one shop adds and deletes none. */
    const runs = (call: Call, number: string) => entities.theirs(call).includes(number)
    const clientList = [
      { type: '0', url: 'https://shop.shanwai.example', relatedNo: '-1' },
      { type: '1', url: 'pages/index', originalId: 'gh_shanwai', relatedNo: '930001' },
    ]

    api.get('/sellerShop/v2/list', [...operator, 'pageNo'], (call) => {
      const theirs = entities.theirs(call)
      const within = entities.of(call).filter((party) => theirs.includes(party))
      return shops.list({
        where(shop) {
          const owner = ownerOf(shop)
          const { text } = call
          const field = SEARCHED[text('conditionType')]
          const searched: Record<string, string | undefined> = {
            number: shop.number,
            entityNo: owner.number,
            inviteCode: owner.inviteCode,
          }
          return (
            [shop.number, shop.makerNo ?? ''].some((one) => within.includes(one)) &&
            (text('deleteFlag') === '1') === !!shop.deleted &&
            (!text('entityType') || text('entityType') === owner.type) &&
            (!text('entityNo') || text('entityNo') === owner.number) &&
            (!field || !!searched[field]?.includes(text('conditionValue')))
          )
        },
        show: (shop) => ({
          number: shop.number,
          name: shop.name,
          logo: shop.logo,
          clientList,
          entityList: entityList(shop),
          ownerEntityInfo: entities.infoOf(ownerOf(shop).number),
          createTime: daysAgo(Number(shop.number) - 199_900, '10:12'),
        }),
        beside: () => ({ createFlag: runs(call, call.text('operatedEntityNo')) }),
      })(call)
    })

    api.get('/sellerShop/v2/detail', ['number'], (call) => {
      const shop = shops.own(call)
      const { orgInfoRegister, storeInfo, serviceProviderNo, applicantNo, ...more } = settingsOf(shop.number)
      const owner = ownerOf(shop)
      const customer = entities.find(String(shop.customerNo || applicantNo))
      const account = (code: string) => {
        const { number, amount } = ledger.of(shop.number, code)
        return { accountNo: number, amount: amount.toFixed(2) }
      }
      return {
        mdata: {
          basicInfo: {
            ...more,
            number: shop.number,
            name: shop.name,
            logo: shop.logo,
            ownerEntityInfo: entities.infoOf(shop.ownerNo ?? ''),
            serviceContentName: types.find(String(more.serviceContentNo))?.name,
            sellerEntityNo: owner.number,
            entityList: entityList(shop),
            clientList,
          },
          serviceProvider: providers.find(String(serviceProviderNo ?? '')),
          orgInfoRegister,
          storeInfo,
          relatedCustomerInfo: customer && {
            entityNo: customer.number,
            entityName: customer.name,
            inviteCode: customer.inviteCode,
          },
          baseAccount: account('0'),
          goodsAmountAccount: account('6'),
          pointAccount: account('1'),
          consumerCardAccount: account('2'),
          editFlag: runs(call, owner.number),
        },
      }
    })

    api.post('/sellerShop/v2/createOrUpdate', operator.slice(0, 2), (call) => {
      const { text, sent } = call
      const person = people.loggedIn(call)
      const isApplication = text('status') === '1'
      const known = shops.find(text('number'))
      const before = known?.customerNo
      const ownerNo = text('ownerEntityNo') || known?.ownerNo || APP_NO
      // An application waits until whoever runs the app has looked at the shop and saved whose it is.
      const named = entities.theirs(call).includes(ownerNo) && text('relatedCustomerNo')
      const save = shops.save(
        () => ({
          // Some types of shops ask for neither.
          name: text('name') || known?.name || `${person.nickname}的店铺`,
          logo: text('logo') || known?.logo || picture('logo.svg'),
          ownerNo,
          customerNo: named || known?.customerNo,
        }),
        'number',
        { ...NEW_SHOP, phone: person.phone },
      )
      const { number } = save(call).mdata as { number: string }
      const fields = BASIC.filter((field) => field in sent).map((field) => [field, sent[field]])
      Object.assign(settingsOf(number), Object.fromEntries(fields))
      const { name } = shops.get(number)
      const sellerNo = entities.above(number, '3')!.number
      if (isApplication) {
        settingsOf(number).applicantNo = person.customerNo
        Object.assign(person, { owningSellerShop: true, owningSellerShopNo: number })
        chats.tell(person.customerNo, sellerNo, `我申请开店“${name}”，请在“店铺”里查看，并保存店主。`)
      }
      if (named && named !== before && named === settingsOf(number).applicantNo)
        chats.tell(sellerNo, named, `你的店铺“${name}”已通过审核，重新打开应用后，在“我的”里管理它。`)
      return { mdata: { data: number } }
    })

    /* Estates are kept alike. */
    api.post('/sellerShop/v2/settings', ['number'], (call) => {
      const { number } = (estates.find(call.text('number')) ? estates : shops).own(call)
      settingsOf(number).chatEntityType = call.text('chatEntityType')
    })
    api.get('/sellerShop/v2/delete', ['number', ...operator], (call) => {
      const shop = shops.own(call)
      const { number } = shop
      const isOf = ({ ownerNo }: Row) => ownerNo === number
      if (settingsOf(number).defaultFlag === '1') throw new Refusal('默认店铺不能删除')
      if (orders.rows.some((order) => isOf(order) && ['0', '1'].includes(order.status)))
        throw new Refusal('店铺还有未发货的订单，不能删除')
      const filled = ledger.accounts.rows.find((account) => isOf(account) && account.amount)
      if (filled) throw new Refusal(`店铺的${ledger.nameOf(filled)}还有余额，不能删除`)
      shop.deleted = true
      goods.rows.filter(isOf).forEach(goods.throwAway)
      // Whoever had applied for it can apply for another.
      const applicant = people.rows.find(({ owningSellerShopNo }) => owningSellerShopNo === number)
      if (applicant) Object.assign(applicant, { owningSellerShop: false, owningSellerShopNo: '' })
    })
    api.get('/appRenovationTarget/shopManageTarget', ['shopNo'], () => ({
      ldata: ['69', '70', '71', '72', '94', '109'] as unknown as object[],
    }))

    /* ---- shop types ---- */

    /** Each seller has its own; customers apply to that of the app. */
    const sellerOf = ({ text }: Call) =>
      (entities.above(text('operateEntityNo'), '3') ?? entities.above(APP_NO, '3')!).number
    const typesOf = (call: Call) => types.rows.filter(({ ownerNo }) => ownerNo === sellerOf(call))
    api.get('/globalSetting/list', operator, (call) => ({ ldata: typesOf(call) }))
    api.post('/globalSetting/save', ['saveList'], (call) => {
      const others = types.rows.filter(({ ownerNo }) => ownerNo !== sellerOf(call))
      const saved = call.json<ShopType[]>('saveList') ?? []
      const read = (info: Item) => ({
        ...info,
        ...(info.attribute && { attribute: JSON.parse(String(info.attribute)) as object }),
      })
      const rows = saved.map((type, index) => {
        const typeNo = type.typeNo || `92${Date.now() % 1e6}${index}`
        return { ...type, number: typeNo, typeNo, ownerNo: sellerOf(call), infoList: type.infoList.map(read) }
      })
      types.rows.splice(0, Infinity, ...others, ...rows)
    })
    api.get('/globalSetting/typeInfo', ['operateEntityNo'], (call) => ({
      ldata: typesOf(call)
        .filter(({ status }) => !status)
        .map(({ typeNo, name }) => ({ typeNo, name })),
    }))
    api.get('/globalSetting/settingInfo', ['typeNo'], (call) => ({
      ldata: typeOf(call).infoList.filter(({ infoType }) => String(infoType) === call.text('infoType')),
    }))
  },
  examples: {
    'packageManager1/shop/shop-detail': { shopNo: SHOP_NO },
    'packageManager1/shop/shop-main-info': { type: 'update', number: SHOP_NO },
    'packageManager1/shop/order-shop': {
      typeNo: '910003',
      operateEntityNo: '300001',
      operateEntityType: '7',
    },
  },
} satisfies SampleFeature
