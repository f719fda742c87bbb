import type { SampleFeature } from '..'
import type { Call } from '../api'
import { Collection, isWithin } from '../collection'
import type { Person } from '../data/people'
import { teamOf, userRecord } from '../personas'

const levels = ['队长', '高级队长', '金牌队长']

/** Users' teams, and the levels that captains get in advance. */
export default {
  serve(api, records) {
    const { people } = records
    const personOf = (call: Call): Person => people.get(call.text('userNo'))

    api.get('/user/getTeamRelationTypeList', ['userNo'], () => ({
      ldata: [
        { teamRelationType: 1, teamRelationComment: '直接邀请' },
        { teamRelationType: 2, teamRelationComment: '间接邀请' },
      ],
    }))
    api.get('/user/newTeamManagement', ['userNo', 'pageNo', 'pageSize'], (call) => {
      const owner = personOf(call)
      const { text } = call
      return new Collection('成员', teamOf(people.rows, owner)).list({
        same: ['inviteCode'],
        contains: { nickname: 'nickName', phone: 'mobilePhone' },
        time: {
          registerTime: ['registerStartTime', 'registerEndTime'],
          joinTime: ['joinStartTime', 'joinEndTime'],
        },
        where: ({ invitedBy, joinTime }) =>
          (!text('teamRelationType') ||
            (text('teamRelationType') === '1') === (invitedBy === owner.inviteCode)) &&
          isWithin(joinTime, text('beValidCaptainStartTime'), text('beValidCaptainEndTime')),
        show: (person) => userRecord(records, person),
        beside: () => ({ inviteCodeAndNickName: `${owner.inviteCode}(${owner.nickname})` }),
      })(call)
    })
    api.get('/businessEntity/getTeamRelations', ['userNo', 'pageNo', 'pageSize'], (call) => {
      const inviter = people.byAccount(personOf(call).invitedBy)
      const above = inviter && people.byAccount(inviter.invitedBy)
      const rows = [
        ['邀请人', inviter],
        ['邀请人的邀请人', above],
      ] as const
      return {
        ldata: rows.flatMap(([relation, person]) =>
          person && call.text('pageNo') === '1'
            ? { relation, userNo: person.number, inviteCode: person.inviteCode, nickName: person.nickname }
            : [],
        ),
      }
    })

    /* ---- levels in advance ---- */

    const expiry = new Map<string, string>()
    let negotiated = 3
    api.get('/preSetDistRole/showUserPreSetDistRoleMsg', ['userNo'], (call) => {
      const { number, nickname, inviteCode, distributionRole, preSetRole } = personOf(call)
      return {
        mdata: {
          userPreSetDistRoleMsgDto: {
            nickName: nickname,
            inviteCode,
            actualRole: levels[Number(distributionRole)],
            choiceRoleMap: levels.slice(1).map((value, index) => ({ key: index + 1, value })),
            preSetDistRole: levels[Number(preSetRole ?? -1)] ?? '',
            expireTimeStr: expiry.get(number) ?? '',
            expireFlag: expiry.get(number) ? '生效中' : '',
          },
        },
      }
    })
    api.post('/preSetDistRole/updateUserPreSetDistRole', ['userNo', 'preSetDistRole'], (call) => {
      const person = personOf(call)
      person.preSetRole = call.text('preSetDistRole')
      expiry.set(person.number, call.text('expireTimeStr'))
    })
    api.get('/preSetDistRole/showPreSetSeniorCaptRoleAmount', ['userNo'], () => ({
      mdata: {
        preSetSeniorCaptRoleAmountDto: {
          totalNumStr: '5',
          remainNumStr: '4',
          basicsNumStr: '3',
          talkNumStr: '2',
        },
      },
    }))
    api.get('/preSetDistRole/showPreSetDistRoleAmount', ['type'], () => {
      const golden = 7 + negotiated
      return {
        mdata: {
          bizPreSetRoleAmountDto: {
            goldenTutorTotalNumStr: String(golden),
            goldenTutorRemainNumStr: String(golden - 3),
            goldenTutorBasicsNumStr: '2',
            goldenTutorDepositNumStr: '3',
            goldenTutorSysCostNumStr: '2',
            goldenTutorTalkNumStr: String(negotiated),
            tutorTotalNumStr: String(20 + golden * 10),
            tutorRemainNumStr: String(12 + golden * 10),
            tutorBasicsNumStr: '20',
            operatorMarginAccountFeeStr: '30000.00',
            sysCostFeeStr: '20860.00',
            goldenTutorPerSetTutorBasicsNumStr: '3',
            goldenTutorPerSetTutorTalkNumStr: '2',
            goldenTutorPerSetTutorRemainNumStr: '4',
          },
        },
      }
    })
    api.post('/preSetDistRole/updateNegotiationNumForGoldenCapt', ['bizNo', 'negotiationNum'], ({ text }) => {
      negotiated = Number(text('negotiationNum'))
    })
  },
  examples: {
    'packageManager9/team/index': { userNo: '400001' },
    'packageManager9/team/relation': { userNo: '400113' },
    'packageManager9/preset-level/preset-level': { type: '1', userNo: '400104' },
    'packageManager9/preset-level/system-preset-amount': { bizNo: '500001' },
  },
} satisfies SampleFeature
