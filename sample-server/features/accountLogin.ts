/*
 * Logs users in by password, SMS code or WeChat, and then leads new ones through the questions
 * their app asks. Pictures shown, phones that were sent a code, changed login settings and
 * verified identities live in maps and sets inside serve, and are empty again when it runs anew.
 * The usual path is picture, SMS code, login, and then the steps one by one, each answer naming
 * the next. Settings decide which steps are asked and which may be skipped, while flags on the
 * person tell which are still open. Giving an invitation code also puts the person into the sales
 * organisation.
 */
import type { SampleFeature } from '..'
import { nextNumber, operator, owner, Refusal, type Call } from '../api'
import { newNode, type SaleUnit } from '../data/sales'
import type { Person } from '../people'
import { teamOf } from '../personas'
import { tellProfile } from '../profile'
import { APP_NO } from './app'

/** Login, and what a tenant asks of new users. Every SMS code is 123456; so is the sample user's password. */
const CODE = '123456'

/**
 * The drawing has to be encoded: a bare # from its colours would start the fragment of the data
 * URL and cut the picture off.
 */
const captcha = (text: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="36"><rect width="96" height="36" fill="#eef2ff"/><path d="M4 28 40 6M30 32 92 10" stroke="#c3cdf5"/><text x="48" y="26" font-size="24" font-family="monospace" fill="#4a5fc1" text-anchor="middle" letter-spacing="4">${text}</text></svg>`,
  )}`

/**
 * The position in bindDataConfigList is the number of the step, so entries must not be left out or
 * reordered.
 */
interface LoginConfig {
  supportPlatformConfig: { defaultPlatformType: string; supportPlatformTypes: string[] }
  bindDataConfigList: { necessity: string }[]
}

export default {
  serve(api, { people, entities, saleUnits }) {
    /** What stands on the pictures shown, by key. */
    const words = new Map<string, string>()
    // Filled once the picture's text was right. No code is accepted for a phone that isn't in
    // here.
    const sentTo = new Set<string>()

    /** What each app asks at the login, once it has been changed: for it, or for all that its seller has. */
    const configs = new Map<string, LoginConfig>()
    // An entry of the app itself wins over that of its owner, and the lookup goes no further up.
    // The fallback makes steps 0 and 1 optional and doesn't ask 2 to 6.
    const configOf = (entityNo: string): LoginConfig =>
      configs.get(entityNo) ??
      configs.get(entities.find(entityNo)?.ownerNo ?? '') ?? {
        supportPlatformConfig: { defaultPlatformType: '2', supportPlatformTypes: ['0', '2', '3'] },
        bindDataConfigList: [0, 1, 2, 3, 4, 5, 6].map((step) => ({ necessity: step < 2 ? '1' : '2' })),
      }
    api.get('/loginConfig/config', [], ({ appNo }) => ({ mdata: configOf(appNo || APP_NO) }))
    // Spreads the compact settings into one row per method with its own flags: with types 0, 2 and
    // 3 supported and 2 as default, row 2 has both flags '1' and row 1 has both '0'.
    api.get('/loginConfig/detail', operator, ({ text }) => {
      const { supportPlatformConfig: methods, bindDataConfigList: steps } = configOf(text('operatedEntityNo'))
      return {
        mdata: {
          number: `72${text('operatedEntityNo')}`,
          entityInfo: entities.infoOf(text('operatedEntityNo')),
          supportPlatformConfig: ['0', '1', '2', '3', '4', '5'].map((code) => ({
            code,
            supportFlag: methods.supportPlatformTypes.includes(code) ? '1' : '0',
            defaultFlag: methods.defaultPlatformType === code ? '1' : '0',
          })),
          bindMobilePhoneConfigType: steps[0]!.necessity,
          bindInviteCodeConfigType: steps[1]!.necessity,
          bindDataConfigList: steps,
        },
      }
    })
    // Stored under the owner, so the change reaches all of its apps that have no entry of their
    // own. The types become strings because the detail looks for string codes, which a number
    // would not match.
    api.post('/loginConfig/edit', ['number', 'executionType', ...owner], ({ sent, text }) => {
      const { supportPlatformConfig: methods, bindDataConfigList } = sent as unknown as LoginConfig
      if (!methods.supportPlatformTypes.length) throw new Refusal('请至少保留一种登录方式')
      configs.set(text('ownerEntityNo'), {
        supportPlatformConfig: {
          ...methods,
          supportPlatformTypes: methods.supportPlatformTypes.map(String),
        },
        bindDataConfigList,
      })
    })
    api.get('/user/getImageValidateCode', [], () => {
      const key = nextNumber()
      // Gives four digits from 1000 to 9999: a random 0.5 becomes 4500 + 1000 = 5500.
      const word = String(Math.floor(Math.random() * 9000) + 1000)
      words.set(key, word)
      return { mdata: { image: captcha(word), key } }
    })
    api.post(
      '/user/sendSmsValidateCode',
      ['usePhoneNumberFlag', 'smsTemplateType', 'contentType', 'validateKey'],
      (call) => {
        // An unknown key counts like a wrong text. Both are answered with successFlag false
        // instead of a Refusal, and the phone isn't noted.
        const word = words.get(call.text('validateKey'))
        if (!word || call.text('validateCode') !== word)
          return { mdata: { successFlag: false }, message: '图形验证码错误' }
        sentTo.add(call.text('phoneNumber'))
        return { mdata: { successFlag: true, uuid: 'sample-uuid' } }
      },
    )

    const checkCode = (code: string, phone: string) => {
      if (code !== CODE || !sentTo.has(phone)) throw new Refusal('验证码错误或已过期')
    }

    // The code is checked before anything is written. The phone may be free or already this
    // person's own, so binding the same one again passes.
    const bindPhone = (person: Person, phone: string, code = '') => {
      checkCode(code, phone)
      if (![person, undefined].includes(people.byAccount(phone))) throw new Refusal('该手机号已绑定其他用户')
      Object.assign(person, { phone, askPhone: false })
    }
    /** Their place in the sales organisation, below that of who has invited them. */
    const nodeOf = ({ customerNo, invitedBy }: Person): SaleUnit => {
      // A place that exists is returned as it is, so somebody already in the organisation isn't
      // moved.
      const known = saleUnits.rows.find((unit) => unit.ownerNo === APP_NO && unit.customerNo === customerNo)
      const inviter = people.byAccount(invitedBy)
      // The inviter's place is made first if needed, and so on upwards, until somebody has a place
      // or no inviter. The chain of inviters must therefore be free of loops, which bindInviteCode
      // checks before it writes one.
      return known ?? saleUnits.add({ ...newNode, customerNo, parentNo: inviter && nodeOf(inviter).number })
    }
    // An empty code means the step was skipped: the question is closed and nobody is noted as
    // inviter. A code that belongs to nobody is refused.
    const bindInviteCode = (person: Person, code = '') => {
      const inviter = people.byAccount(code)
      if (code && !inviter) throw new Refusal('邀请码不存在')
      if (inviter && [person, ...teamOf(people.rows, person)].includes(inviter))
        throw new Refusal('不能填写自己或自己邀请的人的邀请码')
      // The first inviter stays: with invitedBy already 'A', entering the code 'B' closes the
      // question but leaves 'A'. This has to come before nodeOf, which reads invitedBy to find the
      // parent.
      Object.assign(person, {
        askInviteCode: false,
        invitedBy: person.invitedBy || (inviter?.inviteCode ?? ''),
      })
      nodeOf(person)
    }

    /** Who has shown who they are goes on as that, as another of their users whom they have chosen, or as a new one. */
    function enter(person: Person, call: Call) {
      const { text } = call
      const isNew = text('newRegisterFlag') === 'true'
      // The first account's number ties a new user to the same person, so that the new one turns
      // up among their accounts.
      const [{ number: accountOf }] = people.accountsOf(person) as [Person]
      // A new user is made if asked for, without a phone and without being asked for one.
      // Otherwise an appointed user must be among the person's own accounts, or nothing is chosen
      // and the login is refused.
      const chosen = isNew
        ? Object.assign(people.register(''), { accountOf, askPhone: false })
        : text('appointUserNo')
          ? people.accountsOf(person).find(({ number }) => number === text('appointUserNo'))
          : person
      if (!chosen) throw new Refusal('请用所选用户的手机号登录')
      // The ban is that of the chosen account, so it is looked at after the choice and before a
      // token is made.
      if (chosen.loginDenied) throw new Refusal('该用户已被禁止登录')
      return { mdata: { token: people.logIn(chosen, call) } }
    }

    api.post('/loginForAllPlatform', ['userLoginType', 'registerSourceType'], (call) => {
      const { text } = call
      const phone = text('phoneNumber')
      switch (text('userLoginType')) {
        case '3': {
          const person = people.byAccount(text('loginAccount'))
          // An unknown account, a user without a password and a wrong password get the same
          // answer.
          if (!person?.password || person.password !== text('password')) throw new Refusal('账号或密码错误')
          return enter(person, call)
        }
        case '6':
          // The code comes first, so a refused login doesn't leave a newly registered user behind.
          checkCode(text('verificationCode'), phone)
          return enter(people.byAccount(phone) ?? people.register(phone), call)
        case '7': {
          // Without a phone this answers with empty data and no token, and nobody is registered.
          if (!phone) return { mdata: {} }
          checkCode(text('verificationCode'), phone)
          // Whoever has the phone goes first, then the user already logged in, and a new user
          // last. In the second case the phone is added to that user.
          const person = people.byAccount(phone) ?? people.of(call) ?? people.register(phone)
          Object.assign(person, { phone, askPhone: false })
          return { mdata: { token: people.logIn(person, call) } }
        }
        default: {
          if (!text('authorizationCode')) throw new Refusal('授权失败')
          // encodeOpenId is looked up as a user number, which is what getEncodeCodeForNewRegister
          // hands out under that name.
          const known = people.find(text('appointUserNo') || text('encodeOpenId'))
          if (known) return enter(known, call)
          // Everybody else from WeChat is new here.
          return { mdata: { token: people.logIn(people.register(''), call), needVerifyPhone: true } }
        }
      }
    })

    /* Steps: 0 phone, 1 invitation code, then what the club wants to know; -1 nothing any more. */

    /** 0 required, 1 optional, 2 not asked. */
    const necessityOf = ({ appNo }: Call, step: number) =>
      Number(configOf(appNo || APP_NO).bindDataConfigList[step]?.necessity ?? 2)
    /** The first users have told everything. */
    const isLeft = ({ askPhone, askInviteCode, toldSteps }: Partial<Person> = {}, step: number) =>
      [askPhone, askInviteCode][step] ?? (!!toldSteps && !toldSteps.includes(step))
    // Refuses when nothing was given for a step with necessity 0; an optional step may be passed
    // empty, which is how it is skipped.
    const demand = (given: unknown, call: Call, step: number) => {
      if (!given && necessityOf(call, step) === 0) throw new Refusal('此项必填，不能跳过')
    }

    // Answers 2 for a step that is done, and also when nobody is logged in, as isLeft then finds
    // nothing open.
    api.get('/loginConfig/bindDataConfig', ['type'], (call) => {
      const step = Number(call.text('type'))
      return { mdata: { bindType: isLeft(people.of(call), step) ? necessityOf(call, step) : 2 } }
    })
    const stepsOf = (call: Call) => [0, 1, 2, 3, 4, 5, 6].filter((step) => necessityOf(call, step) !== 2)
    // Takes the lowest step that is both asked and still open. With the default settings, a user
    // whose phone is settled but whose invitation code isn't gets 1, and after that -1.
    const nextStep = (call: Call) => stepsOf(call).find((step) => isLeft(people.of(call), step)) ?? -1
    api.get('/bindDataConfig/getBindConfigType', [], (call) => ({ ldata: stepsOf(call) }))
    api.get('/bindDataConfig/detail', [], (call) => ({
      mdata: {
        type: nextStep(call),
        customerInfo: people.of(call)?.customerInfo ?? {},
        wechatInfo: '方便对方在见面前联系您',
      },
    }))
    api.post('/bindDataConfig/save', ['type'], (call) => {
      const person = people.loggedIn(call)
      const given = call.json<Record<string, string>>('customerInfo') ?? {}
      const step = Number(call.text('type'))
      // Runs before any change, so a required step sent empty leaves the person as they were.
      demand(Object.keys(given).length, call, step)
      if (step === 0) {
        // When the step is optional, no phone may come; the question is then closed without
        // binding one.
        if (given.mobilePhone) bindPhone(person, given.mobilePhone, given.verificationCode)
        person.askPhone = false
      } else if (step === 1) bindInviteCode(person, given.inviteCode)
      else {
        tellProfile(person, given)
        // Marks the step as told so that nextStep passes over it. People without a toldSteps list
        // have nothing open beyond the first two steps, so there is nothing to add to.
        person.toldSteps?.push(step)
        if (given.nickName) person.nickname = given.nickName
        if (given.videoNo) person.infoCollectAuditStatus = '2'
      }
      // Worked out after the changes above, so the step just saved is no longer found.
      return { mdata: { nextType: nextStep(call) } }
    })

    api.post('/user/bindMobilePhone', ['phoneNumber', 'verificationCode'], (call) => {
      bindPhone(people.loggedIn(call), call.text('phoneNumber'), call.text('verificationCode'))
      return { mdata: {} }
    })
    api.post('/user/completeBindPhoneForRegister', [], (call) => {
      const person = people.loggedIn(call)
      // Looks at the phone already bound, not at one sent with the call; where the phone is
      // optional, this route closes the question without one.
      demand(person.phone, call, 0)
      person.askPhone = false
    })
    api.post('/user/bindInvitationCode', [], (call) => {
      // An empty code gets past this line if step 1 isn't required, and bindInviteCode then treats
      // it as skipped.
      demand(call.text('invitationCode'), call, 1)
      bindInviteCode(people.loggedIn(call), call.text('invitationCode'))
    })
    api.get('/user/getBindMobilePhoneStatus', [], (call) => {
      const phone = people.of(call)?.phone ?? ''
      return { mdata: { bindMobilePhoneStatus: !!phone, phoneNumber: phone } }
    })
    api.post('/user/checkSmsValidateCode', ['verificationCode'], (call) => {
      if (call.text('verificationCode') !== CODE) throw new Refusal('验证码错误或已过期')
    })

    const verified = new Map<string, { certName: string; certNo: string }>()
    api.get('/faceVerify/detail', [], (call) => {
      const record = verified.get(people.of(call)?.number ?? '')
      return { mdata: { passed: !!record, ...record } }
    })
    api.post('/faceVerify/verify', ['certName', 'certNo', 'picNo'], (call) => {
      // Wants 17 digits followed by a digit or an X in either case. Another form is answered with
      // passed false and nothing is stored, so an earlier result stays.
      if (!/^\d{17}[\dXx]$/.test(call.text('certNo')))
        return { mdata: { passed: false }, message: '身份证号有误' }
      verified.set(people.of(call)?.number ?? '', {
        certName: call.text('certName'),
        certNo: call.text('certNo'),
      })
      return { mdata: { passed: true } }
    })
  },
} satisfies SampleFeature
