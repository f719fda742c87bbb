import { h } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { mount } from '@vue/test-utils'
import { back, open, stack, topPage } from '@/platform/pages'
import { reported } from '@/platform/reported'
import { standOn, startTestApp } from '@/testing'
import { joinForm } from './formFields'
import { useEditor, type EditorOptions } from './useEditor'

interface Draft {
  name: string
  kind?: string
  tags?: string[]
}
const save = vi.fn(async (_: Draft, _deed?: string) => {})
const leave = vi.fn()
const touch = () => document.dispatchEvent(new Event('pointerdown'))
function edit<Edited extends object = Draft>(
  options: Partial<EditorOptions<Edited>> = {},
  { uploading = false } = {},
) {
  let editor: ReturnType<typeof useEditor<Edited>>
  const setup = () => {
    editor = useEditor<Edited>({
      empty: () => ({ name: '' }),
      check: ({ name }: Draft) => [[!name, '请输入名称']],
      save,
      leave,
      delay: 0,
      ...options,
    } as EditorOptions<Edited>)
    return () =>
      h({ setup: () => (joinForm(() => (uploading ? '文件上传中，请稍候' : undefined)), () => null) })
  }
  mount({ setup })
  return editor!
}

beforeEach(() => {
  vi.clearAllMocks()
  startTestApp()
  standOn('list')
  standOn('edit')
})

it('sends a checked draft once, and leaves', async () => {
  const { draft, submit } = edit({ busyText: '正在保存中' })
  await submit()
  expect($toast).toHaveBeenLastCalledWith('请输入名称')
  draft.value.name = '茶'
  await Promise.all([submit(), submit()])
  expect($toast).toHaveBeenCalledWith('正在保存中')
  expect(save).toHaveBeenCalledExactlyOnceWith({ name: '茶' }, undefined)
  expect(leave).toHaveBeenCalledOnce()
})

it.each([
  ['a new record may be there already: its user looks first', undefined, 1],
  ['a known one is simply saved again', async () => ({ name: '茶' }), 0],
])('without an answer, %s', async (_, load, questions) => {
  topPage()!.title = '新增'
  stack[0]!.title = '名片'
  const { draft, ready, submit } = edit({ load, save: () => Promise.reject(reported({ code: -1 })) })
  await vi.waitFor(() => expect(ready.value).toBe(true))
  draft.value.name = '茶'
  await expect(submit()).rejects.toMatchObject({ code: -1 })
  const asked = vi.mocked($toast.ask).mock.calls.filter(([text]) => text.includes('请先查看“名片”'))
  expect(asked).toHaveLength(questions)
})

it('closes only itself, however late it has saved', async () => {
  let saved = () => {}
  const { draft, submit } = edit({
    save: () => new Promise<void>((resolve) => (saved = resolve)),
    leave: undefined,
  })
  draft.value.name = '茶'
  void submit()
  await open('navigate', '/elsewhere')
  saved()
  await new Promise((resolve) => setTimeout(resolve, 10))
  expect(stack.map(({ route }) => route)).toEqual(['list', 'edit', 'elsewhere'])
  await back()
  await vi.waitFor(() => expect(stack.map(({ route }) => route)).toEqual(['list']))
})

it('brings the page below up to date when its user has left before it was saved', async () => {
  let saved = () => {}
  const { draft, submit } = edit({ save: () => new Promise<void>((resolve) => (saved = resolve)) })
  const editor = topPage()!
  draft.value.name = '茶'
  const submitted = submit()
  await vi.waitFor(() => expect(editor.sending).toBe(1))
  await back()
  const shown = vi.fn()
  topPage()!.events.on('show', shown)
  saved()
  await submitted
  expect([shown.mock.calls.length, leave.mock.calls.length, editor.sending]).toEqual([1, 0, 0])
})

it.each<[string, Partial<EditorOptions<Draft>>]>([
  ['a refusal of the server', { save: () => Promise.reject(new Error('no')) }],
  ['a change of mind', { ask: '确定保存吗' }],
])('stays with the draft after %s', async (_, options) => {
  vi.mocked($toast.ask).mockResolvedValueOnce(false)
  const { draft, busy, submit } = edit(options)
  draft.value.name = '茶'
  await submit().catch(() => {})
  expect([draft.value.name, busy.value, leave.mock.calls.length]).toEqual(['茶', false, 0])
})

it('saves nothing before the record is there, and fetches it again if that failed', async () => {
  const load = vi.fn<() => Promise<Draft>>().mockResolvedValue({ name: '旧' })
  load.mockImplementationOnce(() => new Promise((_, reject) => setTimeout(reject)))
  const { draft, ready, submit } = edit({ load })
  await submit()
  expect(load).toHaveBeenCalledTimes(1)
  await new Promise((resolve) => setTimeout(resolve, 5))
  await submit()
  await vi.waitFor(() => expect(ready.value).toBe(true))
  expect([save.mock.calls.length, load.mock.calls.length, draft.value.name]).toEqual([0, 2, '旧'])
  await submit()
  expect(save).toHaveBeenCalledOnce()
})

it('keeps what was written over a reload, and fetches what else the form needs', async () => {
  const written = edit({ load: async () => ({ name: '旧' }) })
  await vi.waitFor(() => expect(written.ready.value).toBe(true))
  touch()
  written.draft.value.name = '茶'
  dispatchEvent(new Event('beforeunload'))

  const load = vi.fn(async () => ({ name: '旧' }))
  const { draft, ready } = edit({ load })
  await vi.waitFor(() => expect(ready.value).toBe(true))
  expect([load.mock.calls.length, draft.value.name, topPage()!.hasUnsaved!()]).toEqual([1, '茶', true])
})

it('shows what a new record has wherever a stored one says nothing, and sends only what the user has entered', async () => {
  interface Block {
    name: string
    kind: string
    looks: { color: string; size: string }
  }
  const empty = (): Block => ({ name: '', kind: '1', looks: { color: 'pink', size: '2' } })
  const stored: object = { name: '茶', kind: '', visits: 3 }
  const saveBlock = vi.fn(async (_: Block) => {})
  const { draft, ready, submit } = edit<Block>({ empty, load: async () => stored, save: saveBlock })
  await vi.waitFor(() => expect(ready.value).toBe(true))
  expect(draft.value).toEqual({ ...empty(), ...stored, kind: '1' })
  touch()
  draft.value.looks.size = '3'
  await submit()
  expect(saveBlock).toHaveBeenCalledExactlyOnceWith({ ...stored, looks: { size: '3' } }, undefined)
})

it.each([
  ['what the user has left alone comes from the newer record', { name: '旧', tags: ['新'] }, '茶', false],
  ['what both have changed stays the user’s, who is told', { name: '新', tags: ['旧'] }, '茶', true],
])('after a reload, %s', async (_, newer, name, tells) => {
  const written = edit({ load: async () => ({ name: '旧', tags: ['旧'] }) })
  await vi.waitFor(() => expect(written.ready.value).toBe(true))
  touch()
  written.draft.value.name = '茶'
  dispatchEvent(new Event('beforeunload'))

  const { draft, ready, otherVersion } = edit({ load: async () => newer })
  await vi.waitFor(() => expect(ready.value).toBe(true))
  expect([draft.value, !!otherVersion.value]).toEqual([{ ...newer, name }, tells])
  expect(topPage()!.hasUnsaved!()).toBe(true)
})

it('has something to lose only while what the user has written is not saved', async () => {
  const { draft, submit } = edit({ leave: () => {} })
  const hasUnsaved = () => topPage()!.hasUnsaved!()
  draft.value.name = '填好的'
  touch()
  expect(hasUnsaved()).toBe(false)
  draft.value.name = '茶'
  expect(hasUnsaved()).toBe(true)
  await submit()
  expect(hasUnsaved()).toBe(false)
})

it('waits for the files of its form, and has them to lose', async () => {
  const { draft, submit } = edit({}, { uploading: true })
  draft.value.name = '茶'
  await submit()
  expect($toast).toHaveBeenLastCalledWith('文件上传中，请稍候')
  expect([save.mock.calls.length, topPage()!.hasUnsaved!()]).toEqual([0, true])
})

it('leaves what others have changed, and shows theirs before it replaces it', async () => {
  let stored: Draft = { name: '茶', kind: '1' }
  const { draft, load, submit, otherVersion, swapVersions } = edit({ load: async () => ({ ...stored }) })
  await load()
  const type = (name: string) => {
    touch()
    draft.value.name = name
  }
  type('绿茶')
  stored = { name: '茶', kind: '2' }
  await submit()
  expect(save).toHaveBeenLastCalledWith({ name: '绿茶', kind: '2' }, undefined)
  await load()

  stored = { name: '红茶', kind: '3' }
  type('白茶')
  await submit()
  expect(save).toHaveBeenCalledOnce()
  expect([draft.value, otherVersion.value]).toEqual([{ name: '白茶', kind: '3' }, stored])
  swapVersions()
  expect(draft.value).toEqual(stored)
  swapVersions()
  await submit()
  expect(save).toHaveBeenLastCalledWith({ name: '白茶', kind: '3' }, undefined)
  expect(otherVersion.value).toBeUndefined()
})

it('takes what the server tells otherwise each time for no change, whatever is decided or removed', async () => {
  interface Shop {
    name: string
    clock: number
    pictures: { url: string }[]
    staff: { number: string }[]
  }
  let second = 1
  const staff = [{ number: '1' }, { number: '2' }]
  const sent = vi.fn(async (_: Shop, _deed?: string) => {})
  const { draft, load, submit, otherVersion } = edit<Shop>({
    empty: () => ({ name: '', clock: 0, pictures: [], staff: [] }),
    check: () => [],
    load: async () => {
      const pictures = ['a', 'b'].map((one) => ({ url: `${one}.jpg?sign=${second}` }))
      return { clock: second, pictures, name: '茶', staff: second % 3 ? staff : [...staff].reverse() }
    },
    save: sent,
  })
  await load()
  second++
  await submit('pass')
  expect(sent).toHaveBeenCalledOnce()
  await load()
  touch()
  draft.value.pictures = draft.value.pictures.slice(1)
  second++
  await submit()
  expect(sent.mock.lastCall![0].pictures).toHaveLength(1)
  expect([sent.mock.calls.length, otherVersion.value]).toEqual([2, undefined])
})

it.each<[string, Record<string, string[]>]>([
  ['replaced', { pictures: ['a', 'c'] }],
  ['added', { pictures: ['a', 'b', 'c'] }],
  ['put into a text', { text: ['c'] }],
])('sees what others have %s, though all files are signed anew in each answer', async (_, change) => {
  let second = 1
  let files: Record<string, string[]> = { pictures: ['a', 'b'], text: ['a'] }
  const empty = () => ({ pictures: [] as { url: string }[], text: '' })
  const load = async () => ({
    pictures: files.pictures!.map((one) => ({ url: `/${one}.jpg?sign=${second}`, seen: second })),
    text: `<p>${files.text!.map((one) => `<img src="/${one}.jpg?sign=${second}">`)}</p>`,
  })
  const about = ({ pictures, text }: ReturnType<typeof empty>) => [pictures.map(({ url }) => url), text]
  const editor = edit<ReturnType<typeof empty>>({ empty, load, check: () => [], about })
  await editor.load()
  files = { ...files, ...change }
  second++
  await editor.submit('pass')
  expect(save).not.toHaveBeenCalled()
  touch()
  editor.draft.value = empty()
  files = { pictures: ['d'], text: ['d'] }
  await editor.submit()
  expect([save.mock.calls.length, !!editor.otherVersion.value]).toEqual([0, true])
})

it('keeps what others change while the user is asked, and judges what is sent by then', async () => {
  let stored = { name: '茶', kind: '1' }
  let answer = (_: boolean) => {}
  vi.mocked($toast.ask).mockImplementation(() => new Promise((resolve) => (answer = resolve)))
  const { draft, load, submit } = edit({
    load: async () => ({ ...stored }),
    ask: '保存吗？',
    check: ({ name, kind }) => [[kind === '0', `${name}已停用`]],
  })
  await load()
  touch()
  draft.value.name = '绿茶'
  const saved = submit()
  await vi.waitFor(() => expect($toast.ask).toHaveBeenCalled())
  stored = { name: '茶', kind: '2' }
  await load()
  answer(true)
  await saved
  expect(save).toHaveBeenLastCalledWith({ name: '绿茶', kind: '2' }, undefined)

  await load()
  const again = submit()
  await vi.waitFor(() => expect($toast.ask).toHaveBeenCalledTimes(2))
  stored = { name: '茶', kind: '0' }
  answer(true)
  await again
  expect(save).toHaveBeenCalledOnce()
  expect($toast).toHaveBeenLastCalledWith('茶已停用')
})

it('takes what fields tidy up by themselves for no change, neither the user’s nor that of others', async () => {
  const { draft, load, submit } = edit({ load: async () => ({ name: '<b>茶</b>', kind: '1' }) })
  await load()
  draft.value.name = '茶'
  touch()
  expect(topPage()!.hasUnsaved!()).toBe(false)
  draft.value.kind = '2'
  await submit()
  expect(save).toHaveBeenLastCalledWith({ name: '<b>茶</b>', kind: '2' }, undefined)
  draft.value.name = '绿茶'
  await submit()
  expect(save).toHaveBeenLastCalledWith({ name: '绿茶', kind: '1' }, undefined)
})

it.each<[string, EditorOptions<Draft>['whole']]>([
  ['an address', true],
  ['what belongs together', [['name', 'kind']]],
])('never puts %s together from two people’s', async (_, whole) => {
  let stored = { name: '上海市', kind: '浦东新区' }
  const { draft, load, submit, otherVersion } = edit({ whole, load: async () => ({ ...stored }) })
  await load()
  touch()
  draft.value.kind = '徐汇区'
  stored = { name: '杭州市', kind: '浦东新区' }
  await submit()
  expect([save.mock.calls.length, draft.value, otherVersion.value]).toEqual([
    0,
    { name: '上海市', kind: '徐汇区' },
    stored,
  ])
})

it('whoever insists on their version of a part takes all else as it is stored by then', async () => {
  const plan = { name: '春茶', start: '3-1', end: '3-31' }
  let stored = { owner: '1', plan }
  const saved = vi.fn(async (_: typeof stored) => {})
  const { draft, load, submit } = edit<typeof stored>({
    empty: () => ({ owner: '', plan: { name: '', start: '', end: '' } }),
    check: () => [],
    load: async () => structuredClone(stored),
    whole: [['plan.start', 'plan.end']],
    save: saved,
  })
  await load()
  touch()
  draft.value.plan.start = '3-10'
  stored = { owner: '2', plan: { name: '明前茶', start: '2-1', end: '2-28' } }
  await submit()
  expect(saved).not.toHaveBeenCalled()
  await submit()
  expect(saved.mock.lastCall![0]).toEqual({
    owner: '2',
    plan: { name: '明前茶', start: '3-10', end: '3-31' },
  })
})

it.each([
  [true, 0],
  [false, 1],
])('sends nothing behind the question whether to leave: %s', async (leaves, sent) => {
  let answer = (_: Draft) => {}
  const { load, ready, submit } = edit({
    load: () => new Promise<Draft>((resolve) => (answer = resolve)),
  })
  answer({ name: '茶' })
  await load()
  const submitted = submit('pass')
  await vi.waitFor(() => expect(topPage()!.hasUnsaved!()).toBe(true))
  let decide = (_: boolean) => {}
  vi.mocked($toast.ask).mockReturnValueOnce(new Promise((resolve) => (decide = resolve)))
  void topPage()!.askToLeave!()
  answer({ name: '茶' })
  await new Promise((resolve) => setTimeout(resolve))
  expect([ready.value, save.mock.calls.length]).toEqual([true, 0])
  decide(leaves)
  await submitted
  expect(save).toHaveBeenCalledTimes(sent)
})

it('does nothing that there is no reason for by the time it is sent', async () => {
  let stored: Draft = { name: '待发货' }
  const { load, draft, submit } = edit({
    load: async () => ({ ...stored }),
    gone: (): string | false => draft.value.name === '已发货' && '该订单已发货',
  })
  await load()
  stored = { name: '已发货' }
  await submit('split')
  expect(save).not.toHaveBeenCalled()
  expect($toast).toHaveBeenLastCalledWith('该订单已发货')
})

it.each(['withdraw', 'remove'])(
  'sends no decision once what it is about has changed, whatever else has: %s',
  async (deed) => {
    let stored = { name: '审核中', kind: '1' }
    const remove = vi.fn(async () => {})
    const { draft, load, submit } = edit({
      load: async () => ({ ...stored }),
      about: ({ name }) => name,
      remove,
    })
    await load()
    stored = { name: '已通过', kind: '1' }
    await submit(deed)
    expect([draft.value.name, save.mock.calls, remove.mock.calls]).toEqual(['已通过', [], []])
    stored = { name: '已通过', kind: '2' }
    await submit(deed)
    expect(save.mock.calls.length + remove.mock.calls.length).toBe(1)
  },
)
