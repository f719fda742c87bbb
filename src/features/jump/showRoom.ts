import { settings } from '@/common/settings'
import { $nRouter, Mode } from '@/common/tools/router'
import type { Params } from '@/common/tools/utils'

const pageNo = settings.showRoomPageNo

/** Where the club shows who takes part in its contest: the fourth tab, or the deployment's own page for it. */
export const showRoom: { route: string; query?: Params } = pageNo
  ? { route: 'packageCustomer1/home/user-defined', query: { pageNo } }
  : { route: 'shopPages/home/fourth' }

/** Opens it on its second tab, as the contest does; in place of this page, if that has done its part. */
export const openShowRoom = (instead = false): Promise<void> => {
  const mode = instead ? Mode.redirect : Mode.navigate
  return $nRouter.push(showRoom.route, { ...showRoom.query, scenindex: 1 }, pageNo ? mode : Mode.relaunch)
}
