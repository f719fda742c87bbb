import type { Kept } from '@/platform/pages'
import { $nRouter, Mode } from '@/common/tools/router'
import { isEmpty } from '@/common/tools/utils'

export const LOGIN = 'packageCustomer1/login/index'
const MEET = 'packageCustomer3/meet'
const CLUB_LOGIN = `${MEET}/login/index`

/** What the server still wants to know of a new member; it says which step comes next. */
const STEPS = [
  `${MEET}/login/bind-phone`,
  `${MEET}/login/bind-code`,
  `${MEET}/register/index`,
  `${MEET}/register/regInfoTwo`,
  `${MEET}/register/regInfoTh`,
  `${MEET}/register/propty`,
  `${MEET}/register/realmen`,
]

export const COMPLETE = -1

/** Nobody is sent from here to a step of the registration. */
export const takesSteps = (route: string): boolean => ![LOGIN, CLUB_LOGIN, ...STEPS].includes(route)

/** Pages on the way in belong to nobody yet, and nobody returns to them. */
export const isWayIn = (route: string): boolean =>
  route.startsWith('packageCustomer1/login/') || route.startsWith(`${MEET}/login/`) || STEPS.includes(route)

let opening: Promise<void> | undefined

/** Opens the login page, or goes back to the one that lies below. What it is `handed` is never part of an address. */
export function openLogin(handed?: Kept | null, mode?: Mode): Promise<void> {
  const below = $nRouter.findPage(LOGIN) ?? $nRouter.findPage(CLUB_LOGIN)
  if (below) return below.index > 1 ? $nRouter.back(below.index - 1) : Promise.resolve()
  opening ??= $nRouter.push(LOGIN, null, mode, handed ?? undefined).finally(() => (opening = undefined))
  return opening
}

/** Opens the page of a step. The first three begin anew; the later ones can go back, and one that lies below is gone back to. */
export function openStep(step: unknown): boolean {
  const route = isEmpty(step) ? undefined : STEPS[Number(step)]
  if (!route) return false
  const isFirst = Number(step) <= 2
  const below = isFirst ? null : $nRouter.findPage(route)
  if (below && below.index > 1) void $nRouter.back(below.index - 1)
  else void $nRouter.push(route, null, isFirst ? Mode.relaunch : Mode.navigate)
  return true
}
