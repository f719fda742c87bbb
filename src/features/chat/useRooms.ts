import { computed, ref, shallowRef, watch } from 'vue'
import { getRecord } from '@/common/api/base'
import { sameCode, type Code, type Flag } from '@/common/codes'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { useLayer } from '@/composables/useLayer'
import { usePolling } from '@/composables/usePolling'
import { askAgain } from '@/platform/pages'
import { chatPage } from './room'

/** For whom somebody talks. */
export interface Identity {
  entityType?: Code
  entityNo?: Code
}

export interface ListedRoom extends Identity {
  /** 1 a room, 2 a folder with those of one entity. */
  roomFlag?: Code
  chatRoomNo?: string
  /** 1 a group: its picture is made of its members'. */
  chatType?: Code
  avatarUrl?: string
  avatarUrlList?: string[]
  name?: string
  latestMessageTime?: string
  latestMessageContent?: string
  unReadMsgFlag?: Flag
  /** A number or "99+". */
  countByUnReadMsg?: Code
  priorityOfRoom?: Flag
  messageNoticeType?: Flag
}

export const isFolder = ({ roomFlag }: ListedRoom): boolean => !sameCode(roomFlag, 1)

interface Answer {
  currentEntityType?: ListedRoom[]
  messageTitle?: string
}

/**
 * The rooms of one identity, kept up to date while the page is shown; `own` brings it. `chosen` is another one in its
 * place, such as that of a folder, until the way back.
 */
export function useRooms(own: () => Promise<object>, isConsole = false) {
  const chosen = shallowRef<Identity>()
  const condition = ref('')
  const answer = shallowRef<Answer>()
  const rooms = computed(() => answer.value && (answer.value.currentEntityType ?? []))
  const title = computed(() => answer.value?.messageTitle || '我的消息')

  const { start, failed } = usePolling(async (current, again) => {
    const query = {
      ...(await own()),
      ...chosen.value,
      pageSize: 40,
      pageNumber: 0,
      condition: condition.value,
    }
    if (!current()) return
    const found = await getRecord<Answer>('/chat/getMessageList', query, { background: again })
    if (current()) answer.value = found
  }, 5000)

  /** Nothing of what was there is shown any more. */
  function restart(): void {
    answer.value = undefined
    failed.value = false
    start()
  }
  watch([chosen, condition], restart, { immediate: true })
  useLayer(
    computed(() => !!chosen.value),
    () => void (chosen.value = undefined),
  )

  function retry(): void {
    askAgain()
    restart()
  }

  function open(room: ListedRoom): void {
    const { chatRoomNo, entityType, entityNo } = room
    if (isFolder(room)) chosen.value = { entityType, entityNo }
    else void $nRouter.push(chatPage(isConsole, 'content'), { chatRoomNo, entityType, entityNo })
  }

  return { rooms, title, failed, chosen, condition, retry, open }
}

export const createRoom = (): Promise<void> =>
  $nRouter.push('/packageManager1/chat/add-member', { entityType: party.system, entityNo: -1 })
