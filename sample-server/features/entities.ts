import type { SampleFeature } from '..'
import { Refusal } from '../api'
import { APP_NO, SHOP_NO } from './app'

interface Entity {
  entityNo: string
  entityName: string
  entityType: string
  inviteCode?: string
  selfSetNickName?: string
  childList?: Entity[]
}

const shops = [
  { number: SHOP_NO, name: '山外小集' },
  { number: '200002', name: '山外小集·茶室' },
  { number: '200003', name: '山外小集·花间' },
]

const entities: Entity[] = [
  {
    entityNo: '800001',
    entityName: '山外小集',
    entityType: '3',
    inviteCode: '8001',
    childList: [
      {
        entityNo: APP_NO,
        entityName: '山外小集',
        entityType: '8',
        childList: shops.map(({ number, name }) => ({ entityNo: number, entityName: name, entityType: '6' })),
      },
      { entityNo: '100002', entityName: '山外企业购', entityType: '8' },
    ],
  },
  {
    entityNo: '400001',
    entityName: '林满',
    entityType: '0',
    inviteCode: '826601',
    selfSetNickName: '林小满',
    childList: [{ entityNo: '300001', entityName: '林小满', entityType: '7', inviteCode: '826601' }],
  },
]

const matches = (entity: Entity, text: string): boolean =>
  entity.entityNo === text ||
  entity.inviteCode === text ||
  !!entity.childList?.some((child) => matches(child, text))

const category = (number: string, name: string, ...children: object[]) => ({ number, name, children })

const contentCategories = [
  category('-1', '默认类目'),
  category(
    '510',
    '器物志',
    category('511', '茶器', category('5111', '紫砂'), category('5112', '青瓷')),
    category('512', '香器'),
  ),
  category('520', '食单', category('521', '四时点心'), category('522', '一人食')),
  category('530', '山中来信'),
]

const goodsCategory = (number: string, name: string, ...childCategoryDtoList: object[]) => ({
  number,
  name,
  childCategoryDtoList,
})

const goodsCategories = [
  goodsCategory(
    '310',
    '茶与茶器',
    goodsCategory('311', '茶杯', goodsCategory('3111', '品茗杯'), goodsCategory('3112', '主人杯')),
    goodsCategory('312', '茶壶'),
  ),
  goodsCategory('320', '香事', goodsCategory('321', '线香'), goodsCategory('322', '香炉')),
  goodsCategory('330', '布艺'),
]

const terminals = [
  { number: '1', type: '0', name: '山外小集', url: `/shopPages/home/first?appNo=${APP_NO}` },
  { number: '2', type: '1', name: '山外小集', url: `/shopPages/home/first?appNo=${APP_NO}` },
  { number: '3', type: '2', name: '官网商城', url: 'https://m.shanwai.example/mweb/shopPages/home/first' },
  { number: '4', type: '3', name: '山外小集', url: 'pages/home/index', originalId: 'gh_sample000001' },
  { number: '5', type: '4', name: '山外小集', url: 'pages/home/index' },
]

const operator = ['operateEntityType', 'operateEntityNo', 'operatedEntityType', 'operatedEntityNo']

/** What console pages choose from: entities, their shops and categories, and terminals to look at things on. */
export default {
  serve(api) {
    api.get('/entity/selectList', [...operator, 'searchContent'], ({ text }) => ({
      ldata: entities.filter((entity) => matches(entity, text('searchContent'))),
    }))
    api.get('/entity/popSelectList', [...operator, 'entityType'], ({ text }) => {
      if (text('entityType') !== '6') throw new Refusal('不支持的主体类型')
      return { ldata: text('operatedEntityNo') === APP_NO ? shops : [] }
    })

    const owner = { entityNo: APP_NO, entityName: '山外小集', entityType: '8' }
    api.get('/category/list', [...operator, 'pageNo', 'pageSize'], ({ text }) => ({
      ldata: text('pageNo') === '1' ? [{ ...owner, tree: contentCategories }] : [],
    }))
    api.get('/sellerProduct/categoryList', [...operator, 'pageNo', 'pageSize'], ({ text }) => ({
      ldata: text('pageNo') === '1' ? [{ ...owner, categoryDtoList: goodsCategories }] : [],
    }))

    api.get('/terminal/previewList', [...operator, 'bizType'], ({ text }) => {
      if (text('bizType') === '3' && !text('articleNo')) throw new Refusal('缺少参数：articleNo')
      return { ldata: [{ number: 'g1', name: '山外小集', clientList: terminals }] }
    })
  },
} satisfies SampleFeature
