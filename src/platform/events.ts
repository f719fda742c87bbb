import mitt from 'mitt'
import { onScopeDispose } from 'vue'

/** The app-wide event bus. An event's name says who sends it; its payload is one record. */
export interface AppEvents extends Record<string | symbol, unknown> {
  'app-show': undefined
  pageOnShow: { type: 'pageOnShow' }
  'znb-session-report-interact.lastReportTimeOfInteract': { type: string; lastReportTimeOfInteract: number }
}

export const appEvents = mitt<AppEvents>()

/** Listens for as long as the calling component lives. */
export function useAppEvent<Name extends keyof AppEvents>(
  name: Name,
  handler: (payload: AppEvents[Name]) => void,
): void {
  appEvents.on(name, handler)
  onScopeDispose(() => appEvents.off(name, handler))
}
