import { existing, getRecord } from '@/common/api/base'
import type { Code, Flag } from '@/common/codes'
import { usePage } from '@/platform/usePage'

/** Who talks, in which room: the address of its pages, and a part of all that they ask for. */
interface RoomQuery {
  chatRoomNo: string
  entityType: string
  entityNo: string
  /** Of the newest message, when the room's settings were opened. */
  clearTime: string
}

export function useRoomQuery(): Partial<RoomQuery> {
  const { chatRoomNo, entityType, entityNo, clearTime } = usePage<RoomQuery>().query
  return { chatRoomNo, entityType, entityNo, clearTime }
}

/** As whom people talk. */
export const identityInfo = {
  0: '用户身份',
  1: '业务身份',
  2: '系统身份',
  3: '商家身份',
  6: '店铺身份',
  7: '客户身份',
  8: '应用身份',
}

export interface Member {
  entityNo?: string
  avatarUrl?: string
  nickName?: string
  /** 1 runs the room. */
  roleType?: Code
  /** 1 has left. */
  status?: Code
}

export interface Room {
  name?: string
  /** 0 two people, 1 a group. */
  chatType?: Code
  chatMembers?: Member[]
  priorityOfRoom?: Flag
  messageNoticeType?: Flag
  notice?: string
}

export const getRoom = async (query: object): Promise<Room | undefined> =>
  (await getRecord<{ detail: Room }>('/chat/getChatSessionDetails', query)).detail

export const getExistingRoom = async (query: object): Promise<Room> => existing(await getRoom(query))

/** The pages of a room, for customers and for managers. */
export const chatPage = (isConsole: boolean, page: string): string =>
  `/${isConsole ? 'packageManager1' : 'packageCustomer1'}/chat/${page}`
