/*
 * Keeps official accounts and mini programs: lists them, takes in what merchants send about them,
 * lets the office review it, and manages their parameter codes. What is told of an account is
 * split into numbered tracks, each with its own fields and review status. Adding, updating and
 * reviewing all end in one function that merges the sent fields into a track and works out its
 * next status. Reading goes the other way, through converters that mask private values and add the
 * names of owners, auditors and domains. Accounts live in a shared collection, whereas the
 * parameter codes are a collection set up here from the samples.
 */
import type { SampleFeature } from '..'
import { Refusal, type Call } from '../api'
import { sentFields } from '../collection'
import type { Party } from '../data/entities'
import type { OfficialAccount as Account, Track } from '../data/officialAccounts'
import { picture } from '../pictures'
import { daysAgo, now } from '../time'

/**
 * The position is the number of the track, sent as registerInfoType: 0, 1 and 2. The names also
 * form the keys of the answers, so track 2 gives accountInfoAuditStatus.
 */
const fields = ['basicInfo', 'detailInfo', 'accountInfo'] as const
/**
 * In the same order as fields, because both are read by track number.
 */
const flags = [
  'showBasicInfoAuditStatusFlag',
  'showDetailInfoAuditStatusFlag',
  'showAccountInfoAuditStatusFlag',
]
/**
 * Indexed by connectionStatus, so 2 reads as connected and 4 as disconnected; the order must not
 * change.
 */
const connections = ['未连接', '连接中', '已连接', '连接失败', '已断开']

/**
 * A negative daysAgo lies ahead, so the second code expires in 20 days. The first has no expiry
 * time.
 */
const codes = [
  {
    number: '971001',
    accountNo: '970001',
    sceneStrParam: 'store-manjuelong',
    agingType: '1',
    expireTime: '',
    usageType: '0',
    remark: '满觉陇店门口立牌',
    qrCodeContent: 'http://weixin.qq.com/q/02shanwai1',
    createTime: daysAgo(30),
  },
  {
    number: '971002',
    accountNo: '970001',
    sceneStrParam: 'market-1224',
    agingType: '0',
    expireTime: daysAgo(-20),
    usageType: '0',
    remark: '岁末市集',
    qrCodeContent: 'http://weixin.qq.com/q/02shanwai2',
    createTime: daysAgo(2),
  },
]

/** These are shown in part, and stay as they are when nothing is sent for them. */
const masked = (record: Track): Track => {
  // Works on a copy, as the record belongs to the stored account and would otherwise lose its real
  // values on the first look.
  const hidden = { ...record }
  // An empty secret stays empty, so the page can tell one that isn't set from one that is hidden.
  for (const name of ['appSecret', 'password']) if (hidden[name]) hidden[name] = '******'
  for (const name of ['adminMobilePhone', 'adminIDCard', 'bankAccountNumber'])
    if (hidden[name]) hidden[name] = String(hidden[name]).replace(/^(.{3}).*(.{4})$/, '$1****$2')
  return hidden
}

/** Official accounts and mini programs of merchants, with what is told of them, reviewed and set up. */
export default {
  serve(api, { owned, officialAccounts: accounts, domains, entities, people, shops }) {
    const parameterCodes = owned('二维码', codes, {
      parties: ['accountNo'],
      // Codes carry no owner themselves, so the right to change one comes from the owner of its
      // account.
      changedBy: ({ accountNo }, call) => entities.theirs(call).includes(accounts.get(accountNo).ownerNo!),
    })
    // A track about which nothing was sent yet has the status ''.
    const statusOf = ({ tracks }: Account, track: number) => tracks[track]?.status ?? ''

    /** The user behind a merchant. */
    const userOf = (entityNo = '') => {
      // The first manager stands for the merchant; without managers it is the owner. An entity
      // that isn't found leads to no manager and no owner.
      const { managers = [], ownerNo } = (entities.find(entityNo) ?? {}) as Partial<Party>
      return people.find(managers[0] ?? ownerNo ?? '')
    }

    // The row for both the list and the status route. If no user is found behind the merchant, the
    // two fields about that user are left out. The flags tell whether a track has been started,
    // whatever its status.
    const listed = (one: Account) => {
      const owner = entities.find(one.ownerNo ?? '')
      const person = userOf(one.ownerNo)
      return {
        number: one.number,
        name: one.name,
        iconUrl: picture('logo.svg'),
        type: one.type,
        status: one.status,
        statusComment: one.status ? '已启用' : '已停用',
        connectionStatus: one.connectionStatus,
        connectionStatusComment: connections[one.connectionStatus],
        connectionFailedReason: one.connectionStatus === 3 ? 'AppSecret 无效' : '',
        belongEntityInfo: `商家${owner?.inviteCode ?? ''}(${owner?.name ?? '-'})`,
        belongEntityInviteCode: owner?.inviteCode,
        ...(person && {
          belongEntityOwnerInfo: `用户${person.inviteCode}(${person.nickname})`,
          belongEntityOwnerInviteCode: person.inviteCode,
        }),
        ...Object.fromEntries(fields.map((field, track) => [`${field}AuditStatus`, statusOf(one, track)])),
        ...Object.fromEntries(flags.map((flag, track) => [flag, one.tracks[track] ? 1 : 0])),
        createTime: one.createTime,
        updateTime: one.updateTime,
      }
    }

    api.get(
      '/weChatAccount/getPublicAccountManageList',
      ['operateEntityType', 'operateEntityNo', 'publicAccountSystemType', 'pageNo'],
      accounts.list({
        same: { kind: 'publicAccountSystemType' },
        show: listed,
      }),
    )
    api.get('/weChatAccount/getPublicAccountStatus', ['publicAccountNo'], (call) => ({
      mdata: { publicAccountListDto: listed(accounts.own(call, 'publicAccountNo')) },
    }))
    api.post(
      '/weChatAccount/updatePublicAccountStatus',
      ['publicAccountNo', 'status'],
      accounts.change((_, { text }) => ({ status: Number(text('status')) }), 'publicAccountNo'),
    )
    // Text '1' connects and gives 2; any other value disconnects and gives 4. The states in
    // between aren't passed through.
    api.post(
      '/weChatAccount/updateConnectionStatus',
      ['number', 'connectionStatus'],
      // WeChat agrees at once.
      accounts.change((_, { text }) => ({ connectionStatus: text('connectionStatus') === '1' ? 2 : 4 })),
    )

    /* ---- tracks ---- */

    /** Numbers are sent, and names shown. */
    const domainsOf = (numbers?: unknown) =>
      ((numbers as string[] | undefined) ?? []).flatMap((number) => domains.find(number) ?? [])
    // Gives the merchant first and then its user, leaving out whichever has no info, so the list
    // may hold fewer than two.
    const withUser = (entityNo = '') =>
      [entityNo, userOf(entityNo)?.number ?? ''].map(entities.infoOf).filter(Boolean) as object[]
    api.get(
      '/weChatAccount/getPublicAccountDetail',
      ['publicAccountNo', 'registerInfoType', 'operateEntityType'],
      (call) => {
        const { text } = call
        const one = accounts.own(call, 'publicAccountNo')
        const at = Number(text('registerInfoType'))
        // A track not started yet reads as empty, so its form can still be opened. isConnected is
        // taken out because it serves the decision below and isn't part of the answer.
        const { status = '', remark = '', isConnected, ...track }: Track = one.tracks[at] ?? { status: '' }
        const auditor = people.find(String(track.auditorNo))
        // The server settings belong to track 2 of kind '0'. They appear on approval and stay
        // visible when a later change goes back to review, since isConnected remembers the
        // approval.
        const approved = at === 2 && (status === '3' || isConnected) && one.kind === '0'
        // The order counts: the domain records must come after the masked track, whose own fields
        // of the same names hold bare numbers.
        return {
          mdata: {
            ...masked({ status, ...track }),
            weChatJSDomain: domainsOf(track.weChatJSDomain),
            weChatWebDomain: domainsOf(track.weChatWebDomain),
            publicAccountNo: one.number,
            sellerShopName: shops.find(String(track.sellerShopNo))?.name,
            entityList: withUser(one.ownerNo),
            [`${fields[at]}AuditStatus`]: status,
            [`${fields[at]}AuditRemark`]: remark,
            [`${fields[at]}AuditUserInviteCode`]: auditor?.inviteCode,
            [`${fields[at]}AuditUserName`]: auditor?.nickname,
            [`${fields[at]}AuditTime`]: track.auditTime,
            createTime: one.createTime,
            createUserInviteCode: userOf(one.ownerNo)?.inviteCode,
            createUserName: userOf(one.ownerNo)?.nickname,
            ...(approved && {
              showServerConfigFlag: true,
              ipWhiteList: ['121.40.10.8', '121.40.10.9'],
              serverUrl: 'https://api.shanwai.example/weChat/callback',
              serverToken: 'shanwaitoken',
              encodingAESKey: 'k8Jx2mQpV5nZt7Rb3WcYf6HdLs9GaEu1TiOoPqXyMzN',
            }),
          },
        }
      },
    )

    /** The office decides; what a merchant sends waits for that. */
    const keep = (one: Account, call: Call, at: number) => {
      const { text } = call
      const office = ['1', '2'].includes(text('operateEntityType'))
      // A decision needs both an office role and one of these statuses. '2' isn't among them,
      // because withdrawing has its own path in the audit route.
      const decided = office && ['1', '3', '4'].includes(text('auditStatus'))
      // The account number and the entity list are taken out so that they aren't stored as part of
      // the track.
      const { publicAccountNo: _, entityList: __, ...sent } = sentFields(call) as Record<string, unknown>
      const before = one.tracks[at]
      // If a merchant changes a track approved with '3', it goes back to '1' and waits again. If
      // the office changes it without deciding, '3' stays; a track the office starts without
      // deciding begins at '1'.
      const status = decided ? text('auditStatus') : (office && before?.status) || '1'
      // Looks at the state before this call and never goes back to false, so one approval is
      // remembered through all later changes.
      const isConnected = before?.isConnected || before?.status === '3'
      const decision = decided && { auditorNo: people.loggedIn(call).number, auditTime: now() }
      // Fields that weren't sent keep their former value. The status and isConnected come last, so
      // sent fields of those names can't replace what was worked out here.
      one.tracks[at] = { ...before, ...sent, ...decision, status, isConnected }
      Object.assign(one, {
        updateTime: now(),
        ...(text('name') && { name: text('name') }),
        ...(text('publicAccountType') && { type: text('publicAccountType') }),
      })
    }
    api.post('/weChatAccount/insertPublicAccount', ['operateEntityType', 'name'], (call) => {
      const { text } = call
      const isApplet = text('publicAccountType') === '4'
      const owner = entities.all.find(
        ({ inviteCode, number, type }) =>
          type === '3' &&
          [text('inviteCode'), text('entityNo')].some((code) => [inviteCode, number].includes(code)),
      )
      // Stands before add, so a refused call leaves no account behind. The owner must be of type
      // '3' and also among the entities that the caller serves.
      if (!owner || !entities.served(call).includes(owner.number)) throw new Refusal('请选择归属主体')
      const one = accounts.add({
        kind: isApplet ? '2' : '0',
        tracks: {},
        status: 0,
        connectionStatus: 0,
      })
      Object.assign(one, { ownerNo: owner.number, makerNo: text('operateEntityNo') })
      // The new account has no tracks, so this call writes its first: track 0 for registerType
      // '1', track 2 for anything else.
      keep(one, call, text('registerType') === '1' ? 0 : 2)
    })
    // Shared by the update and the audit route; keep tells from the role and the status sent
    // whether a decision is being made.
    const update = (call: Call) =>
      keep(accounts.own(call, 'publicAccountNo'), call, Number(call.text('registerInfoType')))
    api.post('/weChatAccount/updatePublicAccount', ['publicAccountNo', 'registerInfoType'], update)
    api.post(
      '/weChatAccount/publicAccountAudit',
      ['publicAccountNo', 'registerInfoType', 'auditStatus'],
      (call) => {
        // '2' withdraws what was sent, which works while it still waits with status '1'. It
        // changes the status alone, without touching the sent fields or noting an auditor.
        if (call.text('auditStatus') !== '2') return update(call)
        const track = accounts.own(call, 'publicAccountNo').tracks[call.text('registerInfoType')]
        if (track?.status !== '1') throw new Refusal('当前状态不能撤回')
        track.status = '2'
      },
    )
    // Entities of type '7' are passed over, and an unknown code gives an empty list instead of a
    // refusal.
    api.get('/systemBackground/getEntityInfoByCode', ['inviteCode'], ({ text }) => {
      const entity = entities.all.find(
        ({ inviteCode, type }) => inviteCode === text('inviteCode') && type !== '7',
      )
      return { ldata: entity ? withUser(entity.number) : [] }
    })
    // Starts from the shops the caller may see and keeps those whose entity of type '3' above them
    // is the merchant asked for.
    api.get('/sellerShop/v2/getForSelect', ['sellerEntityNo'], (call) => ({
      ldata: entities
        .shopsOf(call)
        .filter(({ number }) => entities.above(number, '3')?.number === call.text('sellerEntityNo'))
        .map(({ number, name }) => ({ number, name })),
    }))

    /* ---- what an account does ---- */

    parameterCodes.serve(api, {
      list: '/weChatAccount/getPublicAccountQrCodeManageList',
      detail: '/weChatAccount/getPublicAccountQrCodeDetail',
      save: '/weChatAccount/updatePublicAccountQrCode',
      needs: ['operateEntityType'],
      same: { accountNo: 'publicAccountNo', agingType: 'agingType' },
    })
    api.post('/weChatAccount/insertPublicAccountQrCode', ['publicAccountNo', 'sceneStrParam'], (call) => {
      const { number: accountNo } = accounts.own(call, 'publicAccountNo')
      // accountNo comes last so that it is the number of the account just looked up, whatever the
      // call sent under that name.
      const code = parameterCodes.add({ ...sentFields(call), accountNo })
      // The content needs the number that add gives, so it is filled in afterwards: code 971003
      // gets a content ending in 02971003.
      code.qrCodeContent = `http://weixin.qq.com/q/02${code.number}`
    })
  },
  examples: {
    'packageManager1/official/detail': { publicAccountNo: '970001' },
    'packageManager1/official/params-code': { publicAccountNo: '970001' },
    'packageManager1/official/add-params-code': { publicAccountNo: '970001' },
    'packageManager1/official/params-code-detail': { operateEntityType: '3', number: '971001' },
    'packageManager1/official/register': { publicAccountNo: '970001' },
    'packageManager1/official/system/register': { publicAccountNo: '970001' },
    'packageManager1/official/register-info': { publicAccountNo: '970002' },
    'packageManager1/official/system/register-info': { publicAccountNo: '970003' },
    'packageManager1/wechat-applet/applet-detail': { publicAccountNo: '970011' },
    'packageManager1/wechat-applet/applet-add': { publicAccountNo: '970011', switchTabsType: '2' },
  },
} satisfies SampleFeature
