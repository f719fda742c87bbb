import { mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { open, pullDown, sending, stack, startPages, topPage, type PageRecord } from './pages'
import { reported } from './reported'
import { PAGE, usePage } from './usePage'

const failures: unknown[] = []
const note = (reason: unknown) => void failures.push(reason)
process.on('unhandledRejection', note)
afterEach(() => void process.off('unhandledRejection', note))

const record: PageRecord = {
  route: 'a',
  title: '',
  tab: false,
  ownBar: false,
  pullDown: true,
  needsLogin: false,
  own: false,
  load: async () => ({ default: {} }),
}
const nothing = () => {}
const askToLeave = vi.fn(async () => false)
const start = () =>
  startPages({
    base: '',
    home: 'a',
    find: async () => record,
    login: { route: 'login', isDone: () => true, waiting: record.load! },
    inherit: () => ({}),
    mark: () => '',
    readMark: () => ({}),
    isForSomebody: () => true,
    onLoad: nothing,
    onShow: nothing,
    onAskAgain: nothing,
    onTabTap: nothing,
    askToLeave,
    onNotFound: nothing,
  })

it('reports an error in a handler, and goes on with the others and with the page', async () => {
  await start()
  const page = topPage()!
  const next = vi.fn()
  const [show, pull] = [reported(new Error('show')), reported(new Error('pull'))]
  const setup = () => {
    const { onShow, onPullDownRefresh } = usePage()
    onShow(() => {
      throw show
    })
    onShow(next)
    onPullDownRefresh(() => Promise.reject(pull))
    return () => null
  }
  mount({ setup }, { global: { provide: { [PAGE as symbol]: page } } })

  page.events.emit('show')
  expect(next).toHaveBeenCalledOnce()
  pullDown(page)
  await vi.waitUntil(() => !page.refreshing)
  await vi.waitFor(() => expect(failures).toEqual([show, pull]))
})

it('knows after a reload how the pages below are called, though they aren’t drawn', async () => {
  history.replaceState({ pages: [{ url: '/list', title: '名片' }, { url: '/edit' }] }, '')
  stack.length = 0
  await start()
  expect(stack.map(({ title }) => title)).toEqual(['名片', ''])
})

it('lets a page close itself at the end of what it sends, without a question', async () => {
  vi.spyOn(history, 'go').mockImplementation(() => void dispatchEvent(new PopStateEvent('popstate')))
  stack.length = 0
  await start()
  await open('navigate', '/b')
  const below = stack.length - 1
  let leave = () => Promise.resolve()
  const setup = () => {
    leave = usePage().leave
    return () => null
  }
  mount({ setup }, { global: { provide: { [PAGE as symbol]: topPage() } } })
  await sending(leave())
  expect([stack.length, askToLeave.mock.calls]).toEqual([below, []])
})
