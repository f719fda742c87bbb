import { expect, it, vi } from 'vitest'
import { useTree, type TreeOptions } from './useTree'

interface Category {
  number: string
  name?: string
  children?: Category[]
}

/** "a(b c(d))": a with b and c below it, and d below c. Only a node with brackets has a list of children. */
function parse(text: string): Category[] {
  const json = text
    .replace(/(\w+|-1)/g, '{"number":"$1","name":"$1"}')
    .replace(/}\(/g, ',"children":[')
    .replace(/\)/g, ']}')
    .replace(/ /g, ',')
  return JSON.parse(`[${json}]`) as Category[]
}

function grow(text: string, options: TreeOptions<Category> = {}) {
  const tree = useTree<Category>(options)
  tree.nodes = parse(text)
  const row = (number: string) => tree.rows.find((row) => row.id === number)!
  return {
    tree,
    toggle: (number: string) => tree.toggle(row(number)),
    tap: (numbers: string) => Promise.all(numbers.split(' ').map((number) => tree.tick(row(number)))),
    shown: () => tree.rows.map((row) => row.id).join(' '),
    ticked: () => numbersOf(tree.ticked),
  }
}
const numbersOf = (nodes: Category[]) => nodes.map((node) => node.number).join(' ')

it.each([
  { taps: 'a', top: 'a', all: 'a b c d', half: 'r' },
  { taps: 'b', top: 'b', all: 'b', half: 'r a' },
  { taps: 'b c d', top: 'b', all: 'b', half: 'r a' },
  { taps: 'b d', top: 'a', all: 'a b c d', half: 'r' },
  { taps: 'a d', top: 'b', all: 'b', half: 'r a' },
  { taps: 'r d', top: 'b e', all: 'b e', half: 'r a' },
  { taps: 'd a', top: 'a', all: 'a b c d', half: 'r' },
  { taps: 'd r r', top: '', all: '', half: '' },
  { taps: 'a e', top: 'r', all: 'r a b c d e', half: '' },
])('ticks whole branches: $taps gives $top', ({ taps, top, all, half }) => {
  const { tree, tap, ticked } = grow('r(a(b c(d)) e)', { choice: 'many', openAll: true })
  tap(taps)
  expect([ticked(), numbersOf(tree.allTicked()), numbersOf(tree.halfTicked())]).toEqual([top, all, half])
})

const goodsOf: Record<string, string> = { a: 'x y', b: 'z' }
const load = vi.fn(async ({ number }: Category) => parse(goodsOf[number]!))
const goodsTree = () =>
  grow('-1(a(b()) c())', { choice: 'many', hasMore: ({ number }) => number in goodsOf, load })

it('keeps ticks in branches that were never opened', async () => {
  const { tree, toggle, tap, ticked } = goodsTree()
  tree.ticked = parse('z c gone')
  expect(ticked()).toBe('c z gone')
  await tap('c')
  expect(ticked()).toBe('z gone')
  expect(tree.rows.map(tree.tickOf)).toEqual(['half', 'off', 'off'])
  await toggle('a')
  await toggle('b')
  expect(tree.halfTicked()).toHaveLength(2)
  // Everything is there now: what isn't in the tree is gone for good.
  expect(ticked()).toBe('b')
})

it('unticks with a branch what was ticked in it one by one, also where it was never opened', async () => {
  const { tree, tap, ticked } = goodsTree()
  tree.ticked = parse('a z gone')
  await tap('a')
  expect(ticked()).toBe('')
})

it('does not take a branch for ticked before all of it is there', async () => {
  const { tree, toggle, tap, ticked } = goodsTree()
  tree.ticked = parse('b')
  expect(ticked()).toBe('b')
  tap('a')
  await toggle('a')
  tap('y')
  expect(ticked()).toBe('b x')
})

it('lets the top node speak for everything, also for what is not there yet', () => {
  const { tree, tap, ticked } = goodsTree()
  tree.ticked = parse('x')
  tap('-1')
  expect(ticked()).toBe('-1')
  tap('-1')
  expect(ticked()).toBe('')
})

it('fetches the rest of a branch once, and again after a failure', async () => {
  const { toggle, shown } = goodsTree()
  load.mockClear()
  load.mockRejectedValueOnce(new Error())
  await expect(toggle('a')).rejects.toThrow()
  expect(shown()).toBe('-1 a c')
  await Promise.all([toggle('a'), toggle('a')])
  expect(shown()).toBe('-1 a b x y c')
  await toggle('a')
  await toggle('a')
  expect(load).toHaveBeenCalledTimes(2)
})

it.each([
  { taps: 'a b', chosen: 'b' },
  { taps: 'b b', chosen: 'b' },
  { taps: 'b b', clears: true, chosen: undefined },
  { taps: 'b a', leafOnly: true, chosen: 'b' },
  { taps: 'b e', leafOnly: true, chosen: 'b' },
  { taps: 'a b', disabled: ({ number }: Category) => number === 'b', chosen: 'a' },
  { taps: 'b', choice: undefined, chosen: undefined },
])(
  'makes one choice: $taps gives $chosen (leaves: $leafOnly, clears: $clears)',
  ({ taps, chosen, ...options }) => {
    const { tree, tap } = grow('a(b c) e()', { choice: 'one', openAll: true, ...options })
    tap(taps)
    expect(tree.chosen?.number).toBe(chosen)
  },
)

it('opens down to the choice, and keeps both when the nodes come anew', async () => {
  const { tree, toggle, shown } = grow('a(b(c)) d(e)', { choice: 'one' })
  expect(shown()).toBe('a d')
  tree.chosen = { number: 'c' }
  await toggle('d')
  expect(shown()).toBe('a b c d e')
  expect(tree.pathOf({ number: 'c' })).toBe('a/b/c')
  tree.nodes = parse('a(b(c f)) d(e)')
  expect(shown()).toBe('a b c f d e')
  expect(tree.chosen).toEqual({ number: 'c', name: 'c' })
})

it('hands back a choice that it does not hold', () => {
  const { tree } = grow('a')
  tree.chosen = { number: 'z', name: '旧类目' }
  expect([tree.chosen, tree.pathOf(tree.chosen!)]).toEqual([{ number: 'z', name: '旧类目' }, '旧类目'])
})
