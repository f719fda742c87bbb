import { sameCode } from '@/common/codes'
import { $storage } from '@/common/storage'
import { $nRouter, Mode } from '@/common/tools/router'
import { isEmpty } from '@/common/tools/utils'

/** What the server still wants to know of a new member; it says which step comes next. */
const MEET = 'packageCustomer3/meet'
const STEPS = [
  `${MEET}/login/bind-phone`,
  `${MEET}/login/bind-code`,
  `${MEET}/register/index`,
  `${MEET}/register/regInfoTwo`,
  `${MEET}/register/regInfoTh`,
  `${MEET}/register/propty`,
  `${MEET}/register/realmen`,
]

export const registrationRoutes: readonly string[] = STEPS
export const COMPLETE = -1

/** Opens the page of a step. The first three begin anew; the later ones can go back. */
export function openStep(step: unknown): boolean {
  const route = isEmpty(step) ? undefined : STEPS[Number(step)]
  if (route) void $nRouter.push(route, null, Number(step) <= 2 ? Mode.relaunch : Mode.navigate)
  return !!route
}

interface BackRoute {
  curRoute?: string
  options?: Record<string, string>
}

/** The next step of the registration; when it is complete, back to where the member came from. */
export function gotoReg(step: unknown): void {
  if (!sameCode(step, COMPLETE)) return void openStep(step)
  const back = $storage.get<BackRoute | ''>('backRoute')
  const { curRoute, options } = back || {}
  void $nRouter.push(curRoute || $nRouter.homePath, curRoute ? options : null, Mode.relaunch)
}
