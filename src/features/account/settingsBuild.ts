/*
 * Turns strings from the build environment into preset choices and support contacts, once, when
 * the module loads.
 */
import { settings } from '@/common/settings'

const read = (name: string): string => (import.meta.env[name] as string | undefined) ?? ''

interface Preset {
  label: string
  value: string
}

/** "正式=100001,测试=100002" */
const presets = (text: string): Preset[] =>
  text.split(',').flatMap((entry) => {
    // Only the first "=" separates: "a=b=c" gives label "a" and value "b=c". An entry without "="
    // is dropped.
    const [label = '', ...value] = entry.split('=')
    return value.length ? [{ label: label.trim(), value: value.join('=').trim() }] : []
  })

export const buildSettings = {
  /** Tenants and API origins that the environment page offers. */
  tenants: presets(read('VITE_PRESET_TENANTS')),
  origins: [
    { label: '正式', value: settings.apiOrigin.release },
    { label: '测试', value: settings.apiOrigin.test },
    ...presets(read('VITE_PRESET_ORIGINS')),
  ],
  supportEmail: read('VITE_SUPPORT_EMAIL'),
  supportWebsite: read('VITE_SUPPORT_WEBSITE') || location.origin,
}
