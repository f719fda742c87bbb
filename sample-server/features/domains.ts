import type { SampleFeature } from '..'
import { Refusal, type Call } from '../api'
import { sentFields } from '../collection'
import { newDomain, type Domain } from '../data/domains'
import { SYSTEM } from '../entities'
import { now } from '../time'

const LIST = { entityType: '2', entityNo: '-1' }

/** The addresses under which pages and codes are served. The platform's own are there for everybody. */
export default {
  serve(api, { domains, entities, people, operations }) {
    const show = ({ ownerNo = '', createUserNo, ...domain }: Domain) => {
      const owner = entities.find(ownerNo)
      const creator = people.rows.find(({ number }) => number === createUserNo)
      return {
        ...domain,
        entityNo: ownerNo,
        entityType: owner?.type,
        entityNickname: owner?.inviteCode && owner.name,
        entityInviteCode: owner?.inviteCode,
        commonFlag: ownerNo === SYSTEM ? '1' : '0',
        createUserNo,
        createUserInviteCode: creator?.inviteCode,
        createUserNickname: creator?.nickname,
      }
    }

    const isWanted = ({ ownerNo = '', recycleFlag }: Domain, { text }: Call) => {
      const whose = ownerNo === text('entityNo') ? '1' : ownerNo === SYSTEM ? '2' : ''
      return (
        recycleFlag === (text('recycleFlag') || '0') &&
        (text('backgroundType') === '2' || (text('type') === '0' ? !!whose : whose === text('type')))
      )
    }
    /** A switch that is off in the filter is no condition. */
    const hasFlags = (domain: Domain, { text }: Call) =>
      (['asEntryDomain', 'asLandingDomain', 'forGeneral', 'forShopping'] as const).every(
        (name) => text(name) !== '1' || domain[name] === '1',
      )
    const list = (isOffered: (domain: Domain) => boolean = () => true) =>
      domains.list({
        contains: ['name'],
        same: ['weChatBanStatus', 'alipayBanStatus'],
        where: (domain, call) => isWanted(domain, call) && hasFlags(domain, call) && isOffered(domain),
        show,
      })
    const needs = ['backgroundType', 'pageNo', 'type']
    api.get('/systemBackground/getDomainList', needs, list())
    api.get(
      '/systemBackground/getEnableDomainList',
      needs,
      list(({ status }) => status === '1'),
    )
    api.get('/systemBackground/getDomainDetail', ['number', 'backgroundType'], (call) => ({
      mdata: { domainResponseDto: show(domains.seen(call)) },
    }))

    const save = domains.save(
      (call) => {
        const { text } = call
        const isGone = text('recycleFlag') === '1'
        return {
          ...Object.fromEntries(
            Object.entries(sentFields(call)).map(([name, value]) => [
              name,
              typeof value === 'number' ? String(value) : (value as unknown),
            ]),
          ),
          recycleFlag: isGone ? '1' : '0',
          ...(isGone && { recycleTime: text('recycleTime') || now() }),
          ownerNo: text('entityNo'),
          ...(!text('number') && { createUserNo: people.loggedIn(call).number }),
        }
      },
      'number',
      newDomain,
    )
    api.post(
      '/systemBackground/insertOrUpdateDomain',
      ['name', 'backgroundType', 'executionType', 'entityNo'],
      (call) => {
        const { text } = call
        const isTaken = domains.rows.some(
          ({ name, number }) => name === text('name') && number !== text('number'),
        )
        if (isTaken) throw new Refusal('域名已存在')
        const { number } = save(call).mdata as Domain
        operations.write(call, 'domain', number, { type: text('number') ? 1 : 0, objectRemark: text('name') })
      },
    )
  },
  examples: {
    'packageManager1/domain/list': LIST,
    'packageManager1/domain/domain-recovery': LIST,
    'packageManager1/domain/detail': { ...LIST, type: 'detail', number: '910001' },
  },
} satisfies SampleFeature
