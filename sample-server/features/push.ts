/*
 * Keeps push tasks and carries them out. Saving a task, or changing one of its two states, ends in
 * carryOut, which waits for the start time if need be, sets the new state and writes chat
 * messages. The list of single deliveries is not stored but derived from the task's receivers and
 * state.
 */
import dayjs from 'dayjs'
import type { SampleFeature } from '..'
import { operator, page } from '../api'
import type { Row } from '../collection'
import { daysAgo } from '../time'

/**
 * sceneType and type are numbers in the tasks below but may come as text from a request, so they
 * go through String before they are compared.
 */
interface Task extends Row {
  name: string
  sceneType: string | number
  type: string | number
  channelNo?: string
  template?: string
  sender?: string
  content?: string
  startTime?: string
  receivers?: { type: string | number; receiverList: string[] }[]
  executionStatus: string
  deleteFlag: string
  createTime: string
}

const scenes = { 0: '定时推送', 1: '订单发货', 2: '提货提醒', 3: '会员到期' }

/**
 * The index sets both number and dates: 2 gives 870003, started 6 days ago and created 7 days ago.
 * Fields come last and replace these defaults.
 */
const task = (index: number, name: string, fields: Partial<Task>): Task => ({
  number: String(870001 + index),
  ownerNo: '100001',
  name,
  sceneType: 0,
  type: 0,
  sender: '山外小集',
  executionStatus: '2',
  deleteFlag: '0',
  startTime: daysAgo(index * 3, '10:00'),
  createTime: daysAgo(index * 3 + 1, '16:20'),
  ...fields,
})

const customers = (...receiverList: string[]) => [{ type: 0, receiverList }]

const tasks = [
  task(0, '冬至茶会邀请', {
    executionStatus: '0',
    startTime: daysAgo(-1, '09:30'),
    content: '冬至那天，我们在满觉陇煮了一壶老白茶，等您来坐坐。',
    receivers: customers('826601', '826603', '826605'),
  }),
  task(1, '桂花糕到货提醒', {
    type: 1,
    channelNo: 'SMS-01',
    template: 'SMS_2201',
    content: '您关注的桂花糕今天下午三点出炉，门店自提可留两盒。',
    receivers: [...customers('826601', '826607'), { type: 1, receiverList: ['13700002081', '18200009513'] }],
  }),
  task(2, '发货通知', {
    sceneType: 1,
    type: 3,
    channelNo: 'gh_shanwai',
    template: 'TM00017',
    executionStatus: '1',
    startTime: '',
  }),
  task(3, '门店调整营业时间', {
    executionStatus: '3',
    content: '小河直街茶室本周末提前到 18:00 打烊。',
    receivers: customers('826602', '826604'),
  }),
  task(4, '新茶上市', {
    content: '明前龙井到店，欢迎来喝第一泡。',
    receivers: customers('826601', '826602', '826603', '826604', '826605', '826606'),
  }),
  task(5, '旧的会员提醒', { sceneType: 3, deleteFlag: '1', executionStatus: '3' }),
]

/** Messages that the server sends to many, and what has become of them. */
export default {
  serve(api, { owned, people, apps, entities, chats }) {
    const all = owned('推送任务', tasks)

    // A code that belongs to nobody, such as a mere phone number, stands for itself.
    const nameOf = (code: string) => people.byAccount(code)?.nickname ?? code
    const codesOf = ({ receivers = [] }: Task) => receivers.flatMap(({ receiverList }) => receiverList)
    const receiversOf = (row: Task) => codesOf(row).map(nameOf)

    // The longest delay that setTimeout takes, about 24.8 days; Node would fire at once for
    // anything longer. A longer wait is cut to this, and carryOut then measures again.
    const LONGEST_WAIT = 2 ** 31 - 1
    /** When its time has come. What follows an event goes on until somebody ends it. */
    function carryOut(row: Task): void {
      // Timers are never cancelled, so this is where a task stops that was ended, deleted or
      // already carried out in the meantime. It relies on the row that the timer holds being the
      // one that changes.
      if (row.executionStatus !== '0' || row.deleteFlag === '1') return
      const isTimed = String(row.sceneType) === '0'
      // A start that is past or missing gives no wait above 0, so the task is carried out at once.
      const wait = isTimed ? dayjs(row.startTime).diff() : 0
      if (wait > 0) return void setTimeout(() => carryOut(row), Math.min(wait, LONGEST_WAIT))
      // A timed task is finished with 2; one that follows an event is under way with 1. Either way
      // the check at the top turns it away from now on.
      all.set(row, { executionStatus: isTimed ? '2' : '1' })
      const seller = entities.above(row.ownerNo, '3')
      // Only timed tasks of type 0 with a seller above their owner write chat messages. Codes
      // without a person are skipped.
      if (isTimed && seller && String(row.type) === '0')
        for (const person of codesOf(row).flatMap((code) => people.byAccount(code) ?? []))
          chats.tell(seller.number, person.customerNo, row.content ?? '')
    }
    const told = (row: Task) => ({
      ...row,
      ownerEntityNo: row.ownerNo,
      ownerEntity: entities.find(row.ownerNo ?? '')?.name,
      showReceivers: receiversOf(row),
      executedQuantity: row.executionStatus === '1' ? 2 : 0,
      executionTotality: receiversOf(row).length,
    })

    all.serve(api, {
      list: '/pushTask/list',
      detail: '/pushTask/detail',
      needs: operator,
      same: ['number', 'executionStatus'],
      // No owner sent becomes undefined, which is in the list, so tasks of any owner pass. An
      // empty deleteFlag or 2 shows deleted tasks along with the others.
      where: ({ ownerNo, deleteFlag }, { text }) =>
        [undefined, ownerNo].includes(text('ownerEntityNo') || undefined) &&
        ['', '2', deleteFlag].includes(text('deleteFlag')),
      show: told,
    })
    // A task has to start with executionStatus 0, or carryOut would turn it away.
    const save = all.save(undefined, 'number', { executionStatus: '0', deleteFlag: '0' })
    api.post(
      '/pushTask/save',
      ['ownerEntityNo', 'name', 'type', ...operator],
      (call) => {
        const answer = save(call)
        // The row is fetched by the number in the answer, as a new task has none before it is
        // saved.
        carryOut(all.get((answer.mdata as Row).number))
        return answer
      },
      '推送任务',
    )
    api.get('/pushTask/getSceneTypeList', [], () => ({ mdata: scenes }))
    // Both paths write the status sent, each into its own field, and then try carryOut. Putting a
    // task back to 0, or restoring one that still waits, thus sets it going again.
    for (const [path, field] of [
      ['/pushTask/updateExecutionStatus', 'executionStatus'],
      ['/pushTask/updateDeleteStatus', 'deleteFlag'],
    ] as const)
      api.post(path, ['number', 'status', ...operator], (call) =>
        carryOut(all.set(all.own(call), { [field]: call.text('status') })),
      )

    api.get('/pushTask/detailList', ['pushTaskNo', 'pageNo', ...operator], (call) => {
      const row = all.own(call, 'pushTaskNo')
      const isDone = row.executionStatus === '2'
      // Counting from 10 gives the first 90 receivers two digits each: task 870002 has deliveries
      // 87000210, 87000211 and so on. Only type 1 has receipts.
      const rows = receiversOf(row).map((receiver, index) => ({
        number: `${row.number}${index + 10}`,
        receiver,
        taskInfo: row.name,
        sender: row.sender,
        content: row.content,
        sendStatus: isDone ? 2 : 0,
        createTime: row.createTime,
        sendTime: isDone ? row.startTime : '',
        receiptTime: isDone && String(row.type) === '1' ? row.startTime : '',
        receiptStatus: String(row.type) === '1' ? (isDone ? 2 : 1) : 0,
      }))
      return { ldata: page(call, rows), mdata: { total: rows.length } }
    })
    api.get('/pushTask/getAppEntity', operator, (call) => {
      const own = entities.of(call)
      // Of the caller's apps the oldest is told; without one, mdata is undefined.
      const app = apps.find(entities.oldest('8', ({ number }) => own.includes(number))?.number ?? '')
      return { mdata: app && { ...app, logoImgUrl: app.logo } }
    })
    // Codes without a person drop out here, so there can be fewer names than codes.
    api.get('/pushTask/getUserEntity', ['inviteCode'], ({ text }) => ({
      ldata: text('inviteCode')
        .split(';')
        .flatMap((code) => people.byAccount(code)?.nickname ?? []),
    }))
  },
  examples: {
    'packageManager1/push/detail': { number: '870002' },
    'packageManager1/push/add': { number: '870002' },
  },
} satisfies SampleFeature
