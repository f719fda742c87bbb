import type { App } from 'vue'
import { $storage } from '@/common/storage'
import { $tools } from '@/common/tools'
import { $nRouter } from '@/common/tools/router'
import { $dialog, $loading, $toast } from '@/common/tools/toast'
import { $iosWhiteScreen } from '@/common/tools/iosWhiteScreen'
import { $replaceText } from '@/store/replaceText'

/** Services that every template reaches by name. Scripts import them. */
const services = {
  $toast,
  $loading,
  $dialog,
  $storage,
  $tools,
  $nRouter,
  $iosWhiteScreen,
  $replaceText,
}

declare module 'vue' {
  interface ComponentCustomProperties extends Services {}
}
type Services = typeof services

export const installServices = (app: App): void => void Object.assign(app.config.globalProperties, services)
