import './layer.css'
import { createApp, type Component } from 'vue'
import { cover, topPage } from '../pages'
import { PhoneError } from './types'

/** How long a layer takes to go; see layer.css. */
const FADE = 250

/**
 * Shows a component above the whole app until it emits `done` with the answer, or `fail` with the reason. `leave`,
 * Escape and the phone's back button end it as cancelled.
 */
export function askAbove<Answer>(component: Component, props: Record<string, unknown> = {}): Promise<Answer> {
  const dialog = document.createElement('dialog')
  dialog.className = 'phone-layer'
  dialog.tabIndex = -1
  return new Promise((resolve, reject) => {
    const app = createApp(component, {
      ...props,
      onDone: (answer: Answer) => (resolve(answer), dialog.close()),
      onFail: (error: PhoneError) => (reject(error), dialog.close()),
      onLeave: () => dialog.close(),
    })
    const uncover = cover(topPage(), () => dialog.close())
    dialog.addEventListener('close', () => {
      uncover()
      reject(new PhoneError('cancelled', '已取消'))
      setTimeout(() => (app.unmount(), dialog.remove()), FADE)
    })
    document.body.append(dialog)
    app.mount(dialog)
    dialog.showModal()
    dialog.focus() // in place of its first button
  })
}
