/*
 * Lets users change their profile and password, switch between the accounts of one person, and log
 * in on behalf of somebody else. At the start it registers two further accounts for the sample
 * user, so that there is something to switch to. Most changes are written straight to the person
 * objects that the other features read too; the limit on accounts is a variable inside serve.
 * Routes that touch others' accounts depend on the caller running the platform, and bans and
 * logins for others are also written to the operations log.
 */
import type { SampleFeature } from '..'
import { Refusal, type Call } from '../api'
import { SYSTEM } from '../entities'
import type { Person } from '../people'
import { picture } from '../pictures'
import { tellProfile } from '../profile'

const CODE = '123456'
/** The user's own settings, and the ways to go on as somebody else. */
export default {
  serve(api, { people, entities, operations }) {
    api.get('/logout', [], (call) => {
      const login = people.loginOf(call)
      // Without a login, or with one whose status is already falsy, the call still succeeds and
      // changes nothing.
      if (login?.status) people.logOut(login)
    })
    api.get('/version/checkVersionStatus', ['versionCode'], () => ({ mdata: { status: 0 } }))

    /* ---- profile ---- */

    const changes: Record<string, (person: Person, call: Call) => void> = {
      // The avatar arrives as the number of an uploaded file and is stored as the path it is
      // served from: F1 becomes /api/upload/file/F1.
      0(person, { text }) {
        if (!text('avatarNo')) throw new Refusal('请上传头像')
        person.avatarUrl = `/api/upload/file/${text('avatarNo')}`
      },
      1(person, { text }) {
        // Spaces at the ends are cut before measuring, so a name of spaces counts as empty. The
        // length is in UTF-16 units, in which many emoji count as two.
        const nickname = text('nickName').trim()
        if (!nickname || nickname.length > 10) throw new Refusal('昵称为1到10个字')
        person.nickname = person.displayNickname = nickname
      },
      2: (person, { sent }) => tellProfile(person, sent),
      3: (person, { sent }) => tellProfile(person, sent),
    }
    api.post('/customerInfo/updateBasicInfo', ['updateType'], (call) => {
      const change = changes[call.text('updateType')]
      if (!change) throw new Refusal('修改类型有误')
      change(people.loggedIn(call), call)
    })

    api.post('/user/editPassword', ['password', 'validateCode'], (call) => {
      const password = call.text('password')
      if (call.text('validateCode') !== CODE) throw new Refusal('验证码错误或已过期')
      // At least six characters, neither digits alone nor Latin letters alone: abc123 passes,
      // while 1234567 and abcdefg are refused.
      if (password.length < 6 || /^(\d+|[a-z]+)$/i.test(password))
        throw new Refusal('密码最少6位，不能是纯数字或纯字母')
      people.loggedIn(call).password = password
    })

    api.post('/product/convertPromoteUrl', ['content'], (call) => {
      const content = call.text('content')
      if (!/https?:\/\//.test(content)) throw new Refusal('未识别到可转换的链接')
      const { inviteCode } = people.loggedIn(call)
      // A link that already has a query gets its code after &, any other after ?.
      const promoted = (url: string) => `${url}${url.includes('?') ? '&' : '?'}inviteCode=${inviteCode}`
      // A link ends at white space or at a character from U+3000 to U+FFEF. That range holds
      // Chinese characters and full-width punctuation, so Chinese text right behind a link stays
      // outside it.
      return { mdata: { content: content.replace(/https?:\/\/[^\s\u3000-\uffef]+/g, promoted) } }
    })

    /* ---- accounts of the same person ---- */

    const first = people.byAccount('13800000000')!
    // accountOf ties the new user to the first account. The extras are spread last, so they can
    // override what stands before them.
    const addAccount = (phone: string, nickname: string, avatar: string, more: object) =>
      Object.assign(people.register(phone), {
        nickname,
        avatarUrl: picture(avatar),
        askInviteCode: false,
        accountOf: first.number,
        ...more,
      })
    addAccount('13800000001', '小满的茶席', 'avatar/2.svg', { registerTime: '2024-01-06 20:11' })
    addAccount('13800000002', '山里来信', 'avatar/3.svg', {
      registerTime: '2024-08-30 14:52',
      loginDenied: true,
    })
    // One limit for everybody, not one per person.
    let maxRegisterNum = 5

    /** The platform's managers look after the accounts of others. */
    const runsPlatform = (call: Call) => entities.theirs(call).includes(SYSTEM)
    // Without userNo, or with one of the caller's own, this gives the caller's accounts. For
    // anybody else's, the caller must run the platform; others are told that the user doesn't
    // exist.
    function accountsOf(call: Call): Person[] {
      const asked = call.text('userNo')
      const own = people.accountsOf(people.loggedIn(call))
      if (!asked || own.some(({ number }) => number === asked)) return own
      if (!runsPlatform(call)) throw new Refusal('用户不存在')
      return people.accountsOf(people.get(asked))
    }
    // Until a default is chosen the first account serves as one, so the list must not be empty.
    const defaultOf = (accounts: Person[]) => accounts.find(({ isDefault }) => isDefault) ?? accounts[0]!

    // loginFlag is true when nobody is logged in yet. The number sent as encodeOpenId is what the
    // WeChat login takes to find the user again.
    api.get('/user/getEncodeCodeForNewRegister', [], (call) => {
      const encodeOpenId = people.of(call)?.number
      return { mdata: { loginFlag: !encodeOpenId, encodeCode: 'sample-code', encodeOpenId } }
    })
    api.get('/user/getSwitchUserList', [], (call) => {
      const current = people.loggedIn(call)
      const accounts = accountsOf(call)
      return {
        ldata: [
          {
            title: '微信账号',
            name: accounts[0]!.nickname,
            maxRegisterNum,
            registerNum: accounts.length,
            userList: accounts.map((person) => ({
              userNo: person.number,
              nickName: person.nickname,
              selfSetNickname: person.selfSetNickname,
              displayNickname: person.nickname,
              registerTime: person.registerTime,
              inviteCode: person.inviteCode,
              defaultLoginFlag: person === defaultOf(accounts),
              loginControlFlag: person.loginDenied ? 1 : 0,
              switchUserFlag: person !== current,
            })),
          },
        ],
      }
    })
    api.post('/user/updateSwitchDefaultUser', ['userNo'], (call) => {
      const accounts = accountsOf(call)
      const chosen = people.get(call.text('userNo'))
      if (chosen.loginDenied) return { mdata: { successFlag: false }, message: '该用户已被禁止登录' }
      // Goes through all accounts, so the former default is cleared in the same pass and one
      // remains.
      for (const person of accounts) person.isDefault = person === chosen
      return { mdata: { successFlag: true } }
    })
    api.post('/systemBackground/updateLoginControlFlag', ['userNo', 'loginControlFlag'], (call) => {
      // Called for its check alone: it throws before anything is changed if the caller may not
      // touch this user.
      accountsOf(call)
      const person = people.get(call.text('userNo'))
      const loginDenied = call.text('loginControlFlag') === '1'
      if (loginDenied && person === people.loggedIn(call)) throw new Refusal('不能禁止自己登录')
      person.loginDenied = loginDenied
      operations.write(call, 'user', person.number, {
        objectRemark: person.nickname,
        propertyAfterChange: loginDenied ? '禁止登录' : '允许登录',
      })
    })
    api.post('/systemBackground/updateMaxRegisterNum', ['weChatMaxRegisterNum'], (call) => {
      const wanted = Number(call.text('weChatMaxRegisterNum'))
      // Somebody with 3 accounts can set 3 to 20. The comparison is negated as a whole so that
      // text that isn't a number, which fails both halves, is refused as well.
      if (!(wanted >= accountsOf(call).length && wanted <= 20)) throw new Refusal('可注册数量最多为20')
      maxRegisterNum = wanted
    })

    /* ---- logging in for somebody else ---- */

    api.get('/help/checkPermission', [], (call) => ({ mdata: { accessPermission: runsPlatform(call) } }))
    api.get('/help/getMethodSupportList', [], () => ({
      ldata: [
        { label: '邀请码', type: 0 },
        { label: '手机号', type: 1 },
      ],
    }))
    const checkAgent = (call: Call) => {
      if (!runsPlatform(call)) throw new Refusal('无代理登录权限')
    }
    api.get('/help/getAgencyUserInfo', ['code', 'type'], (call) => {
      checkAgent(call)
      const target = people.byAccount(call.text('code'))
      if (!target) throw new Refusal('用户不存在')
      return {
        mdata: {
          displayNickname: target.nickname,
          agentUserNo: people.loggedIn(call).number,
          targetUserNo: target.number,
        },
      }
    })
    api.get('/help/getAgencyToken', ['agentUserNo', 'targetUserNo'], (call) => {
      // Checked here as well as in getAgencyUserInfo, because this route can be called without the
      // other.
      checkAgent(call)
      const target = people.get(call.text('targetUserNo'))
      operations.write(call, 'user', target.number, {
        type: 2,
        remark: '代理登录',
        agentUserNo: target.number,
      })
      // The token is the target's, while the third argument records who is behind it. That is
      // taken from the caller's login, not from the agentUserNo sent.
      return { mdata: { token: people.logIn(target, call, people.loggedIn(call).number) } }
    })
  },
  examples: { 'packageCustomer1/mine-info/switch-user': { inviteCode: '826601' } },
} satisfies SampleFeature
