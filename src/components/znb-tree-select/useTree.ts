import { computed, markRaw, shallowReactive, shallowRef } from 'vue'

export interface TreeOptions<Node extends object> {
  /** Fields of a node. */
  id?: string
  children?: string
  label?: string | ((node: Node) => string)
  /** Of many, a ticked node stands for everything below it. Unless said, nothing can be chosen. */
  choice?: 'one' | 'many'
  /** Only nodes without a list of children can be chosen. */
  leafOnly?: boolean
  disabled?: (node: Node) => boolean
  /** A second tap on the one choice clears it. */
  clears?: boolean
  openAll?: boolean
  /** Which nodes have more below them than came with them; `load` fetches it when they first open. */
  hasMore?: (node: Node) => boolean
  load?: (node: Node) => Promise<Node[]>
  /** Nodes that show only some of what is below them. All of it ticked isn't the node ticked. */
  showsSome?: (node: Node) => boolean
}

export interface TreeRow<Node extends object> {
  node: Node
  id: string
  depth: number
  parent?: TreeRow<Node>
  rows: TreeRow<Node>[]
}

export type Tick = 'on' | 'half' | 'off'
export type Tree<Node extends object> = ReturnType<typeof useTree<Node>>

/**
 * A tree of any records: `tree.nodes = answer.ldata`, `<znb-tree-select :tree="tree" />`. Nodes are known by their
 * identity, so what is ticked and open stays so when the same nodes come anew.
 */
export function useTree<Node extends object>(options: TreeOptions<Node> = {}) {
  const { id = 'number', children = 'children', label = 'name', choice, hasMore } = options
  const field = (node: Node, name: string) => (node as Record<string, unknown>)[name]
  const idOf = (node: Node) => String(field(node, id) ?? '')

  const nodes = shallowRef<Node[]>([])
  const marks = shallowRef<ReadonlyMap<string, Node>>(new Map())
  const opened = shallowReactive(new Set<string>())
  const loaded = shallowReactive(new WeakMap<Node, Node[]>())
  const loading = shallowReactive(new Map<Node, Promise<void>>())

  const build = (list: readonly Node[], parent?: TreeRow<Node>): TreeRow<Node>[] =>
    list.map((node) => {
      const id = idOf(node)
      const depth = parent ? parent.depth + 1 : 0
      const row: TreeRow<Node> = markRaw({ node, id, depth, parent, rows: [] })
      const own = (field(node, children) as Node[] | null | undefined) ?? []
      row.rows = build([...own, ...(loaded.get(node) ?? [])], row)
      return row
    })
  const roots = computed(() => build(nodes.value))
  /** The one top node of a tree that has no other. */
  const isWhole = (row: TreeRow<Node>) => !row.parent && roots.value.length === 1

  function flatten(goesOn: (row: TreeRow<Node>) => boolean, from = roots.value): TreeRow<Node>[] {
    const rows: TreeRow<Node>[] = []
    const visit = (row: TreeRow<Node>) => {
      rows.push(row)
      if (goesOn(row)) row.rows.forEach(visit)
    }
    from.forEach(visit)
    return rows
  }
  const all = computed(() => flatten(() => true))

  const isComplete = ({ node }: TreeRow<Node>) => !hasMore?.(node) || loaded.has(node)
  const isOpen = (row: TreeRow<Node>) => opened.has(row.id) && isComplete(row)
  const canOpen = (row: TreeRow<Node>) => row.rows.length > 0 || !isComplete(row)
  const isGroup = (row: TreeRow<Node>) => Array.isArray(field(row.node, children)) || canOpen(row)

  const rows = computed(() => flatten(isOpen))

  const ticks = computed(() => {
    const ticks = new Map<TreeRow<Node>, Tick>()
    const visit = (row: TreeRow<Node>, covered: boolean): Tick => {
      let on = covered || marks.value.has(row.id)
      const below = row.rows.map((child) => visit(child, on && choice === 'many'))
      // A node that hasn't all its children yet may have others that aren't ticked.
      const isAll = isComplete(row) && !options.showsSome?.(row.node)
      if (choice === 'many' && below.length && isAll) on ||= below.every((tick) => tick === 'on')
      const tick = on ? 'on' : below.some((tick) => tick !== 'off') ? 'half' : 'off'
      ticks.set(row, tick)
      return tick
    }
    roots.value.forEach((row) => visit(row, false))
    return ticks
  })
  const isOn = (row: TreeRow<Node>) => ticks.value.get(row) === 'on'

  /** Marks of nodes that the tree doesn't hold, as they were given. They may stand in a branch that wasn't loaded. */
  const elsewhere = computed(() => {
    const whole = all.value.length > 0 && (all.value.every(isComplete) || roots.value.every(isOn))
    if (choice === 'many' && whole) return []
    const known = new Set(all.value.map((row) => row.id))
    return [...marks.value].filter(([id]) => !known.has(id))
  })

  const ticked = computed(() => {
    const on = all.value.filter(isOn)
    const top = options.leafOnly
      ? on.filter((row) => !isGroup(row))
      : on.filter((row) => !row.parent || !isOn(row.parent))
    return [...new Map([...top.map((row) => [row.id, row.node] as const), ...elsewhere.value]).values()]
  })

  function open(row: TreeRow<Node> | undefined): void {
    for (let at = row; at; at = at.parent) opened.add(at.id)
  }

  /** Shows what is ticked; a tree with one top node shows what is in it. */
  function reveal(): void {
    for (const row of all.value)
      if (options.openAll || isWhole(row) || ticks.value.get(row) === 'half') opened.add(row.id)
  }

  function setTicked(list: readonly Node[]): void {
    marks.value = new Map(list.filter(idOf).map((node) => [idOf(node), node]))
    reveal()
  }

  const canTick = (row: TreeRow<Node>) =>
    !!choice && !(options.leafOnly && isGroup(row)) && !options.disabled?.(row.node)

  function loadRest({ node }: TreeRow<Node>): Promise<void> {
    const rest =
      loading.get(node) ??
      options.load!(node)
        .then((nodes) => void loaded.set(node, nodes))
        .finally(() => loading.delete(node))
    loading.set(node, rest)
    return rest
  }

  /** A row, once everything below it is there. */
  async function whole(row: TreeRow<Node>): Promise<TreeRow<Node>> {
    const missing = flatten(() => true, [row]).filter((one) => !isComplete(one))
    if (!missing.length) return row
    await Promise.all(missing.map(loadRest))
    return whole(all.value.find(({ id }) => id === row.id) ?? row)
  }

  /** Ticks a row, or unticks it, and with it all that was ticked below: some of that may not have been loaded yet. */
  async function tick(tapped: TreeRow<Node>): Promise<void> {
    if (!canTick(tapped)) return
    const on = !isOn(tapped)
    if (choice === 'one') {
      if (on || options.clears) marks.value = new Map(on ? [[tapped.id, tapped.node]] : [])
      return
    }
    const row = on || isWhole(tapped) || !elsewhere.value.length ? tapped : await whole(tapped)
    const next = new Map(isWhole(row) ? [] : marks.value)
    const clear = (row: TreeRow<Node>) => {
      next.delete(row.id)
      row.rows.forEach(clear)
    }
    clear(row)
    if (on) next.set(row.id, row.node)
    // What stood for this row as well now stands for the others only.
    for (let at = row; at.parent && isOn(at.parent); at = at.parent) {
      next.delete(at.parent.id)
      for (const other of at.parent.rows) if (other !== at) next.set(other.id, other.node)
    }
    marks.value = next
  }

  /** Opens a row, once everything in it is there, or closes it. */
  async function toggle(row: TreeRow<Node>): Promise<void> {
    if (isOpen(row)) return void opened.delete(row.id)
    if (!isComplete(row)) await loadRest(row)
    opened.add(row.id)
  }

  /** The top node also shows that something is ticked out of sight. */
  function tickOf(row: TreeRow<Node>): Tick {
    const tick = ticks.value.get(row) ?? 'off'
    const hidden = choice === 'many' && isWhole(row) && elsewhere.value.length > 0
    return tick === 'off' && hidden ? 'half' : tick
  }

  const labelOf = (node: Node): string =>
    typeof label === 'function' ? label(node) : String(field(node, label) ?? '')

  /** The labels from the top down to a node, "茶器/茶杯"; its own where the tree doesn't hold it. */
  function pathOf(node: Node): string {
    const labels = []
    for (let row = all.value.find((row) => row.id === idOf(node)); row; row = row.parent)
      labels.unshift(labelOf(row.node))
    return labels.join('/') || labelOf(node)
  }

  return {
    get nodes() {
      return nodes.value
    },
    set nodes(list: Node[]) {
      nodes.value = [...list]
      reveal()
    },
    /** The topmost ticked nodes. */
    get ticked(): Node[] {
      return ticked.value
    },
    set ticked(list: readonly Node[]) {
      setTicked(list)
    },
    /** Those that are ticked and have no row: the branch that they are in was never opened, or they are gone. */
    get hidden(): Node[] {
      return elsewhere.value.map(([, node]) => node)
    },
    /** Every ticked node, and every one that is ticked in part. */
    allTicked: () => all.value.filter(isOn).map((row) => row.node),
    halfTicked: () => all.value.filter((row) => ticks.value.get(row) === 'half').map((row) => row.node),
    /** The one choice. */
    get chosen(): Node | undefined {
      return ticked.value[0]
    },
    set chosen(node: Node | undefined) {
      setTicked(node ? [node] : [])
    },
    /** Opens a node, and the way down to it. */
    open: (id: unknown) => open(all.value.find((row) => row.id === String(id))),
    labelOf,
    pathOf,

    /* For the component. */
    choice,
    /** Those on screen. */
    get rows() {
      return rows.value
    },
    tickOf,
    canTick,
    canOpen,
    isGroup,
    isOpen,
    isLoading: (row: TreeRow<Node>) => loading.has(row.node),
    tick,
    toggle,
  }
}
