/*
 * Loads a contest's show room page by page, with a single entry to a page. An entry whose number
 * came with the link is looked up before the first page and then set in front of the list's rows.
 * The chosen tab decides whose entries are asked for; choosing one drops that guest and loads
 * anew.
 */
import { computed, ref, watch } from 'vue'
import { get } from '@/common/api/base'
import type { Code, Flag } from '@/common/codes'
import { usePagedList } from '@/composables/usePagedList'
import type { Query } from '@/platform/query'
import { useLoggedIn } from '@/store/loggedIn'
import { isOwn, whose, type Screening } from './screening'

export interface Contest {
  specifiedCategoryNo?: string
  screeningList?: Screening[]
}

/** Somebody who takes part in the contest. */
export interface Entry {
  contentNo?: string
  customerNo?: string
  nickName?: string
  sex?: Code
  afterFewYear?: string
  constellation?: string
  height?: Code
  weight?: Code
  popularity?: Code
  isLiked?: Flag
  likeCount?: Code
  imgMaterialUrlList?: string[]
  videoMaterialUrl?: string
  /** How many there are. */
  total?: Code
}

interface ShowAnswer {
  mdata?: Entry
  pageNo?: number
}

/** The entries of a contest, one by one; first that of `livenumber`, whose link was followed. */
export function useEntries(contest: () => Contest, query: Query) {
  const login = useLoggedIn()
  const tabs = computed(() => contest().screeningList ?? [])
  // A missing index becomes NaN and finds no tab, as does one out of range; both fall back to the
  // first tab.
  const tab = ref(tabs.value[Number(query.scenindex)] ? Number(query.scenindex) : 0)
  const screening = computed(() => tabs.value[tab.value])
  const needsLogin = computed(() => isOwn(screening.value) && login.loggedIn === false)

  const guestNo = ref(query.livenumber ?? '')
  const guest = ref<Entry>()
  // `undefined` means not asked yet, an empty object asked and not found.
  const isGuestGone = computed(() => !!guest.value && !guest.value.contentNo)

  const ask = (whom: object, pageNo: number) =>
    get<{ mdata: Entry }>('/vostrelPopularity/getShowRoom', {
      categoryNo: contest().specifiedCategoryNo,
      pageNo,
      ...whom,
    })

  const list = usePagedList<Entry, ShowAnswer>(
    async (asked) => {
      const pageNo = Number(asked.pageNo)
      // `??=` keeps the lookup to one for all pages, until `choose` clears the guest.
      if (guestNo.value) guest.value ??= (await ask({ customerNo: guestNo.value }, 1)).mdata ?? {}
      const whom = isGuestGone.value ? undefined : await whose(screening.value, query)
      return whom ? { ...(await ask(whom, pageNo)), pageNo } : {}
    },
    () => ({ tab: tab.value, guest: guestNo.value }),
    {
      size: 1,
      rows: ({ mdata }) => (mdata?.contentNo ? [mdata] : []),
      keyOf: ({ contentNo }) => contentNo,
      // With one row to a page, `total` is also the number of the last page: of 3 entries, page 3
      // ends the list. An answer without an entry ends it too.
      isLast: ({ mdata, pageNo = 0 }) => !mdata?.contentNo || pageNo >= Number(mdata.total ?? 0),
      auto: false,
    },
  )
  const entries = computed(() => {
    const first = guest.value
    // The list can bring the guest's entry again, so it is taken out there.
    return first?.contentNo
      ? [first, ...list.rows.filter(({ contentNo }) => contentNo !== first.contentNo)]
      : list.rows
  })

  void list.reload()
  watch(needsLogin, (now) => !now && void list.reload())

  function choose(index: number) {
    tab.value = index
    // Cleared before the reload, or the guest would be looked up again and lead the new tab as
    // well.
    guestNo.value = ''
    guest.value = undefined
    void list.reload()
  }

  return { tabs, tab, screening, needsLogin, isGuestGone, list, entries, choose }
}
