import type { SampleFeature } from '..'
import { Refusal, type Call } from '../api'
import type { Person } from '../people'
import { picture } from '../pictures'
import { tellProfile } from '../profile'

const CODE = '123456'
/** How an account stands among those of the same person. */
interface Linked {
  person: Person
  registerTime: string
  denied: boolean
}

/** The user's own settings, and the ways to go on as somebody else. */
export default {
  serve(api, { people }) {
    api.get('/logout', [], () => {})
    api.get('/version/checkVersionStatus', ['versionCode'], () => ({ mdata: { status: 0 } }))

    /* ---- profile ---- */

    const changes: Record<string, (person: Person, call: Call) => void> = {
      0(person, { text }) {
        if (!text('avatarNo')) throw new Refusal('请上传头像')
        person.avatarUrl = `/api/upload/file/${text('avatarNo')}`
      },
      1(person, { text }) {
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
      if (password.length < 6 || /^(\d+|[a-z]+)$/i.test(password))
        throw new Refusal('密码最少6位，不能是纯数字或纯字母')
      people.loggedIn(call).password = password
    })

    api.post('/product/convertPromoteUrl', ['content'], (call) => {
      const content = call.text('content')
      if (!/https?:\/\//.test(content)) throw new Refusal('未识别到可转换的链接')
      const { inviteCode } = people.loggedIn(call)
      const promoted = (url: string) => `${url}${url.includes('?') ? '&' : '?'}inviteCode=${inviteCode}`
      return { mdata: { content: content.replace(/https?:\/\/[^\s\u3000-\uffef]+/g, promoted) } }
    })

    /* ---- accounts of the same person ---- */

    const account = (phone: string, nickname: string, avatar: string): Person =>
      Object.assign(people.register(phone), { nickname, avatarUrl: picture(avatar), askInviteCode: false })
    const linked: Linked[] = [
      { person: people.byAccount('13800000000')!, registerTime: '2023-04-18 09:26', denied: false },
      {
        person: account('13800000001', '小满的茶席', 'avatar/2.svg'),
        registerTime: '2024-01-06 20:11',
        denied: false,
      },
      {
        person: account('13800000002', '山里来信', 'avatar/3.svg'),
        registerTime: '2024-08-30 14:52',
        denied: true,
      },
    ]
    let byDefault = linked[0]!.person
    let maxRegisterNum = 5

    const linkedTo = (userNo: string): Linked => {
      const found = linked.find(({ person }) => person.number === userNo)
      if (!found) throw new Refusal('用户不存在')
      return found
    }

    api.get('/user/getEncodeCodeForNewRegister', [], (call) =>
      people.of(call)
        ? { mdata: { loginFlag: false, encodeCode: 'sample-code', encodeOpenId: 'sample-open-id' } }
        : { mdata: { loginFlag: true } },
    )
    api.get('/user/getSwitchUserList', [], (call) => {
      const current = people.loggedIn(call)
      return {
        ldata: [
          {
            title: '微信账号',
            name: '林小满',
            encodeAuthorizationCode: 'sample-authorization',
            maxRegisterNum,
            registerNum: linked.length,
            userList: linked.map(({ person, registerTime, denied }, at) => ({
              userNo: person.number,
              nickName: person.nickname,
              selfSetNickname: at ? '' : '小满',
              displayNickname: person.nickname,
              registerTime,
              inviteCode: person.inviteCode,
              defaultLoginFlag: person === byDefault,
              loginControlFlag: denied ? 1 : 0,
              switchUserFlag: person !== current,
            })),
          },
        ],
      }
    })
    api.post('/user/updateSwitchDefaultUser', ['userNo'], (call) => {
      const { person, denied } = linkedTo(call.text('userNo'))
      if (denied) return { mdata: { successFlag: false }, message: '该用户已被禁止登录' }
      byDefault = person
      return { mdata: { successFlag: true } }
    })
    api.post('/systemBackground/updateLoginControlFlag', ['userNo', 'loginControlFlag'], (call) => {
      linkedTo(call.text('userNo')).denied = call.text('loginControlFlag') === '1'
    })
    api.post('/systemBackground/updateMaxRegisterNum', ['weChatMaxRegisterNum'], (call) => {
      const wanted = Number(call.text('weChatMaxRegisterNum'))
      if (!(wanted >= linked.length && wanted <= 20)) throw new Refusal('可注册数量最多为20')
      maxRegisterNum = wanted
    })

    /* ---- logging in for somebody else ---- */

    api.get('/help/getMethodSupportList', [], () => ({
      ldata: [
        { label: '邀请码', type: 0 },
        { label: '手机号', type: 1 },
      ],
    }))
    api.get('/help/getAgencyUserInfo', ['code', 'type'], (call) => {
      const agent = people.loggedIn(call)
      const target = people.byAccount(call.text('code'))
      if (!target) throw new Refusal('用户不存在')
      return {
        mdata: {
          displayNickname: target.nickname,
          agentUserNo: agent.number,
          targetUserNo: target.number,
        },
      }
    })
    api.get('/help/getAgencyToken', ['agentUserNo', 'targetUserNo'], (call) => {
      if (people.loggedIn(call).number !== call.text('agentUserNo')) throw new Refusal('无代理登录权限')
      return { mdata: { token: people.logIn(linkedTo(call.text('targetUserNo')).person) } }
    })
  },
  examples: { 'packageCustomer1/mine-info/switch-user': { inviteCode: '826601' } },
} satisfies SampleFeature
