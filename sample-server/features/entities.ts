import type { SampleFeature } from '..'
import { hostOf, operator, type Call } from '../api'
import type { Terminal } from '../data/terminals'
import { SYSTEM, type Entity } from '../entities'
import { APP_NO } from './app'

const HOME = '/shopPages/home/first'
/** Where a terminal shows a page of an app. */
function placeOn(
  { number, type, name, enableSwitchAppByQueryParam }: Terminal,
  address: string,
  host: string,
) {
  const url = { 0: address, 1: address, 2: `${host}/mweb${address}` }[type]
  return {
    number,
    type,
    name,
    url: url ?? address.slice(1),
    enableSwitchAppByQueryParam,
    ...(type === '3' && { originalId: 'gh_sample000001' }),
  }
}

/** Where customers see a shop, a business card or an article. */
const places: Record<string, (call: Call) => string> = {
  1: ({ text }) => `/packageCustomer1/home/shop?sellerShopNo=${text('operatedEntityNo')}`,
  2: ({ text }) => `/packageCustomer1/name-card/detail?cardNo=${text('cardNo')}`,
  3: ({ text }) => `/packageCustomer1/article/article-info?number=${text('articleNo')}`,
}

/** What console pages choose from: entities, their shops, and terminals to look at things on. */
export default {
  serve(api, { apps, entities, people, terminals }) {
    /** With all that is below it. */
    const branch = ({ number, type, name, inviteCode }: Entity): object => ({
      entityNo: number,
      entityName: name,
      entityType: type,
      inviteCode,
      ...(type === '0' && { selfSetNickName: name }),
      childList: entities.below(number).map(branch),
    })
    const isMeant = (entity: Entity, text: string): boolean =>
      [entity.number, entity.inviteCode].includes(text) ||
      entities.below(entity.number).some((child) => isMeant(child, text))
    api.get('/entity/selectList', [...operator, 'searchContent'], ({ text }) => ({
      ldata: entities
        .below(SYSTEM)
        .filter((entity) => isMeant(entity, text('searchContent')))
        .map(branch),
    }))
    /* Only shops are chosen so. */
    api.get('/entity/popSelectList', [...operator, 'entityType'], (call) => ({
      ldata: entities.shopsOf(call).filter(({ ownerNo }) => ownerNo === call.text('operatedEntityNo')),
    }))

    api.get('/terminal/previewList', [...operator, 'bizType'], (call) => {
      const path = places[call.text('bizType')]?.(call) ?? HOME
      const app = apps.get(entities.above(call.text('operatedEntityNo'), '8')?.number ?? APP_NO)
      const inviter = people.of(call)?.inviteCode ?? ''
      const address = `${path}${path.includes('?') ? '&' : '?'}appNo=${app.number}&sourceInviteCode=${inviter}`
      const clientList = terminals.rows.map((one) => placeOn(one, address, hostOf(call)))
      return { ldata: [{ number: app.number, name: app.name, clientList }] }
    })
  },
} satisfies SampleFeature
