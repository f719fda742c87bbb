import type { Call } from './api'
import type { Condition, ConditionRow } from './data/decoration'
import { functionOf } from './data/permissions'
import { matches } from './matches'
import { levelOf } from './personas'
import type { Records } from './records'

/** Whoever looks at a page, and what conditions may ask of them. */
export interface Viewer {
  call: Call
  /** "0" Android, "1" iOS, "2" web, "3" mini program. */
  terminal: string
  /** The building that they have chosen. */
  building: string
  /** Whether they may see what has this condition. */
  meets: (condition?: Condition) => boolean
  /** Whether a target leads to something of their own, or that they may do for the seller of the app. */
  may: (target: Record<string, unknown>) => boolean
}

const text = (value: unknown) => String(value ?? '')

function terminalOf({ header }: Call): string {
  if (header('mini-program-app-id')) return '3'
  if (!header('app-native-package-name')) return '2'
  return header('terminal-platform') === 'ios' ? '1' : '0'
}

const containers: Record<string, string> = { 0: '2', 1: '3', 3: '0' }

export function createViewer(records: Records, call: Call, wishes: string[] = []): Viewer {
  const { people, entities, apps } = records
  const person = people.of(call)
  const terminal = terminalOf(call)
  const building = call.text('_selectRealEstateNo')
  const has = (sellerNo: string) =>
    !!person && entities.sellersOf(person).some(({ number }) => number === sellerNo)
  const seller = apps.find(call.appNo)?.ownerNo ?? ''
  /** Who has one of these finds the way to them. */
  const parts: Record<string, string> = { 25: '6', 83: '10' }
  const only = (...codes: [code: string, holds: boolean][]) =>
    codes.filter(([, holds]) => holds).map(([code]) => code)

  /* By criterion: the options that are true of the viewer. */
  const facts: Record<string, () => string[]> = {
    /* Sales level. */
    0: () => (person ? [levelOf(records, person).saleUnitLevel] : []),
    /* What the app runs in. */
    1: () => [/micromessenger/i.test(call.header('user-agent')) ? '1' : (containers[terminal] ?? '')],
    /* Rights: of the system, of a business party, of this app. */
    2: () =>
      only(
        ['0', entities.runBy(person, '2').length > 0],
        ['1', entities.runBy(person, '1').length > 0],
        ['2', has(seller)],
      ),
    /* Has the chosen seller. */
    3: () => only(['0', has(call.text('_selectSellerNo'))]),
    4: () => [person ? '0' : '1'],
    /* Whether a building is chosen. */
    5: () => [building ? '1' : '0'],
    /* What the page wants to see. */
    6: () => wishes,
  }

  function holds({ secondType, judgeType, regex = '', selectedList }: ConditionRow): boolean {
    const known = facts[text(secondType)]?.()
    if (!known) return false
    if (text(judgeType) === '2') return known.some((value) => matches(value, regex))
    const isSelected = known.some((value) => selectedList?.some((code) => text(code) === value))
    return text(judgeType) === '1' ? !isSelected : isSelected
  }

  return {
    call,
    terminal,
    building,
    may: ({ targetType, targetParam }) => {
      /* Residents find their own repairs where managers hand them out. */
      const isOwn = /"viewType":[1-9]/.test(text(targetParam))
      const needed = isOwn ? '' : functionOf[text(targetType)]
      const parties = [
        seller,
        ...(entities.parties[parts[text(targetType)]!]?.rows.map(({ number }) => number) ?? []),
      ]
      return !needed || parties.some((party) => person && entities.may(person, party, needed))
    },
    meets: (condition) => {
      if (text(condition?.useConditionFlag) !== '1') return true
      const groups = (condition?.conditions ?? [])
        .map((rows) => rows.filter(isFilledIn))
        .filter(({ length }) => length)
      return !groups.length || groups.some((rows) => rows.every(holds))
    },
  }
}

/** Rows in which nothing was chosen ask for nothing. */
const isFilledIn = ({ judgeType, regex, selectedList }: ConditionRow) =>
  text(judgeType) === '2' ? !!regex : !!selectedList?.length
