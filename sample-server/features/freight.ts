import type { SampleFeature } from '..'
import { pickupOf } from '../addresses'
import type { Row } from '../collection'
import { nameOfDivision } from '../data/administrativeDivisions'
import { SHOP_NO } from './app'

interface Cost {
  /** Numbers of regions; none for everywhere. */
  areaScope: string[]
  costConfigInfos: object[]
}

interface Template extends Row {
  name: string
  defaultFlag: string
  selfPickAddressNoList: string[]
  costTypeConfigInfos: { type: string; enableStatus?: number; costInfos: Cost[] }[]
  [field: string]: unknown
}

const fee = (pricingMethod: number, ...amounts: number[]) => ({
  number: `73${pricingMethod}${amounts.join('')}`,
  pricingMethod,
  initialCount: amounts[0],
  initialAmount: amounts[1],
  continuationCount: amounts[2],
  continuationAmount: amounts[3],
})
const everywhere = (...costConfigInfos: object[]): Cost => ({ areaScope: [], costConfigInfos })

const templates: Template[] = [
  {
    number: '430001',
    ownerNo: SHOP_NO,
    name: '茶与点心',
    defaultFlag: '1',
    refundDistributeMethod: '0',
    refundCostOrder: ['0', '1', '2', '3', '4', '5'],
    selfPickEnableStatus: 1,
    selfPickAddressNoList: ['420001', '420002'],
    costTypeConfigInfos: [
      { type: '1', costInfos: [everywhere()] },
      {
        type: '2',
        costInfos: [
          everywhere(fee(1, 1, 8, 1, 2)),
          { areaScope: ['650100', '540100'], costConfigInfos: [fee(1, 1, 18, 1, 12)] },
        ],
      },
      { type: '3', enableStatus: 1, costInfos: [everywhere()] },
      { type: '4', enableStatus: 2, costInfos: [everywhere()] },
      { type: '5', enableStatus: 2, costInfos: [everywhere()] },
    ],
  },
  {
    number: '430002',
    ownerNo: SHOP_NO,
    name: '大件家具',
    defaultFlag: '0',
    refundDistributeMethod: '1',
    refundCostOrder: ['0', '3', '2', '1', '4', '5'],
    selfPickEnableStatus: 2,
    selfPickAddressNoList: [],
    costTypeConfigInfos: [
      { type: '2', costInfos: [everywhere(fee(2, 1, 60, 1, 40))] },
      { type: '4', enableStatus: 1, costInfos: [everywhere(fee(0, 1, 15, 1, 15))] },
    ],
  },
]

/** What sending costs: each shop has templates of its own. */
export default {
  serve(api, { owned, goods, addresses, entities }) {
    const records = owned('物流模板', templates)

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
          const address = addresses.find(number)
          return address ? pickupOf(address) : []
        }),
      }
    }

    const ofGood = (number: string) => {
      const { ownerNo, record } = goods.get(number)
      const own = records.rows.filter((template) => template.ownerNo === ownerNo)
      return (
        own.find((template) => template.number === record?.freightTemplateNo) ??
        own.find(({ defaultFlag }) => defaultFlag === '1')
      )
    }

    api.get('/freightTemplate/list', ['operatedEntityNo|pageNo'], records.list({ show: shown }))
    api.get('/freightTemplate/detail', ['templateNo|productNo'], ({ text }) => {
      const template = text('templateNo') ? records.get(text('templateNo')) : ofGood(text('productNo'))
      return { mdata: template && shown(template) }
    })
    api.post('/freightTemplate/save', ['name', 'shopNo'], (call) => {
      call.sent.ownerEntityNo = call.text('shopNo')
      return records.save()(call)
    })
    api.post('/freightTemplate/delete', ['number'], records.delete())
  },
  examples: { 'packageManager1/freight/add-freight': { number: '430001' } },
} satisfies SampleFeature
