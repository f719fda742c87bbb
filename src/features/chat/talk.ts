import { effectScope, markRaw, reactive, watch } from 'vue'
import { getRows, postJson } from '@/common/api/base'
import { isRefusal } from '@/common/api/refusal'
import { isOn, type Code, type Flag } from '@/common/codes'
import { $storage } from '@/common/storage'
import { currentSeller } from '@/store/acting'
import { owner } from '@/store/owner'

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

/** One's own message, until it has arrived. */
export interface Outgoing {
  content: string
  timeStamp: number
  state: 'waiting' | 'sending' | 'accepted' | 'failed'
  /** The server may have it, whatever came of the request. */
  left?: boolean
}

/** Which of them a message that has come may be, the likeliest first. */
const surestFirst: Outgoing['state'][] = ['accepted', 'sending', 'waiting', 'failed']

/** What is known of a room. Nothing is missing between its messages, the oldest of which come first. */
export interface Talk {
  messages: Message[]
  /** They come after the messages. */
  outgoing: Outgoing[]
  /** What the user is about to say. */
  text: string
  /** The latest messages are there. */
  begun: boolean
  /** There may be older ones. */
  hasOlder: boolean
  loadingOlder: boolean
  /** How many have been put before those that came first. */
  before: number
  /** The message up to which those on their way haven't arrived. */
  seen: string
}

/** So many answers are read back to join the latest messages to those that are known. */
const MOST_PAGES = 10

const inOrder = (one: Message, other: Message): number =>
  (one.timeStamp ?? 0) - (other.timeStamp ?? 0) ||
  one.idStr.localeCompare(other.idStr, undefined, { numeric: true })

/**
 * Two parts of a talk as one. They share a message; otherwise something is missing between them, and only the later one
 * is kept.
 */
function join(earlier: Message[], later: Message[]): Message[] {
  const held = new Set(earlier.map(({ idStr }) => idStr))
  const at = later.findIndex(({ idStr }) => held.has(idStr))
  if (at < 0) return later
  return [...later.slice(0, at), ...earlier, ...later.slice(at).filter(({ idStr }) => !held.has(idStr))]
}

type Room = object
const nameOf = (room: Room): string => {
  const { chatRoomNo, entityType, entityNo } = room as { [field: string]: unknown }
  return ['talk', owner(), chatRoomNo, entityType, entityNo].join(' ')
}

function createTalk(room: Room) {
  const name = nameOf(room)
  /** Another session neither sends nor stores what was written in this one. */
  const isOver = () => name !== nameOf(room)

  const kept = $storage.getRecord<Pick<Talk, 'outgoing' | 'text' | 'seen'>>(name)
  const talk = reactive<Talk>({
    messages: markRaw([]),
    outgoing: (kept?.outgoing ?? []).map((message) => ({
      ...message,
      state: message.state === 'accepted' ? 'accepted' : 'failed',
    })),
    begun: false,
    hasOlder: false,
    loadingOlder: false,
    before: 0,
    text: kept?.text ?? '',
    seen: kept?.seen ?? '',
  })
  const keep = ({ outgoing, text, seen }: Pick<Talk, 'outgoing' | 'text' | 'seen'>) => {
    if (isOver()) return
    if (outgoing.length || text) $storage.setRecord(name, { outgoing, text, seen })
    else $storage.remove(name)
  }
  effectScope(true).run(() =>
    watch(() => ({ outgoing: talk.outgoing, text: talk.text, seen: talk.seen }), keep, {
      deep: true,
      flush: 'sync',
    }),
  )

  /* ---- what is read ---- */

  let size = 0

  async function ask(path: string, conditions: object, background?: boolean) {
    const answer = await getRows<Message>(path, { ...room, ...conditions, size }, { background })
    return { came: answer.filter(({ idStr }) => idStr).sort(inOrder), isFull: answer.length >= size }
  }

  /** What was said before a message, with that message; without one, the latest. */
  async function askBefore(message?: Message, background?: boolean) {
    const conditions = { endId: message?.idStr ?? '' }
    const { came, isFull } = await ask('/chat/getHistoryChatMessageList', conditions, background)
    return { part: message ? [...came, message] : came, isFull }
  }

  function hold(messages: Message[]): void {
    const shift = messages.indexOf(talk.messages[0]!)
    talk.before = shift < 0 ? 0 : talk.before + shift
    talk.messages = markRaw(messages)
  }

  async function loadOlder(): Promise<void> {
    if (talk.loadingOlder || !talk.hasOlder) return
    talk.loadingOlder = true
    try {
      const first = talk.messages[0]
      const { part, isFull } = await askBefore(first)
      if (!first || !talk.messages.includes(first)) return
      hold(join(part, talk.messages))
      talk.hasOlder = isFull
    } finally {
      talk.loadingOlder = false
    }
  }

  /** From the end back to what is known. */
  async function readLatest(background: boolean): Promise<void> {
    let { part: latest, isFull } = await askBefore(undefined, background)
    const isSought = talk.seen || talk.outgoing.some(({ left }) => left)
    const isJoined = () => !isSought || latest.some(({ idStr }) => idStr === talk.seen)
    for (let pages = 1; isFull && !isJoined() && pages < MOST_PAGES; pages++) {
      const older = await askBefore(latest[0], background)
      latest = join(older.part, latest)
      isFull = older.isFull
    }
    const all = isFull ? join(talk.messages, latest) : latest
    if (all[0] === latest[0]) talk.hasOlder = isFull
    hold(all)
    talk.begun = true
  }

  /** Has all come that was said since? A full answer may have left something out. */
  async function readNewer(background: boolean): Promise<boolean> {
    const last = talk.messages.slice(-1)
    const conditions = { beginId: last[0]?.idStr ?? '' }
    const { came, isFull } = await ask('/chat/getNewestChatMessageList', conditions, background)
    if (came.length && !isFull) hold(join(talk.messages, [...last, ...came]))
    return !isFull
  }

  /** Takes away what has arrived: what was `accepted` before the server was asked, and what it has shown since. */
  function settle(accepted: Outgoing[]): void {
    const from = talk.messages.findIndex(({ idStr }) => idStr === talk.seen) + 1
    const own = talk.messages.slice(from).filter(({ ownerFlag }) => isOn(ownerFlag))
    talk.seen = talk.messages.at(-1)?.idStr ?? ''
    if (!accepted.length && !own.length) return
    const texts = own.map(({ content }) => content)
    const isThere = ({ content }: Outgoing) => {
      const at = texts.indexOf(content)
      return at >= 0 && !!texts.splice(at, 1)
    }
    accepted.forEach(isThere)
    talk.outgoing = talk.outgoing.filter((message) => !accepted.includes(message))
    for (const state of surestFirst)
      talk.outgoing = talk.outgoing.filter((one) => !(one.left && one.state === state && isThere(one)))
  }

  async function read(background: boolean): Promise<void> {
    const accepted = talk.outgoing.filter(({ state }) => state === 'accepted')
    if (!talk.begun || !(await readNewer(background))) await readLatest(background)
    settle(accepted)
  }

  let reading: Promise<void> = Promise.resolve()
  let next: Promise<void> | undefined
  const afterReading = (task: () => Promise<void> | void) => (reading = reading.catch(() => {}).then(task))

  /** What has been said until now. One request at a time: who asks meanwhile gets the answer of the next. */
  function update(background = true): Promise<void> {
    next ??= afterReading(() => {
      next = undefined
      return read(background)
    })
    return next
  }

  /* ---- what is written ---- */

  async function deliver(message: Outgoing): Promise<void> {
    // What is there already isn't sent again, and isn't taken for this message later.
    if (message.left || !talk.begun) await update(false)
    if (isOver() || !talk.outgoing.includes(message)) return
    const { url, name } = currentSeller() as { url?: string; name?: string }
    const said = {
      ownerFlag: true,
      content: message.content,
      type: 0,
      timeStamp: Date.now(),
      entityExpandInfo: { url, name },
    }
    const { left } = message
    Object.assign(message, { state: 'sending', left: true })
    try {
      await postJson('/chat/sendChatMessage', { ...room, chatMessageBaseDtoList: [said] })
    } catch (error) {
      message.left = left || !isRefusal(error)
      throw error
    }
    message.state = 'accepted'
    update().catch(() => {})
  }

  /** One after the other, so that they arrive in order. */
  let turn: Promise<void> = Promise.resolve()
  function sendInTurn(message: Outgoing): void {
    message.state = 'waiting'
    turn = turn
      .then(() => deliver(message))
      .catch(() => {
        message.state = 'failed' // and the user has been told
      })
  }

  function send(content: string): void {
    const timeStamp = Math.max(Date.now(), (talk.outgoing.at(-1)?.timeStamp ?? 0) + 1)
    talk.outgoing.push({ content, timeStamp, state: 'waiting' })
    sendInTurn(talk.outgoing.at(-1)!)
  }
  const sendAgain = (message: Outgoing) => void (message.state === 'failed' && sendInTurn(message))

  /** The room has been cleared. */
  const forget = () =>
    afterReading(() => {
      hold([])
      talk.hasOlder = false
      talk.outgoing = talk.outgoing.filter(({ state }) => state !== 'failed')
    })

  /** A page shows the room, which reads so many messages at a time. */
  function open(pageSize: number): void {
    size = pageSize
    talk.begun = false
    if (!talk.outgoing.length) talk.seen = ''
  }

  return { talk, open, update, loadOlder, send, sendAgain, forget }
}

const talks = new Map<string, ReturnType<typeof createTalk>>()

/**
 * What somebody sees of a room, and says there. It outlives its page, so that nothing written is lost; what hasn't arrived
 * outlives the app, too.
 */
export function talkIn(room: Room) {
  const name = nameOf(room)
  const known = talks.get(name) ?? createTalk(room)
  talks.set(name, known)
  return known
}
