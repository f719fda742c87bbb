/*
 * Tells the app at its start which tenant and shop it runs for, and later who is logged in and
 * what they have. The handlers read the shared sample data and reshape it into the fields the
 * pages expect, without changing it. Where a visitor may be unknown, people.of is asked and its
 * result tested; where a person is needed, people.loggedIn is.
 */
import type { SampleFeature } from '..'
import type { Call } from '../api'
import { isValid } from '../data/resourcePackages'
import { levelOf } from '../personas'
import { createStorefront } from '../storefront'

/**
 * Also the owner of the sample alliance accounts, media and positions, so changing it moves them
 * too.
 */
export const APP_NO = '100001'
export const SHOP_NO = '200001'

/**
 * The same for every shop, as shopOf adds it to whichever it describes.
 */
const supportedRights = {
  sevenDaysRights: [{ name: '七天无理由退货', description: '签收七天内，商品完好可无理由退货' }],
  deliveryRights: [{ name: '48小时发货', description: '付款后48小时内发出，节假日顺延' }],
  afterSalesRights: [
    { name: '破损包赔', description: '瓷器、玻璃运输破损，拍照即赔' },
    { name: '极速退款', description: '退货寄出后即刻退款' },
  ],
}

/** The tenant, its shop, and who is logged in. */
export default {
  serve(api, sample) {
    const { people, entities, apps, shops, ledger, resourcePackages } = sample
    const { pageFor } = createStorefront(sample)
    const shopOf = (number: string) => {
      const { name, logo } = shops.get(number)
      // A shop with no seller above it is still answered, with sellerEntityNo left undefined.
      const sellerEntityNo = entities.above(number, '3')?.number
      return { number, name, avatarUrl: logo, sellerEntityNo, supportedRights }
    }
    const appOf = ({ text }: Call) => {
      // An empty number means this tenant.
      const app = apps.get(text('number') || APP_NO)
      return {
        mdata: {
          number: app.number,
          name: app.name,
          logoImgUrl: app.logo,
          organizationName: app.company,
          email: app.email,
        },
      }
    }

    /* The first page comes along, so that the app needs no request of its own for it. */
    api.get('/terminal/config', [], (call) => ({
      mdata: { finalAppNo: APP_NO, enableSwitchAppByQueryParam: '1', pagesConfig: [pageFor(call, '1')] },
    }))
    api.get('/app/info', ['number'], appOf)
    /* Without one, what is shared leads to where the app runs. */
    api.get('/tool/getDomain', [], () => ({ mdata: { domain: '' } }))
    api.get('/tool/getEnv', [], () => ({ mdata: { env: '0' } }))
    api.post('/session/reportInteract', [], () => ({ mdata: {} }))
    api.post('/frontEndError/mweb', ['errorMsg'], () => {})
    api.get('/version/versionUpdateStatus', [], () => ({ mdata: { updateType: 3, isValid: 0 } }))

    api.get('/sellerShop/getDefaultSellerShopInfo', [], () => ({ mdata: shopOf(SHOP_NO) }))
    api.get('/sellerShop/getSellerShopInfo', ['sellerShopNo'], ({ text }) => ({
      mdata: shopOf(text('sellerShopNo')),
    }))
    api.get('/sellerEntity/switchList', [], (call) => {
      const person = people.loggedIn(call)
      return {
        ldata: entities.sellersOf(person).map((seller) => {
          // The first manager counts as the keeper, so a seller needs at least one. Comparing
          // keeper with person below relies on both lookups giving the same object, not a copy;
          // the caller's own sellers get '0', those they help manage '1'.
          const keeper = people.get(seller.managers![0]!)
          const { inviteCode, nickname } = keeper
          return {
            entityNo: seller.number,
            entityName: seller.name,
            inviteCode: seller.inviteCode,
            manageType: keeper === person ? '0' : '1',
            ownerUserInfo: { inviteCode, nickname, selfSetNickName: nickname },
          }
        }),
      }
    })
    api.get('/sellerEntity/defaultInfo', ['sellerEntityNo'], ({ text }) => {
      // Goes down two steps: the seller's oldest app, then that app's oldest shop. Without an app
      // the second search matches nothing, so that a shop with no owner isn't taken for theirs.
      const app = entities.oldest('8', ({ ownerNo }) => ownerNo === text('sellerEntityNo'))
      const shop = entities.oldest('6', ({ ownerNo }) => !!app && ownerNo === app.number)
      return {
        mdata: {
          appInfo: entities.nameOf(app?.number),
          shopInfo: entities.nameOf(shop?.number),
        },
      }
    })

    api.get('/getLoginStatus', [], (call) => ({ mdata: { loginStatus: people.of(call) ? 1 : 0 } }))
    api.get('/user/getSellerShopUserInfo', [], (call) => {
      const person = people.loggedIn(call)
      const theirs = entities.theirs(call)
      // Counts packages of whatever the caller stands for, leaving out those no longer valid.
      const packages = resourcePackages.rows.filter((row) => theirs.includes(row.ownerNo) && isValid(row))
      // The order of the codes decides which account lands in which name: '0' money, '1' points,
      // '2' card. Money and card are answered with two decimals, 12.5 as '12.50', points as they
      // are.
      const [money, points, card] = ['0', '1', '2'].map((code) => ledger.of(person.customerNo, code))
      // Later fields replace earlier ones, so password must stay below the spread of person: the
      // page learns that one is set, not what it is.
      return {
        mdata: {
          ...person,
          ...levelOf(sample, person),
          resourcePackageCount: String(packages.length),
          password: person.password && '已设置',
          accountBalanceNo: money!.number,
          accountBalanceAmount: money!.amount.toFixed(2),
          pointAccountBalanceAmount: String(points!.amount),
          consumerAccountBalanceAmount: card!.amount.toFixed(2),
        },
      }
    })
    api.get('/user/getInformation', [], (call) => {
      const person = people.loggedIn(call)
      // Takes the password out and keeps the rest. The underscore is just a name for what is
      // dropped.
      const { password: _, ...user } = { ...person, ...levelOf(sample, person) }
      const { nickname: displayNickname, registerTime: sourceInviteCodeUpdateTime } = user
      // Spread last in the answer, so these win over fields of the same name. The display name is
      // the nickname, and the invite code dates from registration.
      const told = { displayNickname, sourceInviteCodeUpdateTime, selfSetNickname: '', validDistRole: '1' }
      return { mdata: { user: { ...user, ...told } } }
    })
    api.get('/user/getAgreementAndPolicy', [], () => {})
  },
} satisfies SampleFeature
