import type { SampleFeature } from '..'
import { Collection, type Row } from '../collection'
import { SHOP_NO } from './app'
import { pickups } from './buying'

interface Template extends Row {
  name: string
  defaultFlag: string
  selfPickAddressNoList: string[]
  costTypeConfigInfos: { type: string; enableStatus?: number; costInfos: object[] }[]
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
const everywhere = (...costConfigInfos: object[]) => ({ areaScope: [], costConfigInfos })

const regions: Record<string, string> = { 650100: '乌鲁木齐市', 540100: '拉萨市', 330100: '杭州市' }

const templates: Template[] = [
  {
    number: '430001',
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

/** What sending costs. */
export default {
  serve(api, { entities }) {
    const records = new Collection<Template>('物流模板', templates)
    const owner = entities.infoOf(entities.find(SHOP_NO)?.ownerNo ?? '') as Record<string, string>
    const shown = (template: Template) => ({
      ...template,
      areaIdNameMap: regions,
      entityInfo: owner,
      ownerEntityNo: owner.entityNo,
      ownerEntityType: owner.entityType,
      ownerEntityName: owner.entityName,
      shopNo: SHOP_NO,
      shopName: entities.find(SHOP_NO)?.name,
      selfPickAddressInfos: pickups.filter(({ addressNo }) =>
        template.selfPickAddressNoList.includes(addressNo),
      ),
    })
    api.get('/freightTemplate/list', ['operatedEntityNo|pageNo'], records.list({ show: shown }))
    /* Goods have the default one. */
    api.get('/freightTemplate/detail', [], ({ text }) => ({
      mdata: shown(records.find(text('templateNo')) ?? records.rows[0]!),
    }))
    api.post('/freightTemplate/save', ['name', 'shopNo'], (call) => {
      if (call.text('defaultFlag') === '1') for (const template of records.rows) template.defaultFlag = '0'
      return records.save()(call)
    })
    api.post('/freightTemplate/delete', ['number'], records.delete())
  },
  examples: { 'packageManager1/freight/add-freight': { number: '430001' } },
} satisfies SampleFeature
