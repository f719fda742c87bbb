/*
 * Manages the operator's accounts with outside platforms, the media under each account and the
 * positions under each medium. The sample rows are derived from one another at load, so their
 * numbers fit together, and owned turns them into collections that serve the usual list, detail,
 * save and delete requests. Media and positions are filtered by their account's programme and
 * shown together with their parents.
 */
import type { SampleFeature } from '..'
import { operator, owner, type Call } from '../api'
import type { Row } from '../collection'
import { APP_NO } from './app'

/**
 * The top of the chain. allianceType and promoPlatQualificationType together name the programme by
 * which the three lists are filtered.
 */
interface Account extends Row {
  name: string
  allianceType: string
  promoPlatQualificationType: string
  unionId: string
  token: string
}

/**
 * Belongs to the Account whose number is accountNo.
 */
interface Medium extends Row {
  accountNo: string
  name: string
  mediaId: string
  appKey: string
  appSecret: string
}

/**
 * Names its account as well as its medium, so that filtering by programme needs no detour through
 * the medium. The two should agree.
 */
interface Position extends Row {
  accountNo: string
  mediaNo: string
  name: string
  pid: string
  useLoginFlag: boolean
  useNotLoginFlag: boolean
}

/**
 * Qualification is '0' here; the one account with '1' overrides it after the call.
 */
const account = (number: string, allianceType: string, name: string, unionId: string): Account => ({
  number,
  ownerNo: APP_NO,
  allianceType,
  promoPlatQualificationType: '0',
  name,
  unionId,
  token: 'sample-token',
})
const accounts = [
  account('960001', '0', '山外小集淘宝客', '126880035'),
  account('960002', '2', '山外小集京东客', '1003925571'),
  account('960003', '3', '山外小集多多客', '8803617'),
  { ...account('960004', '5', '山外小集外卖', '33902'), promoPlatQualificationType: '1' },
]
/**
 * One medium per account, in the same order: 960003 gets 961003. The numbers are pasted together
 * from the index, so a tenth account would make them a digit longer.
 */
const media = accounts.map(({ number, name }, index): Medium => ({
  number: `96100${index + 1}`,
  ownerNo: APP_NO,
  accountNo: number,
  name: `${name}·手机端`,
  mediaId: `4512008${index}`,
  appKey: `3400${index}912`,
  appSecret: 'sample-secret',
}))
/**
 * Positions go round the media in turn. Index 5 becomes 962006 under medium 961002, is called
 * 搜索页2, and is used for logged-in visitors alone. The two flags are never both false, since the
 * index can't leave 1 and 2 at once when divided by 3.
 */
const positions = Array.from({ length: 13 }, (_, index): Position => {
  const medium = media[index % media.length]!
  return {
    number: String(962001 + index),
    ownerNo: APP_NO,
    accountNo: medium.accountNo,
    mediaNo: medium.number,
    name: `${['首页', '搜索页', '分享海报', '外卖频道'][index % 4]}${Math.floor(index / 4) + 1}`,
    pid: `mm_126880035_${medium.mediaId}_${1109300 + index}`,
    useLoginFlag: index % 3 !== 1,
    useNotLoginFlag: index % 3 !== 2,
  }
})

/** What the operator has with the programmes of outside platforms. */
export default {
  serve(api, { owned }) {
    const allAccounts = owned('联盟账号', accounts)
    const allMedia = owned('媒体', media)
    const allPositions = owned('推广位', positions)

    // Gives undefined once the account is deleted, so the rows under it are shown without
    // accountInfo.
    const accountInfo = (number: string) => allAccounts.find(number)
    const isOfProgramme = (accountNo: string, { text }: Call) => {
      // What is left of a deleted account is still listed.
      const { allianceType, promoPlatQualificationType } = allAccounts.find(accountNo) ?? {}
      // Without an allianceType every row passes. With one, both fields must match: 960004 is
      // found by '5' with '1'. Rows of a deleted account have nothing to compare and drop out as
      // soon as a programme is asked for.
      return (
        !text('allianceType') ||
        (text('allianceType') === allianceType &&
          text('promoPlatQualificationType') === promoPlatQualificationType)
      )
    }
    const saving = ['executionType', ...owner]

    // The keys under search keep their meaning across the three lists: 0 is the row's own number,
    // 5 its accountNo.
    allAccounts.serve(api, {
      list: '/alliance/account/list',
      detail: '/alliance/account/detail',
      save: '/alliance/account/edit',
      delete: '/alliance/account/delete',
      needs: operator,
      required: ['name', 'unionId', 'allianceType', ...saving],
      search: { 0: 'number' },
      where: ({ number }, call) => isOfProgramme(number, call),
    })
    api.get('/alliance/account/selectList', operator, allAccounts.list())

    allMedia.serve(api, {
      list: '/alliance/media/list',
      detail: '/alliance/media/detail',
      save: '/alliance/media/edit',
      delete: '/alliance/media/delete',
      needs: operator,
      required: ['accountNo', 'mediaId', 'name', 'appKey', 'appSecret', ...saving],
      search: { 0: 'number', 5: 'accountNo' },
      where: ({ accountNo }, call) => isOfProgramme(accountNo, call),
      // Looked up when answering rather than stored in the medium, so a changed account shows at
      // once.
      show: (medium) => ({ ...medium, accountInfo: accountInfo(medium.accountNo) }),
    })
    // Narrows the choice to one account's media.
    api.get('/alliance/media/selectList', ['accountNo', ...operator], allMedia.list({ same: ['accountNo'] }))

    allPositions.serve(api, {
      list: '/alliance/ADZone/list',
      detail: '/alliance/ADZone/detail',
      save: '/alliance/ADZone/edit',
      delete: '/alliance/ADZone/batchDelete',
      needs: operator,
      required: ['accountNo', 'mediaNo', 'name', 'pid', ...saving],
      search: { 3: 'name', 5: 'accountNo', 7: 'mediaNo' },
      where: ({ accountNo }, call) => isOfProgramme(accountNo, call),
      show: (position) => ({
        ...position,
        accountInfo: accountInfo(position.accountNo),
        mediaInfo: allMedia.find(position.mediaNo),
      }),
    })
    api.post('/alliance/ADZone/import', ['accountNo', 'mediaNo', ...operator, ...owner], ({ text }) => {
      // Adds two fixed rows whatever was uploaded. positions[0] lends what the request doesn't
      // carry, such as pid and the two flags; it is spread first so that the owner, account and
      // medium sent replace its own.
      for (const name of ['导入的推广位1', '导入的推广位2'])
        allPositions.add({
          ...positions[0],
          ownerNo: text('ownerEntityNo'),
          accountNo: text('accountNo'),
          mediaNo: text('mediaNo'),
          name,
        })
    })
  },
  examples: {
    'packageManager1/union-account-manage/union-account/detail': { number: '960001' },
    'packageManager1/union-account-manage/media/detail': { number: '961001' },
    'packageManager1/union-account-manage/promotion-bits/detail': { number: '962001' },
  },
} satisfies SampleFeature
