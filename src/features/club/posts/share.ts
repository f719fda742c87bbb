import { settings } from '@/common/settings'

/** What a shared show room says of itself. */
export const showRoomShare = {
  title: '秀人气，赢iPhone',
  imageUrl: `${settings.imageHost}/poster/1.svg`,
}
