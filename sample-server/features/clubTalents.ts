/*
 * Takes a talent from application to booking. The audit state, offers and service status stand in
 * the person's record, while working hours are schemes of their own to which offers point by
 * number. While the feature is set up, everybody with a service status gets sample offers, and the
 * schemes they need are made on the way. A booking then brings the parts together: it finds the
 * offer, checks the scheme's hours and adds an order.
 */
import dayjs, { type Dayjs } from 'dayjs'
import type { SampleFeature } from '..'
import { nextNumber, operator, Refusal, type Call } from '../api'
import type { Row } from '../collection'
import { nameOfDivision } from '../data/administrativeDivisions'
import { newBooking } from '../data/orders'
import type { Offer, Person } from '../people'
import { picture } from '../pictures'
import { characterOf } from '../profile'
import { LABELS } from './clubProfiles'

/**
 * Applies either to a weekday or to a fixed date; `isOpen` accepts a match on either one.
 */
interface Period {
  /** The weekday, 1 to 7, or else a date. */
  cycleType?: number
  fixedDate?: string
  timeList: { startTime: string; endTime: string }[]
}
interface Scheme extends Row {
  customerNo: string
  name: string
  cyclePeriodList: Period[]
  fixedDateList: Period[]
}

/** Whether a talent works all of so many hours. */
function isOpen({ cyclePeriodList, fixedDateList }: Scheme, start: Dayjs, hours: number): boolean {
  const date = start.format('YYYY-MM-DD')
  // Both ends are written with leading zeros, so comparing them as text gives the order in time. A
  // booking that runs past midnight ends on a later date and therefore fits no slot.
  const [from, to] = [start, start.add(hours, 'hour')].map((time) => time.format('YYYY-MM-DD HH:mm:ss'))
  // Day.js counts Sunday as 0, which `|| 7` turns into 7. The booking must fit into a single slot:
  // with 10:00 to 12:00 and 14:00 to 18:00, three hours from 14:00 pass, but three from 11:00 do
  // not.
  return [...cyclePeriodList, ...fixedDateList]
    .filter(({ cycleType, fixedDate }) => fixedDate === date || Number(cycleType) === (start.day() || 7))
    .flatMap(({ timeList }) => timeList)
    .some(({ startTime, endTime }) => `${date} ${startTime}` <= from! && to! <= `${date} ${endTime}`)
}

const AUDITS: Record<string, string> = { 2: '待审核', 3: '审核已过', 4: '审核未过' }

/** The category of tags that say what somebody is good at. */
const SKILLS = '3305'
const FIRST_TRAIT = 880001
const TRAITS = LABELS.split(' ')
/**
 * The seconds are needed because `isOpen` compares text: an end of `12:00` would sort before
 * `12:00:00` and shut out a booking that lasts until noon.
 */
const range = (startTime: string, endTime: string) => ({
  startTime: `${startTime}:00`,
  endTime: `${endTime}:00`,
})
/**
 * Each day gets its own copy of the times, so changing one day leaves the others alone.
 */
const weekly = (days: number[], ...timeList: Period['timeList']): Period[] =>
  days.map((cycleType) => ({ cycleType, timeList: structuredClone(timeList) }))

/** Talents: how they are audited, what they offer and when, and how others book them. */
export default {
  serve(api, { owned, people, entities, invitations, tagCategories, tags, orders, operations }) {
    const talentOf = (customerNo: string): Person => {
      const person = people.ofCustomer(customerNo)
      if (!person) throw new Refusal('客户不存在')
      return person
    }
    const profileOf = ({ customerInfo = {} }: Person) => customerInfo

    /* ---- applications: each person has one, whose state stands in their record ---- */

    const remarks = new Map<string, string>([['4', '照片不清晰，请重新拍摄']])
    // Derived from the customer number, so 300103 has application `A300103` and no list of
    // applications has to be kept.
    const applicationNo = ({ customerNo }: Person) => `A${customerNo}`
    function applicationOf(person: Person) {
      // Somebody without a state counts as 1. In the result, fields of the profile override those
      // listed before them, while pictures and video come last and stay as set here. Without
      // photographs the avatar is used three times.
      const status = Number(person.infoCollectAuditStatus ?? 1)
      const { photographList, videoUrl = picture('video/1.mp4'), ...profile } = profileOf(person)
      return {
        number: applicationNo(person),
        name: person.nickname,
        gender: profile.sex,
        applyTime: person.joinTime || person.registerTime,
        phone: person.phone,
        status,
        relation: {
          inviteCode: person.inviteCode,
          entityNo: person.customerNo,
          parentEntityInfo: entities.infoOf('100001'),
        },
        message: remarks.get(person.customerNo) ?? (status === 4 ? remarks.get('4') : ''),
        relatedNo: person.customerNo,
        ...characterOf(person),
        ...profile,
        pictureUrl: photographList?.map(({ imgUrl }) => imgUrl) ?? Array<string>(3).fill(person.avatarUrl),
        videoUrl,
      }
    }
    // Without a number this is the caller's own application. Somebody else's needs the consent of
    // `isShown`, by default that the caller runs the entity. A hidden application is refused in
    // the same words as one that does not exist.
    const ofNumber = (call: Call, isShown: (person: Person) => boolean = () => entities.runs(call)) => {
      const number = call.text('number')
      const own = people.loggedIn(call)
      const person = number ? people.rows.find((one) => applicationNo(one) === number) : own
      if (!person || (person !== own && !isShown(person))) throw new Refusal('申请不存在')
      return person
    }
    /** Who invites others sees who wants to come. */
    const isGuest = ({ customerNo }: Person, host: Person) =>
      invitations.rows.some(
        ({ creatorNo, applicants }) =>
          creatorNo === host.customerNo && applicants.some((one) => one.customerNo === customerNo),
      )

    api.get(
      '/infoCollect/getAuditBasicInfoList',
      operator,
      people.list({
        same: { infoCollectAuditStatus: 'auditStatus', inviteCode: 'inviteCode', customerNo: 'customerNo' },
        // Only people with an audit state are listed. `auditType` splits them by customer number:
        // 1 keeps the even ones, 2 the odd ones, and an empty one keeps both.
        where: (person, call) =>
          entities.runs(call) &&
          !!person.infoCollectAuditStatus &&
          (!call.text('auditType') || Number(person.customerNo) % 2 === Number(call.text('auditType')) - 1),
        show: applicationOf,
      }),
    )
    api.get('/talentAuthAudit/realPersonaAuthdetail', [], (call) => ({
      mdata: applicationOf(
        ofNumber(call, (person) => entities.runs(call) || isGuest(person, people.loggedIn(call))),
      ),
    }))
    api.post('/talentAuthAudit/auditStatus', ['auditStatus', 'number', ...operator], (call) => {
      const person = ofNumber(call)
      const isSent = person.infoCollectAuditStatus === '2'
      // A waiting application can only be decided, and a decided one can only be set back to
      // waiting. So '2' to '3' passes, while '2' to '2' and '3' to '4' are refused.
      if (isSent === (call.text('auditStatus') === '2')) throw new Refusal('申请状态已变化，请查看最新状态')
      person.infoCollectAuditStatus = call.text('auditStatus')
      remarks.set(person.customerNo, call.text('message'))
      operations.write(call, 'user', person.number, {
        objectRemark: person.nickname,
        propertyAfterChange: `达人认证：${AUDITS[call.text('auditStatus')]}`,
        remark: call.text('message'),
      })
    })

    /* ---- when ---- */

    const schemes = owned<Scheme>('服务时段', [])
    // Makes two schemes the first time a customer has none, then calls itself once more to find
    // them. The weekday scheme is added last, and the sample offers below rely on that by taking
    // the last one.
    function schemesOf(customerNo: string): Scheme[] {
      const own = schemes.rows.filter((scheme) => scheme.customerNo === customerNo)
      if (own.length) return own
      const add = (name: string, cyclePeriodList: Period[]) =>
        schemes.rows.push({ number: nextNumber(), customerNo, name, cyclePeriodList, fixedDateList: [] })
      add('周末全天', weekly([6, 7], range('10:00', '20:00')))
      add('默认方案', weekly([1, 2, 3, 4, 5], range('10:00', '12:00'), range('14:00', '18:00')))
      return schemesOf(customerNo)
    }
    const whose = ['customerNo', ...operator]
    api.get('/servicePeriod/list', whose, (call) => ({ ldata: schemesOf(call.text('customerNo')) }))
    api.post('/servicePeriod/save', ['name', ...whose], (call) => {
      const { text, json } = call
      // A number means changing a scheme, none means adding one. Both period lists are replaced,
      // so one that is not sent becomes empty.
      const known = text('number') ? schemes.own(call) : undefined
      const saved = {
        name: text('name'),
        cyclePeriodList: json<Period[]>('cyclePeriodList') ?? [],
        fixedDateList: json<Period[]>('fixedDateList') ?? [],
      }
      if (known) Object.assign(known, saved)
      else schemes.rows.push({ number: nextNumber(), customerNo: call.text('customerNo'), ...saved })
    })
    api.get('/servicePeriod/delete', ['number', ...whose], (call) => {
      const { number, customerNo } = schemes.own(call)
      // Works out what would remain before dropping anything, so a refusal leaves the last scheme
      // in place.
      const left = schemesOf(customerNo).filter((scheme) => scheme.number !== number)
      if (!left.length) throw new Refusal('至少保留一个方案')
      schemes.drop(number)
      // Offers that used the dropped scheme move to the first one left. Otherwise they would point
      // to nothing, and `placeOrder` checks no hours for an offer whose scheme it cannot find.
      for (const offer of talentOf(customerNo).offers ?? [])
        if (offer.servicePeriodNo === number)
          Object.assign(offer, { servicePeriodNo: left[0]!.number, servicePeriodName: left[0]!.name })
    })

    /* ---- what, and under which terms ---- */

    const skills = () => tags.rows.filter(({ categoryNo }) => categoryNo === SKILLS)
    api.get('/label/category/getListByLoginApp', ['type'], () => ({
      ldata: [
        {
          name: tagCategories.get(SKILLS).name,
          labelList: skills().map(({ number, name }) => ({ number, name })),
        },
      ],
    }))

    // Spreads sample offers by the last two digits of the customer number. For 300104 the skills
    // at 4, 6 and 7 are taken, wrapping round at the end of the list, with 3, 4 and 3 hours at
    // prices of 150, 200 and 250. The three differ as long as there are at least four skills.
    for (const person of people.rows.filter(({ serviceStatus }) => serviceStatus)) {
      const index = Number(person.customerNo) % 100
      const { number: servicePeriodNo, name: servicePeriodName } = schemesOf(person.customerNo).at(-1)!
      person.offers = [0, 2, 3].map((step, turn) => ({
        labelNo: skills()[(index + step) % skills().length]!.number,
        duration: 3 + (turn % 2),
        unitPrice: 150 + turn * 50,
        servicePeriodNo,
        servicePeriodName,
      }))
    }
    /** Where talents meet others, by their numbers. */
    const places = new Map<string, Record<string, string>>()
    // Shown for a talent until they save a place of their own.
    const HERE = { provinceNo: '330000', cityNo: '330100', districtNo: '330106', townNo: '' }
    const division = (number = '') => (number ? { number, name: nameOfDivision(number) } : undefined)

    api.get('/abilityLabel/detail', whose, (call) => {
      const { customerNo, serviceStatus = '1', offers = [] } = talentOf(call.text('customerNo'))
      return {
        mdata: {
          info: '选择你愿意和朋友一起做的事，别人可以按标签预约你',
          serviceStatus: Number(serviceStatus),
          ...placeNames(places.get(customerNo) ?? HERE),
        },
        ldata: offers,
      }
    })
    // Towns are passed on by number alone, the other levels with their names. An empty number
    // gives no entry at any level.
    const placeNames = ({ provinceNo, cityNo, districtNo, townNo }: Record<string, string>) => ({
      provinceInfo: division(provinceNo),
      cityInfo: division(cityNo),
      districtInfo: division(districtNo),
      townInfo: townNo ? { number: townNo } : undefined,
    })
    api.post('/abilityLabel/save', ['serviceStatus', ...whose], (call) => {
      const { text } = call
      const person = talentOf(call.text('customerNo'))
      const place = ['provinceNo', 'cityNo', 'districtNo', 'townNo'].map((name) => [name, text(name)])
      // Place, offers and status are all replaced by what is sent; without a list of labels the
      // talent offers nothing any more.
      places.set(person.customerNo, Object.fromEntries(place) as Record<string, string>)
      person.offers = call.json<Offer[]>('labelParamList') ?? []
      person.serviceStatus = text('serviceStatus')
      return { mdata: { faceVerifyPassed: true } }
    })

    /* ---- how others see and book them ---- */

    // Without a required field: visitors may look, too.
    api.get('/customerInfo/detail', [], ({ text }) => {
      const person = talentOf(text('customerNo'))
      const { labelNoList = [], ...profile } = profileOf(person)
      // Turns label numbers back into positions in `TRAITS`: 880003 gives 2, the third word. The
      // answer then mixes both kinds of label, with type 0 for traits and type 1 for offers that
      // can be booked.
      const traits = labelNoList.map((number) => Number(number) - FIRST_TRAIT)
      return {
        mdata: {
          avatarUrl: person.avatarUrl,
          inviteCode: person.inviteCode,
          nickName: person.nickname,
          ...characterOf(person),
          ...profile,
          serviceStatus: Number(person.serviceStatus),
          labelList: [
            ...traits.map((trait) => ({ type: 0, number: String(FIRST_TRAIT + trait), name: TRAITS[trait] })),
            ...(person.offers ?? []).map(({ labelNo, duration, unitPrice, servicePeriodNo = '' }) => ({
              type: 1,
              number: labelNo,
              name: tags.find(labelNo)?.name,
              duration,
              unitPrice,
              servicePeriodInfo: schemes.find(servicePeriodNo),
            })),
          ],
        },
      }
    })

    const NEEDED = ['startTime', 'duration', 'quantity', 'mobilePhone', 'labelNo', 'customerNo']
    api.post('/abilityLabel/placeOrder', NEEDED, (call) => {
      const { customerNo } = people.loggedIn(call)
      const talent = talentOf(call.text('customerNo'))
      const offer = talent.offers?.find(({ labelNo }) => labelNo === call.text('labelNo'))
      const hours = Number(call.text('duration'))
      // The duration of an offer is the least that can be booked: with 3 hours offered, 2 are
      // refused and 5 are fine.
      if (!offer || hours < Number(offer.duration)) throw new Refusal('对方的接单设置已变化，请刷新后重试')
      if (talent.customerNo === customerNo) throw new Refusal('不能预约自己')
      const scheme = schemes.find(offer.servicePeriodNo ?? '')
      // Hours are checked only if the offer's scheme is found; the service status must be '1' in
      // any case.
      if (talent.serviceStatus !== '1' || (scheme && !isOpen(scheme, dayjs(call.text('startTime')), hours)))
        throw new Refusal('秀儿正在休息中，换个时间来试试吧')
      // The start is cut to the minute, and the price counts per hour: 150 for 3 hours gives
      // `450.00`.
      const booking = newBooking(customerNo, talent, {
        what: tags.find(offer.labelNo)?.name ?? '',
        when: [call.text('startTime').slice(0, 16), `${hours}小时`],
        amount: (Number(offer.unitPrice) * hours).toFixed(2),
        phone: call.text('mobilePhone'),
      })
      return { mdata: { data: orders.add(booking).userTradeOrderNo } }
    })
  },
  examples: {
    'packageCustomer1/audit/apply-detail': { number: 'A300103', unshow: 'true' },
    'packageCustomer1/customer/customer-info': { number: '300104' },
  },
} satisfies SampleFeature
