import { $nRouter } from '@/common/tools/router'
import { parseUrl } from '@/platform/query'
import { useToolStore } from '@/store/modules/tool'

export interface LandingQuery {
  /** The number under which the server keeps the path. */
  convertParams?: string
  /** The same number as a mini-program code carries it: "id%3D123". */
  scene?: string
}

function numberOf({ convertParams, scene = '' }: LandingQuery): string {
  if (convertParams) return convertParams
  try {
    return decodeURIComponent(scene).split('=')[1] ?? ''
  } catch {
    return ''
  }
}

/** The address of the page that a code stands for, home without a number. The router knows no pages but ours. */
export async function sharedPage(query: LandingQuery): Promise<string> {
  const number = numberOf(query)
  if (!number) return $nRouter.homePath
  const tool = useToolStore()
  await tool.getWxShareFunc(number)
  const { route } = parseUrl(tool.wxShare)
  if (!route || route === $nRouter.getCurrentPage()?.route) throw new Error('shared page:fail not found')
  return tool.wxShare
}
