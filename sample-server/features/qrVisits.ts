/*
 * Turns stored visits into lists and statistics, computed anew for each request. `visitsTo` picks
 * the visits of one code or of a set of owners, and `found` narrows them by the filters sent. Most
 * handlers start from `found`, while the statistics over time call `visitsTo` directly. `counted`
 * then groups visits by user, session or device, and `listed` turns the resulting rows into the
 * answer of a list.
 */
import dayjs from 'dayjs'
import type { SampleFeature } from '..'
import type { Call } from '../api'
import { Collection, isWithin } from '../collection'
import type { Visit } from '../codes'

/** How often something occurs, the most frequent first. */
function counted<Key extends string>(rows: Visit[], keyOf: (row: Visit) => Key) {
  // The map keeps keys in the order in which they first occur, and the sort is stable, so groups
  // of equal size stay in that order. Within a group, visits keep the order of `rows`. Of three
  // rows with keys a, b, a, the result is a with 2 and 66.67%, then b with 1 and 33.33%. Without
  // rows there are no groups, so nothing is divided by zero.
  const found = new Map<Key, Visit[]>()
  for (const row of rows) found.set(keyOf(row), [...(found.get(keyOf(row)) ?? []), row])
  return [...found]
    .map(([key, visits]) => ({
      key,
      visits,
      count: visits.length,
      ratio: `${((visits.length / rows.length) * 100).toFixed(2)}%`,
    }))
    .sort((one, other) => other.count - one.count)
}

/**
 * Object keys are strings at runtime, so a visit's `'0'` finds the label under `0`. A value that
 * is not listed gets no label but is still counted.
 */
const apps = { 0: '微信', 1: '支付宝', 2: '当前应用', 3: '浏览器及其他' }
const systems = { 0: 'iOS', 1: 'Android', 2: 'windows', 3: '其他', 4: 'MacOS' }
const devices = { 0: '手机', 1: '平板', 2: '电脑', 3: '其他' }

/** Who has scanned codes, and how often. */
export default {
  serve(api, { codes, people, entities }) {
    /** Of one code, with its sub-codes unless said otherwise, or of all that belong to somebody. */
    function visitsTo(call: Call, codeNo: string, owners: string[], withSubcodes = true): Visit[] {
      // Once a code is named, `owners` plays no part in the selection below, so the caller is
      // checked against that code here.
      if (codeNo) codes.allow(call, codes.get(codeNo))
      // Goes down one level only: for code A, a code whose `parentNo` is A counts, but a child of
      // that child does not.
      const numbers = codes.rows
        .filter(({ number, parentNo = '', ownerNo = '' }) =>
          codeNo ? number === codeNo || (withSubcodes && parentNo === codeNo) : owners.includes(ownerNo),
        )
        .map(({ number }) => number)
      return codes.visits.rows.filter(({ qrCodeNo }) => numbers.includes(qrCodeNo))
    }

    // Undefined for a visit without a known user, which is why callers read it with `?.` and
    // supply their own substitute.
    const visitor = ({ userNo }: Visit) => people.find(userNo)

    function found(call: Call): Visit[] {
      const { text } = call
      // An empty parameter switches its filter off. The list is split before comparing, so `'0;2'`
      // accepts exactly `'0'` and `'2'`, not parts of longer values.
      const isOneOf = (code: string, list: string) => !text(list) || text(list).split(';').includes(code)
      const isSame = (value: string | undefined, name: string) => !text(name) || value === text(name)
      // Sub-codes are left out only by an explicit `'0'`; a flag that is missing or has another
      // value includes them.
      return visitsTo(
        call,
        text('qrCodeNo'),
        entities.of(call, 'entityNo'),
        text('includeChildFlag') !== '0',
      ).filter(
        (visit) =>
          isSame(visit.number, 'number') &&
          isSame(visit.sessionId, 'sessionNo') &&
          isSame(visitor(visit)?.inviteCode, 'inviteCode') &&
          isSame(visit.qrCodeDisplayContentNo, 'qrCodeDisplayContentNo') &&
          isOneOf(visit.scanApp, 'scanAppArrayStr') &&
          isOneOf(visit.deviceType, 'deviceTypeArrayStr') &&
          isOneOf(visit.osType, 'osTypeArrayStr') &&
          isWithin(visit.createTime, text('startDateStr'), text('endDateStr')),
      )
    }

    // A new collection for each call lends computed rows the same listing as stored ones. Rows
    // need a `number` for it, so the groups below repeat their key under that name.
    const listed = (call: Call, rows: { number: string }[], beside: object = {}) =>
      new Collection('访问记录', rows).list({ beside: () => beside })(call)

    api.get('/qrCode/getQRCodeScanRecord', ['operateEntityType'], (call) => {
      // Listing comes before the lookups, so users, codes and entities are sought only for the
      // rows that are returned.
      const answer = listed(call, found(call))
      return {
        ...answer,
        ldata: (answer.ldata as Visit[]).map((visit) => {
          const code = codes.get(visit.qrCodeNo)
          const user = visitor(visit)
          const owner = entities.find(code.ownerNo ?? '')
          const creator = entities.find(code.creatorNo)
          // The visit is spread first so that the fields below win: its own `userNo` gives way to
          // the number of the user found, or to -1.
          return {
            ...visit,
            numberStr: visit.number,
            qrCodeNoStr: code.number,
            createTimeStr: visit.createTime,
            childQRCodeFlag: !!code.parentNo,
            qrCodeRemark: code.remark,
            // In WeChat, it led to the account.
            relatedQRCodeNoStr:
              visit.scanApp === '0' && codes.configuration(code, '0')?.targetType === '0' ? '971001' : '',
            userNo: user?.number ?? -1,
            inviteCode: user?.inviteCode,
            userNickName: user?.nickname,
            entryDomain: 'q.shanwai.example',
            landingDomain: 'm.shanwai.example',
            callbackDomain: '',
            entityInfoList: [owner, creator].map((entity) => ({
              entityType: entity?.type,
              inviteCode: entity?.inviteCode,
              entityName: entity?.name,
            })),
          }
        }),
      }
    })

    api.get('/qrCode/getStatisticalDetailForUserGroup', ['operateEntityType'], (call) => {
      // Visits without a known user share the key `'-1'` and so become a single row, however many
      // there are.
      const users = counted(found(call), (visit) => visitor(visit)?.number ?? '-1').map(
        ({ key, count, ratio }) => {
          const user = people.find(key)
          return {
            number: key,
            userNo: user?.number ?? -1,
            count,
            ratio,
            userInviteCode: user?.inviteCode,
            userNickName: user?.nickname,
            registerTime: user?.registerTime,
            activeTime: user?.lastActiveTime,
          }
        },
      )
      // Counts the groups before listing, and the group of unknown users adds one to it.
      return listed(call, users, { totalUserCount: users.length })
    })

    api.get('/qrCode/getQRCodeVisitor', ['operateEntityType'], (call) => {
      // An invite code sent as empty asks for visits without a known user, while one that is not
      // sent asks for no such limit. `found` ignores both cases alike, so the difference has to be
      // made here, on the raw value.
      const isNobody = call.sent.inviteCode === ''
      const visits = found(call).filter((visit) => !isNobody || !visitor(visit))
      // The first visit is read from the end of a group and the latest from its start, which
      // relies on visits being stored newest first; `counted` keeps that order. A group has at
      // least one visit, so both exist.
      return listed(
        call,
        counted(visits, ({ sessionId }) => sessionId).map(({ key, visits, count, ratio }) => ({
          number: key,
          sessionNo: key,
          count,
          ratio,
          firstVisitTime: visits.at(-1)!.createTime,
          activeTime: visits[0]!.createTime,
        })),
      )
    })

    api.get('/qrCode/getQRCodeScanRecordStatisticalDetail', ['operateEntityType'], (call) => {
      const visits = found(call)
      // The label is looked up by the original key, and only the value sent out is replaced: app
      // `'2'` becomes `'PLD'` with the text 当前应用. The other two fields keep their `'2'`.
      const by = (field: 'scanApp' | 'osType' | 'deviceType', labels: Record<string, string>) =>
        counted(visits, (visit) => visit[field]).map(({ key, count }) => ({
          [field]: field === 'scanApp' && key === '2' ? 'PLD' : key,
          showText: labels[key],
          count,
        }))
      const users = counted(visits, (visit) => visitor(visit)?.number ?? '')
      // The empty key of unknown users is removed before the cut, so it cannot take one of the
      // five places.
      const known = users.filter(({ key }) => key).slice(0, 5)
      // Whatever the five do not cover, both unknown and less frequent users. With 10 visits, of
      // which the five made 7, a last entry gets 3; with no remainder it is omitted.
      const others = visits.length - known.reduce((sum, { count }) => sum + count, 0)
      return {
        mdata: {
          totalCount: visits.length,
          scanAppStatisticalInfoList: by('scanApp', apps),
          osTypeStatisticalInfoList: by('osType', systems),
          deviceTypeStatisticalInfoList: by('deviceType', devices),
          userStatisticalInfoList: [
            ...known.map(({ key, count }) => {
              const { inviteCode, nickname } = people.get(key)
              return { userInviteCode: inviteCode, userNickName: nickname, count }
            }),
            ...(others ? [{ userInviteCode: -1, count: others }] : []),
          ],
        },
      }
    })

    // The step between two points, and how much of `YYYY-MM-DD` identifies one: 10 characters for
    // a day, 7 (`YYYY-MM`) for a month.
    const POINT = { 0: ['day', 10], 1: ['month', 7] } as const
    api.get(
      '/qrCodeScanRecord/getStatisticInfo',
      ['backgroundType', 'countType', 'targetType', 'startDate', 'endDate'],
      (call) => {
        const { text } = call
        const [unit, length] = POINT[text('countType') as '0' | '1']
        const [isCode, isEntity] = [text('targetType') === '0', text('targetType') === '1']
        // `targetNo` names a code or an entity, depending on `targetType`. For an entity the code
        // passed on is empty, which makes `visitsTo` select by owners.
        const visits = visitsTo(
          call,
          isCode ? text('targetNo') : '',
          entities.of(call, isEntity ? 'targetNo' : ''),
        ).filter(
          ({ qrCodeDisplayContentNo = '' }) =>
            !text('qrCodeDisplayContentNo') || qrCodeDisplayContentNo === text('qrCodeDisplayContentNo'),
        )
        const ldata: object[] = []
        // The end is included, since only a time after it stops the loop. Periods without visits
        // still get a point, with value 0. `add` returns a new time, so it must be assigned for
        // the loop to advance.
        for (let time = dayjs(text('startDate')); !time.isAfter(text('endDate')); time = time.add(1, unit)) {
          const key = time.format('YYYY-MM-DD').slice(0, length)
          ldata.push({ key, value: visits.filter(({ createTime }) => createTime.startsWith(key)).length })
        }
        return { ldata }
      },
    )
  },
} satisfies SampleFeature
