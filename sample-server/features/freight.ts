import type { SampleFeature } from '..'
import { ofShop, pickupOf } from '../addresses'
import { nameOfDivision } from '../data/administrativeDivisions'
import type { Template } from '../data/freight'

/** What sending costs, as sellers set it. */
export default {
  serve(api, { freight, goods, addresses, entities }) {
    function shown(template: Template) {
      const shop = entities.find(template.ownerNo ?? '')
      const owner = entities.find(shop?.ownerNo ?? '')
      const regions = template.costTypeConfigInfos.flatMap(({ costInfos }) =>
        costInfos.flatMap(({ areaScope }) => areaScope),
      )
      return {
        ...template,
        entityInfo: owner && entities.infoOf(owner.number),
        areaIdNameMap: Object.fromEntries(regions.map((number) => [number, nameOfDivision(number)])),
        ownerEntityNo: owner?.number,
        ownerEntityType: owner?.type,
        ownerEntityName: owner?.name,
        shopNo: shop?.number,
        shopName: shop?.name,
        selfPickAddressInfos: template.selfPickAddressNoList.flatMap((number) => {
          const address = ofShop(addresses.find(number))
          return address ? pickupOf(address) : []
        }),
      }
    }

    api.get('/freightTemplate/list', ['operatedEntityNo|pageNo'], freight.list({ show: shown }))
    api.get('/freightTemplate/detail', ['templateNo|productNo'], ({ text }) => {
      const template = text('templateNo')
        ? freight.get(text('templateNo'))
        : freight.ofGood(goods.get(text('productNo')))
      return { mdata: template && shown(template) }
    })
    api.post('/freightTemplate/save', ['name', 'shopNo'], (call) => {
      call.sent.ownerEntityNo = call.text('shopNo')
      return freight.save()(call)
    })
    api.post('/freightTemplate/delete', ['number'], freight.delete())
  },
  examples: { 'packageManager1/freight/add-freight': { number: '430001' } },
} satisfies SampleFeature
