/*
 * Stores what members tell of themselves and their emergency contacts. The profile goes into the
 * person's record along with an audit state, which `clubTalents.ts` reads and moves on; contacts
 * sit in a map keyed by the person.
 */
import type { SampleFeature } from '..'
import { Refusal } from '../api'
import type { Person } from '../people'
import { tellProfile } from '../profile'

interface Contact {
  name: string
  realPhone: string
  /**
   * The masked form, made afresh for each answer and not stored, hence optional.
   */
  phone?: string
}

/** How friends see a member; the first has number 880001. */
export const LABELS =
  '爱笑 细心 慢性子 会讲故事 守时 会做饭 爱喝茶 早起 夜猫子 爱爬山 会拍照 喜欢猫 喜欢狗 话不多 路痴 手巧 爱唱歌 会修东西'

/** What members of the club tell of themselves, and whom to call when something feels wrong. */
export default {
  serve(api, { people }) {
    // Numbers follow the order of the words, and `clubTalents.ts` turns them back by position, so
    // a new word belongs at the end.
    const labels = LABELS.split(' ').map((name, index) => ({ number: 880001 + index, name }))
    api.get('/bindDataConfig/getLabelList', [], () => ({ ldata: labels }))

    api.post('/talentAuthAudit/editRealPersonaAuth', ['number', 'customerInfo'], (call) => {
      const person = people.loggedIn(call)
      // State '3' closes the profile; from any other it can be sent again and waits as '2'.
      if (person.infoCollectAuditStatus === '3') throw new Refusal('审核已通过，无需再次提交')
      tellProfile(person, call.json<Record<string, unknown>>('customerInfo')!)
      person.infoCollectAuditStatus = '2'
    })

    /* ---- emergency contacts ---- */

    const contacts = new Map<Person, Contact[]>([
      [
        people.byAccount('13800000000')!,
        [
          { name: '林妈妈', realPhone: '13600002274' },
          { name: '沈清禾', realPhone: '15800003316' },
        ],
      ],
    ])
    // Masks the middle of the last eleven digits: 13600002274 becomes 136****2274.
    api.get('/customerInfo/getEmergencyContact', [], (call) => ({
      ldata: (contacts.get(people.loggedIn(call)) ?? []).map((contact) => ({
        ...contact,
        phone: contact.realPhone.replace(/(\d{3})\d{4}(\d{4})$/, '$1****$2'),
      })),
    }))
    api.post('/customerInfo/saveEmergencyContact', [], (call) => {
      const list = call.json<Contact[]>('emergencyContactList')
      if (!list) throw new Refusal('请添加紧急联系人')
      if (list.length > 3) throw new Refusal('最多添加三位紧急联系人')
      // Replaces the whole list, so an empty one removes all contacts.
      contacts.set(
        people.loggedIn(call),
        list.map(({ name, realPhone }) => ({ name, realPhone })),
      )
    })
  },
} satisfies SampleFeature
