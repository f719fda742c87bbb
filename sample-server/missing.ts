/** What people fill in, by how its field is named. All else comes from the page itself. */
const words: [names: RegExp, word: string][] = [
  [/inviteCode$/i, '邀请码'],
  [/(verification|validate)Code$/i, '验证码'],
  [/phone(Number)?$/i, '手机号'],
  [/password$/i, '密码'],
  [/(amount|price)(Str)?$/i, '金额'],
  [/quantity$/i, '数量'],
  [/(logo|img|image|pic|avatar)\w*$/i, '图片'],
  [/address$/i, '地址'],
  [/name$/i, '名称'],
  [/title$/i, '标题'],
  [/(content|remark|text)$/i, '内容'],
  [/reason(Code)?$/i, '理由'],
  [/(time|date)$/i, '时间'],
  [/expressNo$/, '物流单号'],
]

/** Says what is missing as a user would understand it: "请填写应用名称". */
export function askFor(missing: string[], what = ''): string {
  const found = missing.map((names) => words.find(([known]) => known.test(names.split('|')[0]!))?.[1])
  return found.every(Boolean)
    ? `请填写${what}${[...new Set(found)].join('、')}`
    : '页面信息不完整，请返回后重试'
}
