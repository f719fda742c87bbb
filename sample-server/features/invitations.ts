/*
 * Lets members publish an invitation, others apply to it, and the creator pay for those chosen. An
 * applicant starts as just a customer number in the invitation. Placing an order adds the order's
 * number, and from then on the state of that order can make them count as selected. An invitation
 * is over once it is finished by hand or its end has passed, which is worked out on each request
 * and not stored. Applying and withdrawing stop at that point.
 */
import dayjs from 'dayjs'
import type { SampleFeature } from '..'
import { operator, page, Refusal, type Call } from '../api'
import { shop } from '../data/entities'
import type { Invitation } from '../data/invitations'
import { newBooking } from '../data/orders'
import { money } from '../ledger'
import { characterOf } from '../profile'
import { now } from '../time'

/** What the app asks before it does something, or says when it is done. */
const popups: Record<string, (amount: string) => [title: string, text: string]> = {
  // Without an amount the sentence about the pay is left out, not shown with an empty sum.
  0: (amount) => [
    '确认报名',
    `${amount ? `被选中后，你将获得 ¥${amount}。\n` : ''}请确认时间和地点都合适，报名后对方会看到你的主页。`,
  ],
  1: () => ['报名成功', '对方选定后会给你发消息，请留意。'],
  2: () => ['选定 TA', '支付后即选定这位报名人，费用在活动结束后转给对方。'],
  3: () => ['结束邀约', '结束后不再接受报名，已选定的报名人不受影响。'],
  4: () => ['取消报名', '取消后可以重新报名，但要重新排队。'],
  5: () => ['你已被选定', '对方已经付款，不能直接取消。\n如确实来不了，请先和对方商量。'],
  6: () => [
    '发起须知',
    '请在公共场所见面，不要提前私下转账。\n活动开始前 24 小时内结束邀约，已付费用不予退还。',
  ],
}

const TIME = 'YYYY-MM-DD HH:mm:ss'
const endOf = ({ startTime, duration }: Invitation) => dayjs(startTime).add(duration, 'hour').format(TIME)
/**
 * Compares text, which works only while now() has the same layout as TIME, from year down to
 * second in fixed widths. A start at 19:00 with a duration of 3 is over after 22:00.
 */
const isOver = (invitation: Invitation) => !!invitation.status || endOf(invitation) < now()

/**
 * day() is 0 on Sunday, so the text has to begin with that day.
 */
const WEEKDAYS = '日一二三四五六'
const meetingTime = ({ startTime, duration }: Invitation) => {
  const start = dayjs(startTime)
  return `${start.format('M月D日')} 周${WEEKDAYS[start.day()]} ${start.format('HH:mm')}，${duration}小时`
}

/** Members invite others to join them, and pay those whom they choose. */
export default {
  serve(api, { invitations, people, entities, tags, orders, afterSales }) {
    const viewerOf = (call: Call) => people.of(call)?.customerNo
    /** Whoever has been paid, and hasn't been paid back. */
    const isSelected = ({ selected, orderNo = '' }: Invitation['applicants'][number]) => {
      const order = orders.find(orderNo)
      // Once the full amount is refunded nothing is refundable, so without the selected flag the
      // applicant can withdraw or be chosen again. An order that was never paid doesn't count
      // either.
      return !!selected || (!!order?.paymentTime && afterSales.refundable(order) > 0)
    }
    const labelsOf = ({ labelNoList }: Invitation) =>
      labelNoList.flatMap((number) => tags.find(number)?.name ?? [])

    const applicantsOf = ({ applicants }: Invitation) =>
      applicants.flatMap((applicant) => {
        // An applicant without a person is left out, so this list can be shorter than applyCount,
        // which counts them all.
        const person = people.ofCustomer(applicant.customerNo)
        if (!person) return []
        return {
          customerNo: person.customerNo,
          nickName: person.nickname,
          avatarUrl: person.avatarUrl,
          ...characterOf(person),
          infoCollectAuditStatus: Number(person.infoCollectAuditStatus ?? 1),
          infoCollectNo: `A${person.customerNo}`,
          type: Number(isSelected(applicant)),
        }
      })

    function shown(invitation: Invitation, call: Call): object {
      // phone is taken out here so that the rest can be spread into the answer without it; below,
      // only the creator gets it back.
      const { creatorNo, applicants, region, phone, startTime, duration, ...record } = invitation
      const [provinceInfo, cityInfo, districtInfo, townInfo] = region.map((name) => ({ name }))
      const isCreator = creatorNo === viewerOf(call)
      // relationType follows from this: null for a viewer who hasn't applied, 0 for one who has, 1
      // for one who is selected.
      const own = applicants.find(({ customerNo }) => customerNo === viewerOf(call))
      return {
        ...record,
        status: Number(isOver(invitation)),
        startTime,
        duration,
        createNo: creatorNo,
        isCreator,
        ...(isCreator && { phone }),
        labelNameList: labelsOf(invitation),
        expirationTime: endOf(invitation),
        invitedTime: meetingTime(invitation),
        locationInfo: { provinceInfo, cityInfo, districtInfo, townInfo, detailSite: record.detailSite },
        applyCount: applicants.length,
        selectedCount: applicants.filter(isSelected).length,
        relationType: own ? Number(isSelected(own)) : null,
      }
    }

    /* ---- lists ---- */

    const shownIn: Record<string, (invitation: Invitation, viewer?: string) => boolean> = {
      0: ({ creatorNo }, viewer) => creatorNo === viewer,
      1: ({ applicants }, viewer) => applicants.some(({ customerNo }) => customerNo === viewer),
      2: () => true,
    }
    // Their order here, not that of the request, decides which sort goes first when several are
    // asked for. Amounts are compared as numbers, times as text.
    const sorts: [name: string, of: (invitation: Invitation) => string | number][] = [
      ['amountSort', ({ unitPrice }) => Number(unitPrice)],
      ['createTimeSort', ({ createTime }) => createTime],
      ['startTimeSort', ({ startTime }) => startTime],
    ]
    function inOrder(rows: Invitation[], { text }: Call): Invitation[] {
      const asked = sorts.filter(([name]) => text(name))
      // Sorts a copy, as sorting in place would reorder the stored rows.
      return [...rows].sort((one, other) => {
        for (const [name, of] of asked) {
          if (of(one) === of(other)) continue
          // With '0', 50 comes before 80: it is less and less is wanted first, which gives -1.
          // With any other value the two sides differ, which gives 1, and 80 comes first.
          return of(one) < of(other) === (text(name) === '0') ? -1 : 1
        }
        // Rows that are equal in all that was asked keep their stored order, since the sort is
        // stable.
        return 0
      })
    }
    api.get('/inviteAppointment/list', ['type', 'pageSize', 'pageNo'], (call) => {
      // Type 2, which is all invitations, is open to visitors; the other types compare with the
      // viewer's own number and need a login.
      if (call.text('type') !== '2') people.loggedIn(call)
      // An unknown type has no test, and the list is then empty.
      const rows = invitations.rows.filter((row) => shownIn[call.text('type')]?.(row, viewerOf(call)))
      return { ldata: page(call, inOrder(rows, call)).map((row) => shown(row, call)) }
    })

    /* ---- one invitation ---- */

    api.get('/inviteAppointment/detail', ['number', 'operateEntityType', 'operatedEntityType'], (call) => {
      const invitation = invitations.get(call.text('number'))
      const creator = people.ofCustomer(invitation.creatorNo)
      // The creator's phone goes only to callers for whom entities.runs holds, and to the creator.
      const isClose = entities.runs(call) || invitation.creatorNo === viewerOf(call)
      return {
        mdata: {
          ...shown(invitation, call),
          creatorInviteCode: creator?.inviteCode,
          creatorNickName: creator?.nickname,
          creatorMobilePhone: isClose ? creator?.phone : undefined,
          applyCustomerInfoList: applicantsOf(invitation),
        },
      }
    })
    api.post('/inviteAppointment/shareInviteInfo', ['number'], (call) => {
      const invitation = invitations.get(call.text('number'))
      const name = people.ofCustomer(invitation.creatorNo)?.nickname
      const title = `${name}的邀约\n有空的话，一起出来坐坐`
      return { mdata: { ...shown(invitation, call), appLogoUrl: shop.logo, title } }
    })
    api.get('/inviteAppointment/shareDetail', ['inviteAppointmentNo'], ({ text }) => ({
      ldata: applicantsOf(invitations.get(text('inviteAppointmentNo'))),
    }))
    api.get('/inviteAppointment/createUrl', ['inviteAppointmentNo'], (call) => {
      const invitation = invitations.get(call.text('inviteAppointmentNo'))
      const page = 'packageCustomer1/customer/Invitation/applylist'
      return {
        mdata: {
          data: [
            `和我一起${labelsOf(invitation).join('、')}的有这些秀儿，帮我看看选谁：`,
            people.linkTo(call, page, { number: invitation.number }),
            '复制链接到浏览器打开',
          ].join('\n'),
        },
      }
    })
    api.get('/inviteAppointment/popupInfo', ['type'], ({ text }) => {
      // For an unknown type both stay undefined, and the answer is sent all the same.
      const [title, data] = popups[text('type')]?.(text('amount')) ?? []
      return { mdata: { title, data } }
    })

    const NEEDED = [
      'startTime',
      'duration',
      'unitPrice',
      'phone',
      'expirationTime',
      'address',
      'inviteNumber',
    ]
    api.post('/inviteAppointment/save', NEEDED, (call) => {
      const { text } = call
      // The site is cut out of the address to get the region: 'A区B街茶馆' with the site '茶馆' leaves
      // 'A区B街'. That is stored as a single name, so shown() answers it as provinceInfo.
      const [address, detailSite] = [text('address'), text('detailSite')]
      invitations.add({
        startTime: text('startTime'),
        unitPrice: money(Number(text('unitPrice'))),
        phone: text('phone'),
        address,
        inviteNumber: text('inviteNumber'),
        detailSite,
        creatorNo: people.loggedIn(call).customerNo,
        applicants: [],
        labelNoList: call.json<string[]>('labelNoList') ?? [],
        duration: Number(text('duration')),
        region: [detailSite ? address.replace(detailSite, '') : address],
        status: 0,
      })
      return { mdata: { faceVerifyPassed: true } }
    })

    /* ---- what becomes of it ---- */

    const ongoing = (call: Call) => {
      const invitation = invitations.get(call.text('number'))
      if (isOver(invitation)) throw new Refusal('邀约已结束')
      return invitation
    }
    api.post('/inviteAppointment/apply', ['number'], (call) => {
      const { customerNo } = people.loggedIn(call)
      const { applicants, creatorNo } = ongoing(call)
      if (creatorNo === customerNo) throw new Refusal('不能报名自己的邀约')
      // Keeps one entry for each customer, which the searches by customerNo in the other handlers
      // rely on.
      if (applicants.some((applicant) => applicant.customerNo === customerNo)) throw new Refusal('你已经报名')
      applicants.push({ customerNo })
      return { mdata: { faceVerifyPassed: true } }
    })
    api.post('/inviteAppointment/cancelApply', ['number'], (call) => {
      const { customerNo } = people.loggedIn(call)
      const { applicants } = ongoing(call)
      const at = applicants.findIndex((applicant) => applicant.customerNo === customerNo)
      if (at < 0) throw new Refusal('你还没有报名')
      if (isSelected(applicants[at]!)) throw new Refusal('你已被选定，不能取消')
      const [withdrawn] = applicants.splice(at, 1)
      const unpaid = orders.find(withdrawn?.orderNo ?? '')
      // An order still waiting for payment is cancelled along with the application, so that it
      // doesn't stay open for someone who has withdrawn.
      if (unpaid?.status === '0')
        orders.set(unpaid, { status: '5', cancelTime: now(), cancelReason: '对方已取消报名' })
    })
    api.post('/inviteAppointment/placeOrder', ['number', 'customerNo'], (call) => {
      const invitation = invitations.own(call)
      const applicant = invitation.applicants.find(({ customerNo }) => customerNo === call.text('customerNo'))
      if (!applicant) throw new Refusal('TA 已取消报名')
      if (isSelected(applicant)) throw new Refusal('你已经选定 TA')
      const unpaid = orders.find(applicant.orderNo ?? '')
      // Asking again before paying gives the same order instead of a second one. A paid one was
      // ruled out above, and a cancelled one leads to a new order.
      if (unpaid?.status === '0') return { mdata: { data: unpaid.userTradeOrderNo } }
      const booking = newBooking(people.loggedIn(call).customerNo, people.ofCustomer(applicant.customerNo)!, {
        what: labelsOf(invitation).join('、'),
        when: [meetingTime(invitation)],
        amount: invitation.unitPrice,
        phone: invitation.phone,
      })
      const order = orders.add(booking)
      // This link is what isSelected and cancelApply find the order by. A new order replaces the
      // number of the earlier one.
      applicant.orderNo = order.number
      return { mdata: { data: order.userTradeOrderNo } }
    })
    api.post('/inviteAppointment/finish', ['number', 'operateEntityType', 'operatedEntityType'], (call) => {
      // Makes isOver true at once, even before the end; the applicants stay as they are.
      invitations.set(invitations.own(call), { status: 1 })
    })
    api.post('/inviteAppointment/delete', ['number', ...operator], invitations.delete('number'))
  },
  examples: {
    'packageCustomer1/customer/Invitation/detail': { number: '740002' },
    'packageCustomer1/customer/Invitation/share-poster': { number: '740001' },
    'packageCustomer1/customer/Invitation/applylist': { number: '740002' },
    'packageCustomer1/customer/Invitation/meet-square': { param: '{"isAdmin":true}' },
  },
} satisfies SampleFeature
