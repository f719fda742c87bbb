import { computed, reactive, ref } from 'vue'

/**
 * Several rows of a list at once: `const ticks = useTicks(() => list.rows)`. While `active`, cards show
 * `:ticked="ticks.of(row)"` and a tap is `ticks.toggle(row)`; `ticks.numbers` are those that are shown and ticked, and
 * `ticks.meant` all that are shown while none is ticked.
 */
export function useTicks<Row extends { number?: string }>(rows: () => Row[]) {
  const active = ref(false)
  const chosen = ref(new Set<string>())

  const has = (row: Row): boolean => chosen.value.has(String(row.number))
  const numbersOf = (some: Row[]) => some.map(({ number }) => String(number))
  const numbers = computed(() => numbersOf(rows().filter(has)))
  const meant = computed(() => (numbers.value.length ? numbers.value : numbersOf(rows())))
  const all = computed({
    get: () => rows().length > 0 && rows().every(has),
    set: (on) => (chosen.value = new Set(on ? numbersOf(rows()) : [])),
  })

  function toggle(row: Row): void {
    if (!chosen.value.delete(String(row.number))) chosen.value.add(String(row.number))
  }

  /** Begins, or ends with nothing ticked. */
  function start(on = true): void {
    active.value = on
    chosen.value = new Set()
  }

  const of = (row: Row): boolean | undefined => (active.value ? has(row) : undefined)
  return reactive({ active, numbers, meant, all, of, toggle, start })
}
