import { markRaw, reactive } from 'vue'
import { getRows, postJson } from '@/common/api/base'
import { isOn, type Code, type Flag } from '@/common/codes'
import { owner } from '@/store/owner'
import { useInfoStore } from '@/store/selfShop/info'

export interface Message {
  idStr: string
  content?: string
  timeStamp?: number
  /** Said by whoever reads. */
  ownerFlag?: Flag
  entityType?: Code
  entityNo?: string
  entityExpandInfo?: { url?: string; name?: string }
  /** The person who spoke for the sender. */
  operatorExpandInfo?: { name?: string }
}

/** A message on its way: it is shown until the server tells of it. */
export interface Outgoing {
  content: string
  timeStamp: number
  state: 'waiting' | 'sent' | 'failed'
}

/** What is known of a room: its messages, the oldest first. Its page and its settings share it. */
export interface Talk {
  messages: Message[]
  outgoing: Outgoing[]
  /** The latest messages are there. */
  begun: boolean
  /** There may be older ones. */
  hasOlder: boolean
  loadingOlder: boolean
  /** How many have been put before those that came first. */
  before: number
}

const talks = new Map<string, Talk>()

/** By how much the clocks of phone and server may differ. */
const SKEW = 5 * 60_000

/** What somebody sees of a room. Another session knows nothing of it. */
function talkOf({ chatRoomNo, entityType, entityNo }: Record<string, unknown>): Talk {
  const name = [owner(), chatRoomNo, entityType, entityNo].join(' ')
  const known = talks.get(name)
  if (known) return known
  const talk = reactive<Talk>({
    messages: markRaw([]),
    outgoing: [],
    begun: false,
    hasOlder: false,
    loadingOlder: false,
    before: 0,
  })
  talks.set(name, talk)
  return talk
}

const inOrder = (one: Message, other: Message): number =>
  (one.timeStamp ?? 0) - (other.timeStamp ?? 0) ||
  one.idStr.localeCompare(other.idStr, undefined, { numeric: true })

/** The room has been cleared. */
export function forgetMessages(room: object): void {
  Object.assign(talkOf({ ...room }), { messages: markRaw([]), hasOlder: false })
}

/** Reads and writes in a room, so many messages at a time. Messages count once, however often they come. */
export function useTalk(room: object, size: number) {
  const talk = talkOf({ ...room })
  talk.begun = false
  /** One after the other, so that they arrive in order. */
  let turn: Promise<unknown> = Promise.resolve()

  async function ask(path: string, conditions: object, background: boolean) {
    const answer = await getRows<Message>(path, { ...room, ...conditions, size }, { background })
    const held = new Set(talk.begun ? talk.messages.map(({ idStr }) => idStr) : [])
    const added = answer.filter(({ idStr }) => idStr && !held.has(idStr)).sort(inOrder)
    return { added, isFull: answer.length >= size }
  }

  const getOlder = (endId: string, background = false) =>
    ask('/chat/getHistoryChatMessageList', { endId }, background)

  async function begin(background: boolean): Promise<void> {
    const sent = talk.outgoing.filter(({ state }) => state === 'sent')
    const { added, isFull } = await getOlder('', background)
    settle(added, sent)
    Object.assign(talk, { messages: markRaw(added), hasOlder: isFull, begun: true, before: 0 })
  }

  async function loadOlder(): Promise<void> {
    if (talk.loadingOlder || !talk.hasOlder) return
    talk.loadingOlder = true
    try {
      const { added, isFull } = await getOlder(talk.messages[0]?.idStr ?? '')
      talk.messages = markRaw([...added, ...talk.messages])
      talk.before += added.length
      talk.hasOlder = isFull
    } finally {
      talk.loadingOlder = false
    }
  }

  /** Those on their way that have arrived: the server has shown them, or had them when it was asked. */
  function settle(added: Message[], sent: Outgoing[]): void {
    const own = added.filter(({ ownerFlag }) => isOn(ownerFlag))
    talk.outgoing = talk.outgoing.filter((message) => {
      const at = own.findIndex(
        ({ content, timeStamp = Infinity }) =>
          content === message.content && timeStamp > message.timeStamp - SKEW,
      )
      if (at >= 0) own.splice(at, 1)
      return at < 0 && !sent.includes(message)
    })
  }

  /** What has been said since. Was there anything? */
  async function update(background = true): Promise<boolean> {
    if (!talk.begun) {
      await begin(background)
      return true
    }
    const sent = talk.outgoing.filter(({ state }) => state === 'sent')
    const beginId = talk.messages.at(-1)?.idStr ?? ''
    const { added, isFull } = await ask('/chat/getNewestChatMessageList', { beginId }, background)
    settle(added, sent)
    if (!added.length) return false
    talk.messages = markRaw([...talk.messages, ...added])
    if (isFull) await update(background)
    return true
  }

  async function deliver(message: Outgoing): Promise<void> {
    const { url, name } = useInfoStore().sellerUserInfo as { url?: string; name?: string }
    const { content, timeStamp } = message
    const said = { ownerFlag: true, content, type: 0, timeStamp, entityExpandInfo: { url, name } }
    try {
      await postJson('/chat/sendChatMessage', { ...room, chatMessageBaseDtoList: [said] })
      message.state = 'sent'
    } catch {
      message.state = 'failed' // and says so
      return
    }
    await update().catch(() => {})
  }

  const inTurn = (message: Outgoing) => (turn = turn.then(() => deliver(message)))

  function send(content: string): void {
    talk.outgoing.push({ content, timeStamp: Date.now(), state: 'waiting' })
    void inTurn(talk.outgoing.at(-1)!)
  }

  /** The answer may have been lost, and not the message. */
  async function sendAgain(message: Outgoing): Promise<void> {
    if (message.state !== 'failed') return
    message.state = 'waiting'
    try {
      await update(false)
    } catch (error) {
      message.state = 'failed'
      throw error
    }
    if (talk.outgoing.includes(message)) await inTurn(message)
  }

  return { talk, update, loadOlder, send, sendAgain }
}
