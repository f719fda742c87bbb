import { computed, ref, watch } from 'vue'
import { getExisting, post } from '@/common/api/base'
import { sameCode, type CodeTable } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import { $toast } from '@/common/tools/toast'
import { isValueField } from '@/components/znb-fields/fields'
import { noSecrets, takeSecrets, typedSecrets, type Secrets } from '@/components/znb-fields/secrets'
import { currentSeller, useOperator } from '@/store/acting'
import { useEditor } from '@/composables/useEditor'
import { useView } from '@/composables/useKept'
import { usePage } from '@/platform/usePage'
import {
  accountNoIn,
  isOffice,
  miniProgram,
  reviewOf,
  tracks,
  tracksOf,
  type Account,
  type AccountKind,
  type Track,
} from './account'
import { bodyOf, calls, moveOf, type Move } from './submission'
import { trackChecks, type TrackForms, type TrackRecord } from './tracks'
import { fieldsIn } from '@/common/tools/utils'

export interface AccountFormOptions {
  kind: AccountKind
  forms: TrackForms
  /** The first that is shown of an account; a new one has no other. */
  start: Track
  /** In words of the page: what merchants read, and what the office decides. */
  words: CodeTable
  decisions: CodeTable
  question: string
  saved: string
  delay: number
  /** What else is saved with a track. */
  beside?: (record: TrackRecord) => object
  /** Why another track can't be filled in yet, for the user. */
  barrier: (from: Track, to: Track, reviewed: (track: Track) => string) => string | undefined
}

type PerTrack<Content> = Partial<Record<Track, Content>>

const PATH = '/weChatAccount'

/**
 * The tracks of an account, one at a time: merchants send each to be reviewed, take it back, and send it again; the office
 * fills them in for others, and decides. `<AccountForm :form="form">` draws them.
 */
export function useAccountForm(options: AccountFormOptions) {
  const { kind, forms } = options
  const publicAccountNo = accountNoIn(usePage().query) ?? ''
  const caller = useOperator()
  const office = isOffice(caller)
  const isNew = !publicAccountNo
  const track = useView('track', options.start)
  const form = computed(() => forms[track.value]!)

  const account = ref<Account>()

  type Draft = ReturnType<typeof empty>
  const empty = () => ({
    records: Object.fromEntries(
      Object.entries(forms).map(([track, { empty }]) => [track, empty()]),
    ) as Record<Track, TrackRecord>,
    /** The entity whose account it is, and its user. */
    owners: [] as NamedEntity[],
    secrets: { 0: noSecrets(), 1: noSecrets(), 2: noSecrets() } as Record<Track, Secrets>,
    /** How far the reviews are, … */
    reviews: {} as PerTrack<string>,
    /** … and what the office makes of them. */
    decisions: {} as PerTrack<string>,
    registerType: registerTypeOf([options.start]),
  })

  /* ---- what the server knows ---- */

  const NAMES = Object.values(forms).flatMap((form) => form.secrets)
  async function loadTrack(track: Track) {
    const about = { ...caller.asRole('operateEntityType'), publicAccountNo, registerInfoType: track }
    const answer = await getExisting<TrackRecord>(`${PATH}/getPublicAccountDetail`, about)
    const [record, known] = takeSecrets(answer, NAMES)
    const told: TrackRecord = { ...record, remark: record[`${tracks[track].field}AuditRemark`] }
    return { record: told, known }
  }

  async function load() {
    const about = { publicAccountNo }
    const answer = await getExisting<{ publicAccountListDto: Account }>(
      `${PATH}/getPublicAccountStatus`,
      about,
    )
    account.value = answer.publicAccountListDto!
    const known = tracksOf(account.value)
    const loaded = Object.fromEntries(
      await Promise.all(known.map(async (track) => [track, await loadTrack(track)] as const)),
    ) as PerTrack<Awaited<ReturnType<typeof loadTrack>>>

    const { records, owners, secrets, reviews } = empty()
    // The account keeps its administrator, unless a track has another.
    const { adminMobilePhone = '' } = loaded[0]?.known.stored ?? {}
    for (const track of Object.keys(records) as Track[]) {
      records[track] = loaded[track]?.record ?? { ...records[track], name: loaded[0]?.record.name ?? '' }
      secrets[track].stored = { adminMobilePhone, ...loaded[track]?.known.stored }
      reviews[track] = reviewOf(records[track], track)
    }
    const lists = Object.values(loaded).map(({ record }) => record.entityList as NamedEntity[] | undefined)
    return {
      records,
      secrets,
      reviews,
      registerType: registerTypeOf(known),
      owners: lists.find((list) => list?.length) ?? owners,
    }
  }

  /* ---- what is sent ---- */

  const ownerOf = (owners: NamedEntity[]) =>
    owners.find(({ entityType }) => !sameCode(entityType, party.user))
  function ownerFields(owners: NamedEntity[]): object {
    if (!office)
      return { entityNo: caller.operator().operateEntityNo, inviteCode: currentSeller().inviteCode }
    const { entityName, entityNo, entityType, inviteCode } = ownerOf(owners) ?? {}
    return { entityName, entityNo, entityType, inviteCode }
  }

  /** Of the open track, which stays open while it is sent. */
  function situationOf({ reviews, decisions }: Partial<Draft>) {
    const stored = reviews?.[track.value] ?? ''
    return { kind, track: track.value, isNew, office, stored, status: decisions?.[track.value] ?? stored }
  }

  /** Of a mini program, only what the form asks for: nothing that was begun for another kind of applicant. */
  function toldOf(record: TrackRecord, secrets: Secrets): TrackRecord {
    if (kind !== miniProgram) return record
    const asked = form.value.fields(record, secrets).filter(isValueField)
    return fieldsIn(record, [...asked.map(({ name }) => name), 'remark'])
  }

  const editor = useEditor({
    empty,
    load: isNew ? undefined : load,
    whole: office ? [['owners', 'records']] : [],
    check({ records, owners, secrets }, deed) {
      // Nothing but the wish is sent.
      if (kind === miniProgram && deed === 'withdraw') return []
      const owner = ownerOf(owners)
      return [
        [office && !owner, '请选择归属主体'],
        [office && sameCode(owner?.entityType, party.seller) && !owner?.inviteCode, '请选择归属主体拥有者'],
        ...trackChecks(form.value, records[track.value], secrets[track.value]),
      ]
    },
    // Merchants may correct what they have handed in while it is decided.
    about: ({ reviews, records, secrets }) => [
      reviews,
      office && [records[track.value], secrets[track.value].stored],
    ],
    ask: (_, deed) => (deed === 'withdraw' ? '确定撤回申请吗？' : options.question),
    save(draft, deed): Promise<unknown> {
      const { owners, registerType } = draft
      const [record, secrets] = [draft.records[track.value], draft.secrets[track.value]]
      const situation = situationOf(draft)
      const told = {
        ...toldOf(record, secrets),
        ...(situation.status && { [`${tracks[track.value].field}AuditStatus`]: situation.status }),
        ...typedSecrets(secrets),
        ...ownerFields(owners),
        ...options.beside?.(record),
      }
      const body = bodyOf(situation, { publicAccountNo, registerType }, told, caller)
      return post(`${PATH}/${calls[deed as Move]}`, body)
    },
    // Nothing but the page's end tells that an application of a mini program is taken back.
    saved: (deed): string => (kind === miniProgram && deed === 'withdraw' ? '' : options.saved),
    delay: options.delay,
    secret: ['secrets'],
  })
  const { draft } = editor
  const record = computed((): TrackRecord => draft.value.records[track.value])
  const situation = computed(() => situationOf(draft.value))

  // What is decided is the review that was on screen.
  watch(
    () => JSON.stringify(draft.value.reviews),
    () => (draft.value.decisions = {}),
  )

  /** Otherwise the user is told why it has to wait. */
  function canOpen(next: Track): boolean {
    if (editor.busy.value) return false
    const reason = options.barrier(track.value, next, (one) => draft.value.reviews[one] ?? '')
    if (reason) $toast(reason)
    return !reason
  }

  return {
    options,
    editor,
    draft,
    track,
    canOpen,
    record,
    /** What the button does. */
    move: computed(() => moveOf(situation.value)),
    /** How far the open track's review is, as the office has chosen. */
    status: computed({
      get: () => situation.value.status,
      set: (code) => void (draft.value.decisions[track.value] = code),
    }),
    account,
    office,
    /** Whose it is, as the office has chosen. */
    owner: computed(() => ownerOf(draft.value.owners)),
    fields: computed(() => form.value.fields(record.value, draft.value.secrets[track.value])),
  }
}

export type AccountForm = ReturnType<typeof useAccountForm>

/** "1" the platform applies for it, which begins with the basic track; "0" the account is there already. */
const registerTypeOf = (tracks: Track[]): string => (tracks.includes('0') ? '1' : '0')
