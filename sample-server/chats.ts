import { nextNumber } from './api'
import { Collection } from './collection'
import { newRoom, rooms, type Message, type Room } from './data/chats'
import { now } from './time'

export type { Message, Room }

/** What entities say to each other: each sees the same room from its own side. */
export class Chats extends Collection<Room> {
  constructor() {
    super('聊天室', rooms)
  }

  /** The rooms of an entity; what was said last comes first, below what it has pinned. */
  roomsOf = (entityNo: string): Room[] => {
    const rank = (room: Room) =>
      `${room.pinnedBy.includes(entityNo) ? 1 : 0}${room.messages.at(-1)?.time ?? ''}`
    return this.rows
      .filter(({ members }) => members.includes(entityNo))
      .sort((one, other) => rank(other).localeCompare(rank(one)))
  }

  /** The room of two entities; a new one if they haven't talked yet. */
  between = (one: string, other: string): Room =>
    this.roomsOf(one).find(({ members, isGroup }) => !isGroup && members.includes(other)) ??
    this.add({ ...newRoom(), members: [one, other] })

  /** What one entity tells another, in the room that they have. */
  tell = (from: string, to: string, content: string): void => this.say(this.between(from, to), from, content)

  gather = (members: string[]): Room => this.add({ ...newRoom(), members, isGroup: true })

  /** What an entity still sees of a room. */
  seenBy = ({ messages, cleared }: Room, entityNo: string): Message[] =>
    messages.slice(messages.findIndex(({ number }) => number === cleared[entityNo]) + 1)

  unread = ({ messages, read }: Room, entityNo: string): number =>
    messages.slice(messages.findIndex(({ number }) => number === read[entityNo]) + 1).length

  say = (room: Room, from: string, content: string, operator?: string): void => {
    const message = { number: nextNumber(), from, operator, content, time: now() }
    room.messages.push(message)
    room.read[from] = message.number
  }
}
