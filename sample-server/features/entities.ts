import type { SampleFeature } from '..'
import { operator, Refusal } from '../api'
import { SYSTEM, type Entity } from '../entities'
import { APP_NO } from './app'

export const terminals = [
  { number: '1', type: '0', name: '山外小集', url: `/shopPages/home/first?appNo=${APP_NO}` },
  { number: '2', type: '1', name: '山外小集', url: `/shopPages/home/first?appNo=${APP_NO}` },
  { number: '3', type: '2', name: '官网商城', url: 'https://m.shanwai.example/mweb/shopPages/home/first' },
  { number: '4', type: '3', name: '山外小集', url: 'pages/home/index', originalId: 'gh_sample000001' },
  { number: '5', type: '4', name: '山外小集', url: 'pages/home/index' },
]

/** What console pages choose from: entities, their shops, and terminals to look at things on. */
export default {
  serve(api, { entities }) {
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
    api.get('/entity/popSelectList', [...operator, 'entityType'], ({ text }) => ({
      ldata: entities.below(text('operatedEntityNo')).filter(({ type }) => type === text('entityType')),
    }))

    api.get('/terminal/previewList', [...operator, 'bizType'], ({ text }) => {
      if (text('bizType') === '3' && !text('articleNo')) throw new Refusal('缺少参数：articleNo')
      return { ldata: [{ number: 'g1', name: '山外小集', clientList: terminals }] }
    })
  },
} satisfies SampleFeature
