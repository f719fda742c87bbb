import { artOf } from '../posters/parts'

/** What a shared show room says of itself. */
export const showRoomShare = {
  title: '秀人气，赢iPhone',
  imageUrl: artOf('jiangpin'),
}
