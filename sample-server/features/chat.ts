import type { SampleFeature } from '..'
import type { Room } from '../chats'
import type { Entity } from '../entities'
import { picture } from '../pictures'

/** The seller who answers for the shop. */
const SELLER_NO = '800001'

const shortTime = (time: string): string => {
  const [date = '', clock = ''] = time.split(' ')
  const [, month, day] = date.split('-').map(Number)
  return new Date().toDateString() === new Date(time).toDateString()
    ? clock.slice(0, 5)
    : `${month}月${day}日`
}

/** Messages between customers and shops, as each side sees them. */
export default {
  serve(api, { people, entities, chats }) {
    const pictureOf = ({ type, number }: Entity) =>
      type === '7' ? people.ofCustomer(number)?.avatarUrl : picture('logo.svg')

    const rowOf = (room: Room, entityNo: string) => {
      const other = entities.find(room.members.find((member) => member !== entityNo) ?? '')
      const unread = chats.unread(room, entityNo)
      const last = room.messages.at(-1)
      return {
        roomFlag: 1,
        chatRoomNo: room.number,
        entityType: entities.find(entityNo)?.type,
        entityNo,
        chatType: 0,
        avatarUrl: other && pictureOf(other),
        name: other?.name,
        latestMessageTime: last && shortTime(last.time),
        latestMessageContent: last?.content,
        unReadMsgFlag: unread ? 1 : 0,
        countByUnReadMsg: unread,
        priorityOfRoom: room.pinnedBy.includes(entityNo) ? 1 : 0,
        messageNoticeType: room.mutedBy.includes(entityNo) ? 1 : 0,
      }
    }
    api.get('/chat/getMessageList', ['entityNo', 'entityType'], (call) => {
      people.loggedIn(call)
      const entityNo = call.text('entityNo')
      return { mdata: { currentEntityType: chats.roomsOf(entityNo).map((room) => rowOf(room, entityNo)) } }
    })
    api.post('/chat/createChatRoom', ['operateEntityType'], (call) => {
      const { customerNo } = people.loggedIn(call)
      const named = entities.find(call.text('entityNo'))
      const other = named?.type === '7' && named.number !== customerNo ? named.number : SELLER_NO
      return { mdata: { chatRoomNo: chats.between(customerNo, other).number } }
    })
  },
} satisfies SampleFeature
