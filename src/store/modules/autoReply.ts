/*
 * Holds two copies of an auto-reply configuration: one being edited and one to be saved. An owner
 * hands its configuration to `setNeedEditAutoReply`, the adding and editing methods replace single
 * lists in that copy, and `toSaveAutoReply` puts a result into `saveAutoReply` for the owner to
 * read. Both ways clone, so neither side changes the objects of the other. Edits that lack a part
 * are answered with a toast and change nothing.
 */
import { defineStore } from 'pinia'
import { $toast } from '@/common/tools/toast'
import { deepClone, isEmpty } from '@/common/tools/utils'
import { field } from '../state'

export interface Reply {
  status: string
  keywords: string[]
  /** In seconds. */
  delayTime: number
  type: string
  textContent: string
  smartTextMsgList: unknown[]
  graphicTextMessageList: unknown[]
  [field: string]: unknown
}

export type ReplyType =
  'replyMsgListAfterScanQRCode' | 'replyMsgListAfterKeywords' | 'replyMsgListAfterSubscribe'

/** Replies by what they answer; an owner shows only the lists it has. */
export type AutoReply = Partial<Record<ReplyType, Reply[] | null>>

/**
 * A function and not a constant, so that no two replies share their arrays.
 */
const newReply = (): Reply => ({
  status: '1',
  keywords: [],
  delayTime: 0,
  type: '',
  textContent: '',
  smartTextMsgList: [],
  graphicTextMessageList: [],
})

const noReplies = (): AutoReply => ({
  replyMsgListAfterScanQRCode: [],
  replyMsgListAfterKeywords: [],
  replyMsgListAfterSubscribe: [],
})

const contentTypeInfo = {
  0: { value: '0', label: '文字' },
  1: { value: '1', label: '智能文字' },
  2: { value: '2', label: '图文' },
  3: { value: '3', label: '图片' },
  4: { value: '4', label: '视频' },
  5: { value: '5', label: '音频' },
}

/**
 * Counted in seconds, like `delayTime`: 43200 / 3600 gives the 12 hours of the label.
 */
const delayTimeList = [
  { value: 10, name: '10s' },
  { value: 30, name: '30s' },
  { value: 60, name: '60s' },
  { value: 600, name: '10m' },
  { value: 1800, name: '30m' },
  { value: 3600, name: '1h' },
  { value: 43200, name: '12h' },
  { value: 86400, name: '24h' },
]

/** Carries an auto-reply configuration from its owner to the editing page (`replyDetailInfo`) and back. */
export const useAutoReplyStore = defineStore('autoReply', () => {
  const [replyDetailInfo, setReplyDetailInfo] = field(noReplies())
  const [saveAutoReply, setSaveAutoReply] = field<AutoReply>({})

  // Lists that the configuration lacks become empty ones. A list that is `null` there stays
  // `null`, which `setReplies` later takes for empty.
  const setNeedEditAutoReply = (config?: AutoReply) =>
    setReplyDetailInfo({ ...noReplies(), ...(config && deepClone(config)) })

  const toSaveAutoReply = (config?: AutoReply) => setSaveAutoReply(config && deepClone(config))

  // Puts the result of `change` into a new object and keeps the other lists. `change` should
  // return a new array and leave the one it gets alone.
  const setReplies = (replyType: ReplyType, change: (replies: Reply[]) => Reply[]) =>
    setReplyDetailInfo({
      ...replyDetailInfo.value,
      [replyType]: change(replyDetailInfo.value[replyType] ?? []),
    })

  // The blank reply goes to the end of the list, whereas a new one from `editAutoReply` goes to
  // the front.
  function addAutoReply({ replyType }: { replyType?: ReplyType }): void {
    if (!replyType) return $toast('请先选择新增的回复类型')
    setReplies(replyType, (replies) => [...replies, newReply()])
  }

  /** Stores one reply; one beyond the end of the list is new and comes first. */
  function editAutoReply(edit: { replyType?: ReplyType; editIndex?: number; content?: Reply }): void {
    const { replyType, editIndex, content } = edit
    if (!replyType) return $toast('请先选择新增的回复类型')
    // Index 0 is the first reply and has to pass, so a plain test for falsy values would be wrong
    // here.
    if (isEmpty(editIndex)) return $toast('请先选择需要编辑的条目')
    if (!content) return $toast('请确认保存内容是否存在')
    const index = Number(editIndex)
    // With two replies, index 1 replaces the second, while index 2 puts the content in front and
    // moves both down by one. A negative index or one that isn't a number matches no reply and
    // leaves the list as it was.
    setReplies(replyType, (replies) =>
      index >= replies.length
        ? [content, ...replies]
        : replies.map((reply, at) => (at === index ? content : reply)),
    )
  }

  return {
    replyDetailInfo,
    saveAutoReply,
    contentTypeInfo,
    delayTimeList,
    setNeedEditAutoReply,
    addAutoReply,
    editAutoReply,
    toSaveAutoReply,
  }
})
