import { computed, ref } from 'vue'
import { getExisting, getRecord, post } from '@/common/api/base'
import { sameCode, type CodeTable } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import { $toast } from '@/common/tools/toast'
import { asRole, operator } from '@/composables/acting'
import { useEditor } from '@/composables/useEditor'
import { usePage } from '@/platform/usePage'
import { useInfoStore } from '@/store/selfShop/info'
import {
  isOffice,
  miniProgram,
  review,
  reviewOf,
  tracks,
  tracksOf,
  type Account,
  type AccountKind,
  type Track,
} from './account'
import { missing, type Masks, type TrackForms, type TrackRecord } from './tracks'

export interface AccountFormOptions {
  kind: AccountKind
  forms: TrackForms
  /** The first that is shown of an account; a new one has no other. */
  start: Track
  /** "0" the account is there already, "1" the platform applies for it. */
  registerType: string
  /** In words of the page: what merchants read, and what the office decides. */
  words: CodeTable
  decisions: CodeTable
  question: string
  saved: string
  delay: number
  /** What else is saved with a track. */
  beside?: (track: Track) => object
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
  const { kind, forms, start } = options
  const { query } = usePage<{ publicAccountNo: string }>()
  const { publicAccountNo = '' } = query
  const office = isOffice()
  const isNew = !publicAccountNo

  /** As far as the server shows them. */
  const masks = ref<PerTrack<Masks>>({})
  /** Typed in their place; no browser remembers these. */
  const secrets = ref<Record<Track, Record<string, string>>>({ 0: {}, 1: {}, 2: {} })
  const reviews = ref<PerTrack<string>>({})
  const account = ref<Account>()

  const allTracks = Object.keys(forms) as Track[]
  const fresh = () =>
    Object.fromEntries(allTracks.map((track) => [track, forms[track]!.empty()])) as Record<Track, TrackRecord>
  const empty = () => ({
    track: start,
    records: fresh(),
    /** The entity whose account it is, and its user. */
    owners: [] as NamedEntity[],
  })

  async function loadTrack(track: Track): Promise<TrackRecord> {
    const isThere = tracksOf(account.value!).includes(track)
    const about = { ...asRole('operateEntityType'), publicAccountNo, registerInfoType: track }
    const ask = isThere ? getExisting<TrackRecord> : getRecord<TrackRecord>
    const record: TrackRecord = { ...(await ask(`${PATH}/getPublicAccountDetail`, about)) }
    const { field } = tracks[track]
    masks.value[track] = {}
    for (const name of forms[track]!.masked) {
      if (record[name]) masks.value[track]![name] = String(record[name])
      delete record[name]
    }
    reviews.value[track] = reviewOf(record, track)
    return { ...forms[track]!.empty(), ...record, remark: record[`${field}AuditRemark`] ?? '' }
  }

  async function load() {
    const about = { publicAccountNo }
    const answer = await getExisting<{ publicAccountListDto: Account }>(
      `${PATH}/getPublicAccountStatus`,
      about,
    )
    account.value = answer.publicAccountListDto
    const existing = allTracks.filter(
      (track) => tracksOf(account.value!).includes(track) || allTracks.length === 1,
    )
    const loaded = await Promise.all(existing.map(loadTrack))
    const records = { ...fresh(), ...Object.fromEntries(existing.map((track, at) => [track, loaded[at]])) }
    // The account keeps the name that was asked for, unless another is typed.
    if (records[1] && !records[1].name) records[1].name = records[0]?.name ?? ''
    // So does the administrator.
    const phone = masks.value[0]?.adminMobilePhone
    if (phone && !existing.includes('1')) masks.value[1] = { adminMobilePhone: phone }
    const owners = loaded
      .map(({ entityList }) => entityList as NamedEntity[] | undefined)
      .find((list) => list?.length)
    return { ...empty(), records: records as Record<Track, TrackRecord>, owners: owners ?? [] }
  }

  const ownerOf = (owners: NamedEntity[]) =>
    owners.find(({ entityType }) => !sameCode(entityType, party.user))

  const withdraws = (track: Track) => !office && reviews.value[track] === review.reviewed

  function bodyOf(track: Track, record: TrackRecord, owners: NamedEntity[]): object {
    const { entityName, entityNo, entityType, inviteCode } = ownerOf(owners) ?? {}
    const owner = office
      ? { entityName, entityNo, entityType, inviteCode }
      : { entityNo: operator().operateEntityNo, inviteCode: useInfoStore().sellerUserInfo.inviteCode }
    const isApplet = kind === miniProgram
    const common = { ...operator(), ...asRole('operateEntityType'), publicAccountNo }
    if (isApplet && withdraws(track))
      return { ...common, registerInfoType: track, auditStatus: review.withdrawn }
    return {
      ...common,
      entityType: party.seller,
      registerType: options.registerType,
      ...record,
      ...secrets.value[track],
      ...owner,
      ...options.beside?.(track),
      ...(isApplet
        ? { publicAccountType: '4', entityType: party.seller }
        : { publicAccountSystemType: kind }),
      // A new account that is there already begins with its last track, and says no more.
      registerInfoType: isNew && (isApplet || start === '2') ? undefined : track,
      auditStatus: withdraws(track) ? review.withdrawn : reviewOf(record, track),
    }
  }

  const editor = useEditor({
    empty,
    load: isNew ? undefined : load,
    check: ({ track, records, owners }) => {
      const form = forms[track]!
      const [record, known] = [records[track], masks.value[track] ?? {}]
      const owner = ownerOf(owners)
      return [
        [office && !owner, '请选择归属主体'],
        [office && sameCode(owner?.entityType, party.seller) && !owner?.inviteCode, '请选择归属主体拥有者'],
        ...missing(form.fields(record, known), record, secrets.value[track], known),
        ...(form.check?.(record, secrets.value[track], known) ?? []),
      ]
    },
    ask: ({ track }) => (withdraws(track) ? '确定撤回申请吗？' : options.question),
    save: ({ track, records, owners }) => {
      const record = records[track]
      // Whoever decides nothing leaves a registration under review.
      const goesOn =
        office && track === '2' && kind !== miniProgram && reviewOf(record, track) === review.reviewed
      const call = isNew
        ? 'insertPublicAccount'
        : withdraws(track) || goesOn
          ? 'publicAccountAudit'
          : 'updatePublicAccount'
      return post(`${PATH}/${call}`, bodyOf(track, record, owners))
    },
    // Nothing but the page's end tells that an application of a mini program is taken back.
    saved: (): string => (kind === miniProgram && withdraws(draft.value.track) ? '' : options.saved),
    delay: options.delay,
    changesBeside: () => JSON.stringify(secrets.value).length,
  })
  const { draft } = editor

  const track = computed({
    get: (): Track => draft.value.track,
    set: (next) => void (draft.value.track = next),
  })
  /** Otherwise the user is told why it has to wait. */
  function canOpen(next: Track): boolean {
    const reason = options.barrier(track.value, next, (one) => reviews.value[one] ?? '')
    if (reason) $toast(reason)
    return !reason
  }
  const record = computed((): TrackRecord => draft.value.records[track.value])

  return {
    options,
    editor,
    draft,
    track,
    canOpen,
    record,
    masks,
    secrets,
    reviews,
    account,
    office,
    isNew,
    fields: computed(() => forms[track.value]!.fields(record.value, masks.value[track.value] ?? {})),
    withdraws: computed((): boolean => withdraws(track.value)),
  }
}

export type AccountForm = ReturnType<typeof useAccountForm>
