import { settings } from '@/common/settings'
import { $nRouter, Mode } from '@/common/tools/router'
import type { Params } from '@/common/tools/utils'

const pageNo = settings.showRoomPageNo

/** Where the club shows who takes part in its contest: the fourth tab, or the deployment's own page for it. */
export const showRoom: { route: string; query?: Params } = pageNo
  ? { route: 'packageCustomer1/home/user-defined', query: { pageNo } }
  : { route: 'shopPages/home/fourth' }

/** Opens it on its second tab, as the contest does. */
export const openShowRoom = (): Promise<void> =>
  $nRouter.push(showRoom.route, { ...showRoom.query, scenindex: 1 }, pageNo ? Mode.navigate : Mode.relaunch)
