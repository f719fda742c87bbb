import { bracketed } from '@/common/tools/entityText'
import { getType, readJson, valueToFixedDigtal } from '@/common/tools/utils'
import type { SellerUser } from './entities'
import { useInfoStore } from './modules/info'

export interface Substitution {
  /** The query of the page that shows the text. */
  query?: { customerName?: string } | string
  /** A seller to name in place of the chosen one. */
  sellerUserInfo?: string
  undefinedSpecifyVarToValue?: Record<string, string>
  /** Takes the place of the first variable that is left over. */
  undefinedVarToValue?: string
  /** Decimals of a text that is a number. */
  digitalNum?: unknown
}

function sellerName(json?: string): string {
  const seller = readJson<Partial<SellerUser>>(json) ?? useInfoStore().sellerUserInfo
  const owner = seller.ownerUserInfo
  if (!owner?.inviteCode) return '未登录或未选择'
  return bracketed(owner.inviteCode, owner.selfSetNickName || owner.entityName)
}

/** Fills in the variables, `${name}`, of texts that come from a tenant's configuration. */
function replace(text: string, options: Substitution = {}): string {
  if (!text) return text
  const put = (name: string, value: () => string) => {
    if (text.includes(`\${${name}}`)) text = text.replace(`\${${name}}`, value)
  }
  put('choosenSellerUserNameAuto', () => sellerName(options.sellerUserInfo))
  put('query.customerName', () => {
    const query =
      typeof options.query === 'string' ? readJson<{ customerName?: string }>(options.query) : options.query
    return query?.customerName ?? ''
  })
  for (const [name, value] of Object.entries(options.undefinedSpecifyVarToValue ?? {}))
    put(name, () => String(value))
  const rest = options.undefinedVarToValue
  if (getType(rest) === 'string') text = text.replace(/\$\{(?:(?!\$\{).)*?\}/, () => rest!)
  return valueToFixedDigtal(text, options.digitalNum)
}

export const $replaceText = { replace }
