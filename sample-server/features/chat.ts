/*
 * Lets people read, write and arrange chats as one of the entities they may act for. A request
 * names a room and an identity: `roomOf` finds the room and refuses outsiders, `self` settles who
 * acts, and further helpers shape rooms and messages for that one reader. Members, leavers, pins,
 * mutes and the marks of what was read or cleared all sit on the room itself and are changed in
 * place. Which kinds of chat an app offers is kept apart, in a map of its own.
 */
import type { SampleFeature } from '..'
import { page, Refusal, type Call } from '../api'
import type { Message, Room } from '../chats'
import { longTalk } from '../data/chats'
import { SYSTEM, type Entity } from '../entities'
import { picture } from '../pictures'

/** The seller who answers for the shop. */
const SELLER_NO = '800001'

/** A room in which so much has been said that its page shows how it copes: 5,000 messages come at once. */
const MANY = 'many'

/**
 * Expects date and clock parted by a space. `2024-03-05 09:30:00` gives `09:30` on that day and
 * `3月5日` on any other; turning the parts into numbers drops their leading zeros.
 */
const shortTime = (time: string): string => {
  const [date = '', clock = ''] = time.split(' ')
  const [, month, day] = date.split('-').map(Number)
  return new Date().toDateString() === new Date(time).toDateString()
    ? clock.slice(0, 5)
    : `${month}月${day}日`
}

/** Messages between customers and shops, as each side sees them. */
export default {
  serve(api, { people, apps, entities, sellers, chats }) {
    /** Who talks; users do so as customers. */
    const speaker = (entityNo: string) => people.find(entityNo)?.customerNo ?? entityNo
    // The identity comes from the request, so it has to be among those the caller may act for. A
    // user's number is turned into the customer number first, because rooms list their members by
    // that.
    const self = (call: Call) => {
      const entityNo = speaker(call.text('entityNo'))
      if (!entities.theirs(call).includes(entityNo)) throw new Refusal('你没有权限为该主体操作')
      return entityNo
    }
    // With an `entityNo` only that identity counts, otherwise any the caller may act for. Those
    // who left count as well, so they can still open the room.
    const isIn = (call: Call, { members, left }: Room) => {
      const theirs = call.text('entityNo') ? [self(call)] : entities.theirs(call)
      return [...members, ...left].some((entityNo) => theirs.includes(entityNo))
    }
    // Built on the first request and then kept, so read marks and settings of this room last from
    // one call to the next.
    let long: Room | undefined
    const isLong = ({ text }: Call) => text('chatRoomNo') === MANY
    const roomOf = (call: Call) => {
      const room = isLong(call) ? (long ??= longTalk()) : chats.get(call.text('chatRoomNo'))
      if (!isIn(call, room)) throw new Refusal('你不在该聊天中')
      return room
    }

    const pictureOf = (entityNo: string) => people.ofCustomer(entityNo)?.avatarUrl ?? picture('logo.svg')
    const nameOf = (entityNo: string) => entities.find(entityNo)?.name ?? ''
    const othersOf = (room: Room, entityNo: string) => room.members.filter((member) => member !== entityNo)
    // Without a name of its own a room is called after everybody in it but the reader, so each
    // side of a talk between two sees the other's name.
    const titleOf = (room: Room, entityNo: string) =>
      room.name ?? othersOf(room, entityNo).map(nameOf).join('、')

    /* ---- rooms ---- */

    const rowOf = (room: Room, entityNo: string) => {
      // Both values are taken from this reader's view, so two members can get different rows for
      // one room. A count of 99 is sent as a number, 100 as `99+`.
      const unread = chats.unread(room, entityNo)
      const last = chats.seenBy(room, entityNo).at(-1)
      return {
        roomFlag: 1,
        chatRoomNo: room.number,
        entityType: entities.find(entityNo)?.type,
        entityNo,
        chatType: room.isGroup ? 1 : 0,
        avatarUrl: pictureOf(othersOf(room, entityNo)[0] ?? ''),
        avatarUrlList: room.members.map(pictureOf),
        name: titleOf(room, entityNo),
        latestMessageTime: last && shortTime(last.time),
        latestMessageContent: last?.content,
        unReadMsgFlag: unread ? 1 : 0,
        countByUnReadMsg: unread > 99 ? '99+' : unread,
        priorityOfRoom: room.pinnedBy.includes(entityNo) ? 1 : 0,
        messageNoticeType: room.mutedBy.includes(entityNo) ? 1 : 0,
      }
    }

    /** All rooms of somebody for whom the reader answers, too. */
    const folderOf = (entity: Entity) => ({
      ...rowOf(chats.roomsOf(entity.number)[0]!, entity.number),
      roomFlag: 2,
      chatRoomNo: undefined,
      chatType: 0,
      avatarUrl: pictureOf(entity.number),
      name: entity.name,
      priorityOfRoom: 0,
      unReadMsgFlag: chats.roomsOf(entity.number).some((room) => chats.unread(room, entity.number)) ? 1 : 0,
    })

    // Whoever runs something of type '2' answers for all sellers, anybody else just for the
    // sellers they run themselves.
    const managedBy = (call: Call): Entity[] => {
      const person = people.loggedIn(call)
      const run = entities.runBy(person, '2').length ? sellers.rows : entities.runBy(person, '3')
      return run.map((seller) => entities.find(seller.number)!)
    }

    api.get('/chat/getMessageList', ['entityNo', 'entityType'], (call) => {
      const entityNo = self(call)
      const sought = call.text('condition')
      const isAbove = ['0', '2'].includes(call.text('entityType'))
      // Sellers without rooms are left out because `folderOf` builds its row from the first room
      // and relies on there being one.
      const folders = isAbove ? managedBy(call).filter(({ number }) => chats.roomsOf(number).length) : []
      const rows = [...folders.map(folderOf), ...chats.roomsOf(entityNo).map((room) => rowOf(room, entityNo))]
      // The search runs over the finished rows, so it matches the title and the latest message as
      // this reader sees them, not older messages.
      return {
        mdata: {
          messageTitle: isAbove || call.text('entityType') === '7' ? '' : `${nameOf(entityNo)}的消息`,
          currentEntityType: rows.filter(({ name, latestMessageContent = '' }) =>
            `${name} ${latestMessageContent}`.includes(sought),
          ),
        },
      }
    })
    api.get('/chat/getEntityTypeByAuthority', [], (call) => {
      const { customerNo } = people.loggedIn(call)
      const identities = [entities.find(customerNo)!, ...managedBy(call)]
      return {
        ldata: identities.map(({ number: entityNo, type: entityType, name, inviteCode }) => ({
          entityNo,
          entityType,
          name,
          inviteCode,
        })),
      }
    })

    /* ---- who is in them ---- */

    interface Chosen {
      entityNo: string
    }
    // Gives the numbers under which the chosen ones talk; a request without a list invites nobody.
    const invited = (call: Call) =>
      (call.json<Chosen[]>('entityInfoList') ?? []).map(({ entityNo }) => speaker(entityNo))

    // Any type but '7' acts under the `entityNo` sent, which `self` checks; type '7' talks as the
    // logged-in customer. Two or more others make a group. With one other it is a talk between
    // two, and with none the partner is `SYSTEM` for the console and `SELLER_NO` for a customer.
    api.post('/chat/createChatRoom', ['operateEntityType'], (call) => {
      const { customerNo } = people.loggedIn(call)
      const others = invited(call)
      const isConsole = call.text('operateEntityType') !== '7'
      const from = isConsole ? self(call) : customerNo
      if (others.length > 1) return { mdata: { chatRoomNo: chats.gather([from, ...others]).number } }
      const other = others[0] ?? (isConsole ? SYSTEM : SELLER_NO)
      return { mdata: { chatRoomNo: chats.between(from, other).number } }
    })
    api.post('/chat/addChatMember', ['chatRoomNo', 'entityInfoList'], (call) => {
      const room = roomOf(call)
      // The filter finishes before anything is pushed, so newcomers are compared with the members
      // as they were. They go to the end, since the first member has a role of its own in
      // `getChatRoomMember`.
      room.members.push(...invited(call).filter((entityNo) => !room.members.includes(entityNo)))
      // Somebody invited back must leave this list, or they would be shown both as present and as
      // gone.
      room.left = room.left.filter((entityNo) => !room.members.includes(entityNo))
      room.isGroup = true
      return { mdata: { chatRoomNo: room.number } }
    })
    api.get('/chat/getUserEntityAndBusinessEntity', ['entityType', 'pageNumber', 'pageSize'], (call) => {
      // The room is optional here, so it is looked up without `roomOf`; if there is none,
      // `inRoomFlag` is 0 for everybody.
      const room = chats.find(call.text('chatRoomNo'))
      const sought = call.text('condition')
      const found = entities.all.filter(
        ({ type, name, inviteCode = '' }) =>
          type === call.text('entityType') && `${name} ${inviteCode}`.includes(sought),
      )
      // This request calls its page `pageNumber`, while `page` asks for `pageNo`. The wrapper
      // translates that one name and passes the others through.
      const asked = { ...call, text: (name: string) => call.text(name === 'pageNo' ? 'pageNumber' : name) }
      return {
        ldata: page(asked, found).map(({ number: entityNo, name: nickName }) => ({
          entityNo,
          nickName,
          avatarUrl: pictureOf(speaker(entityNo)),
          inRoomFlag: room?.members.includes(speaker(entityNo)) ? 1 : 0,
        })),
      }
    })
    api.get('/chat/getChatRoomMember', ['chatRoomNo', 'pageNo', 'pageSize'], (call) => {
      const { members, left } = roomOf(call)
      // The role follows from the order: whoever stands first in `members` gets `roleType` 1, and
      // when they leave, the next one moves up to it.
      const member = (status: string) => (entityNo: string) => ({
        avatarUrl: pictureOf(entityNo),
        nickName: nameOf(entityNo),
        roleType: entityNo === members[0] ? 1 : 0,
        status,
      })
      // Status '0' means present and '1' means left. An empty filter is contained in every string,
      // so it keeps all rows.
      const rows = [...members.map(member('0')), ...left.map(member('1'))].filter(
        ({ nickName, status }) =>
          nickName.includes(call.text('condition')) && status.includes(call.text('status')),
      )
      return { ldata: page(call, rows) }
    })

    /* ---- the settings of a room ---- */

    const inRoom = ['chatRoomNo', 'entityNo', 'entityType']

    api.get('/chat/getChatSessionDetails', [], (call) => {
      // An unknown room gives empty details instead of a refusal; a known one still has to pass
      // the membership check in `roomOf`.
      if (!chats.find(call.text('chatRoomNo'))) return { mdata: {} }
      const room = roomOf(call)
      return {
        mdata: {
          detail: {
            ...rowOf(room, self(call)),
            notice: room.notice,
            chatMembers: room.members.map((entityNo) => ({
              entityNo,
              avatarUrl: pictureOf(entityNo),
              nickName: nameOf(entityNo),
            })),
          },
        },
      }
    })
    api.get('/chat/modifyChatSessionDetails', inRoom, (call) => {
      const room = roomOf(call)
      const entityNo = self(call)
      // Takes the entity out before putting it back, so switching on twice leaves one entry. With
      // `[a, b]`, a '1' from a gives `[b, a]` and any other value gives `[b]`. A field that was
      // not sent leaves the list as it is.
      const switched = (field: string, list: string[]) =>
        field in call.sent
          ? [...list.filter((one) => one !== entityNo), ...(call.text(field) === '1' ? [entityNo] : [])]
          : list
      room.pinnedBy = switched('priorityOfRoom', room.pinnedBy)
      room.mutedBy = switched('messageNoticeType', room.mutedBy)
      if ('name' in call.sent) room.name = call.text('name')
      if ('notice' in call.sent) room.notice = call.text('notice')
    })
    api.post('/chat/clearChatMessage', inRoom, (call) => {
      const room = roomOf(call)
      // Stores just a mark for this reader, the number of the last message; the messages stay in
      // the room for the others. An empty room gives an empty mark.
      room.cleared[self(call)] = room.messages.at(-1)?.number ?? ''
    })
    api.post('/chat/signOutChatRoom', inRoom, (call) => {
      const room = roomOf(call)
      room.members = room.members.filter((entityNo) => entityNo !== self(call))
      // Being listed here keeps the room open to them through `isIn` and shows them with status
      // '1' among the members.
      room.left.push(self(call))
    })

    /* ---- what is said ---- */

    const messageFor = (reader: string) => (message: Message) => ({
      idStr: message.number,
      content: message.content,
      type: 0,
      timeStamp: new Date(message.time).getTime(),
      ownerFlag: message.from === reader,
      entityType: people.ofCustomer(message.from) ? '0' : entities.find(message.from)?.type,
      entityNo: people.ofCustomer(message.from)?.number ?? message.from,
      entityExpandInfo: { url: pictureOf(message.from), name: nameOf(message.from) },
      operatorExpandInfo: { name: message.operator },
    })
    // Marks the room as read up to its last message before `part` picks a page, so even fetching
    // old history clears the unread count. The page is cut from what this reader sees, not from
    // all messages.
    const read = (call: Call, part: (messages: Message[], size: number) => Message[]) => {
      const room = roomOf(call)
      const reader = self(call)
      room.read[reader] = room.messages.at(-1)?.number ?? ''
      // In the long room a request without `endId` gets up to 5,000 messages whatever size it asks
      // for; with `endId` the size sent applies again.
      const size = isLong(call) && !call.text('endId') ? 5000 : Number(call.text('size'))
      return { ldata: part(chats.seenBy(room, reader), size).map(messageFor(reader)) }
    }

    api.get('/chat/getHistoryChatMessageList', [...inRoom, 'size'], (call) =>
      read(call, (messages, size) => {
        // Takes the messages just before `endId`, without that one. If it stands at index 40 and
        // the size is 20, indexes 20 to 39 are returned. An `endId` that is not found gives -1,
        // and the page is then the end of the whole list.
        const end = messages.findIndex(({ number }) => number === call.text('endId'))
        return messages.slice(0, end < 0 ? undefined : end).slice(-size)
      }),
    )
    api.get('/chat/getNewestChatMessageList', [...inRoom, 'size'], (call) =>
      read(call, (messages, size) => {
        // Takes the messages just after `beginId`: index 40 and size 20 give indexes 41 to 60. If
        // it is not found, -1 plus 1 is 0, so the page starts with the oldest message.
        const begin = messages.findIndex(({ number }) => number === call.text('beginId'))
        return messages.slice(begin + 1).slice(0, size)
      }),
    )
    api.post('/chat/sendChatMessage', [...inRoom, 'chatMessageBaseDtoList'], (call) => {
      const { nickname } = people.loggedIn(call)
      const sent = call.json<{ content: string }[]>('chatMessageBaseDtoList') ?? []
      // Each entry becomes a message of its own, in the order sent. Room and identity are checked
      // before `say` runs, so somebody outside the room is refused with nothing said.
      for (const { content } of sent) chats.say(roomOf(call), self(call), content, nickname)
    })
    api.get('/chat/getLoginUserChatRoom', inRoom, () => ({ mdata: { switchFlag: false } }))
    api.get('/chat/judgeSysAuthority', [], (call) => ({
      mdata: { sysAuthorityFlag: entities.runBy(people.loggedIn(call), '2').length > 0 },
    }))

    /* ---- as whom the users of an app can talk ---- */

    const offered = new Map<string, object[]>()
    // An app that has saved nothing gets both kinds switched on. A saved list replaces these
    // defaults as a whole, even when it is empty.
    api.get('/app/chatDisplayConfig', ['number'], ({ text }) => ({
      ldata: offered.get(text('number')) ?? [
        { type: '7', status: '1', config: '1' },
        { type: '3', status: '1', config: '2' },
      ],
    }))
    api.post('/app/editChatDisplayConfig', ['appNo', 'configList'], (call) => {
      // The key is the number of the app that `apps.own` returns, not the text of the request.
      offered.set(apps.own(call, 'appNo').number, call.json<object[]>('configList') ?? [])
      return { mdata: { success: true } }
    })
  },
  examples: {
    'packageCustomer1/chat/list': { entityType: '7', entityNo: '300001' },
    'packageManager1/chat/list': { entityType: '3', entityNo: SELLER_NO },
    ...Object.fromEntries(
      ['content', 'conversation', 'notice', 'look-member', 'add-member'].flatMap((page) => [
        [`packageCustomer1/chat/${page}`, { chatRoomNo: '810018', entityType: '7', entityNo: '300001' }],
        [`packageManager1/chat/${page}`, { chatRoomNo: '810018', entityType: '3', entityNo: SELLER_NO }],
      ]),
    ),
  },
} satisfies SampleFeature
