/** An environment variable of the build. One that is set to nothing counts as unset. */
const read = (name: string, fallback = ''): string =>
  (import.meta.env[name] as string | undefined) || fallback

interface Preset {
  label: string
  value: string
}

/** "正式=100001,测试=100002" */
const presets = (text: string): Preset[] =>
  text.split(',').flatMap((entry) => {
    const [label = '', ...value] = entry.split('=')
    return value.length ? [{ label: label.trim(), value: value.join('=').trim() }] : []
  })

/** Everything that differs between deployments. */
export const settings = {
  /** API origins; `nativeAppName` decides which one serves. */
  apiOrigin: {
    test: read('VITE_API_ORIGIN_TEST', `${location.origin}/api`),
    release: read('VITE_API_ORIGIN', `${location.origin}/api`),
  },
  /** Host of the pictures that belong to content. */
  imageHost: read('VITE_IMAGE_HOST', `${location.origin}/images`),
  /** Hosts of the object store, which can resize its pictures; separated by commas. */
  resourceHosts: read('VITE_RESOURCE_HOSTS').split(',').filter(Boolean),
  /** The name of this installation. One that ends in 开发版 or 体验版 uses the test API. */
  nativeAppName: read('VITE_APP_NAME', 'Velantra'),
  /** What texts and posters call the people behind the app. */
  brand: read('VITE_BRAND', 'Pellorand'),
  /** Opens QR codes by number, and help pages. */
  shortLinkHost: read('VITE_SHORT_LINK_HOST', location.origin),
  /** Opens what members of the club share. */
  clubHost: read('VITE_CLUB_HOST', location.origin),
  /** The picture beside a shared invitation; the tenant's logo without it. */
  clubCover: read('VITE_CLUB_COVER'),
  weChatAppId: read('VITE_WECHAT_APP_ID'),
  weChatPayAppId: read('VITE_WECHAT_PAY_APP_ID'),
  /** Shared when a target of that kind names no mini program of its own. */
  miniProgramId: read('VITE_MINI_PROGRAM_ID'),
  /** The tenant whose customers recharge nothing in the app. */
  noRechargeAppNo: read('VITE_NO_RECHARGE_APP_NO'),
  /** Block shown as the second tab of outside goods while the server names none. */
  defaultGoodsBlockNo: read('VITE_DEFAULT_GOODS_BLOCK_NO'),
  /** The club's contest: the article with its rules, and the configured page that explains the ranking. */
  contestRulesNo: read('VITE_CONTEST_RULES_NO'),
  rankingRulesPageNo: read('VITE_RANKING_RULES_PAGE_NO'),
  /** The configured page with the contest's show room, where that isn't the fourth tab. */
  showRoomPageNo: read('VITE_SHOW_ROOM_PAGE_NO'),
  /** API path that lists the applications beside the goods of outside platforms; without it, there are none. */
  applicationsPath: read('VITE_APPLICATIONS_PATH'),
  /** The map provider's page on which users pick a place; see platform/phone/map. */
  mapPickerUrl: read('VITE_MAP_PICKER_URL'),
  /** Tenants, and API origins besides the two above, that the environment page offers. */
  presetTenants: presets(read('VITE_PRESET_TENANTS')),
  presetOrigins: presets(read('VITE_PRESET_ORIGINS')),
  /** Mini programs through which links are opened in WeChat. */
  transitMiniPrograms: presets(read('VITE_TRANSIT_MINI_PROGRAMS', '独立店=2222222222')),
  supportEmail: read('VITE_SUPPORT_EMAIL'),
  supportWebsite: read('VITE_SUPPORT_WEBSITE', location.origin),
  /** Payments, WeChat and other apps answer from a sheet in place of the real ones. */
  simulatePhone: read('VITE_SIMULATE_PHONE') === 'true',
}
